#pragma once
// What hangs on a spline by its times: values, directions, and stretches where something happens.
#include "engine/animation/Curve.h"
#include "engine/ui/AuthoredEvent.h"
#include "toolkit/splines/RudizazevaSpline.h"

namespace Toolkit {

class SplineExtension : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("spline", spline); }
  void Init(RudizazevaSpline& splineComponent);
  virtual void RefreshFromSpline() {}

  engine::Ref<RudizazevaSpline> spline;
};

// A value that follows a curve between two times, and is 0 elsewhere.
class SplineExtensionValueCurve : public SplineExtension {
 public:
  void Fields(engine::FieldVisitor& f) override;
  bool IsWithin(float splineTime) const { return startTime <= splineTime && splineTime <= endTime; }
  float Evaluate(float splineTime) const;

  engine::Curve valueCurve = engine::Curve::Linear(0, 0);
  float startTime = 0, endTime = 1;
};

// A stretch of the spline and what is near it.
class SplineExtensionTriggerArea : public SplineExtension {
 public:
  void Fields(engine::FieldVisitor& f) override;
  bool IsWithinArea(float splineTime) const { return startTime <= splineTime && splineTime <= endTime; }
  bool IsWithinArea(const engine::Vector3& position) const;
  // How far along the stretch, 0..1; 0 for what isn't near.
  float Evaluate(float splineTime) const;
  float Evaluate(const engine::Vector3& position) const;

  float startTime = 0, endTime = 1;
  float radius = 1;
  bool useRadius = true;

 private:
  bool IsNear(const engine::Vector3& position, const engine::Vector3& onSpline) const;
};

// Watches objects, and tells when they come, stay and go, and how far along they are.
class SplineExtensionEventArea : public SplineExtensionTriggerArea {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { Check(true); }
  void OnFrame() override { Check(false); }

  using SplineExtensionEventAreaEvent = engine::AuthoredEvent<float>;
  std::vector<engine::Ref<engine::SceneObject>> eventTriggerAgents;
  SplineExtensionEventAreaEvent onEnter, onUpdate, onExit;

 private:
  void Check(bool init);
  std::vector<char> isInArea_;
};

}  // namespace Toolkit
