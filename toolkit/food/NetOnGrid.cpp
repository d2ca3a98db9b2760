// Surface nets: each cell that the surface crosses gets one place, and each edge of the grid that it crosses
// gets two triangles.
#include <algorithm>
#include <cmath>

#include "toolkit/food/NetSteps.h"

using namespace engine;

namespace Toolkit {

namespace {

// Measures the shape at the corners of an even grid, then gives each crossed cell a place and
// joins the places. Corners and cells share one numbering: a cell goes by its lowest corner.
// Surface moves the net out, so a Grid serves for one call.
class Grid {
 public:
  Grid(const Shape& shape, float cell) : cell_(cell) {
    Bounds box = shape.Box();
    // The grid starts 2.5 cells below the box and ends at least 4.5 above it, so that the surface
    // stays off the outermost corners, whose edges get no triangles. The count is a multiple of
    // kBlock plus one: a box 10 cells long gives 16 / 4 * 4 + 5 = 21 corners.
    low_ = box.Min() - Vector3(1, 1, 1) * (2.5f * cell);
    for (int axis = 0; axis < 3; ++axis)
      count_[axis] =
          (static_cast<int>(std::ceil(box.Size()[axis] / cell)) + 6) / kBlock * kBlock + kBlock + 1;
    distances_.resize(static_cast<size_t>(count_[0]) * count_[1] * count_[2]);
    for (int z = 0; z < count_[2]; z += kBlock)
      for (int y = 0; y < count_[1]; y += kBlock)
        for (int x = 0; x < count_[0]; x += kBlock) Measure(shape, {x, y, z});
  }

  Net Surface() {
    cells_.assign(distances_.size(), -1);
    // All places must be there before the first triangle, which looks up four cells. Corners start
    // at 1 because those cells reach one step back.
    ForEach(0, [&](const Place& cell) { AddPlace(cell); });
    ForEach(1, [&](const Place& corner) {
      for (int axis = 0; axis < 3; ++axis) AddTriangles(corner, axis);
    });
    return std::move(net_);
  }

 private:
  using Place = std::array<int, 3>;
  static constexpr int kBlock = 4;

  size_t Index(const Place& p) const {
    return (static_cast<size_t>(p[2]) * count_[1] + p[1]) * count_[0] + p[0];
  }
  float& At(const Place& p) { return distances_[Index(p)]; }
  Vector3 InSpace(const Vector3& p) const { return low_ + p * cell_; }
  template <class Do>
  void ForEach(int from, const Do& todo) {
    for (int z = from; z + 1 < count_[2]; ++z)
      for (int y = from; y + 1 < count_[1]; ++y)
        for (int x = from; x + 1 < count_[0]; ++x) todo({x, y, z});
  }

  // A block that is far from the surface is measured once.
  void Measure(const Shape& shape, const Place& from) {
    auto place = [&](int x, int y, int z) {
      return InSpace({static_cast<float>(x), static_cast<float>(y), static_cast<float>(z)});
    };
    float middle = shape.Distance(place(from[0] + kBlock / 2, from[1] + kBlock / 2, from[2] + kBlock / 2));
    // The limit is 6.8 cells, while the block's corners and their next neighbours lie at most 3.5
    // cells from the middle. So their sign is that of the middle as long as Distance grows less
    // than about twice as fast as the way, and the rough value never enters a crossing.
    bool far = std::abs(middle) > cell_ * kBlock * 1.7f;
    for (int z = from[2]; z < std::min(from[2] + kBlock, count_[2]); ++z)
      for (int y = from[1]; y < std::min(from[1] + kBlock, count_[1]); ++y)
        for (int x = from[0]; x < std::min(from[0] + kBlock, count_[0]); ++x)
          At({x, y, z}) = far ? middle : shape.Distance(place(x, y, z));
  }

  // In the middle of where the surface crosses the cell's edges.
  void AddPlace(const Place& cell) {
    float corners[8];
    for (int i = 0; i < 8; ++i)
      corners[i] = At({cell[0] + (i & 1), cell[1] + (i >> 1 & 1), cell[2] + (i >> 2)});
    Vector3 sum;
    int crossings = 0;
    for (int i = 0; i < 8; ++i)
      for (int axis = 0; axis < 3; ++axis) {
        // Setting a bit that is already set changes nothing, so each of the twelve edges is taken
        // once, from its lower end.
        int next = i | 1 << axis;
        if (next == i || (corners[i] < 0) == (corners[next] < 0)) continue;
        Vector3 at(static_cast<float>(i & 1), static_cast<float>(i >> 1 & 1), static_cast<float>(i >> 2));
        // Distances of -0.02 and 0.06 cross at -0.02 / -0.08 = 0.25 of the edge. The signs differ,
        // so the divisor is never zero.
        at[axis] += corners[i] / (corners[i] - corners[next]);
        sum += at;
        ++crossings;
      }
    if (!crossings) return;
    Vector3 corner(static_cast<float>(cell[0]), static_cast<float>(cell[1]), static_cast<float>(cell[2]));
    cells_[Index(cell)] = static_cast<int>(net_.places.size());
    net_.places.push_back(InSpace(corner + sum / static_cast<float>(crossings)));
  }

  // Between the four cells around an edge of the grid that the surface crosses.
  void AddTriangles(const Place& corner, int axis) {
    Place next = corner;
    ++next[axis];
    bool inside = At(corner) < 0;
    // An edge that is crossed belongs to all four cells around it, so each of them has a place and
    // none of the numbers below is -1.
    if (inside == At(next) < 0) return;
    auto cell = [&](int u, int v) {
      Place at = corner;
      at[(axis + 1) % 3] -= u;
      at[(axis + 2) % 3] -= v;
      return cells_[Index(at)];
    };
    int a = cell(0, 0), b = cell(1, 0), c = cell(1, 1), d = cell(0, 1);
    // The four run counterclockwise seen from the far end of the edge. That faces outwards if the
    // near end is inside; otherwise the order is turned round.
    if (!inside) std::swap(b, d);
    const std::vector<Vector3>& p = net_.places;
    // Split along the shorter diagonal, which gives the less stretched triangles; both ways keep
    // the order of the corners.
    if ((p[a] - p[c]).SqrLength() < (p[b] - p[d]).SqrLength())
      net_.triangles.insert(net_.triangles.end(), {{{a, b, c}}, {{a, c, d}}});
    else
      net_.triangles.insert(net_.triangles.end(), {{{a, b, d}}, {{b, c, d}}});
  }

  float cell_;
  Vector3 low_;
  Place count_{};
  std::vector<float> distances_;
  std::vector<int> cells_;  // the place in each; -1: none
  Net net_;
};

}  // namespace

Net NetOnGrid(const Shape& shape, float cell) {
  Vector3 size = shape.Box().Size();
  // At least five cells go across the thinnest side: a box of 1 x 0.5 x 0.1 brings a cell of 0.05
  // down to 0.02.
  return Grid(shape, std::min(cell, std::min({size.x, size.y, size.z}) / 5)).Surface();
}

}  // namespace Toolkit
