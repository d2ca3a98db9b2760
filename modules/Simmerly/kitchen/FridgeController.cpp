#include "modules/Simmerly/kitchen/FridgeController.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static constexpr float kShown = 0.51f;  // food is smaller in the fridge

void FridgeFoodSpawner::OnStart() {
  Ref<SpriteRenderer> picture = Owner().Add<SpriteRenderer>();
  picture->SetSprite(blueprint->Texture);
  picture->SetSortingOrder(6);
}

void FridgeFoodSpawner::OnFrame() {
  scale_ = Lerp(scale_, 1, 1 - std::exp(-6 * Time::DeltaTime()));
  Owner().SetLocalScale(kShown * scale_);
}

bool FridgeFoodSpawner::IsAt(Vector2 at) const {
  Vector2 away = at - Owner().Position().XY();
  return std::abs(away.x) < 0.55f && std::abs(away.y) < 0.6f;
}

Ref<FoodGameObject> FridgeFoodSpawner::SpawnFood() {
  scale_ = 0;
  return FoodController::Instance()->CreateFood(blueprint, Owner().Position().XY());
}

void FridgeController::OnStart() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &FridgeController::OnTouch}, TouchPriority::SHELVES_FOOD);
}

void FridgeController::OnTouch(const TouchList& touches) {
  for (STTouch* touch : touches)
    for (const Ref<FridgeFoodSpawner>& slot : GetAllBelow<FridgeFoodSpawner>())
      if (FoodController::IsFresh(*touch) && slot->IsAt(FoodController::FingerOf(*touch)))
        FoodController::Instance()->GiveTouch(*touch, *slot->SpawnFood());
}

}  // namespace Simmerly
