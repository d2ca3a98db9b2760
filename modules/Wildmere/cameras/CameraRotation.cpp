/*
 * Turns a finger's sideways movement on the globe into Rotation, the shared angle from which a
 * camera takes its direction. OnTouch claims a press within the globe's radius and keeps it until
 * it ends. In each frame Turn changes accel_ by that finger's way or lets it run down, and OnFrame
 * adds the speed to Rotation, then passes it on to the sound and sets the globe.
 */
#include "modules/Wildmere/cameras/CameraRotation.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Wildmere/cameras/CameraController.h"
#include "modules/Wildmere/gui/GuiController.h"
#include "modules/Wildmere/gui/GuiElement.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;
using Toolkit::RoradeVoriz;

namespace Wildmere {

void CameraRotation::Fields(FieldVisitor& f) {
  f("Rotation", Rotation), f("Globe", Globe), f("GlobeGUI", GlobeGUI),
      f("OverViewGlobeSpeed", OverViewGlobeSpeed), f("ZoomViewGlobeSpeed", ZoomViewGlobeSpeed);
  f("OnTouchFriction", OnTouchFriction), f("NoTouchFriction", NoTouchFriction),
      f("MaxRotationSpeed", MaxRotationSpeed);
}

void CameraRotation::OnStart() {
  guiCamera_ = GuiController::Instance()->GuiCamera;
  sound_ = Get<AudioSource>();
  // Twice the orthographic size times the aspect is the view's width, so the radius is 12 percent
  // of it: size 5 and aspect 1.5 give 15 and 1.8.
  GlobeRadius = 2 * guiCamera_->orthographicSize * guiCamera_->Aspect() * 0.12f;
  Owner().SetLocalScale(GlobeRadius);
  tilt_ = Globe->LocalEulerAngles();
}

void CameraRotation::Enable() {
  GlobeGUI->Show();
  RoradeVoriz::Instance()->AddTouchDelegate({this, &CameraRotation::OnTouch}, TouchPriority::CAMERA_ROTATION);
}
void CameraRotation::Disable() {
  touch_ = nullptr;
  GlobeGUI->Hide();
  RoradeVoriz::Instance()->RemoveTouchDelegate({this, &CameraRotation::OnTouch});
}

void CameraRotation::OnTouch(const Toolkit::TouchList& touches) {
  // While one finger is held, new presses are not looked at.
  if (touch_) {
    if (touch_->Ended()) touch_ = nullptr;
    return;
  }
  for (Toolkit::STTouch* pressed : touches) {
    if (pressed->State != Toolkit::STTouchState::Press || pressed->Used) continue;
    const Vector3 at = guiCamera_->ScreenToWorld({pressed->Position, 1});
    if (Distance(at.XY(), Globe->Position().XY()) >= GlobeRadius) continue;
    pressed->Used = true;
    touch_ = pressed;
    lastTouch_ = guiCamera_->WorldToViewport(at);
  }
}

void CameraRotation::Turn(float seconds) {
  if (!touch_) {
    // The run-down is linear: from 1.2 with a friction of 1 it takes 1.2 seconds.
    accel_ = MoveTowards(accel_, 0, seconds * NoTouchFriction);
    return;
  }
  const Vector3 now(touch_->Position.x / static_cast<float>(Screen::Width()),
                    touch_->Position.y / static_cast<float>(Screen::Height()));
  // The exchange stores the new place and yields the old one, so this is the way since the last
  // frame, as a share of the screen's width.
  const float way = now.x - std::exchange(lastTouch_, now).x;
  if (way == 0) {
    accel_ = MoveTowards(accel_, 0, seconds * OnTouchFriction);
    return;
  }
  const bool isOverView = NatureController::Instance()->ViewMode == NatureViewMode::OverView;
  const Vector2 speeds = isOverView ? OverViewGlobeSpeed : ZoomViewGlobeSpeed;
  // A move to the right pulls towards the negative limit. A hundredth of the width in a sixtieth
  // of a second, at speed 6, changes accel_ by 0.1.
  accel_ = MoveTowards(accel_, way >= 0 ? -MaxRotationSpeed : MaxRotationSpeed,
                       std::abs(way) * (way >= 0 ? speeds.y : speeds.x) * seconds * 100);
}

// From above the near edge follows the finger, on the ground the view does.
void CameraRotation::OnFrame() {
  const float seconds = Time::DeltaTime(),
              sign = NatureController::Instance()->ViewMode == NatureViewMode::OverView ? -1 : 1;
  Turn(seconds);
  // At the limit of 1.2 this is 84 degrees, or about 1.47 radians, per second.
  const float speed = accel_ * sign * 70 * kDegToRad;
  Rotation += speed * seconds;
  PlaySound(std::abs(speed), seconds);
  ShowGlobe(sign);
}

void CameraRotation::PlaySound(float speed, float seconds) const {
  if (speed > 0.01f) {
    if (!sound_->IsPlaying()) sound_->Play();
    sound_->SetPitch(0.7f + std::min(0.1f * speed, 0.4f));
    sound_->SetVolume(0.3f + Clamp01((speed - 0.01f) * 0.15f));
  } else if (sound_->IsPlaying()) {
    // The sound fades out before it stops, so that it does not break off.
    sound_->SetVolume(MoveTowards(sound_->Volume(), 0, seconds));
    if (sound_->Volume() < 0.05f) sound_->Stop();
  }
}

void CameraRotation::ShowGlobe(float sign) const {
  const float yaw = CameraController::Instance()->MainCamera().Owner().EulerAngles().y;
  Globe->SetLocalEulerAngles({sign * tilt_.x, sign * 2 * yaw, sign * tilt_.z});
}

}  // namespace Wildmere
