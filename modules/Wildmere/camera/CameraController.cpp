/*
 * Keeps one of two cameras active and runs the timed changes between them as routines. A change to
 * the ground or back hides the tools and buttons, starts the flight of the camera being left,
 * covers the screen, swaps camera and view mode behind the cover and then clears it. The three
 * public switches share currentlySwitching_, so a request made during a change is dropped. The sky
 * object follows whichever camera is active.
 */
#include "modules/Wildmere/camera/CameraController.h"

#include <algorithm>

#include "engine/ui/Graphic.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/camera/OverViewCameraController.h"
#include "modules/Wildmere/camera/ZoomViewCameraController.h"
#include "modules/Wildmere/gui/GuiController.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/tools/ToolController.h"
#include "toolkit/touch/RoradeVoriz.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Wildmere {

void CameraController::Fields(FieldVisitor& f) {
  f("m_OverviewCamera", m_OverviewCamera), f("m_ZoomviewCamera", m_ZoomviewCamera), f("m_Cover", m_Cover),
      f("m_Sky", m_Sky);
}

// SetMainCamera and OnLateFrame dereference mainCamera_ without a null test, so it is filled
// before either can run.
void CameraController::OnCreate() { mainCamera_ = m_OverviewCamera; }
void CameraController::OnStart() {
  // mainCamera_ is already this camera, so the call skips the activation and just gives the sound
  // player its listener.
  SetMainCamera(m_OverviewCamera);
  StartRoutine(Open());
}
void CameraController::OnLateFrame() { m_Sky->SetPosition(mainCamera_->Owner().Position()); }

void CameraController::SetMainCamera(const Ref<Camera>& camera) {
  if (mainCamera_ != camera) {
    mainCamera_->Owner().SetActive(false);
    mainCamera_ = camera;
    mainCamera_->Owner().SetActive(true);
  }
  if (Ref<Toolkit::VezaraVeved> player = Toolkit::VezaraVeved::Instance())
    player->SetListener(&mainCamera_->Owner());
}

// High above the land; then down to it.
Routine CameraController::Open() {
  OverViewCameraController& overview = *OverViewCameraController::Instance();
  GuiController& gui = *GuiController::Instance();
  overview.ResetToHomeScreen();
  // The camera is placed before this wait, so the cover begins to clear only when it stands at the
  // home pose.
  co_await EndOfFrame();
  m_Cover->FadeAlpha(0, 0.8f);
  gui.ShowHomeScreen();
  co_await Until([&gui] { return gui.WantsToPlay(); });
  gui.HideHomeScreen();
  overview.GotoOverView();
  // Shorter than the 1.6 s flight that GotoOverView starts, so the buttons appear while the camera
  // is still settling.
  co_await Seconds(1.1f);
  gui.ShowOverView(true);
}

void CameraController::SwitchToZoomView(const Vector3& at) {
  if (!currentlySwitching_) StartRoutine(GoToZoomView(at));
}
void CameraController::SwtichToOverView() {
  if (!currentlySwitching_) StartRoutine(GoToOverView());
}
void CameraController::SwitchToHomeFromOverview() {
  if (!currentlySwitching_) StartRoutine(GoHome());
}

static Ref<AnimalGameObject> NearestAnimal(const Vector3& at) {
  const std::vector<AnimalGameObject*> near = AnimalController::GetAnimalsInArea(OnMap(at), 12);
  auto away = [&at](const AnimalGameObject* animal) { return MapDistance(animal->Owner().Position(), at); };
  const auto nearest = std::ranges::min_element(near, {}, away);
  // For an empty list min_element returns the end, which becomes null; GoToZoomView then goes to
  // the given point itself.
  return nearest == near.end() ? nullptr : *nearest;
}

// Whoever is there may have gone on a little by then.
Routine CameraController::GoToZoomView(Vector3 at) {
  currentlySwitching_ = true;
  const Ref<AnimalGameObject> animal = NearestAnimal(at);
  ToolController::Instance()->Disable();
  GuiController::Instance()->ShowOverView(false);
  OverViewCameraController::Instance()->Dive(at);
  co_await Seconds(0.5f);
  m_Cover->FadeAlpha(1, 0.2f);
  // The cover needs 0.2 s to close, so after 0.35 s the jump between the cameras is hidden. It
  // comes about 0.85 s into the dive of 1 s.
  co_await Seconds(0.35f);
  SetMainCamera(m_ZoomviewCamera);
  NatureController::Instance()->SetViewMode(NatureViewMode::ZoomView);
  ZoomViewCameraController& zoomview = *ZoomViewCameraController::Instance();
  zoomview.ResetAt(animal ? animal->Owner().Position() : at);
  // TargetAnimal measures from the camera's position, which ResetAt has just set, and ResetAt also
  // drops any followed animal, so this has to come second.
  if (animal) zoomview.TargetAnimal(*animal);
  GuiController::Instance()->ShowZoomView(true);
  m_Cover->FadeAlpha(0, 0.5f);
  co_await Seconds(0.5f);
  currentlySwitching_ = false;
}

Routine CameraController::GoToOverView() {
  currentlySwitching_ = true;
  ToolController::Instance()->Disable();
  GuiController::Instance()->ShowZoomView(false);
  ZoomViewCameraController::Instance()->Rise();
  co_await Seconds(0.4f);
  m_Cover->FadeAlpha(1, 0.2f);
  co_await Seconds(0.35f);
  SetMainCamera(m_OverviewCamera);
  NatureController::Instance()->SetViewMode(NatureViewMode::OverView);
  OverViewCameraController::Instance()->Reset();
  m_Cover->FadeAlpha(0, 0.5f);
  co_await Seconds(0.3f);
  GuiController::Instance()->ShowOverView(true);
  currentlySwitching_ = false;
}

Routine CameraController::GoHome() {
  // Stays set to the end, because this way leads out of the module and no other switch may start
  // during it.
  currentlySwitching_ = true;
  ToolController::Instance()->Disable();
  GuiController::Instance()->ShowOverView(false);
  OverViewCameraController::Instance()->GotoHome();
  co_await Seconds(1.2f);
  Toolkit::Visit::GoHome();
}

void CameraController::BlockInput() {
  Toolkit::RoradeVoriz& touches = *Toolkit::RoradeVoriz::Instance();
  touches.Deactivate();
  CallAfter(1, [] { Toolkit::RoradeVoriz::Instance()->Reactivate(); });
}

}  // namespace Wildmere
