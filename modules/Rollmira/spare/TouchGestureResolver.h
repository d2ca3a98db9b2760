#pragma once
// Tells what a finger draws: a line to the side, one up or down, or a circle. It looks at the last few
// points.
//
//   TouchGestureResolver gesture(0.02f, 10);
//   gesture.TryAddGesturePoint(touch.Position / screen);      // every frame
//   if (gesture.GetCurrentTouchGestureType() == TouchGestureType::Circular) ...
#include <vector>

#include "engine/core/Math.h"

namespace Rollmira {

enum class TouchGestureType { None, Horizontal, Vertical, Circular };

struct GesturePoint {
  bool isSet = false;
  engine::Vector2 position, direction;                // of the step that led there
  float angle = 0, angleDeviation = 0, distance = 0;  // degrees; from the step before
};

class TouchGestureResolver {
 public:
  using Vector2 = engine::Vector2;
  explicit TouchGestureResolver(float addMemoryMinDistance = 0.02f, size_t gesturePointMemory = 10)
      : addMemoryPointMinDistance(addMemoryMinDistance), points_(gesturePointMemory) {}
  bool TryAddGesturePoint(Vector2 viewportPosition);  // false: too near to the last one
  TouchGestureType GetCurrentTouchGestureType() const { return type_; }
  void ResetGesturePoints();
  static float GetAngleDegrees(Vector2 a, Vector2 b);  // of the way from b to a, 0 to 360

  float addMemoryPointMinDistance, circularFilterSensitivity = 0.2f, verticalFilterSensitivity = 0.3f,
                                   horizontalFilterSensitivity = 0.3f, straightStrokeMax = 5,
                                   angularStrokeMax = 45, directionalConflictAngleMax = 90;

 private:
  void Classify();
  std::vector<GesturePoint> points_;  // a ring
  GesturePoint last_;                 // stays when the ring is emptied
  size_t next_ = 0, added_ = 0;
  TouchGestureType type_ = TouchGestureType::None;
};

}  // namespace Rollmira
