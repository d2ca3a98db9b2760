#pragma once
// Places and sizes that differ with the screen.
#include "engine/animation/Curve.h"
#include "toolkit/screen/AspectRange.h"

namespace Toolkit {

// Moves and scales its object, in its parent's space, between what suits the one and the other end of a
// range.
class AspectRatioMover : public ScreenFitted {
 public:
  enum class Fix { SCALE, POSITION, BOTH, CALCULATE_ONLY };
  void Fields(engine::FieldVisitor& f) override;
  void Fit() override;
  float GetLerpAmountFromSize(engine::Vector2 screenSize) const {
    return range.Share(screenSize.x / screenSize.y);
  }

  Fix fix = Fix::SCALE;
  AspectRange range{.mode = AspectRange::Mode::PORTRAIT};
  engine::Vector3 referencePosition, maxOffsetPosition;
  engine::Vector3 referenceScale, maxOffsetScale;
};

// Brings its object to another object's pose, the longer the screen, the closer.
class AspectRatioPositioner : public ScreenFitted {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void Fit() override;

  engine::Ref<engine::SceneObject> maxTransform;
  bool useAspectPosition = true, useAspectScale = false, useAspectRotation = false;

 private:
  engine::Vector3 minPosition_, minScale_;
  engine::Quaternion minRotation_;
};

// Keeps its object on one kind of screen only.
class AspectRatioFilter : public ScreenFitted {
 public:
  enum class AspectType { None, iPad, iPhone };  // nowhere, on squarish screens, on long ones
  void Fields(engine::FieldVisitor& f) override { f("aspect", aspect); }
  void Fit() override;
  AspectType aspect = AspectType::None;
};

}  // namespace Toolkit
