/*
 * Sets three hands from the second of the day. The second and minute hands jump along a curve when
 * their number changes, while the hour hand glides. A forced set, at the start and when focus
 * returns, skips the jump.
 */
#include "modules/Greenvat/creatures/Clock.h"

#include <utility>

#include "engine/core/Time.h"
#include "toolkit/values/TimeOfDay.h"

using namespace engine;

namespace Greenvat {

static constexpr float kHoursToDegrees = 30, kToDegrees = 6;

void Clock::Fields(FieldVisitor& f) {
  f("hoursTrans", hoursTrans), f("minutesTrans", minutesTrans), f("secondsTrans", secondsTrans),
      f("secondsCurve", secondsCurve), f("minutesCurve", minutesCurve);
}

void Clock::Turn(SceneObject& object, Hand& hand, int value, const Curve& curve) const {
  // Clockwise is negative: 15 gives -90 degrees.
  const float wanted = -kToDegrees * static_cast<float>(value);
  if (std::exchange(hand.shown, value) != value) {
    hand.from = object.LocalEulerAngles().z;
    hand.time = forceTimeSet_ ? 10 : 0;
  }
  hand.time += Time::DeltaTime();
  // The short way round: from 59 to 0 the hand goes six degrees on, not 354 back.
  object.SetLocalEulerAngles({0, 0, hand.from + DeltaAngle(hand.from, wanted) * curve(hand.time)});
}

void Clock::OnFrame() {
  const int day = Toolkit::SecondOfDay();
  Turn(*secondsTrans, seconds_, day % 60, secondsCurve);
  Turn(*minutesTrans, minutes_, day / 60 % 60, minutesCurve);
  hoursTrans->SetLocalEulerAngles({0, 0, -kHoursToDegrees * static_cast<float>(day) / 3600});
  // Cleared after both hands have read it.
  forceTimeSet_ = false;
}

}  // namespace Greenvat
