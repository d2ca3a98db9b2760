#pragma once
// Decoded sounds are kept as 16-bit numbers: half the memory, and nobody hears it.
#include <cmath>
#include <cstdint>

namespace engine {

inline int16_t PackSample(float sample) {
  float scaled = sample * 32767;
  return static_cast<int16_t>(std::lrintf(scaled > 32767     ? 32767
                                          : scaled < -32767  ? -32767
                                          : scaled == scaled ? scaled
                                                             : 0));
}
inline void PackSamples(const float* from, int count, int stride, int16_t* to) {
  for (int i = 0; i < count; ++i) to[i] = PackSample(from[i * stride]);
}

}  // namespace engine
