/*
 * Moves a watering can that follows the finger, pours over a pot with a plant and flies home when
 * let go. Tick does either the carrying, with Pour, or the flight home, and then Drip, which goes
 * on in both cases. They share level_: Pour lowers it and Drip raises it. The time reference turns
 * the level into the moment when the can will be full and back, so it also rises while nothing
 * runs.
 */
#include "modules/Greenvat/flat/lab/WateringCan.h"

#include <algorithm>

#include "engine/core/Random.h"

using namespace engine;

namespace Greenvat::Flat {

// A drop about every 4 s with 1/900 of the can fills it in 900 * 4 = 3600 s, the same as
// kSecondsToFill. Change them together.
static constexpr float kMaxWaterTime = 10, kSecondsBetweenDrops = 4, kDropShare = 1 / 900.0f,
                       kQuickShare = 0.03f, kReach = 0.95f, kGrowthASecond = 0.5f;
static constexpr int64_t kSecondsToFill = 3600;
static constexpr int kQuickDrops = 10;
static constexpr Color kTin{0.36f, 0.55f, 0.86f, 1}, kYellow{1, 0.78f, 0.27f, 1}, kWater{0.56f, 0.82f, 1, 1},
    kDrop{0.42f, 0.74f, 0.98f, 0.9f};

// With 900 s to go the level is 1 - 900 / 3600 = 0.75. A moment that has passed gives a full can,
// one more than an hour ahead an empty one.
void WateringCan::SetTimeReference(int64_t full, int64_t now) {
  level_ = 1 - Clamp01(static_cast<float>(full - now) / kSecondsToFill);
}
int64_t WateringCan::TimeReference(int64_t now) const {
  return now + static_cast<int64_t>((1 - Clamp01(level_)) * kSecondsToFill);
}

bool WateringCan::Contains(Vector2 point) const {
  return std::abs(point.x - at_.x) < 1.15f && point.y > at_.y - 0.3f && point.y < at_.y + 1.45f;
}

void WateringCan::Grab(Vector2 finger) {
  isHeld_ = true;
  finger_ = finger;
  grip_ = finger - at_;
  sounds_.Play("PickUp", 0.9f);
}

void WateringCan::Release() {
  isHeld_ = isWatering_ = false;
  // The flight home starts here. Until returning_ is 1 again the can isn't idle, and drops don't
  // fill it.
  from_ = at_;
  returning_ = 0;
}

// Its spout points to the left.
Vector2 WateringCan::Muzzle() const {
  // The spout's end turns about the can's middle, 0.55 above at_. A positive turn lowers it: at 42
  // degrees it goes from 0.3 above the middle to about 0.46 below.
  const float turn = turn_ * kDegToRad;
  const Vector2 own(-1.02f, 0.3f);
  return at_ + Vector2(0, 0.55f) +
         Vector2(own.x * std::cos(turn) - own.y * std::sin(turn),
                 own.x * std::sin(turn) + own.y * std::cos(turn));
}

void WateringCan::Tick(float seconds, std::vector<PottedPlant>& pots) {
  if (isHeld_) {
    const Vector2 before = at_;
    at_ = Lerp(at_, finger_ - grip_, seconds * 14);
    // The lower limit keeps a frame without time from dividing by zero.
    speed_ = Lerp(speed_, (at_ - before) / std::max(seconds, 0.001f), seconds * 8);
    Pour(seconds, pots);
  } else if (returning_ < 1) {
    // Ten units of way take 1 s, but no flight is shorter than 0.6 s or longer than 2 s.
    const float time = Clamp(Distance(from_, home_) / 10, 0.6f, 2.0f), before = returning_;
    returning_ = std::min(1.0f, returning_ + seconds / time);
    at_ = Lerp(from_, home_, SmoothStep(0, 1, returning_)) + Vector2(0, 1.2f * std::sin(returning_ * kPi));
    turn_ = Lerp(turn_, 0, seconds * 6);
    if (before < 1 && returning_ >= 1) sounds_.Play("LandSoft", 1.2f);
  }
  Drip(seconds);
}

void WateringCan::Pour(float seconds, std::vector<PottedPlant>& pots) {
  PottedPlant* target = nullptr;
  // Once it pours, the reach grows from 0.95 to 1.615 and the last 2% of the water may be used
  // too. Without this difference the can would tip to and fro at the limit.
  float nearest = kReach * (isWatering_ ? 1.7f : 1);
  for (PottedPlant& pot : pots)
    if (const float away = std::abs(pot.Position().x - Muzzle().x);
        pot.HasPlant() && away < nearest && Muzzle().y > pot.Rim().y + 0.2f) {
      nearest = away;
      target = &pot;
    }
  const bool wants = target && level_ > (isWatering_ ? 0 : 0.02f);
  turn_ = Lerp(turn_, wants ? 42 : Clamp(-speed_.x * 2, -16.0f, 16.0f), seconds * (wants ? 7.0f : 5.0f));
  isWatering_ = wants && turn_ > 26;
  wateringTime_ = isWatering_ ? wateringTime_ + seconds : 0;
  // Below this line target is set, because isWatering_ needs it.
  if (!isWatering_) return;
  level_ = std::max(0.0f, level_ - seconds / kMaxWaterTime);
  target->Water(seconds * kGrowthASecond);
  if ((nextSound_ -= seconds) < 0) {
    nextSound_ = 0.22f;
    sounds_.Play("Drop", Random::Range(0.8f, 1.2f), 0.5f);
  }
  // Falling a height h takes sqrt(2h / 9.8) s, so 1.225 units take 0.5 s. The drops live just that
  // long, and their sideways speed is chosen to bring them to the pot in that time.
  const float fall = std::sqrt(2 * std::max(0.1f, Muzzle().y - target->Rim().y) / 9.8f);
  for (int i = 0; i < 2; ++i) {
    const Vector2 from = Muzzle() + Random::InsideCircle() * 0.1f;
    particles_.Add({from,
                    {(target->Position().x - from.x) / fall * 0.9f + Random::Range(-0.25f, 0.25f), 0},
                    kDrop,
                    0.1f,
                    fall,
                    9.8f});
  }
}

// --- The pipe above it

void WateringCan::CeilingSmashed() {
  if (IsIdle()) {
    quickDrops_ = kQuickDrops;
    nextDrop_ = 0.5f;
  }
}

void WateringCan::Drip(float seconds) {
  // Only one drop falls at a time. The clock runs on below zero meanwhile, so a late drop starts
  // as soon as the last one has landed.
  if ((nextDrop_ -= seconds) < 0 && !drop_) {
    drop_ = ceiling_;
    dropSpeed_ = 0;
    nextDrop_ = quickDrops_ > 0 ? 0.1f : kSecondsBetweenDrops;
  }
  if (!drop_) return;
  dropSpeed_ += 14 * seconds * (quickDrops_ > 0 ? 4.0f : 1.0f);
  *drop_ -= dropSpeed_ * seconds;
  // The drop lands on the can when it stands at home, otherwise on the ground beneath the pipe,
  // where it fills nothing.
  const float ground = IsIdle() ? home_.y + 0.95f : home_.y;
  if (*drop_ > ground) return;
  drop_.reset();
  sounds_.Play("Drop", 1 + 0.05f * static_cast<float>(quickDrops_), 0.35f);
  particles_.Splash({home_.x, ground}, 4, 1.3f, kDrop);
  if (IsIdle()) level_ = std::min(1.0f, level_ + (quickDrops_ > 0 ? kQuickShare : kDropShare));
  quickDrops_ = std::max(0, quickDrops_ - 1);
}

// --- What is seen

void WateringCan::Paint(PlantPainter& painter) const {
  painter.SetPlace({});
  if (drop_) painter.Ball({home_.x, *drop_}, {0.09f, 0.14f}, kDrop);
  const float turn = turn_ * kDegToRad, size = isHeld_ ? 1.12f : 1;
  // The y axis is x turned by 90 degrees, so it has the same size already.
  const Vector2 middle = at_ + Vector2(0, 0.55f), x = Vector2(std::cos(turn), std::sin(turn)) * size,
                y(-x.y, x.x);
  painter.SetPlace([=](Vector2 own) { return middle + x * own.x + y * own.y; });
  painter.Limb({0.45f, 0.35f}, {1.35f, 0.3f}, {0.5f, -0.4f}, 0.13f, 0.13f, Darker(kTin));
  painter.Limb({-0.4f, -0.25f}, {-0.7f, -0.1f}, {-1, 0.3f}, 0.24f, 0.15f, kTin);
  painter.Box({-1.02f, 0.33f}, {0.22f, 0.09f}, 0.07f, kYellow, 38);
  painter.Box({0, 0}, {0.56f, 0.55f}, 0.14f, Darker(kTin));
  painter.Box({-0.12f, 0}, {0.44f, 0.55f}, 0.14f, kTin);
  // A window shows how much is left.
  painter.Box({-0.08f, -0.02f}, {0.2f, 0.36f}, 0.12f, Darker(kTin, 0.4f));
  if (level_ > 0.02f)
    painter.Box({-0.08f, -0.34f + 0.32f * level_}, {0.16f, std::max(0.04f, 0.32f * level_)}, 0.03f, kWater);
  painter.Spot({0, 0.56f}, {0.46f, 0.08f}, Darker(kTin, 0.45f));
  painter.SetPlace({});
}

}  // namespace Greenvat::Flat
