/*
 * Walks along the spline from the area's start time, one spacing at a time, and puts a copy at the
 * end of each step. The first copy therefore stands one step behind the start, and the last may
 * lie a little past endTime.
 */
#include "toolkit/spare/PopulateOverPath.h"

#include "engine/scene/World.h"

using namespace engine;

namespace Toolkit {

void PopulateOverPath::Fields(FieldVisitor& f) {
  f("spline", spline), f("populationArea", populationArea), f("cloneObject", cloneObject),
      f("spacing", spacing);
  f("offset", offset), f("normalOffset", normalOffset), f("rotationMode", rotationMode);
}

void PopulateOverPath::OnStart() {
  float t = populationArea->startTime;
  while (t < populationArea->endTime) {
    Vector3 direction = spline->GetDirection(t);
    // Steps straight ahead, then goes back to the nearest place on the spline, so in bends the
    // distance is approximate.
    SplinePositionTime next =
        spline->ClosestSplinePositionAndTime(spline->GetPoint(t) + direction * spacing, 16);
    // Without progress in time the loop would never end.
    if (next.time <= t) return;  // no room for another one
    Vector3 normal = spline->GetNormal(next.time);
    Quaternion rotation = cloneObject->Rotation();
    if (rotationMode != CloneRotationMode::None)
      rotation = rotation *
                 Quaternion::LookRotation(rotationMode == CloneRotationMode::Direction ? direction : normal);
    // Turns normalOffset so that its x points along the normal.
    Vector3 position = next.position + offset + Quaternion::FromTo({1, 0, 0}, normal) * normalOffset;
    InstantiateAt(&*cloneObject, position, rotation)->SetParent(&Owner());
    t = next.time;
  }
}

}  // namespace Toolkit
