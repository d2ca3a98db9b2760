/*
 * Registers the path data and path components with the engine's type registry. Each is entered
 * under its namespace and class name, joined by a dot.
 */
#include "engine/core/Type.h"
#include "framework/mirelpaths/CurvedPathData.h"
#include "framework/mirelpaths/Path.h"
#include "framework/mirelpaths/PathBody.h"
#include "framework/mirelpaths/SplinePathFlattener.h"

using engine::Types;

TYPES {
  Types::Add<MirelPaths::PathData>("MirelPaths.PathData");
  Types::Add<MirelPaths::CurvedPathData>("MirelPaths.CurvedPathData");
  Types::Add<MirelPaths::Path>("MirelPaths.Path");
  Types::Add<MirelPaths::PathBody>("MirelPaths.PathBody");
  Types::Add<MirelPaths::PathBodyTangent>("MirelPaths.PathBodyTangent");
  Types::Add<MirelPaths::SplinePathFlattener>("MirelPaths.SplinePathFlattener");
}
