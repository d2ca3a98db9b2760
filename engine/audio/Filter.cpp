/*
 * Filters one or two channels in place, in short runs that each keep one frequency. Process glides
 * from the frequency of the last call to the new one and hands each run to Run, whose two state
 * values per channel link it to the run before. Calls must therefore follow the sound in order.
 */
#include "engine/audio/Filter.h"

#include <cmath>

#include "engine/core/Math.h"

namespace engine {

static constexpr int kStep = 25;  // samples with one frequency

void Filter::Process(Kind kind, float frequency, float* left, float* right, int count) {
  frequency = Clamp(frequency, 1.0f, 0.49f * kMixRate);
  if (frequency_ < 0) frequency_ = frequency;
  // The glide goes in equal ratios: from 500 to 2000 Hz in 400 samples, 16 runs each multiply by
  // 4^(1/16), about 1.09.
  float factor = std::pow(frequency / frequency_, static_cast<float>(kStep) / static_cast<float>(count));
  for (int i = 0; i < count; i += kStep) {
    int run = std::min(kStep, count - i);
    frequency_ *= factor;
    // When count is no multiple of kStep, the last step can run past the target, so the limit is
    // needed again: the tangent has its pole at half the rate.
    float slope = std::tan(kPi * std::min(frequency_, 0.49f * kMixRate) / kMixRate);
    Run(kind, slope, left + i, run, 0);
    if (right) Run(kind, slope, right + i, run, 1);
  }
  frequency_ = frequency;
  for (auto& channel : state_)
    for (float& value : channel)
      if (std::fabs(value) < 1e-15f) value = 0;  // numbers too small to be normal are slow
}

// A state variable filter in trapezoidal form: it stays stable while its frequency moves.
void Filter::Run(Kind kind, float slope, float* samples, int count, int channel) {
  constexpr float kDamping = 1.41421356f;
  float a = 1 / (1 + slope * (slope + kDamping)), b = slope * a, c = slope * b;
  float first = state_[channel][0], second = state_[channel][1];
  for (int i = 0; i < count; ++i) {
    float in = samples[i], difference = in - second;
    float band = a * first + b * difference, low = second + b * first + c * difference;
    first = 2 * band - first;
    second = 2 * low - second;
    samples[i] = kind == Kind::kLowPass ? low : in - kDamping * band - low;
  }
  state_[channel][0] = first;
  state_[channel][1] = second;
}

}  // namespace engine
