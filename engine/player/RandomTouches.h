#pragma once
// Touches the screen as somebody does who can't read: taps, strokes and long presses anywhere. The same seed
// gives the same touches.
#include <vector>

#include "engine/core/Random.h"

namespace engine {

class RandomTouches {
 public:
  RandomTouches(int seed, int fingers);
  void Frame();  // before each frame
  void Lift();   // whatever is down

 private:
  struct Finger {
    bool isDown = false;
    int frame = 0, frames = 0;  // of what it does now
    Vector2 from, to;           // shares of the screen
  };
  void Begin(int id, Finger& finger);
  RandomSource random_;
  std::vector<Finger> fingers_;
};

}  // namespace engine
