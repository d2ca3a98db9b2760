/*
 * Keeps the scene and resource maps of the loaded scopes and looks paths up in them.
 * LoadAssetScope has to run before a scope's paths can be found, and UnloadAssetScope takes them
 * out again. A lookup goes through the scopes in order of name, and the first match wins.
 */
#include "framework/app/toys/ScopedAssetMap.h"

#include <map>

#include "engine/content/Resources.h"
#include "engine/core/Log.h"

using namespace engine;

namespace VornaletApp {

using Scopes = std::map<std::string, Ref<ScopedAssetMap>>;
static Scopes sceneMaps, resourceMaps;

// The index holds positions in m_Values, so it must be rebuilt whenever that vector changes.
void ScopedAssetMap::UpdateIndexes() {
  m_Indexes.clear();
  for (size_t i = 0; i < m_Values.size(); ++i) {
    const ScopedAssetMapValue& value = m_Values[i];
    if (auto known = m_Indexes.find(value.ScopedPath); known != m_Indexes.end()) {
      Log::Error("[ScopedAssetMap] A duplicated value for " + value.ScopedPath +
                 " already exist! Existing guid: " + m_Values[known->second].Guid +
                 ", new guid that will be skipped: " + value.Guid);
      // Skips the guid along with the path, so the later entry can't be found by either key.
      continue;
    }
    m_Indexes.emplace(value.ScopedPath, i);
    m_Indexes.emplace(value.Guid, i);
  }
}

const ScopedAssetMapValue& ScopedAssetMap::Find(const std::string& key) const {
  // Static, so that the returned reference stays valid when nothing is found.
  static const ScopedAssetMapValue none;
  auto found = m_Indexes.find(key);
  return found == m_Indexes.end() ? none : m_Values[found->second];
}

void ScopedAssetMap::LoadAssetScope(const std::string& scope) {
  // One map already present is enough to refuse the whole scope.
  if (sceneMaps.contains(scope) || resourceMaps.contains(scope))
    return Log::Error("[ScopedAssetMap] ScopedSceneMap already added with name: " + scope);
  // Either map may be missing: only those that load are entered.
  if (auto map = Resources::Load<ScopedAssetMap>(scope + "/ScopedSceneMap")) sceneMaps[scope] = map;
  if (auto map = Resources::Load<ScopedAssetMap>(scope + "/ScopedResourceMap")) resourceMaps[scope] = map;
}

static void Unload(Scopes& scopes, const std::string& scope, const char* kind) {
  auto found = scopes.find(scope);
  if (found == scopes.end())
    return Log::Error(std::string("[ScopedAssetMap] Could not unload ") + kind + " for scope: " + scope);
  // Unloading comes first because erase drops the entry that found points to.
  Resources::Unload(found->second.Get());
  scopes.erase(found);
}

void ScopedAssetMap::UnloadAssetScope(const std::string& scope) {
  Unload(sceneMaps, scope, "ScopedSceneMap");
  Unload(resourceMaps, scope, "ScopedResourceMap");
}

// Find also knows guids, so a guid given as the path comes back as itself.
static std::string FindGuid(const Scopes& scopes, const std::string& path) {
  for (const auto& [scope, map] : scopes)
    if (const std::string& guid = map->Find(path).Guid; !guid.empty()) return guid;
  return {};
}

MirelCore::SceneReference ScopedAssetMap::GetSceneReference(const std::string& path) {
  return MirelCore::SceneReference(FindGuid(sceneMaps, path));
}

// Unlike GetSceneReference, which wraps even an empty guid, this returns an empty Ref for an
// unknown path.
Ref<MirelCore::ResourceReference> ScopedAssetMap::GetResourceReference(const std::string& path) {
  std::string guid = FindGuid(resourceMaps, path);
  return guid.empty() ? Ref<MirelCore::ResourceReference>() : MakeAsset<MirelCore::ResourceReference>(guid);
}

}  // namespace VornaletApp
