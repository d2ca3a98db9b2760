#include "modules/Creakhall/props/Lurker.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Creakhall/player/MovementControllerRail.h"
#include "modules/Creakhall/sounds/AudioHub.h"
#include "modules/Creakhall/utils/Utils.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;

namespace Creakhall {

// --- Who comes

void SimpleLurkerManager::Fields(FieldVisitor& f) {
  f("playerMovement", playerMovement), f("playerMoveDetectionThreshold", playerMoveDetectionThreshold);
  f("touchDistanceToHideLurker", touchDistanceToHideLurker);
  f("touchPriority", touchPriority), f("appearCurves", appearCurves.curves);
  f("disappearCurves", disappearCurves.curves), f("runCycleCurves", runCycleCurves.curves);
  f("spiderAppearCurves", spiderAppearCurves.curves);
  f("spiderDisappearCurves", spiderDisappearCurves.curves);
  f("antennaMovementCurves", antennaMovementCurves.curves);
  f("antennaAppearScaleCurve", antennaAppearScaleCurve);
  f("antennaDisappearScaleCurve", antennaDisappearScaleCurve), f("bodyAngleCurve", bodyAngleCurve);
  f("shakeCurve", shakeCurve), f("hideWaitTime", hideWaitTime), f("showWaitTime", showWaitTime);
  f("nextLookAtPositionTime", nextLookAtPositionTime);
}

void SimpleLurkerManager::OnStart() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &SimpleLurkerManager::OnTouch},
                                            static_cast<int>(touchPriority));
}

void SimpleLurkerManager::AssignSimpleLurker(SimpleLurker& lurker) { _simpleLurkers.push_back(&lurker); }

Vector3 SimpleLurkerManager::GetCameraPosition() const {
  return Game::Instance()->mainCamera->Owner().Position();
}
Vector3 SimpleLurkerManager::GetPositionInView(const Vector3& position) const {
  return Game::Instance()->mainCamera->WorldToViewport(position);
}

bool SimpleLurkerManager::IsWithinPlayerView(const Vector3& position, float border) const {
  const Vector3 place = GetPositionInView(position);
  return place.x > border && place.x < 1 - border && place.y > 0 && place.y < 1 && place.z > 0;
}

void SimpleLurkerManager::OnFrame() {
  _playerMoveDetectTime -= Time::DeltaTime();
  if (!playerMovement) return;
  const float t = playerMovement->GetPlayerSplineTime();
  if (!Approximately(std::exchange(_playerSplineTime, t), t) &&
      playerMovement->GetMovementMagnitude() > playerMoveDetectionThreshold)
    _playerMoveDetectTime = 0.2f;
}

void SimpleLurkerManager::OnTouch(const Toolkit::TouchList& touches) {
  const STTouch* touch = RoradeVoriz::FilterTouch(touches, Toolkit::STTouchState::Press);
  if (!touch) return;
  const Vector2 finger = Utils::ScreenShare(touch->Position);
  for (const Ref<SimpleLurker>& lurker : _simpleLurkers) {
    const Vector3 place = lurker->Owner().Position();
    if (IsWithinPlayerView(place, 0) &&
        Distance(GetPositionInView(place).XY(), finger) < touchDistanceToHideLurker)
      lurker->Hide();
  }
}

// --- Antennas

void LurkerAntenna::Fields(FieldVisitor& f) {
  f("antennaTransform", antennaTransform), f("antennaAxis", antennaAxis), f("scaleOnAppear", scaleOnAppear);
  f("runOnAppear", runOnAppear), f("idle", idle);
  f("appearTime", appearTime), f("disappearTime", disappearTime);
}

void LurkerAntenna::InitAntenna(float runTime) {
  SimpleLurkerManager& manager = *SimpleLurkerManager::Instance();
  _runTime = runTime;
  _initAntennaRot = antennaTransform->LocalRotation();
  _initAntennaScale = antennaTransform->LocalScale();
  _antennaMovementCurve = manager.antennaMovementCurves.Next();
  _antennaRunCurve = manager.runCycleCurves.Next();
}

float LurkerAntenna::Progress(float seconds, AntennaState after) {
  t_ += Time::DeltaTime() / seconds;
  if (t_ > 1) {
    t_ = 1;
    _antennaState = after;
  }
  return t_;
}

void LurkerAntenna::AntennaUpdate() {
  const SimpleLurkerManager& manager = *SimpleLurkerManager::Instance();
  _currentAntennaMoveTime = Repeat(_currentAntennaMoveTime + Time::DeltaTime(), 1);
  float scale = _antennaState == AntennaState::IdleHidden ? 0 : 1;
  if (_antennaState == AntennaState::Hiding) {
    const float t = Progress(disappearTime, AntennaState::IdleHidden);
    if (scaleOnAppear) scale = manager.antennaDisappearScaleCurve(t);
  } else if (_antennaState == AntennaState::Appearing) {
    const float t = Progress(appearTime, AntennaState::IdleShowing);
    if (scaleOnAppear) scale = manager.antennaAppearScaleCurve(t);
  } else if (_antennaState == AntennaState::Running) {
    const float t = Progress(_runTime, AntennaState::IdleShowing);
    _currentRunRot = t < 1 ? Quaternion::AngleAxis(_antennaRunCurve(t), antennaAxis) : Quaternion();
  }
  const Quaternion wobble =
      idle ? Quaternion::AngleAxis(_antennaMovementCurve(_currentAntennaMoveTime), antennaAxis)
           : Quaternion();
  antennaTransform->SetLocalRotation(_initAntennaRot * wobble * _currentRunRot);
  antennaTransform->SetLocalScale(_initAntennaScale * scale);
}

// --- Eyes

void LurkerEye::Fields(FieldVisitor& f) {
  f("pupilTransform", pupilTransform), f("pupilSpeed", pupilSpeed), f("pupilLookDist", pupilLookDist);
  f("pupilMoveMax", pupilMoveMax);
}

// Towards a place just in front of the creature, on the way to what it looks at.
void LurkerEye::EyeUpdate(const Vector3& target, const SceneObject& lurker, bool invertEyeMovement) {
  const Vector3 way = lurker.InverseTransformPoint(Lerp(target, lurker.Position(), pupilLookDist));
  Vector2 look(invertEyeMovement ? -way.x : way.x, way.y);
  if (look.Length() > pupilMoveMax) look = look.Normalized() * pupilMoveMax;
  _pupilSmoothPos = Lerp(_pupilSmoothPos, _initPos + Vector3(look), pupilSpeed * Time::DeltaTime());
  pupilTransform->SetLocalPosition(_pupilSmoothPos);
}

// --- The creature

void SimpleLurker::Fields(FieldVisitor& f) {
  f("lurkerType", lurkerType), f("bodyTransform", bodyTransform), f("appearTime", appearTime);
  f("disappearTime", disappearTime), f("hiddenPosition", hiddenPosition);
  f("soundEffectVolume", soundEffectVolume), f("antennas", antennas), f("eyes", eyes);
  f("invertEyeMovement", invertEyeMovement), f("rotateBody", rotateBody);
  f("bodyRotateTime", bodyRotateTime), f("bodyRotateMultiplier", bodyRotateMultiplier), f("shake", shake);
  f("shakeTime", shakeTime);
  f("shakeMultiplier", shakeMultiplier), f("sendTouchToInteractible", sendTouchToInteractible);
}

void SimpleLurker::Setup() {
  SimpleLurkerManager::Instance()->AssignSimpleLurker(*this);
  _showingPosition = Owner().Position();
  _hiddenPosition = Owner().TransformPoint(hiddenPosition);
  for (LurkerAntenna& antenna : antennas) antenna.InitAntenna(0.9f * appearTime);
  for (LurkerEye& eye : eyes) eye.InitPupil();
  if (bodyTransform) {
    _shakeInitPosition = bodyTransform->LocalPosition();
    _shakeInitRotation = bodyTransform->LocalRotation();
  }
  Refresh();
  _lurkerState = LurkerState::IdlingShow;
}

void SimpleLurker::Refresh() {
  SimpleLurkerManager& manager = *SimpleLurkerManager::Instance();
  const bool runs = lurkerType == LurkerType::Runner;
  _appearCurve = (runs ? manager.appearCurves : manager.spiderAppearCurves).Next();
  _disappearCurve = (runs ? manager.disappearCurves : manager.spiderDisappearCurves).Next();
  _timeUntilHide = Utils::Range(manager.hideWaitTime);
  _timeUntilShow = Utils::Range(manager.showWaitTime);
  _lurkerState = LurkerState::IdlingHide;
  t_ = _currentHiddenT = 0;
  SetRandomLookPosition();
}

void SimpleLurker::SetRandomLookPosition() {
  const SimpleLurkerManager& manager = *SimpleLurkerManager::Instance();
  _lookAroundPos = manager.GetCameraPosition() + Random::InsideSphere() * 6;
  _nextLookPositionTimer = Utils::Range(manager.nextLookAtPositionTime);
}

void SimpleLurker::Hide() {
  _currentHiddenT = 0;
  if (_lurkerState != LurkerState::IdlingShow) return;
  _lurkerState = LurkerState::Disappearing;
  t_ = 0;
  for (LurkerAntenna& antenna : antennas) {
    if (antenna.scaleOnAppear)
      antenna.AntennaHide();
    else if (antenna.runOnAppear)
      antenna.AntennaRun();
  }
  if (sendTouchToInteractible) sendTouchToInteractible->OnTouchStart(nullptr);
  if (lurkerType == LurkerType::Spider &&
      SimpleLurkerManager::Instance()->IsWithinPlayerView(Owner().Position(), 0.2f))
    AudioManager::PlayEffect(Sound(&AudioHub::lurkerSpiderHide), Owner().Position(), soundEffectVolume);
}

void SimpleLurker::Tick() {
  const SimpleLurkerManager& manager = *SimpleLurkerManager::Instance();
  const bool inView = manager.IsWithinPlayerView(Owner().Position(), 0.1f);
  _playerViewTimer = inView ? _playerViewTimer + Time::DeltaTime() : 0;
  if (_playerViewTimer > _timeUntilHide && manager.PlayerMovementIsDetected()) Hide();
  if (bodyTransform) MoveBody();
  Live(inView);
  for (LurkerAntenna& antenna : antennas) antenna.AntennaUpdate();
  LookAround();
}

void SimpleLurker::MoveBody() {
  const SimpleLurkerManager& manager = *SimpleLurkerManager::Instance();
  if (shake) {
    _shakeT = Repeat(_shakeT + Time::DeltaTime() / shakeTime, 1);
    bodyTransform->SetLocalPosition(_shakeInitPosition +
                                    Vector3(manager.shakeCurve.Evaluate(_shakeT) * shakeMultiplier));
  }
  if (rotateBody) {
    _bodyRotateT = Repeat(_bodyRotateT + Time::DeltaTime() / bodyRotateTime, 1);
    bodyTransform->SetLocalRotation(
        _shakeInitRotation *
        Quaternion::AngleAxis(manager.bodyAngleCurve(_bodyRotateT) * bodyRotateMultiplier, {0, 0, 1}));
  }
}

bool SimpleLurker::Progress(float seconds) { return (t_ += Time::DeltaTime() / seconds) > 1; }

void SimpleLurker::Live(bool inView) {
  const bool moves = _lurkerState == LurkerState::Appearing || _lurkerState == LurkerState::Disappearing;
  if (moves && inView)
    _runLoopSource = AudioManager::PlayLoop(Sound(&AudioHub::lurkerRun), _runLoopSource, Owner().Position(),
                                            soundEffectVolume, 1);
  switch (_lurkerState) {
    case LurkerState::Appearing:
      if (Progress(appearTime)) {
        t_ = 1;
        _lurkerState = LurkerState::IdlingShow;
        for (LurkerAntenna& antenna : antennas)
          if (antenna.scaleOnAppear) antenna.AntennaAppear();
      }
      return MoveBetween(_appearCurve(t_));
    case LurkerState::Disappearing:
      return Progress(disappearTime) ? Refresh() : MoveBetween(1 - _disappearCurve(t_));
    case LurkerState::IdlingShow:
      return MoveBetween(1);
    case LurkerState::IdlingHide:
      _currentHiddenT = inView && SimpleLurkerManager::Instance()->PlayerMovementIsDetected()
                            ? 0
                            : _currentHiddenT + Time::DeltaTime();
      if (_currentHiddenT > _timeUntilShow) {
        _currentHiddenT = t_ = 0;
        _lurkerState = LurkerState::Appearing;
        for (LurkerAntenna& antenna : antennas)
          if (!antenna.scaleOnAppear && antenna.runOnAppear) antenna.AntennaRun();
      }
      return MoveBetween(0);
    case LurkerState::None:
      break;
  }
}

void SimpleLurker::LookAround() {
  const SimpleLurkerManager& manager = *SimpleLurkerManager::Instance();
  if (manager.PlayerMovementIsDetected())
    _lookAroundPos = manager.GetCameraPosition();
  else if ((_nextLookPositionTimer -= Time::DeltaTime()) < 0)
    SetRandomLookPosition();
  for (LurkerEye& eye : eyes) eye.EyeUpdate(_lookAroundPos, Owner(), invertEyeMovement);
}

}  // namespace Creakhall
