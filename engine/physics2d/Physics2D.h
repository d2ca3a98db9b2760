#pragma once
// Questions to the flat world, and what holds for all of it; its settings are in PhysicsSettings2D. Answers
// are for the scene as it is at this very line. They fill the caller's buffer, nearest first where there is a
// distance, and say how many they put there.
#include <limits>
#include <optional>
#include <span>

#include "engine/physics2d/Collider2D.h"

namespace engine {

// All layers but the one that queries pass by.
inline constexpr uint32_t kDefaultQueryLayers = ~(1u << 2);

struct QueryFilter2D {
  uint32_t layers = kDefaultQueryLayers;
  std::optional<bool> triggers;                              // none: as the settings say
  float minDepth = -std::numeric_limits<float>::infinity();  // z of the colliders' objects
  float maxDepth = std::numeric_limits<float>::infinity();
};

struct RaycastHit2D {
  Ref<Collider2D> collider;
  Vector2 point, normal, centroid;  // centroid: of the circle that was cast, as it touched
  float distance = 0, fraction = 0;
  explicit operator bool() const { return static_cast<bool>(collider); }
};

class Physics2D {
 public:
  static RaycastHit2D Raycast(Vector2 origin, Vector2 direction, float distance,
                              const QueryFilter2D& filter = {});
  static int Raycast(Vector2 origin, Vector2 direction, float distance, std::span<RaycastHit2D> hits,
                     const QueryFilter2D& filter = {});
  static int CircleCast(Vector2 origin, float radius, Vector2 direction, float distance,
                        std::span<RaycastHit2D> hits, const QueryFilter2D& filter = {});
  // Where a ray through space, such as a finger's, meets colliders in their planes.
  static int RayIntersection(const Ray& ray, float distance, std::span<RaycastHit2D> hits,
                             const QueryFilter2D& filter = {});

  static int OverlapPoint(Vector2 point, std::span<Ref<Collider2D>> found, const QueryFilter2D& filter = {});
  static int OverlapCircle(Vector2 center, float radius, std::span<Ref<Collider2D>> found,
                           const QueryFilter2D& filter = {});
  static int OverlapBox(Vector2 center, Vector2 size, float degrees, std::span<Ref<Collider2D>> found,
                        const QueryFilter2D& filter = {});

  static void IgnoreCollision(Collider2D& a, Collider2D& b, bool ignore = true);

  // One step by hand, for SimulationMode::kByHand. Harmless for 0 seconds.
  static void Simulate(float seconds);
};

}  // namespace engine
