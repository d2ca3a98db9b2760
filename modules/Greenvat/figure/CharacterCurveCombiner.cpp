/*
 * Samples gait curves from a plant's own set and, once a second set is given, mixes in the value
 * found there. Both sets are read at the same share of their own cycle, so gaits of different
 * length stay in step.
 */
#include "modules/Greenvat/figure/CharacterCurveCombiner.h"

using namespace engine;

namespace Greenvat {

// The value counts only for the last two modes: with 2, 4 and 0.5, adding gives 4 and blending
// gives 3.
float CharacterCurveCombiner::Combine(float a, float b, CombineModeEnum mode, float value) {
  switch (mode) {
    case CombineModeEnum::None:
      return a;
    case CombineModeEnum::Replace:
      return b;
    case CombineModeEnum::Addhitive:
      return a + b * value;
    case CombineModeEnum::Blend:
      return a + (b - a) * value;
  }
  return 0;
}

Quaternion CharacterCurveCombiner::Combine(const Quaternion& a, const Quaternion& b, CombineModeEnum mode,
                                           float value) {
  switch (mode) {
    case CombineModeEnum::None:
      return a;
    case CombineModeEnum::Replace:
      return b;
    case CombineModeEnum::Addhitive:
      // Puts a share of b's turn on top of a; at 0 it leaves a as it is.
      return a * Slerp(Quaternion(), b, value);
    case CombineModeEnum::Blend:
      return Slerp(a, b, value);
  }
  return {};
}

void CharacterCurveCombiner::SetOverrideCurves(Ref<Curves> curves) {
  overrideCurves_ = std::move(curves);
  // The getters multiply by stored durations that start at 0, so lengths are cached before anyone
  // reads the set, which must not be null.
  overrideCurves_->CacheCurveLengths();
}

float CharacterCurveCombiner::GetBodyMovingOffset(float normalizedTime) const {
  auto at = [&](const Curves& curves) {
    return curves.movingVerticalOffset(curves.movingVerticalOffsetDuration * normalizedTime);
  };
  return overrideCurves_ ? Combine(at(*curves_), at(*overrideCurves_), combineMode, value) : at(*curves_);
}

float CharacterCurveCombiner::GetFootRaise(float normalizedTime) const {
  auto at = [&](const Curves& curves) {
    return curves.footRaiseCurve(curves.footRaiseCurveDuration * normalizedTime);
  };
  return overrideCurves_ ? Combine(at(*curves_), at(*overrideCurves_), combineMode, value) : at(*curves_);
}

Quaternion CharacterCurveCombiner::GetBodyMovingRotationOffset(float time, float sign) const {
  const Quaternion own = curves_->bodyMovingRotationOffset.EvaluateNormalized(time, sign);
  if (!overrideCurves_) return own;
  return Combine(own, overrideCurves_->bodyMovingRotationOffset.EvaluateNormalized(time, sign), combineMode,
                 value);
}

}  // namespace Greenvat
