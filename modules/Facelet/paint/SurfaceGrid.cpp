/*
 * Lays a flat grid of points over an object, casts each point onto a body part, and turns the
 * result into a textured mesh. Project casts the rays, fills the points that missed and then
 * measures texture coordinates along the skin; CopyTo reads what it left, so Project has to run
 * first. Points are stored row by row, quadsWide + 1 to a row, and their positions stay in the
 * object's own space.
 */
#include "modules/Facelet/paint/SurfaceGrid.h"

#include <algorithm>
#include <cmath>

#include "engine/render/Mesh.h"
#include "engine/scene/World.h"
#include "modules/Facelet/doll/BodyPart.h"

using namespace engine;

namespace Facelet {

// Odd counts go up to the next even one, and nothing falls below two: 5.3 gives 6, 4.9 gives 4.
static int Even(float cells) { return std::max(2, (static_cast<int>(cells) + 1) / 2 * 2); }

// The height follows from the rounded width, so quadsWide must be declared first. With 100 cells
// and a size of 2 by 1, the root of 200 gives 14 wide, 7 becomes 8 high, and 15 * 9 points are
// stored.
SurfaceGrid::SurfaceGrid(float cells, Vector2 size)
    : quadsWide(Even(std::sqrt(cells * size.x / size.y))),
      quadsHigh_(Even(static_cast<float>(quadsWide) * size.y / size.x)),
      size_(size),
      points_(static_cast<size_t>((quadsWide + 1) * (quadsHigh_ + 1))) {}

void SurfaceGrid::Project(const BodyPart& part, const SceneObject& object) {
  constexpr float kAbove = 10, kLift = 0.012f;
  // One eye serves the whole grid, so the rays spread from a point instead of running parallel.
  const Vector3 eye = object.TransformPoint({0, 0, -kAbove});
  for (int row = 0; row <= quadsHigh_; ++row)
    for (int column = 0; column <= quadsWide; ++column) {
      Vector2 share{static_cast<float>(column) / static_cast<float>(quadsWide) - 0.5f,
                    static_cast<float>(row) / static_cast<float>(quadsHigh_) - 0.5f};
      Vector3 target = object.TransformPoint({share.x * size_.x, share.y * size_.y, 0});
      RaycastHit3D hit;
      Point& point = At(column, row);
      // A point that misses has no usable position until FillHoles gives it one. A hit is drawn
      // back a little towards the eye, so that the mesh doesn't lie in the skin itself.
      point.valid = part.Hit({eye, (target - eye).Normalized()}, hit);
      if (point.valid) point.position = object.InverseTransformPoint(hit.point) - Vector3(0, 0, kLift);
    }
  // The picture's edges may reach two cells past the part.
  FillHoles();
  // The first pass reaches only points with a hit in their row or column. A corner has perhaps
  // neither; the second pass fills it from neighbours that the first one filled.
  FillHoles();
  MeasureWays();
}

// From the nearest one in the same row or column.
void SurfaceGrid::FillHoles() {
  // Reads come from points_ and writes go to the copy, so a point filled in this pass never feeds
  // another one.
  std::vector<Point> filled = points_;
  for (int row = 0; row <= quadsHigh_; ++row)
    for (int column = 0; column <= quadsWide; ++column) {
      if (At(column, row).valid) continue;
      const Point* nearest = nullptr;
      for (int way = 1; way <= std::max(quadsWide, quadsHigh_) && !nearest; ++way)
        for (auto [x, y] : {std::pair{way, 0}, {-way, 0}, {0, -way}, {0, way}}) {
          int c = column + x, r = row + y;
          if (c < 0 || r < 0 || c > quadsWide || r > quadsHigh_ || !At(c, r).valid) continue;
          nearest = &At(c, r);
          break;
        }
      if (nearest) filled[static_cast<size_t>(row * (quadsWide + 1) + column)] = *nearest;
    }
  points_ = std::move(filled);
}

void SurfaceGrid::MeasureWays() {
  const int middleColumn = quadsWide / 2, middleRow = quadsHigh_ / 2;
  for (int row = 0; row <= quadsHigh_; ++row) {
    At(middleColumn, row).uv.x = 0.5f;
    for (int side : {-1, 1})
      for (int c = middleColumn + side; c >= 0 && c <= quadsWide; c += side) {
        // A filled point that shares its neighbour's position adds no way and repeats its
        // coordinate. With a width of 2, a step of 0.5 to the right of the middle gives 0.5 + 0.25
        // = 0.75.
        float way = Distance(At(c, row).position, At(c - side, row).position);
        At(c, row).uv.x = At(c - side, row).uv.x + static_cast<float>(side) * way / size_.x;
      }
  }
  for (int column = 0; column <= quadsWide; ++column) {
    At(column, middleRow).uv.y = 0.5f;
    for (int side : {-1, 1})
      for (int r = middleRow + side; r >= 0 && r <= quadsHigh_; r += side) {
        float way = Distance(At(column, r).position, At(column, r - side).position);
        At(column, r).uv.y = At(column, r - side).uv.y + static_cast<float>(side) * way / size_.y;
      }
  }
}

void SurfaceGrid::CopyTo(Mesh& mesh, bool flipX) const {
  mesh.Clear();
  for (const Point& point : points_) {
    mesh.positions.push_back(point.position);
    // Over bent skin the ways can add up to more than half the size; 1.2 becomes 1 here, which
    // stretches the picture's edge.
    Vector2 uv{Clamp01(point.uv.x), Clamp01(point.uv.y)};
    mesh.uv.push_back({flipX ? 1 - uv.x : uv.x, uv.y});
  }
  const auto columns = static_cast<uint32_t>(quadsWide + 1);
  for (uint32_t row = 0; row < static_cast<uint32_t>(quadsHigh_); ++row)
    for (uint32_t column = 0; column + 1 < columns; ++column) {
      // c is the point after a in the same column. With 15 columns, row 1 and column 2 give a = 17
      // and c = 32.
      uint32_t a = row * columns + column, c = a + columns;
      mesh.triangles[0].insert(mesh.triangles[0].end(), {a, c, a + 1, a + 1, c, c + 1});
    }
  mesh.RecalculateBounds();
  mesh.Changed();
}

}  // namespace Facelet
