#pragma once
// A low-pass or high-pass filter of 12 dB an octave, whose frequency may move all the time.
#include "engine/audio/MixBuffer.h"

namespace engine {

class Filter {
 public:
  enum class Kind { kLowPass, kHighPass };
  // From the frequency of the last call to this one (Hz) on the way. `right` may be null.
  void Process(Kind kind, float frequency, float* left, float* right, int count);
  void Clear() { *this = {}; }

 private:
  void Run(Kind kind, float slope, float* samples, int count, int channel);
  float frequency_ = -1;
  float state_[2][2] = {};
};

}  // namespace engine
