#include "engine/core/Type.h"
#include "modules/Simmerly/kitchen/Backdrop.h"
#include "modules/Simmerly/kitchen/DeveloperAids.h"
#include "modules/Simmerly/kitchen/DeviceTweaks.h"
#include "modules/Simmerly/kitchen/FridgeController.h"
#include "modules/Simmerly/kitchen/GUIController.h"
#include "modules/Simmerly/kitchen/GameCamera.h"
#include "modules/Simmerly/kitchen/GameController.h"
#include "modules/Simmerly/kitchen/ParticleHub.h"
#include "modules/Simmerly/kitchen/ShelfController.h"
#include "modules/Simmerly/kitchen/TimeTrailRenderer.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"

using engine::Types;

namespace Simmerly {

TYPES {
  Types::Add<GameCamera>("Simmerly.GameCamera");
  Types::Add<GameController>("Simmerly.GameController");
  Types::Add<QualitySet>("Simmerly.QualitySet");
  Types::Add<LimitParticles>("Simmerly.LimitParticles");
  Types::Add<Version>("Simmerly.Version");
  Types::Add<TestGui>("Simmerly.TestGui");
  Types::Add<ForceToMouse>("Simmerly.ForceToMouse");
  Types::Add<Backdrop>("Simmerly.Backdrop");
  Types::Add<BackdropTwin>("Simmerly.BackdropTwin");
  Types::Add<ToolLoader>("Simmerly.ToolLoader");
  Types::Add<ToolRootController>("Simmerly.ToolRootController");
  Types::Add<GroundMarker>("Simmerly.GroundMarker");
  Types::Add<LeftWallMarker>("Simmerly.LeftWallMarker");
  Types::Add<RightWallMarker>("Simmerly.RightWallMarker");
  Types::Add<TimeTrailRenderer>("Simmerly.TimeTrailRenderer");
  Types::Add<SelectedFoodSpawner>("Simmerly.SelectedFoodSpawner");
  Types::Add<ToolFoodSpawner>("Simmerly.ToolFoodSpawner");
  Types::Add<GUIController>("Simmerly.GUIController");
  Types::Add<BackButton>("Simmerly.BackButton");
  Types::Add<TrayButton>("Simmerly.TrayButton");
  Types::Add<Clock>("Simmerly.Clock");
  Types::Add<ParticleHub>("Simmerly.ParticleHub");
  Types::Add<FridgeController>("Simmerly.FridgeController");
  Types::Add<FridgeFoodSpawner>("Simmerly.FridgeFoodSpawner");
  Types::Add<FridgeFood>("Simmerly.FridgeFood");
  Types::Add<ShelfController>("Simmerly.ShelfController");
  Types::Add<ToolButton>("Simmerly.ToolButton");
}

}  // namespace Simmerly
