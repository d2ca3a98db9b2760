// Turns edges between triangles until they are as round as they can be: soft colours would show streaks.
#include <algorithm>

#include "toolkit/food/CutFaces.h"

namespace Toolkit {

// Works on the triangles from firstTriangle on. For an edge that two of them share, it asks
// whether the far corner of one lies in the circle through the other. If so, the edge gives way to
// the other diagonal of the four corners, and the four outer edges wait for another look.
void CutFaces::TurnEdges(size_t firstTriangle) {
  const int count = static_cast<int>(triangles_.size() - firstTriangle);
  if (count < 2) return;
  Triangle* triangles = &triangles_[firstTriangle];
  // The triangle beyond each edge; edge i goes from corner i to the next.
  std::vector<std::array<int, 3>> beyond(count, {-1, -1, -1});
  struct Side {
    int64_t edge;
    int triangle, side;
  };
  std::vector<Side> sides;
  for (int t = 0; t < count; ++t)
    for (int i = 0; i < 3; ++i) {
      // Both directions of an edge give one key: 3 to 7 and 7 to 3 both have low 3 and high 7, so
      // sorting brings the two sides together.
      auto [low, high] = std::minmax(triangles[t].points[i], triangles[t].points[(i + 1) % 3]);
      sides.push_back({static_cast<int64_t>(low) << 32 | high, t, i});
    }
  std::sort(sides.begin(), sides.end(), [](const Side& a, const Side& b) { return a.edge < b.edge; });
  std::vector<std::pair<int, int>> waiting;
  for (size_t i = 0; i < sides.size();) {
    size_t end = i + 1;
    while (end < sides.size() && sides[end].edge == sides[i].edge) ++end;
    if (end - i == 2) {  // slits have four
      beyond[sides[i].triangle][sides[i].side] = sides[i + 1].triangle;
      beyond[sides[i + 1].triangle][sides[i + 1].side] = sides[i].triangle;
      waiting.emplace_back(sides[i].triangle, sides[i].side);
    }
    i = end;
  }
  auto area = [&](int a, int b, int c) {
    const Point &p = points_[a], &q = points_[b], &r = points_[c];
    return (q.x - p.x) * (r.y - p.y) - (r.x - p.x) * (q.y - p.y);
  };
  // Expects a, b, c to the left around. The corners of a square give 0, and the margin keeps such
  // an edge from turning to and fro.
  auto inCircle = [&](int a, int b, int c, int d) {
    const Point& o = points_[d];
    double ax = points_[a].x - o.x, ay = points_[a].y - o.y, bx = points_[b].x - o.x, by = points_[b].y - o.y,
           cx = points_[c].x - o.x, cy = points_[c].y - o.y;
    return (ax * ax + ay * ay) * (bx * cy - cx * by) - (bx * bx + by * by) * (ax * cy - cx * ay) +
               (cx * cx + cy * cy) * (ax * by - bx * ay) >
           1e-12;
  };
  auto replace = [&](int triangle, int was, int is) {
    if (triangle >= 0) *std::find(beyond[triangle].begin(), beyond[triangle].end(), was) = is;
  };
  // Rounding could keep edges turning for good, so the steps are limited.
  for (int turns = 0; !waiting.empty() && turns < count * 60; ++turns) {
    auto [f, i] = waiting.back();
    waiting.pop_back();
    int g = beyond[f][i];
    if (g < 0) continue;
    int a = triangles[f].points[i], b = triangles[f].points[(i + 1) % 3],
        c = triangles[f].points[(i + 2) % 3];
    int j = 0;
    while (j < 3 && triangles[g].points[j] != b) ++j;
    if (j == 3 || triangles[g].points[(j + 1) % 3] != a) continue;
    int d = triangles[g].points[(j + 2) % 3];
    // Both new triangles must turn left, or the four corners are not convex and the new edge would
    // leave them.
    if (c == d || area(c, d, b) <= 1e-12 || area(d, c, a) <= 1e-12 || !inCircle(a, b, c, d)) continue;
    int bc = beyond[f][(i + 1) % 3], ca = beyond[f][(i + 2) % 3], ad = beyond[g][(j + 1) % 3],
        db = beyond[g][(j + 2) % 3];
    triangles[f].points = {c, d, b};
    triangles[g].points = {d, c, a};
    beyond[f] = {g, db, bc};
    beyond[g] = {f, ca, ad};
    // Of the outer edges, db and ca change owner; bc stays with f and ad with g.
    replace(db, g, f);
    replace(ca, f, g);
    for (const auto& side : {std::pair(f, 1), {f, 2}, {g, 1}, {g, 2}}) waiting.push_back(side);
  }
}

}  // namespace Toolkit
