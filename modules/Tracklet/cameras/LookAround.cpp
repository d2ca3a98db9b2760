/*
 * Turns a camera in two steps. Drags, pinches and the return tween set ideal angles and an ideal
 * distance, and OnLateFrame draws the actual values towards them and writes the rotation. The
 * message that names the active camera adds this one to the TouchManager or takes it out, so
 * fingers reach it while its type is active. Subclasses decide what counts as ahead, whether a
 * touch is taken and how pixels are scaled.
 */
#include "modules/Tracklet/cameras/LookAround.h"

#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "modules/Tracklet/cameras/CameraController.h"
#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/game/Utils.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;
using namespace Toolkit;

namespace Tracklet {

// By this name a new drag or a change of camera stops the tween that OnFingerDragEnd started.
static constexpr const char* kReturn = "lookAhead";

FirstPersonCamera::FirstPersonCamera() : LookAround(CameraType::FirstPerson) {}
StationCamera::StationCamera() : LookAround(CameraType::Fixed) {
  ReturnToOriginTweenTime = 2;
  smoothOrbitSpeed = 4;
  yawSensitivity = pitchSensitivity = 80;
  minYaw = minPitch = -20;
  maxYaw = maxPitch = 80;
}
// Station cameras share one type and so listen at the same time; the enabled Camera decides which
// of them takes the finger.
bool StationCamera::Takes() const {
  Ref<Camera> camera = Get<Camera>();
  return camera && camera->Enabled();
}

void LookAround::Fields(FieldVisitor& f) {
  f("m_ReturnToOriginTweenTime", ReturnToOriginTweenTime), f("m_YawSensitivity", yawSensitivity),
      f("m_PitchSensitivity", pitchSensitivity);
  f("m_MinYaw", minYaw), f("m_MaxYaw", maxYaw), f("m_MinPitch", minPitch), f("m_MaxPitch", maxPitch);
  f("m_SmoothOrbitSpeed", smoothOrbitSpeed), f("m_SmoothMotion", smoothMotion),
      f("m_ClampYawAngle", clampYawAngle), f("m_ClampPitchAngle", clampPitchAngle);
  f("m_AllowPinchZoom", allowPinchZoom), f("m_PinchZoomSensitivity", pinchZoomSensitivity),
      f("m_SmoothZoomSpeed", smoothZoomSpeed);
  f("m_InitialDistance", distance), f("m_MinDistance", minDistance), f("m_MaxDistance", maxDistance);
}

void LookAround::OnCreate() {
  Messenger<std::string>::addListener(MessageType::OnActiveCameraChanged,
                                      {this, &LookAround::OnActiveCameraChanged});
}

void LookAround::OnActiveCameraChanged(std::string type) {
  // Compares the text, not the pointers, as one side is a std::string.
  IsActive = type == type_;
  if (IsActive) return TouchManager::AddListener(TouchPriority::ScreenWideEvents, this);
  TouchManager::RemoveListener(this);
  // Stopped before the reset: a later step of the tween would set the ideals back to a part of the
  // old angles.
  Tweens::Of(Owner()).Stop(kReturn);
  activeFingerIndex_ = -1;
  ResetOrientation();
}

// Late: whoever turns the camera after the train has done so.
void LookAround::OnLateFrame() {
  // The share of the remaining way to cover in this frame: at speed 10 a frame of 0.02 s covers
  // 0.2 of it. The cap at 1 keeps a long frame from overshooting.
  auto follow = [this](float speed) { return smoothMotion ? std::min(1.0f, Time::DeltaTime() * speed) : 1; };
  float share = follow(smoothOrbitSpeed);
  distance += (idealDistance_ - distance) * follow(smoothZoomSpeed);
  yaw_ += (idealYaw_ - yaw_) * share;
  pitch_ += (idealPitch_ - pitch_) * share;
  // A StationCamera's Ahead() is its present local rotation, so something must set that anew
  // before each late frame. Otherwise the turn would add up: 10 degrees, then 20, then 30.
  Owner().SetLocalRotation(Ahead() * Quaternion::Euler(pitch_, yaw_, 0));
}

bool LookAround::OnFingerDragBegin(int finger, Vector2, Vector2) {
  if (!Takes()) return false;
  Tweens::Of(Owner()).Stop(kReturn);
  activeFingerIndex_ = finger;
  return true;
}

// What is seen goes along with the finger.
float LookAround::PixelSize() const { return 1 / Utils::Scale(); }
bool LookAround::OnFingerDragMove(int finger, Vector2, Vector2 delta) {
  if (finger != activeFingerIndex_) return false;
  // A finger going right lowers the yaw. With sensitivity 5 and a screen 1080 high, the scale is
  // 1.5138, and 100 pixels turn the view by about 6.6 degrees.
  SetIdealYaw(idealYaw_ - delta.x * yawSensitivity * 0.02f * PixelSize());
  SetIdealPitch(idealPitch_ + delta.y * pitchSensitivity * 0.02f * PixelSize());
  return true;
}

bool LookAround::OnPinchMove(Vector2, Vector2, float delta) {
  if (!allowPinchZoom || !Takes()) return false;
  SetIdealDistance(idealDistance_ - pinchZoomSensitivity * delta);
  return true;
}

bool LookAround::OnFingerDragEnd(int finger, Vector2) {
  if (finger != activeFingerIndex_) return false;
  activeFingerIndex_ = -1;
  // Starts from the ideals at the moment of letting go, captured by value, since the steps
  // overwrite the members.
  Tweens::Of(Owner()).Run({kReturn, ReturnToOriginTweenTime, 0, Easing::kExponential, EaseSide::kInOut},
                          {this, [this, fromYaw = idealYaw_, fromPitch = idealPitch_](float share) {
                             // From 40 degrees a share of 0.25 gives 30, and a share of 1 gives 0,
                             // which is straight ahead.
                             SetIdealYaw(fromYaw * (1 - share));
                             SetIdealPitch(fromPitch * (1 - share));
                           }});
  return true;
}

}  // namespace Tracklet
