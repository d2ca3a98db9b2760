#include "engine/core/Type.h"
#include "toolkit/splines/PopulateOverPath.h"
#include "toolkit/splines/RudizazevaSpline.h"
#include "toolkit/splines/SplineExtension.h"
#include "toolkit/splines/SplineExtensionDirectionVector.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<RudizazevaSpline>("Toolkit.RudizazevaSpline");
  Types::Add<SplineExtensionValueCurve>("Toolkit.SplineExtensionValueCurve");
  Types::Add<SplineExtensionTriggerArea>("Toolkit.SplineExtensionTriggerArea");
  Types::Add<SplineExtensionEventArea>("Toolkit.SplineExtensionEventArea");
  Types::Add<SplineExtensionDirectionVector>("Toolkit.SplineExtensionDirectionVector");
  Types::Add<PopulateOverPath>("Toolkit.PopulateOverPath");
}

}  // namespace Toolkit
