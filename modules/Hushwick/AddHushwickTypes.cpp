/*
 * Registers this module's types with the engine by name and hands the room, path and asset code
 * the functions it calls on doors, ghosts and victims. AddTypes is the way in: it adds the
 * animation types, then the system, ghost, house and victim types, and connects the functions
 * last. Those are kept in static members, so they hold for the whole program rather than for one
 * scene.
 */
#include "modules/Hushwick/AddHushwickTypes.h"

#include "modules/Hushwick/animation/AddAnimationTypes.h"
#include "modules/Hushwick/ghost/AnimationLists.h"
#include "modules/Hushwick/ghost/GaspoButtonContainer.h"
#include "modules/Hushwick/ghost/GhostContainer.h"
#include "modules/Hushwick/ghost/GhostIntroAnimatorContainer.h"
#include "modules/Hushwick/ghost/HotSpotContainer.h"
#include "modules/Hushwick/ghost/ZoomOnGaspoCamera.h"
#include "modules/Hushwick/house/BedContainer.h"
#include "modules/Hushwick/house/BowlContainer.h"
#include "modules/Hushwick/house/ButtonContainer.h"
#include "modules/Hushwick/house/ClimbingVictimContainer.h"
#include "modules/Hushwick/house/ClockBehaviour.h"
#include "modules/Hushwick/house/DepthObjectContainer.h"
#include "modules/Hushwick/house/DoorContainer.h"
#include "modules/Hushwick/house/LightningContainer.h"
#include "modules/Hushwick/house/LureContainer.h"
#include "modules/Hushwick/house/RunOutOfDoorAnimatorContainer.h"
#include "modules/Hushwick/house/SnakeContainer.h"
#include "modules/Hushwick/house/SpiderContainer.h"
#include "modules/Hushwick/house/Tutorial.h"
#include "modules/Hushwick/people/VictimContainer.h"
#include "modules/Hushwick/people/VictimIntroAnimatorContainer.h"
#include "modules/Hushwick/people/VictimLightAnimatorContainer.h"
#include "modules/Hushwick/people/VictimMetaData.h"
#include "modules/Hushwick/system/Cameras.h"
#include "modules/Hushwick/system/EdgePosition.h"
#include "modules/Hushwick/system/Entry.h"
#include "modules/Hushwick/system/FadeQuadContainer.h"
#include "modules/Hushwick/system/ModuleAssets.h"
#include "modules/Hushwick/system/Music.h"
#include "modules/Hushwick/system/Spawner.h"

using engine::Types;

namespace Hushwick {

// The names are spelled out rather than taken from the classes, so renaming a class leaves its
// string as it was. Whatever looks a type up by name depends on that exact spelling, prefix
// included.
static void AddSystem() {
  Types::Add<ContentInfo>("Hushwick.ContentInfo");
  Types::Add<MainSceneController>("Hushwick.MainSceneController");
  Types::Add<DelayedActivator>("Hushwick.DelayedActivator");
  Types::Add<MainSceneStarter>("Hushwick.MainSceneStarter");
  Types::Add<GaspoUIManager>("Hushwick.GaspoUIManager");
  Types::Add<PauseHandler>("Hushwick.PauseHandler");
  Types::Add<VirtualTouch>("Hushwick.VirtualTouch");
  Types::Add<TouchInputParser>("Hushwick.TouchInputParser");
  Types::Add<CBArea>("Hushwick.CBArea");
  Types::Add<CRoom>("Hushwick.CRoom");
  Types::Add<RoomsHandler>("Hushwick.RoomsHandler");
  Types::Add<PathPoint>("Hushwick.PathPoint");
  Types::Add<Spawner>("Hushwick.Spawner");
  Types::Add<FadeQuadContainer>("Hushwick.FadeQuadContainer");
  Types::Add<RegularMusicContainer>("Hushwick.RegularMusicContainer");
  Types::Add<MenuMusicContainer>("Hushwick.MenuMusicContainer");
  Types::Add<AtticCameraContainer>("Hushwick.AtticCameraContainer");
  Types::Add<CameraContainer>("Hushwick.CameraContainer");
  Types::Add<RoomCameraContainer>("Hushwick.RoomCameraContainer");
  Types::Add<TempCameraContainer>("Hushwick.TempCameraContainer");
  Types::Add<LightCamera>("Hushwick.LightCamera");
  Types::Add<CStretchPosition>("Hushwick.CStretchPosition");
  Types::Add<EdgePosition>("Hushwick.EdgePosition");
}

// FoodContainer and HeartBeatContainer have no header of their own name among the includes; they
// come in with the others.
static void AddGhost() {
  Types::Add<GhostAnimations>("Hushwick.GhostAnimations");
  Types::Add<AnimationListObject>("Hushwick.AnimationListObject");
  Types::Add<AnimationReferenceObject>("Hushwick.AnimationReferenceObject");
  Types::Add<GhostContainer>("Hushwick.GhostContainer");
  Types::Add<ZoomOnGaspoCamera>("Hushwick.ZoomOnGaspoCamera");
  Types::Add<HotSpotContainer>("Hushwick.HotSpotContainer");
  Types::Add<FoodContainer>("Hushwick.FoodContainer");
  Types::Add<GaspoButtonContainer>("Hushwick.GaspoButtonContainer");
  Types::Add<GhostIntroAnimatorContainer>("Hushwick.GhostIntroAnimatorContainer");
  Types::Add<HeartBeatContainer>("Hushwick.HeartBeatContainer");
}

// The buttons, the hatch and the lamp are registered one by one as well, since a shared header
// doesn't make its types share a name.
static void AddHouse() {
  Types::Add<DoorContainer>("Hushwick.DoorContainer");
  Types::Add<DepthObjectContainer>("Hushwick.DepthObjectContainer");
  Types::Add<RunOutOfDoorAnimatorContainer>("Hushwick.RunOutOfDoorAnimatorContainer");
  Types::Add<LureContainer>("Hushwick.LureContainer");
  Types::Add<BedContainer>("Hushwick.BedContainer");
  Types::Add<SnakeContainer>("Hushwick.SnakeContainer");
  Types::Add<SpiderContainer>("Hushwick.SpiderContainer");
  Types::Add<BowlContainer>("Hushwick.BowlContainer");
  Types::Add<ClockBehaviour>("Hushwick.ClockBehaviour");
  Types::Add<LightningContainer>("Hushwick.LightningContainer");
  Types::Add<ClimbingVictimContainer>("Hushwick.ClimbingVictimContainer");
  Types::Add<CUpdatePolyColliderFromAnimation>("Hushwick.CUpdatePolyColliderFromAnimation");
  Types::Add<StartButtonContainer>("Hushwick.StartButtonContainer");
  Types::Add<ResetButtonContainer>("Hushwick.ResetButtonContainer");
  Types::Add<RestartHolderContainer>("Hushwick.RestartHolderContainer");
  Types::Add<RoofHatchContainer>("Hushwick.RoofHatchContainer");
  Types::Add<TutorialLampContainer>("Hushwick.TutorialLampContainer");
  Types::Add<InstructionAnimatorContainer>("Hushwick.InstructionAnimatorContainer");
}

// What the rooms ask of things that know more than they do.
static void Connect() {
  // Fits as it is, so its address is stored without a wrapper. The lambdas below capture nothing
  // and look up what they need when called, so they hold on to no object of a scene.
  RoomsHandler::SwitchSomethingOn = &InteractiveObjectContainer::SwitchSomethingOn;
  // A door without a DoorContainer gives an empty string, the same as one whose level is empty, so
  // a caller can't tell the two apart.
  PathFinder::LevelOfDoor = [](const engine::SceneObject& door) {
    engine::Ref<DoorContainer> container = door.Get<DoorContainer>();
    return container ? container->LevelToLoad() : std::string();
  };
  // This only notes the name of the place in the ghost's container; nothing is moved here. An
  // object without a GhostContainer is left alone.
  SwitchRoom::SendGhost = [](engine::SceneObject& ghost, const std::string& place) {
    if (engine::Ref<GhostContainer> container = ghost.Get<GhostContainer>()) container->moveToTransformName = place;
  };
  // Clears away the victims but spares those already running out of the room, so that their exit
  // isn't cut short. The whole object that owns the container is destroyed, not just the
  // container.
  SwitchRoom::ClearVictims = [] {
    for (const engine::Ref<VictimContainer>& victim : engine::World::FindAll<VictimContainer>())
      if (!victim->IsRunningOutFromRoom()) engine::Destroy(&victim->Owner());
  };
  // Asked for at each call, since the data may not exist yet when the functions are connected.
  // Without it the list is empty, so callers must cope with no names. The caller gets a copy, and
  // changing it leaves the data as it was.
  ModuleAssets::VictimNamesOf = [] {
    engine::Ref<VictimMetaData> data = VictimMetaData::Get();
    return data ? data->victimNames : std::vector<std::string>();
  };
}

// Has to run before anything relies on these names or calls the connected functions.
void AddTypes() {
  AddAnimationTypes();
  AddSystem();
  AddGhost();
  AddHouse();
  Types::Add<VictimMetaData>("Hushwick.VictimMetaData");
  Types::Add<VictimContainer>("Hushwick.VictimContainer");
  Types::Add<VictimLightAnimatorContainer>("Hushwick.VictimLightAnimatorContainer");
  Types::Add<VictimIntroAnimatorContainer>("Hushwick.VictimIntroAnimatorContainer");
  // Only stores functions and runs none of them, so no scene, ghost or victim has to exist at this
  // point.
  Connect();
}

}  // namespace Hushwick
