#pragma once
// The first time, the view shows the child what the room has. Then the plant falls into it.
#include "modules/Greenvat/touch/TouchSystem.h"

namespace Greenvat {

class LabController;

class TutorialManager : public ITouchReceiver {
 public:
  ~TutorialManager() override;
  void ShowTutorial(LabController& controller, const std::vector<engine::Ref<engine::SceneObject>>& sights);
  void Tick(float seconds);
  bool IsPlayingTutorial() const { return playingTutorial_; }
  bool IsLockingCameraPan() const { return sinceStart_ < kLockCameraPanDuration; }
  bool ShouldReceiveTouch(const Toolkit::STTouch&) override { return playingTutorial_; }
  void ReceiveTouch(Toolkit::STTouch&) override {}
  int GetTouchPriority() const override { return 1 << 30; }

 private:
  static constexpr float kLockCameraPanDuration = 30;
  void End();
  LabController* controller_ = nullptr;
  engine::Ref<engine::SceneObject> plantStartingPivot_;
  bool playingTutorial_ = false;
  float sinceStart_ = kLockCameraPanDuration, growing_ = -1;
};

}  // namespace Greenvat
