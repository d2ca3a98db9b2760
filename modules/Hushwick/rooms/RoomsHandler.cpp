/*
 * Runs the change from room to room and keeps what the rooms share: who is in which room, the
 * light and the first start. A door's SwitchRoomDelayed loads the next scene and destroys its own
 * room; the new room's Enter then calls SwitchRoom, which makes it active and tells the listeners.
 * Much of the state is static and outlives the scenes, so Reset and Restart have to clear it.
 * StoreTransforms at the end is a small priority list for lures.
 */
#include "modules/Hushwick/rooms/RoomsHandler.h"

#include <algorithm>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/animation/MatchingMeshAnimator.h"
#include "modules/Hushwick/game/ModuleAssets.h"
#include "modules/Hushwick/ghost/GhostContainer.h"
#include "modules/Hushwick/people/VictimMetaData.h"
#include "modules/Hushwick/touch/VirtualTouch.h"

using namespace engine;

namespace Hushwick {

// In the order in which the people are dealt out.
static const std::vector<std::string> kRooms = {RoomsHandler::BEDROOM, RoomsHandler::NURSERY,
                                                RoomsHandler::LIVINGROOM, RoomsHandler::KITCHEN,
                                                RoomsHandler::TOILET};

// --- A room

// A room that was opened on its own brings the game along.
Routine CRoom::Enter() {
  if (!RoomsHandler::setupGame) {
    // Set before the wait, so that RoomsHandler::OnStart in the loaded scene finds it and doesn't
    // load a start room as well.
    RoomsHandler::setupGame = true;
    auto load = Scenes::LoadAsync("Hushwick/Scenes/Base", LoadMode::kAdditive);
    co_await load;
    if (Ref<SceneObject> camera = World::Find("TempCamera")) Destroy(camera.Get());
  }
  RoomsHandler::SwitchRoom(*this);
}

static void PassLighting(const CRoom& room) {
  if (RoomsHandler::SetLighting) RoomsHandler::SetLighting(room.GetLightLevel(), room.GetEffectLevel());
}

float CRoom::SetLightLevel(float level) {
  // Returns the previous level, so a caller can restore it later.
  float before = std::exchange(currentLightLevel_, level);
  PassLighting(*this);
  return before;
}

// In a flash, so that one still sees the lamp.
static constexpr float kBrightestLamp = 1.5f;

// What shines by itself flickers, too.
void CRoom::ShowEffect(float level) {
  currentEffectLevel_ = level;
  // Only the lamps are capped. At level 2 they get 1.5, while PassLighting hands on the full 2.
  for (const Ref<MatchingMeshAnimator>& light : World::FindAll<MatchingMeshAnimator>())
    light->SetMaterialMultiplier(std::min(level, kBrightestLamp));
  PassLighting(*this);
}

void CRoom::SetToBaseLightLevel() {
  currentLightLevel_ = baseLightLevel;
  ShowEffect(1);
}

void CRoom::LerpLightingEffect(float endValue, float lerpTime) {
  // Two running effects would set the level against each other in each frame. The new one starts
  // from the level reached so far.
  effect_.Stop();
  effect_ = StartRoutine(LerpEffect(endValue, lerpTime));
}

Routine CRoom::LerpEffect(float endValue, float lerpTime) {
  float start = currentEffectLevel_;
  for (float share = 0; share < 1;) {
    // With a lerpTime of 0.5 and frames of 0.1 seconds the share grows by 0.2. It is cut to 1, so
    // the end value is met exactly; a time of zero gets there in the first step.
    share = lerpTime > 0 ? std::min(share + Time::DeltaTime() / lerpTime, 1.0f) : 1;
    ShowEffect(start + (endValue - start) * share);
    co_await NextFrame();
  }
}

// --- The game

void RoomsHandler::OnStart() {
  chance_ = defaultChance_ = turnOnInteractiveObjectChance;
  if (SetLightRendering) SetLightRendering(true);
  // True if a room opened on its own has already begun the game; then no start room is loaded.
  if (std::exchange(*setupGame, true)) return;
  int started = Preferences::GetInt(TIMES_FINISHED_TUTORIAL, 0);
  // With 3 stored, the game starts in the hallway and stores 4. With 4 it stores 5, which also
  // makes the player a veteran.
  if (started > 2) {
    StartRoom = HALLWAY_NORTH;
    finishedTutorial = true;
    Preferences::SetInt(TIMES_FINISHED_TUTORIAL, started + 1);
    *veteranPlayer |= started + 1 > 4;
  }
  ForceLoadRoom(StartRoom);
}

void RoomsHandler::ForceLoadRoom(const std::string& roomName) {
  // No room is active from here until SwitchRoom is called for the new one.
  activeRoom = nullptr;
  Scenes::Load("Hushwick/Scenes/" + roomName, LoadMode::kAdditive);
  if (SetLightRendering) SetLightRendering(true);
}

bool RoomsHandler::IsHallway() {
  std::string name = CurrentRoomName();
  return name.starts_with("Hallway") || name.starts_with("Stairs");
}
bool RoomsHandler::IsNormalRoom() {
  return std::find(kRooms.begin(), kRooms.end(), CurrentRoomName()) != kRooms.end();
}

// A room's things go with its door; what is left of it is a scene without objects.
static void CloseEmptyScenes() {
  for (Scene* scene : Scenes::Loaded())
    if (scene->roots.empty() && scene != Scenes::Active()) Scenes::UnloadAsync(scene);
}

void RoomsHandler::SwitchRoom(CRoom& room) {
  room.Owner().SetActive(true);
  room.SetToBaseLightLevel();
  // Sent before activeRoom changes, with the new room as argument, so listeners can still put away
  // what belongs to the old one.
  Bus::Broadcast(Events::PreSwitchRoom, &room);
  activeRoom = &room;
  // Both calls look at the current room, so they come after activeRoom is set, and before
  // SwitchedRoom, so that listeners find the rooms dealt out.
  InstantiatePowerUps();
  SetInitialVictimPositions();
  Bus::Broadcast(Events::SwitchedRoom);
  CloseEmptyScenes();
  if (RHandler) RHandler->StartRoutine(RHandler->FreeInputLater());
}

Routine RoomsHandler::FreeInputLater() {
  co_await Seconds(1.3f);
  // Ends the block that SwitchRoomDelayed set when the door was used.
  VirtualTouch::inputBusy = false;
}

// --- What is in the rooms

void RoomsHandler::InstantiatePowerUps() {
  static const std::map<std::string, std::string> powerUps = {
      {LIVINGROOM, "PlumBowl"}, {NURSERY, "Soda"}, {KITCHEN, "ChiliBowl"}};
  auto powerUp = powerUps.find(CurrentRoomName());
  if (powerUp == powerUps.end() || (isLowMemoryDevice && powerUp->second != "PlumBowl")) return;
  Ref<SceneObject> holder = World::FindWithTag("PowerUpHolder");
  if (!holder) return;
  Log::Info("PowerUpName:" + powerUp->second);
  Ref<SceneObject> original = ModuleAssets::Load<SceneObject>(powerUp->second + ".template");
  if (!original) return;
  Ref<SceneObject> bowl = InstantiateAt(&*original, holder->Position(), Quaternion());
  // As a child of the room it goes when the room is destroyed. The holder is removed, so it can't
  // be filled twice.
  bowl->SetParent(&activeRoom->Owner());
  Destroy(holder.Get());
}

void RoomsHandler::SetInitialVictimPositions() {
  // Happens once until Reset, in the first normal room that has a spawner. The tutorial's victim
  // is then placed in some other room.
  if (victimPositionsInitialized_ || !IsNormalRoom() || !World::FindWithTag("Spawner")) return;
  SetVictimsInRooms({}, tutorialVictimName, CurrentRoomName(), {});
  victimPositionsInitialized_ = true;
}

// Removes the name it returns, so repeated calls on one list don't give it twice; an empty list
// gives an empty name.
static std::string TakeAny(std::vector<std::string>& names) {
  if (names.empty()) return {};
  auto taken = names.begin() + Random::Range(0, static_cast<int>(names.size()));
  std::string name = *taken;
  names.erase(taken);
  return name;
}

void RoomsHandler::SetVictimsInRooms(const std::string& forceRoom, const std::string& forceVictim,
                                     const std::string& notThisRoom, const std::string& forceNextVictim) {
  VictimsInRooms->clear();
  std::vector<std::string> rooms = kRooms, victims = ModuleAssets::VictimNames();
  auto settle = [&](const std::string& room, const std::string& victim) {
    (*VictimsInRooms)[room] = victim;
    // Whoever is settled leaves both lists, so the dealing at the end neither overwrites the room
    // nor uses the person again.
    std::erase(rooms, room);
    std::erase(victims, victim);
  };
  if (!forceRoom.empty() && !forceVictim.empty()) {
    settle(forceRoom, forceVictim);
  } else if (!forceVictim.empty() && !notThisRoom.empty()) {
    if (!forceNextVictim.empty()) settle(notThisRoom, forceNextVictim);
    // A forced victim with KITCHEN excluded gets one of the other four rooms. An excluded corridor
    // isn't in the list, so all five remain.
    std::vector<std::string> others = rooms;
    std::erase(others, notThisRoom);
    settle(TakeAny(others), forceVictim);
  }
  // The rest is dealt out by chance. If there are fewer people than rooms, the last rooms get an
  // empty name.
  for (const std::string& room : rooms) (*VictimsInRooms)[room] = TakeAny(victims);
}

void RoomsHandler::TurnOnRandomInteractiveObject() {
  if (Random::Value() <= chance_ && SwitchSomethingOn) SwitchSomethingOn();
}

void RoomsHandler::Reset() {
  VictimsInRooms->clear();
  dontSpawnThisVictim->clear();
  tutorialVictimName->clear();
  setupGame = victimPositionsInitialized_ = finishedTutorial = false;
}

void RoomsHandler::Restart(const std::string& startRoom) {
  // Reset clears setupGame as well, which makes a waiting SwitchRoomDelayed give up.
  Reset();
  StartRoom = startRoom;
  sessionEnding = false;
  VictimMetaData::currentVictim->clear();
  DepthHandler::ClearAllDepthHandlers();
  GhostContainer::instance = nullptr;
}

// --- Doors

Hushwick::SwitchRoom::SwitchRoom(SceneObject* door, std::string levelToLoad,
                                 std::string goToThisTransformName, float delay,
                                 std::string messageOnSwitchRoom)
    : LightComponentBase(door),
      levelToLoad_(std::move(levelToLoad)),
      goTo_(std::move(goToThisTransformName)),
      message_(std::move(messageOnSwitchRoom)),
      delay_(delay) {}

Routine Hushwick::SwitchRoom::SwitchRoomDelayed(std::vector<Ref<SceneObject>> ghosts) {
  VirtualTouch::inputBusy = true;
  if (!message_.empty()) Bus::Broadcast(message_, delay_);
  co_await Seconds(delay_);
  // The game may have been reset during the wait; then no further room is loaded.
  if (!RoomsHandler::setupGame) co_return;  // on the way home
  if (ClearVictims) ClearVictims();
  if (RoomsHandler::SetLightRendering) RoomsHandler::SetLightRendering(false);
  // A ghost may have been destroyed during the wait, so each reference is tested.
  for (const Ref<SceneObject>& ghost : ghosts)
    if (ghost && SendGhost) SendGhost(*ghost, goTo_);
  SceneObject& room = myTransform->Root();
  RoomsHandler::ForceLoadRoom(levelToLoad_);
  // The door goes with its room, and this routine with the door.
  Destroy(&room);
}

// --- Lures

bool StoreTransforms::Update() {
  // The last entry wins. True is returned only if the winner is another one than before, so
  // callers can ignore changes further down the list.
  Spots winner = list_.empty() ? Spots() : list_.back();
  bool changed = !(winner == active_);
  active_ = std::move(winner);
  return changed;
}
static bool Holds(const std::vector<StoreTransforms::Spots>& list, const StoreTransforms::Spots& spots) {
  return std::find(list.begin(), list.end(), spots) != list.end();
}
bool StoreTransforms::StoreTransform(const Spots& spots) {
  // Spots already held keep their place; storing them again doesn't raise their priority.
  if (!Holds(list_, spots)) list_.push_back(spots);
  return Update();
}
bool StoreTransforms::StoreTransformLowPrio(const Spots& spots) {
  // At the front they win only if nothing else is held. After low A and then B, B is active;
  // removing B makes A active again and returns true.
  if (!Holds(list_, spots)) list_.insert(list_.begin(), spots);
  return Update();
}
bool StoreTransforms::RemoveTransform(const Spots& spots) {
  std::erase(list_, spots);
  return Update();
}
void StoreTransforms::ClearTransforms() {
  // Clears the winner too, without reporting a change.
  list_.clear();
  active_.clear();
}

}  // namespace Hushwick
