#include "engine/core/Type.h"
#include "framework/base/curves/CurvedPathData.h"
#include "framework/base/curves/Path.h"
#include "framework/base/curves/PathBody.h"
#include "framework/base/curves/SplinePathFlattener.h"

using engine::Types;

namespace MirelPaths {

TYPES { Types::Add<PathData, CurvedPathData, Path, PathBody, PathBodyTangent, SplinePathFlattener>(); }

}  // namespace MirelPaths
