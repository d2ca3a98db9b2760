#pragma once
// How a minute of a toy sounds.
#include <map>
#include <string>
#include <vector>

class SoundFigures {
 public:
  // Once a frame; `heard` is false while something else plays than what is measured.
  void EndFrame(bool heard);
  // `file`: all that was played since the first frame. Loudness in LUFS; how much of it lies below 450 Hz,
  // which small speakers leave out; the highest peak in dB; the loop that was heard longest.
  std::string Read(const std::string& file) const;

 private:
  std::vector<bool> heard_;
  std::map<std::pair<std::string, float>, int> loops_;  // name and seconds: how often it was met
};
