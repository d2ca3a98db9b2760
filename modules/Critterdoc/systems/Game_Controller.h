#pragma once
// What the clinic knows during one visit. The first scene's controller lives until the toy is left, and
// brings the touch handler and the presentation (see GUI_Controller.h) along.
#include <map>
#include <string>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Critterdoc {

enum class CurrentLevelType { None = -1, Loading = 0, CharacterSelect = 1, Feeding = 2, Heal = 3 };

class Game_Controller : public engine::Component {
 public:
  static inline std::string SelectedCharacter = "Undulat";  // who is treated
  static inline std::map<std::string, bool> HealedAnimal;   // everybody in the waiting rooms
  static inline float WaitingRoomCameraSpot = 1;
  static inline CurrentLevelType curLevelType = CurrentLevelType::None;
  static inline bool gameIsDone = false;            // everybody is well
  static inline bool characterWasSelected = false;  // a treatment is about to open, or the toy is left
  static inline bool newGameStarted = true;
  static inline bool isLoading = false;
  static inline float ScreenSizeMultiplier = 0;
  static inline engine::Ref<Game_Controller> GameController;

  static void NewGame();  // new patients
  static bool AllAreHealed();
  static CurrentLevelType GetCurrentLevelType(const std::string& newScene);
  static void CleanUpGame();  // the visit is over

  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;

 private:
  static void CleanUp();
  engine::Ref<engine::SceneObject> VirtualTouchHandler, GUICamera;  // templates
};

}  // namespace Critterdoc
