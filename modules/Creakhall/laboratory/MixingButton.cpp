/*
 * Turns a tap into a pumping cycle that drains the flask. OnTouch only claims a finger or opens
 * the lid; Tick then presses the button, drains the flask through DrainFlask and releases it once
 * the conditions there are met. SetPressed does the work of both changes, and the motions of
 * button, arrow and lid are read from curves over the time since the last change. The two buttons
 * look at each other through the laboratory, so that one can't be pressed while the other is down.
 */
#include "modules/Creakhall/laboratory/MixingButton.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Creakhall/laboratory/LabAudioHub.h"
#include "modules/Creakhall/laboratory/Laboratory.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;

namespace Creakhall {

void MixingButton::Fields(FieldVisitor& f) {
  f("buttonType", buttonType), f("buttonTransform", buttonTransform), f("arrowTransform", arrowTransform);
  f("caseTransform", caseTransform), f("buttonCollider", buttonCollider), f("targetToFill", targetToFill);
  f("mixerJoint", mixerJoint), f("flaskEffectReaction", flaskEffectReaction), f("pressCurve", pressCurve);
  f("releaseCurve", releaseCurve), f("arrowPressedRotationCurve", arrowPressedRotationCurve);
  f("emptyFlaskCurve", emptyFlaskCurve), f("caseOpenCurve", caseOpenCurve);
  f("caseCloseCurve", caseCloseCurve), f("pulsateOffsetCurve", pulsateOffsetCurve), f("depth", depth);
  f("openAngle", openAngle);
}

void MixingButton::Setup() {
  originalPosition_ = buttonTransform->LocalPosition();
  // A world position, unlike that of the button, since ShakeFlask moves the mixer in world space.
  originalMixerPosition_ = mixerJoint->Owner().Position();
  if (arrowTransform) arrowOriginalRotation_ = arrowTransform->LocalRotation();
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &MixingButton::OnTouch}, STTouchPriority::GUI);
}

bool MixingButton::IsInterestedInTouch(const STTouch& touch) const {
  RaycastHit3D hit;
  return !touch.Used && touch.State == Toolkit::STTouchState::Press &&
         buttonCollider->Raycast(touch.ToRay(), 100, hit);
}

// A closed lid is in the way: the first tap opens it.
void MixingButton::OnTouch(const Toolkit::TouchList& touches) {
  const Laboratory& lab = Laboratory::Here();
  const MixingButton& other =
      buttonType == ButtonType::LABMIXER ? *lab.deleteLiquidButton : *lab.mixLiquidButton;
  for (STTouch* touch : touches) {
    // Only one finger is held at a time. The button's own pressed state isn't asked, so a new
    // finger during the draining is accepted and keeps it down.
    if (touch_ || other.IsPressed() || !IsInterestedInTouch(*touch)) continue;
    touch->Used = true;
    // The tap that opens the lid isn't kept in touch_, so pressing takes another one.
    IsCaseOpen() ? void(touch_ = touch) : SetCaseIsOpen(true);
  }
}

void MixingButton::SetPressed(bool pressed) {
  const Laboratory& lab = Laboratory::Here();
  isPressed_ = pressed;
  // The press and release curves, the arrow and the draining all count from here.
  animationTime_ = 0;
  isInMixingPosition_ = false;
  if (pressed) {
    AudioManager::PlayEffect(buttonType == ButtonType::LABMIXER ? Sound(&LabAudioHub::buttonMixerPress)
                                                                : Sound(&LabAudioHub::buttonEmptyMixerPress));
    lab.flaskReactionController->DoEffectReaction(flaskEffectReaction);
    mixerJoint->SetConnectedBody(&lab.mainFlask->Body());
    targetToFill->FillStart();
    return;
  }
  AudioManager::PlayEffect(Sound(&LabAudioHub::buttonMixerRelease));
  SetCaseIsOpen(false);
  lab.flaskReactionController->StopEffectReaction(flaskEffectReaction);
  lab.mainFlask->EmptyMix(LiquidDisappearDirection());
  targetToFill->FillEnd();
}

// However short the tap was, it works to the end.
void MixingButton::DrainFlask(float seconds) {
  static constexpr float kLeast = 0.7f;
  Flask& flask = *Laboratory::Here().mainFlask;
  targetToFill->Fill();
  // The curve gives a rate per second: by default nothing for the first 0.25 s, then rising to
  // 0.65 at 0.5 s, which is about 0.011 in a frame of 1/60 s.
  flask.Empty(emptyFlaskCurve(animationTime_) * seconds, LiquidDisappearDirection());
  // Release needs all three: no finger, at least 0.7 s gone by, and an empty flask.
  if (!touch_ && animationTime_ >= kLeast && flask.IsEmpty()) SetPressed(false);
}

void MixingButton::Tick() {
  const float seconds = Time::DeltaTime();
  // Pressing comes before the check for the end of the touch, so a tap that is already over by now
  // still starts a cycle.
  if (touch_ && !isPressed_) SetPressed(true);
  if (touch_ && touch_->Ended()) touch_ = nullptr;
  animationTime_ += seconds;
  if (isPressed_) DrainFlask(seconds);
  // animationTime_ starts at 10, past the end of the release curve, so the button rests at the
  // beginning. The press overshoots: 1.15 * 0.16 = 0.184 deep at 0.08 s, then 0.16.
  const float down = depth * (isPressed_ ? pressCurve : releaseCurve)(animationTime_);
  buttonTransform->SetLocalPosition(originalPosition_ + Vector3(0, Pulsate(seconds) - down, 0));
  ShakeFlask(seconds);
  if (arrowTransform) TurnArrow(seconds);
  if (caseTransform) MoveCase(seconds);
}

// Back in its place, the mixer lets go.
void MixingButton::ShakeFlask(float seconds) {
  static constexpr float kNear = 0.01f;
  SceneObject& mixer = mixerJoint->Owner();
  const bool isThere = Distance(mixer.Position(), originalMixerPosition_) < kNear;
  // Once the mixer has arrived this stays set until release. The shaking itself carries it out of
  // the near range, and would otherwise stop again.
  isInMixingPosition_ = isPressed_ && (isInMixingPosition_ || isThere);
  if (!isPressed_ && isThere && mixerJoint->ConnectedBody()) mixerJoint->SetConnectedBody(nullptr);
  // A random direction with a length of 0.4 to 0.8; the height is halved below, so it shakes more
  // sideways.
  const Vector2 shake = Random::InsideCircle().Normalized() * Random::Range(0.4f, 0.8f);
  const Vector3 target =
      originalMixerPosition_ + (isInMixingPosition_ ? Vector3(shake.x, shake.y / 2, 0) : Vector3());
  // Covers a sixth of the way in a frame of 1/60 s. The clamp stops frames longer than 0.1 s from
  // overshooting.
  mixer.SetPosition(Lerp(mixer.Position(), target, Clamp01(10 * seconds)));
}

void MixingButton::TurnArrow(float seconds) {
  // Follows the curve while pressed, and after release turns back from whatever angle it had
  // reached.
  arrowAnimationRotation_ = isPressed_
                                ? Quaternion::AngleAxis(arrowPressedRotationCurve(animationTime_), {0, 0, 1})
                                : Slerp(arrowAnimationRotation_, {}, Clamp01(50 * seconds));
  arrowTransform->SetLocalRotation(arrowOriginalRotation_ * arrowAnimationRotation_);
}

// Calls for a finger when there is something to pump and nobody does anything.
float MixingButton::Pulsate(float seconds) {
  const Laboratory& lab = Laboratory::Here();
  const bool calls = buttonType == ButtonType::LABMIXER && !isPressed_ && !lab.mainFlask->IsEmpty() &&
                     Time::Now() - lab.touchController->lastTouchTime > 1;
  // The weight takes a second to fade in or out, so the bobbing doesn't start or stop abruptly.
  // Its clock goes back to 0 only when the weight does, and each new call begins at the start of
  // the curve.
  pulsateWeight_ = MoveTowards(pulsateWeight_, calls ? 1 : 0, seconds);
  pulsateAnimationTime_ = pulsateWeight_ == 0 ? 0 : pulsateAnimationTime_ + seconds * pulsateWeight_;
  return pulsateOffsetCurve(pulsateAnimationTime_) * pulsateWeight_;
}

// --- Its lid

void MixingButton::SetCaseIsOpen(bool isOpen) {
  static constexpr float kStaysOpen = 5;
  // Without a lid, or if it is already in the wanted state, nothing restarts and no sound plays.
  if (!caseTransform || std::exchange(isCaseOpen_, isOpen) == isOpen) return;
  caseAnimationTime_ = 0;
  autoCloseTimer_ = kStaysOpen;
  if (isOpen) AudioManager::PlayEffect(Sound(&LabAudioHub::buttonEmptyFlaskLidOpen));
}

void MixingButton::MoveCase(float seconds) {
  // The five seconds run only while the button is up. This has to come before the curve is picked,
  // since closing changes the state and restarts the time.
  if (isCaseOpen_ && !isPressed_ && (autoCloseTimer_ -= seconds) < 0) SetCaseIsOpen(false);
  const Curve& curve = isCaseOpen_ ? caseOpenCurve : caseCloseCurve;
  const float before = std::exchange(caseAnimationTime_, caseAnimationTime_ + seconds);
  // True only in the frame that crosses the end of the closing curve, so the sound plays once. As
  // caseAnimationTime_ starts at 10, a lid that was never opened makes none.
  if (!isCaseOpen_ && before < curve.Duration() && caseAnimationTime_ >= curve.Duration())
    AudioManager::PlayEffect(Sound(&LabAudioHub::buttonEmptyFlaskLidClose));
  const float share = curve(caseAnimationTime_);
  // Closing runs the share backwards: at 0.93 the lid of 105 degrees stands 7.35 open, a small
  // bounce before it shuts.
  caseTransform->SetLocalEulerAngles({openAngle * (isCaseOpen_ ? share : 1 - share), 0, 0});
}

}  // namespace Creakhall
