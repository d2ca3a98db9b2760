/*
 * Slides a station's camera along z between its rest place and an offset from it, timed by a
 * curve; Setup must have stored the rest place before either zoom.
 */
#include "modules/Greenvat/cameras/WorkStationCameraController.h"

#include "engine/core/Time.h"

using namespace engine;

namespace Greenvat {

void WorkStationCameraController::Fields(FieldVisitor& f) {
  f("camera", camera), f("zoomInOffset", zoomInOffset), f("zoomOutOffset", zoomOutOffset),
      f("zoomDuration", zoomDuration), f("CameraZoomCurve", CameraZoomCurve);
}

void WorkStationCameraController::Setup() { rest_ = camera->Owner().Position(); }

void WorkStationCameraController::Zoom(float from, float to) {
  startZ_ = from;
  targetZ_ = to;
  zoomTime_ = 0;
  isZooming_ = true;
  // Applied at once, so that ZoomIn doesn't show the old place until the next Tick.
  Tick();
}
void WorkStationCameraController::ZoomIn() { Zoom(rest_.z - zoomInOffset, rest_.z); }
// Starts from the present depth, so leaving during a zoom in causes no jump.
void WorkStationCameraController::ZoomOut() { Zoom(camera->Owner().Position().z, rest_.z - zoomOutOffset); }

void WorkStationCameraController::Tick() {
  if (!isZooming_) return;
  zoomTime_ += Time::DeltaTime();
  const float share = Clamp01(zoomTime_ / zoomDuration);
  Vector3 place = camera->Owner().Position();
  place.z = LerpUnclamped(startZ_, targetZ_, CameraZoomCurve(share));
  camera->Owner().SetPosition(place);
  isZooming_ = share < 1;
}

}  // namespace Greenvat
