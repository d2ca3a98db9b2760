/*
 * Registers the 3D physics material, body, colliders and joints with the engine's type system in
 * one call.
 */
#include "engine/core/Type.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/physics3d/Joints3D.h"

namespace engine {

TYPES {
  Types::Add<PhysicsMaterial3D, Rigidbody3D, BoxCollider3D, SphereCollider3D, CapsuleCollider3D,
             MeshCollider3D, FixedJoint3D, HingeJoint3D, ConfigurableJoint3D, SpringJoint3D>();
}

}  // namespace engine
