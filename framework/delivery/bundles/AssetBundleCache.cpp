/*
 * Keeps downloaded bundles on disk, one folder per name with one file per version, so that
 * versions can lie side by side until the others are removed. Whether a bundle is cached is read
 * from the disk each time, not from a list. Fetch shares a running download between callers and
 * leaves the checks of size and checksums to the web request.
 */
#include "framework/delivery/bundles/AssetBundleCache.h"

#include <filesystem>
#include <map>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/device/Application.h"
#include "engine/net/WebRequest.h"
#include "framework/delivery/bundles/AssetBundleMap.h"

using namespace engine;
namespace fs = std::filesystem;

namespace MirelCore {

static fs::path Root() { return fs::path(Application::Where().cache) / "bundles"; }

// Names are file names here, and never lead out of the cache.
static bool IsFileName(const std::string& name) {
  // The length 3 is given so that the zero character counts as forbidden too. Refusing a leading
  // dot rules out "." and "..".
  return !name.empty() && name[0] != '.' && name.find_first_of("/\\\0", 0, 3) == std::string::npos;
}
static fs::path Folder(const std::string& name) {
  if (!IsFileName(name)) throw std::invalid_argument("\"" + name + "\" is no name for a bundle.");
  return Root() / name;
}

std::string AssetBundleCache::PathOf(const std::string& name, const Hash128& version) {
  return (Folder(name) / version.ToText()).string();
}

// The name is tested before PathOf, which would throw for a bad one. An empty version, which the
// map gives for an unknown bundle, is never cached.
bool AssetBundleCache::IsAssetBundleCached(const std::string& name, const Hash128& version) {
  std::error_code error;
  return !version.Empty() && IsFileName(name) && fs::is_regular_file(PathOf(name, version), error);
}
bool AssetBundleCache::IsAssetBundleCached(const std::string& name) {
  return IsAssetBundleCached(name, AssetBundleMap::Instance().GetAssetBundleVersionHash(name));
}

std::shared_ptr<WebRequest> AssetBundleCache::Fetch(const AssetBundleMetadata& bundle,
                                                    const std::string& address) {
  // Keyed by file, so two versions of a bundle download separately. The weak pointers don't keep a
  // download alive; its callers must.
  static std::map<std::string, std::weak_ptr<WebRequest>> running;
  const std::string &name = bundle.Name, file = PathOf(name, bundle.VersionHash);
  std::shared_ptr<WebRequest> request = running[file].lock();
  if (request && request->IsRunning()) return request;
  std::error_code error;
  // Clears whatever has the wrong kind: a file where the folder belongs, or a folder where the
  // file belongs. Either would block the download.
  if (!fs::is_directory(Folder(name), error)) fs::remove(Folder(name), error);
  if (fs::is_directory(file, error)) fs::remove_all(file, error);
  fs::create_directories(Folder(name), error);  // without it the request says why the file can't be written
  request = std::make_shared<WebRequest>(address);
  request->SaveTo(file);
  request->ExpectChecksum(bundle.Crc);
  request->ExpectFile(bundle.Size, bundle.Sha256);
  request->Send();
  running[file] = request;
  return request;
}

bool AssetBundleCache::RemoveOtherVersions(const std::string& name, const Hash128& version) {
  std::error_code error;
  bool removed = true;
  for (const auto& entry : fs::directory_iterator(Folder(name), error))
    if (entry.path().filename() != version.ToText())
      removed &= fs::remove_all(entry.path(), error) != static_cast<uintmax_t>(-1);
  return removed;
}

void AssetBundleCache::Remove(const std::string& name) {
  std::error_code error;
  if (IsFileName(name)) fs::remove_all(Folder(name), error);
}
void AssetBundleCache::Clear() {
  std::error_code error;
  fs::remove_all(Root(), error);
}

}  // namespace MirelCore
