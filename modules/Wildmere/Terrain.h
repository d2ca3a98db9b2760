#pragma once
// The ground: heights on a grid. Water stands at 0.
#include <vector>

#include "engine/core/Math.h"

namespace Wildmere {

class Terrain {
 public:
  static constexpr int kColumns = 72, kRows = 40;
  static constexpr float kStep = 0.3f, kWidth = (kColumns - 1) * kStep, kDepth = (kRows - 1) * kStep;
  static constexpr float kMountain = 1.25f, kLowest = -1, kHighest = 3;

  Terrain();
  float HeightAt(engine::Vector2 point) const;  // x from -kWidth/2 on, y from the front to the back
  float Height(int column, int row) const { return heights_[static_cast<size_t>(row * kColumns + column)]; }
  static engine::Vector2 PointOf(int column, int row) { return {static_cast<float>(column) * kStep - kWidth / 2, static_cast<float>(row) * kStep}; }
  // Up, or down with a strength below 0; soft at the edges.
  void Raise(engine::Vector2 middle, float radius, float strength);
  static bool IsInside(engine::Vector2 point, float margin = 0.4f);

  struct Shares {
    float water = 0, middle = 0, mountain = 0;
  };
  Shares SharesAround(engine::Vector2 middle, float radius) const;

 private:
  std::vector<float> heights_;
};

}  // namespace Wildmere
