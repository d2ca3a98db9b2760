#include "modules/Simmerly/food/FoodShadow.h"

#include <cmath>

#include "modules/Simmerly/food/FoodGameObject.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"

using namespace engine;

namespace Simmerly {

void FoodShadow::Create(FoodGameObject& food, const Ref<Sprite>& picture) {
  constexpr int kOrder = 90;  // below all food
  Ref<FoodShadow> shadow = SceneObject::Create("FoodShadow", &food.Owner())->Add<FoodShadow>();
  shadow->foodGo = &food;
  shadow->shade_ = shadow->Owner().Add<SpriteRenderer>();
  shadow->shade_->SetSprite(picture);
  shadow->shade_->SetSortingOrder(kOrder);
}

void FoodShadow::OnLateFrame() {
  constexpr float kFlat = 0.22f;
  Ref<ToolRootController> tool = ToolRootController::Instance();
  if (!tool) return;
  Vector2 half = foodGo->Instance->Size() * (foodGo->Scale() / 2), centre = foodGo->GetCenterInWorld();
  float turned = foodGo->Owner().EulerAngles().z * kDegToRad, c = std::abs(std::cos(turned)),
        s = std::abs(std::sin(turned)), width = 2 * (half.x * c + half.y * s),
        gap = centre.y - (half.x * s + half.y * c) - tool->Room.y;
  float alpha = tool->ShadowColor.a * Clamp01(1 - std::max(0.f, gap) / tool->ShadowDistance);
  bool isSeen = alpha > 0 && foodGo->Eatable() && gap > -1;
  shade_->SetEnabled(isSeen);
  if (!isSeen) return;
  shade_->SetColor(tool->ShadowColor.WithAlpha(alpha));
  Owner().SetEulerAngles({0, 0, 0});
  Owner().SetPosition(Vector2(centre.x, tool->Room.y));
  float shown = 1.15f * width / shade_->GetSprite()->Size().x / foodGo->Owner().LossyScale().x;
  Owner().SetLocalScale({shown, shown * kFlat, 1});
}

}  // namespace Simmerly
