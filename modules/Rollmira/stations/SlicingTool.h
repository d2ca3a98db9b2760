#pragma once
// The knife. It cuts what it is drawn across on its board; a finger that starts beside the food draws it,
// too, and so does a flick downwards over food.
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/stations/Station.h"

namespace Rollmira {

class SlicingTool : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override { f("board", board); }
  void Setup() override;
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  void Stroke(engine::Vector2 from, engine::Vector2 to);

 private:
  struct Started {
    engine::Ref<Food> food;
    engine::Vector2 at;  // where the knife went in
  };
  void Pass(engine::Vector2 from, engine::Vector2 to);
  void Slice(Food& food, engine::Vector2 from, engine::Vector2 to);
  void Rest();
  engine::Ref<Station> board;
  std::vector<Started> started_;
  engine::Vector2 home_, target_;
  float untilHome_ = 0, lean_ = 0;
  bool held_ = false;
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

}  // namespace Rollmira
