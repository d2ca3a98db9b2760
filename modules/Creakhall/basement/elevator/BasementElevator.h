#pragma once
// The way down from the lobby: who pulls the lever rides between two doors, past all that lives in the
// ground.
#include "engine/render/Renderer.h"
#include "modules/Creakhall/basement/elevator/Elevator.h"
#include "modules/Creakhall/basement/elevator/ElevatorShaft.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/doors/Door.h"
#include "modules/Creakhall/house/Game.h"
#include "modules/Creakhall/sounds/AudioController.h"

namespace Creakhall {

class BasementElevator : public Room {
 public:
  static engine::Ref<BasementElevator> Instance() { return Game::RoomAs<BasementElevator>(); }
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;

  engine::Ref<DoorBase> topElevatorDoor, bottomElevatorDoor;
  engine::Ref<Elevator> elevator;
  engine::Ref<ElevatorControllBox> controllBox;
  engine::Ref<ElevatorShaft> shaft;
  ElevatorShaft::ElevatorStatus startPos = ElevatorShaft::ElevatorStatus::atTop;  // who comes from elsewhere
};
inline std::span<const engine::EnumName> EnumNames(ElevatorShaft::ElevatorStatus) {
  static constexpr engine::EnumName names[] = {{"atTop", 0}, {"atBottom", 1}, {"inTransit", 2}};
  return names;
}

// The farther down, the more is heard of the basement's song.
class BasementElevatorAudioController : public AudioController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;

 private:
  engine::Curve basementMusicVolume = engine::Curve::Linear(0, 1),
                basementMusicLowpass = engine::Curve::Linear(0, 1);
  engine::Ref<LevelData> _loadingLevelData;
  AudioManager::Source _elevatorAmbienceLoopSource;
};

// A finger pulls the view up, down and a little to the sides; a fast ride tilts it.
class BasementCameraController : public CameraController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

 private:
  static constexpr float VERTICAL_MIN = -0.4f, VERTICAL_MAX = 1.7f, MAX_HORIZONTAL_ANGLE = 5;
  void OnTouch(const Toolkit::TouchList& touches);
  float FollowTouches();  // the angle that they want
  engine::Ref<engine::SceneObject> cameraPosition;
  float velocity = 10;
  engine::Curve velocityVerticleOffset{"0"};
  std::vector<engine::Ref<Toolkit::STTouch>> _activeTouches;
  float _verticalPositionOffset = 0, _verticalPositionOffsetTarget = 0, _horizontalLookRotationAngle = 0;
};

// The farther down the cab is, the less light is in it.
class BasementElevatorVisuals : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("topOverlayOpacity", topOverlayOpacity), f("endOverlayOpacity", endOverlayOpacity);
  }
  void OnFrame() override;

 private:
  float topOverlayOpacity = 0, endOverlayOpacity = 0.86f;
};

// Two eyes in the wall of the shaft. They blink, and duck when somebody touches them.
class BasementElevatorEyes : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Routine BlinkRoutine(float startWaitTime);
  engine::Routine TouchRoutune();
  engine::Routine Lids(const engine::Curve* curve, float seconds);
  engine::Routine Move(const engine::Curve* curve, float seconds, engine::Vector3 hideOffset);
  engine::Vector2 blinkWaitVariation{1, 5}, blinkInTime{0.08f, 0.15f}, blinkOutTime{0.06f, 0.12f},
      blinkClosedTime{0.02f, 0.12f}, hideTime{1, 3};
  engine::Curve blinkInCurve = engine::Curve::Ease(0, 1), blinkOutCurve = engine::Curve::Ease(1, 0),
                hideCurve = engine::Curve::Ease(0, 1), revealCurve = engine::Curve::Ease(1, 0);
  float hideMotionTime = 0.25f, revealMotionTime = 0.5f;
  std::vector<engine::Ref<engine::SceneObject>> eyes;
  std::vector<engine::Vector3> initEyeScales;
  engine::Vector3 initPos;
  engine::Ref<engine::Collider3D> col;
};

}  // namespace Creakhall
