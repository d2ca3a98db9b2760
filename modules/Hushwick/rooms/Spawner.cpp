/*
 * Brings somebody or something into a room at the spawner's own position. After a room switch it
 * spawns at once, unless the session is ending; a victim leaving the screen starts a wait for the
 * ghost that ends in the Listen event. DoAutoSpawn spawns with the automatic flag, which makes the
 * newcomer walk in. VictimMetaData::currentVictim is shared: while it holds a name, Spawn makes no
 * further victim and turns to the templates.
 */
#include "modules/Hushwick/rooms/Spawner.h"

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/debug/DeveloperAids.h"
#include "modules/Hushwick/game/ModuleAssets.h"
#include "modules/Hushwick/ghost/GhostContainer.h"
#include "modules/Hushwick/people/VictimContainer.h"
#include "modules/Hushwick/people/VictimMetaData.h"
#include "modules/Hushwick/rooms/FadeQuadContainer.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"

using namespace engine;

namespace Hushwick {

void Spawner::Fields(FieldVisitor& f) {
  f("templates", templates), f("spawnVictims", spawnVictims),
      f("spawnsBeforeSelfDestruct", spawnsBeforeSelfDestruct);
  f("successRate", successRate), f("handleFadeToClear", handleFadeToClear),
      f("spawnThisVictim", spawnThisVictim);
}

void Spawner::OnEnable() {
  Listen(Events::SwitchedRoom, this, &Spawner::SpawnRegular);
  Listen(Events::VictimLeftScreen, this, &Spawner::SpawnAfterLeaving);
  Listen(Events::DoAutoSpawn, this, &Spawner::DoTheAutoSpawn);
}

Ref<Spawner> Spawner::OfVictims() {
  for (const Ref<Spawner>& spawner : World::FindAll<Spawner>())
    if (spawner->spawnVictims && RoomsHandler::activeRoom &&
        spawner->Owner().IsBelow(RoomsHandler::activeRoom->Owner()))
      return spawner;
  return nullptr;
}

void Spawner::SpawnRegular() {
  if (RoomsHandler::sessionEnding)
    IfNeedsToFadeIn();
  else
    Spawn(false);
}

// Called where no Spawn event goes out: when the session is ending and when nothing could be made.
void Spawner::IfNeedsToFadeIn() {
  if (handleFadeToClear && FadeQuadContainer::isBlack) Bus::Broadcast(Events::FadeToClear, 1.0f);
}

// --- Who

std::string Spawner::ChooseVictim() const {
  // The forced name goes before the spawner's own, and that before the one who lives in the
  // current room. Without meta data the first two are returned unchecked and the room isn't looked
  // up.
  const std::string& forced = ForceVictimDebug::currentForceVictim;
  std::string name = forced.empty() ? spawnThisVictim : forced;
  Ref<VictimMetaData> data = VictimMetaData::Get();
  if (!data) return name;
  if (name.empty()) {
    auto lives = RoomsHandler::VictimsInRooms->find(RoomsHandler::CurrentRoomName());
    if (lives != RoomsHandler::VictimsInRooms->end()) name = lives->second;
  }
  return data->Choose(name, RoomsHandler::dontSpawnThisVictim, RoomsHandler::isLowMemoryDevice);
}

Ref<SceneObject> Spawner::SpawnVictim(bool automatic) {
  std::string name = ChooseVictim();
  // Holds for one choice: it is cleared even if the template then fails to load.
  RoomsHandler::dontSpawnThisVictim->clear();
  Ref<SceneObject> original = name.empty() ? nullptr : ModuleAssets::Load<SceneObject>(name + ".template");
  if (!original) return nullptr;
  // Set only once the template is there, so after a failed load the name stays empty and a later
  // Spawn can try again.
  VictimMetaData::currentVictim = name;
  Ref<SceneObject> made = InstantiateAt(&*original, Owner().Position(), Quaternion());
  if (!automatic) {
    RoomsHandler::ResetTurnOnObjectChance();
    return made;
  }
  // Must come before Spawn calls TurnOnRandomInteractiveObject: with the chance at 0, an automatic
  // arrival switches nothing on.
  RoomsHandler::DoNotTurnOnObjects();
  if (Ref<VictimContainer> victim = made->Get<VictimContainer>()) victim->WalkIn(Owner().Position());
  return made;
}

// --- Now

void Spawner::DoTheAutoSpawn() { Spawn(true); }

void Spawner::Spawn(bool automatic) {
  if (Random::Value() > successRate) return;
  Ref<SceneObject> made;
  bool victim = spawnVictims && VictimMetaData::currentVictim->empty();
  if (victim) {
    made = SpawnVictim(automatic);
  } else if (!templates.empty()) {
    Ref<SceneObject> original =
        templates[static_cast<size_t>(Random::Range(0, static_cast<int>(templates.size())))];
    if (original) made = InstantiateAt(&*original, Owner().Position(), Quaternion());
  }
  if (!made) return IfNeedsToFadeIn();
  Bus::Broadcast(Events::Spawn, made);
  // Counts down before comparing: 2 destroys the spawner after its second spawn, while 0 goes to
  // -1 and on, away from the test.
  if (--spawnsBeforeSelfDestruct == 0) Destroy(&Owner());
  if (victim) RoomsHandler::TurnOnRandomInteractiveObject();
}

// --- Or later, when the ghost has heard somebody at the door

void Spawner::SpawnAuto(float delay) {
  if (RoomsHandler::isLowMemoryDevice || !spawnVictims) return;
  // A second departure during the wait starts it anew, so two waits don't both send Listen.
  StopRoutine("SpawnAuto");
  StartRoutine(WaitForGhost(delay), "SpawnAuto");
}
Routine Spawner::WaitForGhost(float delay) {
  // The given delay serves the first round only. From 7: wait 7 seconds, then for the ghost, then
  // one more; if it is no longer ready by then, start again with 5.
  for (;; delay = 5) {
    co_await Seconds(delay);
    co_await Until([]() -> bool { return GhostContainer::listenReady; });
    co_await Seconds(1);
    if (GhostContainer::listenReady) break;
  }
  Bus::Broadcast(Events::Listen);
}

}  // namespace Hushwick
