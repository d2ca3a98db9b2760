#pragma once
// What hangs through the ceiling. While nobody needs the trunks, it plays with them.
#include "engine/animation/Animation.h"
#include "modules/Creakhall/kitchen/vacuum/KitchenVacuum.h"
#include "toolkit/screen/AspectRatioMover.h"

namespace Creakhall {

// A trunk, and the one in the clips that it follows when it is left alone.
struct AnimatedVacuum {
  struct AnimatedTransform {
    engine::Ref<engine::SceneObject> animatedTransform, proceduralTransform;
    engine::Vector3 startAnimationPos;
    engine::Quaternion startAnimationRotation;
  };
  void Fields(engine::FieldVisitor& f);
  void SetVacuum(KitchenVacuum& itsVacuum);
  void FixedTick();
  void LateTick(float sinceTouch, const engine::Curve& intoAnimation);
  bool WasReleased() { return std::exchange(wasReleased_, false); }

  VacuumStates vaccumType = VacuumStates::None;
  bool isAnimating = false;

 private:
  void RecordPoses();
  bool IsWanted() const;  // by somebody else
  engine::Ref<engine::SceneObject> animatedPivot;
  std::vector<engine::Ref<engine::SceneObject>> proceduralTransforms;
  engine::Ref<KitchenVacuum> vacuum_;
  std::vector<AnimatedTransform> animatedTransforms_;
  engine::Vector2 vacuumIdlePosition_;
  float animationWeight_ = 0, vacuumIdleTime_ = 0;
  bool isPhysicsInitialized_ = false, wasReleased_ = false;
};

class KitchenBigMonsterLowerPartAnimator : public Toolkit::SubComponent {
 public:
  static constexpr float IDLE_BREAK_TIME = 12;
  void Fields(engine::FieldVisitor& f) override;
  void LateSetup() override;
  void Tick() override;
  void LateTick() override;
  void FixedTick() override;
  bool isAllVacuumsAnimating() const;
  AnimatedVacuum* GetAnimatedVaccum(VacuumStates vacuumType);  // none: it isn't played with

 private:
  std::vector<AnimatedVacuum> vacuums;
  engine::Ref<engine::Animation> animation;
  engine::Curve intoAnimation = engine::Curve::Ease(0, 1);
  engine::Ref<engine::AnimationClip> idleClip;
  std::vector<engine::Ref<engine::AnimationClip>> breakerClips;
  float idleBreakerCheckTime_ = 0;
};

class KitchenBigMonsterLowerPart : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("animator", animator), f("positioner", positioner); }
  void Init() override { AddSubComponent(animator); }
  void Setup() override;
  void Tick() override;

 private:
  KitchenBigMonsterLowerPartAnimator animator;
  engine::Ref<Toolkit::AspectRatioPositioner> positioner;  // none: it is as large on every screen
  engine::Vector3 startScale_;
  engine::Vector2 previousScreen_;
};

}  // namespace Creakhall
