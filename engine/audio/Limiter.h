#pragma once
// Turns the whole mix down shortly before it would be too loud, and slowly up again. The sound comes out 4 ms
// late. Nothing leaves it above the limit.
#include <array>

#include "engine/audio/MixBuffer.h"

namespace engine {

class Limiter {
 public:
  static constexpr int kAhead = kMixRate / 250;  // samples
  static constexpr float kLimit = 0.89f;         // -1 dB

  Limiter();
  void Process(MixBuffer& sound, int count);

 private:
  float LowestAhead(float gain);
  float Gain(float peak);

  // Rings of the samples, of the gain that each needs, and of the gains that were held for it.
  std::array<float, kAhead> left_{}, right_{}, needed_, held_;
  int at_ = 0;
  float lowest_ = 1, holding_ = 1;
  int sinceLowest_ = 0;
  double sum_ = kAhead;  // of held_
  int quiet_ = kAhead;   // samples since the last one that was held down
  int silent_ = 0;       // samples since the last one that could be heard
};

}  // namespace engine
