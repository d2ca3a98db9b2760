#pragma once
// What the clinic knows during one visit. The first scene's controller lives until the toy is left, and
// brings the touch handler and the presentation (see GUI_Controller.h) along.
#include <map>
#include <string>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "toolkit/visit/Visit.h"

namespace Critterdoc {

using Toolkit::PerVisit;

enum class CurrentLevelType { None = -1, Loading = 0, CharacterSelect = 1, Feeding = 2, Heal = 3 };

class Game_Controller : public engine::Component {
 public:
  static inline PerVisit<std::string> SelectedCharacter{"Undulat"};  // who is treated
  static inline PerVisit<std::map<std::string, bool>> HealedAnimal;  // everybody in the waiting rooms
  static inline PerVisit<float> WaitingRoomCameraSpot{1};
  static inline PerVisit<CurrentLevelType> curLevelType{CurrentLevelType::None};
  static inline PerVisit<bool> gameIsDone;            // everybody is well
  static inline PerVisit<bool> characterWasSelected;  // a treatment is about to open, or the toy is left
  static inline PerVisit<bool> newGameStarted{true};
  static inline PerVisit<bool> isLoading;
  static inline PerVisit<float> ScreenSizeMultiplier;
  static inline engine::Ref<Game_Controller> GameController;

  static void NewGame();  // new patients
  static bool AllAreHealed();
  static CurrentLevelType GetCurrentLevelType(const std::string& newScene);
  static void CleanUpGame();  // the visit is over: nobody stays behind

  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;

 private:
  engine::Ref<engine::SceneObject> VirtualTouchHandler, GUICamera;  // templates
};

}  // namespace Critterdoc
