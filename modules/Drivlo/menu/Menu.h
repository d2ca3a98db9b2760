#pragma once
// The stage on which the child picks a driver, and then a world: the ready one, or its own. The camera glides
// between the two.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Drivlo {

class QVMenuDriver;

class QVMenu final : public engine::Component {
 public:
  enum class DisplayState { CharacterSelection = 2, SceneSelection = 3, StartingGame = 4 };
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  using Object = engine::Ref<engine::SceneObject>;
  void SetDisplayState(DisplayState state, float cameraMovementDuration);
  void BackToCharacters() { SetDisplayState(DisplayState::CharacterSelection, 1.2f); }
  void GoBack();
  void MoveCamera();
  void Touched(const engine::SceneObject& object);
  void SelectDriver(const Object& car, const char* name);
  engine::Routine LoadLevel(Object sign, std::string name);
  engine::Routine FallDown(Object sign, float after);
  engine::Routine Hop(Object object);

  Object char1Button, char2Button, driveButton, editorButton, camPos2, camPos3, m_HomeButton, m_BackButton,
      transitionTarget;
  engine::Ref<engine::SceneObject> m_Music;
  engine::Ref<QVMenuDriver> m_Boy, m_Girl;
  DisplayState displayState = DisplayState::CharacterSelection;
  engine::Vector3 transitionStartPos;
  float transitionDuration = 0, elapsed_ = 0;
};

}  // namespace Drivlo
