/*
 * Keeps the state of a touchable button and plays the matching animation clips. OnCreate fills in
 * the references that content left empty, and Setup decides whether the button starts visible.
 * Press, Release and ReleaseOutside all go through SetPressed, which keeps isPressed, onButton and
 * the held touch in step. While a finger is held, UpdateOnButton turns its position into OnIn and
 * OnOut calls.
 */
#include "toolkit/buttons/UiButton.h"

#include "engine/physics3d/Physics3D.h"
#include "toolkit/screen/AspectRange.h"

using namespace engine;

namespace Toolkit {

static constexpr char kPress[] = "ButtonPressAnimation", kRelease[] = "ButtonReleaseAnimation";
static constexpr char kReleaseOutside[] = "ButtonReleaseOutsideAnimation";
static constexpr char kHint[] = "ButtonHintAnimation";
static constexpr char kShow[] = "ButtonShowAnimation", kHide[] = "ButtonHideAnimation";

void UiButton::Fields(FieldVisitor& f) {
  f("fadeLength", fadeLength), f("hideOnStart", hideOnStart), f("reach", reach);
  f("useTabletScaling", useTabletScaling), f("tabletScaleAmount", tabletScaleAmount);
  f("ccCollider", ccCollider), f("ccAnimation", ccAnimation), f("ccRenderer", ccRenderer);
  f("ccSceneObject", ccSceneObject), f("graphicsTransform", graphicsTransform);
}

void UiButton::OnCreate() {
  SceneObject& own = Owner();
  if (!ccSceneObject) ccSceneObject = &own;
  if (!ccCollider) ccCollider = Get<Collider3D>();
  // Switched-off objects are searched too, so parts that start hidden are still found.
  if (!ccAnimation) ccAnimation = own.GetBelow<Animation>(Inactive::kInclude);
  if (!ccRenderer) ccRenderer = own.GetBelow<Renderer>(Inactive::kInclude);
  if (!graphicsTransform) graphicsTransform = own.ChildCount() > 0 ? &own.Child(0) : &own;
  // The aspect value blends between the two: with 0.85, a value of 0 scales by 0.85, 0.5 by 0.925
  // and 1 leaves the size as it is.
  if (useTabletScaling)
    own.SetLocalScale(own.LocalScale() * Lerp(tabletScaleAmount, 1, AspectManager::GetAspectRangeValue()));
}

void UiButton::Setup() {
  visible = !hideOnStart;
  if (hideOnStart) ccSceneObject->SetActive(false);
}

// --- Clips

void UiButton::CrossFade(const char* clip) {
  // A button without an Animation or without this clip just skips it, so content need not supply
  // each clip.
  if (ccAnimation && ccAnimation->GetClip(clip)) ccAnimation->CrossFade(clip, fadeLength);
}

void UiButton::SetAnimation(const std::string& clip, float time) {
  Ref<AnimationState> state = ccAnimation ? ccAnimation->State(clip) : nullptr;
  if (!state) return;
  state->SetTime(time);
  ccAnimation->Play(clip);
}

bool UiButton::DoHint() {
  // A disabled collider or a hint that is still playing refuses the request.
  if (!ccCollider || !ccCollider->Enabled() || (ccAnimation && ccAnimation->IsPlaying(kHint))) return false;
  // A release or hide clip is not interrupted. The result is still true then, as it is without an
  // Animation, so a derived class can hint in its own way.
  if (ccAnimation && !ccAnimation->IsPlaying(kRelease) && !ccAnimation->IsPlaying(kHide))
    ccAnimation->Play(kHint);
  return true;
}

// --- Its state

void UiButton::SetPressed(bool pressed, bool playsOnLogicChange) {
  // Setting onButton as well keeps the next UpdateOnButton(true) from calling OnIn for a finger
  // that is already there.
  isPressed = onButton = pressed;
  animationsPlayOnLogicChange_ = playsOnLogicChange;
  // The touch is let go with the press, so InterestedInTouch can accept a new finger.
  if (!pressed) ReleaseTouch();
}

void UiButton::Press(bool playAnimation) {
  SetPressed(true, playAnimation);
  if (playAnimation) CrossFade(kPress);
}
void UiButton::Press(const char* clip) {
  SetPressed(true, false);
  if (ccAnimation && ccAnimation->GetClip(clip)) ccAnimation->Play(clip);
}

void UiButton::Release(bool playAnimation) {
  SetPressed(false, true);
  if (playAnimation) CrossFade(kRelease);
}
void UiButton::Release(const char* clip) {
  SetPressed(false, false);
  CrossFade(clip);
}

void UiButton::ReleaseOutside(bool playAnimation) {
  SetPressed(false, playAnimation);
  if (playAnimation) CrossFade(kReleaseOutside);
}

void UiButton::Show(bool playAnimation) {
  visible = true;
  if (playAnimation) CrossFade(kShow);
}
void UiButton::Hide(bool playAnimation) {
  visible = false;
  if (playAnimation) CrossFade(kHide);
}

void UiButton::OnIn() {
  onButton = true;
  if (animationsPlayOnLogicChange_) CrossFade(kPress);
}
void UiButton::OnOut() {
  onButton = false;
  if (animationsPlayOnLogicChange_) CrossFade(kReleaseOutside);
}

// --- Touches

bool UiButton::UpdateOnButton(bool on) {
  // Just the changes are passed on; a finger that rests on the button or stays beside it calls
  // nothing.
  if (on && !onButton) OnIn();
  if (!on && onButton) OnOut();
  return !visible;
}

bool UiButton::InterestedInTouch(const STTouch& candidate, bool ignoreIfHasOne, const Camera* camera) const {
  // By default a button that holds a touch turns down others. Its holder passes false to ask where
  // the held finger is.
  if ((ignoreIfHasOne && touch) || !ccCollider || !ccCollider->Enabled()) return false;
  RaycastHit3D hit;
  return ccCollider->Raycast(candidate.ToRay(camera), reach, hit);
}

void UiButton::UpdateTouch() {
  if (touch && touch->Ended()) ReleaseTouch();
}

}  // namespace Toolkit
