/*
 * Cooks the food lying inside at each frame, after the base class has had its own frame. Each
 * piece advances by a share of CookingDuration and now and then sputters, which nudges it and
 * throws up drops and steam. One loop sounds for the whole pan.
 */
#include "modules/Simmerly/kitchen/FryingPanController.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void FryingPanController::Fields(FieldVisitor& f) {
  ToolRootController::Fields(f);
  f("CookingDuration", CookingDuration), f("CookingEffect", CookingEffect), f("drops", drops),
      f("steam", steam), f("cooking", cooking);
}

void FryingPanController::OnFrame() {
  ToolRootController::OnFrame();
  std::vector<FoodGameObject*> foods = FoodInside();
  for (FoodGameObject* food : foods) {
    food->Instance.ApplyToolEffect(Time::DeltaTime() / CookingDuration, CookingEffect);
    // The chance grows with the frame's length, so a piece sputters about five times a second at
    // any usual frame rate: at 60 frames, 5/60 or 0.083 per frame.
    if (Random::Value() < 5 * Time::DeltaTime()) Sputter(*food);
  }
  Ref<VezaraVeved> player = VezaraVeved::Instance();
  // One piece gives 0.65, three give 0.95, and from four on it stays at 1.
  if (!foods.empty() && player)
    sound_ =
        player->PlayLoop(cooking, sound_, std::min(1.f, 0.5f + 0.15f * static_cast<float>(foods.size())), 1);
}

void FryingPanController::Sputter(FoodGameObject& food) {
  food.Push({Random::Range(-0.4f, 0.4f), Random::Range(0.4f, 1.3f)});
  EmitParams place;
  place.position = Vector2(food.GetCenterInWorld().x, Owner().Position().y + ground + 0.1f);
  place.applyShapeToPosition = true;
  drops->Emit(place, 4);
  steam->Emit(place, 1);
}

}  // namespace Simmerly
