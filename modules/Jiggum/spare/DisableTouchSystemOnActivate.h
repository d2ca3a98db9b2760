#pragma once
// Keeps all fingers from the toy for a while.
#include "engine/scene/Component.h"
#include "modules/Jiggum/touch/TouchInputSystem.h"

namespace Jiggum {

// As long as its object is there.
class DisableTouchSystemOnActivate : public engine::Component {
 public:
  void OnEnable() override {
    if (TouchInputSystem::system) TouchInputSystem::system->Deactivate();
  }
  void OnDisable() override {
    if (TouchInputSystem::system) TouchInputSystem::system->Reactivate();
  }
};

}  // namespace Jiggum
