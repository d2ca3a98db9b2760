#pragma once
// Lumps of water that run along a spline and bulge the pipe around them. Its material has a _DeformLocalPos0,
// 1 ... for each: where it is in the pipe's own space, and how large.
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/render/Material.h"
#include "engine/scene/Component.h"
#include "toolkit/splines/RudizazevaSpline.h"

namespace Greenvat {

class FlowPivot : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  float speed = 1;
  bool isFlowing = false;  // otherwise those on their way arrive, and no new one starts

 private:
  struct FlowPoint {
    std::string propertyId;
    float time = 1, size = 0, speed = 0;  // along the spline; 1: it rests
  };
  void Restart(FlowPoint& point);
  engine::Ref<engine::SceneObject> targetTrans;
  engine::Ref<Toolkit::RudizazevaSpline> spline;
  engine::Ref<engine::Material> material_;
  engine::Curve speedCurve, speedToSizeCurve;
  std::vector<FlowPoint> flowPoints_;
  int flowPoints = 2;
  float nextWaterSpawn_ = 0;
};

}  // namespace Greenvat
