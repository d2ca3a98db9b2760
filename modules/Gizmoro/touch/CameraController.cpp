/*
 * Moves the camera around a target. Orbit and Zoom change only the ideal yaw, pitch and distance;
 * OnLateFrame eases the real ones towards them and Place turns these into a pose.
 * MoveToTargetPosition glides after its own target and reports when it has nearly arrived, which
 * CameraOffsetCalculator waits for before it measures its offset.
 */
#include "modules/Gizmoro/touch/CameraController.h"

#include <algorithm>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Gizmoro {

void MoveToTargetPosition::OnLateFrame() {
  // Without a target there is nothing to wait for, so it counts as still.
  isKindOfStill = true;
  if (!target) return;
  Vector3 way = target->Position() - Owner().Position();
  // Covers a share of the remaining way, 6% in a frame of 0.02 s; the clamp prevents overshooting
  // after a long frame.
  Owner().SetPosition(Owner().Position() + way * Clamp01(3 * Time::DeltaTime()));
  isKindOfStill = (target->Position() - Owner().Position()).Length() <= 0.5f;
}

void CameraController::Fields(FieldVisitor& f) {
  f("target", target), f("initialDistance", initialDistance), f("minDistance", minDistance),
      f("maxDistance", maxDistance);
  f("yawSensitivity", yawSensitivity), f("pitchSensitivity", pitchSensitivity), f("minYaw", minYaw),
      f("maxYaw", maxYaw);
  f("clampYawAngle", clampYawAngle), f("minPitch", minPitch), f("maxPitch", maxPitch);
  f("pinchZoomSensitivity", pinchZoomSensitivity), f("smoothZoomSpeed", smoothZoomSpeed),
      f("smoothOrbitSpeed", smoothOrbitSpeed);
}

void CameraController::OnStart() { BeginHere(); }
void CameraController::BeginHere() {
  Vector3 angles = Owner().EulerAngles();
  // Euler angles can come as 0 to 360, while the limits may be negative: 350 becomes -10 before it
  // is clamped.
  pitch_ = idealPitch_ = std::clamp(angles.x > 180 ? angles.x - 360 : angles.x, minPitch, maxPitch);
  yaw_ = idealYaw_ = angles.y;
  // The real distance starts unclamped; if it lies outside the limits, it eases into them.
  distance_ = initialDistance;
  idealDistance_ = std::clamp(initialDistance, minDistance, maxDistance);
  Place();
}

void CameraController::Orbit(Vector2 pixels) {
  // At a sensitivity of 1, a drag of 100 pixels turns the view by 2 degrees.
  idealYaw_ += pixels.x * yawSensitivity * 0.02f;
  if (clampYawAngle) idealYaw_ = std::clamp(idealYaw_, minYaw, maxYaw);
  idealPitch_ = std::clamp(idealPitch_ - pixels.y * pitchSensitivity * 0.02f, minPitch, maxPitch);
}
void CameraController::Zoom(float pixels) {
  // With a positive sensitivity, fingers that spread bring the camera closer.
  idealDistance_ = std::clamp(idealDistance_ - pinchZoomSensitivity * pixels, minDistance, maxDistance);
}

void CameraController::OnLateFrame() {
  float zoom = Clamp01(smoothZoomSpeed * Time::DeltaTime()),
        orbit = Clamp01(smoothOrbitSpeed * Time::DeltaTime());
  distance_ += (idealDistance_ - distance_) * zoom;
  yaw_ += (idealYaw_ - yaw_) * orbit;
  pitch_ += (idealPitch_ - pitch_) * orbit;
  Place();
}

void CameraController::Place() {
  if (!target) return;
  // The rotation must come first, because Forward() below depends on it. The target's own movement
  // is followed without easing.
  Owner().SetEulerAngles({pitch_, yaw_, 0});
  Owner().SetPosition(GetHeightOffsettedPosition(target->Owner().Position()) - Owner().Forward() * distance_);
}

void CameraOffsetCalculator::OnFrame() {
  // While the follower is still catching up, the last offset found is kept.
  if (cameraTarget && cameraTarget->target && cameraTarget->isKindOfStill)
    lastFoundOffset = Owner().Position() - cameraTarget->target->Position();
}

}  // namespace Gizmoro
