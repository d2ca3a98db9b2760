#pragma once
// Bends copies of a mesh along a spline, one behind the other, into one mesh for its renderer: rails, pipes,
// fences, cables. The mesh's z runs along the spline.
#include "engine/render/Mesh.h"
#include "toolkit/splines/RudizazevaSpline.h"

namespace Toolkit {

class MeshFollowPath : public engine::Component {
 public:
  enum class MeshDistributionMode { SpatiallyDistributed, TemporalDistributed };
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void UpdateMesh();  // in the next frame; changes of the spline's shape do it, too

  engine::Ref<engine::Mesh> baseMesh;
  engine::Ref<RudizazevaSpline> path;
  engine::Vector3 offset, scale{1, 1, 1};  // along z it is as long as its part of the spline
  MeshDistributionMode distributionMode = MeshDistributionMode::SpatiallyDistributed;
  float temporalInterval = 0.1f,
        spatialInterval = 0.1f;  // of one copy: in the spline's time, or in the world

 private:
  struct Length {
    float time, share;
  };
  void Build();
  void MeasurePath();
  float ShareAt(float time) const;  // of the whole length
  float GetNextTime(float time) const;
  void AddCopy(engine::Mesh& mesh, float from, float to) const;

  std::vector<Length> lengths_;
};

}  // namespace Toolkit
