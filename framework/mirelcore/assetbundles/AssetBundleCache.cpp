/*
 * Keeps each bundle at bundles/name/version under the app's cache folder, and answers whether one
 * is there. Every path to a bundle is built through Folder, which throws on a name it can't
 * accept, so a bad name ends in an exception and not in a lookup or a removal. Failures of the
 * file system itself are swallowed: a lookup then says no, and a removal does what it can.
 */
#include "framework/mirelcore/assetbundles/AssetBundleCache.h"

#include <filesystem>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/device/Application.h"
#include "framework/mirelcore/assetbundles/AssetBundleMap.h"

using namespace engine;
namespace fs = std::filesystem;

namespace MirelCore {

static fs::path Root() { return fs::path(Application::Where().cache) / "bundles"; }

// Names come from a host: they are file names here, and never lead out of the cache.
static fs::path Folder(const std::string& name) {
  // The length of 3 brings the NUL into the set, which would otherwise end at the backslash.
  if (name.empty() || name[0] == '.' || name.find_first_of("/\\\0", 0, 3) != std::string::npos)
    throw std::invalid_argument("\"" + name + "\" is no name for a bundle.");
  return Root() / name;
}

std::string AssetBundleCache::PathOf(const std::string& name, const Hash128& version) {
  return (Folder(name) / version.ToText()).string();
}

bool AssetBundleCache::IsAssetBundleCached(const std::string& name, const Hash128& version) {
  std::error_code error;
  // An empty version counts as not cached, before the name is even looked at.
  return !version.Empty() && fs::is_regular_file(PathOf(name, version), error);
}
bool AssetBundleCache::IsAssetBundleCached(const std::string& name) {
  return IsAssetBundleCached(name, AssetBundleMap::Instance().GetAssetBundleVersionHash(name));
}

void AssetBundleCache::RemoveOtherVersions(const std::string& name, const Hash128& version) {
  // With the error code a missing folder gives an empty loop, not an exception.
  std::error_code error;
  for (const auto& entry : fs::directory_iterator(Folder(name), error))
    if (entry.path().filename() != version.ToText()) fs::remove_all(entry.path(), error);
}

void AssetBundleCache::Remove(const std::string& name) {
  std::error_code error;
  fs::remove_all(Folder(name), error);
}
void AssetBundleCache::Clear() {
  std::error_code error;
  fs::remove_all(Root(), error);
}

}  // namespace MirelCore
