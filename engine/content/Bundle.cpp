/*
 * Opens a pack file, checks it and registers it with ContentStore, which does the loading; the
 * bundle itself is little more than a handle that closes the pack again. Open does this in one go,
 * OpenAsync in portions from frame to frame. `pack_` is both the access to the content and the
 * sign that the bundle is still open.
 */
#include "engine/content/Bundle.h"

#include <zlib.h>

#include <algorithm>

#include "engine/content/ContentPath.h"
#include "engine/content/ContentStore.h"
#include "engine/core/Log.h"
#include "engine/core/Sha256.h"

namespace engine {

static constexpr uint64_t kCheckedPerFrame = 32 << 20;
static int openBundles = 0;

Bundle::Bundle(std::shared_ptr<PackFile> pack) : name_(pack->File()), pack_(std::move(pack)) {
  // "packs/rooms" becomes "rooms". Without a slash, npos + 1 is 0 and nothing is cut.
  name_.erase(0, name_.rfind('/') + 1);
  ContentStore::Add(pack_);
  ++openBundles;
}

Bundle::~Bundle() { Unload(false); }

void Bundle::Unload(bool everything) {
  // The destructor unloads too; this keeps a bundle that was unloaded by hand from being closed
  // and counted down twice.
  if (!pack_) return;
  ContentStore::Close(*pack_, everything);
  pack_ = nullptr;
  --openBundles;
}

int Bundle::OpenCount() { return openBundles; }

std::shared_ptr<Bundle> Bundle::Open(const std::string& file) {
  try {
    auto pack = std::make_shared<PackFile>(file);
    pack->Check();
    return std::shared_ptr<Bundle>(new Bundle(std::move(pack)));
  } catch (const std::exception& e) {
    Log::Error(std::string("A bundle can't be opened: ") + e.what());
    return nullptr;
  }
}

std::shared_ptr<Bundle::OpenRequest> Bundle::OpenAsync(const std::string& file) {
  auto request = std::make_shared<OpenRequest>();
  // The work runs once a frame until it returns true. The pack is made on the first run and kept
  // in the lambda between runs, so the check can go on where it stopped.
  ContentStore::EachFrame([request, file, pack = std::shared_ptr<PackFile>()]() mutable {
    try {
      if (!pack) pack = std::make_shared<PackFile>(file);
      request->progress = pack->Check(kCheckedPerFrame);
      if (request->progress < 1) return false;
      request->bundle.reset(new Bundle(std::move(pack)));
    } catch (const std::exception& e) {
      request->error = e.what();
      Log::Error(std::string("A bundle can't be opened: ") + e.what());
    }
    // Reached after success and after an exception alike, so whoever waits for the request goes on
    // in both cases; `bundle` and `error` tell which it was.
    return request->done = true;
  });
  return request;
}

static std::vector<std::string> Paths(const PackFile* pack, bool scenes) {
  std::vector<std::string> paths;
  if (!pack) return paths;
  for (const PackEntry& entry : pack->Entries())
    if ((entry.kind == PackEntry::Kind::kScene) == scenes)
      paths.push_back(ContentPath::ToAssetPath(entry.path));
  std::sort(paths.begin(), paths.end());
  // `unique` only drops equal neighbours, so the paths must be sorted before.
  paths.erase(std::unique(paths.begin(), paths.end()), paths.end());
  return paths;
}

Hash128 Bundle::Hash() const { return pack_ ? pack_->Hash() : Hash128(); }
std::vector<std::string> Bundle::AssetPaths() const { return Paths(pack_.get(), false); }
std::vector<std::string> Bundle::ScenePaths() const { return Paths(pack_.get(), true); }

Object* Bundle::LoadAs(std::string_view path, const Type& type) {
  return pack_ ? ContentStore::Load(*pack_, path, type) : nullptr;
}

std::shared_ptr<AssetRequest> Bundle::LoadAsyncAs(std::string_view path, const Type& type) {
  return ContentStore::LoadAsync(pack_, path, type);
}

// Reads the file on its own, without adding it to the store or counting it as open.
Bundle::Stamp Bundle::StampOf(const std::string& file) {
  PackFile pack(file);
  Stamp stamp{.hash = pack.Hash(), .size = static_cast<int64_t>(pack.Bytes().size())};
  stamp.sha256 = Sha256::Of(pack.Bytes());
  stamp.crc = static_cast<uint32_t>(
      crc32_z(0, reinterpret_cast<const Bytef*>(pack.Bytes().data()), pack.Bytes().size()));
  return stamp;
}

}  // namespace engine
