/*
 * Turns time and speed into a phase and a smoothed hump, from which Joint lays points along an
 * arch.
 */
#include "modules/Greenvat/flat/character/CharacterMoss.h"

using namespace engine;

namespace Greenvat::Flat {

static constexpr float kLength = 1.7f, kContraction = 0.45f, kHeight = 0.62f, kRest = 0.28f, kSlow = 0.15f;

bool CharacterMoss::Tick(float seconds, float speed, bool isInAir) {
  if (isInAir) {
    hump_ = Lerp(hump_, Clamp01(0.35f + speed / 12), seconds * 8);
    way_ = 0;
    return false;
  }
  // Who stands still finishes its hump first.
  if (speed > kSlow || way_ > 0) way_ += seconds * (0.9f + 0.5f * speed);
  const bool isStretched = way_ >= 1;
  // On the move the surplus is carried over, so 1.1 goes on at 0.1 and the rhythm holds at any
  // frame rate.
  if (isStretched) way_ = speed > kSlow ? way_ - std::floor(way_) : 0;
  hump_ = Lerp(hump_, 0.5f - 0.5f * std::cos(2 * kPi * way_), seconds * 16);
  return isStretched;
}

Vector2 CharacterMoss::Joint(int index) const {
  const float share = static_cast<float>(index) / (kJoints - 1);
  // Fully humped, it is 1.7 * 0.55 = 0.935 long.
  return {(share - 0.5f) * kLength * (1 - kContraction * hump_),
          kRest + kHeight * hump_ * std::sin(share * kPi)};
}

}  // namespace Greenvat::Flat
