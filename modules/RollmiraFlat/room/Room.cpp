/*
 * Animates the things around the kitchen: a door with a bell, sliding screens, swinging objects, a
 * clock, a figure with changing eyes and a trail of wind. Each has its own Tick and keeps its own
 * state. Those that react to the game read the camera or the selected station from Game, and the
 * door waits for OpenCloseDoor.
 */
#include "modules/RollmiraFlat/room/Room.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/RollmiraFlat/game/CameraManager.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/stations/StationManager.h"

using namespace engine;

namespace RollmiraFlat {

// --- The door

void BackgroundDoor::Fields(FieldVisitor& f) {
  f("door", door), f("bell", bell), f("street", street);
  f.Operation("ToggleDoorState", this, &BackgroundDoor::ToggleDoorState);
}

void BackgroundDoor::OpenCloseDoor(bool open) {
  // Asking for the state it already has must not ring the bell again.
  if (open == doorOpen_) return;
  doorOpen_ = open;
  ring_.Push(500);
  // Full volume up to 6 away from the camera, half at 16, none from 26 on.
  float near =
      Clamp01(1.3f - std::abs(Game::Instance()->cameraManager->Place().x - Owner().Position().x) / 20);
  Game::Play(Sound::Bell, open ? 1 : 0.9f, near);
}

// Seen from the front, an open door is narrow.
void BackgroundDoor::Tick() {
  amount_ = Lerp(amount_, doorOpen_ ? 1 : 0, Share(6));
  // Fully open it is 0.18 wide and 1.04 high.
  door->SetLocalScale({1 - 0.82f * amount_, 1 + 0.04f * amount_, 1});
  bell->SetLocalEulerAngles({0, 0, ring_.Step(300, 2.5f)});
  // The street gets louder as the door opens and is silent once it has closed.
  street->SetVolume(0.25f * amount_);
}

// --- The screens

void MagicBackgroundWall::Fields(FieldVisitor& f) {
  f("leftJoint", leftJoint), f("rightJoint", rightJoint), f("extendAmount", extendAmount);
}

void MagicBackgroundWall::Setup() {
  // The authored places are kept, because Tick sets each position from them and not from the last
  // frame.
  leftStart_ = leftJoint->LocalPosition().XY();
  rightStart_ = rightJoint->LocalPosition().XY();
}

void MagicBackgroundWall::Tick() {
  bool extend = Game::Instance()->stationManager->IsAt(StationType::FoodPreparation);
  extended_ = Lerp(extended_, extend ? extendAmount : 0, Share(3));
  leftJoint->SetLocalPosition(leftStart_ - Vector2(extended_, 0));
  rightJoint->SetLocalPosition(rightStart_ + Vector2(extended_, 0));
}

// --- What hangs

void SinRotateObject::Fields(FieldVisitor& f) {
  f("moveSpeed", moveSpeed), f("rotationMagnitude", rotationMagnitude), f("sinTime", sinTime);
  f.Operation("Push", this, &SinRotateObject::Push);
}

void SinRotateObject::Tick() {
  // A push dies away by itself; until then it adds up to 14 degrees for each unit and speeds up
  // the swing.
  push_ = Lerp(push_, 0, Share(0.8f));
  // The phase is summed up frame by frame, so a change of speed doesn't make the angle jump.
  sinTime += Time::DeltaTime() * moveSpeed * (1 + 2 * push_);
  Owner().SetLocalEulerAngles({0, 0, (rotationMagnitude + 14 * push_) * std::sin(sinTime)});
}

// --- The clock

void Clock::Fields(FieldVisitor& f) {
  f("hoursTrans", hoursTrans), f("minutesTrans", minutesTrans), f("secondsTrans", secondsTrans);
}

void Clock::Tick() {
  // Needs the engine:: in front, since the Clock of this namespace would be found first.
  int64_t now = engine::Clock::UtcMilliseconds();
  // The offset comes in minutes, and adding it gives local time.
  int64_t seconds = now / 1000 + engine::Clock::UtcOffsetMinutes(now) * 60;
  int second = static_cast<int>(seconds % 60);
  // Only a new second pushes the hand, which then wobbles around its mark like a real one.
  if (second != second_) tick_.Push(150);
  second_ = second;
  // Both hands move smoothly between marks. At 14:30 the hours are 2.5, so the hour hand stands at
  // -75 degrees and the minute hand at -180.
  float minutes = static_cast<float>(seconds % 3600) / 60, hours = static_cast<float>(seconds % 43200) / 3600;
  secondsTrans->SetLocalEulerAngles({0, 0, -6.f * static_cast<float>(second) + tick_.Step(500, 14)});
  minutesTrans->SetLocalEulerAngles({0, 0, -6 * minutes});
  hoursTrans->SetLocalEulerAngles({0, 0, -30 * hours});
}

void Daruma::Tick() {
  const CameraManager& camera = *Game::Instance()->cameraManager;
  // The margin of a tenth makes sure that it is well past the edge before it changes.
  bool outOfView = std::abs(Owner().Position().x - camera.Place().x) > camera.HalfWidth() * 1.1f;
  // Changes once on the way out and not in every frame away, so nobody sees it happen.
  if (outOfView && !outOfView_) selectedEyeIndex_ = (selectedEyeIndex_ + 1) % eyes.size();
  outOfView_ = outOfView;
  picture->SetSprite(eyes[selectedEyeIndex_]);
}

void WindTrail::Tick() {
  constexpr float kPause = 3, kBlow = 1.8f;
  time_ += Time::DeltaTime();
  // One round takes 4.8 seconds: 1.8 of wind and 3 of rest.
  if (time_ > kBlow + kPause) {
    time_ = 0;
    height_ = Random::Range(-0.7f, 0.7f);
    // Drops what is left of the old trail before the next gust starts again on the left at a new
    // height.
    trail->Clear();
  }
  // The loop runs while share goes from 0.4 to 0.6: one circle with a radius of 0.4. At 0.5 it is
  // half way round and 0.8 higher.
  float share = Clamp01(time_ / kBlow), loop = Clamp01((share - 0.4f) * 5) * 2 * kPi;
  trail->SetEmitting(share < 1);
  Owner().SetLocalPosition({width * (share - 0.5f) - 0.4f * std::sin(loop),
                            height_ + 0.12f * std::sin(share * 9) + 0.4f * (1 - std::cos(loop))});
}

}  // namespace RollmiraFlat
