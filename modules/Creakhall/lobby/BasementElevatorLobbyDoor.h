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

  engine::Ref<BasementElevatorLobbyDoor> _door;
  engine::Ref<Toolkit::STTouch> _touch;
  bool _pressed = false, _clicked = false;
  float _pressedTime = 0, _activeTime = 0;  // 0..1
  engine::Vector3 _buttonOrigLocalPos;
};

class BasementElevatorLobbyDoor : public ElevatorDoor, public IElevatorIndicatorSource {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override { InitSubComponent(button); }
  void Tick() override;
  void OnTouch(const Toolkit::TouchList& touches) override;
  void OnTouchStart(STTouch& touch) override;
  void SetAsOpenAndClose(float openAmount, float waitBeforeClose) override;
  float GetFloorIndicatorValue() const override { return elevatorProgressor(std::max(0.0f, _moveTime)); }
  bool IsInMovement() const { return _isInMovement; }
  void CallElevator();
  void OpenOrCallElevator();

 private:
  void Ride();
  void Arrive();
  BasementElevatorLobbyDoorButton button;
  engine::Curve elevatorProgressor, elevatorDoorShakeMagnitude, elevatorMovingSoundVolume,
      elevatorMovingSoundPitch;            // over the ride
  float bellRingTime = 0, _moveTime = -1;  // below 0: nobody has called it
  bool _atLobby = false, _haveRinged = false, _isInMovement = false;
  AudioManager::Source engineSource_;
};

}  // namespace Creakhall
