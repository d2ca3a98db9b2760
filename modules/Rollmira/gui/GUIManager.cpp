#include "modules/Rollmira/gui/GUIManager.h"

#include "engine/core/Time.h"
#include "engine/ui/EventSystem.h"
#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/fridge/Fridge.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/photo/PhotoCaptureController.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/room/Goldfish.h"
#include "modules/Rollmira/shaping/ShapeMachine.h"
#include "modules/Rollmira/stations/DoorStation.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/TouchPriority.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Rollmira {

void GUIManager::Fields(FieldVisitor& f) {
  f("homeButton", homeButton), f("backButton", backButton), f("photoButton", photoButton);
  f("changeCustomerButton", changeCustomerButton), f("leftButton", leftButton), f("rightButton", rightButton);
  f("arrows", arrows);
  f.Operation("PressBackButton", this, &GUIManager::PressBackButton);
  f.Operation("PressLeftButton", this, &GUIManager::PressLeftButton);
  f.Operation("PressRightButton", this, &GUIManager::PressRightButton);
  f.Operation("ChangeCustomer", this, &GUIManager::ChangeCustomer);
  f.Operation("TakePhoto", this, &GUIManager::TakePhoto);
  f.Operation("ExitFromContent", this, &GUIManager::ExitFromContent);
}

void GUIManager::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &GUIManager::OnTouch}, STTouchPriority::MAX);
}

// What lies under a button doesn't feel the finger.
void GUIManager::OnTouch(const Toolkit::TouchList& touches) {
  Ref<EventSystem> events = EventSystem::Current();
  for (Toolkit::STTouch* touch : touches)
    if (touch->State == Toolkit::STTouchState::Press && events && events->IsPointerOverObject(touch->Index))
      touch->Used = true;
}

void GUIManager::PressBackButton() { TheGame().stationManager->TransitionToPreviousStation(); }

// A second tap on the arrow that led here doesn't open the fridge.
static constexpr float kFridgeDelay = 0.7f;

void GUIManager::PressArrow(int delta) {
  StationManager& stations = *TheGame().stationManager;
  const Station& station = *stations.station;
  StationNavigationButtonType type = delta < 0 ? station.leftNavigationButton : station.rightNavigationButton;
  if (type != StationNavigationButtonType::Fridge)
    stations.SelectStationWithDeltaIndex(delta);
  else if (secondsHere_ >= kFridgeDelay)
    stations.Select(StationType::Fridge, true);
}

void GUIManager::ChangeCustomer() { TheGame().characterManager->LeaveRestaurant(); }
void GUIManager::TakePhoto() { TheGame().photoCaptureController->TakePhotoFromButton(); }

void GUIManager::ExitFromContent() {
  TheGame().stationManager->ExitRestaurant();
  Toolkit::Visit::GoHome();
}

void GUIManager::ShowArrow(const Button& arrow, StationNavigationButtonType type, bool show) {
  bool shown = type != StationNavigationButtonType::None && show;
  if (shown)
    arrow->Owner().FindChild("Glyph")->Get<Image>()->SetSprite(arrows[static_cast<size_t>(type) - 1]);
  arrow->Show(shown);
}

void GUIManager::Tick() {
  const Ref<Station>& station = TheGame().stationManager->station;
  if (!station) return;
  secondsHere_ = station->type == lastStation_ ? secondsHere_ + Time::DeltaTime() : 0;
  lastStation_ = station->type;
  bool show = !TheGame().photoCaptureController->IsTakingPhoto,
       isServing = station->type == StationType::Serving;
  Ref<DoorStation> door = station.As<DoorStation>();
  homeButton->Show(door && door->ShowsHomeButton() && show);
  backButton->Show(hasBackButton_ && show);
  photoButton->Show((isServing || station->type == StationType::PlatePresentation) && show);
  changeCustomerButton->Show(isServing && TheGame().characterManager->IsAtServing() && show);
  ShowArrow(leftButton, station->leftNavigationButton, hasArrows_ && show);
  ShowArrow(rightButton, station->rightNavigationButton, hasArrows_ && show);
}

}  // namespace Rollmira
