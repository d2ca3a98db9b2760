/*
 * Puts the 2D physics classes into the type registry with a single call inside a TYPES block; a
 * further class joins by being added to that list.
 */
#include "engine/core/Type.h"
#include "engine/physics2d/AreaEffector2D.h"
#include "engine/physics2d/Colliders2D.h"
#include "engine/physics2d/Joints2D.h"

namespace engine {

TYPES {
  Types::Add<PhysicsMaterial2D, Rigidbody2D, BoxCollider2D, CircleCollider2D, CapsuleCollider2D,
             PolygonCollider2D, EdgeCollider2D, CompositeCollider2D, SpringJoint2D, FixedJoint2D,
             HingeJoint2D, SliderJoint2D, WheelJoint2D, RelativeJoint2D, FrictionJoint2D, TargetJoint2D,
             AreaEffector2D>();
}

}  // namespace engine
