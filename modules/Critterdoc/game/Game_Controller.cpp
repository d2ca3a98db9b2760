/*
 * Keeps a single controller through the visit and answers questions about the patients and the
 * next scene. The controller created first brings the touch handler and the GUI along where they
 * don't exist yet, and CleanUpGame ends them with it. The state is static, so the questions need
 * no instance.
 */
#include "modules/Critterdoc/game/Game_Controller.h"

#include <algorithm>

#include "engine/scene/World.h"
#include "modules/Critterdoc/game/GUI_Controller.h"
#include "modules/Critterdoc/touch/VirtualTouch.h"

using namespace engine;

namespace Critterdoc {

void Game_Controller::Fields(FieldVisitor& f) {
  f("VirtualTouchHandler", VirtualTouchHandler), f("GUICamera", GUICamera);
}

void Game_Controller::OnCreate() {
  // A second controller destroys its own object before it touches the shared reference or creates
  // anything.
  if (GameController) return Destroy(&Owner());
  GameController = this;
  Owner().SetParent(nullptr);
  World::KeepForever(Owner());
  if (!VirtualTouch::VTHandler) Instantiate(VirtualTouchHandler);
  if (!GUI_Controller::GUIController) Instantiate(GUICamera);
}

void Game_Controller::NewGame() {
  HealedAnimal->clear();
  gameIsDone = false;
}

bool Game_Controller::AllAreHealed() {
  // True for an empty map too, so right after NewGame everybody counts as healed.
  return std::all_of(HealedAnimal->begin(), HealedAnimal->end(), [](const auto& one) { return one.second; });
}

CurrentLevelType Game_Controller::GetCurrentLevelType(const std::string& newScene) {
  static const std::pair<const char*, CurrentLevelType> kParts[] = {
      {"Heal", CurrentLevelType::Heal},
      {"Feed", CurrentLevelType::Feeding},
      {"Character", CurrentLevelType::CharacterSelect},
      {"Loading", CurrentLevelType::Loading}};
  // The first part found wins: "_CharacterSelect" holds "Character" and gives CharacterSelect.
  for (const auto& [part, type] : kParts)
    if (newScene.find(part) != newScene.npos) return type;
  return CurrentLevelType::None;
}

template <class T>
static void End(Ref<T>& lasting) {
  if (!lasting) return;
  // The owner is reached through the reference, so that is cleared last.
  lasting->CleanUp();
  Destroy(&lasting->Owner());
  lasting = nullptr;
}

void Game_Controller::CleanUpGame() {
  if (GameController) Destroy(&GameController->Owner());
  GameController = nullptr;
  End(GUI_Controller::GUIController);
  End(VirtualTouch::VTHandler);
}

}  // namespace Critterdoc
