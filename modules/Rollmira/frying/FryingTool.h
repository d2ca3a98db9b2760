/*
 * Declares the tool through which touches, the pan and the fire level meet. SetFireLevel goes
 * through fireProperty and leaves the pan itself alone.
 */
#pragma once
#include "modules/Rollmira/shaping/ShapeProperty.h"
#include "modules/Rollmira/tools/Tool.h"

namespace Rollmira {

class FoodInstance;
class FryingPan;

// A finger is for the knob, or for the pan.
class FryingTool final : public Tool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // Accepts each touch without looking at it, so sorting them out is left to the OnTouch methods.
  bool IsInterestedInReceivingTouchFromStation(const STTouch&) override { return true; }
  void OnTouchStart(STTouch& touch) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void Fry(FoodInstance& food, float amount) const;
  void SetFireLevel(float level) { fireProperty.SetValue(level); }

  engine::Ref<FryingPan> fryingPan;
  ShapePropertyInfo fireProperty;
};

}  // namespace Rollmira
