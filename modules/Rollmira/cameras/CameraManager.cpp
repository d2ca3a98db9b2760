/*
 * Zooms by moving the parent of the main camera, and tells which camera draws a layer. OnCreate
 * records that parent's rest pose, ZoomTo and ZoomFrom set the two ends and the curve, and Tick
 * follows the curve to its end. animationTime_ is both clock and switch: below 0 nothing moves.
 */
#include "modules/Rollmira/cameras/CameraManager.h"

#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;

namespace Rollmira {

void CameraManager::Fields(FieldVisitor& f) {
  f("mainCamera", mainCamera), f("trayCamera", trayCamera), f("trayBackgroundCamera", trayBackgroundCamera);
}

void CameraManager::OnCreate() {
  if (!mainCamera) mainCamera = Camera::Main();
  // The camera must hang below another object, since that parent is what the zoom moves.
  zoomPivot_ = mainCamera->Owner().Parent();
  restPosition_ = zoomPivot_->LocalPosition();
  restRotation_ = zoomPivot_->LocalRotation();
}

void CameraManager::ResetCameraPosition() {
  zoomPivot_->SetLocalPosition(restPosition_);
  zoomPivot_->SetLocalRotation(restRotation_);
}

// The pivot is placed in its parent's space, so a way in the world has to be converted first.
// Without a parent the two are the same.
Vector3 CameraManager::Local(const Vector3& offset) const {
  const SceneObject* above = zoomPivot_->Parent();
  return above ? above->InverseTransformVector(offset) : offset;
}

// Leaves the camera at the offset when the curve ends at 1; the next zoom or ResetCameraPosition
// brings it back.
void CameraManager::ZoomTo(const Vector3& offset, bool zoomIn, bool resetAnimationTime) {
  ResetCameraPosition();
  AnimateZoom(restPosition_, restPosition_ + Local(offset), zoomIn, resetAnimationTime);
}

void CameraManager::ZoomFrom(const Vector3& offset, bool zoomIn, bool resetAnimationTime) {
  ResetCameraPosition();
  AnimateZoom(restPosition_ + Local(offset), restPosition_, zoomIn, resetAnimationTime);
}

void CameraManager::AnimateZoom(const Vector3& start, const Vector3& end, bool zoomIn,
                                bool resetAnimationTime) {
  // Without the reset a running zoom keeps its time and continues between the new ends. If none
  // runs, the time stays at -1 and Tick starts nothing.
  if (resetAnimationTime) animationTime_ = 0;
  start_ = start;
  end_ = end;
  animationCurve_ = &(*Curves().camera)[zoomIn ? "zoomInCurve" : "zoomOutCurve"];
}

void CameraManager::Tick() {
  if (animationTime_ < 0) return;
  animationTime_ += Game::clampedDeltaTime;
  // The curve's value isn't clamped here, so one that rises above 1 carries the camera past end_
  // for a while.
  zoomPivot_->SetLocalPosition(start_ + (end_ - start_) * animationCurve_->x(animationTime_));
  if (animationTime_ >= animationCurve_->Duration()) animationTime_ = -1;
}

// The photo camera has first call, then the main camera, and the tray manager answers for the
// rest. Layer 3 gives the mask 8, and layers must lie between 0 and 31.
const Camera& CameraManager::GetCamera(int layer) const {
  uint32_t mask = 1u << layer;
  if (currentPhotoCamera_ && currentPhotoCamera_->cullingMask & mask) return *currentPhotoCamera_;
  if (mainCamera->cullingMask & mask) return *mainCamera;
  return TheGame().trayManager->GetTrayCamera(layer);
}

}  // namespace Rollmira
