/*
 * Keeps a sound as 16-bit samples, one array for each channel, packed when written and unpacked to
 * floats when read. The arrays get their full length in the constructor and never grow, so Write
 * and Read must stay within the frames given there.
 */
#include "engine/audio/WholeSamples.h"

#include "engine/audio/SampleFormat.h"
#include "engine/audio/SampleLoops.h"

namespace engine {

WholeSamples::WholeSamples(int64_t frames, int channels, int rate) : SampleSource(channels, rate, frames) {
  for (int c = 0; c < channels; ++c) samples_[c].resize(frames);
}

WholeSamples::WholeSamples(const float* samples, int64_t frames, int channels, int rate)
    : WholeSamples(frames, channels, rate) {
  for (int c = 0; c < channels; ++c)
    PackSamples(samples + c, static_cast<int>(frames), channels, samples_[c].data());
}

void WholeSamples::Write(int64_t first, int count, const float* const* from) {
  for (int c = 0; c < channels; ++c) PackSamples(from[c], count, 1, samples_[c].data() + first);
}

void WholeSamples::Read(int64_t first, int count, float* left, float* right) {
  UnpackSamples(samples_[0].data() + first, count, left);
  // `samples_[1]` is empty for a mono sound, so `right` must be null there.
  if (right) UnpackSamples(samples_[1].data() + first, count, right);
}

}  // namespace engine
