#pragma once
// Heights on a grid. Each square is drawn as four triangles around its middle.
#include <algorithm>
#include <vector>

#include "modules/Wildmere/land/MapConfig.h"
#include "modules/Wildmere/land/MapPlaces.h"

namespace Wildmere {

class HeightField {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  explicit HeightField(const MapConfig& config);
  const MapConfig config;
  const int last;    // column and row
  const float step;  // from one to the next

  // Places beyond the map count as its edge.
  float At(int column, int row) const { return heights_[Index(column, row)]; }
  Vector2 PointOf(int column, int row) const {
    return {static_cast<float>(column) * step, static_cast<float>(row) * step};
  }
  float Middle(int column, int row) const {
    return (At(column, row) + At(column + 1, row) + At(column, row + 1) + At(column + 1, row + 1)) / 4;
  }
  Vector3 Normal(int column, int row) const;
  float Depth(Vector2 at) const;  // exactly on the triangles
  // Up, or down with a strength below 0, softly around a place; gives the segments that changed. It gets
  // smoother by the way, and resists near the highest and the lowest height.
  std::vector<int> Raise(Vector2 at, float radiance, float strength, float smoothStrength, float resistance);
  int SegmentAt(Vector2 at) const;
  float Lowest() const { return *std::min_element(heights_.begin(), heights_.end()); }
  float Highest() const { return *std::max_element(heights_.begin(), heights_.end()); }

  // The points within a circle, with how far out they are (0 to 1).
  template <class F>
  void Around(Vector2 at, float radius, const F& visit) const {
    auto low = [&](float v) { return std::max(0, engine::CeilToInt((v - radius) / step)); };
    auto high = [&](float v) { return std::min(last, engine::FloorToInt((v + radius) / step)); };
    for (int row = low(at.y); row <= high(at.y); ++row)
      for (int column = low(at.x); column <= high(at.x); ++column)
        if (float away = Distance(PointOf(column, row), at) / radius; away < 1) visit(column, row, away);
  }

 private:
  size_t Index(int column, int row) const {
    return static_cast<size_t>(engine::Clamp(row, 0, last) * (last + 1) + engine::Clamp(column, 0, last));
  }
  void RaisePoint(int column, int row, float strength, float soft, float smoothStrength, float resistance);
  std::vector<float> heights_;
};

}  // namespace Wildmere
