#include "modules/Creakhall/doors/Door.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/render/Renderer.h"
#include "modules/Creakhall/house/LevelManager.h"
#include "modules/Creakhall/house/STTouchPriority.h"
#include "modules/Creakhall/player/Character.h"
#include "modules/Creakhall/sounds/AudioHub.h"
#include "modules/Creakhall/utils/Utils.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

bool IsTouched(const Collider3D& collider, const STTouch& touch) {
  RaycastHit3D hit;
  return collider.IsActiveAndEnabled() && collider.Raycast(touch.ToRay(), 100, hit);
}

bool IsTouched(const std::vector<Ref<Collider3D>>& colliders, const STTouch& touch) {
  return std::ranges::any_of(colliders,
                             [&](const Ref<Collider3D>& one) { return one && IsTouched(*one, touch); });
}

// --- What all have in common

void OpenCloseInteractible::Fields(FieldVisitor& f) {
  f("interactionColliders", interactionColliders), f("openingTime", openingTime);
  f("openingCurve", openingCurve);
  f("canBeDragged", canBeDragged), f("dragMinMax", dragMinMax), f("invertDrag", invertDrag);
}

void OpenCloseInteractible::Setup() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &OpenCloseInteractible::OnTouch},
                                            STTouchPriority::CORRIDOR_DOOR);
}

float OpenCloseInteractible::GetOpenAmount() {
  if (_visualOpenAmount < 0.001f) _visualOpenAmount = -0.001f;
  if (_visualOpenAmount > 0.999f) _visualOpenAmount = 1.001f;
  return _visualOpenAmount;
}

float OpenCloseInteractible::GetSpeed() const {
  return Time::DeltaTime() > 0 ? (std::abs(_smoothedOpenT) - std::abs(_currentOpenT)) / Time::DeltaTime() : 0;
}

void OpenCloseInteractible::LetGo() {
  _touch = nullptr;
  _playerTouchCollider = _playerDragging = false;
}

void OpenCloseInteractible::Want(bool open) {
  _playerWantsOpen = open;
  _playerDidDrag = false;
}

void OpenCloseInteractible::OnTouch(const Toolkit::TouchList& touches) {
  if (LevelManager::Instance()->IsTransitioning()) return;
  if (_touch) return _touch->Ended() ? OnTouchEnd(*_touch) : OnTouchUpdate(*_touch);
  for (STTouch* touch : touches)
    if (!touch->Used && touch->State == STTouchState::Press && IsInterestedInTouch(*touch))
      OnTouchStart(*touch);
}

void OpenCloseInteractible::OnTouchStart(STTouch& touch) {
  if (LevelManager::Instance()->IsLoadingScene()) return;
  touch.Used = true;
  _touch = &touch;
  _slamSlideValue = 0;
  _initTouchPosition = touch.Position;
  _dragOpenT = _smoothedDragOpenT = Clamp(_currentOpenT, dragMinMax.x, dragMinMax.y);
}

// Of the last frame, in shares of the screen; above 0 it opens.
float OpenCloseInteractible::DragStep(const STTouch& touch) const {
  return Utils::ScreenShare(touch.Position - touch.PrevPosition).y * (invertDrag ? -1 : 1);
}

// True when the finger wants to do something else.
bool OpenCloseInteractible::Drag(const STTouch& touch, Vector2 way) {
  _dragOpenT = Clamp(_dragOpenT + 1.2f * DragStep(touch), dragMinMax.x, dragMinMax.y);
  const bool atEnd = _currentOpenT <= dragMinMax.x || _currentOpenT >= dragMinMax.y;
  if (way.x <= 0.12f && !(atEnd && way.y > 0.1f)) return false;
  if (atEnd) _playerWantsOpen = _currentOpenT >= dragMinMax.y;
  return true;
}

void OpenCloseInteractible::OnTouchUpdate(STTouch& touch) {
  if (LevelManager::Instance()->IsLoadingScene()) {
    _playerDidDrag = false;
    return LetGo();
  }
  _playerTouchCollider = true;
  Vector2 way = Utils::ScreenShare(_initTouchPosition - touch.Position);
  way = {std::abs(way.x), std::abs(way.y)};
  if (canBeDragged && way.y > 0.05f) _playerDragging = true;
  if (!_playerDragging) _dragOpenT = _smoothedDragOpenT = _currentOpenT;
  if (!(_playerDragging ? Drag(touch, way) : way.x > 0.05f)) return;
  WalkWith(touch);
  LetGo();
  _playerDidDrag = false;
}

void OpenCloseInteractible::OnTouchEnd(STTouch& touch) {
  _playerDidDrag = _playerDragging;
  _slamSlideValue = _playerDragging ? DragStep(touch) : 0;
  if (_playerDragging) _currentOpenT = _dragOpenT;
  if (IsInterestedInTouch(touch))
    _playerWantsOpen = _playerDragging ? _currentOpenT + _slamSlideValue > 0.5f : !_playerWantsOpen;
  _dragOpenT = _smoothedDragOpenT = 0;
  LetGo();
}

// Under a finger that rests on it, an open one comes a little back, and a shut one opens by a gap.
void OpenCloseInteractible::GiveWay(float step) {
  if (_playerWantsOpen && _currentOpenT > 0.85f) _currentOpenT = std::max(_currentOpenT - step, 0.85f);
  if (!_playerWantsOpen && _currentOpenT < 0.15f) _currentOpenT = std::min(_currentOpenT + step, 0.15f);
}

void OpenCloseInteractible::Tick() {
  const float seconds = Time::DeltaTime(), step = seconds / openingTime;
  if (_waitBeforeClose > 0) {
    _waitBeforeClose -= seconds;
    return;
  }
  if (_playerDragging) {
    _smoothedDragOpenT = MoveTowards(_smoothedDragOpenT, _dragOpenT, 2 * seconds);
    _currentOpenT = _smoothedDragOpenT;
  } else if (_playerTouchCollider) {
    GiveWay(step);
  } else if (_playerDidDrag) {
    _currentOpenT = Clamp(_currentOpenT + _slamSlideValue, dragMinMax.x, dragMinMax.y);
    _slamSlideValue = MoveTowards(_slamSlideValue, 0, 0.1f * seconds);
  } else {
    _currentOpenT = Clamp01(_currentOpenT + (_playerWantsOpen ? step : -step));
  }
  _smoothedOpenT += (_currentOpenT - _smoothedOpenT) * Clamp01(16 * seconds);
  if (std::abs(_currentOpenT - _smoothedOpenT) < 1e-4f) _smoothedOpenT = _currentOpenT;
}

void DoorBase::Fields(FieldVisitor& f) {
  OpenCloseInteractible::Fields(f);
  f("connectedLevelLoader", connectedLevelLoader), f("doorType", doorType);
  f("firstStepMoveDirection", firstStepMoveDirection);
}

// --- On a hinge

void Door::Fields(FieldVisitor& f) {
  DoorBase::Fields(f);
  f("hingeTransform", hingeTransform), f("maxOpenAngle", maxOpenAngle), f("hingeAxis", hingeAxis);
}

void Door::OnCreate() { _hingeInitRot = hingeTransform->LocalRotation(); }

void Door::TurnHinge() {
  _currentOpenAngle = CurvedOpenAmount() * maxOpenAngle;
  hingeTransform->SetLocalRotation(_hingeInitRot * Quaternion::AngleAxis(_currentOpenAngle, hingeAxis));
}

void Door::Tick() {
  DoorBase::Tick();
  if (LevelManager::Instance()->IsLoadingScene()) return;
  TurnHinge();
  _velocity = _currentOpenT - lastDoorPosition;
  if (_velocity != 0) MakeSounds();
  lastDoorPosition = _currentOpenT;
  _visualOpenAmount = _currentOpenAngle / maxOpenAngle;
}

void Door::MakeSounds() {
  const bool isFridge = doorType == DoorType::FRIDGEDOOR;
  if (_velocity > 0 && _currentOpenT < 0.5f && !std::exchange(_hasPlayedOpen, true))
    AudioManager::PlayEffect(
        isFridge ? Sound(&KitchenCorridorAudioHub::fridgeOpen) : Sound(&AudioHub::doorOpenInit),
        _touch.Get());
  if (_currentOpenT == 0 && std::exchange(_hasPlayedOpen, false))
    AudioManager::PlayEffect(
        isFridge ? Sound(&KitchenCorridorAudioHub::fridgeClose) : Sound(&AudioHub::doorClose),
        Owner().Position());
  if (isFridge) return;
  if (const Ref<DoorSqueaking>& squeaking = DoorSqueaking::Instance())
    squeaking->SqueakUpdate(_velocity, _currentOpenT);
}

void Door::SetAsOpenAndClose(float openAmount, float waitBeforeClose) {
  _currentOpenT = _smoothedOpenT = lastDoorPosition = openAmount;
  TurnHinge();
  Want(false);
  _hasPlayedOpen = true;
  _waitBeforeClose = waitBeforeClose;
  if (const Ref<DoorSqueaking>& squeaking = DoorSqueaking::Instance()) squeaking->SqueakReset();
}

// --- Sliding

void SlidingDoor::Fields(FieldVisitor& f) {
  OpenCloseInteractible::Fields(f);
  f("slidingTransform", slidingTransform), f("slideMax", slideMax), f("slideDirection", slideDirection);
}

void SlidingDoor::OnCreate() { _initLocalPosition = slidingTransform->LocalPosition(); }

void SlidingDoor::Tick() {
  OpenCloseInteractible::Tick();
  _visualOpenAmount = CurvedOpenAmount();
  slidingTransform->SetLocalPosition(_initLocalPosition + slideDirection * (_visualOpenAmount * slideMax));
}

void ElevatorDoor::Fields(FieldVisitor& f) {
  DoorBase::Fields(f);
  f("leftDoorTransform", leftDoorTransform), f("rightDoorTransform", rightDoorTransform);
  f("doorPivot", doorPivot), f("slideMax", slideMax);
  f("slideDistance", slideDistance);
}

void ElevatorDoor::OnCreate() {
  _initLocalPositionLeft = leftDoorTransform->LocalPosition();
  _initLocalPositionRight = rightDoorTransform->LocalPosition();
  if (!doorPivot) return;
  Owner().SetParent(doorPivot.Get());
  Owner().SetLocalPosition({});
}

void ElevatorDoor::SetHalves(const Vector3& left, const Vector3& right) {
  leftDoorTransform->SetLocalPosition(_initLocalPositionLeft + left);
  rightDoorTransform->SetLocalPosition(_initLocalPositionRight + right);
}

void ElevatorDoor::Tick() {
  DoorBase::Tick();
  _visualOpenAmount = CurvedOpenAmount();
  const Vector3 way(_visualOpenAmount * slideMax * slideDistance, 0, 0);
  SetHalves(way, -way);
  if (_currentOpenT != lastDoorPosition && !_touch) MakeSounds();
  lastDoorPosition = _currentOpenT;
}

void ElevatorDoor::MakeSounds() {
  const bool inLobby = LevelManager::GetCurrentLevelType() == LevelType::Hub;
  if (_currentOpenT < 0.5f && _currentOpenT > lastDoorPosition && !_hasPlayedOpen) {
    _hasPlayedOpen = true;
    AudioManager::PlayEffect(
        Sound(inLobby ? &AudioHub::elevatorDoorOpen : &AudioHub::elevatorDoorOpenInElevator),
        Owner().Position());
  } else if (_currentOpenT < lastDoorPosition && _hasPlayedOpen) {
    _hasPlayedOpen = false;
    AudioManager::PlayEffect(
        Sound(inLobby ? &AudioHub::elevatorDoorClose : &AudioHub::elevatorDoorCloseInElevator),
        Owner().Position());
  }
}

void ElevatorDoor::SetAsOpenAndClose(float openAmount, float) {
  _currentOpenT = _smoothedOpenT = openAmount;
  Want(false);
  _hasPlayedOpen = true;
}

// --- Leading on

void LevelLoadDoorOnOpen::OnTouchStart(STTouch& touch) {
  if (!_isOpening) Door::OnTouchStart(touch);
}

void LevelLoadDoorOnOpen::OnTouchUpdate(STTouch& touch) {
  if (_isOpening) return;
  Door::OnTouchUpdate(touch);
  if (_visualOpenAmount > 0.8f) {
    _isOpening = true;
    LoadLevel();
  }
}

void LevelLoadDoorOnOpen::OnTouchEnd(STTouch& touch) {
  const bool tapped = touch.Tapped();
  Door::OnTouchEnd(touch);
  if (_isOpening) return;
  if (_visualOpenAmount <= 0.2f && !tapped) return Close();
  _isOpening = true;
  LoadLevel();
  Open();
}

void LevelLoadDoorOnOpen::LoadLevel() { connectedLevelLoader->LoadLevel(); }

// --- The squeak

void DoorSqueaking::Fields(FieldVisitor& f) {
  f("maxVolume", maxVolume), f("velocityVolume", velocityVolume);
  f("volumeMultiplierOverOpenT", volumeMultiplierOverOpenT);
  f("doorOpenAmountRemap", doorOpenAmountRemap), f("randomPitch", randomPitch);
}

void DoorSqueaking::OnStart() {
  Ref<AudioHub> hub = HubOf<AudioHub>();
  for (Ref<AudioSource>* source : {&opening_, &closing_}) {
    *source = Owner().Add<AudioSource>();
    (*source)->SetPlayOnStart(false);
    if (hub) (*source)->SetClip(source == &opening_ ? hub->doorSqueakOpenClip : hub->doorSqueakCloseClip);
  }
}

void DoorSqueaking::Start(AudioSource& source, float from) {
  if (source.IsPlaying() || !source.Clip()) return;
  source.SetPitch(Utils::Range(randomPitch));
  source.Play();
  source.SetTime(Clamp(from * source.Pitch(), 0.0f, 0.9f) * source.Clip()->Length());
}

void DoorSqueaking::SqueakUpdate(float velocity, float doorOpenAmount) {
  _doorOpenAmount = Utils::RemapClamped(doorOpenAmount, doorOpenAmountRemap, {0, 1});
  _currentVelocity = velocity;
  if (!opening_) return;
  const bool opens = velocity > 0;
  if (_smoothVelocity * velocity < 0) _smoothVelocity = velocity;
  Start(opens ? *opening_ : *closing_, opens ? _doorOpenAmount : 1 - _doorOpenAmount);
  (opens ? closing_ : opening_)->Stop();
}

void DoorSqueaking::SqueakReset() {
  for (const Ref<AudioSource>& source : {opening_, closing_})
    if (source) source->Stop();
  _currentVelocity = _smoothVelocity = _doorOpenAmount = 0;
}

// A speed that nobody told in this frame belongs to a door that stands still.
void DoorSqueaking::OnLateFrame() {
  _smoothVelocity = Lerp(_smoothVelocity, std::exchange(_currentVelocity, 0), 12 * Time::DeltaTime());
  const float loudness = volumeMultiplierOverOpenT(_doorOpenAmount);
  opening_->SetVolume(loudness * Clamp(_smoothVelocity * velocityVolume, 0.0f, maxVolume));
  closing_->SetVolume(loudness * Clamp(-_smoothVelocity * velocityVolume, 0.0f, maxVolume));
}

// --- The sign

void DoorSign::Fields(FieldVisitor& f) {
  f("doorRef", doorRef), f("shadowRef", shadowRef), f("rotationAxis", rotationAxis);
  f("pendulumSpeed", pendulumSpeed);
  f("directionMultiplier", directionMultiplier), f("dampening", dampening), f("maxVelocity", maxVelocity);
}

void DoorSign::Setup() {
  _initLocalRot = Owner().LocalRotation();
  if (shadowRef) _initShadowLocalRot = shadowRef->LocalRotation();
  _doorIsClosed = doorRef->IsClosed();
}

void DoorSign::Kick(float velocity) {
  _vel += std::abs(velocity);
  if (std::exchange(_doorIsClosed, doorRef->IsClosed()) != _doorIsClosed) _vel *= 2;
  _vel = Clamp(_vel, -maxVelocity, maxVelocity);
}

void DoorSign::Tick() {
  const float velocity = doorRef->GetVelocity(), seconds = Time::DeltaTime();
  if (velocity * _prevDoorVelocity < 0) _timeOnDoorOpenDiff = Time::Now();
  if (!Approximately(velocity, _prevDoorVelocity)) Kick(velocity);
  _prevDoorVelocity = velocity;
  const float swing = directionMultiplier * _vel *
                      std::sin(static_cast<float>(_timeOnDoorOpenDiff - Time::Now()) * pendulumSpeed);
  _currentRotationAngle = Lerp(_currentRotationAngle, swing, 10 * seconds);
  _vel = Lerp(_vel, 0, dampening * seconds);
  Owner().SetLocalRotation(_initLocalRot * Quaternion::AngleAxis(_currentRotationAngle, rotationAxis));
  if (shadowRef) shadowRef->SetLocalRotation(_initShadowLocalRot * Owner().LocalRotation());
}

void MaskValueConnection::Fields(FieldVisitor& f) {
  f("openCloseInteractible", openCloseInteractible), f("maskName", maskName);
  f("openAmountMultiplier", openAmountMultiplier);
}

void MaskValueConnection::Tick() {
  Get<MeshRenderer>()->OwnMaterial().SetFloat(maskName,
                                              openCloseInteractible->GetOpenAmount() * openAmountMultiplier);
}

}  // namespace Creakhall
