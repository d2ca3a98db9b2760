/*
 * Registers the module's top-level types and fills in the hooks through which the rooms reach
 * doors, ghosts, victims and module assets. The hooks are static function slots, so the code that
 * calls them needn't include the classes that answer. Both happen in the one TYPES block.
 */
#include "engine/core/Type.h"
#include "modules/Hushwick/Toy.h"
#include "modules/Hushwick/game/ModuleAssets.h"
#include "modules/Hushwick/ghost/GhostContainer.h"
#include "modules/Hushwick/house/DoorContainer.h"
#include "modules/Hushwick/people/VictimContainer.h"
#include "modules/Hushwick/people/VictimMetaData.h"

namespace Hushwick {

// What the rooms ask of things that know more than they do.
static void Connect() {
  RoomsHandler::SwitchSomethingOn = &InteractiveObjectContainer::SwitchSomethingOn;
  // A door object without a DoorContainer gives an empty level name.
  PathFinder::LevelOfDoor = [](const engine::SceneObject& door) {
    engine::Ref<DoorContainer> container = door.Get<DoorContainer>();
    return container ? container->LevelToLoad() : std::string();
  };
  // Only stores the destination on the ghost; an object without a GhostContainer is left alone.
  SwitchRoom::SendGhost = [](engine::SceneObject& ghost, const std::string& place) {
    if (engine::Ref<GhostContainer> container = ghost.Get<GhostContainer>())
      container->moveToTransformName = place;
  };
  SwitchRoom::ClearVictims = [] {
    // Victims already running out of the room are spared, so they can finish leaving.
    for (const engine::Ref<VictimContainer>& victim : engine::World::FindAll<VictimContainer>())
      if (!victim->IsRunningOutFromRoom()) engine::Destroy(&victim->Owner());
  };
  ModuleAssets::VictimNamesOf = [] {
    engine::Ref<VictimMetaData> data = VictimMetaData::Get();
    // Hands out a copy of the names, or an empty list when there is no metadata.
    return data ? data->victimNames : std::vector<std::string>();
  };
}

TYPES {
  engine::Types::Add<ContentInfo, MainSceneController, MainSceneStarter, GaspoUIManager, PauseHandler,
                     Intro>();
  Connect();
}

}  // namespace Hushwick
