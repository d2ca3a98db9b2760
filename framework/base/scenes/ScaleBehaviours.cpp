/*
 * Animates an object's scale or its turn about z and brings it back to rest. The bounce and the
 * pulse count frames and work from the scale that Init stored; the bounce switches itself off,
 * while the pulse repeats until disabled. The jiggle runs as a routine over a time span instead.
 */
#include "framework/base/scenes/ScaleBehaviours.h"

#include <cmath>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"

using namespace engine;

namespace MirelUtils {

void ScaleBehaviour::Init() {
  // Only the first call stores the scale; a later one would take a scale in mid-animation for the
  // resting one.
  if (IsInitialized) return;
  InitialScale = Owner().LocalScale();
  IsInitialized = true;
}

void BounceScaleBehaviour::Fields(FieldVisitor& f) {
  f("AmplitudeInPercent", AmplitudeInPercent), f("DurationInFrames", DurationInFrames);
  f("Damping", Damping), f("Strength", Strength);
}

void BounceScaleBehaviour::Trigger() {
  Init();
  FrameCount = 0;
  Owner().SetLocalScale(InitialScale * (1 - AmplitudeInPercent / 100));
  SetEnabled(true);
}

void BounceScaleBehaviour::OnFrame() {
  Init();
  Vector3 scale = Owner().LocalScale();
  // A damped spring: with Damping 0.2 and Strength 0.3, a scale of 0.9 resting at 1 moves by 0.03
  // to 0.93, then by 0.024 + 0.021 to 0.975.
  ScaleVelocity = ScaleVelocity * (1 - Damping) + (InitialScale - scale) * Strength;
  Owner().SetLocalScale(scale + ScaleVelocity);
  if (++FrameCount != DurationInFrames) return;
  // The spring may still be slightly off, so the last frame sets the exact scale.
  Owner().SetLocalScale(InitialScale);
  SetEnabled(false);
}

void PulseScaleBehaviour::Fields(FieldVisitor& f) {
  f("AmplitudeInPercent", AmplitudeInPercent), f("PeriodInFrames", PeriodInFrames);
}

void PulseScaleBehaviour::Trigger() {
  Init();
  FrameCount = 0;
  Owner().SetLocalScale(InitialScale);
  SetEnabled(true);
}

void PulseScaleBehaviour::OnFrame() {
  Init();
  // At least 1, as the remainder and the division below need it.
  int period = std::max(PeriodInFrames, 1);
  FrameCount = (FrameCount + 1) % period;
  // In a period of 60, frame 15 is the largest, frame 45 the smallest.
  float wave = std::sin(2 * kPi * static_cast<float>(FrameCount) / static_cast<float>(period));
  Owner().SetLocalScale(InitialScale * (1 + wave * static_cast<float>(AmplitudeInPercent) / 100));
}

void JiggleRotationBehaviour::Fields(FieldVisitor& f) {
  f("m_Duration", Duration), f("m_SwingAngle", SwingAngle), f("m_Oscillations", Oscillations);
}

void JiggleRotationBehaviour::SetRotation(float degrees) {
  Vector3 angles = Owner().LocalEulerAngles();
  Owner().SetLocalEulerAngles({angles.x, angles.y, degrees});
}

void JiggleRotationBehaviour::Trigger() {
  // A second start would take a swung angle as the one to return to.
  if (!m_IsJiggling) StartRoutine(Jiggle());
}

Routine JiggleRotationBehaviour::Jiggle() {
  m_IsJiggling = true;
  m_JiggleStartRotation = Rotation();
  double start = Time::Now(), end = start + Duration;
  for (; Time::Now() < end; co_await NextFrame()) {
    float share = static_cast<float>(Time::Now() - start) / Duration;
    // Oscillations counts half waves: with 2, the angle peaks at a quarter of the time and is
    // opposite at three quarters.
    SetRotation(m_JiggleStartRotation +
                SwingAngle * std::sin(share * static_cast<float>(Oscillations) * kPi));
  }
  SetRotation(m_JiggleStartRotation);
  m_IsJiggling = false;
}

void JiggleRotationBehaviour::Stop() {
  if (!m_IsJiggling) return;
  StopAllRoutines();
  // The stopped routine no longer reaches its own reset, so the angle and the flag are restored
  // here.
  SetRotation(m_JiggleStartRotation);
  m_IsJiggling = false;
}

}  // namespace MirelUtils
