#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "tools/synth/Curve.h"

namespace synth {

// A word that somebody says, written as it sounds (README.md): "HAI-dro-jen".
struct Speech {
  std::string text;
  float at = 0;  // seconds after the start
  float volume = 1;
  float size = 1;  // of the mouth: 0.8 big, 1 a child's, 1.15 tiny
  float speed = 1;
  float breath = 0.1f;
  std::vector<float> pitches{62};  // semitones, spread over the word
};

// Throws std::invalid_argument for what can't be said.
void CheckSpeech(const std::string& text);

std::vector<float> Say(const Speech& speech, uint32_t seed);

// The mouth's three resonances (Hz) for a vowel, or "m" for a hum; none if unknown.
const std::array<float, 3>* FindVowel(const std::string& name);

}  // namespace synth
