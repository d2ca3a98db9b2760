#pragma once
// More of what differs with the shape of the screen.
#include "engine/animation/Curve.h"
#include "toolkit/screen/ScreenFitted.h"

namespace Toolkit {

// Lifts its object by a curve over the screen's width / height.
class AspectRatioOffset : public ScreenFitted {
 public:
  void Fields(engine::FieldVisitor& f) override { f("offsetCurve", offsetCurve); }
  void OnStart() override;
  void Fit() override;
  engine::Curve offsetCurve;

 private:
  engine::Vector3 startPosition_;
};

class AspectRatioScaler : public ScreenFitted {
 public:
  void Fields(engine::FieldVisitor& f) override { f("sizeCurve", sizeCurve); }
  void Fit() override { Owner().SetLocalScale(sizeCurve(ScreenAspect())); }
  engine::Curve sizeCurve;
};

// On a canvas: how far its anchors are from the left, the middle or the right, whichever is nearest, becomes a
// share of the screen's height. So it keeps its distance from the side on wide and on narrow screens.
class AnchorAddon : public ScreenFitted {
 public:
  void OnStart() override;
  void Fit() override;

 private:
  engine::Vector2 min_, max_;  // the anchors as content has them
};

}  // namespace Toolkit
