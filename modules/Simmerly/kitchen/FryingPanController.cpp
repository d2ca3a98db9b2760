#include "modules/Simmerly/kitchen/FryingPanController.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "toolkit/physics2d/B2DWorld.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void FryingPanController::Fields(FieldVisitor& f) {
  f("PanRadius", PanRadius), f("CookingDuration", CookingDuration), f("fat", fat), f("steam", steam), f("sizzling", sizzling);
}

void FryingPanController::OnStart() {
  BodyDef def;
  def.position = Owner().Position().XY();
  BodyHandle pan = B2D::CreateBody(B2DModule::Simmerly().Instance->World(), def);
  ShapeDef shape;
  shape.friction = 0.3f;
  B2D::AddBoxShape(pan, PanRadius, 0.15f, {0, -0.15f}, 0, shape);
  for (float side : {-1.f, 1.f}) B2D::AddBoxShape(pan, 0.08f, 0.35f, {side * (PanRadius + 0.1f), 0.12f}, side * -0.4f, shape);
}

bool FryingPanController::IsInPan(const FoodGameObject& food) const {
  Vector2 away = food.GetCenterInWorld() - Owner().Position().XY();
  return food.IsOnTable() && std::abs(away.x) < PanRadius && away.y > 0 && away.y < 1.6f;
}

void FryingPanController::OnFrame() {
  int frying = 0;
  for (FoodGameObject* food : FoodGameObject::Instances()) {
    if (!IsInPan(*food)) continue;
    ++frying;
    food->Instance.Fry(Time::DeltaTime() / CookingDuration);
    if (Random::Value() < 5 * Time::DeltaTime()) Sputter(*food);
  }
  Ref<VezaraVeved> player = VezaraVeved::Instance();
  if (frying && player) sound_ = player->PlayLoop(sizzling, sound_, std::min(1.f, 0.5f + 0.15f * static_cast<float>(frying)), 1);
}

void FryingPanController::Sputter(FoodGameObject& food) {
  food.Push({Random::Range(-0.4f, 0.4f), Random::Range(0.4f, 1.3f)});
  EmitParams place;
  place.position = Vector2(food.GetCenterInWorld().x, Owner().Position().y + 0.1f);
  place.applyShapeToPosition = true;
  fat->Emit(place, 4);
  steam->Emit(place, 1);
}

}  // namespace Simmerly
