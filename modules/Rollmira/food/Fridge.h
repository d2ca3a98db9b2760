#pragma once
// The fridge never runs out. What is put back into it is gone.
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/stations/Station.h"

namespace Rollmira {

// A place on its shelves.
class FoodBox : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override { f("blueprint", blueprint); }
  void Setup() override;
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return 20; }

 private:
  engine::Ref<FoodBlueprint> blueprint;
  float scale_ = 1;
};

class Fridge : public Station {
 public:
  void ReceiveFood(Food& food, engine::Vector2) override { food.Vanish(); }
};

}  // namespace Rollmira
