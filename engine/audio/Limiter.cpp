/*
 * Delays the sound by kAhead samples and multiplies it by a gain worked out from the peaks that
 * went in meanwhile. For each sample LowestAhead finds the lowest gain needed in the ring, and
 * Gain follows it down at once, up slowly, and averages the last kAhead results. The rings share
 * at_, which moves on only after all of them were used.
 */
#include "engine/audio/Limiter.h"

#include <cmath>

namespace engine {

static constexpr float kRecovery = 1.0f / (0.2f * kMixRate);

Limiter::Limiter() {
  needed_.fill(1);
  held_.fill(1);
}

// The lowest gain that any sample still inside needs.
float Limiter::LowestAhead(float gain) {
  needed_[at_] = gain;
  if (gain <= lowest_) {
    lowest_ = gain;
    sinceLowest_ = 0;
  } else if (++sinceLowest_ >= kAhead) {
    // The lowest has left the ring, so the rest is searched, newest first. Of equal gains the
    // newest is kept, which puts off the next search.
    lowest_ = 1;
    for (int age = 0; age < kAhead; ++age) {
      float needed = needed_[(at_ + kAhead - age) % kAhead];
      if (needed >= lowest_) continue;
      lowest_ = needed;
      sinceLowest_ = age;
    }
    if (lowest_ == 1) sinceLowest_ = 0;
  }
  return lowest_;
}

// Goes down in an even line that ends when the loud sample leaves.
float Limiter::Gain(float peak) {
  float lowest = LowestAhead(peak > kLimit ? kLimit / peak : 1);
  holding_ += (1 - holding_) * kRecovery;
  if (holding_ > 0.9999f) holding_ = 1;
  holding_ = std::min(holding_, lowest);
  // The sum is kept up to date instead of added anew. A peak of 1.78 needs 0.5, so the mean falls
  // from 1 by 0.5/192, about 0.0026, a sample.
  sum_ += static_cast<double>(holding_) - held_[at_];
  held_[at_] = holding_;
  quiet_ = holding_ < 1 ? 0 : quiet_ + 1;
  return static_cast<float>(sum_ / kAhead);
}

void Limiter::Process(MixBuffer& sound, int count) {
  float loudest = 0;
  for (int i = 0; i < count; ++i)
    loudest = std::max(loudest, std::max(std::fabs(sound.left[i]), std::fabs(sound.right[i])));
  silent_ = loudest > 0 ? 0 : silent_ + count;
  if (silent_ >= kAhead && quiet_ < kAhead) *this = {};
  // When idle, needed_ and held_ hold nothing but ones, so Gain can be left out without its rings
  // going stale.
  bool idle = loudest <= kLimit && quiet_ >= kAhead;
  if (idle) sum_ = kAhead;  // what was rounded away
  for (int i = 0; i < count; ++i) {
    float gain = idle ? 1 : Gain(std::max(std::fabs(sound.left[i]), std::fabs(sound.right[i])));
    std::swap(sound.left[i], left_[at_]);
    std::swap(sound.right[i], right_[at_]);
    sound.left[i] *= gain;
    sound.right[i] *= gain;
    if (++at_ == kAhead) at_ = 0;
  }
}

}  // namespace engine
