/*
 * Renders one Tone to samples. The constructor chooses the source by the wave: a Mouth for a
 * voice, filtered noise, or a table with one period that the free function Turn sums up from
 * overtones. Play works in steps of kStep samples: Steer sets pitch, filters and mouth, then the
 * gain slides across the step. place_ and wobble_ carry their phase on from step to step, so these
 * must run in order.
 */
#include "tools/synth/Tone.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>

#include "tools/synth/BandPass.h"
#include "tools/synth/Mouth.h"
#include "tools/synth/Noise.h"

namespace synth {
namespace {

constexpr float kBreath = 0.05f;
constexpr int kStep = 16;  // samples between two looks at the curves

float Overtone(Wave wave, int n) {
  static constexpr float kRound[] = {1, 0.7, 0.4, 0.22, 0.1, 0.05};
  static constexpr float kHollow[] = {1,   0.05, 0.42, 0.06,  0.24,  0.05,  0.15, 0.05,
                                      0.1, 0.04, 0.06, 0.025, 0.035, 0.015, 0.02, 0.01};
  static constexpr float kReed[] = {1,    0.62,  0.45,  0.3,   0.22, 0.16,  0.11, 0.08,
                                    0.06, 0.045, 0.035, 0.025, 0.02, 0.015, 0.01, 0.008};
  // The lists begin with overtone 1, hence n - 1; beyond their end there is silence.
  auto from = [n](auto& list) { return n <= int(std::size(list)) ? list[n - 1] : 0.f; };
  switch (wave) {
    case Wave::Triangle:
      // Only odd overtones sound, with changing sign: 1, -1/9, 1/25.
      return n % 2 ? (n % 4 == 1 ? 1.f : -1.f) / (n * n) : 0;
    case Wave::Round:
      return from(kRound);
    case Wave::Hollow:
      return from(kHollow);
    case Wave::Reed:
      return from(kReed);
    case Wave::Saw:
      return 1 / float(n);
    default:
      return n == 1 ? 1 : 0;
  }
}

class Player {
 public:
  Player(const Tone& tone, uint32_t seed) : tone_(tone), noise_(seed) {
    // The table is built once, so it has to suit the highest pitch of the curve, here with a
    // semitone to spare.
    float highest = Frequency(tone.pitch.Highest() + 1);
    if (tone.wave == Wave::Voice)
      mouth_.emplace(highest, seed);
    else if (tone.wave != Wave::Noise)
      turn_ = synth::Turn(tone.wave, highest);
  }

  std::vector<float> Play() {
    std::vector<float> out(size_t(tone_.length * kSampleRate));
    float gain = Gain(0);
    for (size_t start = 0; start < out.size(); start += kStep) {
      float time = float(start) / kSampleRate;
      Steer(time);
      // Aims at the gain of the next step, so that the loudness has no jumps that would click.
      float change = (Gain(time + float(kStep) / kSampleRate) - gain) / kStep;
      for (size_t i = start; i < std::min(start + kStep, out.size()); i++, gain += change)
        out[i] = gain * (tone_.wave == Wave::Noise ? Hiss() : mouth_ ? mouth_->Run(1, kBreath) : Turn());
    }
    return out;
  }

 private:
  float Gain(float time) const {
    // Past the end the level counts as 0, which lets the last step slide toward silence.
    float level = time < tone_.length ? tone_.level.At(time) : 0;
    return level * level;
  }

  void Steer(float time) {
    float pitch = tone_.pitch.At(time);
    if (!tone_.wobbleDepth.Empty()) {
      // Adds up turns instead of multiplying rate by time, so a changing rate causes no jump in
      // phase.
      wobble_ += tone_.wobbleRate.At(time) * kStep / kSampleRate;
      pitch += tone_.wobbleDepth.At(time) * std::sin(2 * std::numbers::pi_v<float> * wobble_);
    }
    float frequency = Frequency(pitch);
    // Table entries to move on per sample.
    speed_ = frequency * kTurn / kSampleRate;
    if (tone_.wave == Wave::Noise) {
      for (BandPass& band : bands_) band.Tune(frequency, tone_.width);
    } else if (mouth_) {
      mouth_->Shape({tone_.resonance[0].At(time), tone_.resonance[1].At(time), tone_.resonance[2].At(time)},
                    frequency);
    }
  }

  float Hiss() { return 3 * bands_[1].Run(bands_[0].Run(noise_.Next())); }

  // Hides the free function of this name inside the class, which is why the constructor writes
  // synth::Turn.
  float Turn() {
    int index = int(place_);
    // Reads one entry ahead, at most turn_[kTurn], which repeats the first.
    float value = turn_[index] + (turn_[index + 1] - turn_[index]) * (place_ - index);
    place_ += speed_;
    if (place_ >= kTurn) place_ -= kTurn;
    return value;
  }

  const Tone& tone_;
  Noise noise_;
  std::vector<float> turn_;
  BandPass bands_[2];
  std::optional<Mouth> mouth_;
  float place_ = 0, speed_ = 0, wobble_ = 0;
};

}  // namespace

std::vector<float> Turn(Wave wave, float highestFrequency) {
  static const std::vector<float> sine = [] {
    std::vector<float> table(kTurn);
    for (int i = 0; i < kTurn; i++) table[i] = std::sin(2 * std::numbers::pi * i / kTurn);
    return table;
  }();
  std::vector<float> turn(kTurn + 1);
  // Keeps overtones up to about 12000 Hz: at 440 Hz there are 27. The fundamental always stays,
  // and low tones stop at 60.
  int overtones = std::clamp(int(12000 / highestFrequency), 1, 60);
  for (int n = 1; n <= overtones; n++) {
    float level = Overtone(wave, n);
    if (level == 0) continue;
    // Stepping through the sine n entries at a time gives overtone n, and the remainder wraps it
    // around.
    for (int i = 0; i < kTurn; i++) turn[i] += level * sine[i * n % kTurn];
  }
  turn[kTurn] = turn[0];
  return turn;
}

// Twelve semitones double the frequency: 69 gives 440 Hz and 81 gives 880.
float Frequency(float pitch) { return 440 * std::exp2((pitch - 69) / 12); }

std::vector<float> PlayTone(const Tone& tone, uint32_t seed) { return Player(tone, seed).Play(); }

}  // namespace synth
