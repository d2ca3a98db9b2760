#pragma once
// Downloaded bundles, by name and version. A version is there whole or not at all.
#include <string>

#include "engine/core/Hash128.h"

namespace MirelCore {

class AssetBundleCache {
 public:
  static bool IsAssetBundleCached(const std::string& name, const engine::Hash128& version);
  static bool IsAssetBundleCached(const std::string& name);       // the version that the asset-bundle map names
  static std::string PathOf(const std::string& name, const engine::Hash128& version);
  static void RemoveOtherVersions(const std::string& name, const engine::Hash128& version);
  static void Remove(const std::string& name);
  static void Clear();
};

}  // namespace MirelCore
