/*
 * Turns the settings of each kind of collider into outlines, circles and lines in the space of its
 * object, offset included. AddShapes only fills the Shapes2D it is handed. A composite has no
 * outline of its own: it gathers its parts, placed relative to itself, and marks them as changed
 * whenever it goes on or off.
 */
#include "engine/physics2d/Colliders2D.h"

#include "engine/core/Fields.h"
#include "engine/physics2d/Shapes2D.h"

namespace engine {

// Works on a copy, so the stored points stay free of the offset and it can't add up over calls.
static Outline Moved(Outline points, Vector2 way) {
  for (Vector2& p : points) p += way;
  return points;
}

static Outline Box(Vector2 center, Vector2 size) {
  Vector2 half = size * 0.5f;
  return {center - half,
          {center.x + half.x, center.y - half.y},
          center + half,
          {center.x - half.x, center.y + half.y}};
}

void BoxCollider2D::Fields(FieldVisitor& f) {
  Collider2D::Fields(f);
  f("m_Size", m_Size);
}
void BoxCollider2D::AddShapes(Shapes2D& shapes) const { shapes.AddFilled(Box(m_Offset, m_Size)); }

void CircleCollider2D::Fields(FieldVisitor& f) {
  Collider2D::Fields(f);
  f("m_Radius", m_Radius);
}
void CircleCollider2D::AddShapes(Shapes2D& shapes) const { shapes.AddCircle(m_Offset, m_Radius); }

void CapsuleCollider2D::Fields(FieldVisitor& f) {
  Collider2D::Fields(f);
  f("m_Size", m_Size);
  f("m_Direction", m_Direction);
}
void CapsuleCollider2D::AddShapes(Shapes2D& shapes) const {
  bool upright = m_Direction == Direction::kVertical;
  Vector2 size(std::abs(m_Size.x), std::abs(m_Size.y));
  // The radius comes from the side across the direction. An upright (1, 2) gives radius 0.5 and
  // straight 1: a 1 by 1 box with circles centred 0.5 above and below its middle.
  float radius = (upright ? size.x : size.y) / 2, straight = (upright ? size.y : size.x) - 2 * radius;
  // Written as a negation so that NaN ends here too. So does a size that is wider than long:
  // upright (3, 1) has straight -2 and becomes a circle of radius 1.5.
  if (!(straight > 0.02f * radius)) return shapes.AddCircle(m_Offset, radius);
  Vector2 way = upright ? Vector2(0, straight / 2) : Vector2(straight / 2, 0);
  shapes.AddFilled(Box(m_Offset, upright ? Vector2(size.x, straight) : Vector2(straight, size.y)));
  shapes.AddCircle(m_Offset + way, radius, 0.5f);  // the other half lies in the box
  shapes.AddCircle(m_Offset - way, radius, 0.5f);
}

void PolygonCollider2D::PathRecord::Fields(FieldVisitor& f) { f("m_Points", points); }
void PolygonCollider2D::Fields(FieldVisitor& f) {
  Collider2D::Fields(f);
  f("m_Paths", m_Paths);
}
void PolygonCollider2D::SetPathCount(int count) {
  m_Paths.resize(std::max(0, count));
  Changed();
}
void PolygonCollider2D::SetPath(int index, Outline points) {
  // Throws for an index without a path, so SetPathCount has to make room first.
  m_Paths.at(index).points = std::move(points);
  Changed();
}
void PolygonCollider2D::AddShapes(Shapes2D& shapes) const {
  for (const PathRecord& path : m_Paths)
    if (!path.points.empty()) shapes.AddFilled(Moved(path.points, m_Offset));
}

void EdgeCollider2D::Fields(FieldVisitor& f) {
  Collider2D::Fields(f);
  f("m_Points", m_Points);
}
void EdgeCollider2D::AddShapes(Shapes2D& shapes) const { shapes.AddLine(Moved(m_Points, m_Offset)); }

// --- CompositeCollider2D

void CompositeCollider2D::Fields(FieldVisitor& f) {
  Collider2D::Fields(f);
  f("m_GenerationType", m_Generation);
}

// The parts' own shapes go, and come back.
void CompositeCollider2D::ChangeParts() {
  for (const Ref<Collider2D>& part : GetAllBelow<Collider2D>())
    if (part->UsedByComposite()) part->changed_ = true;
}
void CompositeCollider2D::OnEnable() {
  Collider2D::OnEnable();
  ChangeParts();
}
void CompositeCollider2D::OnDisable() {
  ChangeParts();
  Collider2D::OnDisable();
}

void CompositeCollider2D::AddShapes(Shapes2D& shapes) const {
  b2Transform origin;
  origin.SetIdentity();
  Matrix4 toHere = Owner().WorldToLocal();
  // Parts that answer to another composite are left out, so none is added twice. Beside an
  // unturned, unscaled composite at x = 10, a part at x = 12 is placed at 2.
  for (const Ref<Collider2D>& part : GetAllBelow<Collider2D>())
    if (part->Composite() == this && part->IsActiveAndEnabled())
      shapes.AddPart(Place2D::Of(toHere * part->Owner().LocalToWorld(), origin), *part);
}

}  // namespace engine
