/*
 * Declares a touchable that keeps its state between touches and frames: the touch methods say
 * where it should go, and Tick carries it there.
 */
#pragma once
// A bottle. Held over food, it pours on it.
#include "modules/Rollmira/food/FoodBlueprint.h"
#include "modules/Rollmira/game/Touchable.h"

namespace Rollmira {

class Condiment : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return 1 << 19; }

 private:
  void Pour();
  engine::Color color;
  engine::Ref<engine::Sprite> drop, splat;
  std::vector<FoodAffectance> foodAffectances;  // of each drop
  // Both start at the place found in Setup; home_ stays there.
  engine::Vector2 home_, target_;
  // Degrees, and seconds until the next drop.
  float tilt_ = 0, untilDrop_ = 0;
  bool held_ = false;
};

}  // namespace Rollmira
