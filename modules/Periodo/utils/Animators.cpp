/*
 * Moves small decorations a little each frame. The components advance by Time::DeltaTime, so their
 * speed doesn't depend on the frame rate. The wave and the interval animator place the object
 * relative to start_, which OnStart records, so a local position that other code sets later is
 * overwritten in the next frame.
 */
#include "modules/Periodo/utils/Animators.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Periodo {

// The random phase keeps objects that start together from rocking in step.
void BopAnimation::OnStart() { timer_ = Random::Range(0.0f, kPi); }
void BopAnimation::OnFrame() {
  timer_ += Time::DeltaTime() * speed;
  const Vector3 angles = Owner().LocalEulerAngles();
  Owner().SetLocalEulerAngles({angles.x, angles.y, bopAmount * std::sin(timer_)});
}

void RotationAnimator::OnFrame() { Owner().Rotate(speed * Time::DeltaTime()); }

void WaveAnimator::OnFrame() {
  timer_ += Time::DeltaTime();
  Owner().SetLocalPosition(start_ + waveAmount * std::sin(timer_ * speed));
}

void MoveIntervalAnimator::Fields(FieldVisitor& f) {
  f("moveDuration", moveDuration), f("timeBeforeMove", timeBeforeMove), f("timeAfterMove", timeAfterMove);
  f("moveOffset", moveOffset);
}
void MoveIntervalAnimator::OnFrame() {
  timer_ = Repeat(timer_ + Time::DeltaTime(), timeBeforeMove + moveDuration + timeAfterMove);
  // With the default times of 1 the cycle lasts 3: at timer_ 1.5 share is 0.5 and the offset is
  // full. Before 1 and after 2 share is clamped to 0 or 1, and both give start_.
  const float share = Clamp01((timer_ - timeBeforeMove) / moveDuration);
  Owner().SetLocalPosition(start_ + moveOffset * (1 - std::abs(2 * share - 1)));
}

}  // namespace Periodo
