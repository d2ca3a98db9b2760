#include "modules/Rollmira/room/Room.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/plating/FoodGrid.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::AudioManager;

namespace Rollmira {

// --- The door

void BackgroundDoor::Fields(FieldVisitor& f) { f("door", door), f("bell", bell), f("openAngle", openAngle); }

void BackgroundDoor::OpenCloseDoor(bool open, bool animate) {
  if (!animate) amount_ = open ? 1 : 0;
  if (open == doorOpen_) return;
  doorOpen_ = open;
  ring_.speed += 500;
  if (open)
    TheGame().restaurantAudioController->OpenDoor(Owner().Position());
  else
    TheGame().restaurantAudioController->CloseDoor(Owner().Position());
}

void BackgroundDoor::Tick() {
  amount_ = Lerp(amount_, doorOpen_ ? 1 : 0, 5 * Time::DeltaTime());
  door->SetLocalEulerAngles({0, openAngle * amount_, 0});
  bell->SetLocalEulerAngles({0, 0, ring_.Tick(0, Time::DeltaTime(), {.stiffness = 300, .damping = 2.5f})});
}

void RestaurantAudioController::OpenDoor(const Vector3& place) {
  isDoorOpen_ = true;
  AudioManager::PlayEffect(TheGame().restaurantAudioHub->general.doorOpen, place);
  AudioManager::PlayEffect(TheGame().restaurantAudioHub->general.doorBellOpen, place);
}

void RestaurantAudioController::CloseDoor(const Vector3& place) {
  isDoorOpen_ = false;
  AudioManager::PlayEffect(TheGame().restaurantAudioHub->general.doorClose, place);
  AudioManager::PlayEffect(TheGame().restaurantAudioHub->general.doorBellClose, place);
}

void RestaurantAudioController::Tick() {
  const RestaurantGeneral& sounds = TheGame().restaurantAudioHub->general;
  street_ = Lerp(street_, isDoorOpen_ ? 1 : 0, 4 * Time::DeltaTime());
  indoor_ = AudioManager::PlayLoop(sounds.indoorAmbience, indoor_);
  if (street_ > 0.01f) outdoor_ = AudioManager::PlayLoop(sounds.outdoorAmbience, outdoor_, -0.5f, street_);
}

// --- The screens

void MagicBackgroundWall::Fields(FieldVisitor& f) {
  f("leftJoint", leftJoint), f("rightJoint", rightJoint), f("extendAmount", extendAmount);
}

void MagicBackgroundWall::Setup() {
  leftStart_ = leftJoint->LocalPosition();
  rightStart_ = rightJoint->LocalPosition();
}

void MagicBackgroundWall::ExtendWall(bool extend, bool animate) {
  target_ = extend ? extendAmount : 0;
  if (!animate) extended_ = target_;
}

void MagicBackgroundWall::Tick() {
  extended_ = Lerp(extended_, target_, 3 * Time::DeltaTime());
  leftJoint->SetLocalPosition(leftStart_ - Vector3(extended_, 0, 0));
  rightJoint->SetLocalPosition(rightStart_ + Vector3(extended_, 0, 0));
}

// --- What hangs

void SinRotateObject::Fields(FieldVisitor& f) {
  f("moveSpeed", moveSpeed), f("rotationMagnitude", rotationMagnitude), f("sinTime", sinTime);
}

void SinRotateObject::Tick() {
  float wind = Clamp01(TheGame().stationManager->stationDragging.Velocity().Length() / 10);
  push_ = std::max(Lerp(push_, 0, 0.8f * Time::DeltaTime()), wind);
  sinTime += Time::DeltaTime() * moveSpeed * (1 + 2 * push_);
  Owner().SetLocalRotation(Quaternion::Euler(0, 0, (rotationMagnitude + 10 * push_) * std::sin(sinTime)) *
                           home_);
}

// --- The clock

void Clock::Fields(FieldVisitor& f) {
  f("hoursTrans", hoursTrans), f("minutesTrans", minutesTrans), f("secondsTrans", secondsTrans);
}

void Clock::Hand::Step(SceneObject& hand, int mark) {
  constexpr float kMark = 6;  // degrees
  if (mark != shown) {
    from = static_cast<float>(shown < 0 ? mark : mark - 1) * kMark;
    shown = mark;
    since = 0;
  }
  since += Time::DeltaTime();
  float share = (*Curves().general)["secondsCurve"].x(since);
  hand.SetLocalEulerAngles({0, 0, -(from + (static_cast<float>(mark) * kMark - from) * share)});
}

void Clock::Tick() {
  int64_t now = engine::Clock::UtcMilliseconds();
  int64_t seconds = now / 1000 + engine::Clock::UtcOffsetMinutes(now) * 60;
  second_.Step(*secondsTrans, static_cast<int>(seconds % 60));
  minute_.Step(*minutesTrans, static_cast<int>(seconds / 60 % 60));
  hoursTrans->SetLocalEulerAngles({0, 0, -30 * static_cast<float>(seconds % 43200) / 3600});
}

}  // namespace Rollmira
