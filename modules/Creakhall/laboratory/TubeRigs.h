#pragma once
// Soft hoses and stretching arms of the laboratory's apparatus.
#include <limits>

#include "engine/animation/Curve.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Creakhall {

// A chain of bones that lags behind its start. It never sinks below a plane, and a lively one bends, and gets
// thinner as it is stretched.
class StretchableTube : public Toolkit::MasterBehaviour {
 public:
  using Place = engine::Ref<engine::SceneObject>;
  void Fields(engine::FieldVisitor& f) override;
  void LateSetup() override;
  void Tick() override;
  // Makes a row of siblings of bones that hang on each other.
  static void Unparent(Place transform, engine::SceneObject& parent);
  bool IsFollowParent(const Place& transform) const;

 private:
  struct StretchableTransform {
    Place start, end;
    engine::Vector3 localToParentPosition, originalPos, originalScale;
    engine::Quaternion originalRotation, relativeRotation;  // to the start of the link
    engine::Quaternion relativeToTube, relativeToWay;  // to the start of the hose; to the way of the link
    float originalDistance = 1;
    bool followParentPosition = false;
  };
  float At(size_t link) const {
    return chain_.size() < 2 ? 0 : static_cast<float>(link) / static_cast<float>(chain_.size() - 1);
  }
  void Follow(const StretchableTransform& link, float t) const;
  void Bend(const StretchableTransform& link, float t) const;
  static engine::Quaternion Along(const StretchableTransform& link);

  Place parentBoneTransform, startTransform, minYPlane;
  // Over the hose, from its start to its far end.
  engine::Curve translationWeightLerp = engine::Curve::Linear(1, 0),
                rotationWeightLerp = engine::Curve::Linear(1, 0), translationSpeedLerp{"1"},
                rotationSpeedLerp{"1"};
  bool doMagic = false;
  std::vector<Place> followParent;  // what hangs on these is stiff
  float minY_ = -std::numeric_limits<float>::infinity();
  std::vector<StretchableTransform> chain_;
};

// Points at a place on another object, and reaches for it.
class TubeSupport : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;  // before it grows out of the wall
  void OnLateFrame() override;
  engine::Ref<engine::SceneObject> objectToFollow;

 private:
  engine::Ref<engine::SceneObject> endPivot, scalableTransform;
  engine::Vector3 originalLocalPosition_, originalLocalPositionRelativeToScalableTransform_, originalScale_;
  float originalDistance_ = 0;
};

}  // namespace Creakhall
