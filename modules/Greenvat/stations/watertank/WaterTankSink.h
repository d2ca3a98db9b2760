#pragma once
// The plug at the bottom: a tap or a pull opens it, and it closes by itself when no water is left.
#include "engine/animation/Animation.h"
#include "modules/Greenvat/sound/SceneAudioHub.h"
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
  bool IsOpen() const { return _opened; }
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
  WaterTank* _waterTank = nullptr;
  HeldTouch _touch;
  SceneAudioHub::Source _drainingLoop;
  Vector3 home_;
  float _interactionReminderTime = 0, _openWeight = 0, sinceTapSound_ = 100, turn_ = 0;
  bool _opened = false, _didDrainWater = false;
};

}  // namespace Greenvat
