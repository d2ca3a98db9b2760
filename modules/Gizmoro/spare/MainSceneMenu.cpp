/*
 * Switches between the plain screen, the colour wheel and the machines' panel. Opening one closes
 * the other, and the two flags tell which is open. The HUD nodes are hidden under both, the menu
 * buttons only under the colour wheel. All references must be set, as they are used without a
 * test.
 */
#include "modules/Gizmoro/spare/MainSceneMenu.h"

#include "engine/core/Fields.h"
#include "toolkit/pictures/Popup.h"

using namespace engine;

namespace Gizmoro {

void MainSceneMenu::Fields(FieldVisitor& f) {
  f("colorWheelAnchor", colorWheelAnchor), f("colorWheel", colorWheel), f("characterPanel", characterPanel);
  f("showCharactersButton", showCharactersButton), f("HUDNodes", HUDNodes), f("menuButtons", menuButtons);
  f.Operation("ShowColorWheel", this, &MainSceneMenu::ShowColorWheel);
  f.Operation("HideColorWheel", this, &MainSceneMenu::HideColorWheel);
  f.Operation("ShowCharacterMenu", this, &MainSceneMenu::ShowCharacterMenu);
  f.Operation("HideCharacterMenu", this, &MainSceneMenu::HideCharacterMenu);
}

void MainSceneMenu::ShowHud(bool show) {
  for (const Ref<SceneObject>& node : HUDNodes) node->SetActive(show);
}
void MainSceneMenu::ShowMenuButtons(bool show) {
  for (const Ref<SceneObject>& button : menuButtons) button->SetActive(show);
}

void MainSceneMenu::ShowColorWheel() {
  isShowingColorWheel = true;
  isShowingCharacters = false;
  // Closes the panel directly: HideCharacterMenu would bring back the button and the HUD, which
  // have to be hidden here.
  characterPanel->Show(false);
  showCharactersButton->Show(false);
  ShowHud(false);
  colorWheelAnchor->SetActive(true);
  colorWheel->Show(true);
  ShowMenuButtons(false);
}
void MainSceneMenu::HideColorWheel() {
  isShowingColorWheel = false;
  showCharactersButton->Show(true);
  ShowHud(true);
  colorWheelAnchor->SetActive(false);
  colorWheel->Show(false);
  ShowMenuButtons(true);
}

void MainSceneMenu::ShowCharacterMenu() {
  // Must come first, as it shows the HUD and the characters' button, which the lines below hide
  // again. It also brings back the menu buttons, which nothing below touches.
  if (isShowingColorWheel) HideColorWheel();
  isShowingCharacters = true;
  characterPanel->Show(true);
  showCharactersButton->Show(false);
  ShowHud(false);
}
void MainSceneMenu::HideCharacterMenu() {
  isShowingCharacters = false;
  characterPanel->Show(false);
  showCharactersButton->Show(true);
  ShowHud(true);
}

}  // namespace Gizmoro
