#include "modules/Rollmira/room/Room.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/Managers.h"
#include "toolkit/sound/MusicSwitch.h"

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

void Clock::Tick() {
  int64_t now = engine::Clock::UtcMilliseconds();
  int64_t seconds = now / 1000 + engine::Clock::UtcOffsetMinutes(now) * 60;
  float minutes = static_cast<float>(seconds % 3600) / 60, hours = static_cast<float>(seconds % 43200) / 3600;
  secondsTrans->SetLocalEulerAngles({0, 0, -6.f * static_cast<float>(seconds % 60)});
  minutesTrans->SetLocalEulerAngles({0, 0, -6 * minutes});
  hoursTrans->SetLocalEulerAngles({0, 0, -30 * hours});
}

// --- The radio

void RadioGUI::Fields(FieldVisitor& f) {
  ToolGUI::Fields(f);
  f("music", music), f("speakerTransform", speakerTransform), f("channelTransform", channelTransform);
  f("wheelFrontTransform", wheelFrontTransform), f("musicList", musicList), f("stationMinMax", stationMinMax);
}

void RadioGUI::Setup() {
  ToolGUI::Setup();
  channelHome_ = channelTransform->LocalPosition();
  if (!Toolkit::IsMusicOn()) return Owner().SetActive(false);
  music->SetClip(musicList.front().clip);
  music->Play();
}

void RadioGUI::PressOnToolGUI(STTouch* touch) {
  if (!touch) return;
  press_.speed -= 3;
  AudioManager::PlayEffect(TheGame().restaurantAudioHub->radio.radioTouchIn, touch);
}

void RadioGUI::ReleaseOnToolGUI(STTouch* touch) {
  if (!touch) return;
  press_.speed += 5;
  AudioManager::PlayEffect(TheGame().restaurantAudioHub->radio.radioJump, Owner().Position());
  PlayNextRadioStation();
}

void RadioGUI::PlayNextRadioStation() {
  currentStation_ = (currentStation_ + 1) % musicList.size();
  volume_ = 0;
  music->Stop();
  music->SetClip(musicList[currentStation_].clip);
  if (music->Clip()) music->Play();
  AudioManager::PlayEffect(TheGame().restaurantAudioHub->radio.radioNoises, Owner().Position());
}

void RadioGUI::Tick() {
  ToolGUI::Tick();
  float seconds = Time::DeltaTime();
  volume_ = Lerp(volume_, Game::RestaurantMusicVolume, 2 * seconds);
  music->SetVolume(volume_);
  untilBeat_ -= seconds;
  if (untilBeat_ < 0) {
    untilBeat_ += 60 / musicList[currentStation_].tempo;
    if (music->Clip()) beat_.speed += 2.2f;
  }
  float share = static_cast<float>(currentStation_) / static_cast<float>(musicList.size() - 1);
  Vector3 needle = channelHome_ + Vector3(Lerp(stationMinMax.x, stationMinMax.y, share), 0, 0);
  channelTransform->SetLocalPosition(Lerp(channelTransform->LocalPosition(), needle, 6 * seconds));
  wheelFrontTransform->SetLocalRotation(Slerp(wheelFrontTransform->LocalRotation(),
                                              Quaternion::AngleAxis(-150 * share, {0, 0, 1}), 6 * seconds));
  speakerTransform->SetLocalScale(1 +
                                  0.5f * std::abs(beat_.Tick(0, seconds, {.stiffness = 300, .damping = 14})));
  float squash = press_.Tick(0, seconds, {.stiffness = 220, .damping = 7});
  Owner().SetLocalScale({1 - 0.5f * squash, 1 + squash, 1 - 0.5f * squash});
}

}  // namespace Rollmira
