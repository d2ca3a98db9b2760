#include "modules/Creakhall/laboratory/MixingButton.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Creakhall/house/STTouchPriority.h"
#include "modules/Creakhall/laboratory/LabAudioHub.h"
#include "modules/Creakhall/laboratory/Laboratory.h"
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
  _originalPosition = buttonTransform->LocalPosition();
  _originalMixerPosition = mixerJoint->Owner().Position();
  if (arrowTransform) _arrowOriginalRotation = arrowTransform->LocalRotation();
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
    if (_touch || other.IsPressed() || !IsInterestedInTouch(*touch)) continue;
    touch->Used = true;
    IsCaseOpen() ? void(_touch = touch) : SetCaseIsOpen(true);
  }
}

void MixingButton::SetPressed(bool pressed) {
  const Laboratory& lab = Laboratory::Here();
  _isPressed = pressed;
  _animationTime = 0;
  _isInMixingPosition = false;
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
  flask.Empty(emptyFlaskCurve(_animationTime) * seconds, LiquidDisappearDirection());
  if (!_touch && _animationTime >= kLeast && flask.IsEmpty()) SetPressed(false);
}

void MixingButton::Tick() {
  const float seconds = Time::DeltaTime();
  if (_touch && !_isPressed) SetPressed(true);
  if (_touch && _touch->Ended()) _touch = nullptr;
  _animationTime += seconds;
  if (_isPressed) DrainFlask(seconds);
  const float down = depth * (_isPressed ? pressCurve : releaseCurve)(_animationTime);
  buttonTransform->SetLocalPosition(_originalPosition + Vector3(0, Pulsate(seconds) - down, 0));
  ShakeFlask(seconds);
  if (arrowTransform) TurnArrow(seconds);
  if (caseTransform) MoveCase(seconds);
}

// Back in its place, the mixer lets go.
void MixingButton::ShakeFlask(float seconds) {
  static constexpr float kNear = 0.01f;
  SceneObject& mixer = mixerJoint->Owner();
  const bool isThere = Distance(mixer.Position(), _originalMixerPosition) < kNear;
  _isInMixingPosition = _isPressed && (_isInMixingPosition || isThere);
  if (!_isPressed && isThere && mixerJoint->ConnectedBody()) mixerJoint->SetConnectedBody(nullptr);
  const Vector2 shake = Random::InsideCircle().Normalized() * Random::Range(0.4f, 0.8f);
  const Vector3 target =
      _originalMixerPosition + (_isInMixingPosition ? Vector3(shake.x, shake.y / 2, 0) : Vector3());
  mixer.SetPosition(Lerp(mixer.Position(), target, Clamp01(10 * seconds)));
}

void MixingButton::TurnArrow(float seconds) {
  _arrowAnimationRotation = _isPressed
                                ? Quaternion::AngleAxis(arrowPressedRotationCurve(_animationTime), {0, 0, 1})
                                : Slerp(_arrowAnimationRotation, {}, Clamp01(50 * seconds));
  arrowTransform->SetLocalRotation(_arrowOriginalRotation * _arrowAnimationRotation);
}

// Calls for a finger when there is something to pump and nobody does anything.
float MixingButton::Pulsate(float seconds) {
  const Laboratory& lab = Laboratory::Here();
  const bool calls = buttonType == ButtonType::LABMIXER && !_isPressed && !lab.mainFlask->IsEmpty() &&
                     Time::Now() - lab.touchController->lastTouchTime > 1;
  _pulsateWeight = MoveTowards(_pulsateWeight, calls ? 1 : 0, seconds);
  _pulsateAnimationTime = _pulsateWeight == 0 ? 0 : _pulsateAnimationTime + seconds * _pulsateWeight;
  return pulsateOffsetCurve(_pulsateAnimationTime) * _pulsateWeight;
}

// --- Its lid

void MixingButton::SetCaseIsOpen(bool isOpen) {
  static constexpr float kStaysOpen = 5;
  if (!caseTransform || std::exchange(_isCaseOpen, isOpen) == isOpen) return;
  _caseAnimationTime = 0;
  _autoCloseTimer = kStaysOpen;
  if (isOpen) AudioManager::PlayEffect(Sound(&LabAudioHub::buttonEmptyFlaskLidOpen));
}

void MixingButton::MoveCase(float seconds) {
  if (_isCaseOpen && !_isPressed && (_autoCloseTimer -= seconds) < 0) SetCaseIsOpen(false);
  const Curve& curve = _isCaseOpen ? caseOpenCurve : caseCloseCurve;
  const float before = std::exchange(_caseAnimationTime, _caseAnimationTime + seconds);
  if (!_isCaseOpen && before < curve.Duration() && _caseAnimationTime >= curve.Duration())
    AudioManager::PlayEffect(Sound(&LabAudioHub::buttonEmptyFlaskLidClose));
  const float share = curve(_caseAnimationTime);
  caseTransform->SetLocalEulerAngles({openAngle * (_isCaseOpen ? share : 1 - share), 0, 0});
}

}  // namespace Creakhall
