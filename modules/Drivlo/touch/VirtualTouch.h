#pragma once
// The pointer in one frame, whether it is a finger or a mouse.
#include "engine/input/Input.h"

namespace Drivlo {

struct VirtualTouch {
  engine::Vector3 position;  // pixels; when something was just taken: the point of the world where it is held
  engine::Vector3 rawPosition;
  engine::Vector2 deltaPosition;
  float deltaTime = 0;
  engine::TouchPhase phase = engine::TouchPhase::kBegan;
  int touchIndex = 0;

  VirtualTouch() = default;
  explicit VirtualTouch(const engine::Touch& touch)
      : position(touch.position),
        rawPosition(touch.position),
        deltaPosition(touch.delta),
        deltaTime(touch.deltaTime),
        phase(touch.phase),
        touchIndex(touch.finger) {}
  bool IsOver() const {
    return phase == engine::TouchPhase::kEnded || phase == engine::TouchPhase::kCancelled;
  }
};

}  // namespace Drivlo
