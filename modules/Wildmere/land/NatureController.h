#pragma once
// The landscape of a visit: a new map each time, its segments, and whether it is seen from above or from the
// ground.
#include "modules/Wildmere/cameras/CullableCamera.h"
#include "modules/Wildmere/land/NatureSegment.h"
#include "toolkit/device/DeviceLockFilter.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

enum class NatureViewMode { OverView, ZoomView };

class NatureController final : public Toolkit::SingleBehaviour<NatureController> {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Filter = engine::Ref<Toolkit::DeviceLockFilter>;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnDestroy() override;

  float Size = 100;
  int Segments = 10, SubSegments = 2;
  float MaxY = 9999, MinY = -9999, MaxDiff = 4, EdgeMinY = -10, WaterLevel = 0, MountainLevel = 6,
        BeachOffset = 0.5f;
  NatureViewMode ViewMode = NatureViewMode::OverView;
  int WaterLayers = 0;
  engine::Ref<CullableCamera> CullingCamera;
  engine::Plane WaterPlane;
  // They grow with every change of the ground, and of what trees there are.
  int GroundVersion = 0, TreeVersion = 0;

  void SetViewMode(NatureViewMode mode, bool force);
  void ForceUpdateAllSegments();
  void ForceFrezzAllSegments();
  void AddTreeToSegment(int segmentId, TreeObjectInstance& obj);
  void AddSubFoilageToSegment(int segmentId, SubFoilageInstance& obj);
  void InvalidateTreeVersion() { ++TreeVersion; }
  int GetSegementID(Vector2 pos) const;
  NatureSegment& GetSegement(int segementId) const {
    return *segmentControllers_.at(static_cast<size_t>(segementId));
  }
  NatureSegment& GetSegement(float x, float y) const { return GetSegement(GetSegementID({x, y})); }

  // Into the map, so far from its edge.
  Vector2 PosSafe2D(Vector2 pos, float padding) const;
  Vector3 PosSafe(const Vector3& pos, float padding) const {
    return InWorld(PosSafe2D(OnMap(pos), padding), pos.y);
  }
  Vector2 PosSafe2DWithScatter(Vector2 pos, float padding) const;  // what was outside is strewn near the edge
  bool IsSafePos(Vector2 pos, float padding) const;
  bool IsSafePos3D(const Vector3& pos, float padding) const { return IsSafePos(OnMap(pos), padding); }
  Vector3 GetClosesEdge(const Vector3& pos) const;
  Vector3 GetClosestEdgeNormal(const Vector3& pos) const;  // into the map
  // Of the first thing of these kinds there; zero without one.
  static Vector3 PlaceOf(Vector2 position, float radius, int mask);
  Vector3 GetPositionOfObjectInRadius(Vector2 position, float radius, int mask) const {
    return PlaceOf(PosSafe2D(position, radius), radius, mask);
  }

 private:
  MapConfig MakeConfig();
  void CreateSegments();
  void OnSegmentsUpdated(int length, float gridMinY, float gridMaxY);
  float RandomScale = 0.01f, RandomOctaves = 1, RandomPersistence = 1, RandomResolution = 1.5f,
        RandomStartFactor = 2, RandomMaxFactor = 5;
  engine::Ref<NatureSegment> Segment;  // template
  Filter HighResWater, HighResZoomViewQualitySettings, AntialiasingFilter;
  int HighWaterLayers = 4, LowWaterLayers = 2;
  float WaterDepth = 1.2f;
  std::vector<engine::Ref<NatureSegment>> segmentControllers_;
};

}  // namespace Wildmere
