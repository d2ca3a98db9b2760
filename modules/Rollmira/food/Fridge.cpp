#include "modules/Rollmira/food/Fridge.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/game/Game.h"

using namespace engine;

namespace Rollmira {

static constexpr float kShown = 0.52f;   // food is smaller in the fridge
static constexpr size_t kMostFood = 40;  // pieces in the whole restaurant

void FoodBox::Setup() {
  Owner().GetOrAdd<SpriteRenderer>()->SetSprite(blueprint->picture);
  Get<SpriteRenderer>()->SetSortingOrder(6);
}

void FoodBox::Tick() {
  scale_ = Lerp(scale_, 1, 1 - std::exp(-7 * Time::DeltaTime()));
  Owner().SetLocalScale(kShown * scale_);
}

Ref<Touchable> FoodBox::TakeTouch(Vector2 at) {
  Vector2 away = at - Owner().Position().XY();
  if (std::abs(away.x) > 0.55f || std::abs(away.y) > 0.62f) return nullptr;
  bool enough = World::FindAll<Food>().size() >= kMostFood;
  scale_ = enough ? 0.8f : 0;  // it only winces, or the next one comes
  if (enough) return nullptr;
  Ref<Food> food = Food::Make(blueprint, Owner().Position().XY());
  food->ComeFrom(*GetAbove<Fridge>());
  return food->TakeTouch(food->Owner().Position().XY());
}

}  // namespace Rollmira
