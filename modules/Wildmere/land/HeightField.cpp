/*
 * Builds the ground's heights from layered noise, answers questions about them and reshapes them.
 * The constructor fills the grid row by row, in the order Index reads it. Raise visits the points
 * within a circle, lets RaisePoint change each one within the limits, and returns the segments
 * whose meshes are out of date. Points are changed in place one after another, so later ones
 * already see the new heights of their neighbours.
 */
#include "modules/Wildmere/land/HeightField.h"

#include "engine/core/Random.h"

using namespace engine;

namespace Wildmere {

// A ground square has its own 4 corners and a middle, and 4 triangles of 3 indices: 10 squares a
// side make 500 vertices and 1200 indices. Water squares share their corners and have 2 triangles
// each.
MapInfo::MapInfo(const MapConfig& config)
    : Size(config.size),
      Segments(config.segments),
      SubSegments(config.subSegments),
      SegmentVertexCount(SubSegments * SubSegments * 5),
      SegmentIndicesCount(SubSegments * SubSegments * 12),
      SegmentWaterVertexCount((SubSegments + 1) * (SubSegments + 1) * config.waterLayers),
      SegmentWaterIndicesCount(SubSegments * SubSegments * config.waterLayers * 6),
      SegmentEdgeVertexCount((SubSegments + 1) * 2),
      SegmentEdgeIndicesCount(SubSegments * 6) {}

static float Hills(const MapConfig& config, Vector2 at, Vector2 from) {
  float sum = 0, all = 0, share = 1, scale = config.randScale;
  for (int i = 0; i < static_cast<int>(config.randOctaves); ++i) {
    sum += share * (PerlinNoise(from.x + at.x * scale, from.y + at.y * scale) * 2 - 1);
    // The sum of the weights brings the result back to the range of a single layer: with a
    // persistence of 0.5, three layers weigh 1 + 0.5 + 0.25 = 1.75.
    all += share;
    share *= config.randPersistence;
    scale *= config.randResolution;
  }
  const float hill = all > 0 ? sum / all * 1.6f : 0,
              height = hill * Lerp(config.randStartFactor, config.randMaxFactor, hill);
  return config.waterLevel + Clamp(height + config.randStartFactor * 0.3f, config.minY, config.maxY);
}

HeightField::HeightField(const MapConfig& c)
    : config(c), last(c.segments * c.subSegments), step(c.size / static_cast<float>(last)) {
  // Drawn in a statement of its own, since the order in which constructor arguments are evaluated
  // is not fixed; a seed thus gives the same hills everywhere.
  const float x = Random::Range(0.0f, 200.0f);
  const Vector2 from(x, Random::Range(0.0f, 200.0f));
  for (int row = 0; row <= last; ++row)
    for (int column = 0; column <= last; ++column)
      heights_.push_back(Hills(config, PointOf(column, row), from));
}

Vector3 HeightField::Normal(int column, int row) const {
  // Slope from the neighbours on both sides, which lie two steps apart. With a step of 1 and
  // heights rising by 1 a column, this is (-2, 2, 0) before it is normalized.
  return Vector3(At(column - 1, row) - At(column + 1, row), 2 * step,
                 At(column, row - 1) - At(column, row + 1))
      .Normalized();
}

// On each square's edge heights lie between its corners, and from there they lead straight to the middle.
float HeightField::Depth(Vector2 at) const {
  // Stays just below the last point, so that the square's far corners are still on the grid.
  const float x = Clamp(at.x / step, 0.0f, static_cast<float>(last) - 0.001f),
              y = Clamp(at.y / step, 0.0f, static_cast<float>(last) - 0.001f);
  const int column = static_cast<int>(x), row = static_cast<int>(y);
  const Vector2 fromMiddle(x - static_cast<float>(column) - 0.5f, y - static_cast<float>(row) - 0.5f);
  const float out = 2 * std::max(std::abs(fromMiddle.x), std::abs(fromMiddle.y));
  if (out < 1e-4f) return Middle(column, row);
  // Pushes the place outwards onto the square's border. At (0.75, 0.5) within the square, out is
  // 0.5 and edge is (1, 0.5), so the result is halfway between the middle and the right side.
  const Vector2 edge = fromMiddle / out + Vector2(0.5f, 0.5f);
  const float front = Lerp(At(column, row), At(column + 1, row), edge.x),
              back = Lerp(At(column, row + 1), At(column + 1, row + 1), edge.x);
  return Lerp(Middle(column, row), Lerp(front, back, edge.y), out);
}

void HeightField::RaisePoint(int column, int row, float strength, float soft, float smoothStrength,
                             float resistance) {
  float& height = heights_[Index(column, row)];
  const float neighbours[] = {At(column - 1, row), At(column + 1, row), At(column, row - 1),
                              At(column, row + 1)};
  const auto [lowest, highest] = std::minmax_element(std::begin(neighbours), std::end(neighbours));
  // Within 5 of the limit it moves towards, the change shrinks: with a resistance of 1 and 2 left,
  // 0.4 of it remains.
  const float room = strength > 0 ? config.maxY - height : height - config.minY;
  height += strength * soft * (1 - resistance * (1 - Clamp01(room / 5)));
  const float average = (neighbours[0] + neighbours[1] + neighbours[2] + neighbours[3]) / 4;
  height += (average - height) * Clamp01(smoothStrength * soft * std::abs(strength));
  // Neighbours between 3 and 5 with a maxDiff of 2 allow 3 to 5. If they are too far apart for
  // both bounds, the lowest one decides.
  height = std::min(std::max(height, *highest - config.maxDiff), *lowest + config.maxDiff);
  height = Clamp(height, config.minY, config.maxY);
}

std::vector<int> HeightField::Raise(Vector2 at, float radiance, float strength, float smoothStrength,
                                    float resistance) {
  std::vector<int> touched;
  Around(at, radiance, [&](int column, int row, float away) {
    // 1 at the middle and 0 at the rim, without a crease at either; halfway out it is 0.5625.
    const float soft = (1 - away * away) * (1 - away * away);
    RaisePoint(column, row, strength, soft, smoothStrength, resistance);
    // A point on a border belongs to the segments on both sides, and the neighbours' light changes, too.
    for (int x : {-1, 1})
      for (int y : {-1, 1}) touched.push_back(SegmentAt(PointOf(column + x, row + y)));
  });
  // Sorted first because unique only drops equal ones that are side by side.
  std::sort(touched.begin(), touched.end());
  touched.erase(std::unique(touched.begin(), touched.end()), touched.end());
  return touched;
}

int HeightField::SegmentAt(Vector2 at) const {
  auto index = [this](float v) {
    return Clamp(FloorToInt(v / config.size * static_cast<float>(config.segments)), 0, config.segments - 1);
  };
  return index(at.x) + config.segments * index(at.y);
}

}  // namespace Wildmere
