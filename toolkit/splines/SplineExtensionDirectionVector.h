#pragma once
// Directions at some times of a spline, and between them what lies between: which way a rider's up is on a
// rail.
#include "toolkit/splines/SplineExtension.h"

namespace Toolkit {

enum class DirectionMode { Vector3, Transform, Predefined };
enum class PredefinedDirectionModes { Forward, Back, Left, Right, Up, Down };

struct DirectionVector {
  float time = 0;
  engine::Vector3 direction{0, 0, 1};
  engine::Vector3 directionOffset;  // added to what the mode says
  DirectionMode directionMode = DirectionMode::Vector3;
  engine::Ref<engine::SceneObject> lookAtTransform;  // where it points, for Transform
  PredefinedDirectionModes predefinedDirectionMode = PredefinedDirectionModes::Forward;

  void Fields(engine::FieldVisitor& f);
  void Update(RudizazevaSpline& spline);
};

class SplineExtensionDirectionVector : public SplineExtension {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void RefreshFromSpline() override;
  engine::Vector3 GetInterpolatedDirectionVector(float t) const;  // there must be one at least
  std::vector<DirectionVector>& GetDirectionVectors() { return directionVectors; }

 private:
  std::vector<DirectionVector> directionVectors{{.time = 0}, {.time = 1}};
};

}  // namespace Toolkit
