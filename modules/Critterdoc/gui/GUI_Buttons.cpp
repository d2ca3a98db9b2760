/*
 * Gives each button of the clinic its action and sends the back key to the same methods. Leaving,
 * going back and starting all end in a visit or scene change, while restarting stays with the GUI
 * controller. The shared flags inputBusy and characterWasSelected keep a second way out from
 * opening while one is under way.
 */
#include "modules/Critterdoc/gui/GUI_Buttons.h"

#include "engine/scene/World.h"
#include "framework/app/ways/ProjectNavigator.h"
#include "modules/Critterdoc/sounds/PauseHandler.h"

using namespace engine;

namespace Critterdoc {

// In the menu the key is the app's own.
void GUI_Buttons::BackKey() {
  if (Game_Controller::curLevelType == CurrentLevelType::None) return;
  // Home goes first when both buttons are enabled.
  if (GUI_Button_Home::Instance)
    GUI_Button_Home::Instance->GoHome();
  else if (GUI_Button_Back::Instance)
    GUI_Button_Back::Instance->GoBack();
}

// --- Home

void GUI_Button_Home::Fields(FieldVisitor& f) {
  GUI_Button_Abstract::Fields(f);
  f("ResetFlerp", ResetFlerp);
  f.Operation("MochTouchFinish", this, &GUI_Button_Home::MochTouchFinish);
}

void GUI_Button_Home::GoHome() {
  // GoBack looks at this flag as well, so the back key can't switch scenes while it is set.
  VirtualTouch::inputBusy = true;
  SetEnabled(false);
  if (ResetFlerp)
    StartRoutine(LeaveWithPanel());
  else if (!Game_Controller::characterWasSelected)
    Toolkit::Visit::TryGoHome();
}

Routine GUI_Button_Home::LeaveWithPanel() {
  co_await GUI_Controller::GUIController->PutPanelAway();
  // Set only after the panel has gone; from here on GoBack refuses.
  Game_Controller::characterWasSelected = true;
  Toolkit::Visit::TryGoHome();
}

void GUI_Button_Home::MochTouchFinish() {
  VTouch touch;
  // At the button's own position the distance is zero, and the phase isn't a cancelled one, so
  // this passes as a proper release. The delay and busy_ still apply.
  touch.position = onScreenPos;
  touch.phase = TouchPhase::kEnded;
  OnTouchFinish(touch);
}

// --- Back

void GUI_Button_Back::Fields(FieldVisitor& f) {
  GUI_Button_Abstract::Fields(f);
  f("LoadLevelName", LoadLevelName), f("TransitionType", TransitionType);
}

void GUI_Button_Back::GoBack() {
  // A back button without a scene name does nothing.
  if (VirtualTouch::inputBusy || Game_Controller::characterWasSelected || LoadLevelName.empty()) return;
  GUI_Controller::SwitchScene(LoadLevelName, TransitionType);
}

// --- Play

void GUI_Button_Play::OnStart() {
  GUI_Button_Abstract::OnStart();
  Game_Controller::NewGame();
  // NewGame clears the patients and gameIsDone but leaves this flag alone.
  Game_Controller::newGameStarted = true;
}

void GUI_Button_Play::NotifyTouchFinish() {
  GUI_Controller::SwitchScene("_CharacterSelect", GUI_Controller::TransitionType::Fade, false, true);
  if (Ref<PauseHandler> pause = World::FindFirst<PauseHandler>()) pause->StopCallbacks();
}

// --- Restart

void GUI_Button_Reset::Fields(FieldVisitor& f) {
  GUI_Button_Abstract::Fields(f);
  f("ResetFlerp", ResetFlerp);
}

static Routine RestartClinic() {
  Ref<GUI_Controller> gui = GUI_Controller::GUIController;
  co_await gui->PutPanelAway();
  co_await gui->ResetAllTheThings();
}

void GUI_Button_Reset::NotifyTouchFinish() {
  // Started on the controller, which outlives the scenes, and not on this button, whose panel is
  // about to leave.
  if (ResetFlerp && GUI_Controller::GUIController)
    GUI_Controller::GUIController->StartRoutine(RestartClinic());
}

void UIDisabler::OnFrame() {
  // Equal values mean the wrong state, shown when done or hidden when not, so SetActive is called
  // only on a change.
  if (homeButton->IsActive() == Game_Controller::gameIsDone)
    homeButton->SetActive(!Game_Controller::gameIsDone);
}

}  // namespace Critterdoc
