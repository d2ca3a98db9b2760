#include "modules/Simmerly/kitchen/ShelfController.h"

#include <cmath>

#include "engine/core/Time.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

// What stands on the stove is missing here.
void ToolButton::OnFrame() {
  Owner().SetLocalScale(Lerp(Owner().LocalScale().x, tool->IsOnStove() ? 0 : 1, 12 * Time::DeltaTime()));
}

bool ToolButton::IsAt(Vector2 at) const {
  Vector2 away = at - Owner().Position().XY();
  return !tool->IsOnStove() && std::abs(away.x) < 1.05f && away.y > -0.3f && away.y < 1.4f;
}

void ShelfController::OnStart() {
  for (const Ref<ToolButton>& button : GetAllBelow<ToolButton>()) button->tool->PutAway();
  GetBelow<ToolButton>()->tool->PutOnStove();
  RoradeVoriz::Instance()->AddTouchDelegate({this, &ShelfController::OnTouch}, TouchPriority::SHELVES_FOOD);
}

// They move together where one is missing.
void ShelfController::OnFrame() {
  constexpr Vector2 kPlace{2.2f, 1.75f};  // two side by side on each board
  int i = 0;
  for (const Ref<ToolButton>& button : GetAllBelow<ToolButton>()) {
    if (button->tool->IsOnStove()) continue;
    Vector3 place(kPlace.x * (static_cast<float>(i % 2) - 0.5f), kPlace.y * static_cast<float>(i / 2));
    button->Owner().SetLocalPosition(Lerp(button->Owner().LocalPosition(), place, 10 * Time::DeltaTime()));
    ++i;
  }
}

void ShelfController::OnTouch(const TouchList& touches) {
  for (STTouch* touch : touches)
    for (const Ref<ToolButton>& button : GetAllBelow<ToolButton>()) {
      if (!FoodController::IsFresh(*touch) || !button->IsAt(FoodController::FingerOf(*touch))) continue;
      touch->Used = true;
      LoadTool(*button);
    }
}

void ShelfController::LoadTool(const ToolButton& chosen) {
  for (const Ref<ToolButton>& button : GetAllBelow<ToolButton>())
    if (button->tool->IsOnStove()) button->tool->PutAway();
  chosen.tool->PutOnStove();
  PlayEffect(chosen.ToolSelectedSound);
}

}  // namespace Simmerly
