#pragma once
// The sound together with itself a few thousandths of a second ago, moving back and forth.
#include "engine/audio/MixBuffer.h"

namespace engine {

class Flanger {
 public:
  // Depth 0: the sound as it is; 1: as much of its shadow as of itself.
  void Process(MixBuffer& sound, int count, float depthBefore, float depth);
  void Clear() { *this = {}; }

 private:
  static constexpr int kLength = 512;
  float Shadow(const float* past, float delay) const;
  float past_[2][kLength] = {};
  unsigned place_ = 0;
  float turn_ = 0;
};

}  // namespace engine
