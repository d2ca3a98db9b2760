/*
 * Measures loudness with libebur128, either of a whole recording or of its loudest moment. A Meter
 * feeds the recording block by block into the library's state, and a reading covers only what Hear
 * has passed on so far. Loudness therefore reads once at the end, while LoudestMoment reads after
 * each block and keeps the highest value.
 */
#include "tools/synth/Loudness.h"

#include <ebur128.h>

#include <algorithm>
#include <memory>
#include <new>

namespace synth {
namespace {

constexpr double kSilent = -100;

// Listens to a recording, so many samples at a time.
class Meter {
 public:
  Meter(const Recording& recording, int rate, int mode)
      : recording_(recording), state_(ebur128_init(unsigned(recording.size()), unsigned(rate), mode)) {
    if (!state_) throw std::bad_alloc();
  }

  // False at the end. After it comes silence.
  bool Hear(size_t count) {
    const size_t sides = recording_.size(), end = recording_[0].size();
    // A position exactly at the end still passes: 800 samples in blocks of 400 are heard as two
    // blocks and one of silence.
    if (at_ > end) return false;
    std::vector<float> frames(count * sides);
    for (size_t i = 0; i < std::min(count, end - at_); i++)
      for (size_t side = 0; side < sides; side++) frames[i * sides + side] = recording_[side][at_ + i];
    at_ += count;
    if (ebur128_add_frames_float(state_.get(), frames.data(), count) != EBUR128_SUCCESS)
      throw std::bad_alloc();
    return true;
  }

  double OfAll() const {
    double loudness = kSilent;
    ebur128_loudness_global(state_.get(), &loudness);
    // The library gives minus infinity for silence; callers get a finite -100 to calculate with.
    return std::max(loudness, kSilent);
  }
  double OfLast(int milliseconds) const {
    double loudness = kSilent;
    ebur128_loudness_window(state_.get(), unsigned(milliseconds), &loudness);
    return std::max(loudness, kSilent);
  }

 private:
  struct Destroy {
    void operator()(ebur128_state* state) const { ebur128_destroy(&state); }
  };
  // Not a copy, so the recording must outlive the Meter.
  const Recording& recording_;
  std::unique_ptr<ebur128_state, Destroy> state_;
  size_t at_ = 0;
};

}  // namespace

double Loudness(const Recording& recording, int rate) {
  Meter meter(recording, rate, EBUR128_MODE_I);
  while (meter.Hear(size_t(rate / 10))) continue;
  return meter.OfAll();
}

double LoudestMoment(const Recording& recording) {
  Meter meter(recording, kSampleRate, EBUR128_MODE_M);
  // The 100 ms windows overlap, moving on by 25 ms, so a short peak isn't missed by being split
  // between two.
  double loudest = kSilent;
  while (meter.Hear(kSampleRate / 40)) loudest = std::max(loudest, meter.OfLast(100));
  return loudest;
}

}  // namespace synth
