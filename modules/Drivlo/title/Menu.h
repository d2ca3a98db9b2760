/*
 * Holds the title stage as one component: its buttons and signs, the two drivers, the camera and
 * the state that says which page is up. Choices come in as ray hits, and what takes time is a
 * routine. A camera move is kept as its target, the pose it set out from, its start and its
 * length, so the way can be worked out anew from the clock.
 */
#pragma once
// The stage on which the child picks a driver, and then a world: the ready one, or its own. The camera glides
// between the two. Flat buttons lie over it, before a camera of their own.
#include <string>

#include "engine/core/Fields.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/scene/Component.h"

namespace engine {
class Camera;
}

namespace Drivlo {

class QVMenuDriver;

class QVMenu final : public engine::Component {
 public:
  enum class DisplayState {
    Loading = 0,
    PlayButton = 1,
    CharacterSelection = 2,
    SceneSelection = 3,
    StartingGame = 4
  };
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

  void SetDisplayState(DisplayState state, float cameraMovementDuration);
  void SetDisplayToCharacterSelect();
  void SelectBoy(const engine::RaycastHit3D& hit);
  void SelectGirl(const engine::RaycastHit3D& hit);
  void SelectDrive(const engine::RaycastHit3D& hit);
  void SelectEditor(const engine::RaycastHit3D& hit);
  // The name comes by value, as a routine runs on after its caller has gone; a reference could
  // then point at a dead string. SignComes takes its sign by value for the same reason.
  engine::Routine LoadLevel(std::string name, float waitTime);
  engine::Routine AnimateButtons(float waitTime);

 private:
  using Object = engine::Ref<engine::SceneObject>;
  void StartUp();
  engine::Routine Welcome();  // the first time
  void SelectDriver(const engine::RaycastHit3D& hit, const char* name, QVMenuDriver& driver, float soundDelay,
                    float seconds);
  void SelectWorld(const Object& sign, const engine::RaycastHit3D& hit, const char* scene);
  engine::Routine SignComes(Object sign, float wait, float rests);

  void MoveCameraTo(const Object& target, float duration);
  void MoveCamera();
  void RefreshDisplay();
  static void ShowButton(const Object& button, bool shown);

  void GoBack();
  void Press();
  void Release();
  bool TapFlat(const engine::RaycastHit3D& hit);
  void Click(const engine::RaycastHit3D& hit);
  engine::RaycastHit3D Hit(const engine::Camera& camera) const;
  void SetMouseDownObject(const Object& object, float scale);
  void RestoreMouseDownObject();

  Object backgroundCamera, title, startButton, backToIntroButton, backToCharacterSelectionButton, char1Button,
      char2Button, driveButton, editorButton, camPos0, camPos1, camPos2, camPos3;
  engine::Ref<engine::Camera> worldCamera;
  engine::Ref<QVMenuDriver> boy, girl;
  // Starts at PlayButton, not at Loading, the zero value.
  DisplayState displayState = DisplayState::PlayButton;

  Object transitionTarget_;
  engine::Vector3 transitionStartPos_;
  engine::Quaternion transitionStartRot_;
  float transitionDuration_ = 0;
  // A double, because a float of seconds grows coarse: past 131072 it moves in steps of 1/64 s.
  double transitionStartTime_ = 0;

  Object mouseDownObject_;
  engine::Vector3 mouseDownObjectNormalScale_;
  bool hasShowedBefore_ = false, leaves_ = false;
};

}  // namespace Drivlo
