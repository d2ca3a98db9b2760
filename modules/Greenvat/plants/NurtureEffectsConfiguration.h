#pragma once
// How the care at a station shows on a plant.
#include "engine/animation/Curve.h"
#include "engine/animation/Gradient.h"
#include "engine/scene/Asset.h"

namespace Greenvat {

// Laid over a plant's colours, from its feet up to a height; what is green takes less of it, or more.
struct Tint {
  engine::Color color{1, 1, 1, 1};
  float amount = 0, tintStart = 10, greenTintAmountMultiplier = 0;
};

class NurtureEffectsConfiguration : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("maxWarmTintAmount", maxWarmTintAmount), f("greenTintAmountMultiplier", greenTintAmountMultiplier),
        f("warmTintColor", warmTintColor);
    f("wetFactor", wetFactor), f("wetTintColorGradient", wetTintColorGradient),
        f("wetnessToScaleCurve", wetnessToScaleCurve);
    f("wetnessScaleAnimationChangeCurve", wetnessScaleAnimationChangeCurve),
        f("wetnessScaleAnimationLoopCurve", wetnessScaleAnimationLoopCurve);
  }
  Tint Wet(float wetness, float upTo) const {
    return {wetTintColorGradient.Evaluate(engine::Clamp01(wetness)), wetFactor(wetness), upTo, 0};
  }
  Tint Warm(float progress) const {
    return {warmTintColor, maxWarmTintAmount * progress, 10, greenTintAmountMultiplier};
  }

  float maxWarmTintAmount = 0.5f, greenTintAmountMultiplier = 0;
  engine::Color warmTintColor{1, 0.5f, 0.2f, 1};
  engine::Curve wetFactor, wetnessToScaleCurve;  // how strong the tint is; how swollen
  engine::Gradient wetTintColorGradient;
  engine::Curve wetnessScaleAnimationChangeCurve, wetnessScaleAnimationLoopCurve;  // once it is soaked
};

}  // namespace Greenvat
