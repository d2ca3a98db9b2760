/*
 * Animates a clock, a spider, a fly and the flashes of a storm, each from its own timers. Tick
 * changes the state and the const methods just read it, so painting does not advance anything. The
 * spider and the fly each own a pair of eyes, whose surprise or sleep also steers how they behave.
 * The fly switches between sitting and circling, and is caught when IsCaught has been asked for
 * long enough. The storm paints nothing itself but reports a brightness.
 */
#include "modules/Greenvat/flat/lab/Creatures.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Greenvat::Flat {

static constexpr Color kInk{0.17f, 0.14f, 0.25f, 1}, kWhite{1, 1, 1, 1}, kRim{0.25f, 0.55f, 0.82f, 1},
    kRed{0.89f, 0.28f, 0.24f, 1}, kSpider{0.36f, 0.26f, 0.5f, 1}, kThread{1, 1, 1, 0.7f};

// --- Eyes

void BugEyes::Tick(float seconds) {
  time_ += seconds;
  surprised_ = std::max(0.0f, surprised_ - seconds);
  // The eyes are shut during the last 0.1 s of this countdown, so a blink ends when a new wait is
  // drawn.
  if ((blink_ -= seconds) < 0) blink_ = Random::Range(2.0f, 3.0f);
}

void BugEyes::Paint(PlantPainter& painter, Vector2 middle, float apart, float size) const {
  // Surprise wins over both blinking and sleep.
  const bool isShut = (blink_ < 0.1f || sleeps_) && !IsSurprised();
  const float open = isShut ? 0.12f : IsSurprised() ? 1.15f : 0.9f;
  for (float side : {-apart, apart}) {
    const Vector2 eye = middle + Vector2(side, 0), way = lookAt_ - eye;
    painter.Spot(eye, Vector2(size, size * open), kWhite);
    const float pupil = size * (IsSurprised() ? 0.36f : 0.55f);
    // The pupil moves by its full 0.36 of the size once the target is at least 1 away. Nearer
    // targets move it less, and the lower limit of 1 also avoids dividing by zero.
    painter.Spot(eye + way / std::max(1.0f, way.Length()) * (size * 0.36f) * Vector2(1, open),
                 Vector2(pupil, pupil * open), kInk);
  }
}

// --- The clock

void Clock::Tick(float seconds) {
  const int64_t utc = engine::Clock::UtcMilliseconds();
  const int64_t local = utc / 1000 + engine::Clock::UtcOffsetMinutes(utc) * 60;
  const float second = static_cast<float>(local % 60), minute = static_cast<float>(local / 60 % 60);
  // The remainder of 12 hours keeps the fraction, so the hour hand creeps: 15:30 leaves 12600 s,
  // which is 3.5.
  hour_ = static_cast<float>(local % 43200) / 3600;
  // At first the hands jump to the time; then each step springs.
  const bool jumps = second_ < 0;
  auto turn = [&](float& hand, float wanted) {
    // Hands count from 0 to 60, so 6 degrees make one step. Going through angles takes the shorter
    // way: from 59 to 0 is one step forward, not 59 back.
    hand = jumps ? wanted : Repeat(hand + DeltaAngle(hand * 6, wanted * 6) / 6 * Clamp01(seconds * 18), 60);
  };
  turn(second_, second);
  turn(minute_, minute);
}

void Clock::Paint(PlantPainter& painter) const {
  painter.Ball(at_, {0.95f, 0.95f}, kRim);
  painter.Spot(at_, {0.78f, 0.78f}, {1, 0.98f, 0.93f, 1});
  auto hand = [&](float share, float length, float width, const Color& color) {
    // Share 0 points up and growing shares turn clockwise: 0.25 gives 0 degrees, to the right.
    const float angle = (90 - 360 * share) * kDegToRad;
    painter.Limb(at_, at_, at_ + Vector2(std::cos(angle), std::sin(angle)) * length, width, width * 0.8f,
                 color);
  };
  for (int i = 0; i < 12; ++i) {
    const float angle = static_cast<float>(i) * 30 * kDegToRad, size = i % 3 ? 0.035f : 0.06f;
    painter.Spot(at_ + Vector2(std::cos(angle), std::sin(angle)) * 0.65f, {size, size}, kInk);
  }
  hand(hour_ / 12, 0.36f, 0.11f, kInk);
  hand(minute_ / 60, 0.54f, 0.08f, kInk);
  hand(second_ / 60, 0.58f, 0.04f, kRed);
  painter.Spot(at_, {0.08f, 0.08f}, kRed);
}

// --- The spider

Vector2 Spider::Place() const {
  return at_ + Vector2(0.12f * std::sin(time_ * 0.9f), 0.3f * std::sin(time_ * 0.6f) + 1.1f * pulledUp_);
}

void Spider::Tick(float seconds, Vector2 watched) {
  time_ += seconds * (eyes_.IsSurprised() ? 3.0f : 1.0f);
  // It darts up the thread quickly, but comes down again at an eighth of that rate.
  pulledUp_ = Lerp(pulledUp_, eyes_.IsSurprised() ? 1 : 0, seconds * (eyes_.IsSurprised() ? 12.0f : 1.5f));
  eyes_.LookAt(eyes_.IsSurprised() ? Place() + Vector2(0, 3) : watched);
  eyes_.Tick(seconds);
}

void Spider::Paint(PlantPainter& painter) const {
  const Vector2 at = Place();
  painter.Limb({at_.x, ceiling_}, {at_.x, (ceiling_ + at.y) / 2}, at, 0.035f, 0.035f, kThread);
  for (int i = 0; i < 4; ++i)
    for (float side : {-1.0f, 1.0f}) {
      const float lift =
          0.3f - 0.2f * static_cast<float>(i) + 0.05f * std::sin(time_ * 4 + static_cast<float>(i) * 1.7f);
      painter.Limb(at, at + Vector2(side * 0.55f, lift + 0.34f),
                   at + Vector2(side * (0.72f - 0.05f * static_cast<float>(i)), lift - 0.3f), 0.07f, 0.05f,
                   kSpider);
    }
  painter.Ball(at, {0.36f, 0.33f}, kSpider);
  eyes_.Paint(painter, at + Vector2(0, 0.04f), 0.15f, 0.14f);
  painter.Limb(at + Vector2(-0.08f, -0.16f), at + Vector2(0, -0.22f), at + Vector2(0.08f, -0.16f), 0.03f,
               0.03f, kInk);
}

// --- The fly

static constexpr float kFlyReach = 2, kFlyLinger = 2.2f, kFlyEaten = 4, kWakes = 3, kFlees = 2;

Fly::Fly(const AudioHub& sounds, std::vector<Vector2> perches, bool isHunted)
    : sounds_(sounds), perches_(std::move(perches)) {
  // Even a fly that starts in the air sits down first, because this picks the place it takes off
  // from. There must be at least one perch.
  SitDown();
  if (!isHunted) TakeOff();
}

bool Fly::SleepsAt(int64_t utcSeconds) {
  // Day 0 of Unix time was a Thursday, hence the 4.
  const int64_t hour = utcSeconds / 3600 % 24, weekday = (utcSeconds / 86400 + 4) % 7;  // Sunday is 0
  const bool isLate = hour >= 23;
  // At weekends it sleeps from 3:00 until 10:59, and on Sunday again from 23:00. Other days end at
  // 23:00 too, except Friday, and begin at 7:00.
  if (weekday == 0 || weekday == 6) return (hour >= 3 && hour <= 10) || (weekday == 0 && isLate);
  return hour < 7 || (weekday != 5 && isLate);
}

void Fly::SitDown() {
  sits_ = true;
  beats_ = false;
  at_ = perches_[static_cast<size_t>(Random::Range(0, static_cast<int>(perches_.size())))];
  // Outside the sleeping hours, one landing in four still ends in a nap.
  eyes_.Sleep(SleepsAt(engine::Clock::UtcMilliseconds() / 1000) || Random::Value() < 0.25f);
}

void Fly::TakeOff() {
  sits_ = false;
  beats_ = true;
  follow_ = at_;
  speed_ = {0, 5};
  // This has to be asked before the sleep is cleared below, or a woken fly would not look
  // startled.
  if (eyes_.IsSleeping()) eyes_.Surprise(1);
  eyes_.Sleep(false);
}

bool Fly::IsNear(Vector2 mouth) const { return eaten_ <= 0 && !sits_ && Distance(at_, mouth) < kFlyReach; }

bool Fly::IsCaught(float seconds) {
  // Asked once per frame, the sum grows by one frame's time net, so a catch takes about 2.2 s near
  // the mouth. Away from it the sum drains at the same speed.
  closeToMouthTime_ += 2 * seconds;  // Tick takes one of them away again
  if (closeToMouthTime_ < kFlyLinger) return false;
  closeToMouthTime_ = 0;
  eaten_ = kFlyEaten;
  // The perch of the next fly is chosen now, but it stays unseen and still until eaten_ has run
  // out.
  SitDown();
  return true;
}

void Fly::Tick(float seconds, Vector2 followed) {
  if ((eaten_ -= seconds) > 0) return;
  time_ += seconds;
  closeToMouthTime_ = std::max(0.0f, closeToMouthTime_ - seconds);
  eyes_.LookAt(followed);
  eyes_.Tick(seconds);
  sits_ ? Sit(seconds, followed) : Circle(seconds, followed);
}

// It rests its wings. Who comes near wakes it, and then it flies.
void Fly::Sit(float seconds, Vector2 followed) {
  const float away = Distance(at_, followed);
  if (away < kFlees) return TakeOff();
  if (away < kWakes && eyes_.IsSleeping()) {
    eyes_.Sleep(false);
    eyes_.Surprise(1.5f);
  }
  if ((nextBuzz_ -= seconds) > 0) return;
  // Short bursts of beating alternate with rests of 2 to 5 s.
  beats_ = !beats_;
  nextBuzz_ = beats_ ? Random::Range(0.05f, 0.3f) : Random::Range(2.0f, 5.0f);
  if (beats_) sounds_.Play("Buzz", 1.3f, 0.12f);
}

void Fly::Circle(float seconds, Vector2 followed) {
  const Vector2 way = followed + Vector2(0, 0.9f) - follow_;
  // A pull towards a point 0.9 above the followed one, with drag. The capped step keeps a long
  // frame from flinging the fly away.
  speed_ += (way * 3.5f - speed_ * 0.9f) * std::min(seconds, 0.03f);
  if (speed_.Length() > 9) speed_ = speed_.Normalized() * 9;
  follow_ += speed_ * seconds;
  // Is 1 within 1 unit and 0 from 5 on. At 3 units it is 0.5, which widens the sideways sway to
  // 0.75.
  const float near = 1 - Clamp01((way.Length() - 1) / 4);
  at_ = follow_ + Vector2(std::sin(time_ * 5.2f) * (0.3f + 0.9f * near), 0.28f * std::sin(time_ * 7.7f));
  if ((nextBuzz_ -= seconds) < 0) {
    nextBuzz_ = Random::Range(1.5f, 5.0f);
    sounds_.Play("Buzz", Random::Range(0.9f, 1.2f), 0.25f);
  }
}

void Fly::Paint(PlantPainter& painter) const {
  if (eaten_ > 0) return;
  // Resting wings keep a fixed spread.
  const float beat = beats_ ? 22 * std::sin(time_ * 70) : 20;
  for (float side : {-1.0f, 1.0f})
    painter.Blade(at_ + Vector2(0, 0.08f), 90 - side * (42 + beat), 0.36f, 0.22f, {0.92f, 0.97f, 1, 0.85f});
  painter.Ball(at_, {0.17f, 0.13f}, kInk);
  eyes_.Paint(painter, at_ + Vector2(0, 0.05f), 0.08f, 0.08f);
}

// --- The storm

static constexpr float kFlash = 0.9f;

bool Storm::Tick(float seconds) {
  // Weak flashes run up to 1.5 times as fast, so they are also over sooner.
  time_ += seconds * (1.5f - 0.5f * strength_);
  if ((next_ -= seconds) > 0) return false;
  next_ = Random::Range(10.0f, 30.0f);
  time_ = 0;
  strength_ = Random::Value();
  return true;
}

// Two strokes, the second weaker.
float Storm::Brightness() const {
  if (time_ > kFlash) return 0;
  // The second stroke starts its own decay at 0.25. At full strength the first begins at 1 and has
  // faded to about 0.1 when the second begins at 0.6.
  const float since = time_ < 0.25f ? time_ : time_ - 0.25f;
  return (0.5f + 0.5f * strength_) * (time_ < 0.25f ? 1 : 0.6f) * std::exp(-since * 9);
}

}  // namespace Greenvat::Flat
