#pragma once
#include "engine/core/Object.h"

namespace engine {
class EventSystem;
}

namespace MirelCore {

// The one event system of all canvases. It survives scene changes; start-up asks for it before the first
// scene.
class EventSystemProvider {
 public:
  // Made from the resource store's template "EventSystem", or a plain one when there is none.
  static engine::Ref<engine::EventSystem> EventSystem();
};

}  // namespace MirelCore
