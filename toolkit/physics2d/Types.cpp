#include "engine/core/Type.h"
#include "toolkit/physics2d/B2DBody.h"
#include "toolkit/physics2d/B2DDebugDraw.h"
#include "toolkit/physics2d/B2DJoint.h"
#include "toolkit/physics2d/B2DShape.h"
#include "toolkit/physics2d/B2DWorld.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<B2DWorld>("Toolkit.B2DWorld");
  Types::Add<SimmerlyB2DWorld>("Toolkit.SimmerlyB2DWorld");
  Types::Add<B2DBody>("Toolkit.B2DBody");
  Types::Add<SimmerlyB2DBody>("Toolkit.SimmerlyB2DBody");
  Types::Add<B2DBoxShape>("Toolkit.B2DBoxShape");
  Types::Add<B2DCircleShape>("Toolkit.B2DCircleShape");
  Types::Add<B2DEdgeShape>("Toolkit.B2DEdgeShape");
  Types::Add<B2DPolygonShape>("Toolkit.B2DPolygonShape");
  Types::Add<B2DMeshShape>("Toolkit.B2DMeshShape");
  Types::Add<B2DAABBShape>("Toolkit.B2DAABBShape");
  Types::Add<B2DEdgeBoxShape>("Toolkit.B2DEdgeBoxShape");
  Types::Add<B2DDistanceJoint>("Toolkit.B2DDistanceJoint");
  Types::Add<B2DFrictionJoint>("Toolkit.B2DFrictionJoint");
  Types::Add<B2DGearJoint>("Toolkit.B2DGearJoint");
  Types::Add<B2DMouseJoint>("Toolkit.B2DMouseJoint");
  Types::Add<B2DPrismaticJoint>("Toolkit.B2DPrismaticJoint");
  Types::Add<B2DPulleyJoint>("Toolkit.B2DPulleyJoint");
  Types::Add<B2DRevoluteJoint>("Toolkit.B2DRevoluteJoint");
  Types::Add<B2DRopeJoint>("Toolkit.B2DRopeJoint");
  Types::Add<B2DWeldJoint>("Toolkit.B2DWeldJoint");
  Types::Add<B2DWheelJoint>("Toolkit.B2DWheelJoint");
  Types::Add<B2DIK>("Toolkit.B2DIK");
  Types::Add<B2DDebugDraw>("Toolkit.B2DDebugDraw");
}

}  // namespace Toolkit
