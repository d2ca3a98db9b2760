#pragma once
// Where each referenced asset lies: in a bundle, in the resource store, or in neither.
#include "framework/delivery/assets/AssetMap.h"

namespace MirelCore {

class ResourceReference;

struct ResourceMapValue {
  std::string AssetPath, Guid;
  std::string AssetBundleName;  // empty: in no bundle
  std::string ResourcePath;     // empty: not in the resource store
  void Fields(engine::FieldVisitor& f) {
    f("AssetPath", AssetPath), f("Guid", Guid), f("AssetBundleName", AssetBundleName),
        f("ResourcePath", ResourcePath);
  }
};

class ResourceMap : public AssetMap<ResourceMapValue> {
 public:
  static engine::Ref<ResourceMap> Instance();  // throws std::logic_error when the store has none
  static bool Contains(const std::string& guid) { return Instance()->HasValueForGuid(guid); }
  static std::string GetAssetBundleName(const std::string& guid) {
    return Instance()->Find(guid).AssetBundleName;
  }
  static std::string GetAssetPath(const std::string& guid) { return Instance()->Find(guid).AssetPath; }
  static std::string GetResourcePath(const std::string& guid) { return Instance()->Find(guid).ResourcePath; }
  static engine::Ref<ResourceReference> GetResourceReference(const std::string& assetPath);
};

}  // namespace MirelCore
