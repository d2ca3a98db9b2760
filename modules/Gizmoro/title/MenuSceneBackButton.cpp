/*
 * Goes home on a tap unless the button is locked or the grid is busy. EnableBack locks it for two
 * seconds, both at the start and after an accepted tap, so a quick second tap can't ask for the
 * way home again.
 */
#include "modules/Gizmoro/title/MenuSceneBackButton.h"

#include "modules/Gizmoro/title/GridManager.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Gizmoro {

void MenuSceneBackButton::Fields(FieldVisitor& f) {
  f("gridManager", gridManager), f("uiButton", uiButton);
  f.Operation("OnClick", this, &MenuSceneBackButton::OnClick);
}

Routine MenuSceneBackButton::EnableBack() {
  constexpr float kPause = 2;
  SetCanClickBack(false);
  co_await Seconds(kPause);
  SetCanClickBack(true);
}

void MenuSceneBackButton::SetCanClickBack(bool can) {
  canClickBack_ = can;
  if (uiButton) uiButton->SetEnabled(can);
}

void MenuSceneBackButton::OnClick() {
  // The grid refuses while a page scrolls or a world is already being opened.
  if (!canClickBack_ || !gridManager->CanSelectLevel()) return;
  StartRoutine(EnableBack(), "EnableBack");
  Toolkit::Visit::GoHome();
}

}  // namespace Gizmoro
