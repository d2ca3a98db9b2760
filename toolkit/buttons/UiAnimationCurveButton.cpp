/*
 * Joins the touch logic of UiButton to a ButtonScale and to sounds. Touch events and Appear or
 * Remove start a mode, and Tick steps it and writes the resulting scale to buttonTransform. When
 * Tick learns that a removal has ended, it switches the collider and the scene object off. The
 * Remove mode doubles as a lock: while it runs, presses, releases and finger moves start nothing
 * here.
 */
#include "toolkit/buttons/UiAnimationCurveButton.h"

#include "engine/core/Time.h"
#include "toolkit/sound/VezaraVeved.h"

using namespace engine;

namespace Toolkit {

static constexpr char kAppear[] = "Appear";

void UiAnimationCurveButton::Fields(FieldVisitor& f) {
  UiButton::Fields(f);
  scale.Fields(f);
  f("inSound", inSound), f("outSound", outSound), f("pressSound", pressSound), f("appearSound", appearSound);
  f("hintSound", hintSound);
  f("pan", pan), f("overrideRemoveByPressTimeLimit", overrideRemoveByPressTimeLimit);
  f("buttonTransform", buttonTransform), f("_buttonSceneObject", _buttonSceneObject);
}

void UiAnimationCurveButton::Setup() {
  if (!buttonTransform) buttonTransform = graphicsTransform;
  if (!_buttonSceneObject) _buttonSceneObject = buttonTransform;
  // The scale from content is the base that Tick multiplies, so it has to be read before anything
  // here changes it.
  initialScale_ = buttonTransform->LocalScale();
  visible = true;
  if (hideOnStart) Hide();
}

void UiAnimationCurveButton::SetTouchable(bool touchable) {
  enabled_ = touchable;
  if (ccCollider) ccCollider->SetEnabled(touchable);
}

int UiAnimationCurveButton::PlaySound(const Ref<SAEffect>& sound) const {
  const Ref<VezaraVeved>& player = VezaraVeved::Instance();
  Ref<SASource> source = player ? player->PlayEffectSetPan(sound, 1, pan) : nullptr;
  return source ? source->PlayID : -1;
}

void UiAnimationCurveButton::StopSound() {
  if (soundId_ >= 0 && VezaraVeved::Instance()) VezaraVeved::Instance()->StopEffectByPlayId(soundId_);
  soundId_ = -1;
}

// --- Fingers

void UiAnimationCurveButton::Press(bool playAnimation) {
  if (GetMode() == UiButtonMode::Remove) return;
  UiButton::Press(playAnimation);
  // UiButton::Press has already set onButton, so UpdateOnButton would not report this finger as
  // coming in; the growing is started by hand.
  OnIn();
}

void UiAnimationCurveButton::Release(bool playAnimation) {
  if (GetMode() == UiButtonMode::Remove) return;
  UiButton::Release(playAnimation);
  scale.removeByPress = true;
  scale.Start(UiButtonMode::Remove);
  StopSound();
  // The id is not kept, so a later StopSound leaves the press sound to finish.
  PlaySound(pressSound);
}

void UiAnimationCurveButton::OnIn() {
  if (GetMode() == UiButtonMode::Remove) return;
  UiButton::OnIn();
  scale.Start(UiButtonMode::In);
  StopSound();
  soundId_ = PlaySound(inSound);
}

void UiAnimationCurveButton::OnOut() {
  // Comes before the check so that onButton stays right even while the button goes away.
  UiButton::OnOut();
  if (GetMode() == UiButtonMode::Remove) return;
  scale.Start(UiButtonMode::Out);
  StopSound();
  soundId_ = PlaySound(outSound);
}

bool UiAnimationCurveButton::DoHint() {
  const bool hints = UiButton::DoHint();
  if (hints) PlaySound(hintSound);
  return hints;
}

// --- Coming and going

void UiAnimationCurveButton::Appear() {
  // An Appear still waiting from AppearDelayed would otherwise start the animation a second time.
  CancelCalls(kAppear);
  visible = true;
  _buttonSceneObject->SetActive(true);
  SetTouchable(true);
  buttonTransform->SetLocalScale(0);
  scale.removeByPress = false;
  scale.Start(UiButtonMode::Appear);
  PlaySound(appearSound);
}

void UiAnimationCurveButton::AppearDelayed(float delayTime) {
  // While one call is pending a further one is dropped, so the first delay stands.
  if (!IsCallPending(kAppear)) CallAfter(delayTime, {this, &UiAnimationCurveButton::Appear}, kAppear);
}

void UiAnimationCurveButton::Remove(bool overrideRemoveByPress) {
  bool goes = GetMode() == UiButtonMode::Remove;
  // With a limit of 0.25 and a removal of 0.4 s, a press 0.08 s ago gives progress 0.2 and the
  // removal starts over with the ordinary curve; at 0.12 s it is 0.3 and runs on.
  bool startsOver = goes && overrideRemoveByPress && scale.removeByPress &&
                    scale.Progress() < overrideRemoveByPressTimeLimit;
  if (startsOver) scale.removeByPress = false;
  if (!goes || startsOver) scale.Start(UiButtonMode::Remove);
  CancelCalls(kAppear);
  SetTouchable(false);
}

void UiAnimationCurveButton::Hide(bool playAnimation) {
  UiButton::Hide(playAnimation);
  CancelCalls(kAppear);
  SetTouchable(false);
  // Drops a running removal too, so Tick won't report its end later.
  scale.Start(UiButtonMode::None);
  _buttonSceneObject->SetActive(false);
}

void UiAnimationCurveButton::SetNormalizedIdleTimeDelta(float shareOfTheCurve) {
  // A share of 0.01 on a 2 s curve moves the idling on by 0.02 s a frame. A negative result leaves
  // the clock in charge.
  idleDelta_ = shareOfTheCurve * scale.idlingCurve.Duration();
}

void UiAnimationCurveButton::Tick() {
  UiButtonMode ended = scale.Step(isPressed, idleDelta_ >= 0 ? idleDelta_ : Time::DeltaTime());
  // The size multiplies the base scale, but the idle offset is added equally to each axis: base 2,
  // size 1.1 and idle 0.05 give 2.25.
  buttonTransform->SetLocalScale(initialScale_ * scale.Size() + Vector3(1, 1, 1) * scale.Idle());
  if (ended != UiButtonMode::Remove) return;
  SetTouchable(false);
  _buttonSceneObject->SetActive(false);
}

}  // namespace Toolkit
