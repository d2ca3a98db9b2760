#pragma once
// The soft shadow that food casts on the ground below it: as wide as the food, and paler the higher it is.
#include "engine/render/Renderer.h"

namespace Simmerly {

class FoodGameObject;

class FoodShadow : public engine::Component {
 public:
  static void Create(FoodGameObject& food, const engine::Ref<engine::Sprite>& picture);
  void OnLateFrame() override;

 private:
  engine::Ref<FoodGameObject> foodGo;
  engine::Ref<engine::SpriteRenderer> shade_;
};

}  // namespace Simmerly
