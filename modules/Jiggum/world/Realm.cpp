/*
 * Puts things into one side of the world and takes them out again, keeping sections, jellies and
 * the twins in the other realm in step. Additions pass through TryAddObject, which checks first,
 * then clears the place, adds the twin and hands the object to its section. DeleteObject only
 * flags an object, so the lists can be walked while things are being deleted. Effects for
 * characters are limited to the realm that is current in the World.
 */
#include "modules/Jiggum/world/Realm.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "modules/Jiggum/effects/JelliesParticleHub.h"
#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"
#include "modules/Jiggum/world/World.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;
using Result = Realm::AddObjectResult;

// In seconds: the order for an eaten fruit starts with this as its delay and its time left.
static constexpr float kGrowAgain = 5;

// The names from 7 on belong to sums that TryAddObject makes: OtherRealm is 6, so a twin that
// fails with ObjectBlockedCreation, 2, is reported as 8.
std::span<const EnumName> EnumNames(Result) {
  static constexpr EnumName names[] = {{"Success", 0},
                                       {"CharacterBlockedCreation", 1},
                                       {"ObjectBlockedCreation", 2},
                                       {"JellyBlockedCreation", 3},
                                       {"OutsideWorldBoundary", 5},
                                       {"OtherRealmCharacterBlockedCreation", 7},
                                       {"OtherRealmObjectBlockedCreation", 8},
                                       {"OtherRealmJellyBlockedCreation", 9},
                                       {"OtherRealmOutsideWorldBoundary", 11}};
  return names;
}

// An empty folder stays empty, so that the sections know that nothing is kept. Otherwise the id
// tells the two realms' files apart: folder "w" and id 2 give "w/r_2/sections".
Realm::Realm(int id, const std::string& worldFolder, World& world)
    : Id(id),
      world(world),
      sections(worldFolder.empty() ? "" : worldFolder + "/r_" + std::to_string(id) + "/sections",
               id == InsideRealmId),
      jellies(sections, this),
      magic(*this),
      collisions(jellies),
      crumbles(jellies, world.orders, id),
      objects(*this),
      radios(*this) {}

// --- Things come

Result Realm::TryAddObject(std::unique_ptr<JellyObject> object, const Placing& how) {
  // The checks for this realm come before its first change, and the first one that fails gives the
  // result. The object is owned here, so it is destroyed on every refusal.
  const Rect place = object->GetGridBounds();
  if (how.failOnCharacter && IsCharacterIn(object->ColliderBounds())) return Result::CharacterBlockedCreation;
  bool isTaken = false;
  objects.VisitObjects([&](const JellyObject& other) { isTaken |= other.GetGridBounds().Overlaps(place); });
  if (how.failOnObject && isTaken) return Result::ObjectBlockedCreation;
  if (how.failOnJelly &&
      collisions.HitTest(place, CollisionLayer::Jellies | CollisionLayer::JellyPassthrough))
    return Result::JellyBlockedCreation;
  if (!CollisionSystem::IsBoundsWithinWorldBounds(place)) return Result::OutsideWorldBoundary;
  // Bulk placement clears the place without effects and sounds, but twins of the cleared things go
  // in either case.
  DeleteCollidingObjects(place, {!how.fromBulkPlacement, !how.fromBulkPlacement, true});
  if (how.addOtherRealm && object->Blueprint->DoubleRealmObject) {
    Placing twin = how;
    // With addOtherRealm off, the twin's own call doesn't come back here to add a twin of the
    // twin. The failOn rules are passed on unchanged.
    twin.asNew = twin.asTapCreated = twin.fromBulkPlacement = twin.addOtherRealm = false;
    const Result result = world.GetOtherRealm(*this).TryAddObject(object->Clone(), twin);
    if (result != Result::Success) {
      Log::Warning("[Jiggum] failed to add double realm object");
      return static_cast<Result>(static_cast<int>(result) + static_cast<int>(Result::OtherRealm));
    }
  }
  const bool isSeen = &world.CurrentRealm() == this;
  EachCellIn(place, [&](Cell cell) {
    jellies.RemoveJellyAtPosition(
        cell, isSeen ? JellyAnimationFlag::NONE : JellyAnimationFlag::REMOVE_AS_PICKED_UP, isSeen);
  });
  if (how.asNew) JelliesParticleHub::Fire("CreateObject", object->Center(), -2);
  if (how.asTapCreated) {
    object->View().AnimateTapCreate();
    Hub::Play(&Hub::PlaceObject);
  }
  // The cell of GridPosition alone decides the section, even when the thing reaches into the next
  // one. MarkChanged, TakeObject and DeleteGhost look it up by the same cell. SectionAt loads the
  // section if necessary.
  Section& section = sections.SectionAt(object->GridPosition);
  section.DiskDirty = true;
  section.Objects.push_back(std::move(object));
  return Result::Success;
}

// Keeps the whole thing inside, not just its lower left cell: if the world ended at x = 100, a
// thing 3 cells wide could stand at 97 at most.
Cell Realm::ConstrainPositionToWorld(const JObjectBlueprint& blueprint, Cell cell) {
  const Rect& all = CollisionSystem::kWorldBounds;
  return {Clamp(cell.x, static_cast<int>(all.x), static_cast<int>(all.XMax()) - blueprint.Width()),
          Clamp(cell.y, static_cast<int>(all.y), static_cast<int>(all.YMax()) - blueprint.Height())};
}

void Realm::AddObject(std::unique_ptr<JellyObject> object, Placing how) {
  object->GridPosition = ConstrainPositionToWorld(*object->Blueprint, object->GridPosition);
  // This replaces whatever the caller has set: only a thing that blocks can be refused because of
  // a character.
  how.failOnCharacter = object->Blueprint->ColliderBehaviour == CollisionBehaviour::Blocking;
  if (how.userCreated) objects.ViewOf(*object).OnUserCreated();
  if (object->Is(JObjectType::MovingObject) && how.userCreated) object->Platform.Begin(world.PlayTime);
  // Both are read before the move, since the object no longer exists after a refusal and the
  // effect below still needs them.
  const Vector2 middle = object->Center();
  const bool isSeen = object->HasView();
  const Result result = TryAddObject(std::move(object), how);
  if (result == Result::Success) return;
  if (result != Result::CharacterBlockedCreation)
    return Log::Error("Expected success while calling Realm::AddObject, but got " + NameOf(result));
  if (!isSeen) return;
  JelliesParticleHub::Fire("DestroyJelly", middle);
  Hub::Play(&Hub::DeleteObject);
}

void Realm::AddNewObjectAt(const JObjectBlueprint& blueprint, Cell cell) {
  AddObject(std::make_unique<JellyObject>(blueprint, cell), {.asNew = true, .userCreated = true});
}

// --- Things go

void Realm::DeleteObject(JellyObject& object, const Removal& how) {
  // A second deletion does nothing. The object stays in its section's list with the flag set:
  // VisitObjects and saving pass over it, and references to it stay valid while the caller is
  // still at work.
  if (std::exchange(object.isDeleted, true)) return;
  MarkChanged(object);
  if (how.deleteGhost) DeleteGhost(object);
  if (!object.HasView()) return;  // nobody sees it
  if (how.fireEffect) JelliesParticleHub::Fire("DestroyJelly", object.Center());
  if (how.playSound) Hub::Play(&Hub::DeleteObject);
}

// On the other side, which may not be loaded yet.
void Realm::DeleteGhost(const JellyObject& object) {
  if (!object.Blueprint->DoubleRealmObject) return;
  Realm& other = world.GetOtherRealm(*this);
  // Called only for its side effect: it loads the section, since VisitObjects sees nothing but
  // loaded ones.
  other.sections.SectionAt(object.GridPosition);
  other.objects.VisitObjects([&](JellyObject& twin) {
    if (twin.Blueprint == object.Blueprint && twin.GridPosition == object.GridPosition)
      other.DeleteObject(twin, {false, false, false});
  });
}

bool Realm::DeleteCollidingObjects(const Rect& area, const Removal& how) {
  bool anyDeleted = false;
  objects.VisitObjects([&](JellyObject& object) {
    if (!object.GetGridBounds().Overlaps(area)) return;
    anyDeleted = true;
    DeleteObject(object, how);
  });
  return anyDeleted;
}

// The object must still be listed in the section of its GridPosition, because the search has no
// branch for not finding it. It really leaves the list here, so don't call this from within
// VisitObjects, whose index would then skip the next object.
std::unique_ptr<JellyObject> Realm::TakeObject(JellyObject& object) {
  DeleteObject(object, {false, false, true});
  auto& all = sections.SectionAt(object.GridPosition).Objects;
  const auto found =
      std::find_if(all.begin(), all.end(), [&](const auto& other) { return other.get() == &object; });
  std::unique_ptr<JellyObject> taken = std::move(*found);
  all.erase(found);
  // DeleteObject has set the flag to remove the twin and mark the section. The object lives on in
  // the caller's hands and would stay unseen if it were added again with the flag on.
  taken->isDeleted = false;
  taken->View().SetRealm(nullptr);
  return taken;
}

void Realm::ToggleObject(JellyObject& object) {
  object.ToggleOn = !object.ToggleOn;
  MarkChanged(object);
}

void Realm::MagicTriggerObjectAt(Cell cell) {
  objects.VisitObjects([&](JellyObject& object) {
    if (object.GetGridBounds().Contains(MiddleOf(cell))) objects.MagicTrigger(object);
  });
}

void Realm::CheckForCollectibles() {
  world.characters.VisitLoaded([&](const JCharacterController& character) {
    if (character.IsHidden()) return;
    objects.VisitObjects([&](JellyObject& object) {
      if (object.Blueprint->ColliderBehaviour != CollisionBehaviour::Collectible ||
          !object.ColliderBounds().Overlaps(character.Bounds()))
        return;
      objects.MagicTrigger(object);
      // The object is only flagged, so its centre, position and blueprint can still be read below.
      // A second character in the same place doesn't get it too, as VisitObjects now skips it.
      DeleteObject(object, {false, false, true});
      JelliesParticleHub::Fire("ObjectCollected", object.Center());
      world.orders.PlaceOrder({kGrowAgain, kGrowAgain, object.GridPosition, Id, {}, object.Blueprint->Type});
    });
  });
}

// --- Jellies

bool Realm::IsCharacterIn(const Rect& area) const {
  // Characters are counted only in the current realm, so in the other one nobody is ever in the
  // way.
  return &world.CurrentRealm() == this && world.characters.IsAnybodyIn(area);
}

void Realm::OnJellyRemoved(Cell cell) {
  if (&world.CurrentRealm() != this) return;
  world.characters.VisitLoaded([&](JCharacterController& character) {
    // The cell is grown a little so that a character who merely touches it, such as one standing
    // on it, is told as well.
    if (character.Bounds().Overlaps(Grown(RectOf(cell), 0.1f))) character.JellyWasRemovedNearby();
  });
  if (world.OnJellyRemoved) world.OnJellyRemoved(cell);
}

}  // namespace Jiggum
