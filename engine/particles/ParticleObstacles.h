#pragma once
// What particles bump into and enter. The physics worlds answer; without them there is nothing in the way.
#include <cstdint>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {

class ParticleSystem;

struct ParticleHit {
  ParticleSystem* system = nullptr;
  Vector3 point, normal;    // in the world
  Vector3 velocity;         // before it bounced
  Ref<Component> collider;  // none for a plane
};

struct ParticleObstacles {
  // The first thing on the way of a ball between two places; fills point, normal and collider.
  bool (*sweep)(const Vector3& from, const Vector3& to, float radius, uint32_t layers,
                ParticleHit& hit) = nullptr;
  // Whether a ball touches a collider. False for components that are no colliders of this world.
  bool (*touches)(const Component& collider, const Vector3& center, float radius) = nullptr;

  static ParticleObstacles& World2D() {
    static ParticleObstacles world;
    return world;
  }
  static ParticleObstacles& World3D() {
    static ParticleObstacles world;
    return world;
  }
};

}  // namespace engine
