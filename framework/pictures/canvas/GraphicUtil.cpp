/*
 * Builds filled and outlined shapes by appending loose triangles to the caller's list.
 * Four-cornered pieces go through AddBand, which splits them in two; arcs are first cut by CutArc,
 * and a piece becomes either a triangle from the center or a band between two ellipses. What is
 * already in the list stays as it is, so several calls can put one shape together.
 */
#include "framework/pictures/canvas/GraphicUtil.h"

#include <cmath>

using namespace engine;

namespace MirelUI {

// Corners aren't shared between triangles: a call appends three vertices of its own, at depth 0.
static void AddTriangle(GraphicUtil::Vertices& verts, const Color& color, Vector2 a, Vector2 b, Vector2 c) {
  for (Vector2 point : {a, b, c}) verts.push_back({{point.x, point.y, 0}, Color32(color), {}});
}
// The corners must follow one another around the band. It is cut from a to c, so a crossed order
// would fold it.
static void AddBand(GraphicUtil::Vertices& verts, const Color& color, Vector2 a, Vector2 b, Vector2 c,
                    Vector2 d) {
  AddTriangle(verts, color, a, b, c);
  AddTriangle(verts, color, c, d, a);
}
// With unequal radii the angle isn't the direction seen from the center, but neighbouring arcs
// still meet at the same degree.
static Vector2 OnEllipse(Vector2 center, Vector2 radii, int degrees) {
  float angle = static_cast<float>(degrees) * kDegToRad;
  return {center.x + radii.x * std::cos(angle), center.y + radii.y * std::sin(angle)};
}

// Calls segment(from, to) for each piece of the arc.
template <class F>
static void CutArc(int offset, int length, F segment) {
  // 90 degrees make 15 pieces of 6, and 360 make 60. A multiple of 6 is covered exactly; below 6
  // there is no piece. Neighbours compute their common end from the same whole degree, so no gap
  // opens between them.
  int count = length / 6;
  if (count < 1) return;
  int step = length / count;
  for (int i = 0; i < count; ++i) segment(offset + i * step, offset + (i + 1) * step);
}

bool GraphicUtil::IsEmpty(const Rect& rect) { return std::hypot(rect.width, rect.height) < 1; }

void GraphicUtil::AddRectFill(Vertices& verts, const Rect& rect, const Color& color, FillType fillType) {
  if (fillType == FillType::None || IsEmpty(rect)) return;
  AddBand(verts, color, {rect.x, rect.y}, {rect.x, rect.YMax()}, {rect.XMax(), rect.YMax()},
          {rect.XMax(), rect.y});
}

void GraphicUtil::AddEllipseFill(Vertices& verts, const Rect& rect, const Color& color, FillType fillType,
                                 int offset, int length) {
  if (fillType == FillType::None || IsEmpty(rect)) return;
  Vector2 center = rect.Center(), radii = rect.Size() / 2;
  CutArc(offset, length, [&](int from, int to) {
    AddTriangle(verts, color, center, OnEllipse(center, radii, from), OnEllipse(center, radii, to));
  });
}

void GraphicUtil::AddRectOutline(Vertices& verts, const Rect& rect, const Color& color, int size,
                                 OutlineType outlineType, EdgeType edgeType) {
  if (outlineType == OutlineType::None || IsEmpty(rect)) return;
  // One of the two is 0 and keeps that side of the band on the edge itself. For a top edge at 50
  // and size 3, Outer reaches from 50 to 53 and Inner from 47 to 50. At the left and the bottom
  // both are subtracted, as the inside lies in the positive direction there.
  float outer = outlineType == OutlineType::Outer ? static_cast<float>(size) : 0;
  float inner = outlineType == OutlineType::Inner ? -static_cast<float>(size) : 0;
  float left = rect.x, right = rect.XMax(), bottom = rect.y, top = rect.YMax();
  switch (edgeType) {
    case EdgeType::Top:
      return AddBand(verts, color, {left, top + inner}, {left, top + outer}, {right, top + outer},
                     {right, top + inner});
    case EdgeType::Left:
      return AddBand(verts, color, {left - outer, bottom}, {left - outer, top}, {left - inner, top},
                     {left - inner, bottom});
    case EdgeType::Bottom:
      return AddBand(verts, color, {left, bottom - inner}, {left, bottom - outer}, {right, bottom - outer},
                     {right, bottom - inner});
    case EdgeType::Right:
      return AddBand(verts, color, {right + outer, bottom}, {right + outer, top}, {right + inner, top},
                     {right + inner, bottom});
  }
}

void GraphicUtil::AddEllipseOutline(Vertices& verts, const Rect& rect, const Color& color, int size,
                                    OutlineType outlineType, int offset, int length) {
  if (outlineType == OutlineType::None || IsEmpty(rect)) return;
  Vector2 center = rect.Center(), edge = rect.Size() / 2;
  float width = static_cast<float>(size);
  // Radii of 10 and a width of 3 give a ring from 10 to 13 for Outer and from 7 to 10 for Inner.
  Vector2 outer = outlineType == OutlineType::Outer ? edge + Vector2(width, width) : edge;
  Vector2 inner = outlineType == OutlineType::Outer ? edge : edge - Vector2(width, width);
  CutArc(offset, length, [&](int from, int to) {
    AddBand(verts, color, OnEllipse(center, inner, from), OnEllipse(center, outer, from),
            OnEllipse(center, outer, to), OnEllipse(center, inner, to));
  });
}

}  // namespace MirelUI
