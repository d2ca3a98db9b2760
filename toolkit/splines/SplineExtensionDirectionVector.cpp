/*
 * Keeps directions at chosen times of a spline and blends between them. RefreshFromSpline
 * recomputes those that depend on the curve or on an object; GetInterpolatedDirectionVector reads
 * only the stored results, so it shows changes to the spline after the next refresh.
 */
#include "toolkit/splines/SplineExtensionDirectionVector.h"

using namespace engine;

namespace Toolkit {

void DirectionVector::Fields(FieldVisitor& f) {
  f("time", time), f("direction", direction), f("directionOffset", directionOffset),
      f("directionMode", directionMode);
  f("lookAtTransform", lookAtTransform), f("predefinedDirectionMode", predefinedDirectionMode);
}

static Vector3 Predefined(PredefinedDirectionModes mode, const Vector3& forward, const Vector3& left) {
  switch (mode) {
    case PredefinedDirectionModes::Forward:
      return forward;
    case PredefinedDirectionModes::Back:
      return -forward;
    case PredefinedDirectionModes::Left:
      return left;
    case PredefinedDirectionModes::Right:
      return -left;
    case PredefinedDirectionModes::Up:
      // With forward (0, 0, 1) and left (-1, 0, 0) the cross product is (0, -1, 0), which is down;
      // hence the minus for up.
      return -Cross(forward, left);
    case PredefinedDirectionModes::Down:
      return Cross(forward, left);
  }
  return forward;
}

void DirectionVector::Update(RudizazevaSpline& spline) {
  Vector3 base;
  if (directionMode == DirectionMode::Predefined)
    base = Predefined(predefinedDirectionMode, spline.GetDirection(time), spline.GetNormal(time));
  else if (directionMode == DirectionMode::Transform && lookAtTransform)
    base = (lookAtTransform->Position() - spline.GetPoint(time)).Normalized();
  else
    return;
  direction = (base + directionOffset).Normalized();
}

void SplineExtensionDirectionVector::Fields(FieldVisitor& f) {
  SplineExtension::Fields(f);
  f("directionVectors", directionVectors);
}

void SplineExtensionDirectionVector::RefreshFromSpline() {
  if (!spline) return;
  for (DirectionVector& vector : directionVectors) vector.Update(*spline);
}

Vector3 SplineExtensionDirectionVector::GetInterpolatedDirectionVector(float t) const {
  // The list needn't be sorted, since one pass finds the outermost times and the neighbours of t.
  // An empty list throws std::out_of_range at at(0).
  const DirectionVector *first = &directionVectors.at(0), *last = first, *before = nullptr, *after = nullptr;
  for (const DirectionVector& v : directionVectors) {
    if (v.time < first->time) first = &v;
    if (v.time >= last->time) last = &v;
    if (v.time <= t && (!before || v.time > before->time)) before = &v;
    if (v.time > t && (!after || v.time < after->time)) after = &v;
  }
  if (before && after)
    return Lerp(before->direction, after->direction, InverseLerp(before->time, after->time, t));
  // Beyond the outermost times there is only one neighbour. An open spline holds its direction,
  // and so does a loop whose times are all the same, which leaves nothing to blend.
  if (!spline || !spline->Loop() || first->time == last->time) return (before ? last : first)->direction;
  // Between the last one and the first one of the next round.
  float way = 1 - last->time + first->time;
  // With times 0.2 and 0.8 the way across the seam is 0.4. At 0.9, 0.1 of it is gone, a quarter;
  // at 0.1 it is 0.3, three quarters.
  float gone = before ? t - last->time : 1 - last->time + t;
  return Lerp(last->direction, first->direction, gone / way);
}

}  // namespace Toolkit
