#pragma once
// Where each scene lies, and the path under which the engine loads it.
#include "framework/delivery/assets/AssetMap.h"

namespace MirelCore {

struct SceneReference;

struct SceneMapValue {
  std::string AssetPath, Guid, AssetBundleName;
  void Fields(engine::FieldVisitor& f) {
    f("AssetPath", AssetPath), f("Guid", Guid), f("AssetBundleName", AssetBundleName);
  }
};

class SceneMap : public AssetMap<SceneMapValue> {
 public:
  static engine::Ref<SceneMap> Instance();  // throws std::logic_error when the store has none
  static bool Contains(const std::string& guid) { return Instance()->HasValueForGuid(guid); }
  static std::string GetAssetBundleName(const std::string& guid) {
    return Instance()->Find(guid).AssetBundleName;
  }
  static std::string GetAssetPath(const std::string& guid) { return Instance()->Find(guid).AssetPath; }
  static std::string GetScenePath(const std::string& guid) {
    return AssetPathToScenePath(GetAssetPath(guid));
  }
  static SceneReference GetSceneReference(const std::string& assetPath);
  // "Assets/Content/Hushwick/Scenes/Room.scene" gives "Content/Hushwick/Scenes/Room"; paths under "Packages"
  // keep their first folder.
  static std::string AssetPathToScenePath(const std::string& assetPath);
};

}  // namespace MirelCore
