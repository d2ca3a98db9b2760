#include "modules/Wildmere/land/NatureController.h"

#include "engine/core/Random.h"
#include "modules/Wildmere/plants/TreeController.h"

using namespace engine;

namespace Wildmere {

void NatureController::Fields(FieldVisitor& f) { f("m_Map", m_Map), f("m_Segment", m_Segment); }

void NatureController::OnCreate() {
  if (!WildmereLib::CreateMap(m_Map)) {
    WildmereLib::DestroyCurrentMap();
    if (!WildmereLib::CreateMap(m_Map)) throw std::runtime_error("The landscape has impossible sizes.");
  }
  for (int id = 0; id < m_Map.segments * m_Map.segments; ++id) {
    Ref<NatureSegment> segment = Instantiate(m_Segment, &Owner());
    segment->Owner().SetName("Segment_" + std::to_string(id));
    segment->Init(id);
    segmentControllers_.push_back(segment);
  }
}
void NatureController::OnDestroy() { WildmereLib::DestroyCurrentMap(); }

void NatureController::OnStart() {
  TreeController::Instance()->GenerateVegetation();
  OnViewModeChanged();
}

void NatureController::SetViewMode(NatureViewMode mode) {
  if (mode == viewMode_) return;
  viewMode_ = mode;
  OnViewModeChanged();
}

void NatureController::ToolRaise(Vector2 at, float radiance, float strength, float smoothStrength,
                                 float resistance) {
  std::vector<int> changed = WildmereLib::ToolRaise(at, radiance, strength, smoothStrength, resistance);
  if (changed.empty()) return;
  ++GroundVersion;
  for (int id : changed) segmentControllers_[static_cast<size_t>(id)]->UpdateGroundMesh();
  OnGroundChanged();
}

Vector2 NatureController::PosSafe2D(Vector2 at, float padding) const {
  return {Clamp(at.x, padding, Size() - padding), Clamp(at.y, padding, Size() - padding)};
}

Vector2 NatureController::PosSafe2DWithScatter(Vector2 at, float padding) const {
  auto into = [&](float v) {
    if (v < padding) return padding + Random::Range(0.0f, 2 * padding);
    return v > Size() - padding ? Size() - padding - Random::Range(0.0f, 2 * padding) : v;
  };
  return {into(at.x), into(at.y)};
}

Vector3 NatureController::GetClosesEdge(const Vector3& at) const {
  float half = Size() / 2, x = at.x - half, z = at.z - half;
  if (std::abs(x) > std::abs(z)) return {x > 0 ? Size() : 0, at.y, at.z};
  return {at.x, at.y, z > 0 ? Size() : 0};
}

Vector3 NatureController::GetClosestEdgeNormal(const Vector3& at) const {
  float half = Size() / 2, x = at.x - half, z = at.z - half;
  if (std::abs(x) > std::abs(z)) return {x > 0 ? -1.0f : 1.0f, 0, 0};
  return {0, 0, z > 0 ? -1.0f : 1.0f};
}

}  // namespace Wildmere
