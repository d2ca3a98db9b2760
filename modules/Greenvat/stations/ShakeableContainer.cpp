/*
 * Moves one container between three conditions: held and turned over, flying back, and at rest,
 * where returning_ is above 1. Grab, Drag and Release set up a move; Tick carries it out and tells
 * the caller what came of it. After News::Shaken the caller is to call TakePiece, which uses up
 * the stored shake. Painting works in the container's own coordinates around its middle.
 */
#include "modules/Greenvat/stations/ShakeableContainer.h"

#include "engine/core/Random.h"

using namespace engine;

namespace Greenvat {

static constexpr float kHeight = 1.9f, kUpsideDown = 168, kThreshold = 2, kDragSpeed = 25, kReturnSpeed = 10;
static constexpr Color kSack{0.60f, 0.42f, 0.26f, 1}, kPaper{0.96f, 0.89f, 0.76f, 1},
    kGlass{0.92f, 0.98f, 1, 0.72f}, kPotion{0.69f, 0.42f, 0.88f, 1}, kCork{0.91f, 0.36f, 0.62f, 1},
    kTin{0.61f, 0.77f, 0.24f, 1}, kCream{0.97f, 1, 0.88f, 1};

bool ShakeableContainer::Contains(Vector2 point) const {
  const Vector2 way = point - at_;
  return std::abs(way.x) < 1 && way.y > -0.3f && way.y < kHeight + 0.3f;
}

void ShakeableContainer::Grab(Vector2 finger) {
  isHeld_ = true;
  finger_ = finger;
  grip_ = finger - at_;
  shake_ = 0;
  cooldown_ = 0.25f;
}

void ShakeableContainer::Release() {
  isHeld_ = false;
  from_ = at_;
  turnFrom_ = turn_;
  returning_ = 0;
  // The time grows with the way: 4 units take 0.4 s, but 1 unit still takes 0.3 and 8 no more than
  // 0.5.
  returnTime_ = Clamp(Distance(at_, place_) / kReturnSpeed, 0.3f, 0.5f);
}

ShakeableContainer::News ShakeableContainer::Tick(float seconds) {
  // A damped spring pulls the liquid back to level. Its steps are cut to 0.02 s, as a long frame
  // could make it overshoot and grow.
  sloshSpeed_ += (-slosh_ * 90 - sloshSpeed_ * 3) * std::min(seconds, 0.02f);
  slosh_ = Clamp(slosh_ + sloshSpeed_ * std::min(seconds, 0.02f), -0.3f, 0.3f);
  if (isHeld_) {
    const Vector2 before = at_;
    at_ = Lerp(at_, finger_ - grip_, seconds * kDragSpeed);
    // Leans with the sideways speed: at 5 units a second to the right the goal is 168 - 6 = 162
    // degrees, and it stays within 154 to 182.
    turn_ =
        Lerp(turn_, kUpsideDown - Clamp((at_.x - before.x) / std::max(seconds, 0.001f) * 1.2f, -14.0f, 14.0f),
             seconds * 10);
    const Vector2 way = at_ - before;
    sloshSpeed_ += way.x * 5;
    // No shake counts in the first quarter second after the grab; a frame without time would
    // divide by zero below.
    if ((cooldown_ -= seconds) > 0 || seconds <= 0) return News::None;
    shake_ = Lerp(shake_, std::abs(way.y) / seconds, seconds * 2);
    // A turn of more than 120 degrees from the last way doubles the shake, so going back and forth
    // reaches the threshold sooner than one long pull.
    if (Dot(way.Normalized(), wayBefore_) < -0.5f) shake_ *= 2;
    wayBefore_ = way.Normalized();
    return shake_ > kThreshold ? News::Shaken : News::None;
  }
  if (returning_ > 1) return News::None;
  returning_ += seconds / returnTime_;
  const float t = Clamp01(returning_), way = SmoothStep(0, 1, t);
  at_ = Lerp(from_, place_, way) + Vector2(0, 0.9f * std::sin(t * kPi));
  turn_ = Lerp(turnFrom_, 0, t * 1.6f);
  // Landed comes once, in the tick that passes 1; from then on the early return above answers
  // None.
  return returning_ > 1 ? News::Landed : News::None;
}

// At its top, which is down while it is held.
Vector2 ShakeableContainer::Opening() const {
  // Upright, 0 + 90 degrees points up and gives a point 2 above at_; a turn of 180 points down and
  // gives one 0.1 below it.
  const float angle = (turn_ + 90) * kDegToRad;
  return at_ + Vector2(0, kHeight / 2) + Vector2(std::cos(angle), std::sin(angle)) * (kHeight / 2 + 0.1f);
}

NutrientPiece ShakeableContainer::TakePiece() {
  const Vector2 up = (Opening() - at_ - Vector2(0, kHeight / 2)).Normalized();
  // Has to be read before shake_ is zeroed. A shake of 3 throws with 4.5, and the throw stays
  // between 3 and 6.
  const float strength = 1.5f * std::max(shake_, kThreshold);
  shake_ = 0;
  return {type_, Opening() + Vector2(Random::Range(-0.15f, 0.15f), 0),
          up * std::min(strength, 6.0f) + Vector2(Random::Range(-0.6f, 0.6f), 0)};
}

// --- What is seen

void ShakeableContainer::Paint(PlantPainter& painter, Vector2 shelf) const {
  const Vector2 middle = at_ + Vector2(0, kHeight / 2) + (isHeld_ || returning_ <= 1 ? Vector2() : shelf);
  const float angle = turn_ * kDegToRad, size = isHeld_ ? 1.08f : 1;
  const Vector2 x = Vector2(std::cos(angle), std::sin(angle)) * size, y(-x.y, x.x);
  painter.SetPlace([=](Vector2 own) { return middle + x * own.x + y * own.y; });
  PaintContents(painter);
  painter.SetPlace({});
}

void ShakeableContainer::PaintContents(PlantPainter& painter) const {
  switch (type_) {
    case NutrientType::Manure:
      painter.Box({0, -0.1f}, {0.62f, 0.84f}, 0.3f, Darker(kSack));
      painter.Box({-0.12f, -0.1f}, {0.5f, 0.84f}, 0.3f, kSack);
      painter.Box({0, 0.76f}, {0.44f, 0.2f}, 0.12f, Darker(kSack, 0.35f));
      painter.Spot({-0.04f, -0.2f}, {0.36f, 0.4f}, kPaper);
      painter.Ball({-0.04f, -0.36f}, {0.24f, 0.12f}, kSack);
      painter.Ball({-0.04f, -0.2f}, {0.17f, 0.11f}, kSack);
      painter.Ball({-0.04f, -0.06f}, {0.09f, 0.09f}, kSack);
      break;
    case NutrientType::Chemical: {
      painter.Triangle({-0.2f, 0.5f}, {-0.72f, -0.8f}, {0.72f, -0.8f}, kGlass);
      painter.Triangle({-0.2f, 0.5f}, {0.72f, -0.8f}, {0.2f, 0.5f}, kGlass);
      painter.Box({0, 0.62f}, {0.2f, 0.2f}, 0.04f, kGlass);
      // The liquid leans to the side that the hand comes from.
      const float left = -0.15f + slosh_, right = -0.15f - slosh_;
      // With slosh_ at 0.3 the left edge stands at 0.15 and the right at -0.45, so the mean level
      // stays at -0.15.
      painter.Triangle({-0.46f, left}, {-0.72f, -0.8f}, {0.72f, -0.8f}, kPotion);
      painter.Triangle({-0.46f, left}, {0.72f, -0.8f}, {0.46f, right}, Darker(kPotion));
      painter.Box({0, -0.84f}, {0.74f, 0.1f}, 0.09f, Darker(kPotion));
      painter.Spot({-0.22f, -0.5f}, {0.09f, 0.09f}, {1, 1, 1, 0.6f});
      painter.Spot({0.08f, -0.36f}, {0.06f, 0.06f}, {1, 1, 1, 0.6f});
      painter.Box({0, 0.86f}, {0.3f, 0.12f}, 0.08f, kCork);
      break;
    }
    case NutrientType::Fertilizer:
      painter.Box({0, -0.08f}, {0.56f, 0.86f}, 0.12f, Darker(kTin));
      painter.Box({-0.13f, -0.08f}, {0.43f, 0.86f}, 0.12f, kTin);
      painter.Box({0, 0.82f}, {0.48f, 0.14f}, 0.08f, Darker(kTin, 0.3f));
      for (float x : {-0.22f, 0.0f, 0.22f}) painter.Spot({x, 0.92f}, {0.05f, 0.03f}, kCream);
      painter.Blade({-0.02f, -0.5f}, 62, 0.72f, 0.34f, kCream, 20);
      painter.Blade({-0.02f, -0.5f}, 122, 0.6f, 0.3f, kCream, -20);
      break;
  }
}

void ShakeableContainer::PaintPiece(PlantPainter& painter, const NutrientPiece& piece) {
  // Full size until decay 3, then it shrinks to nothing at 4: 3.5 leaves half. Once it lies it is
  // flattened to 0.6 of its height.
  const float left = 1 - Clamp01(piece.decay - 3), flat = piece.decay > 0 ? 0.6f : 1;
  switch (piece.type) {
    case NutrientType::Manure:
      painter.Ball(piece.at, Vector2(0.17f, 0.14f * flat) * left, kSack);
      break;
    case NutrientType::Chemical:
      painter.Ball(piece.at, Vector2(0.13f, 0.18f * flat) * left, kPotion);
      break;
    case NutrientType::Fertilizer:
      painter.Ball(piece.at, Vector2(0.12f, 0.12f * flat) * left, kTin);
      break;
  }
}

}  // namespace Greenvat
