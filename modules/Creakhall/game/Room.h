#pragma once
// What every room of the house is, and every corridor. A room's class says what is saved of it and what
// happens when somebody leaves.
#include <vector>

#include "engine/core/Fields.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/visit/Visit.h"

namespace Toolkit {
class RudizazevaSpline;
class SplineExtensionDirectionVector;
class TouchController;
}  // namespace Toolkit

namespace Creakhall {

class AudioController;
class CameraController;
class Character;
class DoorBase;
class LevelData;
class SceneAudioHub;

class Room : public Toolkit::MasterBehaviour {
 public:
  using Player = engine::Ref<Character>;
  using Spline = engine::Ref<Toolkit::RudizazevaSpline>;
  using Directions = engine::Ref<Toolkit::SplineExtensionDirectionVector>;
  using Doors = std::vector<engine::Ref<DoorBase>>;

  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void _LateSetup() override;

  // Around a change of room, in this order. The file is written before the last one.
  virtual void OnRoomExit();
  virtual void UpdateSaveData() {}  // into the room's save record
  virtual void OnRoomLeave() {}
  virtual void LoadData() {}  // from there, when everybody in the room is ready

  void PlayRoomMusic();
  void PreloadRoomMusic();
  static engine::Ref<DoorBase> GetDoorWithLevel(const engine::Ref<LevelData>& level, const Doors& doors);
  // He comes out of the door that leads back to where he was; it falls shut behind him.
  static void SetPlayerToDoor(const Player& player, const Spline& navigationSpline,
                              const Directions& dirVector, const Doors& doors);
  static void SetPlayerToTransform(const Player& player, const Spline& navigationSpline,
                                   const Directions& dirVector, const engine::SceneObject& place);

  // Each may be none.
  engine::Ref<CameraController> cameraController;
  engine::Ref<Toolkit::TouchController> touchController;
  engine::Ref<AudioController> audioController;
  engine::Ref<SceneAudioHub> audioHub;

  // For developers: the player walks by himself, and fingers don't count.
  static inline Toolkit::PerVisit<bool> movePlayerAutomatically{false};
  static inline Toolkit::PerVisit<float> movePlayerAutomaticallySpeed{1};  // below 0: backwards

 protected:
  engine::Ref<LevelData> currentLevel_;

 private:
  bool playMusicAutomatically = true;
};

// Where the player walks.
class Corridor : public Room {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;  // brings the player to the door he comes from

  bool railProgressionIsHorizontalPositive = true;
  Doors doors;
  Player playerCharacter;
  Spline navigationSpline;
  Directions directionVector;
};

}  // namespace Creakhall
