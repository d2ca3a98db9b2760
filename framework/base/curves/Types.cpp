#include "engine/core/Type.h"
#include "framework/base/curves/CurvedPathData.h"
#include "framework/base/curves/Path.h"
#include "framework/base/curves/PathBody.h"
#include "framework/base/curves/SplinePathFlattener.h"

using engine::Types;

TYPES {
  Types::Add<MirelPaths::PathData>("MirelPaths.PathData");
  Types::Add<MirelPaths::CurvedPathData>("MirelPaths.CurvedPathData");
  Types::Add<MirelPaths::Path>("MirelPaths.Path");
  Types::Add<MirelPaths::PathBody>("MirelPaths.PathBody");
  Types::Add<MirelPaths::PathBodyTangent>("MirelPaths.PathBodyTangent");
  Types::Add<MirelPaths::SplinePathFlattener>("MirelPaths.SplinePathFlattener");
}
