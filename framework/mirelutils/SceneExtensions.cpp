/*
 * Gives a renderer's world bounds, or an empty box at its owner's position when those bounds have
 * no size.
 */
#include "framework/mirelutils/SceneExtensions.h"

#include "engine/render/Renderer.h"

using namespace engine;

namespace MirelUtils {

Bounds RendererExtensions::GetBounds(const Renderer& renderer) {
  Bounds bounds = renderer.WorldBounds();
  if (bounds.Size() == Vector3()) return {renderer.Owner().Position(), {}};
  return bounds;
}

}  // namespace MirelUtils
