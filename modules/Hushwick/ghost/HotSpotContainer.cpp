/*
 * Runs a hiding place through bus events and the ghost's drag. While a finger drags the ghost,
 * CheckContainsTouch feeds a ContainsTouch, whose callbacks open the place or close it again. A
 * release goes through CheckGhostInside to OnGhostInside, which calls the ghost in; ReachedHotSpot
 * then starts the hiding loop, and ShowGhost or HiddenBigGaspo leads back to the reset pose. Three
 * flags carry the state: containsGhost_, touchInside_ and disabledRelease_. One PosePlayer plays
 * all the animations, mostly chained by callbacks that look at the flags again before going on.
 */
#include "modules/Hushwick/ghost/HotSpotContainer.h"

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/render/Camera.h"
#include "modules/Hushwick/ghost/GhostContainer.h"
#include "modules/Hushwick/house/DepthObjectContainer.h"

using namespace engine;

namespace Hushwick {

void HotSpotContainer::Fields(FieldVisitor& f) {
  f("hideGhostStartAnimations", hideGhostStartAnimations), f("hideGhostAnimations", hideGhostAnimations);
  f("resetAnimations", resetAnimations), f("stopRevealAnimations", stopRevealAnimations);
  f("revealHotSpotAnimations", revealHotSpotAnimations), f("revealMaxAnimations", revealMaxAnimations);
  f("speedMultiplier", speedMultiplier), f("canEnterFromBehind", canEnterFromBehind),
      f("tutorialhotspot", tutorialhotspot);
}

HotSpotContainer::Slot HotSpotContainer::MakeSlot(const Animations& animations, bool loop) {
  return std::make_unique<AnimateQueued>(animations, &Owner(), loop, speedMultiplier);
}

void HotSpotContainer::OnCreate() {
  hideGhostStartAnimator_ = MakeSlot(hideGhostStartAnimations);
  hideGhostAnimator_ = MakeSlot(hideGhostAnimations, true);
  resetAnimator_ = MakeSlot(resetAnimations, true);
  stopRevealAnimator_ = MakeSlot(stopRevealAnimations);
  revealHotSpotAnimator_ = MakeSlot(revealHotSpotAnimations);
  revealMaxAnimator_ = MakeSlot(revealMaxAnimations);
  releaseArea_ = GetCBArea("CBArea");
  ghostSpot_ = Owner().FindChild("GhostSpot");
  if (!ghostSpot_) Log::Error("Hotspot " + OwnerName() + " is missing it's GhostSpot");
  interactTouch_ = Get<TouchInputParser>();
  depthObject_ = Get<DepthObjectContainer>();
}

void HotSpotContainer::OnEnable() {
  // Left over from an earlier enable, if there was one; FindGhost makes a new one as soon as the
  // ghost is there.
  if (containsTouch_) containsTouch_->Reset();
  Listen(Events::ReleaseGhost, this, &HotSpotContainer::CheckGhostInside);
  Listen(Events::ReachedHotSpot, this, &HotSpotContainer::AnimateHideGhost);
  Listen(Events::ShowGhost, this, &HotSpotContainer::OnShowGhost);
  Listen(Events::HiddenBigGaspo, this, &HotSpotContainer::AnimateStopReveal);
  Listen(Events::AnimatingGhost, this, &HotSpotContainer::DisableForTime);
  Listen(Events::GhostForceReleased, this, &HotSpotContainer::OnGhostLost);
  StartRoutine(FindGhost());
}

void HotSpotContainer::OnDisable() {
  Container::OnDisable();
  poses_.Stop();  // doors that were shut meanwhile stay shut
  // The drag is bound through its own Listening and not through Listen, so it is ended here by
  // hand. FindGhost binds it anew after the next enable.
  dragged_.End();
  ghost_ = nullptr;
}

// The ghost may come into being after this object, so its instance is polled ten times a second.
// Until then ghost_ is null, and the handlers that can run earlier check for that.
Routine HotSpotContainer::FindGhost() {
  while (!GhostContainer::instance) co_await Seconds(0.1f);
  ghost_ = GhostContainer::instance;
  dragged_.To(ghost_->MovementDelegator, this, &HotSpotContainer::CheckContainsTouch);
  containsTouch_ = std::make_unique<ContainsTouch>(&Owner(), releaseArea_.Get());
  containsTouch_->TouchEnteredCallback = {this, &HotSpotContainer::AnimateRevealHotSpot};
  containsTouch_->TouchExitedCallback = {this, &HotSpotContainer::TouchExited};
}

// In a wide window the edge of a thing may be seen whose hiding place isn't. From there no finger could bring
// the ghost back.
bool HotSpotContainer::IsInSight() const {
  Ref<Camera> camera = Camera::Main();
  // The box has no size, so this asks about the single point of the GhostSpot, not about the whole
  // thing around it.
  return camera && ghostSpot_ && camera->Sees({ghostSpot_->Position(), {}});
}

void HotSpotContainer::CheckContainsTouch(VTouch* touch) {
  if (touch && releaseArea_ && IsInSight())
    containsTouch_->CheckTouchInside(*touch, ghost_->GetTouchOffset());
}

// False as well when either side has no depth handler or canEnterFromBehind is set: such a place
// can be entered from anywhere.
bool HotSpotContainer::IsGhostBehindHotspot() const {
  const DepthHandler* mine = depthObject_ ? depthObject_->GetDepthHandler() : nullptr;
  const DepthHandler* its = ghost_ ? ghost_->GetDepthHandler() : nullptr;
  return mine && its && !canEnterFromBehind && its->IsDepthAreaBehindOther(mine);
}

void HotSpotContainer::OnFrame() {
  // Only the flag changes here. A reveal that is still playing finds it cleared in
  // CheckGhostStillThere and closes then.
  if (touchInside_ && IsGhostBehindHotspot()) touchInside_ = false;
}

// --- In

void HotSpotContainer::CheckGhostInside(VTouch* touch) {
  Ref<Camera> camera = Camera::Main();
  if (!camera || !releaseArea_ || !touch || !ghost_ || !IsInSight()) return;
  Vector3 point = camera->ScreenToWorld(touch->position);
  // The ghost is held above the finger by the touch offset, so the test is made where the ghost
  // is: a touch at y 1 with an offset of 0.5 is tested at 1.5.
  if (releaseArea_->Contains(point.x, point.y + ghost_->GetTouchOffset())) OnGhostInside();
}

void HotSpotContainer::OnGhostInside() {
  if (disabledRelease_ || !ghostSpot_ || IsGhostBehindHotspot()) return;
  // Has to be set before the ghost arrives, because AnimateHideGhostLoop plays nothing without it.
  containsGhost_ = true;
  Bus::Broadcast(Events::GoToHotSpot, ghostSpot_, tutorialhotspot);
  // The broadcast above still carries the flag; the exchange then clears it, so the tutorial
  // message goes out for the first entry alone, two seconds later.
  if (std::exchange(tutorialhotspot, false)) StartRoutine(BroadcastDelayed(Events::GhostInTutorialHotspot));
  if (interactTouch_) interactTouch_->touchBusy = true;
  GhostInsideHotspotDelegate();
}
Routine HotSpotContainer::BroadcastDelayed(Message<> event) {
  co_await Seconds(2);
  Bus::Broadcast(event);
}

void HotSpotContainer::AnimateHideGhost(Vector2 place) {
  // The event reaches every listening hot spot, so each compares the place with its own. The limit
  // is on the squared distance: 1e-10 means 0.00001 units, which lets through rounding but no
  // neighbour.
  if (!ghostSpot_ || (ghostSpot_->Position().XY() - place).SqrLength() >= 1e-10f) return;
  if (!hideGhostStartAnimator_->HasAnimations()) return AnimateHideGhostLoop();
  poses_.Play(hideGhostStartAnimator_.get(), {this, &HotSpotContainer::AnimateHideGhostLoop});
}
void HotSpotContainer::AnimateHideGhostLoop() {
  // The ghost may have left during the start animation; then the loop must not begin.
  if (containsGhost_) poses_.Play(hideGhostAnimator_.get());
}

// --- Open while the ghost is above

void HotSpotContainer::AnimateRevealHotSpot() {
  if (IsGhostBehindHotspot() || containsGhost_) return;
  // Set even when the reveal is already playing. A finger that leaves and comes back before its
  // end thus finds the place still open, since CheckGhostStillThere looks at the flag only at the
  // end.
  touchInside_ = true;
  if (!poses_.IsShowing(revealHotSpotAnimator_))
    poses_.Play(revealHotSpotAnimator_.get(), {this, &HotSpotContainer::CheckGhostStillThere});
}
void HotSpotContainer::CheckGhostStillThere() {
  if (!touchInside_ || IsGhostBehindHotspot()) AnimateStopReveal();
}
void HotSpotContainer::TouchExited() {
  bool wasInside = std::exchange(touchInside_, false);
  // A reveal in progress isn't cut off; its callback does the closing.
  if (wasInside && !poses_.IsShowing(revealHotSpotAnimator_)) AnimateStopReveal();
}
// The finger has lost the ghost: no drag will leave.
void HotSpotContainer::OnGhostLost() {
  if (containsTouch_) containsTouch_->Reset();
  // With the ghost inside, the place stays as it is: losing the finger doesn't drive the ghost
  // out.
  if (!containsGhost_) TouchExited();
}

// --- Out

// It closes by itself unless the finger still holds the ghost above it.
void HotSpotContainer::OnShowGhost() {
  // Places that don't hold the ghost stop here. The flag is cleared first because
  // AnimateRevealHotSpot returns at once while it is set.
  if (!std::exchange(containsGhost_, false)) return;
  if (!revealMaxAnimator_->HasAnimations()) return AnimateRevealHotSpot();
  const Ref<TouchInputParser> finger = ghost_ ? ghost_->Get<TouchInputParser>() : nullptr;
  touchInside_ = finger && finger->IsTouching();  // a snake drives it out, too
  poses_.Play(revealMaxAnimator_.get(), {this, &HotSpotContainer::CheckGhostStillThere});
}

// Also runs after a mere hover and for HiddenBigGaspo, so GhostLeftHotspotDelegate doesn't prove
// that a ghost was inside. It is called when the closing starts, not when it is done.
void HotSpotContainer::AnimateStopReveal() {
  containsGhost_ = false;
  if (interactTouch_) interactTouch_->touchBusy = false;
  if (stopRevealAnimator_->HasAnimations())
    poses_.Play(stopRevealAnimator_.get(), {this, &HotSpotContainer::AnimateReset});
  else
    AnimateReset();
  GhostLeftHotspotDelegate();
}
void HotSpotContainer::AnimateReset() { poses_.Play(resetAnimator_.get()); }

// Nobody hides in the middle of a shout.
void HotSpotContainer::DisableForTime(float seconds) { StartRoutine(Disable(seconds)); }
// Only OnGhostInside asks for this flag: the place still opens under a dragged ghost but doesn't
// take it in.
Routine HotSpotContainer::Disable(float seconds) {
  disabledRelease_ = true;
  co_await Seconds(seconds);
  disabledRelease_ = false;
}

}  // namespace Hushwick
