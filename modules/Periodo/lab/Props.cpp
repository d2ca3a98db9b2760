#include "modules/Periodo/lab/Props.h"

#include <malloc.h>

#include <cmath>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"

using namespace engine;

namespace Periodo {

static constexpr float kFrequency = 0.5f;  // seconds between two looks at the machine

void Clock::Fields(FieldVisitor& f) { f("hoursArm", hoursArm), f("minutesArm", minutesArm); }

void Clock::OnFrame() {
  const int64_t now = engine::Clock::UtcMilliseconds();
  const int64_t second = (now / 1000 + engine::Clock::UtcOffsetMinutes(now) * 60) % 86400;
  if (second == std::exchange(seconds_, second)) return;
  const float hours = static_cast<float>(second % 43200) / 43200,
              minutes = static_cast<float>(second / 60 % 60) / 60;
  hoursArm->SetLocalEulerAngles({0, 0, -360 * hours});
  minutesArm->SetLocalEulerAngles({0, 0, -360 * minutes});
}

void Gauge::OnStart() { start_ = angle_ = Owner().LocalEulerAngles().z; }

void Gauge::OnFrame() {
  static constexpr float kRange = 65;  // degrees
  const float share = Share(Time::DeltaTime());
  if (share < 0) return;
  const float target =
      start_ + (0.5f - Clamp01(share)) * kRange + 0.5f * std::sin(2.2f * static_cast<float>(Time::Now()));
  angle_ += DeltaAngle(angle_, target) * Clamp01(5 * Time::DeltaTime());
  Owner().SetLocalEulerAngles({0, 0, angle_});
}

float FPSMeter::Share(float seconds) {
  if (seconds > 0) {
    accum_ += 1 / seconds;
    ++frames_;
  }
  time_ += seconds;
  if (time_ >= kFrequency && frames_ > 0) {
    fps_ = accum_ / static_cast<float>(frames_);
    time_ = accum_ = 0;
    frames_ = 0;
  }
  return fps_ / 60;
}

float MemoryMeter::Share(float seconds) {
  time_ -= seconds;
  if (time_ > 0) return memoryPercent_;
  time_ = kFrequency;
  const struct mallinfo2 heap = mallinfo2();
  const size_t size = heap.arena + heap.hblkhd;
  memoryPercent_ = size ? static_cast<float>(heap.uordblks + heap.hblkhd) / static_cast<float>(size) : -1;
  return memoryPercent_;
}

}  // namespace Periodo
