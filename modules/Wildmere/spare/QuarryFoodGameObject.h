#pragma once
// Food that belongs to somebody else: when it is eaten up or gone, its owner is told, and removes it.
#include "modules/Wildmere/food/FoodGameObject.h"

namespace Wildmere {

class QuarryFoodGameObject final : public FoodGameObject {
 public:
  using OnDestroyedDelegate = engine::Action;
  OnDestroyedDelegate OnDestroyed;

 private:
  void DestroyMe() override { OnDestroyed(); }
};

}  // namespace Wildmere
