#pragma once
// A module names its own scenes and assets by paths in its own folders: "Victims.asset", "Room.scene". While
// the module runs, these maps turn such a path into a reference.
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"
#include "framework/delivery/assets/ResourceReference.h"
#include "framework/delivery/assets/SceneReference.h"

namespace VornaletApp {

struct ScopedAssetMapValue {
  std::string Guid, ScopedPath;
  void Fields(engine::FieldVisitor& f) { f("Guid", Guid), f("ScopedPath", ScopedPath); }
};

class ScopedAssetMap : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Values", m_Values); }
  void OnLoaded() override { UpdateIndexes(); }
  const std::vector<ScopedAssetMapValue>& Values() const { return m_Values; }
  void SetValues(std::vector<ScopedAssetMapValue> values) {
    m_Values = std::move(values);
    UpdateIndexes();
  }
  // An empty value when there is none. Paths and guids are both keys.
  const ScopedAssetMapValue& Find(const std::string& key) const;

  // The maps of a module: "<scope>/ScopedSceneMap" and "<scope>/ScopedResourceMap" in the resource store.
  static void LoadAssetScope(const std::string& scopeName);
  static void UnloadAssetScope(const std::string& scopeName);
  static MirelCore::SceneReference GetSceneReference(const std::string& scopedPath);  // empty when unknown
  static engine::Ref<MirelCore::ResourceReference> GetResourceReference(
      const std::string& scopedPath);  // or none

 private:
  void UpdateIndexes();
  std::vector<ScopedAssetMapValue> m_Values;
  std::unordered_map<std::string, size_t> m_Indexes;
};

}  // namespace VornaletApp
