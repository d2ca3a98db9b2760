/*
 * Turns fingers on the cab's lever into a target speed from 0 to 1, and keeps the lever in step
 * when others change that speed. Taps and drags go through SetSpeed, which stores and posts it;
 * speeds posted by others arrive in ChangeTargetTrainSpeed and move the lever. After each of them
 * StopsNow may ask for a stop at the station, and targetSpeed_ must be set before that, as it
 * helps decide the answer. The camera message that shows the lever also switches the cab's models
 * and hides the wagons.
 */
#include "modules/Tracklet/cab/FirstPersonSpeedLever.h"

#include "engine/core/Random.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Tracklet/cameras/CameraController.h"
#include "modules/Tracklet/game/Messenger.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;
using namespace Toolkit;

namespace Tracklet {

void FirstPersonSpeedLever::Fields(FieldVisitor& f) {
  f("m_SpeedLever", speedLever), f("m_BaseCollider", baseCollider), f("m_HandleObject", handleObject),
      f("m_StationSign", stationSign);
  f("m_CargoSign", m_CargoSign), f("m_PassengerSign", m_PassengerSign);
  f("m_TouchSensitivity", touchSensitivity), f("m_StopSpeedThreshold", stopSpeedThreshold);
}

void FirstPersonSpeedLever::OnCreate() {
  trainCtrl_ = World::FindFirst<TrainController>(Inactive::kInclude);
  Messenger<std::string>::addListener(MessageType::OnActiveCameraChanged,
                                      {this, &FirstPersonSpeedLever::OnActiveCameraChanged});
  Messenger<float>::addListener(MessageType::StopAtTime, {this, &FirstPersonSpeedLever::OnStopAtTime});
  Messenger<float>::addListener(MessageType::ChangeTargetTrainSpeed,
                                {this, &FirstPersonSpeedLever::ChangeTargetTrainSpeed});
  Messenger<float, TrackEventType>::addListener(MessageType::OnNearingStation,
                                                {this, &FirstPersonSpeedLever::OnNearingStation});
  Messenger<>::addListener(MessageType::OnStoppedStation, {this, &FirstPersonSpeedLever::OnStoppedStation});
  Messenger<int, TrackEventType>::addListener(MessageType::OnLeavingStation,
                                              {this, &FirstPersonSpeedLever::OnLeavingStation});
  ShowStationSign(false, false);
}

void FirstPersonSpeedLever::OnActiveCameraChanged(std::string type) {
  SetVisible(type == CameraType::FirstPerson);
}
void FirstPersonSpeedLever::SetVisible(bool visible) {
  guiIsVisible_ = visible;
  // A drag doesn't outlive a change of view: its later moves no longer match the finger.
  activeFingerIndex_ = -1;
  if (guiIsVisible_)
    TouchManager::AddListener(TouchPriority::TrainControls, this);
  else
    TouchManager::RemoveListener(this);
  SetLeverToSpeed(targetSpeed_, false);
  ShowStationSign(guiIsVisible_ && station_.nearStation, false);
}

// --- The lever's place: it turns back from 360 degrees, the further the faster

float FirstPersonSpeedLever::Angle() const {
  float angle = speedLever->LocalEulerAngles().z;
  // Readings below 333 are mirrored: 0.1 becomes 359.9, while 340 stays. Without this a tween
  // could start near 0 and sweep almost a full circle.
  return angle < levelMax_ ? 360 - angle : angle;
}
void FirstPersonSpeedLever::SetAngle(float degrees) {
  Vector3 angles = speedLever->LocalEulerAngles();
  speedLever->SetLocalEulerAngles({angles.x, angles.y, degrees});
}
void FirstPersonSpeedLever::SetLeverToSpeed(float speed, bool animated) {
  // Speed 0 stands at 359.9 degrees, 0.5 at 346.45 and 1 at 333.
  float from = Angle(), to = levelMin_ + (levelMax_ - levelMin_) * speed;
  Tweens& tweens = Tweens::Of(Owner());
  tweens.Stop("LeverValueToTween");
  if (!animated) return SetAngle(to);
  tweens.Run({"LeverValueToTween", LeverTweenTime, 0, Easing::kSine, EaseSide::kInOut},
             {this, [this, from, to](float share) { SetAngle(from + (to - from) * share); }});
}

void FirstPersonSpeedLever::ChangeTargetTrainSpeed(float speed) {
  // SetSpeed stores its value before posting, so its own message ends here and doesn't tween the
  // lever under the finger.
  if (speed == targetSpeed_) return;
  targetSpeed_ = speed;
  SetLeverToSpeed(speed, guiIsVisible_);
}
void FirstPersonSpeedLever::OnStopAtTime(float) {
  if (station_.IsReached(*trainCtrl_)) return;
  targetSpeed_ = 0;
  SetLeverToSpeed(0, guiIsVisible_);
}

// --- Stations

void FirstPersonSpeedLever::OnNearingStation(float time, TrackEventType type) {
  if (station_.Near(time, type)) ShowStationSign(guiIsVisible_, true);
}
void FirstPersonSpeedLever::OnStoppedStation() {
  station_.nearStation = false;
  ShowStationSign(false, true);
}
void FirstPersonSpeedLever::OnLeavingStation(int, TrackEventType type) {
  if (StationAhead::IsStation(type)) OnStoppedStation();
}

void FirstPersonSpeedLever::ShowStationSign(bool show, bool animated) {
  // A repeated request doesn't restart the pop. Without animation it goes on even when nothing
  // changes, which gives the sign its scale of 0 at creation.
  if (show == isSignVisible_ && animated) return;
  isSignVisible_ = show;
  blinker_.Stop();
  Tweens& tweens = Tweens::Of(*stationSign);
  tweens.Stop("pop");
  if (animated)
    tweens.Scale({"pop", show ? 0.7f : 0.3f, 0, Easing::kBack, show ? EaseSide::kOut : EaseSide::kIn},
                 Vector3(1, 1, 1) * (show ? 1.0f : 0.0f));
  else
    stationSign->SetLocalScale(show ? 1 : 0);
  if (!show) return;
  m_CargoSign->SetActive(station_.type == TrackEventType::CargoStation);
  m_PassengerSign->SetActive(station_.type == TrackEventType::PassengerStation);
  pulse();
}
void FirstPersonSpeedLever::pulse() {
  if (!guiIsVisible_) return;
  blinker_.Start(Owner(), "Sounds/tick1",
                 {this, [this](bool bright) { Lighten(stationSign->Child(0), bright ? 1 : 0.5f); }});
}

bool FirstPersonSpeedLever::StopsNow() {
  if (!CanStopAtStation()) return false;
  // Gives up the finger, so the rest of a drag can't raise the speed again once the stop is asked
  // for.
  activeFingerIndex_ = -1;
  PostStopSignal();
  return true;
}
void FirstPersonSpeedLever::PostStopSignal() {
  // Left set, it would bring the sign back when the cab is shown again.
  station_.nearStation = false;
  blinker_.Stop();
  Messenger<float>::postMessage(MessageType::StopAtTime, station_.currentStationTime);
}

// --- Fingers

void FirstPersonSpeedLever::SetSpeed(float speed) {
  if (speed == targetSpeed_) return;
  targetSpeed_ = speed;
  Messenger<float>::postMessage(MessageType::ChangeTargetTrainSpeed, speed);
}

void FirstPersonSpeedLever::Press(bool pressed) {
  Tweens& tweens = Tweens::Of(*handleObject);
  tweens.Stop("press");
  tweens.Scale({"press", pressed ? 0.1f : 0.4f, 0, Easing::kBack},
               Vector3(1, 1, 1) * (pressed ? 1.18f : 1.0f));
}

int FirstPersonSpeedLever::NotchAt(Vector2 position) const {
  Vector3 hit;
  if (!(Utils::PickObject(position, &hit) == baseCollider)) return -1;
  // The first notch lies at x = -0.3 and the others 0.2 apart: a hit at 0.12 gives 0.42 / 0.2 =
  // 2.1, so notch 2. Hits beyond the last count as 3.
  return std::min(RoundToInt(std::abs(hit.x + 0.3f) / 0.2f), 3);
}

bool FirstPersonSpeedLever::OnFingerDown(int, Vector2 position) {
  // Only the resting notch acts as soon as the finger is down; a station stop then replaces the
  // plain message of speed 0.
  if (NotchAt(position) != 0) return false;
  targetSpeed_ = 0;
  if (!StopsNow()) Messenger<float>::postMessage(MessageType::ChangeTargetTrainSpeed, 0.0f);
  return false;
}

bool FirstPersonSpeedLever::OnTap(Vector2 position) {
  int notch = NotchAt(position);
  if (notch < 0) return false;
  Press(true);
  Press(false);
  Utils::Play("Sounds/lever_down", 0.5f);
  // Notches 0 to 3 give 0, 0.333, 0.666 and 0.999; with the default threshold of 0.11 only notch 0
  // can lead to a stop.
  float speed = static_cast<float>(notch) * 0.333f;
  SetSpeed(speed);
  SetLeverToSpeed(speed, true);
  StopsNow();
  return true;
}

bool FirstPersonSpeedLever::OnFingerDragBegin(int finger, Vector2, Vector2 start) {
  Ref<SceneObject> picked = Utils::PickObject(start);
  if (!picked || !(picked == speedLever || picked == baseCollider)) return false;
  // Else the tween would go on moving the lever against the finger.
  Tweens::Of(Owner()).Stop("LeverValueToTween");
  Press(true);
  activeFingerIndex_ = finger;
  touchBeganX_ = start.x;
  leverRotationAtTouchBegan_ = Angle();
  return true;
}

bool FirstPersonSpeedLever::OnFingerDragMove(int finger, Vector2 position, Vector2) {
  if (finger != activeFingerIndex_) return false;
  float way = (position.x - touchBeganX_) / Utils::Scale();
  // levelMax_ is the smaller angle, hence the lower bound. From 359.9, 40 units to the right at
  // sensitivity 4 give 349.9 degrees, and so a speed of 10 / 26.9, about 0.37.
  float angle = Clamp(leverRotationAtTouchBegan_ - way / touchSensitivity, levelMax_, levelMin_);
  SetAngle(angle);
  SetSpeed(Clamp01((angle - levelMin_) / (levelMax_ - levelMin_)));
  auto place = static_cast<int>(angle);
  // Ticks at whole degrees that divide by four, such as 356 and 352. The last one is remembered,
  // so a finger that rests there, or leaves and returns, ticks once.
  if (place != myLatestSoundPos_ && place % 4 == 0) {
    float pitch = 1 + 0.13f * targetSpeed_;
    Utils::Play("Sounds/lever_tick", 0.5f, pitch);
    if (Random::Range(0, 6) == 5) Utils::Play("Sounds/lever_squeak", 0.4f, pitch);
    myLatestSoundPos_ = place;
  }
  // StopsNow has dropped the finger, so OnFingerDragEnd will no longer release the handle.
  if (StopsNow()) Press(false);
  return true;
}

bool FirstPersonSpeedLever::OnFingerDragEnd(int finger, Vector2) {
  if (finger != activeFingerIndex_) return false;
  activeFingerIndex_ = -1;
  Press(false);
  return true;
}

// --- The cab

void CabinController::OnCreate() {
  Messenger<std::string>::addListener(MessageType::OnActiveCameraChanged,
                                      {this, &CabinController::OnActiveCameraChanged});
}
void CabinController::OnActiveCameraChanged(std::string type) {
  bool inside = type == CameraType::FirstPerson;
  CabinHiFi->SetActive(inside);
  CabinLoFi->SetActive(!inside);
  // Nobody looks back from the cab.
  Ref<SceneObject> wagon = Owner().FindBelow("cole_wagon_joint");
  // Only the drawing is switched off; the objects stay active. Renderers on inactive objects are
  // included, so that they are right if those wake later.
  for (const Ref<Renderer>& part : wagon->GetAllBelow<Renderer>(Inactive::kInclude))
    part->SetEnabled(!inside);
}

}  // namespace Tracklet
