// In the developers' overlay: how much food there is, and where.
#include "engine/core/Text.h"
#include "engine/device/Screen.h"
#include "engine/gui/Gui.h"
#include "framework/debug/overlay/DevUI.h"
#include "modules/Rollmira/debug/DeveloperPage.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "toolkit/effects/ShadowManager.h"

using namespace engine;
using MirelDebug::DevUI;

namespace Rollmira {

static void CountFood() {
  // TheGame() dereferences the instance without a check, so both the game and its food manager are
  // tested before anything is drawn.
  if (!Game::Instance() || !TheGame().foodManager) return;
  constexpr float kWidth = 140;
  const FoodManager& foods = *TheGame().foodManager;
  // Pixels divided by the overlay's scale give its own units: 2000 pixels at scale 2 are 1000
  // units, so the box starts at 860 and ends at the right edge.
  float left = static_cast<float>(Screen::Width()) / DevUI::Instance()->Scale() - kWidth, top = 10;
  // The height fits four rows of 20 that start at 10: the last ends at 90, as the box does. A
  // fifth row needs a taller box.
  Gui::Box({left, 5, kWidth, 85}, "");
  for (const auto& [name, count] :
       {std::pair("Food Instances", foods.FoodInstances().size()),
        std::pair("Scene foods", foods.sceneFoods.size()), std::pair("Tray foods", foods.trayFoods.size()),
        std::pair("Plating foods", foods.platingFoods.size())}) {
    Gui::Label({left + 10, top, kWidth - 10, 20}, Format("{0} #{1}", name, count));
    top += 20;
  }
}

void Game::AddDebugAids() {
  DevUI::AddPage("Rollmira", this, &DrawDeveloperPage, {}, true, true);
  DevUI::AddDebugOnGUI("Rollmira Food", this, &CountFood, {}, true);
  // Draws nothing; the entry is there for its switch. The handler ignores the new state and
  // toggles the shadows at each change.
  if (auto shadows = DevUI::AddDebugOnGUI(
          "Rollmira Shadows Off", this, [] {}, {}, true))
    shadows->OnEnabledDidChange = [](auto&) { Toolkit::ShadowManager::Instance()->ToggleShadowRendering(); };
}

}  // namespace Rollmira
