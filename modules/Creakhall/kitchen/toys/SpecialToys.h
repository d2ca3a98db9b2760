#pragma once
// Toys with ideas of their own. A tap, a blast beside them or a hard pull sets the first two off.
#include "engine/particles/ParticleSystem.h"
#include "modules/Creakhall/kitchen/toys/KitchenToy.h"

namespace Creakhall {

// What burns for a second before it goes off, and trembles.
class KitchenToyWithFuse : public KitchenToy {
 public:
  static constexpr float FUSE_TIME = 1;
  void Setup() override;
  void OnToyImpact(bool pulled) override;
  virtual void LiteFuse();

 protected:
  void SetParticleSystems(bool play) const;
  bool Burn();  // true once it goes off
  void Shake(float strength) const;
  std::vector<engine::Ref<engine::ParticleSystem>> particles;
  bool fuseLit_ = false;
  float fuseTime_ = 0;

 private:
  Vector3 graphicsOrigLocalPos_;
};

class KitchenToyCracker : public KitchenToyWithFuse {
 public:
  static constexpr float EXPLOSION_RADIUS = 2, EXPLOSION_FORCE = 500;
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void OnDragEnd(const Vector3& dragPosition, ObjectDragger& dragger) override;
  void OnToyImpact(bool pulled) override;
  void OnRecycle() override { fuseLit_ = false; }
  void BlowUp();

 private:
  uint32_t explosionLayers = 1u << 12;
};

// Flies about like a rocket until it is empty, and fills itself again.
class KitchenToySodaBottle : public KitchenToyWithFuse {
 public:
  static constexpr float RESET_TIME = 8, RESET_SHAKE_TIME = 0.2f, SHOOT_TIME = 8, LOOK_AHEAD_DISTANCE = 2,
                         FLY_FORCE = 7500, AVOID_TORQUE_FORCE = 1500, PUSH_BACK_FORCE = 2000,
                         PUSH_BACK_DISTANCE = 1;
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void FixedTick() override;
  void OnContactBegin(const engine::Contact2D& contact) override;
  void OnDragEnd(const Vector3& dragPosition, ObjectDragger& dragger) override;
  void OnRecycle() override;
  void LiteFuse() override;
  float GetPrecentageUsed() const { return shootTime_ / SHOOT_TIME; }

 private:
  void Spray(float volume);
  bool LeavesCorner();
  void AvoidWalls();
  void PushBack() const;
  void Refill();
  engine::Ref<engine::SceneObject> shootOutTransform;
  engine::Ref<engine::Renderer> sodaBottleRenderer;
  uint32_t avoidMask = 0;
  engine::Curve sodaBuildUpVolume{"0:0 1:0.7"};
  bool shoot_ = false, used_ = false, resetShake_ = false;
  float shootTime_ = 0, resetTime_ = 0, resetShakeTime_ = 0, stuckTime_ = 0, cornerTime_ = 0,
        currentShakeMagnitude_ = 0, inflateAmmount_ = 0;
  engine::Vector2 lastPlace_;
  AudioManager::Source sodaLoop_;
};

// Lets itself be carried, and holds on to its place once it is let go, until a blob takes it.
class KitchenToyMagnet : public KitchenToy {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void OnRecycle() override { relativeJoint2D->SetEnabled(false); }
  void OnDragStart(const Vector3& dragPosition, ObjectDragger& dragger) override;
  void OnDragEnd(const Vector3& dragPosition, ObjectDragger& dragger) override;

 private:
  engine::Ref<engine::RelativeJoint2D> relativeJoint2D;
};

}  // namespace Creakhall
