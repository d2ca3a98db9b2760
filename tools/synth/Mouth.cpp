/*
 * Makes a voice sample by sample: a saw wave from a table, mixed with noise, is brightened and
 * then sent through five resonators in a row. Shape sets the pitch, the resonators and the
 * brightness, and Run uses them until the next Shape. Without a first Shape the wave stands still
 * at its start.
 */
#include "tools/synth/Mouth.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "tools/synth/Curve.h"
#include "tools/synth/Tone.h"

namespace synth {

constexpr float kPi = std::numbers::pi_v<float>;

void Mouth::Hollow::Tune(float frequency, float width) {
  float keep = std::exp(-kPi * width / kSampleRate);
  // With `keep` below 1 the ringing dies away, faster for a greater width.
  c_ = -keep * keep;
  b_ = 2 * keep * std::cos(2 * kPi * frequency / kSampleRate);
  // Makes the gain 1 at 0 Hz, whatever the tuning.
  a_ = 1 - b_ - c_;
}

float Mouth::Hollow::Run(float in) {
  float out = a_ * in + b_ * last_ + c_ * before_;
  before_ = last_;
  return last_ = out;
}

Mouth::Mouth(float highestFrequency, uint32_t seed)
    : cords_(Turn(Wave::Saw, highestFrequency)), noise_(seed) {}

void Mouth::Shape(const std::array<float, 3>& resonance, float frequency, bool nose) {
  // Nobody holds a note like a machine.
  drift_ += 0.02f * (noise_.Next() - drift_);
  // The drift stays within -1..1, so the pitch strays by 10% at most.
  speed_ = frequency * (1 + 0.1f * drift_) * kTurn / kSampleRate;
  const float blur = nose ? 1.7f : 1;
  // Singers open up for high notes.
  hollows_[0].Tune(std::max(resonance[0], 1.05f * frequency), std::max(80.f, 0.35f * frequency));
  hollows_[1].Tune(std::max(resonance[1], 1.3f * frequency), 100 * blur);
  hollows_[2].Tune(resonance[2], 130 * blur);
  const float fourth = std::max(4000.f, 1.25f * resonance[2]);
  hollows_[3].Tune(fourth, 110);
  hollows_[4].Tune(1.25f * fourth, 140);
  // What makes deep voices clear makes high ones shrill.
  const float high = std::max(1.f, frequency / 280);
  // 4 up to 280 Hz, but 4 / 8 = 0.5 at 560 Hz.
  bright_ = 4 / (high * high * high);
}

float Mouth::Run(float voice, float breath) {
  int index = int(place_);
  // Reads one entry past `index`, so the table needs kTurn + 1 of them.
  float cords = cords_[index] + (cords_[index + 1] - cords_[index]) * (place_ - index);
  place_ += speed_;
  if (place_ >= kTurn) place_ -= kTurn;
  float in = voice * cords + breath * noise_.Next();
  float bright = in + bright_ * (in - last_);
  last_ = in;
  for (Hollow& hollow : hollows_) bright = hollow.Run(bright);
  return bright;
}

}  // namespace synth
