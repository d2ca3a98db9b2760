/*
 * Builds a flat mesh with a bevelled look from a list of corners. OnLoaded takes the rounded
 * outline, shrinks it towards 0,0 for the front face and joins the two with slanted facets.
 * Triangle adds its own three vertices on each call, so neighbours don't share normals and edges
 * stay crisp.
 */
#include "modules/Periodo/elements/ShapeMesh.h"

using namespace engine;

namespace Periodo {

void ShapeMesh::Fields(FieldVisitor& f) { f("corners", corners), f("round", round), f("bevel", bevel); }

std::vector<Vector2> ShapeMesh::Outline() const {
  if (round <= 0) return corners;
  static constexpr int kPieces = 3;
  std::vector<Vector2> outline;
  const size_t count = corners.size();
  for (size_t i = 0; i < count; ++i) {
    const Vector2 at = corners[i];
    // Each corner becomes a curve of 4 points, starting and ending this far along its two edges,
    // so a square gets 16. Beyond half an edge's length, neighbouring curves would overlap.
    const Vector2 from = at + (corners[(i + count - 1) % count] - at).Normalized() * round,
                  to = at + (corners[(i + 1) % count] - at).Normalized() * round;
    for (int step = 0; step <= kPieces; ++step) {
      const float share = static_cast<float>(step) / kPieces;
      outline.push_back(Lerp(Lerp(from, at, share), Lerp(at, to, share), share));
    }
  }
  return outline;
}

void ShapeMesh::Triangle(Vector2 a, Vector2 b, Vector2 c, const Vector3 (&own)[3]) {
  // Only the indexes are swapped, so each normal stays with its vertex while the triangle always
  // ends up clockwise.
  const bool isClockwise = (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x) < 0;
  const auto first = static_cast<uint32_t>(positions.size());
  for (Vector2 corner : {a, b, c}) positions.push_back(corner);
  for (const Vector3& normal : own) normals.push_back(normal.Normalized());
  triangles[0].insert(triangles[0].end(),
                      {first, first + (isClockwise ? 1 : 2), first + (isClockwise ? 2 : 1)});
}

void ShapeMesh::OnLoaded() {
  const std::vector<Vector2> outline = Outline();
  const size_t count = outline.size();
  for (size_t i = 0; i < count; ++i) {
    const Vector2 a = outline[i], b = outline[(i + 1) % count], c = b * (1 - bevel), d = a * (1 - bevel);
    // Facets of straight edges are flat, those around a corner are smooth.
    const Vector2 edge = (b - a).Normalized();
    Vector2 out(-edge.y, edge.x);
    // Turns the normal away from 0,0, so the corners may be listed in either direction.
    if (Dot(out, a + b) < 0) out = out * -1.0f;
    const Vector3 facet(out.x, out.y, -0.75f);
    Triangle(a, b, c, {facet, facet, facet});
    Triangle(a, c, d, {facet, facet, facet});
    const Vector3 front(0, 0, -1);
    // A fan around the first inner point: 4 outline points give 2 front triangles.
    if (i > 1) Triangle(outline[0] * (1 - bevel), outline[i - 1] * (1 - bevel), d, {front, front, front});
  }
  // The texture coordinates below need the extents: -half.x maps to 0, the middle to 0.5 and
  // half.x to 1.
  RecalculateBounds();
  const Vector3 half = GetBounds().extents;
  for (const Vector3& at : positions)
    uv.push_back({at.x / half.x * 0.5f + 0.5f, at.y / half.y * 0.5f + 0.5f});
}

}  // namespace Periodo
