/*
 * Keeps the open packs and the assets that were read from them, each known by its guid. Load looks
 * into `loaded` first and otherwise reads the entry, whose references lead back into Load for
 * whatever it needs. Work that takes several frames waits in `works`, which RunWorks goes through
 * in the input phase. Sweep frees what nobody uses any more. Preload loads the needs of an entry
 * ahead of time, in portions, so that the final Load has little left to do.
 */
#include "engine/content/ContentStore.h"

#include <algorithm>
#include <unordered_set>
#include <utility>

#include "engine/content/AssetKinds.h"
#include "engine/content/ContentPath.h"
#include "engine/content/ContentUse.h"
#include "engine/content/ObjectReader.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/Frame.h"
#include "engine/scene/SceneContent.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

struct Loaded {
  Ref<Object> object;
  // Compared instead of the pack itself, so that an asset which outlives its closed file is
  // recognised when the same content is opened again.
  Hash128 pack;  // the content of the file that it came from
  int own = 0;   // references that a template holds to itself
  bool beingMade = false;
};

// Never destroyed: at the process's end it would be too late to free assets.
struct State {
  // Searched from the back: of two packs with the same guid or scene, the one opened last wins.
  std::vector<std::shared_ptr<PackFile>> packs;
  std::unordered_map<Hash128, Loaded, Guids> loaded;
  // No longer found by guid, but still counted and freed by Sweep.
  std::vector<Loaded> forgotten;  // somebody may still use them
  std::vector<Delegate<bool()>> works;
};
auto& [packs, loaded, forgotten, works] = *new State;

void Free(Object* object) {
  if (auto root = dynamic_cast<SceneObject*>(object))
    World::FreeTemplate(root);
  else
    Destroy(object);
}

// Asks for this very pack, whereas Sweep goes by the hash of the content.
bool IsOpen(const PackFile& pack) {
  return std::any_of(packs.begin(), packs.end(), [&](const auto& open) { return open.get() == &pack; });
}

class PackedScene : public SceneContent {
 public:
  PackedScene(std::shared_ptr<PackFile> pack, const PackEntry& entry)
      : pack_(std::move(pack)), entry_(entry), preload_(entry) {}
  std::string AssetPath() const override { return ContentPath::ToAssetPath(entry_.path); }
  float Prepare() override { return preload_.Go(); }
  std::vector<SceneObject*> Build() override {
    // `pack_` keeps the file alive after it was closed, so the list of open packs has to be asked.
    if (!IsOpen(*pack_)) throw ContentError("its bundle was closed");
    std::string bytes = pack_->Read(entry_);
    ObjectReader reader(bytes, &ContentStore::Load);
    reader.Make(false);
    reader.Fill();
    return reader.Roots();
  }

 private:
  std::shared_ptr<PackFile> pack_;
  // Refers to an entry of the pack, which therefore has to live as long; `pack_` sees to that.
  const PackEntry& entry_;
  Preload preload_;
};

// "Content/Hushwick/Scenes/Room", or any end of it: "Scenes/Room", "Room".
std::shared_ptr<SceneContent> FindScene(const std::string& path) {
  std::string_view wanted = ContentPath::Inside(path);
  // Only this ending is cut, since in "Room.2" the dot is part of the name.
  if (wanted.ends_with(".scene")) wanted = ContentPath::WithoutEnding(wanted);
  for (auto pack = packs.rbegin(); pack != packs.rend(); ++pack)
    for (const PackEntry& entry : (*pack)->Entries()) {
      if (entry.kind != PackEntry::Kind::kScene) continue;
      std::string_view known = ContentPath::WithoutEnding(entry.path);
      if (!known.ends_with(wanted)) continue;
      // The match must begin at a folder's edge. In "Hushwick/Scenes/Room" the character before
      // "Room" is number 15, a slash, so it fits; "oom" has an R before it and doesn't. The equal
      // size is asked first, as there is no character before it then.
      if (known.size() == wanted.size() || known[known.size() - wanted.size() - 1] == '/')
        return std::make_shared<PackedScene>(*pack, entry);
    }
  return nullptr;
}

void RunWorks() {
  constexpr int kFramesBetween = 120;
  if (Time::FrameCount() % kFramesBetween == 0)
    for (const auto& pack : packs) pack->LetGo();
  // A work may call EachFrame, which adds to `works`; going through a separate list keeps that
  // from disturbing the loop. The unfinished ones then go back in front of the new ones, so the
  // order stays.
  std::vector<Delegate<bool()>> now = std::exchange(works, {});
  std::erase_if(now, [](const Delegate<bool()>& work) { return work(); });
  works.insert(works.begin(), now.begin(), now.end());
  // One budget for all preloads together, renewed each frame.
  Preload::budget = Preload::kBudget;
}

Loaded& Keep(const PackFile& pack, const PackEntry& entry, Object* object) {
  return loaded[entry.guid] = {Ref<Object>(object), pack.Hash()};
}

Ref<Asset> ReadFile(const PackFile& pack, const PackEntry& entry) {
  const AssetKinds::Kind* kind = AssetKinds::Find(ContentPath::Ending(entry.path));
  if (!kind) throw ContentError("nothing here reads such files");
  return kind->read(pack.Share(entry));
}

void NameAsset(Asset* asset, const PackEntry& entry) {
  if (!asset) throw ContentError("its class is unknown");
  asset->SetName(std::string(ContentPath::Name(entry.path)));
  asset->SetAssetPath(entry.path);
}

// What is being filled counts as loaded: entries may refer to each other.
Object* ReadObjects(const PackFile& pack, const PackEntry& entry) {
  std::string bytes = pack.Read(entry);
  ObjectReader reader(bytes, &ContentStore::Load);
  try {
    reader.Make(true);
    Object* object = reader.MainAsset().Get();
    if (entry.kind == PackEntry::Kind::kAsset)
      NameAsset(reader.MainAsset().Get(), entry);
    else
      object = reader.Roots().size() == 1 ? reader.Roots()[0] : throw ContentError("it isn't one object");
    // Has to be known before Fill: if A needs B and B needs A, the inner Load finds A here and
    // returns it half filled, instead of reading it again and again.
    Keep(pack, entry, object).beingMade = true;
    reader.Fill();
    Loaded& made = loaded.at(entry.guid);
    made.beingMade = false;
    // Takes off the reference that `loaded` holds. Load has already taken one from `own` for each
    // asset that asked for this one during Fill: with 5 references and one such asset, -1 + 5 - 1
    // leaves 3.
    if (entry.kind == PackEntry::Kind::kTemplate) made.own += ContentUse::References(*object) - 1;
    return object;
  } catch (...) {
    // The record goes first, so that no later Load finds an object that was freed.
    loaded.erase(entry.guid);
    for (SceneObject* root : reader.Roots()) World::FreeTemplate(root);
    throw;
  }
}

}  // namespace

// --- The open files

void ContentStore::Add(std::shared_ptr<PackFile> pack) {
  SceneContent::AddFinder(&FindScene);
  Frame::Add(Phase::kInput, &RunWorks);
  packs.push_back(std::move(pack));
}

void ContentStore::Close(const PackFile& pack, bool everything) {
  // Copied before the pack leaves the list, since that may have been its last owner.
  Hash128 content = pack.Hash();
  std::erase_if(packs, [&](const auto& open) { return open.get() == &pack; });
  // Repeated each frame until a sweep frees nothing, because an asset that goes may have been the
  // last user of others.
  if (!everything) return EachFrame([] { return !Sweep(From::kClosedFiles); });
  auto free = [&](const Loaded& asset) {
    if (asset.pack != content) return false;
    Free(asset.object.Get());
    return true;
  };
  std::erase_if(loaded, [&](const auto& known) { return free(known.second); });
  std::erase_if(forgotten, free);
}

const std::vector<std::shared_ptr<PackFile>>& ContentStore::Packs() { return packs; }

void ContentStore::EachFrame(Delegate<bool()> work) {
  Frame::Add(Phase::kInput, &RunWorks);
  works.push_back(std::move(work));
}

// --- Loading

Object* ContentStore::Load(const Hash128& guid) {
  for (auto pack = packs.rbegin(); pack != packs.rend(); ++pack)
    if (const PackEntry* entry = (*pack)->Find(guid)) return Load(**pack, *entry);
  // Reached when no open pack has the guid: an asset left over from a closed one will still do.
  if (auto known = loaded.find(guid); known != loaded.end() && known->second.object)
    return known->second.object.Get();
  Log::Warning("Content refers to an asset that isn't there: " + guid.ToText());
  return nullptr;
}

static constexpr int kDeepest = 500;  // assets that need each other in a row; more is no real content

// Gives the asset that is loaded already if it comes from the same content, otherwise reads it.
// Failures end here: they are logged and the caller gets null.
Object* ContentStore::Load(const PackFile& pack, const PackEntry& entry) {
  // Counts the calls that are inside each other, as reading an asset calls Load for those it
  // refers to. The 501st is refused.
  static int depth = 0;
  if (auto known = loaded.find(entry.guid); known != loaded.end()) {
    if (known->second.object && known->second.pack == pack.Hash()) {
      if (known->second.beingMade) --known->second.own;  // for the asset that refers to it, not for itself
      return known->second.object.Get();
    }
    if (known->second.object) forgotten.push_back(known->second);  // of an older version of the file
    // Also drops a record whose object was destroyed meanwhile, so that the asset is read anew.
    loaded.erase(known);
  }
  // Counts down on every way out, exceptions included.
  struct Deeper {
    Deeper() { ++depth; }
    ~Deeper() { --depth; }
  } deeper;
  try {
    if (depth > kDeepest) throw ContentError("too many assets need each other");
    if (entry.kind != PackEntry::Kind::kFile) return ReadObjects(pack, entry);
    Ref<Asset> asset = ReadFile(pack, entry);
    NameAsset(asset.Get(), entry);
    return Keep(pack, entry, asset.Get()).object.Get();
  } catch (const std::exception& e) {
    Log::Error(entry.path + " can't be loaded: " + e.what());
    return nullptr;
  }
}

// Several entries may fit one path, so it goes on until one has the wanted type. For an object,
// the components of its root count too. Entries tried in vain stay in `loaded` until they are
// swept.
Object* ContentStore::Load(const PackFile& pack, std::string_view path, const Type& type) {
  for (const PackEntry* entry : pack.Find(path)) {
    if (entry->kind == PackEntry::Kind::kScene) continue;
    Object* object = Load(pack, *entry);
    if (!object) continue;
    if (type.cast(object)) return object;
    if (auto root = dynamic_cast<SceneObject*>(object))
      for (Component* component : root->Components())
        if (type.cast(component)) return component;
  }
  return nullptr;
}

std::shared_ptr<AssetRequest> ContentStore::LoadAsync(std::shared_ptr<PackFile> pack, std::string_view path,
                                                      const Type& type) {
  auto request = std::make_shared<AssetRequest>();
  std::vector<const PackEntry*> entries = pack ? pack->Find(path) : std::vector<const PackEntry*>();
  auto preload = entries.empty() ? nullptr : std::make_shared<Preload>(*entries[0]);
  // `type` is held by reference and must outlive the request. Without a pack or a fitting entry
  // there is nothing to preload, and the request is done on the first run, without an asset.
  EachFrame([request, pack, preload, path = std::string(path), &type] {
    request->progress = preload ? preload->Go() : 1;
    if (request->progress < 1) return false;
    // The pack may have been closed while the preload went on.
    if (pack && IsOpen(*pack)) request->asset = Load(*pack, path, type);
    return request->done = true;
  });
  return request;
}

// --- Letting go

void ContentStore::Forget(const Object& asset) {
  const Object* wanted = &asset;
  // `loaded` knows only the whole object, not its components.
  if (auto component = dynamic_cast<const Component*>(wanted)) wanted = &component->Owner();
  for (auto known = loaded.begin(); known != loaded.end(); ++known) {
    if (known->second.object.Get() != wanted) continue;
    // Those who use the asset keep it, while the next Load reads the file again.
    forgotten.push_back(known->second);
    loaded.erase(known);
    return;
  }
}

bool ContentStore::Sweep(From from) {
  // Records whose object is gone must be dropped first, as the objects of the others are
  // dereferenced below.
  std::erase_if(loaded, [](const auto& known) { return !known.second.object; });
  std::erase_if(forgotten, [](const Loaded& asset) { return !asset.object; });
  ContentUse use;
  // `own` is passed along so that a template's references to itself don't pass for use by others.
  for (const auto& [guid, asset] : loaded) use.Add(*asset.object, asset.own);
  for (const Loaded& asset : forgotten) use.Add(*asset.object, asset.own);
  std::unordered_set<Object*> unused = use.FindUnused();
  auto free = [&](const Loaded& asset) {
    bool open =
        std::any_of(packs.begin(), packs.end(), [&](const auto& pack) { return pack->Hash() == asset.pack; });
    if (!unused.contains(asset.object.Get()) || (open && from == From::kClosedFiles)) return false;
    Free(asset.object.Get());
    return true;
  };
  // Added up rather than joined with `||`, which would skip the second list as soon as the first
  // had freed something.
  return std::erase_if(loaded, [&](const auto& known) { return free(known.second); }) +
             std::erase_if(forgotten, free) >
         0;
}

// Frees all assets, used or not. The works go first, so none is left to load something afterwards.
void ContentStore::Clear() {
  works.clear();
  packs.clear();
  for (auto& [guid, asset] : loaded) Free(asset.object.Get());
  for (Loaded& asset : forgotten) Free(asset.object.Get());
  loaded.clear();
  forgotten.clear();
  World::RunDestructions();
}

// --- Ahead of time

static const PackEntry* FindEntry(const Hash128& guid) {
  for (auto pack = packs.rbegin(); pack != packs.rend(); ++pack)
    if (const PackEntry* entry = (*pack)->Find(guid)) return entry;
  return nullptr;
}

// Lists what the entry needs, directly or through others, with each asset after its own needs: if
// a room needs a ghost and the ghost a sheet, the list is sheet, ghost. Go can then load one after
// the other without deep nesting. `seen` keeps out duplicates and ends circles; needs that no open
// pack has are left out.
Preload::Preload(const PackEntry& entry) {
  std::unordered_set<Hash128, Guids> seen;
  auto gather = [&](const PackEntry& user, int depth, auto&& self) -> void {
    if (depth > kDeepest) return;
    for (const Hash128& need : user.needs) {
      const PackEntry* needed = seen.insert(need).second ? FindEntry(need) : nullptr;
      if (!needed) continue;
      self(*needed, depth + 1, self);
      needs_.push_back(need);
    }
  };
  gather(entry, 0, gather);
}

float Preload::Go() {
  // Asks only whether something is left of the budget, not whether the next asset fits, so even
  // one larger than the whole budget gets its turn.
  while (loaded_.size() < needs_.size() && budget > 0) {
    const Hash128& next = needs_[loaded_.size()];
    const PackEntry* entry = FindEntry(next);
    if (entry && !loaded.contains(next)) budget -= kCostOfOne + static_cast<int64_t>(entry->size);
    // A need whose pack was closed meanwhile gets an empty place, as the size of `loaded_` is also
    // the index of the next need.
    loaded_.push_back(entry ? Ref<Object>(ContentStore::Load(next)) : Ref<Object>());
  }
  // 3 of 4 needs give 0.75; without needs it is 1 at once, which also avoids 0 / 0.
  return needs_.empty() ? 1 : static_cast<float>(loaded_.size()) / static_cast<float>(needs_.size());
}

}  // namespace engine
