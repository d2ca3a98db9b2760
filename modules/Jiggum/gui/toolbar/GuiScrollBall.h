#pragma once
// The ball in the toolbar: rolled by a finger it moves the view, and it rolls along when the view moves
// otherwise.
#include "modules/Jiggum/gui/base/ScreenAlign.h"
#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"

namespace Jiggum {

class GuiScrollBall : public SingleMasterBehaviour<GuiScrollBall> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void Tick() override;

  void OnAspectRatioChange();
  void UpdateRotationSpeedWithWorldDiff(engine::Vector2 diff);  // the view has moved so far in this frame
  void ReleaseAllTouches();
  bool IsInUse() const { return !pans_.empty() && !worldInputSteered_; }
  // A finger drags the world itself: the ball only rolls along.
  void SetWorldInputSteered(bool steered) { worldInputSteered_ = steered; }

  HideLerp HideLerp_;

 private:
  using Pan = std::shared_ptr<PanGesture>;
  bool IsTouchedBy(const TiTouch& touch);
  Pan CreatePanGesture();
  void TickPans();
  void Brake();
  void Roll();
  engine::Ref<engine::SceneObject> ballTransform, inactiveOutline, activeOutline;
  float scrollMultiplier = 3, downScrollMultiplier = 1, MaxScale = 2;
  Sphere sphere_;
  std::shared_ptr<TouchReceiver> receiver_;
  Pan pendingPan_;
  std::vector<Pan> pans_;  // the newest one steers
  engine::Vector2 rotationSpeed_;
  JelliesAudioHubGame::Source moveSoundSource_, brakeSoundSource_;
  bool lastMoveWasManual_ = false, worldInputSteered_ = false;
};

}  // namespace Jiggum
