#pragma once
// One change of a tint.
#include "engine/animation/Curve.h"

namespace Greenvat {

struct TintAnimationInfo {
  // From where it is now, unless a start is given.
  void StartTintTo(float target, float start, const engine::Curve& curve);
  void Update(float seconds);
  float SinceStart() const { return time_; }
  float tintAmount = 1;  // 1: a shadow
  bool isActive = false;

 private:
  engine::Curve tintFadeInCurve_;
  float startTintAmount_ = 1, targetTintAmount_ = 1, time_ = 0;
};

inline void TintAnimationInfo::StartTintTo(float target, float start, const engine::Curve& curve) {
  targetTintAmount_ = target;
  tintAmount = startTintAmount_ = start >= 0 ? start : tintAmount;
  tintFadeInCurve_ = curve;
  time_ = 0;
  isActive = true;
}

inline void TintAnimationInfo::Update(float seconds) {
  if (!isActive) return;
  time_ += seconds;
  tintAmount = engine::Lerp(startTintAmount_, targetTintAmount_, engine::Clamp01(tintFadeInCurve_(time_)));
  isActive = time_ < tintFadeInCurve_.Duration();
}

}  // namespace Greenvat
