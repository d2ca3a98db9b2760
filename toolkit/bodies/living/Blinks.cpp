/*
 * Counts down to a blink and drives one blend shape through it, unless something else has set that
 * shape.
 */
#include "toolkit/bodies/living/Blinks.h"

#include <cmath>

namespace Toolkit {

using namespace engine;

static constexpr float kBlink = 0.16f;

Blinks::Blinks(Ref<SkinnedMeshRenderer> skin, int shape, uint32_t seed)
    : skin_(std::move(skin)), shape_(shape), seed_(seed) {
  wait_ = 1 + Chance() * 3;
}

float Blinks::Chance() {
  seed_ = seed_ * 1664525 + 1013904223;
  return static_cast<float>(seed_ >> 8) / 16777216.0f;
}

void Blinks::Tick(float seconds) {
  if (shape_ < 0 || !skin_) return;
  wait_ -= seconds;
  // Below zero the blink runs, fully closed at -0.08. After it, 15 times in 100 the next one
  // follows in 0.12 seconds, else in 1.8 to 5.8.
  if (wait_ < -kBlink) wait_ = Chance() < 0.15f ? 0.12f : 1.8f + 4 * Chance();
  float now = skin_->BlendShapeWeight(shape_);
  if (now != written_ && now != 0) return;
  written_ = wait_ < 0 ? 100 * std::sin(-wait_ / kBlink * kPi) : 0;
  if (written_ != now) skin_->SetBlendShapeWeight(shape_, written_);
}

}  // namespace Toolkit
