#pragma once
// A bottle that hangs on a finger. Shaken, it leaves some of what is in it on the food below.
#include "engine/particles/ParticleSystem.h"
#include "engine/physics3d/Collider3D.h"
#include "modules/Rollmira/food/FoodTypes.h"
#include "modules/Rollmira/tray/CondimentType.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/motion/Curves.h"
#include "toolkit/touch/STTouch.h"
#include "toolkit/values/MutableValue.h"

namespace Rollmira {

struct CondimentParticles {
  engine::Ref<engine::ParticleSystem> particleSystemPrefab;
  engine::Color color;
  Toolkit::MutableValue emitCount = 4, emitSpeed = 1;  // each shake draws them anew
  float emitRadius = 0.05f, gravityFactor = 1;
  bool splatFood = true;  // else it only seasons
  void Fields(engine::FieldVisitor& f);
};

class Condiment final : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

  bool HasCollider(const engine::Collider3D* collider) const { return touchCollider == collider; }
  STTouch* GetTouch() const { return touch_.Get(); }
  void PassTouch(STTouch& touch) { touch_ = &touch; }
  void TouchTick();
  void ReleaseTouch();
  void OnLayerChange(int targetLayer);                       // it stays where it is on the screen
  void UpdatePosition(const Vector3& position, float size);  // where it stands, and how large it is there
  int GetLayer() const { return Owner().Layer(); }
  const Vector3& Home() const { return home_; }
  Vector3 GetParticlesSpawnPosition() const { return scalePivot->TransformPoint(spout_); }

  CondimentParticles particles;
  std::vector<FoodAffectance> foodAffectances;
  CondimentType type = CondimentType::None;

 private:
  using Curve = Toolkit::Vector3AnimationCurve;
  void OnTouchStart(STTouch& touch);
  void OnTouchUpdate(STTouch& touch);
  void OnTouchEnd(STTouch* touch);
  void Shake();
  void DetectShake(const STTouch& touch, float lift);
  void Follow(const STTouch& touch, float lift);
  Vector3 StepShake(const STTouch& touch);
  Quaternion Tilt(const STTouch& touch, float lifted);
  void StepReturn();
  void StepLanding();
  void WritePose();
  engine::Ref<engine::Collider3D> touchCollider;
  engine::Ref<engine::SceneObject> moveRotatePivot, scalePivot;
  Vector3 shakeRotation{0, 0, 180}, pickUpRotation{0, 0, 100};  // degrees
  engine::Ref<STTouch> touch_;
  Vector3 position_, scale_, velocity_, lerpedVelocity_, previousPosition_, home_, homeScale_, fullScale_,
      spout_;
  Quaternion rotation_, homeRotation_, screenTilt_, wobble_, homeWobble_;
  float heightOffset_ = 0, liftTime_ = -1, returnTime_ = -1, landingTime_ = -1, shakeTime_ = -1,
        shakeSpeed_ = 1;
  Vector3 startPosition_, startScale_, bounceAxis_;
  Quaternion startRotation_;
  float bounceStrength_ = 1, untilStillShake_ = 2, lastRise_ = 0;
  bool isPendingToShake_ = false, isPendingToStillShake_ = false;
  engine::Vector2 finger_;
};

// Tells the food and the station what each drop meets.
class CondimentCollisionDetection final : public engine::Component {
 public:
  void OnFrame() override;
  engine::Ref<Condiment> condiment;
  bool isOverScene = true;

 private:
  bool Meets(const engine::Vector3& place);  // true: the drop is gone
};

}  // namespace Rollmira
