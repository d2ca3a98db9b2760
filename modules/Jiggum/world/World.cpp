/*
 * Runs a world of two realms from frame to frame and keeps it on disk. Update moves the time, the
 * current realm and the characters on and then processes the orders, and LateUpdate does the
 * moving. ExecuteOrder brings jellies and things back, or answers Working to be asked again.
 * Loading and saving share Exchange, so the order of its fields is the file format, with the
 * version number written in front of it.
 */
#include "modules/Jiggum/world/World.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "modules/Jiggum/inventory/InventoryManager.h"
#include "modules/Jiggum/saves/FilePaths.h"
#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"

namespace Jiggum {

using Hub = JelliesAudioHubGame;

// A change to the fields in Exchange needs a higher number and a branch for the older files.
static constexpr int32_t kVersion = 7;

World::World(std::string folder, int64_t id) : folder_(std::move(folder)), created_(id) {
  // The order counts: Exchange sets current_ to 0 for outdoors and 1 for inside.
  realms_ = {std::make_unique<Realm>(Realm::OutdoorRealmId, folder_, *this),
             std::make_unique<Realm>(Realm::InsideRealmId, folder_, *this)};
  const bool isRead = !folder_.empty() && Toolkit::DataManager::ReadFile(
                                              File(), [this](Toolkit::SavedData& saved) { Read(saved); });
  // A world whose own file can't be read still isn't new if its outdoor sections are on disk.
  isNew_ = !isRead && !realms_[0]->sections.HasSaved();
}

// All versions that there ever were. The next save writes the latest.
template <class File>
void World::Exchange(File& f) {
  int64_t id = created_;  // its folder says so, too
  int32_t realm = CurrentRealm().Id;
  f(id), f(PlayTime), f(realm);
  Cell unused;
  // Version 1 has a cell here that is read only to get to the fields after it. Such a world always
  // opens outdoors.
  if (f.version == 1) f(unused);
  current_ = f.version > 1 && realm != Realm::OutdoorRealmId ? 1 : 0;
  for (size_t i = 0; i < JCharacterManager::CHARACTER_COUNT; ++i) {
    JCharacter character = characters.Characters[i];
    f(character);
    // When loading, the id in the record decides the slot, not its place in the file. An unknown
    // id is dropped, and a negative one becomes a huge number in the cast and is dropped as well.
    const size_t number = static_cast<size_t>(character.CharacterID);
    if (number < JCharacterManager::CHARACTER_COUNT) characters.Characters[number] = character;
  }
  f(CameraPosition);
  if (f.version < kVersion) {
    InventoryManager::Record found;
    // Read even if there is no inventory to take it, because the orders follow it in the file.
    // Saving uses the latest version and skips this block.
    f(found);
    if (InventoryManager* inventory = InventoryManager::Current()) inventory->Take(found, f.version);
  }
  if (f.version > 2) f(orders);
  if (f.version > 5) f(ZoomedOut);
}

void World::Read(Toolkit::SavedData& saved) {
  const int32_t version = saved.Raw<int32_t>();
  if (version < 1 || version > kVersion) throw engine::ContentError("it is of an unknown version");
  if (version != kVersion)
    engine::Log::Info("this world will be patched" + std::to_string(version) + " -> " +
                      std::to_string(kVersion));
  // Starts from fresh characters, so that one without a record in the file has its defaults.
  characters = {};
  Toolkit::LoadingFile file(saved, version);
  Exchange(file);
}

// --- Each frame

void World::Update(float seconds, const engine::Rect& view) {
  Realm& here = CurrentRealm();
  PlayTime += seconds;
  here.magic.Tick(engine::Time::Now());
  here.crumbles.Tick(seconds);
  here.objects.Tick(seconds, PlayTime, view);
  characters.VisitLoaded([&](JCharacterController& character) { character.Tick(seconds); });
  here.CheckForCollectibles();
  here.radios.Update(seconds, view);
  // Time runs for the orders of both realms, though only the current realm ticks above.
  // ExecuteOrder must not place orders itself, as Process is walking through that same list.
  orders.Process(seconds, [this](const SpawnOrder& order) { return ExecuteOrder(order); });
}

// Platforms first, and then those whom they carry.
void World::LateUpdate() {
  CurrentRealm().objects.LateTick();
  characters.VisitLoaded([](JCharacterController& character) { character.Move(); });
}

// Things and jellies return only while somebody is on their side of the world, and give way to what has been
// put there meanwhile.
OrderManager::Result World::ExecuteOrder(const SpawnOrder& order) {
  Realm& here = CurrentRealm();
  // The order stays and its time keeps falling below zero, so it is tried in every Update until
  // the realm is the current one.
  if (order.realm != here.Id) return OrderManager::Result::Working;
  if (order.objectType != JObjectType::None) {
    const JObjectBlueprint* blueprint = BlueprintForSaved(order.objectType);
    return blueprint ? Spawn(*blueprint, order.position) : OrderManager::Result::Done;
  }
  // A character in the cell only delays the jelly, whereas a jelly or thing found there below ends
  // the order for good.
  if (here.IsCharacterIn(RectOf(order.position))) return OrderManager::Result::Working;
  if (!order.jelly || here.jellies.JellyAtPosition(order.position) ||
      here.objects.ObjectAt(MiddleOf(order.position)))
    return OrderManager::Result::Done;
  const bool didConnect =
      here.jellies.DropJellyAtPosition(Jelly(order.jelly.CompoundType), order.position, order.animation, true)
          .didConnect;
  if (didConnect) Hub::Play(&Hub::JellyConnect);
  if (order.sfxOnSpawnId != 0 && Hub::Instance())
    Hub::Play(Hub::Instance()->GetSoundEffectFromId(order.sfxOnSpawnId));
  return OrderManager::Result::Done;
}

OrderManager::Result World::Spawn(const JObjectBlueprint& blueprint, Cell cell) {
  using Result = Realm::AddObjectResult;
  // With all three checks on, a returning thing clears nothing away. Its twin is still added,
  // since addOtherRealm stays on by default.
  const Placing how{.asNew = true,
                    .asTapCreated = true,
                    .failOnCharacter = true,
                    .failOnObject = true,
                    .failOnJelly = true};
  const Result result = CurrentRealm().TryAddObject(std::make_unique<JellyObject>(blueprint, cell), how);
  // Only a character is worth waiting for. Any other refusal drops the order, and the unexpected
  // ones are logged as well.
  if (result == Result::CharacterBlockedCreation) return OrderManager::Result::Working;
  if (result != Result::Success && result != Result::ObjectBlockedCreation &&
      result != Result::JellyBlockedCreation)
    engine::Log::Error("SpawnObjectOrder failed to add object due to unhandled error: " +
                       engine::NameOf(result));
  return OrderManager::Result::Done;
}

// --- Saved

bool World::Save() {
  if (folder_.empty()) return true;
  bool isWhole = true;
  // Both realms and the world's own file are tried even after a refusal, so as much as possible is
  // written.
  for (const auto& realm : realms_) isWhole &= realm->sections.SaveDirtySections();
  isWhole &= Toolkit::DataManager::WriteFile(File(), [this](engine::ByteWriter& w) {
    // Read takes this number on its own before it sets up the file for Exchange, so it must come
    // first.
    w.Raw(kVersion);
    Toolkit::SavingFile file(w, kVersion);
    Exchange(file);
  });
  SavedWorlds::CopyDefaultScreenshotToWorld(folder_);
  return isWhole;
}

}  // namespace Jiggum
