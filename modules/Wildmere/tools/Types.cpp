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
  Types::Add<ToolController>("Wildmere.ToolController");
  Types::Add<RaiseTool>("Wildmere.RaiseTool");
  Types::Add<DigTool>("Wildmere.DigTool");
  Types::Add<TreeTool>("Wildmere.TreeTool");
  Types::Add<RemoveTreeTool>("Wildmere.RemoveTreeTool");
  Types::Add<FoodTool>("Wildmere.FoodTool");
  Types::Add<CameraTool>("Wildmere.CameraTool");
  Types::Add<ZoomTool>("Wildmere.ZoomTool");
}

}  // namespace Wildmere
