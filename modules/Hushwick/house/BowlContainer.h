#pragma once
// Hands out a treat: the finger takes it away at once.
#include "modules/Hushwick/game/PosePlayer.h"
#include "modules/Hushwick/touch/TouchInputParser.h"

namespace Hushwick {

class BowlContainer : public Container {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnStart() override;

 private:
  void OnPick(VTouch* touch, bool inside);
  void Idle() { poses_.Play(idleAnimator_.get()); }
  void EnableTouch() { SetTouchBusy(false); }
  void DisableTouch() { SetTouchBusy(true); }
  void SetTouchBusy(bool busy);
  engine::Ref<engine::SceneObject> treat;  // the original
  Animations idleAnimations, onAnimations;
  std::unique_ptr<AnimateQueued> idleAnimator_, onAnimator_;
  engine::Ref<TouchInputParser> touchInputParser_;
  PosePlayer poses_{*this};
};

}  // namespace Hushwick
