#pragma once
// The root of every room's scene. It knows the room, the cameras and the player, and saves.
#include "engine/render/Camera.h"
#include "modules/Creakhall/game/Room.h"
#include "toolkit/loop/RootBehaviour.h"

namespace Creakhall {

class Character;
class SceneGUI;

class Game : public Toolkit::RootBehaviour<Game> {
 public:
  static constexpr float AUTOMATIC_SAVE_INTERVAL = 120;  // seconds
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnPause(bool paused) override;
  void OnQuit() override { SaveData(); }

  void SaveData();
  static bool IsMusicEnabled();  // as parents wish
  // The room that is open; none when it is no T.
  template <class T>
  static engine::Ref<T> RoomAs() {
    engine::Ref<Game> game = Instance();
    return game ? game->currentRoom.As<T>() : engine::Ref<T>();
  }

  engine::Ref<Room> currentRoom;
  engine::Ref<engine::Camera> mainCamera;
  engine::Ref<Character> character;  // none where nobody walks
  engine::Ref<SceneGUI> sceneGui;

 private:
  engine::Ref<engine::SceneObject> musicPlayer;  // a template
  double lastSaveTime_ = 0;
};

}  // namespace Creakhall
