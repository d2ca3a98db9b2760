/*
 * Lets a visitor call a lift and then use its door. A touch on the button sinks it in; at the
 * bottom it asks the door to open or, if the cab isn't there yet, to start the ride. The ride is a
 * clock, moveTime_, which curves turn into shaking, engine noise and the value for the floor
 * indicator. When it has run out, Arrive sets atLobby_, and from then on the ordinary ElevatorDoor
 * does the ticking.
 */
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
  door_ = dynamic_cast<BasementElevatorLobbyDoor*>(master);
  buttonOrigLocalPos_ = buttonPivot->LocalPosition();
}

void BasementElevatorLobbyDoorButton::OnTouch(const Toolkit::TouchList& touches) {
  if (touch_) {
    if (touch_->Ended()) touch_ = nullptr;
    return;
  }
  for (STTouch* touch : touches) {
    if (touch->Used || touch->State != STTouchState::Press || !IsTouched(*buttonCollider, *touch)) continue;
    touch->Used = true;
    touch_ = touch;
    // Both stay set when the finger is gone, so that even a short tap sends the button all the way
    // down and is answered once.
    pressed_ = clicked_ = true;
    AudioManager::PlayEffect(Sound(&LobbyAudioHub::basementElevatorButtonStart), buttonPivot->Position());
    WalkWith(*touch);
  }
}

void BasementElevatorLobbyDoorButton::Tick() {
  const bool shines = pressed_ || door_->IsInMovement();
  // The light fades only when the finger is off and the button is nearly up again; pressedTime_ is
  // still that of the last frame here.
  if (shines || (!touch_ && pressedTime_ < 0.01f))
    activeTime_ = Clamp01(activeTime_ + (shines ? 1 : -1) * Time::DeltaTime() / PRESS_DOWN_TIME);
  Move(pressed_ || touch_);
  buttonPivot->SetLocalPosition(buttonOrigLocalPos_ + buttonPivot->LocalRotation() *
                                                          Vector3(0, 0, 0.14f * pressCurve(pressedTime_)));
  buttonPivot->SetLocalScale(1 - 0.12f * pressCurve(pressedTime_));
  PropertyBlock colour;
  colour.SetColor("_Color", activeColorGradiant(activeColorAnimation(activeTime_)));
  buttonRenderer->SetPropertyBlock(colour);
}

void BasementElevatorLobbyDoorButton::Move(bool down) {
  pressedTime_ = Clamp01(pressedTime_ + (down ? 1 : -1) * Time::DeltaTime() / PRESS_DOWN_TIME);
  // Clamp01 makes the end exactly 1, so the comparison holds: frames of 0.03 s add 0.3 each, and
  // the fourth gives 1 instead of 1.2. The exchange keeps a held button from asking again.
  if (down && pressedTime_ == 1 && std::exchange(pressed_, false)) door_->OpenOrCallElevator();
  if (!down && std::exchange(clicked_, false))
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
  if (atLobby_) return ElevatorDoor::OnTouchStart(touch);
  CallElevator();
  touch.Used = true;
  WalkWith(touch);
}

void BasementElevatorLobbyDoor::CallElevator() {
  // From 0 on a ride is under way or over, so further calls do nothing.
  if (moveTime_ >= 0) return;
  AudioManager::PlayEffect(Sound(&AudioHub::elevatorDoorBell), Owner().Position());
  moveTime_ = 0;
  isInMovement_ = true;
}

void BasementElevatorLobbyDoor::OpenOrCallElevator() { atLobby_ ? Open() : CallElevator(); }

void BasementElevatorLobbyDoor::Tick() {
  if (atLobby_)
    ElevatorDoor::Tick();
  else if (moveTime_ >= 0)
    Ride();
}

void BasementElevatorLobbyDoor::Ride() {
  static constexpr float SHAKE_INTENSITY = 0.02f;
  moveTime_ += Time::DeltaTime();
  const float shake = elevatorDoorShakeMagnitude(moveTime_) * SHAKE_INTENSITY,
              volume = elevatorMovingSoundVolume(moveTime_);
  SetHalves(Random::InsideSphere() * shake, Random::InsideSphere() * shake);
  if (volume > 0)
    engineSource_ = AudioManager::PlayLoop(Sound(&LobbyAudioHub::basementElevatorEngineLoop), engineSource_,
                                           Owner().Position(), volume, elevatorMovingSoundPitch(moveTime_));
  // Asked before the end of the ride, so that a long frame which passes both still rings. From
  // here on the door no longer keeps the button alight.
  if (moveTime_ >= bellRingTime && !std::exchange(haveRinged_, true)) {
    isInMovement_ = false;
    AudioManager::PlayEffect(Sound(&AudioHub::elevatorDoorBell), Owner().Position());
  }
  if (moveTime_ < elevatorProgressor.Duration()) return;
  // This has to come before the opening: it takes the last shake off the halves, and without
  // atLobby_ the base Tick would not run.
  Arrive();
  Open();
}

// Also reached without a ride. The time is put at its end, so that the indicator gets the curve's
// last value and CallElevator does nothing.
void BasementElevatorLobbyDoor::Arrive() {
  atLobby_ = haveRinged_ = true;
  isInMovement_ = false;
  moveTime_ = elevatorProgressor.Duration();
  SetHalves({}, {});
}

void BasementElevatorLobbyDoor::SetAsOpenAndClose(float openAmount, float waitBeforeClose) {
  Arrive();
  ElevatorDoor::SetAsOpenAndClose(openAmount, waitBeforeClose);
}

}  // namespace Creakhall
