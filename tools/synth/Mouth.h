#pragma once
#include <array>
#include <cstdint>
#include <vector>

#include "tools/synth/Noise.h"

namespace synth {

// What sings and speaks: vocal cords, a breath, and a mouth that forms both.
class Mouth {
 public:
  // The cords' sound has no overtones that would be too high at this frequency.
  Mouth(float highestFrequency, uint32_t seed);

  // `resonance`: the vowel's three, in Hz; `nose`: through it, which blurs them.
  void Shape(const std::array<float, 3>& resonance, float frequency, bool nose = false);
  float Run(float voice, float breath);

 private:
  class Hollow {
   public:
    void Tune(float frequency, float width);
    float Run(float in);

   private:
    float a_ = 1, b_ = 0, c_ = 0, last_ = 0, before_ = 0;
  };
  std::array<Hollow, 5> hollows_;
  std::vector<float> cords_;
  Noise noise_;
  float place_ = 0, speed_ = 0, drift_ = 0, last_ = 0, bright_ = 4;
};

}  // namespace synth
