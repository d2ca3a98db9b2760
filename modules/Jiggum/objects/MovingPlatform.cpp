/*
 * Moves a platform to and fro along a straight way, at a place worked out from the play time and
 * two saved bytes. CalculateVelocity finds this frame's step and Move adds it later. When a new
 * way or a delay shifts the clock's place, syncProgress_ keeps the one shown and SyncProgress
 * brings the two together. While the platform is held, the clock is ignored until the glide into
 * place ends.
 */
#include "modules/Jiggum/objects/MovingPlatform.h"

#include <algorithm>
#include <cmath>

using engine::Vector2;

namespace Jiggum {

static constexpr int MOVEMENT_GRID_SIZE = 4, kPivotRow = 4, kFarthest = 3;
static constexpr float PER_BLOCK_MOVEMENT_DURATION = 2, kSlot = 2, kCatchUp = 1.3f, kGlide = 0.2f,
                       LERP_INTO_PLACE_MIN_DURATION = 0.1f;
static constexpr Vector2 originalPlatformPosition{0.5f, 0};

Vector2 MovingPlatform::HalfWay() const {
  // The byte holds x as its rest by 4 and y + 4 above it: the default 18 gives x 2 and row 4, so
  // {2, 0}.
  const Vector2 way{static_cast<float>(MovementGridPosition % MOVEMENT_GRID_SIZE),
                    static_cast<float>(MovementGridPosition / MOVEMENT_GRID_SIZE - kPivotRow)};
  return way.x == 0 && way.y == 0 ? Vector2(2, 0) : way;  // a damaged file may say that it stands still
}
float MovingPlatform::CycleDuration() const {
  // The longer axis sets the time: {2, 0} gives 2 * 2 * 2 = 8 seconds there and back.
  return std::max(HalfWay().x, std::abs(HalfWay().y)) * 2 * PER_BLOCK_MOVEMENT_DURATION;
}
float MovingPlatform::CurrentProgress(float playTime) const {
  return std::fmod(playTime + kSlot * Timeslot, CycleDuration()) / CycleDuration();
}

// Slow where it turns.
Vector2 MovingPlatform::PlatformPositionAtProgress(float progress) const {
  return Vector2(0.5f, 0) + HalfWay() * std::cos(2 * engine::kPi * progress);
}

// Never backwards: it waits for the clock, or hurries after it.
float MovingPlatform::SyncProgress(float progress, float seconds) {
  const float gap = std::abs(progress - syncProgress_);
  // Progress is a circle. With 0.9 shown and the clock at 0.1 the gap is 0.8, so 0.9 becomes -0.1
  // and the clock is 0.2 ahead, not 0.8 behind.
  if (gap > 1 - gap) (syncProgress_ > progress ? syncProgress_ : progress) -= 1;
  if (progress < syncProgress_) {
    syncProgress_ -= std::floor(syncProgress_);
    previousProgress_ = progress;
    return syncProgress_;
  }
  const float behind = progress - syncProgress_;
  float advanced = progress - previousProgress_;
  if (advanced < 0) advanced += 1;
  // At least 1.3 times the clock's own step, so it gains on the clock, but never past it.
  const float shown = syncProgress_ + std::min(std::max(behind * seconds, kCatchUp * advanced), behind);
  syncProgress_ = std::abs(progress - shown) < 0.001f ? NO_PROGRESS_SYNC : shown;
  previousProgress_ = progress;
  return shown < 0 ? shown + 1 : shown;
}

// Beyond its farthest cells it hardly follows.
static float Overshoot(float way) {
  const float inside = engine::Clamp(way, -static_cast<float>(kFarthest), static_cast<float>(kFarthest));
  return inside + (way - inside) * 0.1f;
}

void MovingPlatform::TakePan() {
  draggedWay_ = HalfWay();
  isHeld_ = true;
}

// The ends of its way go along.
void MovingPlatform::DragTo(Cell offset, float seconds) {
  draggedWay_ = {Overshoot(static_cast<float>(offset.x)), Overshoot(static_cast<float>(offset.y))};
  currentPosition_ +=
      (originalPlatformPosition + draggedWay_ - currentPosition_) * engine::Clamp01(seconds * 5);
}

void MovingPlatform::StartLerpIntoPlace(Cell offset, float playTime) {
  lerpStartPosition_ = currentPosition_;
  UpdateNewExtremePoint(offset, playTime);
  // UpdateNewExtremePoint has put the platform at its new end. That becomes the target, and the
  // platform goes back to where the glide starts.
  lerpTargetPosition_ = std::exchange(currentPosition_, lerpStartPosition_);
  draggedWay_ = HalfWay();
  lerpIntoPlaceDuration_ = std::max(LERP_INTO_PLACE_MIN_DURATION,
                                    engine::Distance(lerpTargetPosition_, lerpStartPosition_) * kGlide);
  lerpTime_ = 0;
}

void MovingPlatform::LerpIntoPlace(float playTime, float seconds) {
  if (lerpTime_ < 0) return;
  lerpTime_ += seconds;
  currentPosition_ = engine::Lerp(lerpStartPosition_, lerpTargetPosition_,
                                  engine::SmoothStep(0, 1, lerpTime_ / lerpIntoPlaceDuration_));
  if (lerpTime_ < lerpIntoPlaceDuration_) return;
  lerpTime_ = -1;
  isHeld_ = false;
  previousProgress_ = CurrentProgress(playTime);
}

void MovingPlatform::CalculateVelocity(float playTime, float seconds) {
  if (isHeld_) {
    step_ = velocity_ = {};
    return LerpIntoPlace(playTime, seconds);
  }
  float progress = CurrentProgress(playTime);
  if (syncProgress_ != NO_PROGRESS_SYNC) progress = SyncProgress(progress, seconds);
  if (std::exchange(isFirstFrame_, false)) currentPosition_ = PlatformPositionAtProgress(progress);
  step_ = PlatformPositionAtProgress(progress) - currentPosition_;
  velocity_ = seconds > 0 ? step_ / seconds : Vector2();
}

void MovingPlatform::UpdateTimeslotForProgress(float progress, float playTime) {
  const float cycle = CycleDuration();
  // Slots are rounded up: with a cycle of 8, playTime 5 and progress 0 this gives 3 / 2, so slot
  // 2, and the clock is 1 second ahead. SyncProgress then makes up for it.
  Timeslot = static_cast<uint8_t>(
      std::ceil((cycle - std::fmod(playTime - cycle * progress + cycle, cycle)) / kSlot));
  syncProgress_ = progress;
  previousProgress_ = CurrentProgress(playTime);
}

void MovingPlatform::UpdateNewExtremePoint(Cell offset, float playTime) {
  Cell way{std::clamp(offset.x, -kFarthest, kFarthest), std::clamp(offset.y, -kFarthest, kFarthest)};
  float progress = 0;
  if (way == Cell{}) {
    way = {1, 0};
  } else if (way.x < 0 || (way.x == 0 && way.y > 0)) {  // the same way, seen from its other end
    // {-2, 1} is stored as {2, -1} with progress 0.5, since the byte has no room for a negative x.
    way = Cell{} - way;
    progress = 0.5f;
  }
  MovementGridPosition = static_cast<uint8_t>(way.x + MOVEMENT_GRID_SIZE * (way.y + kPivotRow));
  UpdateTimeslotForProgress(progress, playTime);
  currentPosition_ = PlatformPositionAtProgress(progress);
}

void MovingPlatform::Delay(float playTime) {
  // The shown place is kept before the clock goes back by one slot, so SyncProgress holds the
  // platform until the clock has caught up. Slot 0 of 4 wraps to 3.
  if (syncProgress_ == NO_PROGRESS_SYNC) syncProgress_ = CurrentProgress(playTime);
  const int slots = static_cast<int>(CycleDuration() / kSlot);
  Timeslot = static_cast<uint8_t>((Timeslot - 1 + slots) % slots);
  previousProgress_ = CurrentProgress(playTime);
}

}  // namespace Jiggum
