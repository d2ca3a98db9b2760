#include "modules/Wildmere/gui/GuiController.h"

#include "modules/Wildmere/camera/CameraController.h"
#include "modules/Wildmere/camera/CameraRotation.h"
#include "modules/Wildmere/camera/ZoomViewCameraController.h"
#include "modules/Wildmere/effects/AudioHub.h"
#include "modules/Wildmere/gui/LogoController.h"
#include "modules/Wildmere/gui/MagnifyingGlass.h"
#include "modules/Wildmere/gui/PhotoPreview.h"
#include "modules/Wildmere/gui/ToolBars.h"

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

template <class T>
void GuiController::Make(Ref<T>& part, const Template& from, const char* name) {
  if (part) return;
  const Ref<SceneObject> made = Instantiate(from.Get());
  part = made->GetBelow<T>(Inactive::kInclude);
  if (name) made->SetName(name);
}

// --- Above the land

void GuiController::ShowOverViewToolBar() {
  Make(overViewToolBar, OverViewToolBar, "OverWorldToolBar");
  overViewToolBar->Show();
}

void GuiController::ShowHomeButton() {
  Make(homeButton, HomeButton, "HomeButton");
  homeButton->Show();
  CameraRotation::Instance()->Enable();
  homeButton->TouchButton->OnSTColliderButtonRelease.Add(this, &GuiController::OnHomeButton);
  homeButton->OnDoBack.Add(this, &GuiController::DoHomeButton);
}
void GuiController::EnableOverViewToolBar() {
  if (homeButton) homeButton->Enable();
}

void GuiController::HideOverViewToolBar() {
  if (overViewToolBar) overViewToolBar->Hide();
  if (homeButton) {
    homeButton->Hide();
    homeButton->TouchButton->OnSTColliderButtonRelease.Remove(this, &GuiController::OnHomeButton);
    homeButton->OnDoBack.Remove(this, &GuiController::DoHomeButton);
  }
  CameraRotation::Instance()->Disable();
  if (treeBar) treeBar->Hide();
}

void GuiController::ShowTreeBar() {
  Make(treeBar, TreeBar, "TreeBar");
  currentToolBar = treeBar;
  treeBar->Show();
}
void GuiController::HideTreeBar() {
  if (treeBar) treeBar->Hide();
  currentToolBar = nullptr;
}
void GuiController::ToggleTreeBar() {
  if (currentToolBar && currentToolBar == treeBar)
    HideTreeBar();
  else
    ShowTreeBar();
}
// --- On the ground

void GuiController::ShowZoomViewGUI() {
  Make(backButton, BackButton);
  backButton->Show();
  Make(zoomInToolBar, ZoomInToolBar);
  Make(cameraButton, CameraButton);
  cameraButton->Show();
  zoomInToolBar->Show();
  CameraRotation::Instance()->Enable();
}
void GuiController::HideZoomViewGUI() {
  if (backButton) backButton->Hide();
  if (cameraButton) cameraButton->Hide();
  if (zoomInToolBar) zoomInToolBar->Hide();
  CameraRotation::Instance()->Disable();
  HidePhotoPreview();
}

void GuiController::EnablePhotoPreview() { PhotoPreview::Instance()->EnableBackground(); }
void GuiController::ShowPhotoPreview() {
  ZoomViewCameraController::Instance()->Lock();
  PhotoPreview::Instance()->Show();
}
void GuiController::HidePhotoPreview() {
  if (const auto& camera = ZoomViewCameraController::Instance()) camera->Unlock();
  PhotoPreview::Instance()->Hide();
}

// --- High in the sky

// The button begins by itself.
void GuiController::ShowHomeScreen() {
  playButton->Start();
  playButton->TouchButton->OnSTColliderButtonRelease.Add(this, &GuiController::OnPlayButton);
}
void GuiController::HideHomeScreen() {
  playButton->TouchButton->OnSTColliderButtonRelease.Remove(this, &GuiController::OnPlayButton);
}
void GuiController::OnPlayButton(STColliderButton*, STTouch*) {
  CameraController::Instance()->SwitchToOverviewFromHome();
}

void GuiController::DoHomeButton() {
  ToolController::Instance()->SelectTool(nullptr, true);
  CameraController::Instance()->SwitchToHomeFromOverview();
  AudioHub::Play("PressHomeButton");
}

}  // namespace Wildmere
