/*
 * Declares the component that polls two device keys, and the single static event that every
 * instance reports through.
 */
#pragma once
// The device's own keys.
#include "engine/core/Event.h"
#include "modules/Jiggum/game/Master.h"

namespace Jiggum {

class HardwareButtons : public SubComponent {
 public:
  enum HardwareButton { Back, Options };
  static engine::Event<int>& OnHardwareButtonClick() {
    static engine::Event<int> event;
    return event;
  }
  void Tick() override;
};

}  // namespace Jiggum
