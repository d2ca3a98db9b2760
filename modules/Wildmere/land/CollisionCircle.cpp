/*
 * Finds circles on the map by position, radius and mask without going through all of them. A
 * circle is filed under the one square that holds its middle; it enters in the constructor,
 * changes squares in Move and leaves in the destructor. The questions share Find, which visits the
 * squares in reach and lets a test accept or refuse each circle. The squares hold bare pointers
 * and own nothing.
 */
#include "modules/Wildmere/land/CollisionCircle.h"

#include <algorithm>

using namespace engine;

namespace Wildmere {

// The map is cut into squares. Positions beyond the last one belong to it.
static constexpr float kSquare = 5;
// 24 squares of 5 units cover 120 units each way.
static constexpr int kSquares = 24;
static std::vector<CollisionCircle*> squares[kSquares * kSquares];
// The largest radius so far; it never shrinks, so searches stay wide enough after a big circle has
// gone.
static float largest = 0;

// 12 falls into square 2, while -3 is held to 0 and 130 to 23.
static int SquareOf(float v) { return Clamp(FloorToInt(v / kSquare), 0, kSquares - 1); }
static std::vector<CollisionCircle*>& SquareAt(Vector2 at) {
  return squares[SquareOf(at.y) * kSquares + SquareOf(at.x)];
}

CollisionCircle::CollisionCircle(CollisionRefObject& owner, int mask, Vector2 at, float radius)
    : owner_(owner), mask_(mask), at_(at), radius_(radius) {
  largest = std::max(largest, radius);
  SquareAt(at).push_back(this);
}
// The circle is looked for under at_, so at_ must always match the square that it is filed in.
CollisionCircle::~CollisionCircle() { std::erase(SquareAt(at_), this); }

void CollisionCircle::Move(Vector2 at) {
  // Both squares are looked up before at_ changes, or the old one would be lost.
  std::vector<CollisionCircle*>&from = SquareAt(at_), &to = SquareAt(at);
  at_ = at;
  if (&from == &to) return;
  std::erase(from, this);
  to.push_back(this);
}

// Goes through all whose middle may matter, until one is accepted.
template <class F>
bool CollisionCircle::Find(Vector2 low, Vector2 high, int mask, const F& accepts) {
  // A circle is filed by its middle alone, so the search reaches out by the largest radius to meet
  // those that stick in from squares further away.
  for (int y = SquareOf(low.y - largest); y <= SquareOf(high.y + largest); ++y)
    for (int x = SquareOf(low.x - largest); x <= SquareOf(high.x + largest); ++x)
      for (CollisionCircle* circle : squares[y * kSquares + x])
        if ((circle->mask_ & mask) && accepts(*circle)) return true;
  return false;
}

static auto Overlaps(Vector2 at, float radius) {
  return [=](const CollisionCircle& circle) {
    float reach = radius + circle.Radius();
    // Squares are compared to save the root. Circles that just touch don't overlap.
    return (circle.At() - at).SqrLength() < reach * reach;
  };
}

bool CollisionCircle::Any(Vector2 at, float radius, int mask) {
  const Vector2 reach(radius, radius);
  return Find(at - reach, at + reach, mask, Overlaps(at, radius));
}

std::vector<CollisionCircle*> CollisionCircle::All(Vector2 at, float radius, int mask) {
  std::vector<CollisionCircle*> all;
  const Vector2 reach(radius, radius);
  auto overlaps = Overlaps(at, radius);
  Find(at - reach, at + reach, mask, [&](CollisionCircle& circle) {
    if (overlaps(circle)) all.push_back(&circle);
    // Refusing each circle keeps Find going to the end.
    return false;
  });
  return all;
}

bool CollisionCircle::Meets(Vector2 from, Vector2 to, float radius, int mask, const CollisionCircle* own) {
  const Vector2 way = to - from, reach(radius, radius);
  const Vector2 low(std::min(from.x, to.x), std::min(from.y, to.y)),
      high(std::max(from.x, to.x), std::max(from.y, to.y));
  return Find(low - reach, high + reach, mask, [&](const CollisionCircle& circle) {
    // The circle that moves would otherwise meet itself at the start of its way.
    if (&circle == own) return false;
    // Finds the point of the way closest to the circle. From (0, 0) to (10, 0) with a circle at
    // (4, 3), along is 40 / 100 = 0.4 and the point is (4, 0), so they meet if the radii add up to
    // more than 3. The small minimum avoids a division by zero when the way has no length.
    float along = Clamp01(Dot(circle.At() - from, way) / std::max(way.SqrLength(), 1e-6f));
    return Overlaps(from + way * along, radius)(circle);
  });
}

}  // namespace Wildmere
