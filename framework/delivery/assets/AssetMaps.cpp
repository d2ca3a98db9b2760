/*
 * Fetches the resource and scene maps from the resource store and turns asset paths into
 * references that hold only a guid. The lookups that need a map go through Instance() on each
 * call, so without that map they throw instead of returning something empty. A scene's load path
 * isn't stored in its map; it is worked out from the asset path.
 */
#include "engine/content/Resources.h"
#include "engine/core/Text.h"
#include "framework/delivery/assets/ResourceMap.h"
#include "framework/delivery/assets/ResourceReference.h"
#include "framework/delivery/assets/SceneMap.h"
#include "framework/delivery/assets/SceneReference.h"

using namespace engine;

namespace MirelCore {

template <class Map>
static Ref<Map> LoadMap(const char* path, const char* missing) {
  Ref<Map> map = Resources::Load<Map>(path);
  if (!map) throw std::logic_error(missing);
  return map;
}

Ref<ResourceMap> ResourceMap::Instance() {
  return LoadMap<ResourceMap>("ResourceMap", "Could not load resource map.");
}
Ref<SceneMap> SceneMap::Instance() { return LoadMap<SceneMap>("SceneMap", "Could not load scene map."); }

Ref<ResourceReference> ResourceMap::GetResourceReference(const std::string& assetPath) {
  // Find gets an asset path here, but a guid in the lookups of the header.
  return MakeAsset<ResourceReference>(Instance()->Find(assetPath).Guid);
}

SceneReference SceneMap::GetSceneReference(const std::string& assetPath) {
  return SceneReference(Instance()->Find(assetPath).Guid);
}

std::string SceneMap::AssetPathToScenePath(const std::string& assetPath) {
  size_t name = assetPath.rfind('/');
  size_t dot = assetPath.rfind('.');
  // A dot starts an extension only behind the last slash. In "Assets/v1.2/Room" the dot at 9 lies
  // before the slash at 11, so nothing is cut off.
  std::string path = dot == std::string::npos || (name != std::string::npos && dot < name)
                         ? assetPath
                         : assetPath.substr(0, dot);
  // The folder name is compared in lower case, but the path is returned with its own case.
  if (ToLower(path).starts_with("packages")) return path;
  // Without a slash there is no first folder to drop and the result is empty: "Room.scene" becomes
  // "Room", then "".
  size_t first = path.find('/');
  return first == std::string::npos ? std::string() : path.substr(first + 1);
}

std::string SceneReference::AssetBundleName() const { return SceneMap::GetAssetBundleName(m_Guid); }
std::string SceneReference::AssetPath() const { return SceneMap::GetAssetPath(m_Guid); }
std::string SceneReference::ScenePath() const { return SceneMap::GetScenePath(m_Guid); }

}  // namespace MirelCore
