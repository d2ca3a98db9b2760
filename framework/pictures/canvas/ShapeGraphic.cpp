/*
 * Draws ellipses, capsules and rounded rectangles as UI triangles, and outlines around them.
 * FillMesh checks the type and the rectangle, then leaves the triangles to the shape's AddFill,
 * which composes them from arcs and rectangles. ShapeOutline is a component of its own: its
 * ModifyMesh has the graphic compute a ring through AddOutline and appends it to the mesh. Fill
 * and outline of a shape take their arcs from the same squares, so that the two follow one
 * contour.
 */
#include "framework/pictures/canvas/ShapeGraphic.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/RectTransform.h"

using namespace engine;

namespace MirelUI {

void ShapeGraphic::Fields(FieldVisitor& f) {
  Graphic::Fields(f);
  f("m_Type", m_Type);
}

void ShapeGraphic::FillMesh(UiMesh& mesh) {
  GraphicUtil::Vertices verts;
  const Rect& rect = GetRectTransform().GetRect();
  if (m_Type != FillType::None && !GraphicUtil::IsEmpty(rect)) AddFill(verts, rect);
  mesh.AddTriangles(verts);
}

// --- Ellipse

void EllipseGraphic::AddFill(GraphicUtil::Vertices& verts, const Rect& rect) const {
  GraphicUtil::AddEllipseFill(verts, rect, m_Color, m_Type, 0, 360);
}
void EllipseGraphic::AddOutline(GraphicUtil::Vertices& verts, const Color& color, int size,
                                OutlineType type) const {
  GraphicUtil::AddEllipseOutline(verts, GetRectTransform().GetRect(), color, size, type, 0, 360);
}

// --- Capsule: a half circle at each end, with a rectangle between them.

namespace {
// Two squares that hold the half circles, the angle at which either half begins, and the two long
// edges of the middle, which are the ones to outline.
struct CapsuleParts {
  Rect firstCap, middle, lastCap;
  int firstAngle, lastAngle;
  EdgeType firstEdge, lastEdge;
};
CapsuleParts PartsOf(const Rect& r) {
  if (r.width >= r.height) {
    // 100 by 40 gives caps of 40 by 40 and a middle of 60 by 40 that begins at 20, the center of
    // the first cap. That cap's half runs from 90 to 270 degrees, the left side. In a square the
    // middle has no width, and the halves make a circle.
    float d = r.height;
    return {{r.x, r.y, d, d},
            {r.x + d / 2, r.y, r.width - d, d},
            {r.XMax() - d, r.y, d, d},
            90,
            270,
            EdgeType::Top,
            EdgeType::Bottom};
  }
  float d = r.width;
  // Upright, the first cap is the upper one: its half runs from 0 to 180 degrees, the lower one's
  // from 180 to 360.
  return {{r.x, r.YMax() - d, d, d},
          {r.x, r.y + d / 2, d, r.height - d},
          {r.x, r.y, d, d},
          0,
          180,
          EdgeType::Left,
          EdgeType::Right};
}
}  // namespace

void CapsuleGraphic::AddFill(GraphicUtil::Vertices& verts, const Rect& rect) const {
  CapsuleParts parts = PartsOf(rect);
  // The parts touch without overlapping, so a translucent color isn't laid over itself.
  GraphicUtil::AddEllipseFill(verts, parts.firstCap, m_Color, m_Type, parts.firstAngle, 180);
  GraphicUtil::AddRectFill(verts, parts.middle, m_Color, m_Type);
  GraphicUtil::AddEllipseFill(verts, parts.lastCap, m_Color, m_Type, parts.lastAngle, 180);
}

void CapsuleGraphic::AddOutline(GraphicUtil::Vertices& verts, const Color& color, int size,
                                OutlineType type) const {
  CapsuleParts parts = PartsOf(GetRectTransform().GetRect());
  // The middle's short sides get no line, as they lie inside the shape where the caps join.
  GraphicUtil::AddRectOutline(verts, parts.middle, color, size, type, parts.firstEdge);
  GraphicUtil::AddEllipseOutline(verts, parts.firstCap, color, size, type, parts.firstAngle, 180);
  GraphicUtil::AddRectOutline(verts, parts.middle, color, size, type, parts.lastEdge);
  GraphicUtil::AddEllipseOutline(verts, parts.lastCap, color, size, type, parts.lastAngle, 180);
}

// --- Rectangle

void RectangleGraphic::Fields(FieldVisitor& f) {
  ShapeGraphic::Fields(f);
  f("m_Radius", m_Radius);
}

float RectangleGraphic::DrawnRadius(const Rect& rect) const {
  // Corners can't take more than half of a side: with 100 by 40, a radius of 30 is drawn as 20.
  return std::min({m_Radius, rect.width / 2, rect.height / 2});
}

// The squares around the corner circles, with the angle at which each quarter begins.
template <class F>
static void ForCorners(const Rect& r, float radius, F corner) {
  // For 100 by 40 at the origin and a radius of 10, the upper right square begins at 80, 20, so
  // its circle is centered at 90, 30. Radius 0 makes empty squares, for which GraphicUtil adds
  // nothing.
  float d = 2 * radius;
  corner(Rect{r.x, r.y, d, d}, 180);
  corner(Rect{r.x, r.YMax() - d, d, d}, 90);
  corner(Rect{r.XMax() - d, r.YMax() - d, d, d}, 0);
  corner(Rect{r.XMax() - d, r.y, d, d}, 270);
}

void RectangleGraphic::AddFill(GraphicUtil::Vertices& verts, const Rect& rect) const {
  float r = DrawnRadius(rect), d = 2 * r;
  ForCorners(rect, r, [&](const Rect& square, int angle) {
    GraphicUtil::AddEllipseFill(verts, square, m_Color, m_Type, angle, 90);
  });
  // Strips without a width would still pass as rectangles, being long enough.
  if (r > 0) GraphicUtil::AddRectFill(verts, {rect.x, rect.y + r, r, rect.height - d}, m_Color, m_Type);
  // The middle strip has the full height, the ones beside it leave out the corners: 100 by 40 with
  // a radius of 10 gives 10 by 20, 80 by 40 and 10 by 20.
  GraphicUtil::AddRectFill(verts, {rect.x + r, rect.y, rect.width - d, rect.height}, m_Color, m_Type);
  if (r > 0)
    GraphicUtil::AddRectFill(verts, {rect.XMax() - r, rect.y + r, r, rect.height - d}, m_Color, m_Type);
}

void RectangleGraphic::AddOutline(GraphicUtil::Vertices& verts, const Color& color, int size,
                                  OutlineType type) const {
  const Rect& rect = GetRectTransform().GetRect();
  float r = DrawnRadius(rect), d = 2 * r;
  ForCorners(rect, r, [&](const Rect& square, int angle) {
    GraphicUtil::AddEllipseOutline(verts, square, color, size, type, angle, 90);
  });
  // The two rectangles overlap, but just two opposite edges of either are drawn, and these end
  // where the rounding begins. Without a radius both are the whole rectangle.
  Rect upright{rect.x, rect.y + r, rect.width, rect.height - d},
      flat{rect.x + r, rect.y, rect.width - d, rect.height};
  for (EdgeType edge : {EdgeType::Left, EdgeType::Right})
    GraphicUtil::AddRectOutline(verts, upright, color, size, type, edge);
  for (EdgeType edge : {EdgeType::Top, EdgeType::Bottom})
    GraphicUtil::AddRectOutline(verts, flat, color, size, type, edge);
}

// --- Outlines

void ShapeOutline::Fields(FieldVisitor& f) {
  f("m_Color", m_Color);
  f("m_Size", m_Size);
  f("m_Type", m_Type);
  f("m_Graphic", m_Graphic);
}

Ref<engine::Graphic> ShapeOutline::Graphic() {
  // A graphic that is already set wins over the one on the object. If none is found, the next call
  // looks again.
  if (!m_Graphic) m_Graphic = Get<engine::Graphic>();
  return m_Graphic;
}

// The ring is part of the graphic's mesh, so a change to the outline needs that geometry made
// again.
void ShapeOutline::MarkGraphicDirty() {
  if (Ref<engine::Graphic> graphic = Graphic()) graphic->MarkGeometryDirty();
}

static bool Same(const Color& a, const Color& b) {
  float r = a.r - b.r, g = a.g - b.g, blue = a.b - b.b, alpha = a.a - b.a;
  // Squared distance, so colors less than 0.00001 apart count as the same and cause no new
  // geometry.
  return r * r + g * g + blue * blue + alpha * alpha < 1e-10f;
}
void ShapeOutline::SetColor(const Color& color) {
  if (Same(color, m_Color)) return;
  m_Color = color;
  MarkGraphicDirty();
}
void ShapeOutline::SetSize(int size) {
  if (size == m_Size) return;
  m_Size = size;
  MarkGraphicDirty();
}
void ShapeOutline::SetType(OutlineType type) {
  if (type == m_Type) return;
  m_Type = type;
  MarkGraphicDirty();
}

void ShapeOutline::ModifyMesh(UiMesh& mesh) {
  Ref<engine::Graphic> graphic = Graphic();
  // Fits has to come before the cast below: static_cast checks nothing itself, and AddOutline
  // exists for shapes only.
  if (!graphic || !Fits(*graphic) || m_Type == OutlineType::None) return;
  if (GraphicUtil::IsEmpty(graphic->GetRectTransform().GetRect())) return;
  GraphicUtil::Vertices ring;
  static_cast<const ShapeGraphic&>(*graphic).AddOutline(ring, m_Color, m_Size, m_Type);
  mesh.AddTriangles(ring);  // after the fill, so over it
}

}  // namespace MirelUI
