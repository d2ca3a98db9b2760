#pragma once
// What particles bump into and enter: the colliders of both physics worlds.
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

// The first solid thing in the way of a ball; fills point, normal and collider. A collider in which its
// middle lies lets it out.
bool FindObstacle2D(const Vector3& from, const Vector3& to, float radius, uint32_t layers, ParticleHit& hit);
bool FindObstacle3D(const Vector3& from, const Vector3& to, float radius, uint32_t layers, ParticleHit& hit);

// Whether a ball touches a collider of either world.
bool Touches(const Component& collider, const Vector3& center, float radius);

}  // namespace engine
