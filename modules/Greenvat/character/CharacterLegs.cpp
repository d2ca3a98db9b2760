/*
 * Keeps a world position for each foot and moves it only in steps, so the feet stay put while the
 * body glides on. Tick takes the body's stance each frame, puts feet that are much too far away
 * back in place, and then either lets all of them dangle or starts new steps and advances those
 * under way. Its result counts the steps that ended in this frame.
 */
#include "modules/Greenvat/character/CharacterLegs.h"

#include <algorithm>

using namespace engine;

namespace Greenvat {

static constexpr float kFast = 3.2f;  // from this speed on the steps are as quick and as long as they get

CharacterLegs::CharacterLegs(int count, float length)
    : legs_(static_cast<size_t>(std::max(count, 1))), length_(length) {
  for (size_t i = 0; i < legs_.size(); ++i) {
    // Three legs stand at -1, 0 and 1. A single one stays at 0, as the division would be by zero.
    if (legs_.size() > 1)
      legs_[i].place = 2 * static_cast<float>(i) / static_cast<float>(legs_.size() - 1) - 1;
    legs_[i].depth = i % 2 ? 0.09f : 0;
  }
}

Vector2 CharacterLegs::IdlePosition(const Leg& leg, const Stance& stance) const {
  return stance.at + Vector2(leg.place * stance.halfWidth, leg.depth) * stance.scale;
}

// Legs are only so long.
Vector2 CharacterLegs::WithinReach(Vector2 foot, const Leg& leg, const Stance& stance) const {
  const Vector2 idle = IdlePosition(leg, stance), way = foot - idle;
  const float reach = (length_ * 0.75f + 0.12f) * stance.scale;
  return way.Length() > reach ? idle + way.Normalized() * reach : foot;
}

int CharacterLegs::Tick(float seconds, const Stance& stance) {
  time_ += seconds;
  // It was put somewhere else.
  const float reach = (length_ + stance.halfWidth) * stance.scale * 3;
  for (Leg& leg : legs_)
    if (!isPlaced_ || Distance(leg.foot, IdlePosition(leg, stance)) > reach) {
      leg.foot = IdlePosition(leg, stance);
      leg.step = -1;
    }
  isPlaced_ = true;
  // Dangling ends every step, so after a landing the feet stand where they hung until StartSteps
  // fetches them.
  if (stance.isInAir) return Dangle(seconds, stance), 0;
  StartSteps(stance);
  int landed = 0;
  // At a speed of 1.6 the share is 0.5 and a step takes 0.215 s.
  const float share = Clamp01(stance.velocity.Length() / kFast), duration = Lerp(0.3f, 0.13f, share);
  for (Leg& leg : legs_) {
    if (leg.step < 0) {
      // A standing foot is dragged along once the body has outrun it.
      leg.foot = WithinReach(leg.foot, leg, stance);
      continue;
    }
    leg.step += seconds / duration;
    // Aims ahead of the body, and anew each frame, so that a turn during the step is followed.
    const Vector2 target =
        WithinReach(IdlePosition(leg, stance) + stance.velocity * (duration * 0.7f), leg, stance);
    const float way = SmoothStep(0, 1, Clamp01(leg.step));
    // The arc is highest halfway and back at 0 at the end, so the foot comes down on its target.
    leg.foot = Lerp(leg.start, target, way) +
               Vector2(0, std::sin(Clamp01(leg.step) * kPi) * length_ * stance.scale * 0.5f);
    if (leg.step >= 1) {
      leg.step = -1;
      ++landed;
    }
  }
  return landed;
}

// Half of them may be on their way at once: first those that are farthest from where they belong.
void CharacterLegs::StartSteps(const Stance& stance) {
  const auto most = std::max<std::ptrdiff_t>(1, static_cast<std::ptrdiff_t>(legs_.size()) / 2);
  // The slack grows with speed, from 0.12 of the leg's length at rest to 0.31 at 1.6, which makes
  // strides longer.
  const float allowed = length_ * stance.scale * Lerp(0.12f, 0.5f, stance.velocity.Length() / kFast);
  // Each round starts one leg or returns, so the loop ends.
  while (std::count_if(legs_.begin(), legs_.end(), [](const Leg& leg) { return leg.step >= 0; }) < most) {
    Leg* farthest = nullptr;
    float distance = allowed;
    for (Leg& leg : legs_) {
      const float own = Distance(leg.foot, IdlePosition(leg, stance));
      if (leg.step < 0 && own > distance) {
        farthest = &leg;
        distance = own;
      }
    }
    if (!farthest) return;
    farthest->step = 0;
    farthest->start = farthest->foot;
  }
}

void CharacterLegs::Dangle(float seconds, const Stance& stance) {
  for (Leg& leg : legs_) {
    leg.step = -1;
    // Place and depth shift the phase, so the legs do not kick in unison.
    const float kick = std::sin(time_ * 13 + leg.place * 2.5f + leg.depth * 30);
    const Vector2 drag = stance.velocity * -0.035f;
    const Vector2 hanging = IdlePosition(leg, stance) + drag +
                            Vector2(kick * 0.16f, -0.1f + 0.1f * std::abs(kick)) * stance.scale;
    leg.foot = Lerp(leg.foot, hanging, seconds * 18);
  }
}

}  // namespace Greenvat
