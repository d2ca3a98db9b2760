/*
 * Makes reverberation sample by sample: Run reads all eight delay lines, mixes them and feeds them
 * back with the new input.
 */
#include "tools/synth/Room.h"

#include <cmath>

#include "tools/synth/Curve.h"

namespace synth {

constexpr float kRingSeconds = 1.1f;

Room::Room() {
  static constexpr int kPaths[] = {1123, 1327, 1511, 1733,
                                   1949, 2203, 2437, 2707};  // samples, no common factor
  for (size_t i = 0; i < walls_.size(); i++) {
    walls_[i].path.assign(kPaths[i], 0);
    // A longer path loses more per lap, so that all fall to a thousandth in kRingSeconds, even
    // without the dulling.
    walls_[i].keep = std::pow(0.001f, kPaths[i] / (kRingSeconds * kSampleRate));
  }
}

Room::Sides Room::Run(float in) {
  std::array<float, 8> back;
  float sum = 0;
  for (size_t i = 0; i < walls_.size(); i++) {
    Wall& wall = walls_[i];
    wall.dull += 0.45f * (wall.path[wall.at] - wall.dull);
    back[i] = wall.dull * wall.keep;
    sum += back[i];
  }
  for (size_t i = 0; i < walls_.size(); i++) {
    Wall& wall = walls_[i];
    // Taking a quarter of the sum from each of eight echoes mixes them without adding energy.
    wall.path[wall.at] = in + back[i] - sum / 4;
    if (++wall.at == wall.path.size()) wall.at = 0;
  }
  return {0.5f * (back[0] - back[2] + back[4] - back[6]), 0.5f * (back[1] - back[3] + back[5] - back[7])};
}

}  // namespace synth
