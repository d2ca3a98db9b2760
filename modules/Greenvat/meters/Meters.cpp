/*
 * Turns needles towards a reading that is renewed at intervals, while their target trembles a
 * little on every frame. Meter keeps the time and moves the needle; its subclasses supply the
 * reading, the angle and the speed.
 */
#include "modules/Greenvat/meters/Meters.h"

#include "engine/core/Time.h"
#include "engine/device/Device.h"

using namespace engine;

namespace Greenvat {

void Meter::Fields(FieldVisitor& f) { f("frequency", frequency); }
void Meter::OnStart() { org_ = Owner().LocalEulerAngles(); }

void Meter::OnFrame() {
  const float seconds = Time::DeltaTime();
  // Starting from 0, this reads on the first frame. Adding the interval keeps the overshoot: 0.01
  // left and a frame of 0.03 give -0.02, then 0.48.
  if ((left_ -= seconds) <= 0) {
    left_ += frequency;
    Read();
  }
  if (!HasRead()) return;
  const float angle = Owner().LocalEulerAngles().z, away = DeltaAngle(angle, org_.z + Angle());
  // The needle covers a share of what remains, at most all of it: speed 20 and 0.02 seconds make
  // 0.4.
  Owner().SetLocalEulerAngles({org_.x, org_.y, angle + away * Clamp01(seconds * Speed(away < 0))});
}

// --- Frames a second

void FPSMeter::OnFrame() {
  // Counted before Meter::OnFrame, which may call Read.
  if (Time::DeltaTime() > 0) accum_ += Time::TimeScale() / Time::DeltaTime();
  ++frames_;
  Meter::OnFrame();
}

void FPSMeter::Read() {
  if (frames_ > 0) fps = accum_ / static_cast<float>(frames_);
  accum_ = 0;
  frames_ = 0;
}

float FPSMeter::AngleAt(float fps, double time) {
  const float share = Clamp01(fps / 60);
  // At 30 frames the share is 0.5: the middle, trembling by 3 degrees.
  return (share - 0.5f) * 142 +
         (1 + 4 * share) * static_cast<float>(std::sin((2 + 198 * static_cast<double>(share)) * time));
}

float FPSMeter::Angle() const { return AngleAt(fps, Time::Now()); }

// --- Memory

void MemoryMeter::Read() {
  const float all = static_cast<float>(Device::Facts().memoryMegabytes) * 1048576;
  // Without a known total the value stays at -1 and the needle at rest.
  if (all > 0) memoryPercent_ = Clamp01(1 - static_cast<float>(Device::FreeMemory()) / all);
}

float MemoryMeter::Angle() const {
  return memoryPercent_ * 180 + 5 * static_cast<float>(std::cos(Time::Now() * (2 + 8 * memoryPercent_)));
}

void TestColor::OnFrame() {
  rend->OwnMaterial().SetFloat("_TintAmount", 0.5f + 0.5f * static_cast<float>(std::sin(Time::Now())));
}

}  // namespace Greenvat
