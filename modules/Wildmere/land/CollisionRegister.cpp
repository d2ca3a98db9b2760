/*
 * Finds circles by filing each under the one square of a coarse grid that holds its middle. Place,
 * Move and Remove keep that filing in step with the circle's position, and the questions go
 * through Find, which visits only the squares near the asked area and leaves the exact test to the
 * function it is given. Since a circle may reach out of its square, Find widens the area by the
 * largest radius.
 */
#include "modules/Wildmere/land/CollisionRegister.h"

#include <algorithm>

#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Wildmere {

struct CollisionCircle {
  Vector2 at;
  float radius;
  int mask;
};

// The map is cut into squares. Positions beyond the last one belong to it.
static constexpr float kSquare = 5;
static constexpr int kSquares = 24;
static std::vector<CollisionCircle*> squares[kSquares * kSquares];
// Only grows: removing the largest circle leaves it as it is, which costs some extra squares but
// misses nothing.
static Toolkit::PerVisit<float> largest{0};

static int SquareOf(float v) { return Clamp(FloorToInt(v / kSquare), 0, kSquares - 1); }
static std::vector<CollisionCircle*>& SquareAt(Vector2 at) {
  return squares[SquareOf(at.y) * kSquares + SquareOf(at.x)];
}

CollisionRef CollisionRegister::Place(Vector2 at, float radius, int mask) {
  auto* circle = new CollisionCircle{at, radius, mask};
  largest = std::max<float>(largest, radius);
  SquareAt(at).push_back(circle);
  return circle;
}

void CollisionRegister::Remove(CollisionRef ref) {
  // The square is found from the circle's own position, so this has to come before the delete.
  std::erase(SquareAt(ref->at), ref);
  delete ref;
}

void CollisionRegister::Move(CollisionRef ref, Vector2 at, float radius) {
  auto* circle = const_cast<CollisionCircle*>(ref);
  // Both squares are looked up before the position changes; afterwards the old one could no longer
  // be found.
  std::vector<CollisionCircle*>&from = SquareAt(circle->at), &to = SquareAt(at);
  circle->at = at;
  circle->radius = radius;
  largest = std::max<float>(largest, radius);
  if (&from == &to) return;
  std::erase(from, circle);
  to.push_back(circle);
}

// Goes through all whose middle may matter, until one is accepted.
template <class F>
static bool Find(Vector2 low, Vector2 high, int mask, const F& accepts) {
  // With a radius of 1 at 12 and a largest radius of 3, this goes from 8 to 16, squares 1 to 3.
  for (int y = SquareOf(low.y - largest); y <= SquareOf(high.y + largest); ++y)
    for (int x = SquareOf(low.x - largest); x <= SquareOf(high.x + largest); ++x)
      for (const CollisionCircle* circle : squares[y * kSquares + x])
        if ((circle->mask & mask) && accepts(*circle)) return true;
  return false;
}

static bool Overlaps(const CollisionCircle& circle, Vector2 at, float radius) {
  const float reach = radius + circle.radius;
  // Circles that just touch do not overlap: radii 2 and 1 at a distance of 3 compare 9 < 9.
  return (circle.at - at).SqrLength() < reach * reach;
}

bool CollisionRegister::Test(Vector2 at, float radius, int mask) {
  const Vector2 reach(radius, radius);
  return Find(at - reach, at + reach, mask,
              [&](const CollisionCircle& circle) { return Overlaps(circle, at, radius); });
}

int CollisionRegister::TestAll(Vector2 at, float radius, int mask) {
  found_.clear();
  const Vector2 reach(radius, radius);
  Find(at - reach, at + reach, mask, [&](const CollisionCircle& circle) {
    if (Overlaps(circle, at, radius)) found_.push_back(&circle);
    // Never accepts, so that Find goes on to the end and collects them all.
    return false;
  });
  return static_cast<int>(found_.size());
}

bool CollisionRegister::Meets(Vector2 from, Vector2 to, float radius, int mask, CollisionRef own) {
  const Vector2 way = to - from, reach(radius, radius);
  const Vector2 low(std::min(from.x, to.x), std::min(from.y, to.y)),
      high(std::max(from.x, to.x), std::max(from.y, to.y));
  return Find(low - reach, high + reach, mask, [&](const CollisionCircle& circle) {
    if (&circle == own) return false;
    // The point of the way nearest to the circle, as a share of it: from (0, 0) to (10, 0) with a
    // circle at (4, 3) it is 0.4, so 3 remains between them. The lower bound avoids dividing by
    // zero when nothing moves.
    const float along = Clamp01(Dot(circle.at - from, way) / std::max(way.SqrLength(), 1e-6f));
    return Overlaps(circle, from + way * along, radius);
  });
}

}  // namespace Wildmere
