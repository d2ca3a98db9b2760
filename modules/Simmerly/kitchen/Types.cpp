/*
 * Adds the component types for tools, food spawners, fridge, shelf and the ground and wall markers
 * to the engine's types, in one TYPES block.
 */
#include "engine/core/Type.h"
#include "modules/Simmerly/kitchen/FridgeController.h"
#include "modules/Simmerly/kitchen/ShelfController.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"

using engine::Types;

namespace Simmerly {

TYPES {
  Types::Add<ToolLoader, ToolRootController, GroundMarker, LeftWallMarker, RightWallMarker,
             SelectedFoodSpawner, ToolFoodSpawner, FridgeController, FridgeFoodSpawner, FridgeFood,
             ShelfController, ToolButton>();
}

}  // namespace Simmerly
