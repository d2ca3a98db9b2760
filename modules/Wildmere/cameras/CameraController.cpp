/*
 * Runs the timed steps between home, overview and ground as routines over two cameras. The ways
 * between overview and ground hide the buttons, start a cutscene, fade the screen in, change the
 * view mode behind the fade and then fade out again. Those two share currentlySwitching_, which is
 * set before their routine starts and cleared as its last step.
 */
#include "modules/Wildmere/cameras/CameraController.h"

#include "modules/Wildmere/cameras/OverViewCameraController.h"
#include "modules/Wildmere/cameras/ZoomViewCameraController.h"
#include "modules/Wildmere/gui/GuiController.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/tools/ToolController.h"
#include "toolkit/sound/VezaraVeved.h"
#include "toolkit/touch/RoradeVoriz.h"
#include "toolkit/visit/Visit.h"

using namespace engine;
using Toolkit::RoradeVoriz;

namespace Wildmere {

void CameraController::Fields(FieldVisitor& f) {
  f("overviewCamera", overviewCamera), f("zoomviewCamera", zoomviewCamera), f("guiCamera", guiCamera);
}

IMainCameraController& CameraController::OverviewCamera() const { return *overviewCamera; }
IMainCameraController& CameraController::ZoomviewCamera() const { return *zoomviewCamera; }
CameraFade& CameraController::Fade() {
  // Found on first use and then kept. The routines that use camFade_ directly rely on their own
  // earlier call of Fade().
  if (!camFade_) camFade_ = guiCamera->Get<CameraFade>();
  return *camFade_;
}

void CameraController::OnStart() { StartRoutine(Open()); }

void CameraController::SetMainCamera(IMainCameraController& camera) {
  // Empty at the first call. Later the old camera is switched off before the new one comes on, so
  // the two are not enabled together.
  if (mainCamera_) {
    mainCamera_->DisableCamera();
    mainCamera_->GetCamera().SetEnabled(false);
  }
  mainCamera_ = &camera;
  if (const auto& player = Toolkit::VezaraVeved::Instance()) player->SetListener(&camera.GetTrans());
  camera.EnableCamera();
  camera.GetCamera().SetEnabled(true);
}

Routine CameraController::Open() {
  // Covers the screen before the camera is moved to its home pose, so that jump is not seen.
  Fade().ShowFade();
  co_await EndOfFrame();
  overviewCamera->ResetToHomeScreen();
  camFade_->StartFadeOut(1);
  co_await Seconds(1.4f);
  GuiController::Instance()->ShowHomeScreen();
}

Routine CameraController::SwitchToOverviewFromHomeCR() {
  GuiController& gui = *GuiController::Instance();
  co_await EndOfFrame();
  gui.HideHomeScreen();
  RoradeVoriz::Instance()->ReleaseAll();
  co_await Seconds(0.42f);
  overviewCamera->GotoOverView();
  co_await Seconds(0.82f);
  gui.ShowOverViewToolBar();
  co_await Seconds(1.2f);
  // After 0.42 + 0.82 + 1.2 = 2.44 s of waiting another switch may have begun or ended. The
  // buttons are then its business, and showing them here would put them over the wrong view.
  if (currentlySwitching_ || mainCamera_ != overviewCamera.Get()) co_return;  // the child is on the ground
  gui.ShowHomeButton();
  co_await Seconds(0.1f);
  gui.EnableOverViewToolBar();
}

bool CameraController::SwitchToZoomView(const Vector3& mapPos) {
  // The exchange sets the flag and returns its old value in one step, so the first call starts the
  // routine and later ones get false until it has finished.
  if (std::exchange(currentlySwitching_, true)) return false;
  StartRoutine(SwitchToZoomViewCR(mapPos));
  return true;
}
bool CameraController::SwtichToOverView() {
  if (std::exchange(currentlySwitching_, true)) return false;
  StartRoutine(SwtichToOverViewCR());
  return true;
}

// The position is taken by value because the routine outlives the call, and a reference could
// dangle after the first wait.
Routine CameraController::SwitchToZoomViewCR(Vector3 mapPos) {
  GuiController& gui = *GuiController::Instance();
  co_await EndOfFrame();
  ToolController::Instance()->Disable();
  gui.HideOverViewToolBar();
  overviewCamera->StartZoomCutscene(mapPos, 1);
  co_await Seconds(0.5f);
  Fade().StartFadeIn(0.2f);
  // The fade takes 0.2 s, which leaves about 0.3 s of full cover before the view mode changes.
  co_await Seconds(0.5f);
  NatureController::Instance()->SetViewMode(NatureViewMode::ZoomView, false);
  gui.ShowZoomViewGUI();
  zoomviewCamera->ResetAt(mapPos);
  zoomviewCamera->StartZoomInCutscene();
  camFade_->StartFadeOut(0.5f);
  co_await Seconds(0.5f);
  currentlySwitching_ = false;
}

Routine CameraController::SwtichToOverViewCR() {
  GuiController& gui = *GuiController::Instance();
  co_await EndOfFrame();
  ToolController::Instance()->Disable();
  gui.HideZoomViewGUI();
  zoomviewCamera->StartZoomOutCutscene();
  co_await Seconds(0.2f);
  Fade().StartFadeIn(0.2f);
  co_await Seconds(0.5f);
  NatureController::Instance()->SetViewMode(NatureViewMode::OverView, false);
  gui.ShowOverViewToolBar();
  overviewCamera->Reset();
  camFade_->StartFadeOut(0.5f);
  co_await Seconds(0.5f);
  gui.ShowHomeButton();
  co_await Seconds(0.2f);
  gui.EnableOverViewToolBar();
  // Cleared only after the toolbar is enabled; earlier, a new switch could hide the toolbar and
  // this routine would enable it again.
  currentlySwitching_ = false;
}

Routine CameraController::SwitchToHomeFromOverviewCR() {
  co_await EndOfFrame();
  ToolController::Instance()->Disable();
  GuiController::Instance()->HideOverViewToolBar();
  RoradeVoriz::Instance()->ReleaseAll();
  overviewCamera->GotoHome();
  // Gives the flight home 1.8 s on the screen before the module is left.
  co_await Seconds(1.8f);
  Toolkit::Visit::GoHome();
}

// The routine has to run to its end for the touches to come back.
Routine CameraController::BlockInputCR() {
  RoradeVoriz::Instance()->Deactivate();
  co_await Seconds(1);
  RoradeVoriz::Instance()->Reactivate();
}
void CameraController::BlockInput() { StartRoutine(BlockInputCR()); }

}  // namespace Wildmere
