/*
 * Lets a fish leap along half a sine wave and then wait below the sea. OnFrame moves flight_ from
 * 0 to 1 during a leap; after that timer_ runs until Leap picks a new place and sets both back to
 * 0.
 */
#include "modules/Gizmoro/effects/Fish.h"

#include <cmath>

#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Gizmoro/effects/PaintSplatter.h"

using namespace engine;

namespace Gizmoro {

constexpr float kLeap = 1.3f, kHigh = 4, kFar = 6, kSea = -1.1f;
static const Color kFoam{0.93f, 0.98f, 1};

void Fish::Fields(FieldVisitor& f) {
  f("repeatInterval", repeatInterval), f("randomizationTime", randomizationTime);
  f.Operation("JumpOver", this, &Fish::JumpOver);
}

void Fish::OnFrame() {
  float before = flight_;
  flight_ += Time::DeltaTime() / kLeap;
  if (flight_ < 1) {
    float slope = std::cos(flight_ * 3.1416f);
    Owner().SetPosition(from_ + Quaternion::Euler({0, Owner().EulerAngles().y, 0}) *
                                    Vector3(0, kHigh * std::sin(flight_ * 3.1416f), kFar * flight_));
    // The nose points 60 degrees up at the start, level at the top and 60 down at the end.
    Owner().SetEulerAngles({-60 * slope, Owner().EulerAngles().y, 0});
    return;
  }
  // True only in the frame in which the leap ends, so it splashes once.
  if (before < 1) JumpOver();
  timer_ += Time::DeltaTime();
  if (timer_ >= repeatInterval) Leap();
}

void Fish::JumpOver() {
  PaintSplatter::Play("Foam", Owner().Position(), kFoam);
  Owner().SetPosition({0, -50, 0});
  // A head start: with the default values the wait is 2 to 3 seconds.
  timer_ = Random::Range(0.f, randomizationTime);
  flight_ = 1;
}

// Never through the island.
void Fish::Leap() {
  float x = Random::Range(-50.f, 50.f), z = Random::Range(-50.f, 50.f);
  if (std::abs(x) < 38) z = std::copysign(Random::Range(38.f, 50.f), z);
  from_ = {x, kSea, z};
  Owner().SetPosition(from_);
  // Faces away from the middle: x 40, z 0 gives 90 degrees. The random turn stays below 90, so the
  // leap still leads outward.
  float out = std::atan2(x, z) * 57.3f;
  Owner().SetEulerAngles({0, out + Random::Range(-80.f, 80.f), 0});
  PaintSplatter::Play("Foam", from_, kFoam);
  flight_ = 0;
  timer_ = 0;
}

}  // namespace Gizmoro
