/*
 * Climbs from an object to the root, putting each parent's name in front of the key.
 */
#include "framework/pictures/flipbooks/ChildKey.h"

#include "engine/scene/SceneObject.h"

namespace MirelMesh {

std::string ChildKey(const engine::SceneObject& root, const engine::SceneObject& object, char separator) {
  // For an object elsewhere the climb below would never meet root.
  if (!object.IsBelow(root)) return {};
  std::string key;
  for (const engine::SceneObject* at = &object; at != &root; at = at->Parent())
    key = key.empty() ? at->Name() : at->Name() + separator + key;
  return key;
}

}  // namespace MirelMesh
