#include "modules/Creakhall/lobby/BasementElevatorLobbyDoor.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/player/Character.h"
#include "modules/Creakhall/sounds/AudioHub.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

// --- The button

void BasementElevatorLobbyDoorButton::Fields(FieldVisitor& f) {
  f("buttonCollider", buttonCollider), f("buttonPivot", buttonPivot), f("buttonRenderer", buttonRenderer);
  f("activeColorGradiant", activeColorGradiant);
  f("activeColorAnimation", activeColorAnimation), f("pressCurve", pressCurve);
}

void BasementElevatorLobbyDoorButton::Setup() {
  _door = dynamic_cast<BasementElevatorLobbyDoor*>(master);
  _buttonOrigLocalPos = buttonPivot->LocalPosition();
}

void BasementElevatorLobbyDoorButton::OnTouch(const Toolkit::TouchList& touches) {
  if (_touch) {
    if (_touch->Ended()) _touch = nullptr;
    return;
  }
  for (STTouch* touch : touches) {
    if (touch->Used || touch->State != STTouchState::Press || !IsTouched(*buttonCollider, *touch)) continue;
    touch->Used = true;
    _touch = touch;
    _pressed = _clicked = true;
    AudioManager::PlayEffect(Sound(&LobbyAudioHub::basementElevatorButtonStart), buttonPivot->Position());
    WalkWith(*touch);
  }
}

void BasementElevatorLobbyDoorButton::Tick() {
  const bool shines = _pressed || _door->IsInMovement();
  if (shines || (!_touch && _pressedTime < 0.01f))
    _activeTime = Clamp01(_activeTime + (shines ? 1 : -1) * Time::DeltaTime() / PRESS_DOWN_TIME);
  Move(_pressed || _touch);
  buttonPivot->SetLocalPosition(_buttonOrigLocalPos + buttonPivot->LocalRotation() *
                                                          Vector3(0, 0, 0.14f * pressCurve(_pressedTime)));
  buttonPivot->SetLocalScale(1 - 0.12f * pressCurve(_pressedTime));
  PropertyBlock colour;
  colour.SetColor("_Color", activeColorGradiant(activeColorAnimation(_activeTime)));
  buttonRenderer->SetPropertyBlock(colour);
}

void BasementElevatorLobbyDoorButton::Move(bool down) {
  _pressedTime = Clamp01(_pressedTime + (down ? 1 : -1) * Time::DeltaTime() / PRESS_DOWN_TIME);
  if (down && _pressedTime == 1 && std::exchange(_pressed, false)) _door->OpenOrCallElevator();
  if (!down && std::exchange(_clicked, false))
    AudioManager::PlayEffect(Sound(&LobbyAudioHub::basementElevatorButtonStop), buttonPivot->Position());
}

// --- The door

void BasementElevatorLobbyDoor::Fields(FieldVisitor& f) {
  ElevatorDoor::Fields(f);
  f("button", button), f("elevatorProgressor", elevatorProgressor);
  f("elevatorDoorShakeMagnitude", elevatorDoorShakeMagnitude);
  f("elevatorMovingSoundVolume", elevatorMovingSoundVolume);
  f("elevatorMovingSoundPitch", elevatorMovingSoundPitch), f("bellRingTime", bellRingTime);
}

void BasementElevatorLobbyDoor::OnTouch(const Toolkit::TouchList& touches) {
  button.OnTouch(touches);
  ElevatorDoor::OnTouch(touches);
}

void BasementElevatorLobbyDoor::OnTouchStart(STTouch& touch) {
  if (_atLobby) return ElevatorDoor::OnTouchStart(touch);
  CallElevator();
  touch.Used = true;
  WalkWith(touch);
}

void BasementElevatorLobbyDoor::CallElevator() {
  if (_moveTime >= 0) return;
  AudioManager::PlayEffect(Sound(&AudioHub::elevatorDoorBell), Owner().Position());
  _moveTime = 0;
  _isInMovement = true;
}

void BasementElevatorLobbyDoor::OpenOrCallElevator() { _atLobby ? Open() : CallElevator(); }

void BasementElevatorLobbyDoor::Tick() {
  if (_atLobby)
    ElevatorDoor::Tick();
  else if (_moveTime >= 0)
    Ride();
}

void BasementElevatorLobbyDoor::Ride() {
  static constexpr float SHAKE_INTENSITY = 0.02f;
  _moveTime += Time::DeltaTime();
  const float shake = elevatorDoorShakeMagnitude(_moveTime) * SHAKE_INTENSITY,
              volume = elevatorMovingSoundVolume(_moveTime);
  SetHalves(Random::InsideSphere() * shake, Random::InsideSphere() * shake);
  if (volume > 0)
    engineSource_ = AudioManager::PlayLoop(Sound(&LobbyAudioHub::basementElevatorEngineLoop), engineSource_,
                                           Owner().Position(), volume, elevatorMovingSoundPitch(_moveTime));
  if (_moveTime >= bellRingTime && !std::exchange(_haveRinged, true)) {
    _isInMovement = false;
    AudioManager::PlayEffect(Sound(&AudioHub::elevatorDoorBell), Owner().Position());
  }
  if (_moveTime < elevatorProgressor.Duration()) return;
  Arrive();
  Open();
}

void BasementElevatorLobbyDoor::Arrive() {
  _atLobby = _haveRinged = true;
  _isInMovement = false;
  _moveTime = elevatorProgressor.Duration();
  SetHalves({}, {});
}

void BasementElevatorLobbyDoor::SetAsOpenAndClose(float openAmount, float waitBeforeClose) {
  Arrive();
  ElevatorDoor::SetAsOpenAndClose(openAmount, waitBeforeClose);
}

}  // namespace Creakhall
