#include "modules/Creakhall/topfloor/ConsumableEndSequence.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/house/STTouchPriority.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::RoradeVoriz;

namespace Creakhall {

void TopFloorConsumableEndSequence::Fields(FieldVisitor& f) {
  f("graphicsPivot", graphicsPivot), f("eyesPivot", eyesPivot);
  f("travellersStartGoingUpDelay", travellersStartGoingUpDelay);
  f("travellersStartEatingDelay", travellersStartEatingDelay);
  f("raiseUpCurve", raiseUpCurve), f("raiseRotationLerpCurve", raiseRotationLerpCurve);
  f("idlingOffsetCurve", idlingOffsetCurve), f("idlingRotationCurve", idlingRotationCurve);
  eating_.Fields(f);
  f("overrideEatingCurvesForTravellers", overrideEatingCurvesForTravellers);
  f("eatingOverallScaleCurve", eatingOverallScaleCurve), f("magicObjectType", magicObjectType);
  f("eatingParticlesOffset", eatingParticlesOffset), f("eatingMeshFilter", eatingMeshFilter);
  f("eatingMeshChangeInfos", eatingMeshChangeInfos), f("playerDrivenEatingCurve", playerDrivenEatingCurve);
  f("eatingSteps", eatingSteps), f("disappearScaleCurve", disappearScaleCurve);
  f("eatingPlayerSoundFx", eatingPlayerSoundFx), f("eatingTravellerSoundFx", eatingTravellerSoundFx);
  f("disappearSoundFx", disappearSoundFx), f("triggerEatingParticlesTime", triggerEatingParticlesTime);
  f("triggerSoundAtStart", triggerSoundAtStart);
}

void TopFloorConsumableEndSequence::Setup() {
  _collider = trans->Get<Collider3D>();
  restPosition_ = graphicsPivot->LocalPosition();
  restRotation_ = graphicsPivot->LocalRotation();
  restScale_ = graphicsPivot->LocalScale();
  _eyesPivotOriginalPosition = eyesPivot->LocalPosition();
  _eatingRandomDelay = Random::Range(0.0f, 0.1f);
  _eatingSpeed = Random::Range(0.85f, 1.15f);
  if (eatingMeshFilter) _originalEatingMesh = eatingMeshFilter->SharedMesh();
  eatingParticles = TopFloor::Here().particlesHub->GetEatingParticles(magicObjectType);
}

void TopFloorConsumableEndSequence::StartConsumptionRitual(SceneObject& eatingPivot, bool autoConsume) {
  _eatingPivot = &eatingPivot;
  _state = State::GoingUp;
  _raiseAnimationTime = 0;
  meshChangeIndex_ = 0;
  _isInteractiveEating = !autoConsume;
  _startPosition = trans->Position();
  _startRotation = trans->Rotation();
  _currentEatingStep = -1;
  _hasEaten = false;
  eyesPivot->SetLocalPosition(_eyesPivotOriginalPosition);
  if (_isInteractiveEating)
    RoradeVoriz::Instance()->AddTouchDelegate({this, &TopFloorConsumableEndSequence::OnTouch},
                                              STTouchPriority::PLAYER + 10);
}

void TopFloorConsumableEndSequence::StopConsumptionRitual() {
  _state = State::Disappearing;
  _startDisappearDelay = Random::Range(0.0f, 0.2f);
  _disappearSpeed = Random::Range(0.9f, 1.1f);
  if (eatingParticles) eatingParticles->Stop();
}

void TopFloorConsumableEndSequence::Reset() {
  _state = State::None;
  _disappearAnimationTime = _eatingAnimationTime = _idlingAnimationTime = _raiseAnimationTime =
      _startDisappearDelay = kIdle;
  _isReactingToTap = false;
  graphicsPivot->SetLocalPosition(restPosition_);
  graphicsPivot->SetLocalRotation(restRotation_);
  graphicsPivot->SetLocalScale(restScale_);
  graphicsPivot->SetActive(true);
  if (eatingMeshFilter) eatingMeshFilter->SetSharedMesh(_originalEatingMesh);
  _touch = nullptr;
  if (std::exchange(_isInteractiveEating, false) && RoradeVoriz::Instance())
    RoradeVoriz::Instance()->RemoveTouchDelegate({this, &TopFloorConsumableEndSequence::OnTouch});
}

// --- Fingers

bool TopFloorConsumableEndSequence::IsInterestedInTouch(const STTouch& touch) const {
  const Bounds bounds = _collider->GetBounds();
  return bounds.SqrDistance(TouchAtZ(touch, bounds.center.z)) < 1;
}

void TopFloorConsumableEndSequence::OnTouch(const Toolkit::TouchList& touches) {
  if (_touch) {
    if (!_touch->Ended()) return;
    if (_touch->Tapped()) StartReaction();
    _touch = nullptr;
    return;
  }
  STTouch* touch = RoradeVoriz::FilterTouch(touches, Toolkit::STTouchState::Press,
                                            [this](const STTouch& t) { return IsInterestedInTouch(t); });
  if (!touch) return;
  touch->Used = true;
  _touch = touch;
  PlayEatingSound();
  StartReaction();
}

void TopFloorConsumableEndSequence::StartReaction() {
  if (std::exchange(_isReactingToTap, true)) return;
  _hasEaten = true;
  _tapTimer = 1;
}

// --- Every frame

void TopFloorConsumableEndSequence::LateTick() {
  if (_state == State::None) return;
  const float seconds = Time::DeltaTime();
  AdvanceClocks(seconds);
  const float raised = _raiseAnimationTime - (_isInteractiveEating ? 0 : travellersStartGoingUpDelay);
  ChangeState(raised);
  bool bites = false;
  if (_isInteractiveEating && _raiseAnimationTime > 0.5f * raiseUpCurve.Duration())
    bites = BiteByHand(seconds);
  RiseToMouth(raised);
  const float eaten = _isInteractiveEating ? _eatingAnimationTime : TravellersEatingTime();
  PoseGraphics(eaten);
  bites |= ChangeMesh(eaten);
  if (!bites) return;
  _hasEaten = true;
  PlayEatingSound();
}

void TopFloorConsumableEndSequence::AdvanceClocks(float seconds) {
  for (float* clock : {&_raiseAnimationTime, &_idlingAnimationTime})
    if (*clock >= 0) *clock += seconds;
  if (_eatingAnimationTime >= 0 && !_isInteractiveEating) _eatingAnimationTime += seconds * _eatingSpeed;
  if (_disappearAnimationTime >= 0) _disappearAnimationTime += seconds * _disappearSpeed;
  if (_startDisappearDelay < 0 || (_startDisappearDelay -= seconds) >= 0) return;
  _disappearAnimationTime = 0;
  if (_isInteractiveEating && !IsLastMeshShown())
    AudioManager::PlayEffect(
        disappearSoundFx ? disappearSoundFx : Sound(&TopFloorAudioHub::eating_lastBiteEffect),
        trans->Position(), 1);
}

// The child's stays as it is: its bites say how far it is eaten.
void TopFloorConsumableEndSequence::ChangeState(float raised) {
  if (_state == State::GoingUp && raised > 0.2f * raiseUpCurve.Duration()) {
    _state = State::Idling;
    _idlingAnimationTime = 0;
    if (_isInteractiveEating) _eatingAnimationTime = 0;
  }
  if (!_isInteractiveEating && _state == State::Idling && raised > raiseUpCurve.Duration()) {
    _state = State::Eating;
    _eatingAnimationTime = 0;
    _prevEatingTime = -1;
  }
}

// True when a step is done.
bool TopFloorConsumableEndSequence::BiteByHand(float seconds) {
  const float base = eatingSteps.empty() ? 0 : StepTime(_currentEatingStep);
  if (eatingSteps.empty() && _tapTimer > 0 && (_tapTimer -= seconds) <= 0) _isReactingToTap = false;
  if (!_touch && !_isReactingToTap) {
    _playerDrivenEatingTime = 0;
    _eatingAnimationTime = Lerp(_eatingAnimationTime, base, Clamp01(10 * seconds));
    return false;
  }
  _playerDrivenEatingTime = MoveTowards(_playerDrivenEatingTime, playerDrivenEatingCurve.Duration(), seconds);
  _eatingAnimationTime = base + playerDrivenEatingCurve(_playerDrivenEatingTime);
  const int next = _currentEatingStep + 1;
  if (next >= static_cast<int>(eatingSteps.size()) || _eatingAnimationTime <= StepTime(next)) return false;
  _currentEatingStep = next;
  _playerDrivenEatingTime = 0;
  _isReactingToTap = false;
  return true;
}

void TopFloorConsumableEndSequence::RiseToMouth(float raised) {
  const Vector3 share = raiseUpCurve.EvaluateXYX(raised), way = _eatingPivot->Position() - _startPosition;
  trans->SetPosition(_startPosition + Vector3(way.x * share.x, way.y * share.y, way.z * share.z));
  trans->SetRotation(Slerp(_startRotation, _eatingPivot->Rotation(), raiseRotationLerpCurve(raised)));
}

// They also bite by the clock.
float TopFloorConsumableEndSequence::TravellersEatingTime() {
  const float eaten = _eatingAnimationTime - (travellersStartEatingDelay + _eatingRandomDelay),
              before = std::exchange(_prevEatingTime, eaten);
  if (_state != State::Eating) return eaten;
  if (before < 0 && eaten >= 0 && triggerSoundAtStart) PlayEatingSound();
  if (static_cast<int>(eaten / triggerEatingParticlesTime) !=
      static_cast<int>(before / triggerEatingParticlesTime)) {
    TriggerParticles();
    _hasEaten = true;
  }
  return eaten;
}

void TopFloorConsumableEndSequence::PoseGraphics(float eaten) {
  const EatingCurves& curves =
      !_isInteractiveEating && overrideEatingCurvesForTravellers.overrideTravellerEatingCurves
          ? overrideEatingCurvesForTravellers
          : eating_;
  const float bitten = std::max(0.0f, eaten);
  graphicsPivot->SetLocalPosition(restPosition_ + idlingOffsetCurve.Evaluate(_idlingAnimationTime) +
                                  curves.eatingOffsetCurve.Evaluate(bitten));
  graphicsPivot->SetLocalRotation(restRotation_ *
                                  Quaternion::Euler(idlingRotationCurve.Evaluate(_idlingAnimationTime)) *
                                  Quaternion::Euler(curves.eatingRotationCurve.Evaluate(bitten)));
  Vector3 scale = restScale_ + curves.eatingScaleCurve.Evaluate(bitten);
  if (_disappearAnimationTime >= 0) scale += disappearScaleCurve.EvaluateXYX(_disappearAnimationTime);
  scale = scale * eatingOverallScaleCurve(bitten);
  if (scale.y < 0.01f) return graphicsPivot->SetActive(false);
  graphicsPivot->SetLocalScale(scale);
}

// True when there is less of it.
bool TopFloorConsumableEndSequence::ChangeMesh(float eaten) {
  if (!eatingMeshFilter || meshChangeIndex_ >= eatingMeshChangeInfos.size()) return false;
  const MeshChangeInfo& info = eatingMeshChangeInfos[meshChangeIndex_];
  const bool byHand = _isInteractiveEating && static_cast<int>(meshChangeIndex_) != _currentEatingStep + 1;
  if (!byHand && eaten * 0.25f <= info.normalizedEatingTime) return false;
  const size_t last = eatingMeshChangeInfos.size() - 1;
  if (meshChangeIndex_ == last) {
    graphicsPivot->SetActive(false);
  } else {
    eatingMeshFilter->SetSharedMesh(info.mesh);
    const float sunk = Clamp01(static_cast<float>(meshChangeIndex_) / static_cast<float>(last));
    eyesPivot->SetLocalPosition(_eyesPivotOriginalPosition - Vector3(0, sunk, 0));
  }
  ++meshChangeIndex_;
  return true;
}

// --- What a bite does

void TopFloorConsumableEndSequence::PlayEatingSound() {
  if (_state == State::None || _disappearAnimationTime >= 0 || _startDisappearDelay >= 0) return;
  if (_isInteractiveEating && _playerDrivenEatingTime > 0) return;
  const AudioManager::Effect& own = _isInteractiveEating ? eatingPlayerSoundFx : eatingTravellerSoundFx;
  AudioManager::PlayEffect(own ? own
                               : Sound(_isInteractiveEating ? &TopFloorAudioHub::eating_playerEffect
                                                            : &TopFloorAudioHub::eating_travellerEffect),
                           trans->Position(), _isInteractiveEating ? 1 : 0.5f);
  TriggerParticles();
}

void TopFloorConsumableEndSequence::TriggerParticles() {
  TopFloorParticlesHub::PlayAt(eatingParticles,
                               _eatingPivot->Position() + _eatingPivot->Up() * eatingParticlesOffset);
}

}  // namespace Creakhall
