/*
 * Makes the 2D physics components and their material known to the engine's type registry, in one
 * call.
 */
#include "engine/physics2d/AddPhysics2DTypes.h"

#include "engine/core/Type.h"
#include "engine/physics2d/AreaEffector2D.h"
#include "engine/physics2d/Colliders2D.h"
#include "engine/physics2d/Joints2D.h"

namespace engine {

void AddPhysics2DTypes() {
  // Each name is plain text that equals the class name. Renaming a class does not change it, so
  // both have to be kept in step by hand, and a new class needs a line of its own.
  Types::Add<PhysicsMaterial2D>("PhysicsMaterial2D");
  Types::Add<Rigidbody2D>("Rigidbody2D");
  Types::Add<BoxCollider2D>("BoxCollider2D");
  Types::Add<CircleCollider2D>("CircleCollider2D");
  Types::Add<CapsuleCollider2D>("CapsuleCollider2D");
  Types::Add<PolygonCollider2D>("PolygonCollider2D");
  Types::Add<EdgeCollider2D>("EdgeCollider2D");
  Types::Add<CompositeCollider2D>("CompositeCollider2D");
  Types::Add<SpringJoint2D>("SpringJoint2D");
  Types::Add<FixedJoint2D>("FixedJoint2D");
  Types::Add<HingeJoint2D>("HingeJoint2D");
  Types::Add<SliderJoint2D>("SliderJoint2D");
  Types::Add<WheelJoint2D>("WheelJoint2D");
  Types::Add<RelativeJoint2D>("RelativeJoint2D");
  Types::Add<FrictionJoint2D>("FrictionJoint2D");
  Types::Add<TargetJoint2D>("TargetJoint2D");
  Types::Add<AreaEffector2D>("AreaEffector2D");
}

}  // namespace engine
