/*
 * Adds the spline and four of its extensions to the engine's types; their common base
 * SplineExtension isn't in the list.
 */
#include "engine/core/Type.h"
#include "toolkit/splines/RudizazevaSpline.h"
#include "toolkit/splines/SplineExtension.h"
#include "toolkit/splines/SplineExtensionDirectionVector.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<RudizazevaSpline, SplineExtensionValueCurve, SplineExtensionTriggerArea,
             SplineExtensionEventArea, SplineExtensionDirectionVector>();
}

}  // namespace Toolkit
