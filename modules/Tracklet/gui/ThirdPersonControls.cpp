/*
 * Runs the outside controls by messages and touches. The sign follows the active camera and the
 * station events, and only reports whether a finger is on it; the lever checks that the train can
 * still stop and posts StopAtTime. The lever also turns drags and taps into a speed from 0 to 1
 * and posts it as ChangeTargetTrainSpeed. It listens to that same message, so speeds set elsewhere
 * move the handle too. A touch belongs to the finger in activeFingerIndex_ until that is -1 again.
 */
#include "modules/Tracklet/gui/ThirdPersonControls.h"

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/RectTransform.h"
#include "modules/Tracklet/cameras/CameraController.h"
#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/game/Utils.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;
using namespace Toolkit;

namespace Tracklet {

// --- The sign

void ThirdPersonStopButton::Fields(FieldVisitor& f) {
  f("m_Passenger", m_Passenger), f("m_Cargo", m_Cargo), f("m_XPositionOpen", m_XPositionOpen),
      f("m_XPositionClosed", m_XPositionClosed);
}

void ThirdPersonStopButton::OnCreate() {
  SetX(m_XPositionClosed);
  Messenger<bool>::addListener(MessageType::ShowSpeedLever, {this, &ThirdPersonStopButton::ShowSpeedLever});
  Messenger<std::string>::addListener(MessageType::OnActiveCameraChanged,
                                      {this, &ThirdPersonStopButton::OnActiveCameraChanged});
  Messenger<float, TrackEventType>::addListener(MessageType::OnNearingStation,
                                                {this, &ThirdPersonStopButton::OnNearingStation});
  Messenger<>::addListener(MessageType::OnStoppedStation, {this, &ThirdPersonStopButton::OnStoppedStation});
  Messenger<int, TrackEventType>::addListener(MessageType::OnLeavingStation,
                                              {this, &ThirdPersonStopButton::OnLeavingStation});
}

void ThirdPersonStopButton::SetX(float x) {
  RectTransform* place = RectTransform::Of(&Owner());
  place->SetAnchoredPosition({x, place->AnchoredPosition().y});
}

bool ThirdPersonStopButton::IsTouched(Vector2 position) const {
  // isSignVisible_ changes as soon as Show acts, so a sign that is still sliding out can't be
  // touched any more.
  return isSignVisible_ && RectTransform::Of(&Owner())->ContainsScreenPoint(position, nullptr);
}

void ThirdPersonStopButton::OnActiveCameraChanged(std::string type) {
  isActive_ = type == CameraType::ThirdPerson;
  // Coming back to the outside camera while a station is near puts the sign in place at once,
  // without a slide.
  Show(isActive_ && nearStation, currentStationType_, false);
}
void ThirdPersonStopButton::ShowSpeedLever(bool show) {
  Show(show && isActive_ && nearStation, currentStationType_, true);
}

void ThirdPersonStopButton::OnNearingStation(float, TrackEventType type) {
  currentStationType_ = type;
  if (!StationAhead::IsStation(type)) return;
  nearStation = true;
  Show(isActive_, type, true);
}
void ThirdPersonStopButton::OnStoppedStation() {
  nearStation = false;
  Show(false, currentStationType_, true);
}
void ThirdPersonStopButton::OnLeavingStation(int, TrackEventType type) {
  currentStationType_ = TrackEventType::Undefined;
  nearStation = false;
  Show(false, type, true);
}

void ThirdPersonStopButton::Show(bool show, TrackEventType type, bool animate) {
  // Repeated calls end here, so the blinker isn't started twice and a running slide goes on. Only
  // opening asks for a station's type; closing has to work with Undefined as well.
  if (show == isSignVisible_ || (show && !StationAhead::IsStation(type))) return;
  isSignVisible_ = show;
  if (show) {
    m_Cargo->SetActive(type == TrackEventType::CargoStation);
    m_Passenger->SetActive(type == TrackEventType::PassengerStation);
    blinker_.Start(Owner(), "Sounds/tick2",
                   {this, [this](bool bright) { Lighten(Owner(), bright ? 2 : 1); }});
  } else {
    blinker_.Stop();
  }
  // Starts from the present place, so a sign turned back halfway does not jump.
  float from = RectTransform::Of(&Owner())->AnchoredPosition().x,
        to = show ? m_XPositionOpen : m_XPositionClosed;
  Tweens& tweens = Tweens::Of(Owner());
  tweens.Stop("slide");
  if (animate)
    tweens.Run({"slide", 0.8f}, {this, [this, from, to](float share) { SetX(from + (to - from) * share); }});
  else
    SetX(to);
}

// --- The lever

static constexpr float kHandleMin = -69, kHandleMax = 167;

void ThirdPersonSpeedLever::Fields(FieldVisitor& f) {
  f("m_SpeedHandleGroup", m_SpeedHandleGroup), f("m_Handle", m_Handle), f("m_HandleKnob", m_HandleKnob),
      f("m_StopButton", m_StopButton);
  f("m_HandleTweenTime", HandleTweenTime), f("m_TouchSensitivity", touchSensitivity),
      f("m_MinUpdateTime", minUpdateTime);
}

void ThirdPersonSpeedLever::OnCreate() {
  // Finds the train even while it is inactive; OnStart and the station checks rely on it.
  trainCtrl_ = World::FindFirst<TrainController>(Inactive::kInclude);
  Messenger<bool>::addListener(MessageType::ShowSpeedLever, {this, &ThirdPersonSpeedLever::ShowSpeedLever});
  Messenger<std::string>::addListener(MessageType::OnActiveCameraChanged,
                                      {this, &ThirdPersonSpeedLever::OnActiveCameraChanged});
  Messenger<float>::addListener(MessageType::StopAtTime, {this, &ThirdPersonSpeedLever::OnStopAtTime});
  Messenger<float>::addListener(MessageType::ChangeTargetTrainSpeed,
                                {this, &ThirdPersonSpeedLever::ChangeTargetTrainSpeed});
  Messenger<float, TrackEventType>::addListener(MessageType::OnNearingStation,
                                                {this, &ThirdPersonSpeedLever::OnNearingStation});
  Messenger<int, TrackEventType>::addListener(MessageType::OnLeavingStation,
                                              {this, &ThirdPersonSpeedLever::OnLeavingStation});
}
void ThirdPersonSpeedLever::OnStart() { SetHandleToSpeed(trainCtrl_->TrainSpeed, false); }

void ThirdPersonSpeedLever::Show(bool show) {
  // The lever does not open in first person, but ShowSpeedLever has stored the wish in shouldShow_
  // by then.
  if (show && activeCameraTag == CameraType::FirstPerson) return;
  m_SpeedHandleGroup->Owner().SetActive(show);
  if (show) return TouchManager::AddListener(TouchPriority::GUIControls, this);
  TouchManager::RemoveListener(this);
  activeFingerIndex_ = -1;
  // Who still held it lets go.
  Tweens::Of(m_HandleKnob->Owner()).Stop("Knob");
  // Set directly, because PressKnob would play the release sound and start a tween.
  m_HandleKnob->SetAnchoredPosition({0, m_HandleKnob->AnchoredPosition().y});
}
void ThirdPersonSpeedLever::ShowSpeedLever(bool show) { Show(shouldShow_ = show); }
void ThirdPersonSpeedLever::OnActiveCameraChanged(std::string type) {
  // Stored before Show is called, because Show reads it. Third person opens the lever whatever
  // shouldShow_ says, a fixed camera only if it is true, and other cameras hide it.
  activeCameraTag = type;
  Show(type == CameraType::ThirdPerson || (type == CameraType::Fixed && shouldShow_));
}

void ThirdPersonSpeedLever::ChangeTargetTrainSpeed(float speed) {
  // SetSpeed stores targetSpeed_ before it posts, so the lever's own message ends here. Otherwise
  // a drag would have its handle snapped to a rounded place, and a tap would jump instead of
  // glide.
  if (speed == targetSpeed_) return;
  targetSpeed_ = speed;
  SetHandleToSpeed(speed, false);
}
void ThirdPersonSpeedLever::OnStopAtTime(float) {
  // Within 40 Epsilon of the noted station the handle stays where it is. Further off it glides to
  // the bottom, and no speed is posted.
  if (station_.IsReached(*trainCtrl_)) return;
  targetSpeed_ = 0;
  SetHandleToSpeed(0, true);
}
void ThirdPersonSpeedLever::OnNearingStation(float time, TrackEventType type) { station_.Near(time, type); }
void ThirdPersonSpeedLever::OnLeavingStation(int, TrackEventType type) {
  if (StationAhead::IsStation(type)) station_.nearStation = false;
}

// OnFingerDown and OnTap ask this first, so the sign goes before the handle. When the train can't
// stop any more, the touch goes on to the handle's own test.
bool ThirdPersonSpeedLever::StopsAt(Vector2 position) {
  if (!m_StopButton->IsTouched(position) || !station_.CanStop(*trainCtrl_)) return false;
  activeFingerIndex_ = -1;
  // Cleared before posting, so the tap that follows a finger down on the sign can't ask for the
  // same stop again. currentStationTime is kept for the message and for OnStopAtTime.
  station_.nearStation = false;
  Messenger<float>::postMessage(MessageType::StopAtTime, station_.currentStationTime);
  return true;
}

// --- The handle

void ThirdPersonSpeedLever::SetHandleY(float y) {
  m_Handle->SetAnchoredPosition({m_Handle->AnchoredPosition().x, y});
}

void ThirdPersonSpeedLever::SetHandleToSpeed(float speed, bool animated) {
  float from = m_Handle->AnchoredPosition().y,
        to = std::trunc(kHandleMin + (kHandleMax - kHandleMin) * speed);
  Tweens& tweens = Tweens::Of(Owner());
  // Stopped even when the handle is set at once, or the old tween would overwrite the new place on
  // its next step.
  tweens.Stop("HandleValueToTween");
  if (!animated) return SetHandleY(to);
  tweens.Run({"HandleValueToTween", HandleTweenTime, 0, Easing::kSine, EaseSide::kInOut},
             {this, [this, from, to](float share) { SetHandleY(from + (to - from) * share); }});
}

void ThirdPersonSpeedLever::PressKnob(bool pressed) {
  Utils::Play(pressed ? "Sounds/lever_down" : "Sounds/lever_up", 0.5f);
  Tweens& tweens = Tweens::Of(m_HandleKnob->Owner());
  tweens.Stop("Knob");
  RectTransform* knob = m_HandleKnob.Get();
  // Pressed, the knob shifts by 8.5 percent of the handle's width, which is 17 units for a width
  // of 200.
  float from = knob->AnchoredPosition().x, to = pressed ? 0.085f * m_Handle->Width() : 0;
  tweens.Run({"Knob", pressed ? 0.1f : 0.2f, 0, pressed ? Easing::kLinear : Easing::kBack},
             {knob, [knob, from, to](float share) {
                knob->SetAnchoredPosition({from + (to - from) * share, knob->AnchoredPosition().y});
              }});
}

void ThirdPersonSpeedLever::SetSpeed(float speed) {
  targetSpeed_ = speed;
  // Starts the wait that OnFingerDragMove measures against minUpdateTime.
  lastUpdate_ = Time::Now();
  Messenger<float>::postMessage(MessageType::ChangeTargetTrainSpeed, speed);
}

bool ThirdPersonSpeedLever::Holds(Vector2 position) const {
  return m_Handle->ContainsScreenPoint(position, nullptr) ||
         m_SpeedHandleGroup->ContainsScreenPoint(position, nullptr);
}

bool ThirdPersonSpeedLever::OnFingerDown(int finger, Vector2 position) {
  if (StopsAt(position)) return true;
  if (!Holds(position)) return false;
  activeFingerIndex_ = finger;
  PressKnob(true);
  return true;
}
// Quick taps are taps.
bool ThirdPersonSpeedLever::OnFingerUp(int finger, Vector2, float held) {
  // A hold of 0.25 or less is left to OnTap, which lets the knob go because activeFingerIndex_ is
  // still set. A longer hold without a drag ends here.
  if (finger != activeFingerIndex_ || held <= 0.25f) return false;
  activeFingerIndex_ = -1;
  PressKnob(false);
  SetSpeed(targetSpeed_);
  return true;
}

bool ThirdPersonSpeedLever::OnTap(Vector2 position) {
  if (StopsAt(position)) return true;
  Vector2 local;
  if (!Holds(position) || !m_SpeedHandleGroup->ScreenToLocal(position, nullptr, local)) return false;
  // Cuts the group into four equal bands, with local y counted from its middle. At height 300, y =
  // 60 gives (0.2 + 0.5) * 4 = 2.8, so gear 2 and speed 0.666. The clamp catches the top edge,
  // which gives 4, and touches on a part of the handle outside the group.
  int gear = Clamp(FloorToInt((local.y / m_SpeedHandleGroup->Height() + 0.5f) * 4), 0, 3);
  float speed = static_cast<float>(gear) * 0.333f;
  if (activeFingerIndex_ >= 0) PressKnob(false);
  activeFingerIndex_ = -1;
  if (speed != targetSpeed_) SetSpeed(speed);
  SetHandleToSpeed(speed, true);
  return true;
}

bool ThirdPersonSpeedLever::OnFingerDragBegin(int finger, Vector2, Vector2 start) {
  if (!Holds(start)) return false;
  activeFingerIndex_ = finger;
  touchBeganY_ = start.y;  // a quick finger is far from there already
  handleYAtTouchBegan_ = m_Handle->AnchoredPosition().y;
  // A glide still running would pull the handle away from the finger.
  Tweens::Of(Owner()).Stop("HandleValueToTween");
  return true;
}

// The handle stays under the finger on every screen.
float ThirdPersonSpeedLever::UnitsPerPixel() const {
  // Converts two points one pixel apart. The group's own position drops out of the difference, and
  // its scale on the screen remains.
  Vector2 a, b;
  m_SpeedHandleGroup->ScreenToLocal({0, 0}, nullptr, a);
  m_SpeedHandleGroup->ScreenToLocal({0, 1}, nullptr, b);
  return b.y - a.y;
}

bool ThirdPersonSpeedLever::OnFingerDragMove(int finger, Vector2 position, Vector2) {
  if (finger != activeFingerIndex_) return false;
  // Measured from the start of the drag and not step by step, so a finger that overshoots an end
  // picks the handle up at the same place on its way back. From 9, a finger 80 pixels up at 0.5
  // units a pixel and sensitivity 1 gives 49. A larger touchSensitivity moves the handle less, and
  // it must not be 0.
  float y = Clamp(handleYAtTouchBegan_ + (position.y - touchBeganY_) * UnitsPerPixel() / touchSensitivity,
                  kHandleMin, kHandleMax);
  SetHandleY(y);
  float speed = Clamp01((y - kHandleMin) / (kHandleMax - kHandleMin));
  bool due = Time::Now() - lastUpdate_ > minUpdateTime;
  // While dragging, speeds are posted no more often than minUpdateTime allows; those in between
  // are only kept in targetSpeed_.
  if (speed != targetSpeed_ && due) SetSpeed(speed);
  targetSpeed_ = speed;
  auto place = static_cast<int>(y);
  // Ticks once for each step of four units: from 51 to 52 the quotient goes from 12 to 13. Integer
  // division cuts toward zero, so -3 to 3 is a single step.
  if (place / 4 != myLatestSoundPos_ / 4) {
    Utils::Play("Sounds/lever_tick", 0.4f, 1 + 0.13f * speed);
    myLatestSoundPos_ = place;
  }
  return true;
}

bool ThirdPersonSpeedLever::OnFingerDragEnd(int finger, Vector2) {
  if (finger != activeFingerIndex_) return false;
  activeFingerIndex_ = -1;
  // Posts without regard to the wait, so the train ends at the speed the handle shows.
  SetSpeed(targetSpeed_);
  PressKnob(false);
  return true;
}

}  // namespace Tracklet
