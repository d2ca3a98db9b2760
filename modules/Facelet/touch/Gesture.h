#pragma once
// What fingers do, as those hear of it whom they touch.
#include "engine/core/Math.h"

namespace Facelet {

enum class GesturePhase { Started, Updated, Ended };

struct Gesture {
  GesturePhase phase = GesturePhase::Started;
  engine::Vector2 position, startPosition;  // pixels
  float distanceDelta = 0;                  // of a pinch: how much farther apart the fingers are, in pixels
  float rotationDelta = 0;                  // of a twist, in degrees
};

class IGestureTarget {
 public:
  virtual ~IGestureTarget() = default;
  virtual void Drag(const Gesture&) {}
  virtual void Pinch(const Gesture&) {}
  virtual void Twist(const Gesture&) {}
  virtual void DragEnded() {}
  virtual void GestureEnded() {}
};

}  // namespace Facelet
