/*
 * Moves decorations by a sine of their own running time. Each frame is worked out anew from the
 * base scale or the starting position, so no error adds up.
 */
#include "modules/Jiggum/effects/IdleMotions.h"

#include <cmath>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Jiggum {

void ScaleAnimator::Fields(FieldVisitor& f) {
  f("baseScale", baseScale), f("scaleAmount", scaleAmount), f("speed", speed), f("timeOffset", timeOffset);
}
void ScaleAnimator::OnFrame() {
  timer_ += Time::DeltaTime();
  // timeOffset is in seconds, as speed multiplies it too.
  Owner().SetLocalScale(baseScale + scaleAmount * std::sin((timer_ + timeOffset) * speed));
}

void WaveAnimator::Fields(FieldVisitor& f) {
  f("waveAmount", waveAmount), f("speed", speed), f("timeOffset", timeOffset);
}
void WaveAnimator::OnFrame() {
  timer_ += Time::DeltaTime();
  Owner().SetLocalPosition(orgPosition_ + waveAmount * std::sin((timer_ + timeOffset) * speed));
}

}  // namespace Jiggum
