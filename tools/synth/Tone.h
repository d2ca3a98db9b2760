#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "tools/synth/Curve.h"

namespace synth {

enum class Wave { Sine, Triangle, Round, Hollow, Reed, Voice, Noise, Saw };

// One sound drawn by curves: an effect's layer, a sung note, a drum.
struct Tone {
  Wave wave = Wave::Sine;
  float at = 0;        // seconds after the start
  float length = 0.2;  // seconds
  float volume = 1;
  Curve pitch = 60;                // in semitones (60 is middle C); of noise, the middle of its band
  Curve level = 1;                 // heard as its square, so that straight lines fade naturally
  Curve wobbleRate, wobbleDepth;   // Hz, semitones
  std::array<Curve, 3> resonance;  // Hz: the mouth that forms a voice
  float width = 1;                 // octaves of a noise's band
};

float Frequency(float pitch);

// One turn of a wave, its first sample again at the end, without the overtones that would be too high to hear
// or to store.
constexpr int kTurn = 2048;
std::vector<float> Turn(Wave wave, float highestFrequency);

// Adds nothing to volume: `at` and `volume` are the mix's to apply.
std::vector<float> PlayTone(const Tone& tone, uint32_t seed);

}  // namespace synth
