/*
 * Answers small questions that the doll's scene shares: sizes that fit the screen, pose names for
 * the near views, and whether the device is short of memory.
 */
#include "modules/Facelet/game/Game.h"

#include "engine/device/Device.h"
#include "engine/device/Screen.h"

namespace Facelet {

float Pixels(float ofTallScreen) {
  // On a screen 1024 pixels high, 100 becomes 50.
  return ofTallScreen * static_cast<float>(engine::Screen::Height()) / 2048;
}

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
