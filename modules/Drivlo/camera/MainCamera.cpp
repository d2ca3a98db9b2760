#include "modules/Drivlo/camera/MainCamera.h"

#include "engine/core/Time.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "engine/render/Camera.h"
#include "modules/Drivlo/system/GameSettings.h"

using namespace engine;

namespace Drivlo {

static constexpr QVCameraSettings kNormal{26.65f, 0.09f, 2.82f, 0.5f, 37.62f, {0, 23, -29.23f}, 32};
static constexpr QVCameraSettings kEditor{40, 0.1f, 2.82f, 0.45f, 83, {0, 63, 0}, 32};
static constexpr float kDriveSmoothing = 8, kEditSmoothing = 10;

void QVMainCamera::Fields(FieldVisitor& f) {
  f("m_LeftEdgeMarker", leftEdgeMarker), f("m_RightEdgeMarker", rightEdgeMarker), f("m_MinimumZoomLevel", minimumZoomLevel);
  f("m_InsetX", insetX), f("m_InsetTop", insetTop), f("m_InsetBottom", insetBottom);
}

void QVMainCamera::OnStart() { SwitchToDrivingCamera(); }

void QVMainCamera::EnterEditMode() {
  isEditing_ = true;
  currentCameraSettings = &kEditor;
  smoothing = kEditSmoothing;
  pinchLevel = 0.7f;
}
void QVMainCamera::SwitchToDrivingCamera() {
  isEditing_ = false;
  currentCameraSettings = &kNormal;
  smoothing = kDriveSmoothing;
  panOffset = {};
}

void QVMainCamera::AddToPanOffset(const Vector3& way) {
  Vector3 car = QVGameSettings::ActiveCar()->Position();
  panOffset = Clamped(car + panOffset + way) - car;
}
void QVMainCamera::Pinch(float pixels) { pinchLevel = Clamp(pinchLevel - pixels * 0.002f, 0.5f, 1.0f); }

// --- Every frame

// It keeps up with a fast car, and comes slowly to a slow one.
void QVMainCamera::UpdateEasing() {
  float all = Time::DeltaTime() * smoothing;
  bool isFast = QVGameSettings::CarBody()->Velocity().Length() > 5;
  t = isEditing_ ? all : isFast ? std::min(t + 0.01f * all, all) : std::max(0.15f * all, t - 0.05f * all);
}

Vector3 QVMainCamera::Clamped(Vector3 place) const {
  if (!leftEdgeMarker || !rightEdgeMarker) return place;
  Vector3 topLeft = leftEdgeMarker->Position(), bottomRight = rightEdgeMarker->Position();
  float aspect = Get<Camera>()->Aspect(), scale = isEditing_ ? pinchLevel : 1;
  float x = (isEditing_ ? 19.4f : insetX) * aspect * scale;
  float top = isEditing_ ? 19.4f * scale : insetTop, bottom = isEditing_ ? 19.4f * scale : insetBottom;
  return {Clamp(place.x, topLeft.x + x, bottomRight.x - x), place.y, Clamp(place.z, bottomRight.z + bottom, topLeft.z - top)};
}

Vector3 QVMainCamera::Target() const {
  const QVCameraSettings& s = *currentCameraSettings;
  Vector3 car = QVGameSettings::ActiveCar()->Position(), velocity = QVGameSettings::CarBody()->Velocity();
  velocity.y = 0;
  if (isEditing_) velocity = {};
  float zoom = std::max(minimumZoomLevel, std::min(velocity.Length() * s.velocityZoomMultiplier, s.maximumZoomLevel));
  if (isEditing_) zoom = 1;
  Vector3 lead = velocity * s.velocityShiftOffsetMultiplier;
  if (lead.Length() > s.maximumVelocityShiftMagnitude) lead = lead.Normalized() * s.maximumVelocityShiftMagnitude;
  Vector3 place = car + s.offset * zoom + lead + panOffset;
  place.y = ((useCarY ? car.y : 0) + s.offset.y * zoom) * (isEditing_ ? pinchLevel : 1);
  return Clamped(place);
}

void QVMainCamera::OnLateFrame() {
  if (!QVGameSettings::ActiveCar()) return;
  UpdateEasing();
  float share = std::exchange(firstFrame, false) ? 1 : t;
  Ref<Camera> camera = Get<Camera>();
  Owner().SetPosition(Lerp(Owner().Position(), Target(), share));
  Owner().SetRotation(Lerp(Owner().Rotation(), Quaternion::Euler(currentCameraSettings->pitch, 0, 0), share));
  camera->fieldOfView = Lerp(camera->fieldOfView, currentCameraSettings->fieldOfView, share);
}

}  // namespace Drivlo
