/*
 * Slides two screens apart or together and turns the hands of a clock. ExtendWall only sets the
 * wall's state, and its Tick does the moving until the time is spent. Poses are worked out from
 * stored starts, not from the last pose, so nothing drifts.
 */
#include "modules/Rollmira/room/Room.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "toolkit/sound/AudioManager.h"
#include "toolkit/values/TimeOfDay.h"

using namespace engine;
using Toolkit::AudioManager;

namespace Rollmira {

// --- The screens

void MagicBackgroundWall::Fields(FieldVisitor& f) {
  f("leftJoint", leftJoint), f("rightJoint", rightJoint), f("extendAmount", extendAmount);
  f("extendDuration", extendDuration), f("extendCurve", extendCurve);
}

void MagicBackgroundWall::Setup() {
  leftStart_ = leftJoint->LocalPosition();
  rightStart_ = rightJoint->LocalPosition();
}

void MagicBackgroundWall::ExtendWall(bool extend, bool animate) {
  if (extend == isWallExtended_) return;
  isWallExtended_ = extend;
  // Starting from the present opening lets the wall turn round halfway without a jump.
  from_ = extended_;
  delay_ = !extend && animate ? 0.1f : 0;
  // Without animation the time is already at its end, so the next Tick makes one last step to the
  // target.
  time_ = animate ? 0 : 1;
}

void MagicBackgroundWall::Tick() {
  if (time_ < 0) return;
  delay_ -= Time::DeltaTime();
  if (delay_ >= 0) return;
  bool isLast = time_ >= 1;
  time_ += Time::DeltaTime() / extendDuration;
  extended_ = Lerp(from_, isWallExtended_ ? extendAmount : 0, Clamp01(extendCurve(time_)));
  leftJoint->SetLocalPosition(leftStart_ - Vector3(extended_, 0, 0));
  rightJoint->SetLocalPosition(rightStart_ + Vector3(extended_, 0, 0));
  if (isLast) time_ = -1;
}

// --- The clock

void Clock::Fields(FieldVisitor& f) {
  f("hoursTrans", hoursTrans), f("minutesTrans", minutesTrans), f("secondsTrans", secondsTrans);
}

void Clock::Hand::Step(SceneObject& hand, int mark) {
  constexpr float kMark = 6;  // degrees
  if (mark != shown) {
    // One mark behind, so 59 to 0 runs from -6 to 0 degrees and not back round the dial. The first
    // call starts on its mark and doesn't move.
    from = static_cast<float>(shown < 0 ? mark : mark - 1) * kMark;
    shown = mark;
    since = 0;
  }
  since += Time::DeltaTime();
  float share = (*Curves().general)["secondsCurve"].x(since);
  hand.SetLocalEulerAngles({0, 0, -(from + (static_cast<float>(mark) * kMark - from) * share)});
}

void Clock::Tick() {
  const int seconds = Toolkit::SecondOfDay();
  second_.Step(*secondsTrans, seconds % 60);
  minute_.Step(*minutesTrans, seconds / 60 % 60);
  // 30 degrees an hour, fractions included: 15:30 is 55800 seconds, 12600 within the half day, so
  // 3.5 hours or 105 degrees.
  hoursTrans->SetLocalEulerAngles({0, 0, -30 * static_cast<float>(seconds % 43200) / 3600});
}

}  // namespace Rollmira
