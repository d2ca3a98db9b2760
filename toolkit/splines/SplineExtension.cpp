/*
 * Answers questions about stretches of a spline: the value of a curve at a time, whether a place
 * is near a stretch, and how far along it lies. Places are first turned into the nearest time on
 * the spline, then compared with the start and end times. The event area does this for its objects
 * at the start and on each frame, and remembers who was inside to tell entering from staying.
 */
#include "toolkit/splines/SplineExtension.h"

#include <cmath>

using namespace engine;

namespace Toolkit {

void SplineExtension::Init(RudizazevaSpline& splineComponent) {
  spline = &splineComponent;
  splineComponent.RegisterSplineExtension(this);
}

// --- Values

void SplineExtensionValueCurve::Fields(FieldVisitor& f) {
  SplineExtension::Fields(f);
  f("valueCurve", valueCurve), f("startTime", startTime), f("endTime", endTime);
}

float SplineExtensionValueCurve::Evaluate(float splineTime) const {
  if (spline && spline->Loop()) {
    // Time 1.25 becomes 0.25 and -0.25 becomes 0.75. Exactly 1 is left alone, so that a range
    // ending at 1 still holds it.
    if (splineTime > 1) splineTime = std::fmod(splineTime, 1.0f);
    if (splineTime < 0) splineTime += 1;
  }
  return IsWithin(splineTime) ? valueCurve(InverseLerp(startTime, endTime, splineTime)) : 0;
}

// --- Areas

void SplineExtensionTriggerArea::Fields(FieldVisitor& f) {
  SplineExtension::Fields(f);
  f("startTime", startTime), f("endTime", endTime), f("radius", radius), f("useRadius", useRadius);
}

bool SplineExtensionTriggerArea::IsNear(const Vector3& position, const Vector3& onSpline) const {
  return !useRadius || Distance(position, onSpline) <= radius;
}

// Needs a spline, unlike the check by time, which compares numbers only.
bool SplineExtensionTriggerArea::IsWithinArea(const Vector3& position) const {
  SplinePositionTime nearest = spline->ClosestSplinePositionAndTime(position);
  return IsNear(position, nearest.position) && IsWithinArea(nearest.time);
}

float SplineExtensionTriggerArea::Evaluate(float splineTime) const {
  return InverseLerp(startTime, endTime, splineTime);
}

float SplineExtensionTriggerArea::Evaluate(const Vector3& position) const {
  SplinePositionTime nearest = spline->ClosestSplinePositionAndTime(position);
  return IsNear(position, nearest.position) ? Evaluate(nearest.time) : 0;
}

void SplineExtensionEventArea::Fields(FieldVisitor& f) {
  SplineExtensionTriggerArea::Fields(f);
  f("eventTriggerAgents", eventTriggerAgents), f("onEnter", onEnter), f("onUpdate", onUpdate),
      f("onExit", onExit);
}

void SplineExtensionEventArea::Check(bool init) {
  // New entries start as outside. The flags go by index, so they belong to a position in the list,
  // not to an object.
  isInArea_.resize(eventTriggerAgents.size());
  for (size_t i = 0; i < eventTriggerAgents.size(); ++i) {
    if (!eventTriggerAgents[i]) continue;
    Vector3 position = eventTriggerAgents[i]->Position();
    bool inside = IsWithinArea(position);
    // The new flag is stored before the events are raised. An object already inside at the start
    // gets onEnter, as its flag was still 0.
    bool was = std::exchange(isInArea_[i], inside);
    if (inside)
      (was ? onUpdate : onEnter)(Evaluate(position));
    else if (was && !init)
      onExit(Evaluate(position));
  }
}

}  // namespace Toolkit
