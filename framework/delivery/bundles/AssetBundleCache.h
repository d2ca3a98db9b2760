#pragma once
// Downloaded bundles, by name and version. A version is there whole or not at all.
#include <memory>
#include <string>

#include "engine/core/Hash128.h"

namespace engine {
class WebRequest;
}

namespace MirelCore {

struct AssetBundleMetadata;

class AssetBundleCache {
 public:
  static bool IsAssetBundleCached(const std::string& name, const engine::Hash128& version);
  static bool IsAssetBundleCached(const std::string& name);  // the version that the asset-bundle map names
  // Throws std::invalid_argument for a name that is none for a file.
  static std::string PathOf(const std::string& name, const engine::Hash128& version);
  // Downloads a bundle into the cache. Whoever asks for it meanwhile gets the same download. A file that
  // doesn't match its checksums isn't kept.
  static std::shared_ptr<engine::WebRequest> Fetch(const AssetBundleMetadata& bundle,
                                                   const std::string& address);
  // False when something can't be removed.
  static bool RemoveOtherVersions(const std::string& name, const engine::Hash128& version);
  static void Remove(const std::string& name);
  static void Clear();
};

}  // namespace MirelCore
