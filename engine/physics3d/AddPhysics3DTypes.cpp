/*
 * Enters the 3D material, body, colliders and joints in the type registry, each under a name
 * spelled out by hand, once AddPhysics3DTypes is called. Collider3D has no entry, as it is
 * abstract and can't be created.
 */
#include "engine/physics3d/AddPhysics3DTypes.h"

#include "engine/core/Type.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/physics3d/Joints3D.h"

namespace engine {

void AddPhysics3DTypes() {
  Types::Add<PhysicsMaterial3D>("PhysicsMaterial3D");
  Types::Add<Rigidbody3D>("Rigidbody3D");
  Types::Add<BoxCollider3D>("BoxCollider3D");
  Types::Add<SphereCollider3D>("SphereCollider3D");
  Types::Add<CapsuleCollider3D>("CapsuleCollider3D");
  Types::Add<MeshCollider3D>("MeshCollider3D");
  Types::Add<FixedJoint3D>("FixedJoint3D");
  Types::Add<HingeJoint3D>("HingeJoint3D");
  Types::Add<ConfigurableJoint3D>("ConfigurableJoint3D");
  Types::Add<SpringJoint3D>("SpringJoint3D");
}

}  // namespace engine
