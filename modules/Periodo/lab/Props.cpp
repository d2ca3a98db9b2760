/*
 * Turns the hands of the wall instruments and sets the gravity scale of a body. A gauge takes its
 * samples in a routine at intervals, while its frame method steers the needle to the angle that
 * the subclass computes from the last sample. The frame-rate meter also adds up, frame by frame,
 * what its next sample averages.
 */
#include "modules/Periodo/lab/Props.h"

#include <malloc.h>

#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "toolkit/physics2d/B2DBody.h"
#include "toolkit/values/TimeOfDay.h"

using namespace engine;

namespace Periodo {

static void TurnTo(SceneObject& arm, float degrees) {
  const Vector3 angles = arm.LocalEulerAngles();
  arm.SetLocalEulerAngles({angles.x, angles.y, degrees});
}

void Clock::Fields(FieldVisitor& f) { f("hoursArm", hoursArm), f("minutesArm", minutesArm); }

void Clock::OnFrame() {
  const auto second = static_cast<float>(Toolkit::SecondOfDay());
  // seconds_ starts at -1, so the call from OnStart sets the hands.
  if (second == std::exchange(seconds_, second)) return;
  // At 15:30 this is 15.5, and 3.5 / 12 * 360 puts the hour hand at 105 degrees. The minute hand
  // moves in whole minutes and is at 180.
  const float hours = seconds_ / 3600;
  TurnTo(*hoursArm, (hours > 12 ? hours - 12 : hours) / 12 * 360);
  TurnTo(*minutesArm, std::floor(std::fmod(seconds_ / 60, 60.0f)) / 60 * 360);
}

void Gauge::OnStart() {
  start_ = Owner().LocalEulerAngles();
  StartRoutine(Sample());
}

Routine Gauge::Sample() {
  while (true) {
    measured_ = Measure();
    co_await Seconds(frequency);
  }
}

void Gauge::OnFrame() {
  // Holds before the first sample, and also after a sample of 0 / 0.
  if (std::isnan(measured_)) return;
  const float target = Target(measured_, static_cast<float>(Time::Now()));
  const float behind = DeltaAngle(target, Owner().LocalEulerAngles().z);
  Owner().SetLocalEulerAngles({start_.x, start_.y, target + Clamp01(5 * Time::DeltaTime()) * behind});
}

void FPSMeter::OnFrame() {
  if (Time::UnscaledDeltaTime() > 0) accum_ += 1 / Time::UnscaledDeltaTime();
  ++frames_;
  Gauge::OnFrame();
}

// The mean of the single rates: frames of 0.01 s and 0.02 s give (100 + 50) / 2 = 75. Both sums
// start again from zero.
float FPSMeter::Measure() { return std::exchange(accum_, 0) / std::exchange(frames_, 0); }

// At 30 frames a second the needle is at its start angle, at 60 it is 32.5 degrees further, at 0
// as much behind. The sine adds up to half a degree.
float FPSMeter::Target(float fps, float time) const {
  return start_.z + (fps / -60 + 0.5f) * -kRange + 0.5f * std::sin(time * 2.2f);
}

// Separately mapped blocks count as used and as owned, so the result is a share from 0 to 1, not a
// percentage.
float MemoryMeter::Measure() {
  const struct mallinfo2 heap = mallinfo2();
  return static_cast<float>(heap.uordblks + heap.hblkhd) / static_cast<float>(heap.arena + heap.hblkhd);
}

float MemoryMeter::Target(float memoryPercent, float time) const {
  return memoryPercent * kRange + 0.5f * std::cos(2 * time);
}

void BodyGravityScale::OnStart() {
  Ref<Toolkit::B2DBody> body = Get<Toolkit::B2DBody>();
  // The scale is set on body->body, so a body that has not started yet is started first.
  if (!body->Started()) body->OnStart();
  Toolkit::B2D::SetGravityScale(body->body, 1);
}

}  // namespace Periodo
