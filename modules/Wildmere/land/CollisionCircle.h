#pragma once
// What occupies the ground: circles on the map, found again by kind and place. A map position is the x and z
// of the world.
#include <vector>

#include "engine/core/Math.h"

namespace Wildmere {

inline engine::Vector2 OnMap(const engine::Vector3& world) { return {world.x, world.z}; }
inline engine::Vector3 InWorld(engine::Vector2 map, float y = 0) { return {map.x, y, map.y}; }
inline float MapDistance(const engine::Vector3& a, const engine::Vector3& b) {
  return Distance(OnMap(a), OnMap(b));
}

// Kinds of circles, as bits: a question may ask for several.
struct CollisionMask {
  static constexpr int Tree = 1, TreeStem = 2, Animal = 4, SubFoilage = 8, SolidSubFoilage = 16, Food = 32;
};

// Whoever owns circles.
class CollisionRefObject {
 public:
  virtual ~CollisionRefObject() = default;
};

// Is on the map for as long as it lives.
class CollisionCircle {
 public:
  using Vector2 = engine::Vector2;
  CollisionCircle(CollisionRefObject& owner, int mask, Vector2 at, float radius);
  ~CollisionCircle();
  CollisionCircle(const CollisionCircle&) = delete;
  CollisionCircle& operator=(const CollisionCircle&) = delete;

  void Move(Vector2 at);
  CollisionRefObject& Owner() const { return owner_; }
  int Mask() const { return mask_; }
  Vector2 At() const { return at_; }
  float Radius() const { return radius_; }

  // Those of these kinds that overlap a circle.
  static std::vector<CollisionCircle*> All(Vector2 at, float radius, int mask);
  static bool Any(Vector2 at, float radius, int mask);
  // Whether a circle on its way meets one, apart from its own.
  static bool Meets(Vector2 from, Vector2 to, float radius, int mask, const CollisionCircle* own);
  template <class T>
  static std::vector<T*> Owners(Vector2 at, float radius, int mask) {
    std::vector<T*> owners;
    for (CollisionCircle* circle : All(at, radius, mask))
      if (T* owner = dynamic_cast<T*>(&circle->Owner())) owners.push_back(owner);
    return owners;
  }

 private:
  template <class F>
  static bool Find(Vector2 low, Vector2 high, int mask, const F& accepts);
  CollisionRefObject& owner_;
  const int mask_;
  Vector2 at_;
  const float radius_;
};

}  // namespace Wildmere
