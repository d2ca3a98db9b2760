#include "modules/Creakhall/laboratory/MixingButton.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/house/STTouchPriority.h"
#include "modules/Creakhall/laboratory/LabAudioHub.h"
#include "modules/Creakhall/laboratory/Laboratory.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;

namespace Creakhall {

void MixingButton::Fields(FieldVisitor& f) {
  f("buttonType", buttonType), f("buttonTransform", buttonTransform), f("caseTransform", caseTransform);
  f("buttonCollider", buttonCollider), f("targetToFill", targetToFill);
  f("flaskEffectReaction", flaskEffectReaction), f("emptyFlaskCurve", emptyFlaskCurve);
  f("pulsateOffsetCurve", pulsateOffsetCurve), f("depth", depth);
}

void MixingButton::Setup() {
  _originalPosition = buttonTransform->LocalPosition();
  _isCaseOpen = !caseTransform;
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &MixingButton::OnTouch}, STTouchPriority::GUI);
}

void MixingButton::OnTouch(const Toolkit::TouchList& touches) {
  const Laboratory& lab = Laboratory::Here();
  const MixingButton& other =
      buttonType == ButtonType::LABMIXER ? *lab.deleteLiquidButton : *lab.mixLiquidButton;
  float distance;
  for (STTouch* touch : touches) {
    if (_touch || touch->Used || touch->State != Toolkit::STTouchState::Press || other.IsPressed()) continue;
    if (!buttonCollider->GetBounds().Raycast(touch->ToRay(), distance)) continue;
    touch->Used = true;
    _isCaseOpen ? void(_touch = touch) : SetCaseIsOpen(true);
  }
}

void MixingButton::SetCaseIsOpen(bool isOpen) {
  if (!caseTransform || std::exchange(_isCaseOpen, isOpen) == isOpen) return;
  _autoCloseTimer = 5;
  AudioManager::PlayEffect(isOpen ? Sound(&LabAudioHub::buttonEmptyFlaskLidOpen)
                                  : Sound(&LabAudioHub::buttonEmptyFlaskLidClose));
}

void MixingButton::SetPressed(bool pressed) {
  static constexpr Color kSteam{1, 1, 1, 1};
  const Laboratory& lab = Laboratory::Here();
  _isPressed = pressed;
  _pressTime = 0;
  lab.mainFlask->SetMixing(pressed);
  if (pressed) {
    AudioManager::PlayEffect(buttonType == ButtonType::LABMIXER ? Sound(&LabAudioHub::buttonMixerPress)
                                                                : Sound(&LabAudioHub::buttonEmptyMixerPress));
    lab.flaskReactionController->DoEffectReaction(flaskEffectReaction, kSteam);
    targetToFill->FillStart();
    return;
  }
  AudioManager::PlayEffect(Sound(&LabAudioHub::buttonMixerRelease));
  SetCaseIsOpen(false);
  lab.flaskReactionController->StopEffectReaction(flaskEffectReaction);
  lab.mainFlask->EmptyMix(buttonType == ButtonType::LABMIXER);
  targetToFill->FillEnd();
}

// However short the tap was, it works to the end.
void MixingButton::DrainFlask(float seconds) {
  Flask& flask = *Laboratory::Here().mainFlask;
  _pressTime += seconds;
  targetToFill->Fill();
  flask.Empty(emptyFlaskCurve(_pressTime) * seconds);
  if (!_touch && _pressTime > 0.7f && flask.IsEmpty()) SetPressed(false);
}

void MixingButton::Tick() {
  const float seconds = Time::DeltaTime();
  if (_touch && !_isPressed) SetPressed(true);
  if (_touch && _touch->Ended()) _touch = nullptr;
  if (_isPressed) DrainFlask(seconds);
  _down = Lerp(_down, _isPressed ? 1 : 0, 18 * seconds);
  buttonTransform->SetLocalPosition(_originalPosition + Vector3(0, Pulsate(seconds) - depth * _down, 0));
  if (caseTransform) MoveCase(seconds);
}

// Calls for a finger when there is something to pump and nobody does anything.
float MixingButton::Pulsate(float seconds) {
  const Laboratory& lab = Laboratory::Here();
  const bool calls = buttonType == ButtonType::LABMIXER && !_isPressed && !lab.mainFlask->IsEmpty() &&
                     Time::Now() - lab.LastTouchTime() > 1;
  _pulsateWeight = MoveTowards(_pulsateWeight, calls ? 1 : 0, seconds);
  _pulsateTime = _pulsateWeight == 0 ? 0 : _pulsateTime + seconds * _pulsateWeight;
  return pulsateOffsetCurve(_pulsateTime) * _pulsateWeight;
}

void MixingButton::MoveCase(float seconds) {
  if (_isCaseOpen && !_isPressed && (_autoCloseTimer -= seconds) < 0) SetCaseIsOpen(false);
  _caseAngle = Lerp(_caseAngle, _isCaseOpen ? 105 : 0, 12 * seconds);
  caseTransform->SetLocalEulerAngles({_caseAngle, 0, 0});
}

}  // namespace Creakhall
