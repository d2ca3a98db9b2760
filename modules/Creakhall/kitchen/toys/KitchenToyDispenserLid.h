#pragma once
// The toy box's mouth: a finger lifts it, a tap makes it snap.
#include "engine/animation/Curve.h"
#include "modules/Creakhall/sounds/AudioManager.h"
#include "toolkit/loop/SubComponent.h"
#include "toolkit/motion/Spring.h"

namespace Creakhall {

class KitchenToyDispenserLid : public Toolkit::SubComponent {
 public:
  using STTouch = Toolkit::STTouch;
  static constexpr float MAX_TARGET_ROTATION = 140, MAX_CURRENT_ROTATION = 160, SHOOT_ROTATION = 55,
                         MIN_OPEN_TIME = 0.8f;
  enum class LidStatus { None, Touch, Tap, Closing, Empty, RecievingToy };
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  bool IsOpen() const { return currentRotation_ > SHOOT_ROTATION; }
  bool IsTouch() const { return lidStatus_ == LidStatus::Touch; }
  void RegisterTouch(STTouch& touch);
  void ClearTouch();
  void ReleaseLid();
  void PlayRecieveToy();

 private:
  void Enter(LidStatus status);
  float GetOpenAnimationTargetAngle();
  void CalculateAndSetRotation();
  void FollowFinger();
  void Creak(float before);

  engine::Ref<engine::SceneObject> kitchenLidPivot;
  // How far open: over the finger's way, before and after it has been wide open; over time.
  engine::Curve openAnimation{"0:0 1:1"}, openCloseAnimation{"0:0 0.5:0.9 1:1"},
      tapAnimation{"0:0 0.09:1 0.2:0.7 0.3:0.8"}, recievedToyAnimation{"0:0 0.1:0.35 0.25:0 0.32:0.08 0.4:0"};
  engine::Curve closeAnimation{"0:1 0.22:0 0.3:0.12 0.4:0"}, rotationToVolume{"0:0 0.3:0 3:0.7 10:1"};
  Toolkit::SpringFeel spring{160, 10};  // behind the finger

  LidStatus lidStatus_ = LidStatus::Closing;
  engine::Ref<STTouch> activeTouch_;
  engine::Vector3 touchStartPos_;
  float currentTouchTest_ = 0, currentRotation_ = 0, springVelocity_ = 0;
  float time_ = 0, startRotation_ = 0;  // of what it does now
  bool haveBeenOpened_ = false;
  AudioManager::Source loop_;
  float currentTime_ = 0;  // since it clacked
};

}  // namespace Creakhall
