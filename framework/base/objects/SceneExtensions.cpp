/*
 * Finds the world bounds of one renderer or of a whole subtree.
 */
#include "framework/base/objects/SceneExtensions.h"

#include "engine/render/Renderer.h"

using namespace engine;

namespace MirelUtils {

Bounds RendererExtensions::GetBounds(const Renderer& renderer) {
  Bounds bounds = renderer.WorldBounds();
  if (bounds.Size() == Vector3()) return {renderer.Owner().Position(), {}};
  return bounds;
}

Bounds RendererExtensions::GetBoundsBelow(const SceneObject& object) {
  Bounds all{object.Position(), {}};
  bool first = true;
  for (const Ref<Renderer>& renderer : object.GetAllBelow<Renderer>()) {
    Bounds bounds = GetBounds(*renderer);
    // The first box replaces the starting point; growing from that point would pull the object's
    // own position into the result, even far from anything drawn.
    if (std::exchange(first, false))
      all = bounds;
    else
      all.Encapsulate(bounds);
  }
  return all;
}

}  // namespace MirelUtils
