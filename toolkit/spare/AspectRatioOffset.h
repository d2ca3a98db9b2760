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

}  // namespace Toolkit
