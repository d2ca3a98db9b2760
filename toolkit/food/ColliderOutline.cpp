/*
 * Turns a mesh, seen along z, into one closed outline for a collider. The triangles are painted
 * into a small grid, the largest connected patch is kept, and its outer edge is followed from cell
 * corner to cell corner. The resulting staircase is then thinned by Douglas-Peucker reduction.
 * Where the shape is too thin or too little is left of it, the bounding rectangle is returned
 * instead. Both kinds of outline run counter-clockwise, and holes are not traced.
 */
#include "toolkit/food/ColliderOutline.h"

#include <algorithm>
#include <array>
#include <cmath>

using namespace engine;

namespace Toolkit {

// --- Fewer points

static float AwayFrom(Vector2 a, Vector2 b, Vector2 point) {
  // The cross product over the length is the distance to the endless line through a and b: from
  // (0, 0) to (4, 0), the point (1, 3) gives 12 / 4 = 3. If both ends coincide there is no line,
  // and the distance to a counts.
  Vector2 way = b - a;
  float length = way.Length();
  return length < 1e-9f ? Distance(a, point)
                        : std::abs(way.x * (point.y - a.y) - way.y * (point.x - a.x)) / length;
}

// Marks the point farthest from the line between first and last if it is beyond the tolerance,
// then does the same on both sides of it. The two ends are the caller's to mark. It ends because
// the chosen point lies strictly between them.
static void Keep(const ColliderOutline& points, size_t first, size_t last, float tolerance,
                 std::vector<char>& kept) {
  size_t farthest = first;
  float most = tolerance;
  for (size_t i = first + 1; i < last; ++i)
    if (float away = AwayFrom(points[first], points[last], points[i]); away > most) {
      most = away;
      farthest = i;
    }
  if (farthest == first) return;
  kept[farthest] = 1;
  Keep(points, first, farthest, tolerance, kept);
  Keep(points, farthest, last, tolerance, kept);
}

ColliderOutline DouglasPeuckerReduction(const ColliderOutline& points, float tolerance) {
  if (points.size() < 4) return points;
  // It is closed: begins at its first point and at the one that is farthest from it.
  size_t opposite = 0;
  for (size_t i = 1; i < points.size(); ++i)
    if (Distance(points[0], points[i]) > Distance(points[0], points[opposite])) opposite = i;
  // The first point is added again at the end, so that the stretch back to the start is thinned
  // too; the result leaves the copy out.
  ColliderOutline closed = points;
  closed.push_back(points[0]);
  std::vector<char> kept(closed.size());
  kept[0] = kept[opposite] = 1;
  Keep(closed, 0, opposite, tolerance, kept);
  Keep(closed, opposite, closed.size() - 1, tolerance, kept);
  ColliderOutline result;
  for (size_t i = 0; i < points.size(); ++i)
    if (kept[i]) result.push_back(points[i]);
  return result;
}

// --- What is seen

namespace {

// The mesh as a small picture, with an empty border.
class Silhouette {
 public:
  static constexpr int kSize = 66;

  Silhouette(const MeshLists& mesh, const Bounds& box) : min_(box.Min().XY()) {
    Vector2 size = box.Size().XY();
    // The longer side fills 64 cells, and the cells are square: a box of 2 by 1 has cells of 1/32
    // and covers 64 by 32 of them.
    cell_ = std::max(size.x, size.y) / (kSize - 2);
    const std::vector<uint32_t>& corners = mesh.triangles[0];
    for (size_t i = 0; i + 2 < corners.size(); i += 3)
      Fill(ToPicture(mesh.positions[corners[i]]), ToPicture(mesh.positions[corners[i + 1]]),
           ToPicture(mesh.positions[corners[i + 2]]));
  }

  // Row by row from below, the first cell found has nothing beneath it or to its left, so its
  // lower left corner lies on the outer edge.
  ColliderOutline Border() {
    KeepLargest();
    for (int y = 0; y < kSize; ++y)
      for (int x = 0; x < kSize; ++x)
        if (At(x, y)) return Follow(x, y);
    return {};
  }

 private:
  char& At(int x, int y) { return cells_[static_cast<size_t>(y * kSize + x)]; }
  // The lower left of the box lands on (1, 1), which leaves row and column 0 empty.
  Vector2 ToPicture(const Vector3& place) const { return (place.XY() - min_) / cell_ + Vector2(1, 1); }

  void Fill(Vector2 a, Vector2 b, Vector2 c) {
    float low = std::min({a.y, b.y, c.y}), high = std::max({a.y, b.y, c.y});
    for (int y = std::max(1, static_cast<int>(low)); y <= std::min(kSize - 2, static_cast<int>(high)); ++y) {
      // The clamp keeps slivers: a triangle from 3.1 to 3.2 misses the middle of row 3 at 3.5, and
      // is measured at 3.2 instead.
      float middle = Clamp(static_cast<float>(y) + 0.5f, low, high), from = 1e9f, to = -1e9f;
      for (auto [p, q] : {std::pair(a, b), std::pair(b, c), std::pair(c, a)}) {
        if (std::min(p.y, q.y) > middle || std::max(p.y, q.y) < middle) continue;
        // A level edge gives only its first end; the next edge brings the other.
        float x = p.y == q.y ? p.x : p.x + (q.x - p.x) * (middle - p.y) / (q.y - p.y);
        from = std::min(from, x);
        to = std::max(to, x);
      }
      for (int x = std::max(1, static_cast<int>(from)); x <= std::min(kSize - 2, static_cast<int>(to)); ++x)
        At(x, y) = 1;
    }
  }

  // Repaints a patch and returns its number of cells. The two values must differ, or painted cells
  // would be visited again without end. Cells that touch only at a corner belong to different
  // patches.
  int Flood(int x, int y, char from, char to) {
    std::vector<std::pair<int, int>> open{{x, y}};
    int count = 0;
    while (!open.empty()) {
      auto [cx, cy] = open.back();
      open.pop_back();
      if (cx < 0 || cy < 0 || cx >= kSize || cy >= kSize || At(cx, cy) != from) continue;
      At(cx, cy) = to;
      ++count;
      for (auto [dx, dy] : {std::pair(1, 0), std::pair(-1, 0), std::pair(0, 1), std::pair(0, -1)})
        open.emplace_back(cx + dx, cy + dy);
    }
    return count;
  }

  void KeepLargest() {
    int most = 0;
    char largest = 0, next = 2;
    for (int y = 0; y < kSize; ++y)
      for (int x = 0; x < kSize; ++x) {
        // Labels run from 2 to 100 and so fit a char. Patches beyond that stay 1, and the last
        // loop clears them with the smaller ones.
        if (At(x, y) != 1 || next > 100) continue;
        if (int count = Flood(x, y, 1, next); count > most) {
          most = count;
          largest = next;
        }
        ++next;
      }
    for (char& cell : cells_) cell = cell && cell == largest;
  }

  // Along the cells' edges, with the inside on the left.
  ColliderOutline Follow(int startX, int startY) {
    static constexpr int kWays[4][2] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
    ColliderOutline border;
    int x = startX, y = startY, way = 0;  // a corner of cells; below the first one to the right
    do {
      border.push_back(min_ + Vector2(static_cast<float>(x) - 1, static_cast<float>(y) - 1) * cell_);
      x += kWays[way][0];
      y += kWays[way][1];
      auto ahead = [&](int side) {  // 1: to the left
        int dx = kWays[way][0] - kWays[way][1] * side, dy = kWays[way][1] + kWays[way][0] * side;
        // Corner (x, y) is the lower left of cell (x, y). Corners run from 1 to 65, so the empty
        // border keeps these lookups inside the picture.
        return At(dx > 0 ? x : x - 1, dy > 0 ? y : y - 1) != 0;
      };
      // Nothing ahead on the left means the edge turns left; something ahead on the right as well
      // means it turns right; else it goes straight on. Testing the left first keeps cells that
      // touch only at a corner apart, as Flood does.
      if (!ahead(1))
        way = (way + 1) % 4;
      else if (ahead(-1))
        way = (way + 3) % 4;
    } while ((x != startX || y != startY) && border.size() < 4 * kSize * kSize);
    return border;
  }

  std::array<char, kSize * kSize> cells_{};
  Vector2 min_;
  float cell_ = 1;
};

}  // namespace

std::vector<ColliderOutline> GenerateColliderHullPaths(const MeshLists& mesh, float tolerance) {
  Bounds box = mesh.BoundsOfPositions();
  Vector2 size = box.Size().XY();
  if (std::min(size.x, size.y) > 1e-4f) {
    ColliderOutline border = Silhouette(mesh, box).Border();
    // At least one cell wide, or the steps of the grid would survive: a shape 2 across gets 1/32,
    // even if 0.01 was asked for.
    border = DouglasPeuckerReduction(border, std::max(tolerance, std::max(size.x, size.y) / 64));
    if (border.size() >= 3) return {border};
  }
  Vector2 min = box.Min().XY(), max = box.Max().XY();
  return {{{max.x, min.y}, max, {min.x, max.y}, min}};
}

}  // namespace Toolkit
