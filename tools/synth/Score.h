#pragma once
#include <string>
#include <vector>

#include "tools/synth/Instrument.h"
#include "tools/synth/Speech.h"
#include "tools/synth/Tone.h"

namespace synth {

struct Note {
  double start, length;  // seconds
  float pitch, force;
};

struct Part {
  const Instrument* instrument = nullptr;
  float volume = 1;
  float pan = 0;  // -1 left to 1 right
  std::vector<Note> notes;
};

// A written piece with every time in seconds.
struct Score {
  bool loop = false;     // music that starts over for ever, in stereo; otherwise one sound, in mono
  bool chained = false;  // a loop that others follow: its ends are silent
  double length = 0;     // seconds of the loop; a sound has faded by then (0: it rings out)
  float volume = 1;
  float room = 0;
  std::vector<Part> parts;
  std::vector<Tone> tones;
  std::vector<Speech> words;
};

Score ReadScore(const std::string& path);

}  // namespace synth
