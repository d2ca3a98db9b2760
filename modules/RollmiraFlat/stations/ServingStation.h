#pragma once
// Where customers sit. The full plate comes along the belt; the empty ones pile up beside it.
#include "modules/RollmiraFlat/stations/PlatingStation.h"

namespace RollmiraFlat {

class PlateStack : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("plates", plates); }
  void Tick() override;
  void AddPlateToStack(engine::Ref<engine::SceneObject> plate);
  void ClearStack() { clearing_ = true; }  // somebody carries it away, and comes back without them
  bool IsStackFull() const { return stack_.size() >= 6; }

 private:
  engine::Ref<engine::SceneObject> plates;
  std::vector<engine::Ref<engine::SceneObject>> stack_;
  Jelly jelly_;
  float away_ = 0;
  bool clearing_ = false;
};

class ServingStation : public Station {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void OnStationStart() override;
  bool GivesFood() const override { return false; }
  engine::SceneObject& FoodRoot() const override { return plate_ ? *plate_ : Owner(); }

  bool HaveMeal() const { return state_ == State::Delivered; }
  std::vector<engine::Ref<Food>> GetPlatingFoodStack() const;  // the lowest with all that lies on it
  void PutPlateAway();                                         // on the pile, whatever is left on it
  engine::Ref<PlateStack> plateStack;

 private:
  enum class State { None, OnConveyorBelt, Delivered };
  engine::Routine Deliver();
  engine::Ref<PlatingStation> platingStation;
  engine::Ref<engine::SceneObject> customerPlace;
  std::vector<engine::Ref<engine::SceneObject>> slats;  // of the belt
  engine::Ref<engine::SceneObject> plate_;
  State state_ = State::None;
  float beltSpeed_ = 0, scrolled_ = 0;
};

}  // namespace RollmiraFlat
