#pragma once
#include <string>
#include <vector>

#include "tools/synth/Curve.h"
#include "tools/synth/Tone.h"

// The little language inside a score's lines (README.md has it in full). What can't be read throws
// std::invalid_argument, to which the score adds its file and line.
namespace synth {

// One written word and its time, in beats.
struct Symbol {
  std::string text;
  double start, length;
  int line = 0;  // of the file
};

struct Track {
  std::vector<Symbol> symbols;
  double beats = 0;

  // Appends a line of bars: "E4 G4 | A4 (B4 A4) . _".
  void Add(const std::string& text, double beatsPerBar, int line);
  // Adds what another one plays, after this one's end.
  void Add(const Track& next);
  // Plays the track again and again until it has this length, which must be a whole number of times.
  void RepeatTo(double wantedBeats);
};

struct Chord {
  int root = 0, bass = 0;  // 0 is C, 11 is B
  std::vector<int> tones;  // 0 to 11
};
Chord ReadChord(const std::string& name);

// What the words of a part stand for besides plain notes.
struct Harmony {
  const Chord* chord;  // may be none
  float from;          // chord tones are counted upward from this pitch
  float beat;          // the pitch of "x"; 0: not a percussion instrument
};

struct Stroke {
  std::vector<float> pitches;
  float force;
};
Stroke ReadStroke(const std::string& word, const Harmony& harmony);

float ReadPitch(const std::string& name);

// "300 900@0.05 C5": values over `length` seconds, evenly spread where no time is given.
Curve ReadCurve(const std::string& text, float length, float (*read)(const std::string&));
float ReadNumber(const std::string& text);
float ReadPitchOrHertz(const std::string& text);

}  // namespace synth
