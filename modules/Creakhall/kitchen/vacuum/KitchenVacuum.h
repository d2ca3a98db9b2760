/*
 * Declares the trunk, a draggable physics body that sucks or blows, and the emitter of its
 * particles. One signed number, vacuumSpeed_, tells both how strongly and which way it works, and
 * the getters derive their factors from it and from whether something is stuck. Hose, suction
 * renderer and particles are parts held by value that keep a pointer back to the trunk. The hose
 * reads the trunk's state through that pointer each tick, so what is seen follows what is kept
 * here.
 */
#pragma once
// The big monster's two trunks hang through the ceiling. Held by a finger, one sucks in what is before it,
// the other blows, and spits out again who is in the belly.
#include "engine/particles/ParticleSystem.h"
#include "engine/physics2d/AreaEffector2D.h"
#include "modules/Creakhall/kitchen/toys/KitchenToy.h"
#include "modules/Creakhall/kitchen/vacuum/KitchenVacuumHose.h"

namespace Creakhall {

enum class VacuumStates { None, Suck, Blow };

class KitchenVacuumParticles : public KitchenVacuumSubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

 private:
  static void Emit(const engine::Ref<engine::ParticleSystem>& system, float amount, float most);
  engine::Ref<engine::ParticleSystem> suckParticles, blowParticles;  // each may be none
  float suckParticleEmmisionMax_ = 0, blowParticleEmmisionMax_ = 0;
};

class KitchenVacuum : public Toolkit::MasterBehaviour,
                      public Toolkit::IDraggable,
                      public Toolkit::IDraggableExtraControl,
                      public Toolkit::IInterestedInTouch,
                      public engine::IContact2DHandler {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using ObjectDragger = Toolkit::ObjectDragger;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void LateSetup() override;
  void Tick() override;
  void FixedTick() override;
  void OnContactBegin(const engine::Contact2D&) override;
  void OnDragStart(const Vector3& dragPosition, ObjectDragger& dragger) override;
  void OnDragEnd(const Vector3& dragPosition, ObjectDragger& dragger) override;
  Vector3 LimitDraggerPosition(const Vector3& dragPosition) override;
  bool IsInterestedInTouch(const Toolkit::STTouch& touch) override;

  bool IsVacuumOn() const { return isVacuumOn_; }
  // Either reference is enough, so both must be emptied before the trunk counts as free.
  bool IsClogged() const { return cloggingCollider_ || iSuctionable_; }
  float GetVacuumSpeed() const { return vacuumSpeed_; }  // -1: blows fully, 1: sucks fully
  // The sign is dropped first, so blowing at -1 and sucking at 1 both give 1, the last key of the
  // curve.
  float GetVacuumSpeedModifier() const { return speedUpCurve(std::abs(vacuumSpeed_)); }
  float GetCloggingForceFactor() const { return IsClogged() ? cloggingForceFactor : 1; }
  double GetLastHitTime() const { return lastHitTime_; }
  KitchenToy& Toy() const { return *toy_; }

  // The hose reads this even while the trunk is off, to choose which way its flaps run.
  VacuumStates vacuumDirection = VacuumStates::Suck;
  engine::Ref<engine::SceneObject> jointAnchour, nozzleTip;  // the tip's forward axis: out of the trunk
  KitchenVacuumHose vacuumHose;

 private:
  bool Sucks() const { return vacuumDirection == VacuumStates::Suck; }
  static bool Moves(const engine::Collider2D& collider);
  void SwitchOff();
  void RampSpeed();
  void Suck();
  void Blow();
  void BlowArea() const;
  void BlowAway(engine::Collider2D& collider, const Vector3& end, bool hitsWall) const;
  void SpitOut();
  void ShootOut();
  int CountBetween(const engine::Collider2D& collider, Vector2 way, float distance, uint32_t layers) const;
  void CloggObject(engine::Collider2D& collider);
  void MoveClogged();
  void Swallow();
  void UnCloggObject(bool swallowed);
  void Hang();
  void TurnMuzzle();
  void PlayLoop();

  uint32_t vacuumMask = 1u << 12, blowCollisionMask = 1u << 14;
  float vacuumForce = 3000, vacuumDistance = 4, speedUpTime = 1, cloggingDistance = 0.25f,
        cloggingForceFactor = 0.5f, shootOutStrength = 300, recoilStrength = 300, blowAreaStrength = 3000;
  // The distance curve accepts negative distances and is lopsided: 1 at 0, still 0.15 at 4, but
  // only 0.06 at -3. The angle curve is down to 0 from 110 on.
  engine::Curve vacuumForceDistanceDecrease{"-5:0 -3:0.06 -1:0.2 -0.4:0.9 0:1 1:0.8 4:0.15 6:0"},
      vacuumForceAngleDecrease{"0:1 50:0.8 110:0 180:0"}, speedUpCurve{"0:0 0.2:0.2 1:1"};
  engine::Curve suctionInBulgeAnimationCurve{"0:0 0.6:1"}, blowOutAnimationCurve{"0:0 0.5:1"};
  Vector2 shootFrequencyRange{0.5f, 1.1f};
  engine::Ref<engine::SceneObject> nozzle3DPivot;
  KitchenVacuumSuctionRendering vaccumSuctionRenderer;
  KitchenVacuumParticles vacuumParticles;

  engine::Ref<KitchenToy> toy_;
  engine::Ref<engine::Rigidbody2D> rigidbody_;
  bool isVacuumOn_ = false, hasTouch_ = false, isPendingToThrowNode_ = false;
  VacuumStates vacuumState_ = VacuumStates::None;
  float vacuumSpeed_ = 0;
  engine::Ref<engine::Collider2D> cloggingCollider_;
  // Owns nothing. If it came from OnSuctionStart it points at vaccumSuctionRenderer, which lives
  // as long as the trunk.
  ISuctionable* iSuctionable_ = nullptr;
  float cloggingColliderSize_ = 0, cloggingTime_ = 0, blowOutTimer_ = 0.5f, blowOutAnimationTime_ = 0;
  Vector3 cloggingStartPosition_;
  engine::Quaternion cloggingStartRotation_;
  // Shared with the hose, and null if AddPoint had no room. Once the hose has dropped the bulge,
  // this still keeps it alive, but it is no longer moved or drawn.
  KitchenVacuumHose::Point hosePoint_;
  AudioManager::Source loop_;
  // Far in the past, so that before the first hit the time since it is huge: 100000 at time 0.
  double lastHitTime_ = -100000;
};

}  // namespace Creakhall
