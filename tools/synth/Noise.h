#pragma once
#include <cstdint>

namespace synth {

// White noise in -1..1, the same on every machine.
class Noise {
 public:
  explicit Noise(uint32_t seed) : state_(seed * 2654435761u + 88172645u) {}
  float Next() {
    state_ ^= state_ << 13;
    state_ ^= state_ >> 17;
    state_ ^= state_ << 5;
    return float(int32_t(state_)) / 2147483648.f;
  }

 private:
  uint32_t state_;
};

}  // namespace synth
