#include "engine/core/Type.h"
#include "modules/Wildmere/tools/ToolController.h"
#include "modules/Wildmere/tools/Tools.h"
#include "modules/Wildmere/tools/ZoomViewTools.h"

using engine::Types;

namespace Wildmere {

TYPES {
  Types::Add<ToolController>("Wildmere.ToolController");
  Types::Add<RaiseTool>("Wildmere.RaiseTool");
  Types::Add<TreeTool>("Wildmere.TreeTool");
  Types::Add<RemoveTreeTool>("Wildmere.RemoveTreeTool");
  Types::Add<ZoomTool>("Wildmere.ZoomTool");
  Types::Add<FoodTool>("Wildmere.FoodTool");
  Types::Add<CameraTool>("Wildmere.CameraTool");
}

}  // namespace Wildmere
