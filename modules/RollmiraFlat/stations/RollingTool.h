#pragma once
// A finger drawn across the mat rolls its layers up, together with what lies on them: from a side into a
// cylinder, from a corner into a cone. Let go early, they unroll.
#include <future>

#include "engine/render/LineRenderer.h"
#include "modules/RollmiraFlat/food/RollText.h"
#include "modules/RollmiraFlat/stations/RollingArea.h"
#include "toolkit/food/FoodModel.h"

namespace RollmiraFlat {

class RollingTool : public Touchable {
 public:
  enum class RollShape { None, Cylinder, Cone };
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return Order::kTool - 1; }

  bool IsRolling() const { return rollStatus_ != RollStatus::None; }
  void TriggerRollback();
  void RollBy(engine::Vector2 from, engine::Vector2 to);  // all the way, by itself

 private:
  enum class RollStatus { None, Rolling, Completing, Rollback };
  // The rolling front, from one side of the sheet to the other; the flat rest lies to its left.
  struct Front {
    engine::Vector2 from, to;
  };
  void Choose(engine::Vector2 way);
  engine::Vector2 Apex() const;
  float CompletionRate(engine::Vector2 at) const;
  Front FrontAt(float rate) const;
  void ShowRoll(const Front& front);
  void SwallowFood(const Front& front);
  void Complete();
  RollText Describe() const;
  engine::Ref<FoodBlueprint> MakeBlueprint();
  void Bake();
  void Reset();
  engine::Ref<RollingArea> rollingArea;
  std::vector<engine::Ref<engine::LineRenderer>> bands;  // shadow, body, light
  std::future<Toolkit::FoodModel> model_;                // made while it rolls on by itself
  RollStatus rollStatus_ = RollStatus::None;
  RollShape currentRollShape_ = RollShape::None;
  engine::Vector2 start_, way_, finger_, corner_;
  float rate_ = 0, target_ = 0, pressure_ = 0;
};

}  // namespace RollmiraFlat
