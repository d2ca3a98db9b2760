/*
 * Decides from one state which buttons, colours and machine controls are shown. Button clicks and
 * events from the tool controller and the photo frame ask for a state through SetState, which
 * refuses some changes, and Refresh then shows or hides everything to match. Popups that ShowMenus
 * hasn't granted yet stay hidden whatever the state.
 */
#include "modules/Gizmoro/gui/MainSceneMenu2.h"

#include "engine/core/Fields.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include "modules/Gizmoro/effects/BlockExplosion.h"
#include "modules/Gizmoro/touch/TouchController.h"
#include "toolkit/pictures/PhotoFrame.h"
#include "toolkit/pictures/Popup.h"

using namespace engine;
using Pictures::Popup;

namespace Gizmoro {

void MainSceneMenu2::Fields(FieldVisitor& f) {
  f("charactersToggleButton", charactersToggleButton), f("colorWheelButton", colorWheelButton),
      f("backButton", backButton);
  f("photoButton", photoButton), f("colorWheel", colorWheel), f("characterButtons", characterButtons),
      f("indicator", indicator);
  f("colorShade", colorShade), f("photoFrame", photoFrame), f("toolController", toolController),
      f("touchController", touchController);
  f.Operation("ShowCharacterMenu", this, &MainSceneMenu2::ShowCharacterMenu);
  f.Operation("SelectCharacter", this, &MainSceneMenu2::SelectCharacter);
  f.Operation("ShowColorWheel", this, &MainSceneMenu2::ShowColorWheel);
  f.Operation("DidSelectColor", this, &MainSceneMenu2::DidSelectColor);
  f.Operation("TakePhoto", this, &MainSceneMenu2::TakePhoto);
}

void MainSceneMenu2::OnStart() {
  toolController->changedActiveCharacter.Add({this, &MainSceneMenu2::DidChangeCharacter});
  photoFrame->willTake.Add({this, &MainSceneMenu2::DidTakeScreenShot});
  photoFrame->didClose.Add({this, &MainSceneMenu2::DidCloseScreenShot});
  colorShade->FadeAlpha(0, 0);
}

void MainSceneMenu2::ShowMenus(bool characters, bool others) {
  // Grants add up: a call with (true, false) and then one with (false, true) leave both groups
  // available.
  hasCharacters_ |= characters;
  hasOthers_ |= others;
  Refresh();
}

void MainSceneMenu2::SetState(State state) {
  // A photo in progress can't be left this way, only through DidCloseScreenShot.
  if (isLeaving_ || state_ == kPhoto || state == state_) return;
  state_ = state;
  toolController->ShowHud(state == kBuilding);
  Refresh();
}
void MainSceneMenu2::TakePhoto() {
  if (CanTakePhoto() && !BlockExplosion::JustNow(2.5f)) photoFrame->Take();
}
void MainSceneMenu2::DidCloseScreenShot() {
  if (state_ != kPhoto) return;
  // SetState would refuse to leave kPhoto, and would do nothing if the state were already
  // kBuilding. This step in between lets it run in full and bring the controls back.
  state_ = kChoosingCharacter;
  SetState(kBuilding);
}

void MainSceneMenu2::Refresh() {
  bool calm = state_ == kBuilding || state_ == kChoosingCharacter;
  charactersToggleButton->Show(hasCharacters_ && state_ == kBuilding);
  for (const Ref<Popup>& popup : {colorWheelButton, photoButton}) popup->Show(hasOthers_ && calm);
  backButton->Show(calm);
  colorWheel->Show(state_ == kChoosingColor);
  colorShade->FadeAlpha(state_ == kChoosingColor ? 1.f : 0.f, 0.2f);
  float delay = 0;
  // The delay grows before it is passed, so the buttons follow at 0.05, 0.1, 0.15 seconds and so
  // on, in hiding too.
  for (const Ref<Popup>& button : characterButtons)
    button->Show(state_ == kChoosingCharacter, delay += 0.05f);
}

void MainSceneMenu2::SelectCharacter(std::string name) {
  // The menu stays open here; it closes when the tool controller reports the change to
  // DidChangeCharacter.
  for (const Ref<Character>& character : Character::All())
    if (character->OwnerName() == name) touchController->SelectCharacter(*character, true);
}
void MainSceneMenu2::DidChangeCharacter(Character* character) {
  // For no character, or one without a button, the indicator stays where it was.
  for (const Ref<Popup>& button : characterButtons)
    if (character && button->OwnerName() == character->OwnerName()) {
      indicator->SetParent(&button->Owner(), KeepPose::kLocal);
      indicator->SetActive(true);
    }
  // A change that comes while the colours are open doesn't close them.
  if (state_ == kChoosingCharacter) SetState(kBuilding);
}

}  // namespace Gizmoro
