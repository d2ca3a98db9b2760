#pragma once
// The fridge never runs out: what is taken from a slot grows again.
#include "modules/Simmerly/food/FoodController.h"

namespace Simmerly {

class FridgeFoodSpawner : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("FoodBlueprint", blueprint); }
  void OnStart() override;
  void OnFrame() override;
  bool IsAt(engine::Vector2 at) const;
  engine::Ref<FoodGameObject> SpawnFood();

 private:
  engine::Ref<FoodBlueprint> blueprint;
  float scale_ = 0;
};

class FridgeController : public engine::Component {
 public:
  void OnStart() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
};

}  // namespace Simmerly
