#pragma once
// The knife. A finger that strokes fast enough over the board cuts whatever lies ahead of it, again and
// again; a flick that was too short for that cuts along its whole way when the finger lifts. The faster the
// stroke, the farther the pieces fly apart.
#include "engine/animation/Curve.h"
#include "modules/RollmiraFlat/food/Food.h"
#include "modules/RollmiraFlat/stations/Station.h"

namespace RollmiraFlat {

class SlicingTool : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("board", board), f("cuttingSpeedToStrengthCurve", cuttingSpeedToStrengthCurve);
  }
  void Setup() override;
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  void Stroke(engine::Vector2 from, engine::Vector2 to);

 private:
  bool TryCut(engine::Vector2 start, engine::Vector2 end, float normalizedSpeed);
  engine::Ref<Food> Ahead(engine::Vector2 start, engine::Vector2 way) const;
  void PushApart(Food& food, Food& piece, engine::Vector2 way, float normalizedSpeed);
  void CheckMinArea(Food& food, engine::Vector2 start, engine::Vector2 way);
  void Show(engine::Vector2 from, engine::Vector2 to);
  void Rest();
  engine::Ref<Station> board;
  engine::Curve cuttingSpeedToStrengthCurve;
  engine::Vector2 home_, target_, started_;
  float untilHome_ = 0, lean_ = 0, sliceSpeed_ = 0;
  double lastCutTime_ = -1, startTime_ = 0;
  bool held_ = false, slicedFromTouch_ = false;
};

class CuttingStation : public Station {
 public:
  void Fields(engine::FieldVisitor& f) override {
    Station::Fields(f);
    f("slicingTool", slicingTool);
  }
  bool OnQuickSwipe(Food& food, engine::Vector2 from, engine::Vector2 to) override;

 private:
  engine::Ref<SlicingTool> slicingTool;
};

}  // namespace RollmiraFlat
