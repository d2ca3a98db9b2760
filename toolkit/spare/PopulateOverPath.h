#pragma once
// Puts copies of an object along a stretch of a spline when the scene starts.
#include "toolkit/splines/SplineExtension.h"

namespace Toolkit {

class PopulateOverPath : public engine::Component {
 public:
  enum class CloneRotationMode { None, Direction, Normal };
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

  engine::Ref<RudizazevaSpline> spline;
  engine::Ref<SplineExtensionValueCurve> populationArea;  // only its times count
  engine::Ref<engine::SceneObject> cloneObject;
  float spacing = 1;
  engine::Vector3 offset;
  engine::Vector3 normalOffset;  // x to the left of the spline
  CloneRotationMode rotationMode = CloneRotationMode::None;
};

}  // namespace Toolkit
