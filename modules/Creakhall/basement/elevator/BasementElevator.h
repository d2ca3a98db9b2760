#pragma once
// The way down from the lobby: who pulls the lever rides between two doors, past all that lives in the
// ground.
#include "engine/render/Renderer.h"
#include "modules/Creakhall/basement/elevator/Elevator.h"
#include "modules/Creakhall/basement/elevator/ElevatorShaft.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/doors/Door.h"
#include "modules/Creakhall/game/Game.h"
#include "modules/Creakhall/monsters/Monster.h"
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

// The farther down, the more is heard of the basement's song.
class BasementElevatorAudioController : public AudioController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;

 private:
  engine::Curve basementMusicVolume = engine::Curve::Linear(0, 1),
                basementMusicLowpass = engine::Curve::Linear(0, 1);
  engine::Ref<LevelData> loadingLevelData_;
  AudioManager::Source elevatorAmbienceLoopSource_;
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
  std::vector<engine::Ref<Toolkit::STTouch>> activeTouches_;
  float verticalPositionOffset_ = 0, verticalPositionOffsetTarget_ = 0, horizontalLookRotationAngle_ = 0;
};

// The farther down the cab is, the less light is in it, and the lower it stands on the map at its wall.
class BasementElevatorVisuals : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

 private:
  engine::Ref<engine::SceneObject> elevatorPivot, topPosPivot, endPosPivot, mapCab;
  engine::Ref<engine::Material> elevatorMaterial;
  float elevatorTravelDistance_ = 1, elevatorMaterialStartOverlayOpacity = 0, topOverlayOpacity = 0,
        endOverlayOpacity = 0.86f, mapHeight = 1;
  engine::Vector3 mapTop_;
};

// The monster as it is seen from the cab: asleep.
class BasementMonsterElevator : public Monster {
 public:
  class BasementMonsterElevatorRenderer : public MonsterSubComponent<BasementMonsterElevator> {
   public:
    void Fields(engine::FieldVisitor& f) override { f("skinMaterials", skinMaterials); }
    void Setup() override { SetTint(1); }
    void Unsetup() override { SetTint(0); }

   private:
    void SetTint(float amount);
    std::vector<engine::Ref<engine::Material>> skinMaterials;
  };
  void Fields(engine::FieldVisitor& f) override {
    f("monsterPivot", monsterPivot), f("monsterRenderer", monsterRenderer);
  }
  void Init() override { InitSubComponent(monsterRenderer); }
  void Setup() override;

 private:
  engine::Ref<engine::SceneObject> monsterPivot;
  BasementMonsterElevatorRenderer monsterRenderer;
};

}  // namespace Creakhall
