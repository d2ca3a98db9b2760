/*
 * Hands out one shared event system, making it on first use and again if the held one is gone.
 */
#include "framework/base/scenes/EventSystemProvider.h"

#include "engine/content/Resources.h"
#include "engine/scene/World.h"
#include "engine/ui/EventSystem.h"

using namespace engine;

namespace MirelCore {

Ref<EventSystem> EventSystemProvider::EventSystem() {
  static Ref<engine::EventSystem> held;
  if (!held) {
    Ref<SceneObject> prefab = Resources::Load<SceneObject>("EventSystem");
    if (prefab) held = Instantiate(prefab)->Get<engine::EventSystem>();
    // Covers both a missing template and one whose object has no event system on it.
    if (!held) held = SceneObject::Create("EventSystem")->Add<engine::EventSystem>();
  }
  World::KeepForever(held->Owner());
  return held;
}

}  // namespace MirelCore
