/*
 * Measures a touch's way and age for gestures, and projects its place on the screen into the
 * world. Gesture distances are scaled to 160 dpi first, so that the thresholds mean about the same
 * length on different screens. The projections use the camera passed in or else the router's,
 * which then has to exist.
 */
#include "toolkit/touch/STTouch.h"

#include <cmath>
#include <limits>

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/render/Camera.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;

namespace Toolkit {

static constexpr float kTapRadius = 30, kSlideWay = 60, kPanWay = 10;

// At 80 dpi the factor is 2, so 20 real pixels count as 40. A density of 0 or less leaves pixels
// as they are.
float STTouch::DPIFactor() { return Screen::Dpi() > 0 ? 160 / Screen::Dpi() : 1; }

float STTouch::Age() const { return static_cast<float>(Time::Now() - StartTime); }
bool STTouch::IsInTapTime() const { return Age() < timeForTap; }
bool STTouch::IsOutsideTapMovementThreshold() const { return Way().Length() >= kTapRadius; }
// A way of (50, 50) is about 71 long: a slide, but neither a vertical nor a horizontal one. A
// quick touch that moved 45 is neither a tap nor a slide.
bool STTouch::Slided() const { return IsInTapTime() && Way().Length() > kSlideWay; }
bool STTouch::VerticallySlided() const { return IsInTapTime() && std::abs(Way().y) > kSlideWay; }
bool STTouch::HorizontallySlided() const { return IsInTapTime() && std::abs(Way().x) > kSlideWay; }
bool STTouch::HorizontallyPanned() const {
  return std::abs(ComputeDIPos(Position - PrevPosition).x) > kPanWay;
}

static const Camera& Chosen(const Camera* camera) {
  return camera ? *camera : *RoradeVoriz::Instance()->MainCamera;
}

Ray STTouch::ToRay(Vector2 positionOffset, const Camera* camera) const {
  return Chosen(camera).ScreenRay(Position + positionOffset);
}

Vector3 STTouch::ScreenPositionAtDepth(float depth, const Camera* camera) const {
  return Chosen(camera).ScreenToWorld({Position.x, Position.y, depth});
}

Vector3 STTouch::ScreenPositionAtZ(Vector2 screen, float z, const Camera* camera) {
  const Camera& chosen = Chosen(camera);
  return chosen.ScreenToWorld({screen.x, screen.y, chosen.Owner().Position().z - z});
}

Vector3 STTouch::ScreenPositionAtPosition(const Vector3& position, const Camera* camera) const {
  return ScreenPositionAtDepth((position - Chosen(camera).Owner().Position()).Length(), camera);
}

Vector3 STTouch::ScreenPositionOnPlane(const Plane& plane, const Camera* camera) const {
  return WhereRayMeets(ToRay(camera), plane);
}

Vector3 STTouch::ScreenPositionAtDepthOnPlane(float z, const Camera* camera) const {
  return ScreenPositionOnPlane(Plane({0, 0, 1}, {0, 0, z}), camera);
}

float DistanceToRay(const Vector3& point, const Ray& ray) {
  // The cross product's length is the distance only if the direction has length 1.
  return Cross(ray.direction, point - ray.origin).Length();
}

Vector3 WhereRayMeets(const Ray& ray, const Plane& plane) {
  float speed = Dot(ray.direction, plane.normal);
  if (std::abs(speed) < 8 * std::numeric_limits<float>::min()) return ray.origin;
  // From z 10 straight down to the plane at z 2, speed is -1 and the distance 8, so the ray is
  // followed for 8. A negative value gives a point behind the start.
  return ray.At(-plane.DistanceTo(ray.origin) / speed);
}

}  // namespace Toolkit
