/*
 * Decides in each frame which controls are on the screen and passes their presses on to the
 * managers. Tick works everything out anew from the selected station, the customer and inPhoto_,
 * so a station change needs no call to refresh the buttons. The photo frame switches inPhoto_
 * through its two events, and while it is set the controls and the tray hide.
 */
#include "modules/RollmiraFlat/game/GUIManager.h"

#include "modules/RollmiraFlat/customers/CharacterManager.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/stations/StationManager.h"
#include "modules/RollmiraFlat/tray/TrayManager.h"
#include "toolkit/visit/Visit.h"

using namespace engine;
using Pictures::Popup;

namespace RollmiraFlat {

void GUIManager::Fields(FieldVisitor& f) {
  f("homeButton", homeButton), f("backButton", backButton), f("photoButton", photoButton),
      f("changeCustomerButton", changeCustomerButton), f("leftButton", leftButton),
      f("rightButton", rightButton), f("arrows", arrows), f("photoFrame", photoFrame),
      f("fadeQuad", fadeQuad);
  // These are registered by name, so a renamed method needs its string kept as it was or changed
  // wherever it is used.
  f.Operation("PressBackButton", this, &GUIManager::PressBackButton);
  f.Operation("PressLeftButton", this, &GUIManager::PressLeftButton);
  f.Operation("PressRightButton", this, &GUIManager::PressRightButton);
  f.Operation("ChangeCustomer", this, &GUIManager::ChangeCustomer);
  f.Operation("TakePhoto", this, &GUIManager::TakePhoto);
  f.Operation("ExitFromContent", this, &GUIManager::ExitFromContent);
}

void GUIManager::Setup() {
  // The flag goes up before the picture is taken, so that the controls can be gone from it, and
  // comes down when the frame has closed.
  photoFrame->willTake.Add([this] { inPhoto_ = true; });
  photoFrame->didClose.Add([this] { inPhoto_ = false; });
}

void GUIManager::PressBackButton() { Game::Instance()->stationManager->TransitionToPreviousStation(); }

void GUIManager::PressArrow(int delta) {
  const Station& station = *Game::Instance()->stationManager->Selected();
  // The sign of delta picks the side whose type counts. Fridge is selected directly; any other
  // type moves by delta through the station order.
  StationNavigationButtonType type = delta < 0 ? station.leftNavigationButton : station.rightNavigationButton;
  if (type == StationNavigationButtonType::Fridge)
    Game::Instance()->stationManager->Select(StationType::Fridge);
  else
    Game::Instance()->stationManager->SelectStationWithDeltaIndex(delta);
}

void GUIManager::ChangeCustomer() { Game::Instance()->characterManager->LeaveRestaurant(); }

void GUIManager::TakePhoto() {
  // A press while the frame is still busy does nothing, so one photo can't start over another.
  if (!photoFrame->IsBusy()) photoFrame->Take();
}

bool GUIManager::DismissPhoto() {
  if (photoFrame->IsBusy()) photoFrame->ClosePhoto();
  return photoFrame->IsBusy();
}

void GUIManager::ExitFromContent() { Toolkit::Visit::GoHome(); }

void GUIManager::ShowArrow(const Ref<Popup>& arrow, StationNavigationButtonType type) {
  bool shown = type != StationNavigationButtonType::None && !inPhoto_;
  if (shown)
    arrow->Owner().FindChild("Glyph")->Get<Image>()->SetSprite(arrows[static_cast<size_t>(type) - 1]);
  arrow->Show(shown);
}

void GUIManager::Tick() {
  const Game& game = *Game::Instance();
  const Station& station = *game.stationManager->Selected();
  bool showsMeal = station.type == StationType::PlatePresentation || station.type == StationType::Serving;
  // Home needs three things at once: ShowHomeButton hasn't turned it off, the door is selected,
  // and no photo is open.
  homeButton->Show(homeShown_ && station.type == StationType::Door && !inPhoto_);
  backButton->Show(station.setupType == StationSetupType::SubStation && !inPhoto_);
  photoButton->Show(showsMeal && !inPhoto_);
  // Only a customer who has arrived at serving can be sent away.
  changeCustomerButton->Show(station.type == StationType::Serving && game.characterManager->IsAtServing() &&
                             !inPhoto_);
  ShowArrow(leftButton, station.leftNavigationButton);
  ShowArrow(rightButton, station.rightNavigationButton);
  game.trayManager->HideForPhoto(inPhoto_);
}

void GUIManager::SetFade(const Color& color, float alpha) {
  // At an alpha of 0 the whole object goes inactive instead of being drawn invisibly.
  fadeQuad->Owner().SetActive(alpha > 0);
  fadeQuad->SetColor(color.WithAlpha(alpha));
}

}  // namespace RollmiraFlat
