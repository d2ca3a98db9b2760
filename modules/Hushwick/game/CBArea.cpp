/*
 * Compares points, boxes and circles in the world's x and y. The shapes are stored relative to
 * their object, so its position is added anew for each test and nothing has to be updated when it
 * moves. Touching borders count for points and for two overlapping boxes, but holding something
 * completely demands room on all sides. The getters first turn either shape into its surrounding
 * box.
 */
#include "modules/Hushwick/game/CBArea.h"

#include <stdexcept>

using namespace engine;

namespace Hushwick {

void CBArea::Fields(FieldVisitor& f) {
  f("boxTestRect", boxTestRect), f("radiusTestCircle", radiusTestCircle), f("areaName", areaName),
      f("TestType", TestType);
}

Rect CBArea::Box() const {
  Vector3 at = Owner().Position();
  return {at.x + boxTestRect.blPos.x, at.y + boxTestRect.blPos.y, boxTestRect.size.x, boxTestRect.size.y};
}
Vector2 CBArea::CircleCenter() const { return Owner().Position().XY() + radiusTestCircle.center; }

static bool InBox(const Rect& box, Vector2 p) {
  return box.x <= p.x && p.x <= box.XMax() && box.y <= p.y && p.y <= box.YMax();
}
static bool InCircle(const CBArea& circle, Vector2 p) {
  float radius = circle.radiusTestCircle.radius;
  // Squared lengths are compared, which spares the root; a point exactly on the rim is inside.
  return (p - circle.CircleCenter()).SqrLength() <= radius * radius;
}

bool CBArea::Contains(const Vector3& point) const {
  if (TestType == AreaTestType::Box) return InBox(Box(), point.XY());
  // An area of type None contains no point.
  return TestType == AreaTestType::Radius && InCircle(*this, point.XY());
}

// The middle or a corner inside, or an edge of the circle that bulges into the box.
static bool BoxMeetsCircle(const CBArea& boxArea, const CBArea& circle) {
  Rect box = boxArea.Box();
  Vector2 c = circle.CircleCenter();
  float r = circle.radiusTestCircle.radius;
  if (InBox(box, c)) return true;
  for (Vector2 corner : {Vector2(box.x, box.y), Vector2(box.XMax(), box.YMax()), Vector2(box.XMax(), box.y),
                         Vector2(box.x, box.YMax())})
    if (InCircle(circle, corner)) return true;
  auto between = [](float low, float value, float high) { return low < value && value < high; };
  return (between(box.x, c.x, box.XMax()) &&
          (between(box.y, c.y + r, box.YMax()) || between(box.y, c.y - r, box.YMax()))) ||
         (between(box.y, c.y, box.YMax()) &&
          (between(box.x, c.x + r, box.XMax()) || between(box.x, c.x - r, box.XMax())));
}

static bool BoxHoldsCircle(const CBArea& boxArea, const CBArea& circle) {
  Rect box = boxArea.Box();
  Vector2 c = circle.CircleCenter();
  float r = circle.radiusTestCircle.radius;
  // All four comparisons are strict: a circle at x 1 with radius 1 isn't held by a box that begins
  // at x 0, because it touches the edge.
  return box.YMax() > c.y + r && box.x < c.x - r && box.XMax() > c.x + r && box.y < c.y - r;
}

static void CheckPair(const CBArea& a, const CBArea& b) {
  // Callers rule out None first, so a circle against an area without a shape is simply false,
  // while two circles throw.
  if (a.TestType == AreaTestType::Radius && b.TestType == AreaTestType::Radius)
    throw std::logic_error("The areas " + a.areaName + " and " + b.areaName + " are both circles.");
}

bool CBArea::Overlaps(const CBArea& other) const {
  if (TestType == AreaTestType::None || other.TestType == AreaTestType::None) return false;
  CheckPair(*this, other);
  // The helper wants the box first, hence the swapped arguments.
  if (TestType == AreaTestType::Radius) return BoxMeetsCircle(other, *this);
  if (other.TestType == AreaTestType::Radius) return BoxMeetsCircle(*this, other);
  Rect a = Box(), b = other.Box();
  // They must meet in both x and y. Boxes from 0 to 1 and from 1 to 2 share an edge and do
  // overlap.
  return b.x <= a.XMax() && a.x <= b.XMax() && a.y <= b.YMax() && b.y <= a.YMax();
}

bool CBArea::OverlapsCompletely(const CBArea& other) const {
  if (TestType == AreaTestType::None || other.TestType == AreaTestType::None) return false;
  CheckPair(*this, other);
  // The box is tested as the holder whichever of the two was asked. Between two boxes the order
  // matters: this one must hold the other.
  if (TestType == AreaTestType::Radius) return BoxHoldsCircle(other, *this);
  if (other.TestType == AreaTestType::Radius) return BoxHoldsCircle(*this, other);
  Rect a = Box(), b = other.Box();
  return a.x < b.x && a.y < b.y && a.YMax() > b.YMax() && a.XMax() > b.XMax();
}

static Rect Edges(const CBArea& area) {
  if (area.TestType == AreaTestType::Box) return area.Box();
  // So the getters throw, too, for an area of type None.
  if (area.TestType == AreaTestType::None)
    throw std::logic_error("The area " + area.areaName + " has no shape.");
  Vector2 c = area.CircleCenter();
  float r = area.radiusTestCircle.radius;
  // A circle at (1, 2) with radius 0.5 gives a box from (0.5, 1.5), 1 wide and 1 high.
  return {c.x - r, c.y - r, 2 * r, 2 * r};
}
Vector2 CBArea::GetCenter() const { return Edges(*this).Center(); }
Vector2 CBArea::GetLeft() const { return {Edges(*this).x, Edges(*this).Center().y}; }
Vector2 CBArea::GetRight() const { return {Edges(*this).XMax(), Edges(*this).Center().y}; }
// Of a circle, the point above its left edge.
Vector2 CBArea::GetTop() const {
  Rect edges = Edges(*this);
  return {TestType == AreaTestType::Box ? edges.Center().x : edges.x, edges.YMax()};
}

}  // namespace Hushwick
