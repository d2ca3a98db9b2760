/*
 * Mixes the sound with a delayed copy of itself, whose delay swings from kShortest to kLongest and
 * back in four seconds. Process stores each sample and part of the copy in a ring per channel,
 * from which Shadow reads. Ring, place and turn carry over to the next block.
 */
#include "engine/audio/Flanger.h"

#include <cmath>

#include "engine/core/Math.h"

namespace engine {

namespace {
constexpr float kShortest = 30, kLongest = 330;  // samples: 0.6 to 7 ms
constexpr float kTurnsPerSecond = 0.25f;
constexpr float kFeedback = 0.4f;
}  // namespace

float Flanger::Shadow(const float* past, float delay) const {
  int whole = static_cast<int>(delay);
  float part = delay - static_cast<float>(whole);
  // place_ may overflow, since kLength divides the range of unsigned. A delay of 30.25 takes three
  // quarters of the sample 30 back and one quarter of the one 31 back.
  float newer = past[(place_ - whole) % kLength], older = past[(place_ - whole - 1) % kLength];
  return newer + (older - newer) * part;
}

static float DelayAt(float turn) {
  return kShortest + (kLongest - kShortest) * (0.5f - 0.5f * std::cos(2 * kPi * turn));
}

void Flanger::Process(MixBuffer& sound, int count, float depthBefore, float depth) {
  float step = (depth - depthBefore) / static_cast<float>(count);
  float delay = DelayAt(turn_);
  turn_ = Repeat(turn_ + kTurnsPerSecond / kMixRate * static_cast<float>(count), 1);
  float delayStep = (DelayAt(turn_) - delay) / static_cast<float>(count);
  float* channels[2] = {sound.left, sound.right};
  for (int n = 0; n < count; ++n, ++place_) {
    delay += delayStep;
    float g = depthBefore + step * static_cast<float>(n + 1);
    for (int c = 0; c < 2; ++c) {
      float shadow = Shadow(past_[c], delay), in = channels[c][n];
      // The tiny constant keeps the dying feedback out of the range of slow, denormal numbers.
      past_[c][place_ % kLength] = in + kFeedback * shadow + 1e-18f;
      channels[c][n] = (in + g * shadow) / (1 + 0.5f * g);
    }
  }
}

}  // namespace engine
