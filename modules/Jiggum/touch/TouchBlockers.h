#pragma once
// Keep the toy from touches while something lies over it.
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"
#include "modules/Jiggum/touch/TouchInputSystem.h"

namespace Jiggum {

// As long as a finger is on its part of a canvas.
class HostUITouchDisabler : public engine::Component,
                            public engine::IPointerEnterHandler,
                            public engine::IPointerExitHandler {
 public:
  void OnPointerEnter(engine::PointerEvent&) override { TouchInputSystem::system->Deactivate(); }
  void OnPointerExit(engine::PointerEvent&) override { TouchInputSystem::system->Reactivate(); }
};

}  // namespace Jiggum
