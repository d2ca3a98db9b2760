/*
 * Keeps a camera on a line behind its target, looking at it. The intro, the drags and the train's
 * own turning change the ideal yaw, pitch and distance; OnLateFrame lets the actual values follow
 * and then places the camera from them. Walls take over the distance while KeepClear reports them.
 * OnCreate has to find the train before OnStart reads its yaw, and that yaw is the base for the
 * intro.
 */
#include "modules/Tracklet/cameras/ThirdPersonCamera.h"

#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Tracklet/cameras/CameraController.h"
#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/game/Utils.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;
using namespace Toolkit;

namespace Tracklet {

void ThirdPersonCamera::Fields(FieldVisitor& f) {
  f("m_Target", target), f("m_InitialDistance", initialDistance), f("m_MinDistance", minDistance),
      f("m_MaxDistance", maxDistance);
  f("m_YawSensitivity", yawSensitivity), f("m_PitchSensitivity", pitchSensitivity), f("m_MinPitch", minPitch),
      f("m_MaxPitch", maxPitch);
  f("m_PinchZoomSensitivity", pinchZoomSensitivity), f("m_SmoothFollowSpeed", smoothFollowSpeed);
  f("m_ClampPitchAngle", clampPitchAngle), f("m_AllowPinchZoom", allowPinchZoom),
      f("m_SmoothMotion", smoothMotion), f("m_SmoothFollow", smoothFollow);
}

void ThirdPersonCamera::OnCreate() {
  // Find throws when the scene lacks the train, so train_ is used unchecked afterwards; OnTap does
  // check locomotive_.
  train_ = Utils::Find("/Train/locomotive_joint/Locomotive");
  locomotive_ = train_->FindChild("locomotive");
  Messenger<std::string>::addListener(MessageType::OnActiveCameraChanged,
                                      {this, &ThirdPersonCamera::OnActiveCameraChanged});
}

void ThirdPersonCamera::OnStart() {
  // Has to come before cameraIntro, which adds its angles to this yaw.
  lastTrainYaw_ = train_->EulerAngles().y;
  distance = initialDistance;
  // Sets the ideals for the start of the sweep; the lines below copy them to the actual values, so
  // that the first frames don't glide in from elsewhere.
  cameraIntro(0);
  yaw_ = idealYaw_;
  pitch_ = idealPitch_;
  distance = idealDistance_;
  // Rotation before position, because Forward() in the next line comes from it.
  Owner().SetRotation(Quaternion::Euler(pitch_, yaw_, 0));
  Owner().SetPosition(target->Position() - Owner().Forward() * distance);
  Tweens::Of(Owner()).Run({"cameraIntro", 5, 0.6f, Easing::kSine, EaseSide::kInOut},
                          {this, &ThirdPersonCamera::cameraIntro});
}

void ThirdPersonCamera::cameraIntro(float share) {
  // Built on lastTrainYaw_, which TurnWithTrain renews each frame, so the sweep stays relative to
  // a train that turns meanwhile. It ends at 441.15 degrees from the train's yaw, the same
  // direction as 81.15.
  idealYaw_ = lastTrainYaw_ + 282 + 159.15f * share;
  SetIdealPitch(18 - 6.55f * share);
  // The limits apply here too: with a maxDistance of 40 the ideal stays at 40 until share is about
  // 0.88, then shrinks to 22.65.
  SetIdealDistance(170 - 147.35f * share);
}
// The ideals stay where the sweep left them, so a drag carries on from the present view.
void ThirdPersonCamera::abortIntro() { Tweens::Of(Owner()).Stop("cameraIntro"); }

void ThirdPersonCamera::OnActiveCameraChanged(std::string type) {
  IsActive = type == CameraType::ThirdPerson;
  if (IsActive) return TouchManager::AddListener(TouchPriority::ScreenWideEvents, this);
  abortIntro();
  activeFingerIndex_ = -1;
  TouchManager::RemoveListener(this);
}

// --- Every frame

void ThirdPersonCamera::TurnWithTrain() {
  float now = train_->EulerAngles().y;
  // The difference goes the short way round: from 359 to 2 degrees it is 3. A jump of 30 turns the
  // view by 5, and the other 25 are dropped, as lastTrainYaw_ takes the full new yaw.
  idealYaw_ += Clamp(DeltaAngle(lastTrainYaw_, now), -5.0f, 5.0f);
  lastTrainYaw_ = now;
}

bool ThirdPersonCamera::KeepClear() {
  QueryFilter3D walls{AntiCollisionLayerNumber, {}};
  Vector3 ahead = Owner().Forward();
  // Two rays: one from the camera a short way forward, the other from the target back towards the
  // camera and on to maxDistance.
  bool before = static_cast<bool>(Physics3D::Raycast({Owner().Position(), ahead}, cameraRayLength_, walls));
  RaycastHit3D behind = Physics3D::Raycast({target->Position(), -ahead}, maxDistance, walls);
  // A wall behind the target but none right before the camera leaves the state as it was. Once the
  // camera has been drawn past the wall, the forward ray no longer meets it; without this memory
  // the zoom would push it back and it would swing to and fro.
  if (before || !behind) isColliding_ = before && behind;
  if (!isColliding_) return false;
  // Aims bumperSize_ short of the wall: a hit at 12 with a bumper of 1 draws the distance towards
  // 11.
  distance += (behind.distance - bumperSize_ - distance) *
              std::min(1.0f, Time::DeltaTime() * collisionAvoidanceSpeed_);
  return true;
}

void ThirdPersonCamera::OnLateFrame() {
  if (!target) return;
  auto share = [](bool smooth, float speed) {
    return smooth ? std::min(1.0f, Time::DeltaTime() * speed) : 1;
  };
  // First, so that this frame's turn of the train is already in the ideal yaw.
  TurnWithTrain();
  // The zoom rests while a wall sets the distance, or the two would pull against each other.
  if (!KeepClear()) distance += (idealDistance_ - distance) * share(smoothMotion, smoothZoomSpeed_);
  yaw_ += (idealYaw_ - yaw_) * share(smoothMotion, smoothOrbitSpeed_);
  pitch_ += (idealPitch_ - pitch_) * share(smoothMotion, smoothOrbitSpeed_);
  Owner().SetRotation(Quaternion::Euler(pitch_, yaw_, 0));
  Vector3 place = target->Position() - Owner().Forward() * distance;
  // Smoothed a second time, in space, so the camera also trails a moving target; with smoothFollow
  // off it sits exactly on its place.
  Owner().SetPosition(Lerp(Owner().Position(), place, share(smoothFollow, smoothFollowSpeed)));
}

// --- Fingers

bool ThirdPersonCamera::OnFingerDragBegin(int finger, Vector2, Vector2) {
  // The running sweep would overwrite the yaw and pitch that the finger sets.
  abortIntro();
  activeFingerIndex_ = finger;
  return true;
}
bool ThirdPersonCamera::OnFingerDragMove(int finger, Vector2, Vector2 delta) {
  if (finger != activeFingerIndex_) return false;
  // No limits, so the view can go round and round. With sensitivity 80 and a screen 1080 high, 100
  // pixels make about 106 degrees.
  idealYaw_ += delta.x * yawSensitivity * 0.02f / Utils::Scale();
  SetIdealPitch(idealPitch_ - delta.y * pitchSensitivity * 0.02f / Utils::Scale());
  return true;
}
bool ThirdPersonCamera::OnFingerDragEnd(int finger, Vector2) {
  if (finger != activeFingerIndex_) return false;
  activeFingerIndex_ = -1;
  return true;
}
bool ThirdPersonCamera::OnPinchMove(Vector2, Vector2, float delta) {
  if (!allowPinchZoom) return false;
  SetIdealDistance(idealDistance_ - pinchZoomSensitivity * delta);
  return true;
}
bool ThirdPersonCamera::OnTap(Vector2 position) {
  // Any other tap is refused with false; the locomotive counts even when something stands before
  // it.
  if (!locomotive_ || !Utils::RaycastHits(*locomotive_, position)) return false;
  Utils::Play("Sounds/button_up", 0.5f);  // as the button that does the same
  ToggleCamera();
  return true;
}
void ThirdPersonCamera::ToggleCamera() { Messenger<>::postMessage(MessageType::ChangeActiveCamera); }

}  // namespace Tracklet
