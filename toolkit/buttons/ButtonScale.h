#pragma once
// How a button grows and shrinks: under the finger, when it appears and when it goes, and a little while it
// waits.
#include <span>

#include "engine/animation/Curve.h"

namespace Toolkit {

enum class UiButtonMode { None = 0, In = 1, Out = 2, Remove = 3, Appear = 4 };

struct ButtonScale {
  // Over 0..1 of each mode's time.
  engine::Curve scaleInCurve, scaleOutCurve, appearCurve, removeCurve, removeByPressCurve;
  engine::Curve idlingCurve;  // added while it waits, again and again
  float scaleInDuration = 0.3f, scaleOutDuration = 0.2f, scaleAppearDuration = 0.8f,
        scaleRemoveDuration = 0.4f;
  float maxScaleSize = 1.2f;  // under the finger
  void Fields(engine::FieldVisitor& f);

  void Start(UiButtonMode mode);
  UiButtonMode Mode() const { return mode_; }
  float Progress() const;  // of the mode, 0..1
  // Every frame; gives the mode that ended in this one.
  UiButtonMode Step(bool isPressed, float idleSeconds);
  float Size() const { return size_; }
  float Idle() const { return idle_; }
  void RestartIdling() { idleTime_ = 0; }

  bool removeByPress = false;  // it goes from under the finger

 private:
  float Duration() const;
  float SizeAt(float t) const;
  UiButtonMode mode_ = UiButtonMode::None;
  double start_ = 0;
  float size_ = 1, idle_ = 0, idleTime_ = 0;
};

}  // namespace Toolkit
