#pragma once
// An animal appears out of thin air, grain by grain, and goes the same way.
#include "engine/animation/Curve.h"
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Wildmere {

class AnimalFade final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("FadeInCurve", FadeInCurve), f("FadeOutCurve", FadeOutCurve);
  }
  void FadeIn(float duration);  // after a second, in which it can't be seen
  void FadeOut(float duration);

 private:
  bool InUpdate(float progress);
  bool OutUpdate(float progress);
  void Show(float shown);
  engine::Curve FadeInCurve = engine::Curve::Ease(0, 1), FadeOutCurve = engine::Curve::Ease(1, 0);
  bool fadeIn_ = true;  // the last one that has begun
};

}  // namespace Wildmere
