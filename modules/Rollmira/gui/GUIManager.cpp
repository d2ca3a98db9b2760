/*
 * Leads fingers to the back, change customer and photo buttons, and passes what they ask for on to
 * the station and character managers. OnTouch runs first: it marks the fingers that other
 * interface objects claim, settles conflicts with the navigation arrows, and then lets TouchButton
 * handle each button. A button keeps its finger from the press until it ends, and acts if it ends
 * on the button.
 */
#include "modules/Rollmira/gui/GUIManager.h"

#include "engine/ui/EventSystem.h"
#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/photo/PhotoCaptureController.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/touch/TouchPriority.h"
#include "toolkit/visit/Visit.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;
using Toolkit::UiButtonMode;

namespace Rollmira {

void GUIManager::Fields(FieldVisitor& f) {
  f("guiCamera", guiCamera), f("homeButton", homeButton), f("backButton", back_.button);
  f("photoButton", photo_.button), f("changeCustomerButton", changeCustomer_.button);
  f("stationNavigationCornerButtons", stationNavigationCornerButtons);
  // Registered by name as well, so the text and the method belong together.
  f.Operation("ExitFromContent", this, &GUIManager::ExitFromContent);
}

void GUIManager::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &GUIManager::OnTouch}, STTouchPriority::MAX);
}

// --- Fingers

void GUIManager::OnTouch(const Toolkit::TouchList& touches) {
  // What lies under the home button or a photo doesn't feel them.
  Ref<EventSystem> events = EventSystem::Current();
  // Just the moment of pressing counts: a finger that began elsewhere and slides under such an
  // object is not marked here.
  for (STTouch* touch : touches)
    if (touch->State == STTouchState::Press && events && events->IsPointerOverObject(touch->Index))
      touch->Used = true;
  StationNavigationCornerButtons& arrows = *stationNavigationCornerButtons;
  // While a photo is taken the arrows and the customer button lose their fingers, and no button is
  // updated.
  if (TheGame().photoCaptureController->IsTakingPhoto) {
    arrows.ForceTouchRelease();
    return GiveUp(changeCustomer_);
  }
  // Photo button and arrows don't act together. The photo gives up its finger either way; the
  // arrows lose theirs too if the photo finger is still on its button.
  if (photo_.touch && arrows.HasTouch()) {
    if (IsOn(photo_, *photo_.touch)) arrows.ForceTouchRelease();
    GiveUp(photo_);
  }
  // The order matters where buttons overlap: the first to take a finger marks it as used.
  for (Held* held : {&back_, &changeCustomer_, &photo_}) TouchButton(*held, touches);
}

bool GUIManager::IsOn(const Held& held, const STTouch& touch) const {
  return held.button->InterestedInTouch(touch, false, &*guiCamera);
}

// Lets go without running the action. With no finger held it does nothing, so it can be called at
// any time.
void GUIManager::GiveUp(Held& held) {
  if (!held.touch) return;
  held.touch = nullptr;
  held.button->UpdateOnButton(false);
  held.button->ReleaseOutside();
}

void GUIManager::TouchButton(Held& held, const Toolkit::TouchList& touches) {
  if (!held.touch) {
    for (STTouch* touch : touches) {
      // A finger that slides onto the button later doesn't press it.
      if (touch->Used || touch->State != STTouchState::Press || !IsOn(held, *touch)) continue;
      touch->Used = true;
      held.touch = touch;
      if (held.playsPress) held.button->Press();
      return;
    }
    return;
  }
  bool isOn = IsOn(held, *held.touch);
  if (!held.touch->Ended()) {
    held.button->UpdateOnButton(isOn);
    return;
  }
  if (!isOn || Toolkit::RoradeVoriz::Instance()->IsReleasingTouches()) return GiveUp(held);
  // Cleared before the action: if that ends in SetPhotoButtonEnabled(false), GiveUp finds no
  // finger and doesn't release the button again.
  held.touch = nullptr;
  (this->*held.act)();
}

// --- What they do

void GUIManager::PressBackButton() {
  // TouchButton doesn't release the button after a good press; the action has to.
  back_.button->Release();
  TheGame().stationManager->TransitionToPreviousStation();
}

void GUIManager::PressHomeButton() { TheGame().stationManager->ExitRestaurant(); }

void GUIManager::ExitFromContent() {
  PressHomeButton();
  Toolkit::Visit::GoHome();
}

void GUIManager::ChangeCustomer() {
  // A button that is already being removed no longer sends the customer away.
  if (changeCustomer_.button->GetMode() != UiButtonMode::Remove)
    TheGame().characterManager->LeaveRestaurant();
  changeCustomer_.button->Release();
}

// --- Who shows

void GUIManager::SetBackButtonEnabled(bool enabled) {
  if (enabled)
    back_.button->AppearDelayed(1);
  else
    back_.button->Remove();
}

void GUIManager::SetChangeCustomerButtonEnabled(bool enabled, bool overrideRemoveByPress) {
  if (enabled)
    changeCustomer_.button->AppearDelayed(0.4f);
  else
    changeCustomer_.button->Remove(overrideRemoveByPress);
}

void GUIManager::SetPhotoButtonEnabled(bool enabled, float startDelay) {
  isPhotoButtonEnabled_ = enabled;
  if (enabled) return photo_.button->AppearDelayed(startDelay);
  // Before Remove, so that a finger still down can't take a photo with a button that is leaving.
  GiveUp(photo_);
  photo_.button->Remove();
}

}  // namespace Rollmira
