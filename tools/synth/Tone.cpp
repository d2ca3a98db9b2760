#include "tools/synth/Tone.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "tools/synth/Noise.h"

namespace synth {
namespace {

constexpr int kTableSize = 2048;
constexpr int kStep = 16;  // samples between two looks at the curves

// A band-pass whose frequency may move on every step.
class Resonator {
 public:
  void Tune(float frequency, float q) {
    float g = std::tan(std::numbers::pi_v<float> * std::min(frequency, 18000.f) / kSampleRate);
    k_ = 1 / q;
    a1_ = 1 / (1 + g * (g + k_));
    a2_ = g * a1_;
    a3_ = g * a2_;
  }
  float Run(float in) {
    float v3 = in - s2_;
    float v1 = a1_ * s1_ + a2_ * v3;
    float v2 = s2_ + a2_ * s1_ + a3_ * v3;
    s1_ = 2 * v1 - s1_;
    s2_ = 2 * v2 - s2_;
    return v1 * k_;
  }

 private:
  float k_ = 1, a1_ = 0, a2_ = 0, a3_ = 0, s1_ = 0, s2_ = 0;
};

float Overtone(Wave wave, int n) {
  static constexpr float kRound[] = {1, 0.45, 0.16, 0.07, 0.03};
  static constexpr float kHollow[] = {1, 0.04, 0.28, 0.04, 0.1, 0.02, 0.03};
  static constexpr float kReed[] = {1, 0.55, 0.34, 0.16, 0.1, 0.05, 0.03, 0.01};
  auto from = [n](auto& list) { return n <= int(std::size(list)) ? list[n - 1] : 0.f; };
  switch (wave) {
    case Wave::Triangle:
      return n % 2 ? (n % 4 == 1 ? 1.f : -1.f) / (n * n) : 0;
    case Wave::Round:
      return from(kRound);
    case Wave::Hollow:
      return from(kHollow);
    case Wave::Reed:
      return from(kReed);
    case Wave::Voice:
      return 1 / std::pow(float(n), 1.5f);
    default:
      return n == 1 ? 1 : 0;
  }
}

// One turn of the wave, without the overtones that would be too high to hear or to store.
std::vector<float> Turn(Wave wave, float highestFrequency) {
  static const std::vector<float> sine = [] {
    std::vector<float> table(kTableSize);
    for (int i = 0; i < kTableSize; i++) table[i] = std::sin(2 * std::numbers::pi * i / kTableSize);
    return table;
  }();
  std::vector<float> turn(kTableSize + 1);
  int overtones = std::clamp(int(12000 / highestFrequency), 1, 60);
  for (int n = 1; n <= overtones; n++) {
    float level = Overtone(wave, n);
    if (level == 0) continue;
    for (int i = 0; i < kTableSize; i++) turn[i] += level * sine[i * n % kTableSize];
  }
  turn[kTableSize] = turn[0];
  return turn;
}

class Player {
 public:
  Player(const Tone& tone, uint32_t seed) : tone_(tone), noise_(seed) {
    if (tone.wave != Wave::Noise) turn_ = Turn(tone.wave, Frequency(tone.pitch.Highest() + 1));
  }

  std::vector<float> Play() {
    std::vector<float> out(size_t(tone_.length * kSampleRate));
    float gain = Gain(0);
    for (size_t start = 0; start < out.size(); start += kStep) {
      float time = float(start) / kSampleRate;
      Steer(time);
      float change = (Gain(time + float(kStep) / kSampleRate) - gain) / kStep;
      for (size_t i = start; i < std::min(start + kStep, out.size()); i++, gain += change)
        out[i] = gain * (tone_.wave == Wave::Noise ? Hiss() : Sing());
    }
    return out;
  }

 private:
  float Gain(float time) const {
    float level = time < tone_.length ? tone_.level.At(time) : 0;
    return level * level;
  }

  void Steer(float time) {
    float pitch = tone_.pitch.At(time);
    if (!tone_.wobbleDepth.Empty()) {
      wobble_ += tone_.wobbleRate.At(time) * kStep / kSampleRate;
      pitch += tone_.wobbleDepth.At(time) * std::sin(2 * std::numbers::pi_v<float> * wobble_);
    }
    float frequency = Frequency(pitch);
    speed_ = frequency * kTableSize / kSampleRate;
    if (tone_.wave == Wave::Noise) {
      float q = 1 / (2 * std::sinh(std::numbers::ln2_v<float> / 2 * tone_.width));
      for (int i = 0; i < 2; i++) mouth_[i].Tune(frequency, q);
    } else if (tone_.wave == Wave::Voice) {
      for (int i = 0; i < 3; i++) {
        float middle = tone_.resonance[i].At(time);
        if (i == 0) middle = std::max(middle, frequency);  // singers open up for high notes
        mouth_[i].Tune(middle, middle / (70 + 0.05f * middle));
      }
    }
  }

  float Hiss() { return 3 * mouth_[1].Run(mouth_[0].Run(noise_.Next())); }

  float Sing() {
    int index = int(place_);
    float value = turn_[index] + (turn_[index + 1] - turn_[index]) * (place_ - index);
    place_ += speed_;
    if (place_ >= kTableSize) place_ -= kTableSize;
    if (tone_.wave != Wave::Voice) return value;
    float breath = value + 0.04f * noise_.Next();
    return 0.1f * value + mouth_[0].Run(breath) + 0.6f * mouth_[1].Run(breath) + 0.3f * mouth_[2].Run(breath);
  }

  const Tone& tone_;
  Noise noise_;
  std::vector<float> turn_;
  Resonator mouth_[3];
  float place_ = 0, speed_ = 0, wobble_ = 0;
};

}  // namespace

const std::array<float, 3>* FindVowel(const std::string& name) {
  static constexpr struct {
    char name;
    std::array<float, 3> resonance;
  } kVowels[] = {{'a', {850, 1300, 2900}}, {'e', {600, 2100, 2950}}, {'i', {340, 2700, 3500}},
                 {'o', {520, 950, 2800}},  {'u', {370, 850, 2600}},  {'m', {280, 700, 2200}}};
  for (auto& vowel : kVowels)
    if (name.size() == 1 && name[0] == vowel.name) return &vowel.resonance;
  return nullptr;
}

float Frequency(float pitch) { return 440 * std::exp2((pitch - 69) / 12); }

std::vector<float> PlayTone(const Tone& tone, uint32_t seed) { return Player(tone, seed).Play(); }

}  // namespace synth
