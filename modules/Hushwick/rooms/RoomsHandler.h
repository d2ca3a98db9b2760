#pragma once
// The rooms of the house: one at a time lies beside the game's own scene.
#include <map>
#include <string>
#include <vector>

#include "modules/Hushwick/game/Container.h"

namespace Hushwick {

class VictimMetaData;

class CRoom : public Container {
 public:
  void Fields(engine::FieldVisitor& f) override { f("baseLightLevel", baseLightLevel); }
  void OnStart() override { StartRoutine(Enter()); }
  const std::string& RoomName() const { return Owner().Name(); }

  float GetLightLevel() const { return currentLightLevel_; }
  float GetEffectLevel() const { return currentEffectLevel_; }
  void UpdateLightLevel(float amount) { SetLightLevel(currentLightLevel_ + amount); }
  float SetLightLevel(float level);  // gives the one before
  void OverrideBaseLightLevel(float level) { baseLightLevel = level; }
  void SetToBaseLightLevel();
  // Lightning, the flash of a scare: a factor on all lights, on its way to a value.
  void LerpLightingEffect(float endValue, float lerpTime);

  float baseLightLevel = 1;

 private:
  engine::Routine Enter();
  engine::Routine LerpEffect(float endValue, float lerpTime);
  void ShowEffect(float level);
  float currentLightLevel_ = 1, currentEffectLevel_ = 1;
  engine::Routine effect_;
};

class RoomsHandler : public Container {
 public:
  static constexpr const char* TIMES_FINISHED_TUTORIAL = "hushwick_timesStarted";
  static constexpr const char *BEDROOM = "BedRoom", *NURSERY = "Nursery", *LIVINGROOM = "LivingRoom",
                              *KITCHEN = "Kitchen", *TOILET = "Toilet", *ATTIC = "Attic",
                              *HALLWAY_SOUTH = "HallwaySouth", *HALLWAY_NORTH = "HallwayNorth",
                              *STAIRS_EAST = "StairsEast", *STAIRS_WEST = "StairsWest", *CLOSET = "Closet";
  void Fields(engine::FieldVisitor& f) override {
    f("turnOnInteractiveObjectChance", turnOnInteractiveObjectChance);
  }
  void OnCreate() override { RHandler = this; }
  void OnStart() override;

  static inline engine::Ref<RoomsHandler> RHandler;
  static inline PerVisit<std::string> StartRoom{ATTIC};
  static inline engine::Ref<CRoom> activeRoom;  // none while one is loading
  static inline bool isLowMemoryDevice = false;
  static inline PerVisit<bool> setupGame, finishedTutorial, veteranPlayer;
  // Set when a game is to end: in the next room where somebody lives the ghost falls asleep.
  static inline PerVisit<bool> sessionEnding, wasReset;
  static inline PerVisit<std::map<std::string, std::string>> VictimsInRooms;  // who lives where
  static inline PerVisit<std::string> tutorialVictimName, dontSpawnThisVictim;

  static CRoom* GetCurrentRoom() { return activeRoom.Get(); }
  static std::string CurrentRoomName() { return activeRoom ? activeRoom->RoomName() : std::string(); }
  static bool IsHallway();
  static bool IsNormalRoom();  // somebody lives there
  static void SwitchRoom(CRoom& room);
  static void ForceLoadRoom(const std::string& roomName);
  // Deals the people out to the five rooms. Empty names force nothing.
  static void SetVictimsInRooms(const std::string& forceRoom, const std::string& forceVictim,
                                const std::string& notThisRoom, const std::string& forceNextVictim);
  static void TurnOnRandomInteractiveObject();
  static void DoNotTurnOnObjects() { chance_ = 0; }
  static void ResetTurnOnObjectChance() { chance_ = defaultChance_; }
  static void Reset();
  static void Restart(const std::string& startRoom);  // the whole game, as soon as its scene is loaded
  // Who may switch a thing on for the new guest; set by the things.
  static inline engine::Delegate<void()> SwitchSomethingOn;
  // The camera that lights the rooms; set by it. (level of the room, factor of the effect)
  static inline engine::Delegate<void(float, float)> SetLighting;
  static inline engine::Delegate<void(bool)> SetLightRendering;

  float turnOnInteractiveObjectChance = 0.5f;

 private:
  static void InstantiatePowerUps();
  static void SetInitialVictimPositions();
  engine::Routine FreeInputLater();
  static inline PerVisit<float> chance_{0.5f}, defaultChance_{0.5f};
  static inline PerVisit<bool> victimPositionsInitialized_;
};

// What a door does: darkness, the old room goes, the next one comes.
class SwitchRoom : public LightComponentBase {
 public:
  SwitchRoom(engine::SceneObject* door, std::string levelToLoad, std::string goToThisTransformName,
             float delay, std::string messageOnSwitchRoom);
  // Runs on the door; `ghosts` come out at the other side.
  engine::Routine SwitchRoomDelayed(std::vector<engine::Ref<engine::SceneObject>> ghosts);
  const std::string& LevelToLoad() const { return levelToLoad_; }
  // Set by the people: removes those who aren't running out.
  static inline engine::Delegate<void()> ClearVictims;
  // Set by the ghost: (ghost, name of the object where it comes out).
  static inline engine::Delegate<void(engine::SceneObject&, const std::string&)> SendGhost;

 private:
  std::string levelToLoad_, goTo_, message_;
  float delay_;
};

// The spots that lure somebody; the last one that called wins.
class StoreTransforms : public LightComponentBase {
 public:
  using Spots = std::vector<engine::Ref<engine::SceneObject>>;
  using LightComponentBase::LightComponentBase;
  // All three say whether the winner changed.
  bool StoreTransform(const Spots& spots);
  bool StoreTransformLowPrio(const Spots& spots);
  bool RemoveTransform(const Spots& spots);
  void ClearTransforms();
  int GetTransformListSize() const { return static_cast<int>(list_.size()); }
  bool HasActiveTransforms() const { return !active_.empty(); }
  const Spots& GetActiveTransforms() const { return active_; }

 private:
  bool Update();
  std::vector<Spots> list_;
  Spots active_;
};

}  // namespace Hushwick
