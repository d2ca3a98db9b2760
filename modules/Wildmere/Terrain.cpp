/*
 * Keeps the ground as one height for each grid point, row after row in a single array, and answers
 * questions about any place on it. The constructor shapes the first landscape and Raise changes it
 * afterwards. HeightAt blends between grid points, while SharesAround counts the points
 * themselves.
 */
#include "modules/Wildmere/Terrain.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Wildmere {

// Meadows, a lake in the middle and a hill at the back.
Terrain::Terrain() : heights_(static_cast<size_t>(kColumns * kRows)) {
  for (int row = 0; row < kRows; ++row)
    for (int column = 0; column < kColumns; ++column) {
      Vector2 p = PointOf(column, row);
      // Meadows lie between 0.15 and 0.55, above the water and below kMountain. With lake and hill
      // the heights stay within -0.95 and 2.25, so they need no clamp here.
      float height = 0.35f + 0.12f * std::sin(p.x * 0.9f + p.y) + 0.08f * std::sin(p.x * 2.1f - p.y * 1.3f);
      height -= 1.1f * std::exp(-(p - Vector2(-1.5f, 4.6f)).SqrLength() / 3.4f);
      height += 1.7f * std::exp(-(p - Vector2(5.6f, 8.6f)).SqrLength() / 4.5f);
      heights_[static_cast<size_t>(row * kColumns + column)] = height;
    }
}

float Terrain::HeightAt(Vector2 point) const {
  // Stopping at 70.999 keeps column + 1 on the last column, 71; places outside get the height of
  // the edge. An x of 0 gives 35.5: halfway between columns 35 and 36.
  float x = std::clamp((point.x + kWidth / 2) / kStep, 0.0f, kColumns - 1.001f), y = std::clamp(point.y / kStep, 0.0f, kRows - 1.001f);
  int column = static_cast<int>(x), row = static_cast<int>(y);
  float u = x - static_cast<float>(column), v = y - static_cast<float>(row);
  return (Height(column, row) * (1 - u) + Height(column + 1, row) * u) * (1 - v) + (Height(column, row + 1) * (1 - u) + Height(column + 1, row + 1) * u) * v;
}

void Terrain::Raise(Vector2 middle, float radius, float strength) {
  for (int row = 0; row < kRows; ++row)
    for (int column = 0; column < kColumns; ++column) {
      float away = Distance(PointOf(column, row), middle) / radius;
      if (away >= 1) continue;
      float& height = heights_[static_cast<size_t>(row * kColumns + column)];
      // Full strength in the middle, 0.75² = 56% at half the radius, and flat towards the rim, so
      // no crease is left there.
      float soft = (1 - away * away) * (1 - away * away);
      height = std::clamp(height + strength * soft, kLowest, kHighest);
    }
}

bool Terrain::IsInside(Vector2 point, float margin) {
  return std::abs(point.x) < kWidth / 2 - margin && point.y > margin && point.y < kDepth - margin;
}

Terrain::Shares Terrain::SharesAround(Vector2 middle, float radius) const {
  int water = 0, mountain = 0, all = 0;
  for (int row = 0; row < kRows; ++row)
    for (int column = 0; column < kColumns; ++column) {
      if (Distance(PointOf(column, row), middle) > radius) continue;
      // Heights of exactly 0 or kMountain count as middle, and the three shares add up to 1 when
      // any point was found. If none was, the 1 below avoids dividing by zero and all shares are
      // 0.
      ++all, water += Height(column, row) < 0, mountain += Height(column, row) > kMountain;
    }
  const float total = static_cast<float>(std::max(1, all));
  return {static_cast<float>(water) / total, static_cast<float>(all - water - mountain) / total, static_cast<float>(mountain) / total};
}

}  // namespace Wildmere
