#pragma once
// What occupies the ground: circles on the map, found again by kind and place.
#include <span>
#include <vector>

#include "modules/Wildmere/land/MapPlaces.h"

namespace Wildmere {

// Kinds of circles, as bits: a question may ask for several.
struct CollisionMask {
  static constexpr int Tree = 1, TreeStem = 2, Animal = 4, SubFoilage = 8, SolidSubFoilage = 16, Food = 32,
                       Nest = 64;
};

// A circle that was placed; it stays the same until it is removed. Null: none.
using CollisionRef = const struct CollisionCircle*;

class CollisionRegister {
 public:
  using Vector2 = engine::Vector2;
  static CollisionRef Place(Vector2 at, float radius, int mask);
  static void Move(CollisionRef ref, Vector2 at, float radius);
  static void Remove(CollisionRef ref);

  // Whether one of these kinds overlaps a circle; how many do, to be read afterwards.
  static bool Test(Vector2 at, float radius, int mask);
  static int TestAll(Vector2 at, float radius, int mask);
  static std::span<const CollisionRef> Found() { return found_; }
  // Whether a circle on its way meets one, apart from its own.
  static bool Meets(Vector2 from, Vector2 to, float radius, int mask, CollisionRef own);

 private:
  static inline std::vector<CollisionRef> found_;
};

}  // namespace Wildmere
