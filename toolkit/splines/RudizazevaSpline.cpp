/*
 * Turns a time from 0 to 1 into a place, direction or velocity on a chain of cubic Beziers, and
 * searches for the time nearest to a place. GetPoint and GetVelocity go through Find, which maps
 * the time, picks the segment and sees to it that UpdateSpline has run once. Direction, normal,
 * length and the search sample GetPoint, so reversal, time shift and offset reach them through it.
 */
#include "toolkit/splines/RudizazevaSpline.h"

#include <algorithm>
#include <cmath>

#include "framework/base/values/MathUtil.h"
#include "toolkit/splines/SplineExtension.h"

using namespace engine;

namespace Toolkit {

static constexpr float kStep = 0.001f;  // between two points that tell a direction

void RudizazevaSpline::Fields(FieldVisitor& f) {
  f("points", points), f("transformNodes", transformNodes), f("loop", loop), f("reverse", reverse);
  f("timeModulus", timeModulus), f("timeOffset", timeOffset), f("positionOffset", positionOffset);
  f("splineTransform", splineTransform), f("scaleMode", scaleMode), f("splineExtensions", splineExtensions);
  f("modes", modes), f("fixedVelocityOnNewNode", fixedVelocityOnNewNode);
  f("moveTransformsAsBeziers", moveTransformsAsBeziers),
      f("exportWithNodeStructure", exportWithNodeStructure);
}

void RudizazevaSpline::SetPoints(std::vector<Vector3> newPoints) { points = std::move(newPoints); }

// --- Places

void RudizazevaSpline::UpdateSpline(bool triggerUpdateEvent) {
  updated_ = true;
  const SceneObject& own = Owner();
  Vector3 scale = scaleMode == SplineScaleMode::Local ? own.LocalScale() : own.LossyScale();
  // The old matrix is kept to tell whether the object moved. When only tied objects move, their
  // new places are taken over, but no event comes.
  Matrix4 before = std::exchange(splineTransformMx_, Matrix4::Compose(own.Position(), own.Rotation(), scale));
  tied_.assign(transformNodes.size(), std::nullopt);
  for (size_t i = 0; i < transformNodes.size(); ++i)
    if (const TransformNode& node = transformNodes[i]; node.enabled && node.transform)
      tied_[i] = Space().InverseTransformPoint(node.transform->Position());
  if (triggerUpdateEvent && !(before == splineTransformMx_)) onTriggerUpdate();
}

// Reversal comes before the shift, whose sign turns with it: at timeOffset 0.5, time 0.25 becomes
// 0.75, or 0.75 - 0.5 = 0.25 when reversed. fmod keeps the sign, so a negative rest is lifted by
// 1.
float RudizazevaSpline::MapTime(float t) const {
  if (reverse) t = 1 - t;
  if (timeModulus) t = std::fmod(reverse ? t - timeOffset : t + timeOffset, 1.0f);
  return t < 0 ? t + 1 : t;
}

RudizazevaSpline::Place RudizazevaSpline::Find(float t) {
  if (!updated_) UpdateSpline();
  if (NodeCount() < 1) throw std::out_of_range("A spline needs four points.");
  // Of 7 points, 2 segments: time 0.75 gives place 1.5, halfway through the segment that starts at
  // point 3. Time 1 gives 2.0, which the min keeps in that segment, at its end.
  float place = Clamp01(MapTime(t)) * static_cast<float>(NodeCount());
  int segment = std::min(static_cast<int>(place), NodeCount() - 1);
  return {static_cast<size_t>(segment) * 3, place - static_cast<float>(segment)};
}

Vector3 RudizazevaSpline::GetPoint(float t) {
  const auto [i, place] = Find(t);
  Vector3 point = MirelUtils::MathUtil::Bezier(InversePoint(i), InversePoint(i + 1), InversePoint(i + 2),
                                               InversePoint(i + 3), place);
  return splineTransformMx_.Point(point + positionOffset);
}

Vector3 RudizazevaSpline::GetVelocity(float t) {
  const auto [i, place] = Find(t);
  return splineTransformMx_.Direction(MirelUtils::MathUtil::BezierTangent(
      InversePoint(i), InversePoint(i + 1), InversePoint(i + 2), InversePoint(i + 3), place));
}

Vector3 RudizazevaSpline::Step(float t, bool clampDirection) {
  // Time 1 moves back to 0.998, so that the pair 0.998 and 0.999 stays clear of the clamp in Find.
  if (clampDirection && !loop && t > 1 - kStep) t = 1 - 2 * kStep;
  return GetPoint(t + kStep) - GetPoint(t);
}

Vector3 RudizazevaSpline::GetDirection(float t, bool clampDirection) {
  return Step(t, clampDirection).Normalized();
}

Vector3 RudizazevaSpline::GetNormal(float t, bool clampDirection) {
  return Cross(Step(t, clampDirection), {0, 1, 0}).Normalized();
}

float RudizazevaSpline::GetLength(float resolution) {
  float length = 0;
  Vector3 last = GetPoint(0);
  // A resolution of 4 adds three chords, up to time 0.75; 1 or less gives 0.
  for (int i = 1; static_cast<float>(i) < resolution; ++i) {
    Vector3 next = GetPoint(static_cast<float>(i) / resolution);
    length += Distance(last, next);
    last = next;
  }
  return length;
}

// --- The nearest place

float RudizazevaSpline::ClosestBetween(const Vector3& point, float start, float end, int steps) {
  float nearest = 0, least = std::numeric_limits<float>::infinity();
  for (int i = 0; i < steps; ++i) {
    float t = start + (end - start) / static_cast<float>(steps) * static_cast<float>(i);
    float distance = (GetPoint(t) - point).SqrLength();
    if (distance < least) {
      nearest = t;
      least = distance;
    }
  }
  return nearest;
}

float RudizazevaSpline::ClosestTimeFromPoint(const Vector3& point, int precisionSteps) {
  float t = ClosestBetween(point, 0, 1, 10);
  // The ten coarse samples choose the stretch to refine. With 10 steps, the round of 0.1 either
  // way tries times 0.02 apart; the next reaches 0.011 either way, just over half such a step, so
  // no gap is left.
  float around = 0.1f;
  for (int round = 0; round < 4; ++round, around /= 9)
    t = ClosestBetween(point, t - around, t + around, precisionSteps);
  return t;
}

Vector3 RudizazevaSpline::ClosestPointFromPosition(const Vector3& point, int precisionSteps) {
  return ClosestSplinePositionAndTime(point, precisionSteps).position;
}

SplinePositionTime RudizazevaSpline::ClosestSplinePositionAndTime(const Vector3& point, int precisionSteps) {
  float t = ClosestTimeFromPoint(point, precisionSteps);
  return {GetPoint(t), t};
}

// --- What hangs on it

void RudizazevaSpline::RegisterSplineExtension(SplineExtension* extension) {
  if (std::find(splineExtensions.begin(), splineExtensions.end(), extension) == splineExtensions.end())
    splineExtensions.emplace_back(extension);
}

void RudizazevaSpline::RefreshSplineExtensions() {
  // Empty entries must go before the loop dereferences them. Init registers the extension again,
  // which the duplicate check turns into nothing.
  std::erase(splineExtensions, nullptr);
  for (size_t i = 0; i < splineExtensions.size(); ++i) {
    SplineExtension& extension = *splineExtensions[i];
    if (!extension.spline) extension.Init(*this);
    extension.RefreshFromSpline();
  }
}

}  // namespace Toolkit
