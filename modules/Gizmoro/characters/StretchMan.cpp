/*
 * Rolls a machine with a stretching neck that sets a block above its head or smashes the one that
 * is there. height is the wanted stretch and actualHeight_ the one shown: UpdateHeight limits the
 * first by the blocks above and lets the second catch up, and UpdateNeck draws it. During
 * DropBlock, isDroppingBlock_ makes Move and Lean bring the machine to the middle of its cell and
 * to a quarter turn, and presses are ignored.
 */
#include "modules/Gizmoro/characters/StretchMan.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Gizmoro/effects/BlockExplosion.h"
#include "modules/Gizmoro/effects/CraneBlock.h"
#include "modules/Gizmoro/effects/Followers.h"
#include "modules/Gizmoro/sounds/Sounds.h"

using namespace engine;

namespace Gizmoro {

constexpr float kDegrees = 180 / std::numbers::pi_v<float>, kHighest = 3.99f;

void StretchMan::Fields(FieldVisitor& f) {
  Character::Fields(f);
  f("head", head), f("stretchRoot", stretchRoot), f("leanParent", leanParent), f("ball", ball),
      f("rotationY", rotationY);
  f("marker", marker), f("rolling", rolling), f("stretchUpAudio", stretchUpAudio),
      f("stretchDownAudio", stretchDownAudio);
}

void StretchMan::OnStart() {
  Character::OnStart();
  bounds = {0.425f, 0.5f, 0.425f};
  UpdateNeck();
}
void StretchMan::willBecomeActive() {
  Character::willBecomeActive();
  coasts_ = false;
}
// It rolls on until it has come to rest.
void StretchMan::willDeactivateCharacter() {
  // Put back after the base call, so that the machine keeps its drive whatever that call does to
  // it.
  Vector2 drive = ballRotationSpeed;
  Character::willDeactivateCharacter();
  ballRotationSpeed = drive;
  coasts_ = true;
  marker->Owner().SetActive(false);
  for (const Ref<AudioSource>& sound : {stretchUpAudio, stretchDownAudio}) sound->Stop();
}

// Finds the lowest block above the machine; 7 means that there is none.
int StretchMan::HeightOverHead() const {
  for (int level = 2; level < 7; ++level)
    if (Blocks().hasBlockAtPosition(Place(), level)) return level;
  return 7;
}

void StretchMan::ForceUpdateHeight(float newHeight) {
  height = actualHeight_ = newHeight;
  UpdateNeck();
}

void StretchMan::OnFrame() {
  // UpdateHeight, Move and Lean divide by the frame's time.
  if (Time::DeltaTime() <= 0) return;
  if (!IsActiveCharacter() && !coasts_) return marker->Owner().SetActive(false);
  EaseDrive(coasts_);
  UpdateHeight();
  UpdateNeck();
  Move();
  if (coasts_ && ballRotationSpeed.Length() < 0.05f) coasts_ = false;
  marker->show(IsNearBlocks(Place()));
  marker->Owner().SetPosition({Snap(Place().x), Snap(actualHeight_) + 1, Snap(Place().z)});
  marker->Owner().SetRotation(Quaternion());
}

void StretchMan::UpdateHeight() {
  int over = HeightOverHead();
  // The body is one taller than height. A block at level 4 limits height to 2, where the body
  // fills levels 1 to 3.
  height = std::clamp(std::min(height, static_cast<float>(over - 2)), 0.f, kHighest);
  float before = actualHeight_;
  // The share is capped at 1, so a long frame cannot overshoot.
  actualHeight_ += (height - actualHeight_) * Clamp01(18 * Time::DeltaTime());
  maxHeight = std::min(over - 2, 4);
  NeckSound((actualHeight_ - before) / Time::DeltaTime());
  // Half of the body: a height of 3 gives 2. It follows height, so the bounds run ahead of a neck
  // that is still moving.
  bounds.y = (height + 1) / 2;
}

// A loop that has faded out is stopped, so that NeckSound can start it again.
static void SinkVolume(AudioSource& loop, float speed) {
  if (!loop.IsPlaying()) return;
  loop.SetVolume(std::max(0.f, loop.Volume() - speed * Time::DeltaTime()));
  if (loop.Volume() == 0) loop.Stop();
}

// A loop while it shoots up or drops; slowly it ticks.
void StretchMan::NeckSound(float speed) {
  constexpr float kFast = 5;
  if (std::abs(speed) > kFast) {
    AudioSource& loop = speed > 0 ? *stretchUpAudio : *stretchDownAudio;
    loop.SetVolume(1);
    if (!loop.IsPlaying()) loop.Play();
    return SinkVolume(speed > 0 ? *stretchDownAudio : *stretchUpAudio, 14);
  }
  for (const Ref<AudioSource>& loop : {stretchUpAudio, stretchDownAudio}) SinkVolume(*loop, 4);
  // It ticks when the height has passed into another stretch of 0.3: at 1.6 the index is 5, which
  // gives 0.95 below.
  int index = static_cast<int>(actualHeight_ / 0.3f);
  if (index != std::exchange(heightIndex_, index))
    AudioManager::Play("stretchOneStep", 0.8f + 0.03f * static_cast<float>(index));
}

// Its bars fold like scissors.
void StretchMan::UpdateNeck() {
  constexpr float kBar = 0.36f;
  head->SetLocalPosition({0, actualHeight_ + 0.35f, 0});
  int bars = stretchRoot->ChildCount();
  // The first bar sits at 0 and the last one 0.3 above actualHeight_, so there must be at least
  // two. A rise of 0.18 on a bar of 0.36 gives 30 degrees; from 0.36 on the bars stand upright.
  float step = (actualHeight_ + 0.3f) / static_cast<float>(bars - 1);
  float angle = std::asin(std::min(step / kBar, 1.f)) * kDegrees;
  for (int i = 0; i < bars; ++i) {
    stretchRoot->Child(i).SetLocalPosition({0, static_cast<float>(i) * step, 0});
    stretchRoot->Child(i).SetLocalEulerAngles({i % 2 ? -angle : angle, 0, 0});
  }
}

void StretchMan::Move() {
  float seconds = Time::DeltaTime();
  Vector3 step = CameraRelative(ballRotationSpeed * 0.5f) * seconds;
  if (isDroppingBlock_)
    step = MoveTowards(Place(), {Snap(Place().x), 0, Snap(Place().z)}, 3 * seconds) - Place();
  Vector3 moved = Roll(step);
  // The ball turns by what Roll returns, not by the step that was asked for.
  ball->RotateAround(ball->Position(), {1, 0, 0}, moved.z * 150);
  ball->RotateAround(ball->Position(), {0, 0, -1}, moved.x * 150);
  Lean(moved);
  if (rolling) RollingSound(*rolling, moved.Length() / seconds, 0.4f, 0.5f);
}

// Forward as it goes, and it turns to where it goes.
void StretchMan::Lean(const Vector3& moved) {
  if (isDroppingBlock_) return StandStraight();
  Vector3 speed = moved / Time::DeltaTime();
  lean_ = Lerp(lean_, speed * 3.5f, 5 * Time::DeltaTime());
  leanParent->SetRotation(Quaternion::Euler({lean_.z, 0, -lean_.x}));
  // Too slow to give a clear direction, it keeps its yaw.
  if (speed.Length() < 0.3f) return;
  float yaw = std::atan2(speed.x, speed.z) * kDegrees;
  rotationY->SetLocalEulerAngles(
      {0, MoveTowardsAngle(rotationY->LocalEulerAngles().y, yaw, 360 * Time::DeltaTime()), 0});
}

// Toward the nearest quarter, to set its block down straight.
void StretchMan::StandStraight() {
  lean_ = Lerp(lean_, {}, Clamp01(5 * Time::DeltaTime()));
  leanParent->SetRotation(Quaternion::Euler({lean_.z, 0, -lean_.x}));
  float yaw = rotationY->LocalEulerAngles().y;
  rotationY->SetLocalEulerAngles({0, MoveTowardsAngle(yaw, Snap(yaw / 90) * 90, 180 * Time::DeltaTime()), 0});
}

void StretchMan::ButtonPressed(bool pressed) {
  if (!pressed || isDroppingBlock_) return;
  // At level 2 the body reaches up to 3. If level 4 is empty a block fits there; if the lowest
  // block is in it, that one is smashed, unless the place is occupied.
  int over = HeightOverHead(), level = static_cast<int>(Snap(actualHeight_));
  if (over >= level + 3)
    StartRoutine(DropBlock());
  else if (over == level + 2 && !IsOccupied(Place() + Vector3(0, height + 1, 0)))
    SmashBlock();
}

Routine StretchMan::DropBlock() {
  isDroppingBlock_ = true;
  ballRotationSpeed = {};
  Play("Create");
  Ref<CraneBlock> held =
      CraneBlock::Take(head->Position() + Vector3(0, 0.65f, 0), CurrentType(), 8, head.Get());
  // The held block grows for 0.5 seconds and waits until 0.7; then it is given back and a real one
  // goes into the world.
  for (float time = 0; time < 0.7f; time += Time::DeltaTime()) {
    held->Owner().SetLocalScale(Clamp01(time / 0.5f));
    co_await NextFrame();
  }
  held->GiveBack();
  Block block;
  block.type = static_cast<uint8_t>(CurrentType());
  Blocks().addBlockAtPosition(Place(), block, static_cast<int>(Snap(height)) + 1);
  AudioManager::Play("blockPlacedStretch");
  isDroppingBlock_ = false;
}

void StretchMan::SmashBlock() {
  Play("Destroy");
  // The block right on the head: at height 2 that is level 4, which begins at 3.
  int level = static_cast<int>(Snap(actualHeight_)) + 2;
  BlockExplosion::Explode({Snap(Place().x), static_cast<float>(level - 1), Snap(Place().z)},
                          Blocks().removeBlockAtPosition(Place(), level));
}

}  // namespace Gizmoro
