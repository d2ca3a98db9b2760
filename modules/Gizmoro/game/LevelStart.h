#pragma once
// The flight over the island with which every visit begins; the very first one shows how a machine builds.
#include "engine/scene/Component.h"

namespace Gizmoro {

class CameraController;
class Character;
class MainSceneMenu2;
class ToolController;
class TouchController;

class LevelStart : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;

  bool GetWillPlayTutorial() const { return playTutorial_; }
  // From a world's file.
  void SetCameraOffset(const engine::Vector3& offset);
  void SetSelectedCharacter(const engine::Ref<Character>& character);
  engine::Routine Land();  // ends the flight at once

  bool levelLoaded = false, CameraPanDone = false;
  bool runLevelStart = true;  // without it the chosen machine is there at once
  int newLevelsStarted = 0;

 private:
  engine::Routine BeginAtOnce();
  engine::Routine CameraPan();
  engine::Routine PlayTutorial();
  engine::Routine WaitForUse();
  void EndTutorial();
  void HandleToolchangedActiveCharacter(Character* character);
  engine::Vector3 cameraOffsetInTutorial{3.5f, 4.6f, 9}, cameraOffsetFromCharacter{6, 4.6f, 8};
  float cameraPanTime = 3;
  engine::Ref<Character> selectedCharacter, tutorialCharacter;
  engine::Ref<CameraController> cameraController;
  engine::Ref<MainSceneMenu2> menu;
  engine::Ref<ToolController> toolController;
  engine::Ref<TouchController> touchController;
  bool playTutorial_ = false, isPlayingTutorial_ = false, offsetIsFromMachine_ = false;
  int timesChangedCharacter_ = 0;
  engine::Listening heard_;
};

}  // namespace Gizmoro
