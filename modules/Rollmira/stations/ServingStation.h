#pragma once
// The plate. The arrow, or a push, sends it to the customer; it returns when it is empty.
#include "modules/Rollmira/stations/Station.h"

namespace Rollmira {

class ServingStation : public Station {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  bool TakesFood() const override { return state_ == State::Filling; }
  bool GivesFood() const override { return state_ == State::Filling; }
  void ReceiveFood(Food& food, engine::Vector2 at) override;

  void Serve();
  bool IsServed() const { return state_ == State::Served; }
  std::vector<engine::Ref<Food>> GetFoods() const;             // the lowest first
  std::vector<engine::Ref<Food>> GetPlatingFoodStack() const;  // the lowest with all that lies on it
  void TakeBack() { state_ = State::Returning; }

  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  int TouchOrder() const override { return 40; }

 private:
  enum class State { Filling, Going, Served, Returning } state_ = State::Filling;
  engine::Ref<engine::SceneObject> plate, arrow;
  engine::Vector2 customerPlace, home_;
  float arrowScale_ = 0, pushed_ = 0;
};

}  // namespace Rollmira
