/*
 * Registers the joint components and B2DIK with the engine; the abstract B2DJoint, which can't be
 * made, is left out.
 */
#include "engine/core/Type.h"
#include "toolkit/physics2d/spare/B2DJoint.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<B2DDistanceJoint, B2DFrictionJoint, B2DGearJoint, B2DMouseJoint, B2DPrismaticJoint,
             B2DPulleyJoint, B2DRevoluteJoint, B2DRopeJoint, B2DWeldJoint, B2DWheelJoint, B2DIK>();
}

}  // namespace Toolkit
