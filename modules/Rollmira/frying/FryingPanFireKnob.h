#pragma once
// The stove's knob: a lever that turns. It is shut while nobody stands there.
#include "modules/Rollmira/shaping/ShapePanelControls.h"

namespace Rollmira {

class FryingPan;

class FryingPanFireKnob final : public ShapePanelControlLever {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void UpdateLevel() override {}  // it has its own
  void SetLevel(float level) override;
  void TurnOn();
  void TurnOff();

 private:
  void AnimateSetLevel(float level);
  engine::Ref<FryingPan> fryingPan;
  engine::Ref<engine::SceneObject> offsetPivot;
  engine::Curve pressOffsetCurve, releaseOffsetCurve;
  engine::Vector3 home_;
  bool sendTracking_ = true;
  float offset_ = 0, pressTime_ = -1, releaseTime_ = -1, fryingLevel_ = 0.35f;
};

}  // namespace Rollmira
