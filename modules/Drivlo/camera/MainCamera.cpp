/*
 * Places the camera in the late part of a frame, after giving back the renderers hidden the last
 * time. FollowFromAbove goes a share t of the way to Target, while Chase blends from the pose held
 * at the switch into one behind the car. EnterEditMode and SwitchToDrivingCamera choose the
 * settings, smoothing and view that the following frames use. Without an active car, OnLateFrame
 * stops once the renderers are back.
 */
#include "modules/Drivlo/camera/MainCamera.h"

#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "modules/Drivlo/car/CarSound.h"
#include "modules/Drivlo/editor/Draggable.h"
#include "modules/Drivlo/system/GameSettings.h"

using namespace engine;

namespace Drivlo {

static constexpr QVCameraSettings kNormal{26.65f, 0.09f, 2.82f, 0.5f, 37.62f, {0, 23, -29.23f}, 32};
static constexpr QVCameraSettings kFollow{61.65f, 0.1f, 4, 0, 24.81f, {0, 10.26f, -11.9f}, 32};
static constexpr QVCameraSettings kEditor{40, 0.1f, 2.82f, 0.45f, 83, {0, 63, 0}, 32};
static constexpr float kDriveSmoothing = 8, kEditSmoothing = 10;

void QVMainCamera::Fields(FieldVisitor& f) {
  f("m_LeftEdgeMarker", leftEdgeMarker), f("m_RightEdgeMarker", rightEdgeMarker),
      f("m_MinimumZoomLevel", minimumZoomLevel);
  f("m_InsetX", insetX), f("m_InsetTop", insetTop), f("m_InsetBottom", insetBottom);
}

void QVMainCamera::OnStart() {
  SwitchToDrivingCamera(1);
  // The switch has just set this to 0; 1 means that no blend is pending.
  switched_ = 1;
}

void QVMainCamera::EnterEditMode() {
  isEditing_ = true;
  currentCameraSettings = &kEditor;
  smoothing = kEditSmoothing;
  pinchLevel = 0.7f;
}
void QVMainCamera::SwitchToDrivingCamera(int which) {
  isEditing_ = false;
  chosenPOV = which;
  // Any number other than 2 gives the view from above.
  currentCameraSettings = which == 2 ? &kFollow : &kNormal;
  oldCameraDirection =
      QVGameSettings::ActiveCar() ? QVGameSettings::ActiveCar()->Forward() : Vector3(0, 0, 1);
  switched_ = 0;
  // Chase blends from this fixed pose, not from the pose of the last frame, so the change of view
  // takes the same time at any frame rate.
  switchedAt_ = Owner().Position();
  switchedFrom_ = Owner().Rotation();
  smoothing = kDriveSmoothing;
  panOffset = {};
}

// Keeps the offset that is left after clamping, so pulling on past the edge doesn't pile up
// distance that would have to be pulled back first. Needs an active car.
void QVMainCamera::AddToPanOffset(const Vector3& way) {
  Vector3 car = QVGameSettings::ActiveCar()->Position();
  panOffset = Clamped(car + panOffset + way) - car;
}
// Spreading by 100 pixels lowers the level by 0.2, from 0.7 to 0.5, where it stops.
void QVMainCamera::Pinch(float pixels) { pinchLevel = Clamp(pinchLevel - pixels * 0.002f, 0.5f, 1.0f); }

// --- Every frame

// It keeps up with a fast car, and comes slowly to a slow one.
void QVMainCamera::UpdateEasing() {
  // At 60 frames a second and a smoothing of 8, all is about 0.133. A fast car raises t by a
  // hundredth of that per frame, a slow one lowers it by a twentieth, but not below 0.15 of it: 85
  // frames up, 17 down.
  float all = Time::DeltaTime() * smoothing;
  bool isFast = QVGameSettings::CarBody()->Velocity().Length() > 5;
  t = isEditing_ ? all : isFast ? std::min(t + 0.01f * all, all) : std::max(0.15f * all, t - 0.05f * all);
}

Vector3 QVMainCamera::Clamped(Vector3 place) const {
  // Without both markers the place isn't limited at all.
  if (!leftEdgeMarker || !rightEdgeMarker) return place;
  Vector3 topLeft = leftEdgeMarker->Position(), bottomRight = rightEdgeMarker->Position();
  float aspect = Get<Camera>()->Aspect(), scale = isEditing_ ? pinchLevel : 1;
  // The inset grows with the width of the view: in the editor, an aspect of 1.5 and a pinchLevel
  // of 0.7 give 19.4 * 1.5 * 0.7 = 20.37.
  float x = (isEditing_ ? 19.4f : insetX) * aspect * scale;
  float top = isEditing_ ? 19.4f * scale : insetTop, bottom = isEditing_ ? 19.4f * scale : insetBottom;
  return {Clamp(place.x, topLeft.x + x, bottomRight.x - x), place.y,
          Clamp(place.z, bottomRight.z + bottom, topLeft.z - top)};
}

Vector3 QVMainCamera::Target() const {
  const QVCameraSettings& s = *currentCameraSettings;
  Vector3 car = QVGameSettings::ActiveCar()->Position(), velocity = QVGameSettings::CarBody()->Velocity();
  // Falling or jumping neither zooms nor shifts the view.
  velocity.y = 0;
  if (isEditing_) velocity = {};
  // With kNormal, a speed of 20 gives a zoom of 1.8, as long as minimumZoomLevel is lower, and so
  // a height of 41.4 over the car and a lead of 10. The zoom stops growing at a speed of about 31.
  float zoom =
      std::max(minimumZoomLevel, std::min(velocity.Length() * s.velocityZoomMultiplier, s.maximumZoomLevel));
  if (isEditing_) zoom = 1;
  Vector3 lead = velocity * s.velocityShiftOffsetMultiplier;
  if (lead.Length() > s.maximumVelocityShiftMagnitude)
    lead = lead.Normalized() * s.maximumVelocityShiftMagnitude;
  Vector3 place = car + s.offset * zoom + lead + panOffset;
  // Set anew because only the height follows the pinch: 63 becomes 44.1 at 0.7 with the car at
  // height 0.
  place.y = ((useCarY ? car.y : 0) + s.offset.y * zoom) * (isEditing_ ? pinchLevel : 1);
  return Clamped(place);
}

void QVMainCamera::FollowFromAbove() {
  // The first time it jumps to its place instead of gliding there from wherever the scene had put
  // it.
  float share = std::exchange(firstFrame, false) ? 1 : t;
  Owner().SetPosition(Lerp(Owner().Position(), Target(), share));
  Owner().SetRotation(Lerp(Owner().Rotation(), Quaternion::Euler(currentCameraSettings->pitch, 0, 0), share));
  Ref<Camera> camera = Get<Camera>();
  camera->fieldOfView = Lerp(camera->fieldOfView, currentCameraSettings->fieldOfView, share);
}

// It looks the way that the car moves rather than the way it points; backwards it keeps looking ahead.
void QVMainCamera::Chase() {
  constexpr float kSwitchSeconds = 0.7f;
  const QVCameraSettings& s = *currentCameraSettings;
  SceneObject& car = *QVGameSettings::ActiveCar();
  Vector3 velocity = QVGameSettings::CarBody()->Velocity(), heading = car.Forward();
  velocity.y = 0;
  bool reverses = Dot(velocity, heading) < -0.5f;
  if (!reverses && velocity.Length() > 0.01f)
    heading = Lerp(heading, velocity.Normalized(), velocity.Length() / 42);
  bool isInReverse = car.Get<CarSound>()->currentGear < 0;  // then it has to turn round sooner
  oldCameraDirection = Lerp(oldCameraDirection, heading, (isInReverse ? 6 : 3) * Time::DeltaTime());
  // Flattened and brought back to length 1, so that a slope doesn't bring the camera nearer to the
  // car.
  Vector3 ahead = Vector3(oldCameraDirection.x, 0, oldCameraDirection.z).Normalized();
  Vector3 place = car.Position() + ahead * s.offset.z + Vector3(0, s.offset.y, 0);
  Quaternion turn = Quaternion::Euler(s.pitch, std::atan2(ahead.x, ahead.z) * kRadToDeg, 0);
  switched_ = std::min(switched_ + Time::DeltaTime() / kSwitchSeconds, 1.0f);
  float share = SmoothStep(0, 1, switched_);
  Owner().SetPosition(Lerp(switchedAt_, place, share));
  Owner().SetRotation(Slerp(switchedFrom_, turn, share));
  Ref<Camera> camera = Get<Camera>();
  camera->fieldOfView = Lerp(camera->fieldOfView, s.fieldOfView, share);
  // Not during the blend, while the camera is still on its way.
  if (switched_ >= 1) HideWhatBlocks();
}

// For this frame only.
void QVMainCamera::HideWhatBlocks() {
  Vector3 car = QVGameSettings::ActiveCar()->Position() + Vector3(0, 2, 0), way = car - Owner().Position();
  RaycastHit3D hits[16];
  // A ball of radius 1.2 is sent toward a point 2 above the car's position; at most 16 hits are
  // looked at.
  int count = Physics3D::SphereCast({Owner().Position(), way.Normalized()}, 1.2f, way.Length(), hits,
                                    {kDefaultQueryLayers, false});
  for (int i = 0; i < count; ++i) {
    Ref<QVDraggable> object = hits[i].collider->Owner().GetAbove<QVDraggable>();
    // Things without a QVDraggable above them stay, and so does what is hit within 3 of that
    // point.
    if (!object || Distance(hits[i].point, car) < 3) continue;
    for (const Ref<MeshRenderer>& part : object->GetAllBelow<MeshRenderer>()) {
      part->SetEnabled(false);
      invisibles.push_back(part);
    }
  }
}

void QVMainCamera::OnLateFrame() {
  // Before the check for a car, so that nothing stays hidden when the car is gone.
  for (const Ref<MeshRenderer>& part : std::exchange(invisibles, {}))
    if (part) part->SetEnabled(true);
  if (!QVGameSettings::ActiveCar()) return;
  UpdateEasing();
  if (!isEditing_ && chosenPOV == 2)
    Chase();
  else
    FollowFromAbove();
}

}  // namespace Drivlo
