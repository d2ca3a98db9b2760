#pragma once
// Small questions about objects of a scene.
#include <deque>

#include "engine/scene/Component.h"

namespace engine {
class Renderer;
}

namespace MirelUtils {

class ComponentExtensions {
 public:
  // The first T on the component's object or below it, depth first, or else level by level: then children win
  // over grandchildren. None when there is no such thing.
  template <class T>
  static engine::Ref<T> GetComponentInChildren(const engine::Component& comp, bool includeInactive,
                                               bool breadthFirst = false) {
    engine::Inactive inactive = includeInactive ? engine::Inactive::kInclude : engine::Inactive::kSkip;
    if (!breadthFirst) return comp.GetBelow<T>(inactive);
    std::deque<engine::SceneObject*> waiting{&comp.Owner()};
    for (; !waiting.empty(); waiting.pop_front()) {
      engine::SceneObject& object = *waiting.front();
      if (!includeInactive && !object.IsActive()) continue;
      if (engine::Ref<T> found = object.Get<T>()) return found;
      waiting.insert(waiting.end(), object.Children().begin(), object.Children().end());
    }
    return nullptr;
  }
};

class RendererExtensions {
 public:
  // In the world. What has no size lies at the renderer's place, not at the origin.
  static engine::Bounds GetBounds(const engine::Renderer& renderer);
  // Around everything that is drawn on the object and below it; a point where it stands when nothing is.
  static engine::Bounds GetBoundsBelow(const engine::SceneObject& object);
};

}  // namespace MirelUtils
