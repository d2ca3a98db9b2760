/*
 * Shows a viewfinder button while the tool is selected and takes a photo when it is pressed.
 * OnFrame locks the tool, switches touch handling off and starts Capture, which covers the screen,
 * picks a target, takes the shot and brings touch back at its end. The lock stays on after that
 * until AllowNextShot or a new selection lifts it.
 */
#include "modules/Wildmere/tools/CameraTool.h"

#include "engine/physics3d/Physics3D.h"
#include "modules/Wildmere/animals/AnimalGameObject.h"
#include "modules/Wildmere/animals/Bones.h"
#include "modules/Wildmere/cameras/CameraController.h"
#include "modules/Wildmere/cameras/ScreenShotCameraController.h"
#include "modules/Wildmere/cameras/ZoomViewCameraController.h"
#include "modules/Wildmere/gui/Button.h"
#include "modules/Wildmere/gui/GuiController.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/sounds/AudioHub.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;

namespace Wildmere {

void CameraTool::Fields(FieldVisitor& f) { f("Indicator", Indicator), f("AnimalMask", AnimalMask); }

void CameraTool::ShowIndicator(bool show) {
  // Unselected may come before the first selection, when there is no indicator yet.
  if (!cameraIndicator_) return;
  cameraIndicator_->Owner().SetActive(show);
  show ? cameraIndicator_->Enable() : cameraIndicator_->Disable();
}

void CameraTool::Selected(bool selectedByUser) {
  // Made on first use below the GUI, then kept and merely shown or hidden.
  if (!cameraIndicator_)
    cameraIndicator_ = Instantiate(Indicator.Get(), &GuiController::Instance()->Owner())->GetBelow<Button>();
  ShowIndicator(true);
  lockFlag_ = false;
  if (selectedByUser) AudioHub::Play("SelectCamera");
}
void CameraTool::Unselected() { ShowIndicator(false); }

void CameraTool::OnFrame() {
  if (lockFlag_ || !cameraIndicator_ || !cameraIndicator_->OnPressRelease()) return;
  lockFlag_ = true;
  Toolkit::RoradeVoriz::Instance()->Deactivate();
  StartRoutine(Capture());
  AudioHub::Play("TakePhoto");
}

Routine CameraTool::Capture() {
  CameraFade& fade = CameraController::Instance()->Fade();
  fade.ShowFade();
  // Two frames for the fade to appear before the target is sought and the photo taken.
  co_await EndOfFrame();
  co_await EndOfFrame();
  const Ref<SceneObject> target = FindTarget();
  GuiController::Instance()->EnablePhotoPreview();
  ScreenShotCameraController::Instance()->TakeScreenShot(target);
  for (int i = 0; i < 4; ++i) co_await EndOfFrame();
  fade.StartFadeOut(0.5f);
  co_await Seconds(0.5f);
  // The view may have changed during the waits; outside the zoom view no preview is shown.
  if (NatureController::Instance()->ViewMode == NatureViewMode::ZoomView)
    GuiController::Instance()->ShowPhotoPreview();
  Toolkit::RoradeVoriz::Instance()->Reactivate();
}

// Whom the camera follows, else the nearest animal ahead of it: its head, if it has one.
Ref<SceneObject> CameraTool::FindTarget() const {
  constexpr float kReach = 20, kWidth = 4, kCosine = 0.78f;
  if (const Ref<SceneObject>& followed = ZoomViewCameraController::Instance()->GetTarget()) return followed;
  const SceneObject& eye = CameraController::Instance()->ZoomviewCamera().GetTrans();
  // Room for 32 hits; further ones are not looked at.
  RaycastHit3D hits[32];
  const int count = Physics3D::SphereCast({eye.Position(), eye.Forward()}, kWidth, kReach, hits,
                                          {.layers = AnimalMask, .triggers = true});
  Ref<Collider3D> nearest;
  float least = 99999;
  for (int i = 0; i < count; ++i) {
    const Vector3 way = hits[i].collider->Owner().Position() - eye.Position();
    // Measured to the owner's position, within about 39 degrees of the view axis. An animal 10
    // ahead and 5 aside has a cosine of 0.89 and counts; one 4 ahead and 4 aside has 0.71 and does
    // not.
    if (Dot(way.Normalized(), eye.Forward()) < kCosine || way.Length() >= least) continue;
    least = way.Length();
    nearest = hits[i].collider;
  }
  // Capture passes this null on, so a photo is asked for even with nobody in view.
  if (!nearest) return nullptr;
  const Ref<AnimalGameObject> animal = nearest->GetAbove<AnimalGameObject>();
  if (animal && animal->ActiveBones && animal->ActiveBones->TopHeadBone)
    return animal->ActiveBones->TopHeadBone;
  return &nearest->Owner();
}

}  // namespace Wildmere
