/*
 * Runs lumps along a spline and writes the place and size of each to the pipe's material every
 * frame. OnStart prepares the material and one property name for each lump; OnFrame then moves
 * those under way and restarts resting ones.
 */
#include "modules/Greenvat/accessories/FlowPivot.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Greenvat {

static constexpr Vector3 kOutOfSight{0, 42, 0};

void FlowPivot::Fields(FieldVisitor& f) {
  f("targetTrans", targetTrans), f("spline", spline), f("flowPoints", flowPoints), f("speed", speed),
      f("isFlowing", isFlowing);
  f("speedCurve", speedCurve), f("speedToSizeCurve", speedToSizeCurve);
}

void FlowPivot::OnStart() {
  const Ref<Renderer> renderer = targetTrans->GetBelow<Renderer>();
  // A copy, so that other pipes sharing the material don't bulge along.
  material_ = renderer->SharedMaterial()->Copy();
  renderer->SetSharedMaterial(material_);
  for (int i = 0; i < flowPoints; ++i) flowPoints_.push_back({"_DeformLocalPos" + std::to_string(i)});
}

void FlowPivot::Restart(FlowPoint& point) {
  point.time = 0;
  point.speed = speed;
  point.size = speedToSizeCurve(speed) * Random::Range(0.8f, 1.1f);
  // From speed 1 on the gap is 0.28 to 0.42 of the spline; at 0 it is 0.4 to 0.6.
  nextWaterSpawn_ = Random::Range(0.4f, 0.6f) * (1 - 0.3f * Clamp01(speed));
}

void FlowPivot::OnFrame() {
  for (size_t i = 0; i < flowPoints_.size(); ++i) {
    FlowPoint& point = flowPoints_[i];
    Vector3 place = kOutOfSight;
    if (point.time < 1) {
      place = targetTrans->InverseTransformPoint(spline->GetPoint(point.time));
      const float step = Time::DeltaTime() * Random::Range(0.8f, 1.2f) * speedCurve(point.speed);
      point.time = std::min(1.0f, point.time + step);
    } else if (isFlowing && flowPoints_[(i + 1) % flowPoints_.size()].time > nextWaterSpawn_) {
      Restart(point);
    }
    // The sine lets the size pulse: 1 swings between 0.8 and 1.2.
    material_->SetVector(
        point.propertyId,
        {place.x, place.y, place.z, 0.2f * std::sin(2 * static_cast<float>(Time::Now())) + point.size});
  }
}

}  // namespace Greenvat
