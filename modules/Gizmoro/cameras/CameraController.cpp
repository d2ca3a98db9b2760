/*
 * Moves the viewer's camera in two stages. MoveToTargetPosition glides after an object, and
 * CameraController circles that gliding point, so a change of object becomes a soft pan. Orbit and
 * Zoom change only the ideal angles and distance; OnLateFrame eases the real ones towards them and
 * Place writes the result. CameraOffsetCalculator reads the glider's isKindOfStill to learn when
 * its offset is worth keeping.
 */
#include "modules/Gizmoro/cameras/CameraController.h"

#include <algorithm>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Gizmoro {

// Covers a share of the remaining way each frame: at 60 frames a second 3/60, or 5 percent. The
// clamp makes a frame longer than a third of a second land on the target instead of beyond it.
// Without a target it counts as still.
void MoveToTargetPosition::OnLateFrame() {
  isKindOfStill = true;
  if (!target) return;
  Vector3 way = target->Position() - Owner().Position();
  Owner().SetPosition(Owner().Position() + way * Clamp01(3 * Time::DeltaTime()));
  isKindOfStill = (target->Position() - Owner().Position()).Length() <= 0.5f;
}

void CameraController::Fields(FieldVisitor& f) {
  f("target", target), f("initialDistance", initialDistance), f("minDistance", minDistance),
      f("maxDistance", maxDistance);
  f("yawSensitivity", yawSensitivity), f("pitchSensitivity", pitchSensitivity), f("minYaw", minYaw),
      f("maxYaw", maxYaw);
  f("clampYawAngle", clampYawAngle), f("minPitch", minPitch), f("maxPitch", maxPitch),
      f("clampPitchAngle", clampPitchAngle);
  f("allowPinchZoom", allowPinchZoom), f("smoothMotion", smoothMotion);
  f("pinchZoomSensitivity", pinchZoomSensitivity), f("smoothZoomSpeed", smoothZoomSpeed),
      f("smoothOrbitSpeed", smoothOrbitSpeed);
}

float CameraController::Yaw(float wanted) const {
  return clampYawAngle ? std::clamp(wanted, minYaw, maxYaw) : wanted;
}
float CameraController::Pitch(float wanted) const {
  return clampPitchAngle ? std::clamp(wanted, minPitch, maxPitch) : wanted;
}

void CameraController::OnStart() { BeginHere(); }
// Angles above 180 become negative before the limits apply: 350 turns into -10, which the default
// limits raise to 7. Unclamped, 350 would end at 80.
void CameraController::BeginHere() {
  Vector3 angles = Owner().EulerAngles();
  pitch_ = idealPitch_ = Pitch(angles.x > 180 ? angles.x - 360 : angles.x);
  yaw_ = idealYaw_ = angles.y;
  distance_ = initialDistance;
  idealDistance_ = std::clamp(initialDistance, minDistance, maxDistance);
  Place();
}

// With the default sensitivity, 100 pixels turn by 100 * 12 * 0.02 = 24 degrees.
void CameraController::Orbit(Vector2 pixels) {
  idealYaw_ = Yaw(idealYaw_ + pixels.x * yawSensitivity * 0.02f);
  idealPitch_ = Pitch(idealPitch_ - pixels.y * pitchSensitivity * 0.02f);
}
void CameraController::Zoom(float pixels) {
  if (allowPinchZoom)
    idealDistance_ = std::clamp(idealDistance_ - pinchZoomSensitivity * pixels, minDistance, maxDistance);
}

void CameraController::OnLateFrame() {
  // Without smooth motion the share is 1, so the ideal values are reached in the same frame.
  float zoom = smoothMotion ? Clamp01(smoothZoomSpeed * Time::DeltaTime()) : 1,
        orbit = smoothMotion ? Clamp01(smoothOrbitSpeed * Time::DeltaTime()) : 1;
  distance_ += (idealDistance_ - distance_) * zoom;
  yaw_ += (idealYaw_ - yaw_) * orbit;
  pitch_ += (idealPitch_ - pitch_) * orbit;
  Place();
}

void CameraController::Place() {
  if (!target) return;
  // The rotation must be set first, since Forward() below is read from it. The point looked at
  // lies at half of the target's height plus 1: height 4 gives 3.
  Owner().SetEulerAngles({pitch_, yaw_, 0});
  Owner().SetPosition(GetHeightOffsettedPosition(target->Owner().Position()) - Owner().Forward() * distance_);
}

// While the glider is still under way the last offset stays, so a passing one is never stored.
void CameraOffsetCalculator::OnFrame() {
  if (cameraTarget && cameraTarget->target && cameraTarget->isKindOfStill)
    lastFoundOffset_ = Owner().Position() - cameraTarget->target->Position();
}

}  // namespace Gizmoro
