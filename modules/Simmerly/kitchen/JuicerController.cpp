/*
 * A tap near the foot starts Mix, which shakes the food for 1.6 seconds, then gathers it into a
 * drink and hands over to Pour, which shows the stream and fills the glass. The flag mixing_ keeps
 * a second run from starting meanwhile.
 */
#include "modules/Simmerly/kitchen/JuicerController.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void JuicerController::Fields(FieldVisitor& f) {
  ToolRootController::Fields(f);
  f("glass", glass), f("liquid", liquid), f("motor", motor), f("pour", pour);
}

void JuicerController::OnStart() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &JuicerController::OnTouch}, TouchPriority::SHELVES_FOOD);
}

void JuicerController::PutAway() {
  ToolRootController::PutAway();
  // Stopping the routine skips its last lines, so the flag and the stream are reset by hand.
  // Otherwise later taps would start nothing.
  StopAllRoutines();
  mixing_ = false;
  liquid->Owner().SetLocalScale({1, 0, 1});
}

void JuicerController::OnTouch(const TouchList& touches) {
  for (STTouch* touch : touches) {
    Vector2 away = FoodController::FingerOf(*touch) - Owner().Position().XY();
    if (!IsOnStove() || !FoodController::IsFresh(*touch) || std::abs(away.x) > 1.2f || away.y < -0.9f ||
        away.y > ground)
      continue;
    // The touch is taken even if the mixer is running or the glass is full.
    touch->Used = true;
    if (!mixing_ && !glass->GotDrink()) StartRoutine(Mix());
  }
}

Routine JuicerController::Mix() {
  mixing_ = true;
  for (float time = 0; time < 1.6f; time += Time::DeltaTime()) {
    for (FoodGameObject* food : FoodInside())
      food->Push({Random::Range(-1.6f, 1.6f), Random::Range(-0.4f, 0.9f)});
    if (Ref<VezaraVeved> player = VezaraVeved::Instance()) sound_ = player->PlayLoop(motor, sound_);
    co_await NextFrame();
  }
  std::vector<FoodInstance> drink;
  Color color(0, 0, 0, 0);
  // The contents are asked for again, as they may have changed during the shaking.
  for (FoodGameObject* food : FoodInside()) {
    drink.push_back(food->Instance);
    drink.back().Heat = 0;
    color = color + food->Instance.OriginBlueprint->LiquidColor;
    food->FlyInto(Owner().Position().XY() + Vector2(0, ground));
  }
  // The colours were summed, so dividing by the count gives their mean. An empty mixer pours
  // nothing.
  if (!drink.empty()) co_await Pour(drink, color * (1 / static_cast<float>(drink.size())));
  mixing_ = false;
}

Routine JuicerController::Pour(std::vector<FoodInstance> drink, Color color) {
  liquid->SetColor(color);
  for (float time = 0; time < 1.2f; time += Time::DeltaTime()) {
    // The stream grows to full length in 0.25 seconds, holds, and shrinks from 0.7 to 1.2: at 0.1
    // the scale is 0.4, at 1.0 it is 0.4 again.
    liquid->Owner().SetLocalScale({1, std::min(1.f, 4 * time) * Clamp01(2 * (1.2f - time)), 1});
    co_await NextFrame();
  }
  liquid->Owner().SetLocalScale({1, 0, 1});
  PlayEffect(pour);
  glass->Fill(drink, color);
}

}  // namespace Simmerly
