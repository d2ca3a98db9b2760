/*
 * Creates and shows the controls for three places: the home screen, the overview and the zoomed
 * view on the ground. The tool bars and the back, home and camera buttons come from Make, which
 * copies a template when a control is first needed and keeps it for later. Showing or hiding the
 * controls of a place also switches CameraRotation, and the photo preview locks and unlocks the
 * zoom camera. Presses come back through home_ and play_ and end in a switch of CameraController.
 */
#include "modules/Wildmere/gui/GuiController.h"

#include "modules/Wildmere/cameras/CameraController.h"
#include "modules/Wildmere/cameras/CameraRotation.h"
#include "modules/Wildmere/cameras/ZoomViewCameraController.h"
#include "modules/Wildmere/gui/LogoController.h"
#include "modules/Wildmere/gui/MagnifyingGlass.h"
#include "modules/Wildmere/gui/PhotoPreview.h"
#include "modules/Wildmere/gui/ToolBars.h"
#include "modules/Wildmere/sounds/AudioHub.h"

using namespace engine;

namespace Wildmere {

void GuiController::Fields(FieldVisitor& f) {
  f("OverViewToolBar", OverViewToolBar), f("ZoomInToolBar", ZoomInToolBar), f("TreeBar", TreeBar),
      f("BackButton", BackButton), f("CameraButton", CameraButton), f("HomeButton", HomeButton);
  f("GuiCamera", GuiCamera), f("magnifyingGlass", magnifyingGlass), f("playButton", playButton),
      f("Logo", Logo);
  f("buttonIntroCurve", buttonIntroCurve), f("buttonOutroCurve", buttonOutroCurve),
      f("buttonIntroDuration", buttonIntroDuration), f("buttonOutroDuration", buttonOutroDuration);
  f("buttonsAppearanceCurve", buttonsAppearanceCurve),
      f("buttonsDisappearanceCurve", buttonsDisappearanceCurve),
      f("buttonsAppearanceDuration", buttonsAppearanceDuration),
      f("buttonsDisappearanceDuration", buttonsDisappearanceDuration);
}

// Does nothing if part is already set, so showing a control again doesn't make a second copy. The
// search below the copy takes in inactive objects, so a template that was stored inactive is found
// as well.
template <class T>
void GuiController::Make(Ref<T>& part, const Template& from, const char* name) {
  if (part) return;
  const Ref<SceneObject> made = Instantiate(from.Get());
  part = made->GetBelow<T>(Inactive::kInclude);
  if (name) made->SetName(name);
}

// --- Above the land

void GuiController::ShowOverViewToolBar() {
  Make(overViewToolBar_, OverViewToolBar, "OverWorldToolBar");
  overViewToolBar_->Show();
}

void GuiController::ShowHomeButton() {
  Make(homeButton_, HomeButton, "HomeButton");
  homeButton_->Show();
  CameraRotation::Instance()->Enable();
  // A touch and OnDoBack both end in DoHomeButton. The two subscriptions last until
  // HideOverViewToolBar ends home_.
  home_.To(homeButton_->TouchButton->OnSTColliderButtonRelease, this, &GuiController::OnHomeButton);
  home_.To(homeButton_->OnDoBack, this, &GuiController::DoHomeButton);
}
void GuiController::EnableOverViewToolBar() {
  // HomeButton::Show doesn't call Enable itself, so this is a separate step. It does nothing
  // before the button has been made.
  if (homeButton_) homeButton_->Enable();
}

void GuiController::HideOverViewToolBar() {
  if (overViewToolBar_) overViewToolBar_->Hide();
  if (homeButton_) homeButton_->Hide();
  home_.End();
  CameraRotation::Instance()->Disable();
  if (treeBar_) treeBar_->Hide();
}

void GuiController::ShowTreeBar() {
  Make(treeBar_, TreeBar, "TreeBar");
  currentToolBar_ = treeBar_;
  treeBar_->Show();
}
void GuiController::HideTreeBar() {
  if (treeBar_) treeBar_->Hide();
  currentToolBar_ = nullptr;
}
void GuiController::ToggleTreeBar() {
  if (currentToolBar_ && currentToolBar_ == treeBar_)
    HideTreeBar();
  else
    ShowTreeBar();
}
// --- On the ground

void GuiController::ShowZoomViewGUI() {
  // BackButton::Hide destroys its object, so the next visit to the ground needs backButton_ to
  // test empty here for a new one to be made.
  Make(backButton_, BackButton);
  backButton_->Show();
  Make(zoomInToolBar_, ZoomInToolBar);
  Make(cameraButton, CameraButton);
  cameraButton->Show();
  zoomInToolBar_->Show();
  CameraRotation::Instance()->Enable();
}
void GuiController::HideZoomViewGUI() {
  if (backButton_) backButton_->Hide();
  if (cameraButton) cameraButton->Hide();
  if (zoomInToolBar_) zoomInToolBar_->Hide();
  CameraRotation::Instance()->Disable();
  HidePhotoPreview();
}

void GuiController::EnablePhotoPreview() { PhotoPreview::Instance()->EnableBackground(); }
void GuiController::ShowPhotoPreview() {
  ZoomViewCameraController::Instance()->Lock();
  PhotoPreview::Instance()->Show();
}
// A tap on the preview comes here too, by way of PhotoPreview::OnFrame, so that the zoom camera is
// unlocked whenever the card is sent away by hand.
void GuiController::HidePhotoPreview() {
  if (const auto& camera = ZoomViewCameraController::Instance()) camera->Unlock();
  PhotoPreview::Instance()->Hide();
}

// --- High in the sky

// The button begins by itself.
void GuiController::ShowHomeScreen() {
  // The first Start calls OnPlayButton at once, which goes straight on to the overview. Later
  // calls do nothing, and the switch waits for a touch.
  playButton->Start();
  play_.To(playButton->TouchButton->OnSTColliderButtonRelease, this, &GuiController::OnPlayButton);
}
void GuiController::HideHomeScreen() { play_.End(); }
void GuiController::OnPlayButton(STColliderButton*, STTouch*) {
  CameraController::Instance()->SwitchToOverviewFromHome();
}

void GuiController::DoHomeButton() {
  ToolController::Instance()->SelectTool(nullptr, true);
  CameraController::Instance()->SwitchToHomeFromOverview();
  AudioHub::Play("PressHomeButton");
}

}  // namespace Wildmere
