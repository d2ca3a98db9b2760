/*
 * Registers the path assets and the path component with the engine.
 */
#include "engine/core/Type.h"
#include "framework/base/curves/CurvedPathData.h"
#include "framework/base/curves/Path.h"

using engine::Types;

namespace MirelPaths {

TYPES { Types::Add<PathData, CurvedPathData, Path>(); }

}  // namespace MirelPaths
