#pragma once
// A short stretch of sound on its way through the mixer.
#include <algorithm>

#include "engine/audio/SampleLoops.h"

namespace engine {

inline constexpr int kMixRate = 48000;  // samples a second
inline constexpr int kMixBlock = 400;   // samples mixed in one go: half a frame

struct MixBuffer {
  float left[kMixBlock];
  float right[kMixBlock];

  void Clear(int count) {
    std::fill_n(left, count, 0.0f);
    std::fill_n(right, count, 0.0f);
  }
  void Scale(int count, float gainBefore, float gain) {
    ScaleSamples(left, count, gainBefore, gain);
    ScaleSamples(right, count, gainBefore, gain);
  }
};

}  // namespace engine
