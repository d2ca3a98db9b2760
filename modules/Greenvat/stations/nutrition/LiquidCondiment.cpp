/*
 * Swings its object like a liquid whose strength comes from how far it moved and how far its
 * parent's up direction turned since the last frame. It works after the frame's other movement,
 * and OnStart notes the first pose so that the first step isn't taken for a jolt.
 */
#include "modules/Greenvat/stations/nutrition/LiquidCondiment.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Greenvat {

static constexpr float kCalms = 1.6f, kTilt = 26;  // a second; degrees at a magnitude of 1

void LiquidCondiment::Fields(FieldVisitor& f) {
  f("minSpeed", minSpeed), f("maxSpeed", maxSpeed), f("movementMagnitudeModifier", movementMagnitudeModifier);
  f("directionMagnitudeModifier", directionMagnitudeModifier), f("maxMagnitude", maxMagnitude);
}

void LiquidCondiment::OnStart() {
  prevPosition_ = Owner().Position().XY();
  prevUp_ = Owner().Parent()->Up().XY();
}

void LiquidCondiment::OnLateFrame() {
  const float seconds = Time::DeltaTime();
  const Vector2 place = Owner().Position().XY(), up = Owner().Parent()->Up().XY();
  const float stirred = Distance(place, std::exchange(prevPosition_, place)) * movementMagnitudeModifier +
                        Distance(up, std::exchange(prevUp_, up)) * directionMagnitudeModifier;
  // A new jolt counts just when it beats what is left of the old one, so small moves don't add up.
  prevMagnitude_ =
      std::min(maxMagnitude, std::max(stirred, prevMagnitude_ * (1 - Clamp01(kCalms * seconds))));
  // The phase is summed because the speed varies; time multiplied by the speed would make the
  // angle jump. At the default maximum of 0.6 it swings 15.6 degrees.
  timer_ += seconds * Lerp(minSpeed, maxSpeed, prevMagnitude_ / maxMagnitude);
  Owner().SetLocalEulerAngles({0, 0, kTilt * prevMagnitude_ * std::sin(timer_)});
}

}  // namespace Greenvat
