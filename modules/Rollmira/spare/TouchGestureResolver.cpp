/*
 * Keeps the last points of a stroke in a ring and names the stroke by how its steps bend. A point
 * far enough from the one before is stored with its direction and its turn, and then the whole
 * ring is counted again. Steps that hardly turn speak for a line, moderate turns for a circle.
 */
#include "modules/Rollmira/spare/TouchGestureResolver.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Rollmira {

float TouchGestureResolver::GetAngleDegrees(Vector2 a, Vector2 b) {
  Vector2 way = a - b;
  // The arc tangent gives -180 to 180; straight down is -90 and becomes 270.
  float angle = std::atan2(way.y, way.x) * kRadToDeg;
  return angle < 0 ? angle + 360 : angle;
}

void TouchGestureResolver::ResetGesturePoints() {
  std::fill(points_.begin(), points_.end(), GesturePoint());
  next_ = added_ = 0;
  type_ = TouchGestureType::None;
}

static float AngleBetween(Vector2 a, Vector2 b) {
  float lengths = a.Length() * b.Length();
  if (lengths < 1e-15f) return 0;
  // Rounding can push the cosine just past 1, where acos has no result, hence the clamp.
  return std::acos(std::clamp((a.x * b.x + a.y * b.y) / lengths, -1.f, 1.f)) * kRadToDeg;
}

bool TouchGestureResolver::TryAddGesturePoint(Vector2 viewportPosition) {
  Vector2 way = viewportPosition - last_.position;
  float distance = way.Length();
  // The first point after a reset is taken however near it lies.
  if (added_ > 0 && distance <= addMemoryPointMinDistance) return false;
  GesturePoint& point = points_[next_];
  point.isSet = true;
  point.direction = distance > 1e-5f ? way / distance : Vector2();
  point.angle = GetAngleDegrees(viewportPosition, last_.position);
  point.angleDeviation = AngleBetween(point.direction, last_.direction);
  point.position = viewportPosition;
  point.distance = distance;
  last_ = point;
  next_ = (next_ + 1) % points_.size();
  ++added_;
  Classify();
  return true;
}

// The first point of a stroke has no step before it, and says nothing.
void TouchGestureResolver::Classify() {
  // Slot 0 holds the first point until the ring wraps. With ten slots, four points count slots 1
  // to 3, and eleven count all ten.
  size_t start = added_ <= points_.size() ? 1 : 0, end = std::min(added_, points_.size());
  int conflicts = 0, vertical = 0, horizontal = 0, angular = 0;
  for (size_t i = start; i < end; ++i) {
    const GesturePoint& point = points_[i];
    conflicts += point.angleDeviation > directionalConflictAngleMax;
    // By default a turn of 3 degrees counts for a line, 20 for a circle, 60 for neither, and 120
    // is a conflict that rules the circle out.
    if (point.angleDeviation < straightStrokeMax)
      ++(std::abs(point.direction.x) < std::abs(point.direction.y) ? vertical : horizontal);
    else
      angular += point.angleDeviation < angularStrokeMax;
  }
  auto share = [&](int count) {
    return end > start ? static_cast<float>(count) / static_cast<float>(end - start) : 0;
  };
  type_ = TouchGestureType::None;
  // Of nine steps, 4 angular, 3 horizontal and 2 vertical make a circle, as 4 / 9 is above 0.2.
  // Without a circle, equal counts of vertical and horizontal give None.
  if (conflicts == 0 && angular > horizontal && share(angular) > circularFilterSensitivity)
    type_ = TouchGestureType::Circular;
  else if (vertical > horizontal && share(vertical) > verticalFilterSensitivity)
    type_ = TouchGestureType::Vertical;
  else if (horizontal > vertical && share(horizontal) > horizontalFilterSensitivity)
    type_ = TouchGestureType::Horizontal;
}

}  // namespace Rollmira
