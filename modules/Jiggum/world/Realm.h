#pragma once
// One side of the world, the open one or the one behind the doors. All things come and go through it, so that
// the rules for placing them hold for everybody.
#include "modules/Jiggum/jellies/CrumbleManager.h"
#include "modules/Jiggum/jellies/MagicManager.h"
#include "modules/Jiggum/objects/ObjectManager.h"
#include "modules/Jiggum/objects/Radios.h"
#include "modules/Jiggum/world/CollisionSystem.h"

namespace Jiggum {

class World;

// How a thing comes into the world.
struct Placing {
  bool asNew = false, asTapCreated = false, userCreated = false, fromBulkPlacement = false;
  bool failOnCharacter = false, failOnObject = false, failOnJelly = false, addOtherRealm = true;
};

// Its twin goes, too, unless it is only picked up by its own realm's business.
struct Removal {
  bool fireEffect = true, playSound = true, deleteGhost = true;
};

class Realm : public JellySurroundings {
 public:
  static constexpr int OutdoorRealmId = 1, InsideRealmId = 2;
  Realm(int id, const std::string& worldFolder, World& world);
  Realm(const Realm&) = delete;

  const int Id;
  World& world;
  SectionManager sections;
  JellyManager jellies;
  MagicManager magic;
  CollisionSystem collisions;
  CrumbleManager crumbles;
  ObjectManager objects;
  RadioManager radios;

  enum class AddObjectResult {
    Success = 0,
    CharacterBlockedCreation = 1,
    ObjectBlockedCreation = 2,
    JellyBlockedCreation = 3,
    OutsideWorldBoundary = 5,
    OtherRealm = 6,  // added to one of the above: its twin failed
  };
  // What is in its way goes. A thing that is in both realms is put into the other one, too.
  AddObjectResult TryAddObject(std::unique_ptr<JellyObject> object, const Placing& how);
  // As a child places it: where it would stand in somebody's way it vanishes, and at the edge of the world it
  // is moved back inside.
  void AddObject(std::unique_ptr<JellyObject> object, Placing how = {});

  void DeleteObject(JellyObject& object, const Removal& how = {});
  bool DeleteCollidingObjects(const engine::Rect& area, const Removal& how = {});  // whether there were any
  std::unique_ptr<JellyObject> TakeObject(JellyObject& object);  // out of the world, as it is
  void MagicTriggerObjectAt(Cell cell);
  void CheckForCollectibles();
  void ToggleObject(JellyObject& object);
  void MarkChanged(const JellyObject& object) { sections.SectionAt(object.GridPosition).DiskDirty = true; }
  static Cell ConstrainPositionToWorld(const JObjectBlueprint& blueprint, Cell cell);

  // --- JellySurroundings
  bool IsCharacterIn(const engine::Rect& area) const override;
  void OnJellyRemoved(Cell cell) override;
  void OnEmptyCellFilled(Cell cell) override { DeleteCollidingObjects(RectOf(cell)); }
  void AddNewObjectAt(const JObjectBlueprint& blueprint, Cell cell) override;

 private:
  void DeleteGhost(const JellyObject& object);
};

std::span<const engine::EnumName> EnumNames(Realm::AddObjectResult);

template <class Visit>
void ObjectManager::VisitObjects(Visit&& visit) const {
  realm_.sections.VisitLoaded([&](Section& section) {
    for (size_t i = 0; i < section.Objects.size(); ++i)
      if (!section.Objects[i]->isDeleted) visit(*section.Objects[i]);
  });
}

}  // namespace Jiggum
