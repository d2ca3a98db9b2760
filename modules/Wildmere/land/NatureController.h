#pragma once
// The landscape of a visit: a new map each time, its segments, and whether it is seen from above or from the
// ground.
#include "modules/Wildmere/land/NatureSegment.h"
#include "modules/Wildmere/land/WildmereLib.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

enum class NatureViewMode { OverView, ZoomView };

class NatureController final : public Toolkit::SingleBehaviour<NatureController> {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

  NatureViewMode ViewMode() const { return viewMode_; }
  void SetViewMode(NatureViewMode mode);
  engine::Event<> OnViewModeChanged;

  float Size() const { return m_Map.size; }
  float WaterLevel() const { return m_Map.waterLevel; }
  float MountainLevel() const { return m_Map.mountainLevel; }
  // They grow with every change of the ground, and of what trees there are.
  int GroundVersion = 0, TreeVersion = 0;
  engine::Event<> OnGroundChanged;
  void ToolRaise(Vector2 at, float radiance, float strength, float smoothStrength, float resistance);
  NatureSegment& GetSegement(Vector2 at) const {
    return *segmentControllers_[static_cast<size_t>(WildmereLib::SegmentAt(at))];
  }

  // Into the map, so far from its edge.
  Vector2 PosSafe2D(Vector2 at, float padding) const;
  Vector3 PosSafe(const Vector3& at, float padding) const {
    return InWorld(PosSafe2D(OnMap(at), padding), at.y);
  }
  Vector2 PosSafe2DWithScatter(Vector2 at, float padding) const;  // what was outside is strewn near the edge
  bool IsSafePos(Vector2 at, float padding) const { return PosSafe2D(at, padding) == at; }
  Vector3 GetClosesEdge(const Vector3& at) const;
  Vector3 GetClosestEdgeNormal(const Vector3& at) const;  // into the map

 private:
  MapConfig m_Map;
  engine::Ref<NatureSegment> m_Segment;  // template
  std::vector<engine::Ref<NatureSegment>> segmentControllers_;
  NatureViewMode viewMode_ = NatureViewMode::OverView;
};

}  // namespace Wildmere
