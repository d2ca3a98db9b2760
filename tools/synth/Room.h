#pragma once
#include <array>
#include <cstddef>
#include <vector>

namespace synth {

// The small room that the instruments stand in: eight echoes that feed each other and grow duller.
class Room {
 public:
  Room();
  struct Sides {
    float left, right;
  };
  Sides Run(float in);

 private:
  struct Wall {
    std::vector<float> path;
    size_t at = 0;
    float keep = 0, dull = 0;
  };
  std::array<Wall, 8> walls_;
};

}  // namespace synth
