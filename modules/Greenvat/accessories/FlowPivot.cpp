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
  _material = renderer->SharedMaterial()->Copy();
  renderer->SetSharedMaterial(_material);
  for (int i = 0; i < flowPoints; ++i) _flowPoints.push_back({"_DeformLocalPos" + std::to_string(i)});
}

void FlowPivot::Restart(FlowPoint& point) {
  point.time = 0;
  point.speed = speed;
  point.size = speedToSizeCurve(speed) * Random::Range(0.8f, 1.1f);
  _nextWaterSpawn = Random::Range(0.4f, 0.6f) * (1 - 0.3f * Clamp01(speed));
}

void FlowPivot::OnFrame() {
  for (size_t i = 0; i < _flowPoints.size(); ++i) {
    FlowPoint& point = _flowPoints[i];
    Vector3 place = kOutOfSight;
    if (point.time < 1) {
      place = targetTrans->InverseTransformPoint(spline->GetPoint(point.time));
      const float step = Time::DeltaTime() * Random::Range(0.8f, 1.2f) * speedCurve(point.speed);
      point.time = std::min(1.0f, point.time + step);
    } else if (isFlowing && _flowPoints[(i + 1) % _flowPoints.size()].time > _nextWaterSpawn) {
      Restart(point);
    }
    _material->SetVector(
        point.propertyId,
        {place.x, place.y, place.z, 0.2f * std::sin(2 * static_cast<float>(Time::Now())) + point.size});
  }
}

}  // namespace Greenvat
