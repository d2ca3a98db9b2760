#pragma once
// The plug at the bottom: a tap or a pull opens it, and it closes by itself when no water is left.
#include "engine/animation/Animation.h"
#include "modules/Greenvat/sounds/SceneAudioHub.h"
#include "modules/Greenvat/touch/TouchSystem.h"

namespace Greenvat {

class WaterTank;

class WaterTankSink {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f);
  void Setup(WaterTank& tank);
  void Tick(float seconds);
  void ToggleSink();
  bool IsOpen() const { return opened_; }
  bool IsAnimating() const;
  bool InterestedInTouch(const Toolkit::STTouch& touch) const;
  void ReceiveTouch(Toolkit::STTouch& touch);
  Vector3 Position() const { return home_; }

 private:
  void FollowFinger();
  void PlayAnimation();
  void ShowFlow(float seconds);
  engine::Ref<engine::Animation> sinkAnimator;
  engine::Ref<engine::SceneObject> whirl;
  WaterTank* waterTank_ = nullptr;
  HeldTouch touch_;
  SceneAudioHub::Source drainingLoop_;
  Vector3 home_;
  float interactionReminderTime_ = 0, openWeight_ = 0, sinceTapSound_ = 100, turn_ = 0;
  bool opened_ = false, didDrainWater_ = false;
};

}  // namespace Greenvat
