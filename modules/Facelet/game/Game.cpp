#include "modules/Facelet/game/Game.h"

#include "engine/device/Device.h"

namespace Facelet {

const char* PoseName(GameState state) {
  using enum GameState;
  switch (state) {
    case ZoomedInHead:
      return "Head";
    case ZoomedInBody:
      return "Chest";
    case ZoomedInLeftArm:
      return "LeftArm";
    case ZoomedInRightArm:
      return "RightArm";
    case ZoomedInLegs:
      return "Legs";
    default:
      return "";
  }
}

bool HasLittleMemory() {
  constexpr int kMegabytes = 700;
  const engine::SystemFacts& facts = engine::Device::Facts();
  return facts.graphicsMegabytes + facts.memoryMegabytes < kMegabytes;
}

}  // namespace Facelet
