/*
 * Joins a button and a door that plays a timed ride before it acts as a plain ElevatorDoor. The
 * door holds the button as a sub-component and passes touches to it first; the button reads
 * IsInMovement for its light and calls OpenOrCallElevator when it is fully down.
 */
#pragma once
// The door of the elevator to the basement. Its button calls the cab; once that is there, the door opens.
#include "engine/animation/Gradient.h"
#include "engine/render/Renderer.h"
#include "modules/Creakhall/doors/Door.h"
#include "modules/Creakhall/doors/ElevatorIndicator.h"
#include "modules/Creakhall/sounds/AudioManager.h"

namespace Creakhall {

class BasementElevatorLobbyDoor;

class BasementElevatorLobbyDoorButton : public Toolkit::SubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnTouch(const Toolkit::TouchList& touches);

 private:
  static constexpr float PRESS_DOWN_TIME = 0.1f;
  void Move(bool down);
  engine::Ref<engine::Collider3D> buttonCollider;
  engine::Ref<engine::SceneObject> buttonPivot;
  engine::Ref<engine::Renderer> buttonRenderer;
  engine::Gradient activeColorGradiant;
  engine::Curve activeColorAnimation = engine::Curve::Ease(0, 1), pressCurve = engine::Curve::Ease(0, 1);

  engine::Ref<BasementElevatorLobbyDoor> door_;
  engine::Ref<Toolkit::STTouch> touch_;
  // pressed_ lasts until the button is at the bottom and the door has been asked, clicked_ until
  // it starts to rise and its release sound plays.
  bool pressed_ = false, clicked_ = false;
  float pressedTime_ = 0, activeTime_ = 0;  // 0..1
  engine::Vector3 buttonOrigLocalPos_;
};

class BasementElevatorLobbyDoor : public ElevatorDoor, public IElevatorIndicatorSource {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override { InitSubComponent(button); }
  void Tick() override;
  void OnTouch(const Toolkit::TouchList& touches) override;
  void OnTouchStart(STTouch& touch) override;
  void SetAsOpenAndClose(float openAmount, float waitBeforeClose) override;
  // Before the call moveTime_ is -1; held at 0, it gives the start of the curve.
  float GetFloorIndicatorValue() const override { return elevatorProgressor(std::max(0.0f, moveTime_)); }
  bool IsInMovement() const { return isInMovement_; }
  void CallElevator();
  void OpenOrCallElevator();

 private:
  void Ride();
  void Arrive();
  BasementElevatorLobbyDoorButton button;
  engine::Curve elevatorProgressor, elevatorDoorShakeMagnitude, elevatorMovingSoundVolume,
      elevatorMovingSoundPitch;            // over the ride
  float bellRingTime = 0, moveTime_ = -1;  // below 0: nobody has called it
  // atLobby_ is not taken back, so there is one ride for each door object. isInMovement_ already
  // ends at the bell, not on arrival.
  bool atLobby_ = false, haveRinged_ = false, isInMovement_ = false;
  AudioManager::Source engineSource_;
};

}  // namespace Creakhall
