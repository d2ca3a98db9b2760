#pragma once
// A place to hide in: it opens while the ghost is dragged over it, calls it in when it is let go there, and
// closes when it has come out again.
#include <memory>

#include "modules/Hushwick/game/Container.h"
#include "modules/Hushwick/game/PosePlayer.h"

namespace Hushwick {

class DepthObjectContainer;
class GhostContainer;
class TouchInputParser;

class HotSpotContainer : public Container {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

  engine::Action GhostInsideHotspotDelegate, GhostLeftHotspotDelegate;  // for the thing that it belongs to
  bool ContainsGhost() const { return containsGhost_; }
  void ReleaseGhost() { containsGhost_ = false; }
  void OnGhostInside();

 private:
  using Slot = std::unique_ptr<AnimateQueued>;
  Slot MakeSlot(const Animations& animations, bool loop = false);
  engine::Routine FindGhost();
  bool IsGhostBehindHotspot() const;
  bool IsInSight() const;
  void CheckContainsTouch(VTouch* touch);
  void CheckGhostInside(VTouch* touch);
  void AnimateHideGhost(engine::Vector2 place);
  void AnimateHideGhostLoop();
  void AnimateRevealHotSpot();
  void CheckGhostStillThere();
  void TouchExited();
  void OnGhostLost();
  void OnShowGhost();
  void AnimateStopReveal();
  void AnimateReset();
  void DisableForTime(float seconds);
  engine::Routine Disable(float seconds);
  engine::Routine BroadcastDelayed(Message<> event);

  Animations hideGhostStartAnimations, hideGhostAnimations, resetAnimations, stopRevealAnimations,
      revealHotSpotAnimations, revealMaxAnimations;
  Slot hideGhostStartAnimator_, hideGhostAnimator_, resetAnimator_, stopRevealAnimator_,
      revealHotSpotAnimator_, revealMaxAnimator_;
  float speedMultiplier = 1;
  bool canEnterFromBehind = false, tutorialhotspot = false;

  PosePlayer poses_{*this};
  engine::Ref<engine::SceneObject> ghostSpot_;
  engine::Ref<CBArea> releaseArea_;
  engine::Ref<TouchInputParser> interactTouch_;
  engine::Ref<DepthObjectContainer> depthObject_;
  engine::Ref<GhostContainer> ghost_;
  std::unique_ptr<ContainsTouch> containsTouch_;
  bool containsGhost_ = false, touchInside_ = false, disabledRelease_ = false;
  engine::Listening dragged_;  // the ghost, by a finger
};

}  // namespace Hushwick
