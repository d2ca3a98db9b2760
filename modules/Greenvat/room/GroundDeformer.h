#pragma once
// The soft floor bulges below a finger that leads a plant, and sinks back where the plant arrives.
#include "engine/animation/Curve.h"
#include "engine/scene/SceneObject.h"
#include "modules/Greenvat/sounds/SceneAudioHub.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Greenvat {

class GroundDeformer : public Toolkit::SingleBehaviour<GroundDeformer, Toolkit::SinglePolicy::kHolderClears> {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void SetTarget(const Vector3& target);  // each frame, as long as the finger is there
  void OnFrame() override;

 private:
  float DistanceToPlant(const Vector3& place) const;
  engine::Ref<engine::SceneObject> bulge;
  engine::Curve distanceToStrengthCurve{"linear 0:0 1.5:0 5:1"},
      bulgeAppearCurve{"0:0 0.16:1.25 0.3:0.9 0.42:1"};
  SceneAudioHub::Source dirt_;
  Vector3 targetPos_;
  float strength_ = 0, goingToInflatedValue_ = 0, goingToInflationTime_ = 10, sinceTarget_ = 100, moves_ = 0;
  bool deflating_ = false;
};

}  // namespace Greenvat
