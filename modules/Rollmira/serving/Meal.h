#pragma once
// The plate on its way to the customer, and what is left on it.
#include "modules/Rollmira/plating/FoodGrid.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Rollmira {

class PresentationPlate;

class Meal final : public Toolkit::MasterBehaviour {
 public:
  using Stack = std::vector<engine::Ref<PlatingFood>>;  // the lowest first
  using Plate = engine::Ref<PresentationPlate>;
  // The plate leaves the turntable, with all that is on it.
  Plate DoPointOfNoReturnPlateTransfer();
  void SetFullyDeliveredPresentationPlate() { delivered_ = onBelt_; }
  void SetFinalDeliveredPresentationPlate() { onBelt_ = nullptr; }
  bool ServingHasPresentationPlate() const { return static_cast<bool>(delivered_); }
  Plate GetPresentationPlate();  // somebody takes it away

  int GetFoodCount() const { return static_cast<int>(stacks_.size()); }
  Stack GetPlatingFoodStack();  // the next one, off the plate
  Stack GetVisibleFoods() const;
  void ClearMeal();  // what wasn't eaten goes
  void FoodJump() const;
  void FoodBounce() const;

 private:
  Plate onBelt_, delivered_;
  std::vector<Stack> stacks_;
};

}  // namespace Rollmira
