#pragma once
// Loads the bundles that the app itself needs, and keeps them for the whole run.
#include <memory>
#include <string>
#include <vector>

#include "framework/base/objects/Singleton.h"

namespace MirelCore {
class AssetBundleReference;
}

namespace VornaletBundle {

class ProjectAssetBundleManager : public MirelCore::Singleton<ProjectAssetBundleManager> {
 public:
  static constexpr const char* kObjectName = "ProjectAssetBundleManager";
  engine::Routine InitializeAsync() { return LoadProjectAssetBundlesAsync(); }
  // One after the other; the first that fails ends it.
  engine::Routine LoadProjectAssetBundlesAsync();
  void ReleaseProjectAssetBundles();
  static std::vector<std::string> GetAllProjectAssetBundleNamesToLoad();

 private:
  std::vector<std::shared_ptr<MirelCore::AssetBundleReference>> m_LoadedProjectAssetBundles;
};

}  // namespace VornaletBundle
