/*
 * Runs three controls that are turned by finger: a ball that sets a rolling speed, a lever that
 * sets an angle and a direction, and a wheel that sets a height. Finger events change the
 * control's state, or for the ball the character's speed itself. OnFrame then lets the motion die
 * down, passes values on and redraws. RoundDots places the marks of the ball and the height wheel.
 */
#include "modules/Gizmoro/gui/HUDDials.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "modules/Gizmoro/sounds/Sounds.h"

using namespace engine;

namespace Gizmoro {

constexpr float kDegrees = 180 / std::numbers::pi_v<float>;

// --- Dots

// Spread evenly: each a golden angle further, and a step lower.
void RoundDots::PlaceOnBall(const Quaternion& turn, float radius) {
  int count = parent_->ChildCount();
  for (int i = 0; i < count; ++i) {
    // The half step keeps dots off the poles: four dots get the heights 0.75, 0.25, -0.25 and
    // -0.75.
    float height = 1 - 2 * (static_cast<float>(i) + 0.5f) / static_cast<float>(count),
          around = static_cast<float>(i) * 2.39996f;
    // The radius of the ball's circle at this height, which keeps each place at length 1 before
    // the turn.
    float across = std::sqrt(1 - height * height);
    Vector3 place = turn * Vector3(std::cos(around) * across, height, std::sin(around) * across);
    SceneObject& dot = parent_->Child(i);
    dot.SetActive(place.z < -0.05f);  // the viewer is at the near side
    dot.SetLocalPosition({place.x * radius, place.y * radius, 0});
    dot.SetLocalEulerAngles({0, 0, std::atan2(place.y, place.x) * kDegrees});
    // The dot's x axis now points away from the centre, so this narrows it towards the rim, as on
    // a real ball.
    dot.SetLocalScale({std::max(0.1f, -place.z), 1, 1});
  }
}
void RoundDots::PlaceOnWheel(float degrees, float radius) {
  int count = parent_->ChildCount();
  for (int i = 0; i < count; ++i) {
    // With eight notches they stand 45 degrees apart, and a turn of 45 brings each to its
    // neighbour's place.
    float angle = (degrees + 360.f * static_cast<float>(i) / static_cast<float>(count)) / kDegrees;
    parent_->Child(i).SetActive(std::cos(angle) > 0.05f);
    parent_->Child(i).SetLocalPosition({0, std::sin(angle) * radius, 0});
    parent_->Child(i).SetLocalScale({1, std::max(0.1f, std::cos(angle)), 1});
  }
}

// --- Ball

void HUDBall::Fields(FieldVisitor& f) { f("dots", dots), f("rolling", rolling); }
void HUDBall::OnStart() { ball_.Collect(*dots); }
void HUDBall::OnEnable() {
  if (targetCharacter) targetCharacter->isIdling = false;
}
void HUDBall::LetGo() {
  targetCharacter->isIdling = true;
  if (rolling) rolling->Stop();
}

void HUDBall::FingerMove(Vector2, Vector2 way) {
  Vector2& drive = targetCharacter->ballRotationSpeed;
  drive = Lerp(drive, way, 20 * Time::DeltaTime());
}

void HUDBall::OnFrame() {
  if (!targetCharacter) return;
  Vector2& drive = targetCharacter->ballRotationSpeed;
  drive = Lerp(drive, {}, 2 * Time::DeltaTime());
  // Slow rolling is braked harder, so that the ball comes to rest instead of creeping on.
  if (drive.Length() < 2.5f) drive = Lerp(drive, {}, 4 * Time::DeltaTime());
  float degrees = 18 * Time::DeltaTime();
  // The new turn is multiplied from the left, so it goes about the screen's axes, however the ball
  // already lies.
  turn_ = Quaternion::Euler({drive.y * degrees, -drive.x * degrees, 0}) * turn_;
  ball_.PlaceOnBall(turn_, 78);
  float speed = drive.Length();
  timeOfUsage += speed > 2 ? 0.05f : 0.f;
  if (!rolling) return;
  // The volume starts from zero at this speed, so the sound sets in without a jump. It is full at
  // 11; the pitch rises until 40.
  if (speed <= 1) return rolling->Stop();
  rolling->SetPitch(0.6f + std::min(0.01f * speed, 0.4f));
  rolling->SetVolume(0.4f * Clamp01((speed - 1) * 0.1f));
  if (!rolling->IsPlaying()) rolling->Play();
}

// --- Lever

float HUDWheel::AngleAt(Vector2 position) const {
  Vector2 from = FromCenter(position);
  // With x first the angle counts clockwise from straight up: a finger 60 to the right of the
  // centre gives 45 degrees.
  return std::atan2(from.x, from.y + 60) * kDegrees;  // it hangs from below its picture
}
void HUDWheel::FingerMove(Vector2 position, Vector2) {
  // Only the way since the press counts: pressed at 5 degrees and moved to 12, the lever stands at
  // 7.
  angle_ = std::clamp(AngleAt(position) - offset_, -maxAngle, maxAngle);
}
void HUDWheel::FingerUp() {
  constexpr float kSilent = 10;
  if (angle_ <= -kSilent) AudioManager::Play("wheelRelease");
}
void HUDWheel::LetGo() {
  angle_ = 0;
  targetCharacter->wheelAngle = 0;
  targetCharacter->wheelDirection = 0;
}

void HUDWheel::OnFrame() {
  constexpr float kDeadZone = 10;
  if (!targetCharacter || isDisabled_) return;
  targetCharacter->wheelAngle = angle_;
  targetCharacter->wheelDirection = angle_ > kDeadZone ? 2 : angle_ < -kDeadZone ? 1 : 0;
  if (targetCharacter->wheelDirection) timeOfUsage += 3;
  // The cast cuts towards zero, so all between -10 and 10 is step 0. The index also follows the
  // lever's way back, but silently.
  if (int index = static_cast<int>(angle_ / 10); index != index_) {
    index_ = index;
    if (IsHeld()) AudioManager::Play("rotateWheel");
  }
  if (!IsHeld()) angle_ = MoveTowards(angle_, 0, 90 * Time::DeltaTime());
  stick->SetLocalEulerAngles({0, 0, -angle_ * 2});
}

// --- Height

void HUDScrollWheel::OnStart() {
  wheel_.Collect(*notches);
  // OnFrame writes height_ to the character, so without this the machine would be sent to height
  // 0.
  if (targetCharacter) height_ = targetCharacter->height;
}

void HUDScrollWheel::FingerDown(Vector2 position) {
  targetCharacter->draggingScrollWheel = true;
  lastY_ = FromCenter(position).y;
  speed_ = 0;
  timeOfUsage += 1.5f;
}

// Beyond its ends the wheel follows less and less.
void HUDScrollWheel::FingerMove(Vector2 position, Vector2) {
  float y = FromCenter(position).y, way = (y - lastY_) / unitsPerBlock,
        highest = static_cast<float>(targetCharacter->maxHeight);
  lastY_ = y;
  // FingerDown left zero here, so the first move sets the speed outright and later ones are
  // smoothed.
  speed_ = speed_ == 0 ? way : Lerp(speed_, way, 100 * Time::DeltaTime());
  float beyond = way > 0 ? height_ + way - highest : -(height_ + way);
  if (beyond > 0) {
    // With the top at 5, a move of 0.2 from 4.9 goes 0.1 beyond and shrinks to 0.16. From half a
    // block beyond, nothing is left of it.
    way *= 1 - std::min(2 * beyond, 1.f);
    speed_ = 0;
  }
  height_ += way;
}

void HUDScrollWheel::Coast() {
  float highest = static_cast<float>(targetCharacter->maxHeight);
  if (std::abs(speed_) < 0.03f) {
    // Nearly at rest, the wheel settles on the closest whole block within range: 2.4 goes to 2.
    height_ = Lerp(height_, std::clamp(std::nearbyint(height_), 0.f, highest), 5 * Time::DeltaTime());
    return;
  }
  height_ += speed_;
  if (height_ > highest + 0.2f || height_ < -0.2f) speed_ = Lerp(speed_, 0, 45 * Time::DeltaTime());
  // Coasting may overshoot by 0.2; once slow, the branch above draws it back.
  height_ = std::clamp(height_, -0.2f, highest + 0.2f);
  speed_ = Lerp(speed_, 0, 5 * Time::DeltaTime());
}

void HUDScrollWheel::OnFrame() {
  if (!targetCharacter) return;
  targetCharacter->height = height_;
  if (!IsHeld()) Coast();
  wheel_.PlaceOnWheel(45 * height_, 88);
}

}  // namespace Gizmoro
