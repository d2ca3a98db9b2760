#pragma once
// What voices take their samples from.
#include <cstdint>

namespace engine {

class SampleSource {
 public:
  SampleSource(int channels, int rate, int64_t frames) : channels(channels), rate(rate), frames(frames) {}
  virtual ~SampleSource() = default;

  const int channels;  // 1 or 2
  const int rate;
  const int64_t frames;

  // Copies frames that lie inside the sound; those that aren't there yet are silent. `right` is null for one
  // channel. The mixer's thread calls it: it must neither wait nor allocate.
  virtual void Read(int64_t first, int count, float* left, float* right) = 0;
  // The mixer's thread says where it is and which way it goes, so that the rest can be made ready in time.
  virtual void Expect(int64_t /*frame*/, bool /*backwards*/, bool /*loop*/) {}
};

}  // namespace engine
