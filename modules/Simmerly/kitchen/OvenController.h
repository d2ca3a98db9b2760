#pragma once
// The oven below the stove. Food that is let go at its door bakes until it's taken out; a bell tells when
// it's done.
#include "modules/Simmerly/food/FoodController.h"

namespace engine {
class SpriteRenderer;
}

namespace Simmerly {

class OvenController : public Toolkit::SingleBehaviour<OvenController> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  bool Take(FoodGameObject& food);  // false when it isn't at the door, or there is no room

 private:
  bool IsAtDoor(const FoodGameObject& food) const;
  bool IsFree(engine::Vector2 place) const;
  bool Bake();  // true when something is done now
  engine::Vector2 size;
  float BakeingDuration = 5;  // seconds
  int places = 3;
  engine::Ref<engine::SceneObject> door;
  engine::Ref<engine::SpriteRenderer> glow;
  engine::Ref<Toolkit::SAEffect> close, bell;
};

}  // namespace Simmerly
