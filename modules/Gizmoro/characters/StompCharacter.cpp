/*
 * Runs a machine over the ground and lets it jump by its own simple physics. Run moves it sideways
 * through Roll, Fly changes altitude_, and OnFrame then writes altitude_ as the height, replacing
 * whatever Roll has left there. A first press jumps, a second one in the air stomps, and Land
 * clears both states.
 */
#include "modules/Gizmoro/characters/StompCharacter.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "modules/Gizmoro/effects/PaintSplatter.h"
#include "modules/Gizmoro/sounds/Sounds.h"

using namespace engine;

namespace Gizmoro {

void StompCharacter::Fields(FieldVisitor& f) {
  Character::Fields(f);
  f("moveSpeed", moveSpeed), f("jumpHeight", jumpHeight), f("gravity", gravity), f("stompSpeed", stompSpeed);
}

void StompCharacter::OnFrame() {
  // Run divides by the frame's time, so it must not be zero.
  if (Time::DeltaTime() <= 0) return;
  EaseDrive();
  Run();
  if (jumping_) Fly();
  Vector3 at = Place();
  PutAt({at.x, altitude_, at.z});
}

void StompCharacter::Run() {
  constexpr float kDegrees = 180 / std::numbers::pi_v<float>, kStride = 1.3f, kDriveShare = 0.03f;
  float seconds = Time::DeltaTime();
  Vector3 before = Place(), drive = CameraRelative(ballRotationSpeed * (moveSpeed * kDriveShare));
  Roll(drive * seconds);
  // Measured after Roll, so a machine that is held back stands idle and makes no steps, though it
  // still turns toward the drive.
  Vector3 moved = Place() - before;
  moved.y = 0;
  float speed = moved.Length() / seconds;
  if (drive.Length() > 0.3f) {
    float yaw = std::atan2(drive.x, drive.z) * kDegrees;
    characterModel->SetEulerAngles(
        {0, MoveTowardsAngle(characterModel->EulerAngles().y, yaw, 360 * seconds), 0});
  }
  if (jumping_ || IsPlaying("Land")) return;
  GoOnPlaying(speed > 0.4f ? "Walk" : "Idle");
  walked_ += moved.Length();
  if (walked_ < kStride) return;
  walked_ = 0;
  AudioManager::Play("footstep1", 0.6f);
}

// A block that hangs above stops it.
float StompCharacter::Ceiling() const {
  // With the lowest block at level 5 and a bounds.y of 1, the feet may rise to 4 - 2 = 2. Where no
  // block hangs, the limit is 100.
  float ceiling = 100;
  for (float x : {-radius_, radius_})
    for (float z : {-radius_, radius_})
      if (int lowest = Blocks().lowestBlockHeight(Place() + Vector3(x, 0, z)); lowest > 0)
        ceiling = std::min(ceiling, static_cast<float>(lowest - 1) - 2 * bounds.y);
  return std::max(0.f, ceiling);
}

void StompCharacter::Fly() {
  constexpr float kFastest = 20;
  float seconds = Time::DeltaTime();
  verticalSpeed_ = std::max(verticalSpeed_ - gravity * seconds, -kFastest);
  altitude_ += verticalSpeed_ * seconds;
  if (float ceiling = Ceiling(); altitude_ > ceiling) {
    altitude_ = ceiling;
    // With its upward speed gone, it starts to fall instead of sticking to the block.
    verticalSpeed_ = std::min(verticalSpeed_, 0.f);
  }
  if (altitude_ <= 0) Land();
}

void StompCharacter::Land() {
  static const Color kDust{0.95f, 0.9f, 0.78f};
  PaintSplatter::Play("Dust", {Place().x, 0.1f, Place().z}, kDust, stomping_);
  AudioManager::Play("landing", stomping_ ? 0.55f : 0.8f);
  if (stomping_) AudioManager::Play("blockBreak0", 0.5f, 0.6f);
  Play("Land", stomping_ ? 0.7f : 1.f);
  // Cleared only now, since dust, sounds and clip depend on stomping_.
  jumping_ = stomping_ = false;
  altitude_ = 0;
}

void StompCharacter::ButtonPressed(bool pressed) {
  if (!pressed || stomping_) return;
  if (jumping_) {
    stomping_ = true;
    verticalSpeed_ = -stompSpeed;
    return AudioManager::Play("falling", 1.2f);
  }
  jumping_ = true;
  // The speed that just reaches jumpHeight: sqrt(2 * 5 * 60) is about 24.5.
  verticalSpeed_ = std::sqrt(2 * jumpHeight * gravity);
  Play("Fall");
  AudioManager::Play("jumping", 0.7f);
}

}  // namespace Gizmoro
