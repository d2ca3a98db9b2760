#pragma once
// The module's own assets by the names that its code knows: "Victims.asset", "oldman.template".
#include <string>
#include <vector>

#include "framework/app/toys/ScopedAssetMap.h"
#include "framework/delivery/assets/ResourceReferenceLoader.h"

namespace Hushwick {

class ModuleAssets {
 public:
  // None (said in the log) when the module has no such asset.
  template <class T>
  static engine::Ref<T> Load(const std::string& name) {
    engine::Ref<MirelCore::ResourceReference> reference =
        VornaletApp::ScopedAssetMap::GetResourceReference(name);
    return reference ? MirelCore::ResourceReferenceLoader::Load<T>(reference.Get())->template Asset<T>()
                     : engine::Ref<T>();
  }
  // Set by the people's own table.
  static inline std::vector<std::string> (*VictimNamesOf)() = nullptr;
  static std::vector<std::string> VictimNames() {
    return VictimNamesOf ? VictimNamesOf()
                         : std::vector<std::string>{"oldman", "woman", "teenager", "twins", "boy"};
  }
};

}  // namespace Hushwick
