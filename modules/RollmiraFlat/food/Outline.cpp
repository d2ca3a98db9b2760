/*
 * Builds convex outlines around points, measures and cuts them, and turns them into meshes. The
 * sign of Side carries nearly everything: HullOf uses it to yield counter-clockwise corners, and
 * the other functions take that order for granted. Outlines with fewer than three points have no
 * area, contain nothing and give no triangles.
 */
#include "modules/RollmiraFlat/food/Outline.h"

#include <algorithm>

#include "engine/render/Mesh.h"
#include "engine/render/Sprite.h"

using namespace engine;

namespace RollmiraFlat {

// Above 0: c lies to the left of the line from a to b.
static float Side(Vector2 a, Vector2 b, Vector2 c) {
  // It is also twice the area of the triangle: (0, 0), (2, 0), (0, 1) gives 2.
  return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
}

Outline HullOf(std::vector<Vector2> points) {
  // The hull is walked from left to right along the lower side and back along the upper one, which
  // needs this order.
  std::sort(points.begin(), points.end(),
            [](Vector2 a, Vector2 b) { return a.x != b.x ? a.x < b.x : a.y < b.y; });
  Outline hull;
  // Drops corners that do not turn left, among them repeated points and points on a straight edge.
  // `keep` protects the finished lower side while the upper one is built.
  auto add = [&](Vector2 point, size_t keep) {
    while (hull.size() > keep && Side(hull[hull.size() - 2], hull.back(), point) <= 0) hull.pop_back();
    hull.push_back(point);
  };
  for (Vector2 point : points) add(point, 1);
  size_t lower = hull.size();
  for (size_t i = points.size(); i-- > 0;)
    if (i + 1 < points.size()) add(points[i], lower);
  if (hull.size() > 1) hull.pop_back();  // the first once more
  return hull;
}

Outline HullOf(const Sprite& picture) {
  std::vector<Vector2> points;
  for (const Vector3& point : picture.GetMesh()->positions) points.push_back(point.XY());
  return HullOf(std::move(points));
}

float AreaOf(const Outline& outline) {
  float twice = 0;
  for (size_t i = 2; i < outline.size(); ++i) twice += Side(outline[0], outline[i - 1], outline[i]);
  return twice / 2;
}

Vector2 MiddleOf(const Outline& outline) {
  Vector2 sum;
  float area = 0;
  for (size_t i = 2; i < outline.size(); ++i) {
    float part = Side(outline[0], outline[i - 1], outline[i]);
    // Middles of the triangles, weighted by their doubled area; the factor of two cancels in the
    // division. Without any area the sum stays at the origin.
    sum += (outline[0] + outline[i - 1] + outline[i]) * (part / 3);
    area += part;
  }
  return area > 0 ? sum / area : sum;
}

// A point on the edge counts as inside.
bool Contains(const Outline& outline, Vector2 point) {
  for (size_t i = 0; i < outline.size(); ++i)
    if (Side(outline[i], outline[(i + 1) % outline.size()], point) < 0) return false;
  return outline.size() > 2;
}

std::pair<Outline, Outline> Cut(const Outline& outline, Vector2 from, Vector2 to) {
  std::pair<Outline, Outline> sides;
  for (size_t i = 0; i < outline.size(); ++i) {
    Vector2 here = outline[i], next = outline[(i + 1) % outline.size()];
    float a = Side(from, to, here), b = Side(from, to, next);
    if (a >= 0) sides.first.push_back(here);
    if (a <= 0) sides.second.push_back(here);
    // No crossing when both ends are on one side or one lies on the line; a corner on the line has
    // already gone to both sides.
    if (a * b >= 0) continue;
    // With a = 3 and b = -1 the crossing lies 3/4 of the way to the next corner.
    Vector2 crossing = here + (next - here) * (a / (a - b));
    sides.first.push_back(crossing);
    sides.second.push_back(crossing);
  }
  // A line that only touches a corner or runs along an edge leaves one or two points here, which
  // is no piece.
  if (sides.first.size() < 3) sides.first.clear();
  if (sides.second.size() < 3) sides.second.clear();
  return sides;
}

void FillMesh(Mesh& mesh, const Outline& outline, Vector2 middle) {
  mesh.Clear();
  for (Vector2 point : outline) mesh.positions.push_back(point - middle);
  mesh.triangles = {{}};
  // A fan around the first corner, which only works for convex outlines; five corners give three
  // triangles.
  for (uint32_t i = 2; i < outline.size(); ++i)
    mesh.triangles[0].insert(mesh.triangles[0].end(), {0, i, i - 1});
  mesh.RecalculateBounds();
  mesh.Changed();
}

void FillMesh(Mesh& mesh, const Sprite& picture, const Outline& outline, Vector2 middle) {
  FillMesh(mesh, outline, middle);
  Rect uv = picture.Uv();
  Vector2 size = picture.Size(), pivot = picture.pivot;
  // One for each position, in the same order. The points are taken before `middle` is subtracted,
  // so that (0, 0) falls on the pivot of the picture.
  for (Vector2 point : outline)
    mesh.uv.push_back(
        {uv.x + uv.width * (point.x / size.x + pivot.x), uv.y + uv.height * (point.y / size.y + pivot.y)});
}

}  // namespace RollmiraFlat
