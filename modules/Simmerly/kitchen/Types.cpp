#include "engine/core/Type.h"
#include "modules/Simmerly/kitchen/DeveloperAids.h"
#include "modules/Simmerly/kitchen/DeviceTweaks.h"
#include "modules/Simmerly/kitchen/FridgeController.h"
#include "modules/Simmerly/kitchen/GUIController.h"
#include "modules/Simmerly/kitchen/GameController.h"
#include "modules/Simmerly/kitchen/ParticleHub.h"
#include "modules/Simmerly/kitchen/ShelfController.h"
#include "modules/Simmerly/kitchen/TimeTrailRenderer.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"

using engine::Types;

namespace Simmerly {

TYPES {
  Types::Add<GameController, QualitySet, LimitParticles, Version, TestGui, ForceToMouse, ToolLoader,
             ToolRootController, GroundMarker, LeftWallMarker, RightWallMarker, TimeTrailRenderer,
             SelectedFoodSpawner, ToolFoodSpawner, GUIController, BackButton, TrayButton, Clock, ParticleHub,
             FridgeController, FridgeFoodSpawner, FridgeFood, ShelfController, ToolButton>();
}

}  // namespace Simmerly
