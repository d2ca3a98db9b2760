#pragma once
// Questions to the 3D world, and what holds for all of it; its settings are in PhysicsSettings3D. Answers are
// for the scene as it is at this very line. They fill the caller's buffer, nearest first where there is a
// distance, and say how many they put there.
#include <limits>
#include <optional>
#include <span>

#include "engine/physics2d/Physics2D.h"
#include "engine/physics3d/Collider3D.h"

namespace engine {

struct QueryFilter3D {
  uint32_t layers = kDefaultQueryLayers;
  std::optional<bool> triggers;  // none: as the settings say
};

struct RaycastHit3D {
  Ref<Collider3D> collider;
  Vector3 point, normal;
  float distance = 0;
  // Of mesh colliders, for rays.
  int triangle = -1;  // counted over all submeshes
  Vector3 shares;     // of the triangle's three corners
  Vector2 uv, uv2;
  explicit operator bool() const { return static_cast<bool>(collider); }
  Ref<Rigidbody3D> Body() const;
};

class Physics3D {
 public:
  static constexpr float kFar = std::numeric_limits<float>::infinity();

  // Colliders in which they start are passed by.
  static RaycastHit3D Raycast(const Ray& ray, float distance = kFar, const QueryFilter3D& filter = {});
  static RaycastHit3D SphereCast(const Ray& ray, float radius, float distance = kFar,
                                 const QueryFilter3D& filter = {});
  // Everything on the way. A sphere also finds what it touches at the start, at distance 0.
  static int Raycast(const Ray& ray, float distance, std::span<RaycastHit3D> hits,
                     const QueryFilter3D& filter = {});
  static int SphereCast(const Ray& ray, float radius, float distance, std::span<RaycastHit3D> hits,
                        const QueryFilter3D& filter = {});
  static int OverlapSphere(const Vector3& center, float radius, std::span<Ref<Collider3D>> found,
                           const QueryFilter3D& filter = {});

  static void IgnoreCollision(Collider3D& a, Collider3D& b, bool ignore = true);

  // One step by hand, for SimulationMode::kByHand. Harmless for 0 seconds.
  static void Simulate(float seconds);

 private:
  template <class F>
  static void Cast(const Ray& ray, float radius, float distance, bool fromInside, const QueryFilter3D& filter,
                   const F& take);
  static int CastAll(const Ray& ray, float radius, float distance, bool fromInside,
                     std::span<RaycastHit3D> hits, const QueryFilter3D& filter);
};

}  // namespace engine
