/*
 * Makes closed outlines for the holes and derives other lines and meshes from them. Lines come in
 * through CreateShape, which cleans, orders and centres them, or gives back an empty shape where
 * too little is left. Inset and the normals count on the order it sets, to the left around. Holes
 * from content are made when first asked for and then kept.
 */
#include "modules/Rollmira/shaping/Shape.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "toolkit/food/CutFaces.h"

using namespace engine;

namespace Rollmira {

// Positive when the points go around to the left, negative to the right: a unit square gives 1 or
// -1.
static float Area(const std::vector<Vector2>& points) {
  float twice = 0;
  for (size_t i = 0; i < points.size(); ++i) twice += Cross(points[i], points[(i + 1) % points.size()]);
  return twice / 2;
}

struct Crossing {
  size_t first, second;  // the points before it
  Vector2 at;
};

static std::optional<Crossing> FindCrossing(const std::vector<Vector2>& points) {
  size_t count = points.size();
  for (size_t i = 0; i < count; ++i)
    for (size_t k = i + 2; k < count; ++k) {
      // The last edge ends where the first begins, so they meet without crossing. Beginning k at i
      // + 2 leaves out the other neighbours.
      if (i == 0 && k == count - 1) continue;
      Vector2 a = points[i], way = points[i + 1] - a, c = points[k], other = points[(k + 1) % count] - c;
      float turn = Cross(way, other);
      if (std::abs(turn) < 1e-9f) continue;
      float along = Cross(c - a, other) / turn, across = Cross(c - a, way) / turn;
      if (along > 0 && along < 1 && across > 0 && across < 1) return Crossing{i, k, a + way * along};
    }
  return std::nullopt;
}

// Children draw beyond where they began: the largest loop is what they mean.
static std::vector<Vector2> LargestLoop(std::vector<Vector2> points) {
  // Cuts the line at a crossing into two loops and goes on with the larger. With six points and
  // edges 1 and 4 crossing, these are 2, 3, 4 and 5, 0, 1, each with the crossing added. Either
  // has fewer points than before, so this comes to an end.
  while (std::optional<Crossing> crossing = FindCrossing(points)) {
    auto first = points.begin() + static_cast<ptrdiff_t>(crossing->first) + 1,
         second = points.begin() + static_cast<ptrdiff_t>(crossing->second) + 1;
    std::vector<Vector2> inner(first, second), outer(second, points.end());
    outer.insert(outer.end(), points.begin(), first);
    inner.push_back(crossing->at);
    outer.push_back(crossing->at);
    points = std::abs(Area(inner)) > std::abs(Area(outer)) ? inner : outer;
  }
  return points;
}

// --- A closed line

static Vector2 NormalAt(const std::vector<Vector2>& points, size_t i) {
  size_t count = points.size();
  // Square to the line between both neighbours, and outward if the points go to the left around:
  // along the bottom, way (1, 0) gives (0, -1).
  Vector2 way = points[(i + 1) % count] - points[(i + count - 1) % count];
  return Vector2(way.y, -way.x).Normalized();
}

// Edges that are too short to come along are left out.
std::vector<Vector2> Shape::Inset(float depth) const {
  constexpr float kSharpest = 0.35f;  // tips don't run away
  std::vector<Vector2> outside = points, line;
  while (outside.size() > 2) {
    size_t count = outside.size(), turned = count;
    line.clear();
    for (size_t i = 0; i < count; ++i) {
      Vector2 before = (outside[i] - outside[(i + count - 1) % count]).Normalized(),
              normal = NormalAt(outside, i);
      // A corner must move farther than its edges: at a right angle the cross is 0.707, so a depth
      // of 0.1 moves it 0.141. The lower limit stops this at about 2.9 times the depth.
      line.push_back(outside[i] - normal * (depth / std::max(std::abs(Cross(before, normal)), kSharpest)));
    }
    // An edge that now points against its old way was too short for this depth.
    for (size_t i = 0; i < count && turned == count; ++i)
      if (Dot(line[(i + 1) % count] - line[i], outside[(i + 1) % count] - outside[i]) <= 0) turned = i;
    if (turned == count) return Area(line) < 0.02f || FindCrossing(line) ? std::vector<Vector2>() : line;
    size_t next = (turned + 1) % count;
    // Its two ends become one point in their middle, and the whole inset is tried again with one
    // point less.
    outside[turned] = (outside[turned] + outside[next]) / 2;
    outside.erase(outside.begin() + static_cast<ptrdiff_t>(next));
  }
  return {};
}

Shape Shape::Mirrored() const {
  std::vector<Vector2> line;
  for (Vector2 point : points) line.emplace_back(-point.x, point.y);
  // Mirroring turns the order around and CreateShape turns it back. Without a new pivot the shape
  // keeps its place.
  Shape shape = ShapeCreator::CreateShape(std::move(line), false, false);
  shape.shapeType = shapeType;
  return shape;
}

Ref<Mesh> Shape::MakeFlat(Color32 color) const {
  Toolkit::CutFaces faces;
  int count = static_cast<int>(points.size());
  for (Vector2 point : points) faces.AddPoint(point.x, point.y);
  for (int i = 0; i < count; ++i) faces.AddLine(i, (i + 1) % count, 0);
  Ref<Mesh> mesh = MakeAsset<Mesh>();
  for (Vector2 point : points) mesh->positions.emplace_back(point.x, point.y, 0.f);
  mesh->normals.assign(points.size(), {0, 0, -1});
  mesh->uv.assign(points.size(), {});
  mesh->colors.assign(points.size(), color);
  // Swapping the last two corners turns each triangle over, to face -z as the normals do.
  for (const Toolkit::CutFaces::Triangle& triangle : faces.Fill())
    for (size_t corner : {0u, 2u, 1u})
      mesh->triangles[0].push_back(static_cast<uint32_t>(triangle.points[corner]));
  mesh->RecalculateBounds();
  mesh->Changed();
  return mesh;
}

Shape ShapeCreator::CreateShape(std::vector<Vector2> points, bool isDrawn, bool repivot) {
  constexpr float kTolerance = 0.012f, kSmallest = 0.03f;
  if (isDrawn) points = LargestLoop(DouglasPeuckerReduction(points, kTolerance));
  Shape shape;
  // Tested after the cleaning, since that can take away most of a scribble. Callers know the
  // refusal by IsEmpty.
  if (points.size() < 3 || std::abs(Area(points)) < kSmallest) return shape;
  // Must come before the normals, which would point inward otherwise.
  if (Area(points) < 0) std::reverse(points.begin(), points.end());
  Vector2 low = points[0], high = points[0];
  for (Vector2 point : points) {
    low = {std::min(low.x, point.x), std::min(low.y, point.y)};
    high = {std::max(high.x, point.x), std::max(high.y, point.y)};
  }
  if (repivot)
    for (Vector2& point : points) point = point - (low + high) / 2;
  for (size_t i = 0; i < points.size(); ++i) shape.normals.push_back(NormalAt(points, i));
  // The points have moved by now but low and high have not, so the bounds are set around the new
  // middle.
  Vector2 middle = repivot ? Vector2() : (low + high) / 2;
  shape.bounds = Bounds::MinMax(Vector3(middle - (high - low) / 2), Vector3(middle + (high - low) / 2));
  shape.points = std::move(points);
  return shape;
}

// --- In content

void FoodExtrusionShapeInfo::Fields(FieldVisitor& f) {
  f("shapeType", shapeType), f("extusionShapeVerts", extusionShapeVerts), f("girthScale", girthScale);
}

const Shape& FoodExtrusionShapeInfo::GetShape() const {
  // Kept after the first call, so later changes of the points don't show. The type is set below
  // because CreateShape leaves it at None.
  if (shape_.IsEmpty()) shape_ = ShapeCreator::CreateShape(extusionShapeVerts, false);
  shape_.shapeType = shapeType;
  return shape_;
}

const FoodExtrusionShapeInfo& FoodExtrusionShapeInfoHub::GetShape(FoodExtrusionFoodShapeType type) const {
  auto found = std::find_if(blueprints.begin(), blueprints.end(),
                            [=](const FoodExtrusionShapeInfo& info) { return info.shapeType == type; });
  // There must be at least one blueprint to fall back on.
  return found == blueprints.end() ? blueprints.front() : *found;
}

}  // namespace Rollmira
