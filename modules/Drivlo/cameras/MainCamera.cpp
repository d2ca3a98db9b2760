/*
 * Moves the camera after the car, limits it to the world and fits its planes and field of view.
 * OnLateFrame leads through it: the easing t_ comes first, then FollowFromAbove or Chase sets the
 * pose, then ClearView fades what is in the way, and the field of view comes last. The limits in
 * minPositionX_ and its neighbours are stored, not worked out per use, so they have to be
 * calculated again whenever the mode or the pinch changes. QVEditor::isEditing decides the mode
 * throughout.
 */
#include "modules/Drivlo/cameras/MainCamera.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "modules/Drivlo/car/CarSound.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/game/Constants.h"
#include "modules/Drivlo/game/GameSettings.h"
#include "modules/Drivlo/game/Utilities.h"

using namespace engine;

namespace Drivlo {

// The length of the rays, and also the distance taken when they hit nothing.
static constexpr float kFar = 1000;

void QVMainCamera::Fields(FieldVisitor& f) {
  f("m_LefttEdgeMarker", lefttEdgeMarker), f("m_RightEdgeMarker", rightEdgeMarker),
      f("m_MinimumZoomLevel", minimumZoomLevel), f("m_ChosenPOV", chosenPOV);
  f("m_MinLeftEdgeOffset", minLeftEdgeOffset), f("m_MinRightEdgeOffset", minRightEdgeOffset),
      f("m_MinBottomEdgeOffset", minBottomEdgeOffset), f("m_MinTopEdgeOffset", minTopEdgeOffset);
}

// The settings are filled in before currentCameraSettings_ points to one of them. Without an
// active car carSound_ stays empty, and Chase then never takes the car to be in reverse.
void QVMainCamera::OnStart() {
  if (Ref<SceneObject> car = QVGameSettings::ActiveCar()) carSound_ = car->Get<CarSound>();
  normalCameraSettings_ = {26.65f, 0.09f, 2.82f, 0.5f, Quaternion::Euler(37.62f, 0, 0), {0, 23, -29.23f}, 32};
  followCameraSettings_ = {61.65f, 0.1f, 4, 0, Quaternion::Euler(24.81f, 0, 0), {0, 10.26f, -11.9f}, 32};
  editorCameraSettings_ = {40, 0.1f, 2.82f, 0.45f, Quaternion::Euler(83, 0, 0), {0, 63, 0}, 32};
  currentCameraSettings_ = chosenPOV == 2 ? &followCameraSettings_ : &normalCameraSettings_;
  smoothing = driveCameraSmoothing_;
  if (follow) oldCameraDirection_ = follow->Forward();
  if (chosenPOV == 2) SeeAll();
  if (lefttEdgeMarker && rightEdgeMarker)
    CalculatePositionBounds();
  else
    Log::Warning("make sure both rightEdgeMarker and leftEdgeMarker are attached!");
  MakeGuiObjectCam();
}

// What a finger takes off the shelf is drawn over everything.
void QVMainCamera::MakeGuiObjectCam() {
  // A child of this camera, so it moves along with it.
  newGuiCam_ = SceneObject::Create("GUIObjectCam", &Owner())->Add<Camera>();
  newGuiCam_->CopyFrom(*Get<Camera>());
  newGuiCam_->cullingMask = QVConstants::Mask(QVConstants::Layers::GUISecondary);
  // Clears the depth only: the picture below stays, and nothing in it can cover the thing held.
  newGuiCam_->clearMode = ClearMode::kDepth;
  newGuiCam_->depth = 2;
}

// --- Which view

void QVMainCamera::CalculatePositionBounds() {
  if (!lefttEdgeMarker || !rightEdgeMarker) return;
  worldLeftEdge = lefttEdgeMarker->Position().x;
  worldTopEdge = lefttEdgeMarker->Position().z;
  worldRightEdge = rightEdgeMarker->Position().x;
  worldBottomEdge = rightEdgeMarker->Position().z;
  const float aspect = Get<Camera>()->Aspect();
  // Follows the flag, not currentCameraSettings_, so the flag has to be right before EnterEditMode
  // or SwitchToDrivingCamera is called.
  if (QVEditor::isEditing) {
    // The nearer the camera, the less it sees and the closer it may go to the edge: an offset of
    // 20, an aspect of 1.5 and a pinchLevel of 0.7 keep it 21 away.
    maxPositionX_ = worldRightEdge - minEditorRightEdgeOffset_ * aspect * pinchLevel;
    minPositionX_ = worldLeftEdge + minEditorLeftEdgeOffset_ * aspect * pinchLevel;
    maxPositionZ_ = worldTopEdge - pinchLevel * minEditorTopEdgeOffset_;
    minPositionZ_ = worldBottomEdge + pinchLevel * minEditorBottomEdgeOffset_;
  } else {
    maxPositionX_ = worldRightEdge - minRightEdgeOffset * aspect;
    minPositionX_ = worldLeftEdge + minLeftEdgeOffset * aspect;
    maxPositionZ_ = worldTopEdge - minTopEdgeOffset;
    minPositionZ_ = worldBottomEdge + minBottomEdgeOffset;
  }
}

void QVMainCamera::SwitchToEditCameraSettings() {
  currentCameraSettings_ = &editorCameraSettings_;
  pinchLevel = defaultEditorPinchLevel_;
}
void QVMainCamera::EnterEditMode() {
  // Kinematic, so that physics doesn't move the car while the world is edited.
  if (follow) follow->Get<Rigidbody3D>()->SetIsKinematic(true);
  SwitchToEditCameraSettings();
  smoothing = editTransitionSmoothing_;
  // Last, since the limits depend on the pinchLevel just set.
  CalculatePositionBounds();
}

// From behind the car, things stand right before it, and the sky far away.
void QVMainCamera::SeeAll() {
  Get<Camera>()->nearPlane = 0.3f;
  Get<Camera>()->farPlane = 600;
}

void QVMainCamera::SwitchToDrivingCamera(int which) {
  // Physics takes the car back only if it is active; an inactive one stays kinematic.
  if (follow) follow->Get<Rigidbody3D>()->SetIsKinematic(!follow->IsActive());
  chosenPOV = which;
  // Any other number leaves the current settings as they are.
  if (which == 1) currentCameraSettings_ = &normalCameraSettings_;
  if (which == 2) currentCameraSettings_ = &followCameraSettings_;
  if (which == 2) SeeAll();
  panOffset_ = {};
  smoothing = driveCameraSmoothing_;
  CalculatePositionBounds();
}

// The higher it is over a fast car, the farther back it has to go to see the world's lower edge.
Vector3 QVMainCamera::Clamped(Vector3 place, float zoom) const {
  // Together with minPositionZ_, this lets only zoom / maximumZoomLevel of the bottom offset
  // count. With -50 and a zoom of 1.41 out of 2.82, the camera may go 25 beyond the lower edge,
  // and at full zoom 50.
  const float back =
      QVEditor::isEditing ? 0 : minBottomEdgeOffset * (1 - zoom / normalCameraSettings_.maximumZoomLevel);
  return {Clamp(place.x, minPositionX_, maxPositionX_), place.y,
          Clamp(place.z, minPositionZ_ - back, maxPositionZ_)};
}

// Brings a car outside the world back to at least 4 inside its edges, then sets the camera at
// once, without easing. It reads the stored edges and limits, so CalculatePositionBounds must have
// run, and follow must be set.
void QVMainCamera::AdjustLoadedCar() {
  constexpr float kInset = 4;
  const Vector3 car = follow->Position();
  follow->SetPosition({Clamp(car.x, worldLeftEdge + kInset, worldRightEdge - kInset), car.y,
                       Clamp(car.z, worldBottomEdge + kInset, worldTopEdge - kInset)});
  Owner().SetPosition(
      Clamped(follow->Position() + currentCameraSettings_->offset * minimumZoomLevel, minimumZoomLevel));
  Owner().SetRotation(currentCameraSettings_->rotation);
}

void QVMainCamera::AddToPanOffset(const Vector3& diff) {
  const Vector3 car = follow->Position();
  // Only what the limits allow is kept, so a pull against the edge doesn't add up unseen.
  panOffset_ = Clamped(car + panOffset_ + diff, minimumZoomLevel) - car;
}

void QVMainCamera::CalculatePinchLevel() {
  if (QVEditor::isEditing) {
    // While deleting, the height is fixed and pinching has no effect.
    pinchLevel = QVEditor::deleteMode ? defaultEditorPinchLevel_
                                      : Clamp(pinchLevel + pinchDelta * pinchAdjustmentFactor_,
                                              minPinchLevel_, maxPinchLevel_);
    CalculatePositionBounds();
  }
  // Used up even outside the editor, or an old pinch would act on the next visit there.
  pinchDelta = 0;
}

// --- Every frame

void QVMainCamera::OnLateFrame() {
  // Before the check for a car, so that hidden parts return even if there is none to follow.
  clearView_.ShowInvisibles();
  if (!follow) return;
  UpdateEasing();
  if (QVEditor::isEditing || chosenPOV != 2)
    FollowFromAbove();
  else
    Chase();
  if (!QVEditor::isEditing) ClearView::OpenWindow(*follow);
  // In the view from above too, where nothing new is hidden, so that what was faded from behind
  // comes back.
  clearView_.Fade(Time::DeltaTime());
  FitFieldOfView();
}

Vector3 QVMainCamera::CarVelocity() const { return follow->Get<Rigidbody3D>()->Velocity(); }

// It keeps up with a fast car, and comes slowly to a slow one.
void QVMainCamera::UpdateEasing() {
  const float all = Time::DeltaTime() * smoothing;
  if (QVEditor::isEditing)
    t_ = all;
  else if (CarVelocity().Length() > 5)
    t_ = std::min(t_ + 0.01f * all, all);
  else
    t_ = std::max(0.15f * all, t_ - 0.05f * all);
}

Vector3 QVMainCamera::Target() const {
  const QVCameraSettings& s = *currentCameraSettings_;
  const Vector3 car = follow->Position();
  Vector3 velocity = QVEditor::isEditing ? Vector3() : CarVelocity();
  velocity.y = 0;
  const float zoom =
      std::max(minimumZoomLevel, std::min(velocity.Length() * s.velocityZoomMultiplier, s.maximumZoomLevel));
  Vector3 lead = velocity * s.velocityShiftOffsetMultiplier;
  if (lead.Length() > s.maximumVelocityShiftMagnitude)
    lead = lead.Normalized() * s.maximumVelocityShiftMagnitude;
  Vector3 place = car + s.offset * zoom + lead + panOffset_;
  const float height = ((useCarY_ ? car.y : 0) + zoom * s.offset.y) * (QVEditor::isEditing ? pinchLevel : 1);
  // Replaces the height summed up above, because the pinch scales the height but not the pan.
  place.y = height + lead.y + panOffset_.y;
  return Clamped(place, zoom);
}

void QVMainCamera::FollowFromAbove() {
  // Before Target, which is held within the limits that this renews.
  CalculatePinchLevel();
  // firstFrame_ is only read here; FitFieldOfView still needs it and clears it.
  const float share = firstFrame_ ? 1 : t_;
  Owner().SetPosition(Lerp(Owner().Position(), Target(), share));
  Owner().SetRotation(Lerp(Owner().Rotation(), currentCameraSettings_->rotation, share));
  // After the move, since the planes are measured with rays from the new place.
  if (lefttEdgeMarker && rightEdgeMarker) FitClippingPlanes();
}

// --- What it draws

float QVMainCamera::NearestVisibleGroundPointDistance() const {
  // The lower edge of the picture shows the ground closest to the camera.
  const RaycastHit3D hit = Physics3D::Raycast(Get<Camera>()->ViewportRay({0.5f, 0}), kFar,
                                              {QVConstants::Mask(QVConstants::Layers::Ground), true});
  return hit ? Distance(Owner().Position(), hit.point) : kFar;
}

void QVMainCamera::FitClippingPlanes() {
  Ref<Camera> camera = Get<Camera>();
  const Vector3 here = Owner().Position();
  const RaycastHit3D top = Physics3D::Raycast(camera->ViewportRay({0.5f, 1}), kFar,
                                              {QVConstants::Mask(QVConstants::Layers::Ground), true}),
                     wall = Physics3D::Raycast(camera->ViewportRay({0.5f, 0}), kFar,
                                               {QVConstants::Mask(QVConstants::Layers::TopWall), true});
  const float edge = lefttEdgeMarker->Position().z;
  // If the upper ray misses the ground, the world's top edge is taken instead, at the height where
  // the lower ray meets the top wall, or else at 0.
  const float z = top ? top.point.z : edge, y = !top && wall ? wall.point.y : 0;
  // Looking 160 ahead from a height of 120 gives 200 + 5 = 205. The near plane then starts from
  // 205 - 150 = 55, is at least 10 at first, and is drawn in to stay 10 before the car.
  camera->farPlane = std::hypot(z - here.z, here.y - y) + 5;
  const float ground = !top && wall ? kFar : NearestVisibleGroundPointDistance();
  float near = std::min(std::max(camera->farPlane - 150, 10.0f), Distance(here, follow->Position()) - 10);
  if (std::min(std::abs(here.x - worldLeftEdge), std::abs(here.x - worldRightEdge)) < 40)
    near = std::min(near, 80.0f);
  // It mustn't cut off the nearest ground, and stays at 0.3 or more.
  camera->nearPlane = std::max(std::min(near, ground), 0.3f);
}

void QVMainCamera::FitFieldOfView() {
  Ref<Camera> camera = Get<Camera>();
  // The last use of the flag in a frame: pose and field of view both jump the first time and glide
  // from then on.
  const float share = std::exchange(firstFrame_, false) ? 1 : t_;
  camera->fieldOfView = Lerp(camera->fieldOfView, currentCameraSettings_->fieldOfView, share);
  // Kept equal, so that a thing held is drawn at the same scale as the world.
  newGuiCam_->fieldOfView = camera->fieldOfView;
}

// --- From behind

// It looks the way that the car moves rather than the way it points; backwards it keeps looking ahead.
void QVMainCamera::Chase() {
  const QVCameraSettings& s = *currentCameraSettings_;
  Ref<Rigidbody3D> body = follow->Get<Rigidbody3D>();
  const float speed = CarVelocity().Length();
  const bool reverses = carSound_ && carSound_->currentGear == -1;
  if (reverses) t_ *= 2;
  Quaternion source = follow->Rotation();
  // A car that stands still has no direction of motion to turn to, so its own is used.
  if (!reverses && speed > 0.01f)
    source = Slerp(source, Quaternion::LookRotation(CarVelocity()),
                   std::max(speed / 42, body->AngularVelocity().Length() * 0.25f));
  const Vector3 heading = Lerp(oldCameraDirection_, source * Vector3(0, 0, 1), t_);
  const Vector3 ahead = heading.Normalized(), car = follow->Position();
  const float yaw = std::atan2(heading.x, heading.z) * kRadToDeg;
  Owner().SetRotation(Quaternion::Euler(s.rotation.EulerAngles().x, yaw, 0));
  // Only the direction is eased; the distance is fixed. offset.z is negative, which puts the
  // camera 11.9 behind the car, and the height of 10.26 doesn't follow the car's own.
  Owner().SetPosition({car.x + ahead.x * s.offset.z, s.offset.y, car.z + ahead.z * s.offset.z});
  oldCameraDirection_ = heading;
  // After the pose is set, since the rays start at the camera.
  clearView_.HideWhatBlocks(*Get<Camera>(), *follow);
}

void QVLookAtParicleEffect::OnFrame() {
  const Ref<SceneObject>& car = QVGameSettings::ActiveCar();
  // Looks at a point 6 above the car; without a car, or beyond MaxDistance, it keeps its last
  // direction.
  if (car && Distance(car->Position(), Owner().Position()) < MaxDistance)
    Owner().LookAt(car->Position() + Vector3(0, 6, 0));
}

}  // namespace Drivlo
