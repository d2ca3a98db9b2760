/*
 * Adds the tool controller and its tools to the engine's types in one call; a new tool of this set
 * needs its place here.
 */
#include "engine/core/Type.h"
#include "modules/Wildmere/tools/CameraTool.h"
#include "modules/Wildmere/tools/FoodTool.h"
#include "modules/Wildmere/tools/RaiseTool.h"
#include "modules/Wildmere/tools/ToolController.h"
#include "modules/Wildmere/tools/TreeTools.h"
#include "modules/Wildmere/tools/ZoomTool.h"

using engine::Types;

namespace Wildmere {

TYPES {
  Types::Add<ToolController, RaiseTool, DigTool, TreeTool, RemoveTreeTool, FoodTool, CameraTool, ZoomTool>();
}

}  // namespace Wildmere
