#pragma once
// A sound that is kept decoded: an effect, shared by all voices that play it.
#include <vector>

#include "engine/audio/SampleSource.h"

namespace engine {

class WholeSamples : public SampleSource {
 public:
  // Interleaved, -1..1.
  WholeSamples(const float* samples, int64_t frames, int channels, int rate);
  // To be filled by Write.
  WholeSamples(int64_t frames, int channels, int rate);
  void Write(int64_t first, int count, const float* const* channels);
  void Read(int64_t first, int count, float* left, float* right) override;

 private:
  std::vector<int16_t> samples_[2];
};

}  // namespace engine
