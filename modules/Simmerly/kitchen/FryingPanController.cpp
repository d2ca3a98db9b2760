#include "modules/Simmerly/kitchen/FryingPanController.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "toolkit/physics2d/B2DWorld.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static constexpr float kFoot = 0.3f;  // of the body, below the object

void FryingPanController::Fields(FieldVisitor& f) {
  f("PanRadius", PanRadius), f("CookingDuration", CookingDuration), f("ground", ground), f("CookingEffect", CookingEffect);
  f("look", look), f("drops", drops), f("steam", steam), f("cooking", cooking);
}

void FryingPanController::PutOnStove() {
  for (FoodGameObject* food : FoodGameObject::Instances()) {
    Vector2 away = FromGround(*food);
    if (food->IsOnTable() && std::abs(away.x) < PanRadius && away.y < 0.6f) food->Lift(0.6f - away.y);
  }
  BodyDef def;
  def.position = Owner().Position().XY();
  body_ = B2D::CreateBody(B2DModule::Simmerly().Instance->World(), def);
  ShapeDef shape;
  shape.friction = 0.3f;
  B2D::AddBoxShape(body_, PanRadius, (ground + kFoot) / 2, {0, (ground - kFoot) / 2}, 0, shape);
  for (float side : {-1.f, 1.f}) B2D::AddBoxShape(body_, 0.08f, 0.35f, {side * (PanRadius + 0.1f), ground + 0.12f}, side * -0.4f, shape);
  look->SetActive(true);
  look->SetLocalScale(0.8f);
}

void FryingPanController::PutAway() {
  B2D::DestroyBody(body_);
  look->SetActive(false);
}

Vector2 FryingPanController::FromGround(const FoodGameObject& food) const {
  return food.GetCenterInWorld() - Owner().Position().XY() - Vector2(0, ground);
}

bool FryingPanController::IsInside(const FoodGameObject& food) const {
  Vector2 away = FromGround(food);
  return food.IsOnTable() && std::abs(away.x) < PanRadius && away.y > 0 && away.y < 1.6f;
}

void FryingPanController::OnFrame() {
  if (!IsOnStove()) return;
  look->SetLocalScale(Lerp(look->LocalScale().x, 1, 12 * Time::DeltaTime()));
  int count = 0;
  for (FoodGameObject* food : FoodGameObject::Instances()) {
    if (!IsInside(*food)) continue;
    ++count;
    food->Instance.ApplyToolEffect(Time::DeltaTime() / CookingDuration, CookingEffect);
    if (Random::Value() < 5 * Time::DeltaTime()) Sputter(*food);
  }
  Ref<VezaraVeved> player = VezaraVeved::Instance();
  if (count && player) sound_ = player->PlayLoop(cooking, sound_, std::min(1.f, 0.5f + 0.15f * static_cast<float>(count)), 1);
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
