#pragma once
// The plug at the bottom: a tap or a pull opens it, and it closes by itself when no water is left.
#include "engine/scene/SceneObject.h"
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
  bool IsAnimating() const { return animationTime_ < kAnimation; }
  bool InterestedInTouch(const Toolkit::STTouch& touch) const;
  void ReceiveTouch(Toolkit::STTouch& touch);
  Vector3 Position() const { return home_; }

 private:
  static constexpr float kAnimation = 0.35f;
  void FollowFinger();
  void Show(float seconds);
  void Sound();
  engine::Ref<engine::SceneObject> plug, whirl;
  WaterTank* _waterTank = nullptr;
  HeldTouch _touch;
  SceneAudioHub::Source _drainingLoop;
  Vector3 home_;
  float _interactionReminderTime = 0, _openWeight = 0, sinceTapSound_ = 100, animationTime_ = 100, turn_ = 0;
  bool _opened = false, _didDrainWater = false;
};

}  // namespace Greenvat
