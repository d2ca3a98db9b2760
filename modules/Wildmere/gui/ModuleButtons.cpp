/*
 * Gives the back, home, camera and play buttons what they do beyond a plain Button. Back and play
 * lead to a switch of CameraController, home slides in through its GuiElement, and the camera
 * button changes its look with the tool in hand. GuiController shows and hides them.
 */
#include "modules/Wildmere/gui/ModuleButtons.h"

#include "modules/Wildmere/cameras/CameraController.h"
#include "modules/Wildmere/gui/GuiController.h"
#include "modules/Wildmere/gui/GuiElement.h"
#include "modules/Wildmere/sounds/Ambience.h"
#include "modules/Wildmere/sounds/AudioHub.h"
#include "modules/Wildmere/tools/CameraTool.h"
#include "modules/Wildmere/tools/ToolController.h"

using namespace engine;

namespace Wildmere {

// --- Back

void BackButton::Show() {
  OnDoBack.Add(this, &BackButton::OnBack);
  Enable();
}
void BackButton::Hide() {
  Disable();
  // The object is gone after this, so Show can't be called on it again.
  Destroy(&Owner());
}
void BackButton::OnReleased(STColliderButton* button, STTouch* finger) {
  Button::OnReleased(button, finger);
  OnBack();
}
void BackButton::OnBack() {
  if (!Toolkit::RoradeVoriz::Instance()->IsRunning()) return;
  // When the switch is refused, neither the ambience nor the sound may change.
  if (!CameraController::Instance()->SwtichToOverView()) return;
  Ambience::Instance()->ViewChanged(true);
  AudioHub::Play("ZoomBack");
}

// --- Home

void HomeButton::Fields(FieldVisitor& f) {
  Button::Fields(f);
  f("guiElem", guiElem);
}
void HomeButton::Show() {
  Owner().SetActive(true);
  StartRoutine(ShowElement());
}
Routine HomeButton::ShowElement() {
  // The button is active at once, but begins to slide in only after 0.4 seconds.
  co_await Seconds(0.4f);
  guiElem->Show();
  co_await EndOfFrame();
}
void HomeButton::Hide() {
  guiElem->Hide();
  Disable();
  Owner().SetActive(false);
}

// --- The camera

void CameraButton::Fields(FieldVisitor& f) {
  Button::Fields(f);
  f("Icon", Icon), f("Background", Background), f("camera", camera), f("exit", exit);
}
void CameraButton::Show() {
  Owner().SetActive(true);
  // Starts with the look for a camera that is put away; if one is in hand, the next OnFrame
  // corrects it.
  isHeld_ = false;
  ShowLook(camera);
  Enable();
}
void CameraButton::Hide() {
  Owner().SetActive(false);
  Disable();
}
void CameraButton::OnPressed(STColliderButton*, STTouch*) { TriggerOnClick(); }
// Another tool puts the camera away, too.
void CameraButton::OnFrame() {
  Button::OnFrame();
  const bool isHeld = dynamic_cast<CameraTool*>(ToolController::Instance()->CurrentTool().Get());
  // Stores the new state and compares it with the old one, so the look is set only on a change.
  if (std::exchange(isHeld_, isHeld) != isHeld) ShowLook(isHeld ? exit : camera);
}
void CameraButton::ShowLook(const Look& look) const {
  Icon->SetSprite(look.sprite);
  Icon->SetColor(look.icon);
  Background->SetColor(look.background);
}

// --- Play

void PlayButton::Start() {
  // Set before the call below, so a second Start, from OnStart or ShowHomeScreen, can't switch the
  // view again.
  if (std::exchange(started_, true)) return;
  Button::OnStart();
  GuiController::Instance()->OnPlayButton(nullptr, nullptr);
}

}  // namespace Wildmere
