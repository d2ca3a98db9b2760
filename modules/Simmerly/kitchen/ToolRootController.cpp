#include "modules/Simmerly/kitchen/ToolRootController.h"

#include <cmath>

#include "engine/core/Time.h"
#include "toolkit/physics2d/B2DWorld.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static constexpr float kFoot = 0.3f;  // of the body, below the object

void ToolRootController::Fields(FieldVisitor& f) {
  f("PanRadius", PanRadius), f("ground", ground), f("wall", wall), f("look", look);
}

void ToolRootController::PutOnStove() {
  for (FoodGameObject* food : FoodGameObject::Instances()) {
    Vector2 away = FromGround(*food);
    if (food->IsOnTable() && std::abs(away.x) < PanRadius && away.y < 0.6f) food->Lift(0.6f - away.y);
  }
  BodyDef def;
  def.position = Owner().Position().XY();
  body_ = B2D::CreateBody(B2DModule::Simmerly().Instance->World(), def);
  ShapeDef shape;
  shape.friction = 0.3f;
  shape.catogoryBits = FoodGameObject::kTable;
  B2D::AddBoxShape(body_, PanRadius, (ground + kFoot) / 2, {0, (ground - kFoot) / 2}, 0, shape);
  for (float side : {-1.f, 1.f})
    B2D::AddBoxShape(body_, 0.08f, wall, {side * (PanRadius + 0.1f), ground + wall - 0.23f},
                     side * -0.14f / wall, shape);
  look->SetActive(true);
  look->SetLocalScale(0.8f);
}

void ToolRootController::PutAway() {
  B2D::DestroyBody(body_);
  look->SetActive(false);
}

void ToolRootController::OnFrame() {
  look->SetLocalScale(Lerp(look->LocalScale().x, 1, 12 * Time::DeltaTime()));
}

Vector2 ToolRootController::FromGround(const FoodGameObject& food) const {
  return food.GetCenterInWorld() - Owner().Position().XY() - Vector2(0, ground);
}

std::vector<FoodGameObject*> ToolRootController::FoodInside() const {
  std::vector<FoodGameObject*> inside;
  for (FoodGameObject* food : FoodGameObject::Instances()) {
    Vector2 away = FromGround(*food);
    if (IsOnStove() && food->IsOnTable() && std::abs(away.x) < PanRadius && away.y > 0 &&
        away.y < 1.3f + wall)
      inside.push_back(food);
  }
  return inside;
}

}  // namespace Simmerly
