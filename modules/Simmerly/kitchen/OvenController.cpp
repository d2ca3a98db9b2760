/*
 * Keeps food in a row of places and bakes it a little with each frame. Take stores food that is
 * let go at the door, and from then on IsStored is the one mark that Bake, IsFree and the glow go
 * by, so the oven has no list of its own. OnFrame bakes first, then sets door and glow.
 */
#include "modules/Simmerly/kitchen/OvenController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Simmerly {

void OvenController::Fields(FieldVisitor& f) {
  f("size", size), f("BakeingDuration", BakeingDuration), f("places", places), f("door", door),
      f("glow", glow), f("close", close), f("bell", bell);
}

bool OvenController::IsAtDoor(const FoodGameObject& food) const {
  Vector2 away = food.GetCenterInWorld() - Owner().Position().XY();
  return std::abs(away.x) < size.x / 2 && std::abs(away.y) < size.y / 2;
}

// Places aren't booked: one is taken while stored food lies within 0.1 of it, so food that is
// moved away frees it by itself.
bool OvenController::IsFree(Vector2 place) const {
  const std::vector<FoodGameObject*>& foods = FoodGameObject::Instances();
  return std::none_of(foods.begin(), foods.end(), [&](const FoodGameObject* food) {
    return food->IsStored() && Distance(food->GetCenterInWorld(), place) < 0.1f;
  });
}

bool OvenController::Take(FoodGameObject& food) {
  if (!IsAtDoor(food)) return false;
  // Places split the width evenly, filled from the left: a width of 3 with 3 places gives centres
  // at -1, 0 and 1.
  float width = size.x / static_cast<float>(places);
  for (int i = 0; i < places; ++i) {
    Vector2 place = Owner().Position().XY() + Vector2((static_cast<float>(i) + 0.5f) * width - size.x / 2, 0);
    if (!IsFree(place)) continue;
    food.Store(place);
    PlayEffect(close);
    return true;
  }
  return false;
}

bool OvenController::Bake() {
  bool isDone = false;
  for (FoodGameObject* food : FoodGameObject::Instances()) {
    if (!food->IsStored()) continue;
    float before = food->Instance.Baked;
    food->Instance.ApplyToolEffect(Time::DeltaTime() / BakeingDuration, ToolEffect::BAKEING);
    // Rings just on the step that crosses 1, so food that stays in longer is silent.
    isDone |= before < 1 && food->Instance.Baked >= 1;
  }
  return isDone;
}

void OvenController::OnFrame() {
  if (Bake()) PlayEffect(bell);
  const std::vector<FoodGameObject*>& foods = FoodGameObject::Instances();
  bool isHot =
      std::any_of(foods.begin(), foods.end(), [](const FoodGameObject* food) { return food->IsStored(); });
  bool isOpen = std::any_of(foods.begin(), foods.end(),
                            [&](const FoodGameObject* food) { return food->Dragging() && IsAtDoor(*food); });
  door->SetActive(!isOpen);
  // Glows between 0.6 and 1 while food is in, and fades to 0 after that.
  Color color = glow->GetColor();
  color.a = Lerp(color.a, isHot ? 0.8f + 0.2f * static_cast<float>(std::sin(Time::Now() * 5)) : 0,
                 4 * Time::DeltaTime());
  glow->SetColor(color);
}

}  // namespace Simmerly
