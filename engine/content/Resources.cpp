/*
 * Keeps one pack file open for the whole program and hands loading, forgetting and sweeping on to
 * ContentStore. Open has to succeed before LoadAs can give anything but null.
 */
#include "engine/content/Resources.h"

#include "engine/content/ContentStore.h"
#include "engine/core/Log.h"

namespace engine {

static std::shared_ptr<PackFile> store;

bool Resources::Open(const std::string& file) {
  try {
    auto opened = std::make_shared<PackFile>(file);
    // Check and Add come before the file becomes the store, so when either throws, an earlier
    // store stays in place.
    opened->Check();
    ContentStore::Add(opened);
    store = std::move(opened);
    return true;
  } catch (const std::exception& e) {
    Log::Error(std::string("The resource store can't be opened: ") + e.what());
    return false;
  }
}

Object* Resources::LoadAs(std::string_view path, const Type& type) {
  return store ? ContentStore::Load(*store, path, type) : nullptr;
}

std::shared_ptr<AssetRequest> Resources::LoadAsyncAs(std::string_view path, const Type& type) {
  return ContentStore::LoadAsync(store, path, type);
}

void Resources::Unload(Object* asset) {
  if (asset) ContentStore::Forget(*asset);
}

std::shared_ptr<Waitable> Resources::ReleaseUnused() {
  struct Release : Waitable {
    bool KeepWaiting() override { return !done; }
    bool done = false;
  };
  // The callback shares ownership, so the flag it sets outlives a caller that drops the result.
  // The wait ends with the first sweep that returns false.
  auto release = std::make_shared<Release>();
  // What is freed may have been the last to use something else.
  ContentStore::EachFrame(
      [release] { return release->done = !ContentStore::Sweep(ContentStore::From::kAnywhere); });
  return release;
}

void Resources::Reset() {
  store = nullptr;
  ContentStore::Clear();
}

}  // namespace engine
