#pragma once
// Where food can lie: a station, a plate of the tray, the trash can.
#include "modules/RollmiraFlat/game/Touchable.h"

namespace RollmiraFlat {

class Food;

class FoodPlace : public Touchable {
 public:
  engine::Ref<Touchable> TakeTouch(engine::Vector2) override { return nullptr; }
  virtual bool TakesFood() const { return true; }
  virtual bool GivesFood() const { return true; }  // else nobody can take what lies there
  virtual void ReceiveFood(Food& food, engine::Vector2 at) = 0;
  virtual bool IsTray() const { return false; }
  virtual int FoodOrder() const { return Order::kFood; }  // from where on it is drawn
  virtual bool KeepsApart() const { return false; }       // food that lies there shoves its neighbours
};

}  // namespace RollmiraFlat
