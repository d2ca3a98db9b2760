/*
 * Holds a plant's own curve set and an optional second one, and answers each question about the
 * gait with one mixed value, so callers needn't know whether there are two.
 */
#pragma once
// A bred plant walks with a mixture of both parents' gaits.
#include "modules/Greenvat/figure/CharacterAnimationCurvesBlueprint.h"

namespace Greenvat {

class CharacterCurveCombiner {
 public:
  enum class CombineModeEnum { None, Replace, Addhitive, Blend };
  using Curves = CharacterAnimationCurvesBlueprint;
  explicit CharacterCurveCombiner(engine::Ref<Curves> curves) : curves_(std::move(curves)) {}

  float GetBodyMovingOffset(float normalizedTime) const;
  float GetFootRaise(float normalizedTime) const;
  engine::Quaternion GetBodyMovingRotationOffset(float time, float sign) const;
  static float Combine(float a, float b, CombineModeEnum mode, float value);
  static engine::Quaternion Combine(const engine::Quaternion& a, const engine::Quaternion& b,
                                    CombineModeEnum mode, float value);
  void SetOverrideCurves(engine::Ref<Curves> curves);

  // With None the own curves stand even after SetOverrideCurves, so the mode has to be set as
  // well.
  CombineModeEnum combineMode = CombineModeEnum::None;
  float value = 0.5f;

 private:
  // The override stays null until it is set; the own set is read without a check.
  engine::Ref<Curves> overrideCurves_, curves_;
};

}  // namespace Greenvat
