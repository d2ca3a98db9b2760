#pragma once
#include <algorithm>
#include <cmath>
#include <numbers>

#include "tools/synth/Curve.h"

namespace synth {

// Lets a band through whose frequency (Hz) may move on every step; `width` in octaves.
class BandPass {
 public:
  void Tune(float frequency, float width) {
    float g = std::tan(std::numbers::pi_v<float> * std::min(frequency, 18000.f) / kSampleRate);
    k_ = 2 * std::sinh(std::numbers::ln2_v<float> / 2 * width);
    a1_ = 1 / (1 + g * (g + k_));
    a2_ = g * a1_;
    a3_ = g * a2_;
  }
  float Run(float in) {
    float v3 = in - s2_;
    float v1 = a1_ * s1_ + a2_ * v3;
    float v2 = s2_ + a2_ * s1_ + a3_ * v3;
    s1_ = 2 * v1 - s1_;
    s2_ = 2 * v2 - s2_;
    return v1 * k_;
  }

 private:
  float k_ = 1, a1_ = 0, a2_ = 0, a3_ = 0, s1_ = 0, s2_ = 0;
};

}  // namespace synth
