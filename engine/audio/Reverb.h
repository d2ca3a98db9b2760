#pragma once
// The sound of a room: eight delays that feed each other.
#include <memory>

#include "engine/audio/MixBuffer.h"

namespace engine {

class Reverb {
 public:
  Reverb() : room_(std::make_unique<Room>()) {}
  // Adds the room to the sound.
  void Process(MixBuffer& sound, int count, float gainBefore, float gain);
  void Clear();

 private:
  static constexpr int kLines = 8, kLongest = 4096;
  struct Room {
    float lines[kLines][kLongest] = {};
    float damped[kLines] = {};
    unsigned place = 0;
  };
  std::unique_ptr<Room> room_;
};

}  // namespace engine
