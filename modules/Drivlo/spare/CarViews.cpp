/*
 * Moves one camera in several ways and picks which of them runs. CameraControl puts the six view
 * scripts on its own object and enables one at a time, since they all write the same position or
 * rotation. Aim copies the points and distances in the target's CarCameras to the views, and
 * OnFrame runs it again when Target changes. The flags for mirrors and image effects are compared
 * with their last applied values, so changing a public field takes effect at the next OnFrame.
 */
#include "modules/Drivlo/spare/CarViews.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "engine/render/Camera.h"
#include "engine/ui/RawImage.h"

using namespace engine;

namespace Drivlo {

void CarCameras::Fields(FieldVisitor& f) {
  f("m_CameraDriverFront", CameraDriverFront), f("m_CameraLookAtPoint", CameraLookAtPoint);
  f("m_MirrorLeft", MirrorLeft), f("m_MirrorRight", MirrorRight), f("m_MirrorRear", MirrorRear);
  f("m_ViewDistance", viewDistance), f("m_ViewHeight", viewHeight), f("m_ViewDamping", viewDamping),
      f("m_ViewMinDistance", viewMinDistance), f("m_ViewMinHeight", viewMinHeight);
}

// --- The views

void CamFixTo::OnLateFrame() {
  if (!target) return;
  Owner().SetPosition(target->Position());
  Owner().SetRotation(target->Rotation());
}

void CamSmoothFollow::Fields(FieldVisitor& f) {
  CameraScript::Fields(f);
  f("m_Distance", distance), f("m_Height", height), f("m_TargetHeightRatio", targetHeightRatio);
  f("m_HeightDamping", heightDamping), f("m_RotationDamping", rotationDamping),
      f("m_VelocityDamping", velocityDamping), f("m_FollowVelocity", followVelocity);
}

// Finds the yaw to turn to from the way the car has really moved. A car moving along +z gives 0
// degrees and one along +x gives 90; at a speed of 1 or less the last yaw stays, so small jitters
// do not swing the camera.
void CamSmoothFollow::FollowVelocity(float seconds) {
  // After a change of car or view the old position means nothing: the jump from it would read as a
  // huge speed.
  if (std::exchange(reset, false)) {
    lastPos_ = target->Position();
    wantedRotationAngle_ = target->EulerAngles().y;
    currentVelocity_ = target->Forward() * 2;
  }
  // A frame that takes no time counts as standing still, which avoids a division by zero.
  Vector3 velocity = seconds > 0 ? (target->Position() - lastPos_) / seconds : Vector3();
  velocity.y = 0;
  if (velocity.Length() > 1) {
    currentVelocity_ = Lerp(currentVelocity_, velocity, velocityDamping * seconds);
    wantedRotationAngle_ = std::atan2(currentVelocity_.x, currentVelocity_.z) * kRadToDeg;
  }
  lastPos_ = target->Position();
  if (!followVelocity) wantedRotationAngle_ = target->EulerAngles().y;
}

void CamSmoothFollow::OnLateFrame() {
  if (!target) return;
  const float seconds = Time::DeltaTime();
  FollowVelocity(seconds);
  // The blend grows with the frame time: a damping of 3 over 0.02 seconds covers 6 percent of the
  // remaining turn.
  const float yaw = LerpAngle(Owner().EulerAngles().y, wantedRotationAngle_, rotationDamping * seconds),
              above = Lerp(Owner().Position().y, target->Position().y + height, heightDamping * seconds);
  // Only the yaw turns the offset, so a car that pitches or rolls does not throw the camera about;
  // the height is damped on its own.
  Vector3 place = target->Position() - Quaternion::Euler(0, yaw, 0) * Vector3(0, 0, distance);
  place.y = above;
  Owner().SetPosition(place);
  Ref<Rigidbody3D> body = target->Get<Rigidbody3D>();
  Owner().LookAt((body ? body->WorldCenterOfMass() : target->Position()) +
                 Vector3(0, height * targetHeightRatio, 0));
}

void CamMouseOrbit::OnLateFrame() {
  if (!target) return;
  yaw_ += Input::MouseDelta().x * 0.2f;
  // The limits keep the camera from passing over the top of the car, where the view would flip.
  pitch_ = Clamp(pitch_ - Input::MouseDelta().y * 0.2f, -10.0f, 80.0f);
  distance = std::max(distance - Input::ScrollDelta().y, distMinLimit);
  const Quaternion turn = Quaternion::Euler(pitch_, yaw_, 0);
  Vector3 place = target->Position() - turn * Vector3(0, 0, distance);
  // The floor is a height in the world, not above the car. LookAt comes after it, so the car stays
  // centred when the floor lifts the camera.
  place.y = std::max(place.y, minHeight);
  Owner().SetPosition(place);
  Owner().LookAt(target->Position());
}

void CamSmoothLookAt::OnLateFrame() {
  if (!target) return;
  const Quaternion wanted = Quaternion::LookRotation(target->Position() - Owner().Position());
  // Over 0.02 seconds this covers 12 percent of the remaining turn; the camera itself stays where
  // it is.
  Owner().SetRotation(Slerp(Owner().Rotation(), wanted, 6 * Time::DeltaTime()));
}

void CamFreeView::OnLateFrame() {
  // Gives -1, 0 or 1; both keys held together cancel out.
  const auto axis = [](Key less, Key more) {
    return static_cast<float>(Input::KeyHeld(more)) - static_cast<float>(Input::KeyHeld(less));
  };
  const Vector3 way{axis(Key::kJ, Key::kL), axis(Key::kU, Key::kO), axis(Key::kK, Key::kI)};
  Owner().Translate(way * (20 * Time::DeltaTime()));
}

void CamLookAtFromPos::OnLateFrame() {
  if (!target || !from) return;
  // Aim sets a negative distance, which puts the camera behind the first car. With -10 and a
  // height of 1.75, from a car at the origin to one at z 50, it stands at (0, 1.75, -10).
  const Vector3 way = (target->Position() - from->Position()).Normalized();
  Owner().SetPosition(from->Position() + way * distance + Vector3(0, height, 0));
  Owner().LookAt(target->Position());
}

void CamMapFollow::OnLateFrame() {
  if (target) Owner().SetPosition({target->Position().x, Owner().Position().y, target->Position().z});
}

// --- Which of them

void CameraControl::Fields(FieldVisitor& f) {
  f("m_Target", Target), f("m_Target2", Target2), f("m_MapCamera", MapCamera),
      f("m_DefaultCamera", DefaultCamera), f("m_ShowMirrors", showMirrors),
      f("m_EnableImageEffects", enableImageEffects);
  f("m_MirrorLeftTex", MirrorLeftTex), f("m_MirrorRightTex", MirrorRightTex),
      f("m_MirrorRearTex", MirrorRearTex), f("m_ImageEffects", ImageEffects);
}

void CameraControl::OnStart() {
  // The index is the camera number. Aim and UseMirrors count on the driver's view being 0, and
  // Next on the view between two cars being last.
  cameraScript_ = {Owner().GetOrAdd<CamFixTo>(),      Owner().GetOrAdd<CamSmoothFollow>(),
                   Owner().GetOrAdd<CamMouseOrbit>(), Owner().GetOrAdd<CamSmoothLookAt>(),
                   Owner().GetOrAdd<CamFreeView>(),   Owner().GetOrAdd<CamLookAtFromPos>()};
  currCamera_ = DefaultCamera;
  // Aim goes first, because SwitchTo sets the mirrors from the targetCams_ found there.
  Aim();
  SwitchTo(currCamera_);
  UseImageEffects();
}

void CameraControl::Aim() {
  lastTarget_ = Target;
  targetCams_ = Target ? Target->Get<CarCameras>() : Ref<CarCameras>();
  if (!targetCams_) return;
  const CarCameras& points = *targetCams_;
  // Every view gets the common point first; the driver's view is then given its own, so these two
  // steps cannot be swapped.
  for (const Ref<CameraScript>& view : cameraScript_) view->target = points.CameraLookAtPoint;
  cameraScript_[0]->target = points.CameraDriverFront;
  Ref<CamSmoothFollow> behind = Get<CamSmoothFollow>();
  behind->distance = points.viewDistance;
  behind->height = points.viewHeight;
  behind->rotationDamping = points.viewDamping;
  behind->reset = true;
  Ref<CamMouseOrbit> orbit = Get<CamMouseOrbit>();
  orbit->distance = points.viewDistance;
  orbit->distMinLimit = points.viewMinDistance;
  orbit->minHeight = points.viewMinHeight;
  if (Ref<CamMapFollow> map = MapCamera ? MapCamera->Get<CamMapFollow>() : Ref<CamMapFollow>())
    map->target = points.CameraLookAtPoint;
  Ref<CamLookAtFromPos> between = Get<CamLookAtFromPos>();
  between->from = points.CameraLookAtPoint;
  between->distance = -points.viewDistance;
  between->height = points.viewHeight / 2;
  Ref<CarCameras> other = Target2 ? Target2->Get<CarCameras>() : Ref<CarCameras>();
  between->target = other ? other->CameraLookAtPoint : Target2;
  // Without a second car the last view has nothing to look at.
  if (!Target2 && currCamera_ == kCameras - 1) SwitchTo(DefaultCamera);
}

void CameraControl::SwitchTo(int camera) {
  // Numbers out of range go to the nearest end: 9 becomes 5.
  currCamera_ = Clamp(camera, 0, kCameras - 1);
  for (int i = 0; i < kCameras; ++i) cameraScript_[static_cast<size_t>(i)]->SetEnabled(i == currCamera_);
  Get<CamSmoothFollow>()->reset = true;
  UseMirrors();
}
void CameraControl::Next() {
  // Without a second car the round ends at 4 and goes on to 0, leaving out the view between cars.
  const int last = Target2 ? kCameras - 1 : kCameras - 2;
  SwitchTo(currCamera_ >= last ? 0 : currCamera_ + 1);
}
void CameraControl::ToggleMap() {
  if (MapCamera) MapCamera->SetEnabled(!MapCamera->Enabled());
}

// A mirror needs both its camera and its image; if one is missing, the other is turned off.
void CameraControl::ShowMirror(const Ref<Camera>& mirror, const Ref<RawImage>& image, bool shown) {
  if (mirror) mirror->SetEnabled(shown && image);
  if (!image) return;
  image->Owner().SetActive(shown && mirror);
  if (!shown || !mirror) return;
  // Made once for each mirror camera, then used again whenever the mirror is shown.
  if (!mirror->Target()) mirror->SetTarget(MakeAsset<RenderTexture>(256, 128));
  mirror->Target()->Clear(Color::White());
  image->SetTexture(mirror->Target());
}
void CameraControl::UseMirrors() {
  lastShowMirrors_ = showMirrors;
  const bool shown = targetCams_ && showMirrors && currCamera_ == 0;
  ShowMirror(targetCams_ ? targetCams_->MirrorLeft : Ref<Camera>(), MirrorLeftTex, shown);
  ShowMirror(targetCams_ ? targetCams_->MirrorRight : Ref<Camera>(), MirrorRightTex, shown);
  ShowMirror(targetCams_ ? targetCams_->MirrorRear : Ref<Camera>(), MirrorRearTex, shown);
}
void CameraControl::UseImageEffects() {
  lastImageEffects_ = enableImageEffects;
  for (const Ref<Component>& effect : ImageEffects) effect->SetEnabled(enableImageEffects);
}

void CameraControl::OnFrame() {
  if (Target != lastTarget_) {
    Aim();
    UseMirrors();
  }
  if (showMirrors != lastShowMirrors_) UseMirrors();
  if (enableImageEffects != lastImageEffects_) UseImageEffects();
}

}  // namespace Drivlo
