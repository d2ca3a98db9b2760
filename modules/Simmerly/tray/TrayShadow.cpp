/*
 * Draws a shadow as a separate object under the food's parent. Each late frame it takes place,
 * turn and size from the food and fades toward the target alpha. Once the food's object is gone it
 * destroys itself.
 */
#include "modules/Simmerly/tray/TrayShadow.h"

#include "engine/core/Time.h"
#include "modules/Simmerly/food/FoodController.h"

using namespace engine;

namespace Simmerly {

Ref<TrayShadow> TrayShadow::Create(SceneObject& food, const Ref<FoodInstance>& instance) {
  Ref<SceneObject> owner = SceneObject::Create("TrayShadow", food.Parent());
  Ref<TrayShadow> shadow = owner->Add<TrayShadow>();
  shadow->food_ = &food;
  shadow->instance_ = instance;
  shadow->renderer_ = owner->Add<SpriteRenderer>();
  shadow->renderer_->SetSprite(FoodController::Instance()->ShadowPicture);
  return shadow;
}

void TrayShadow::Kill() { Destroy(&Owner()); }

void TrayShadow::OnLateFrame() {
  constexpr float kBelow = 0.22f, kDark = 0.4f;
  if (!food_) return Kill();
  alpha_ = Lerp(alpha_, targetAlpha_, Clamp01(10 * Time::DeltaTime()));
  Rect whole = instance_->RootAABB();
  float size = food_->LossyScale().x;
  Vector2 middle = food_->TransformPoint(whole.Center()).XY();
  Owner().SetPosition(middle + Vector2(0.08f, -kBelow) * size);
  Owner().SetEulerAngles({0, 0, food_->EulerAngles().z});
  // The picture's width cancels out: food 2 wide at scale 0.5 with a picture 4 wide gets 0.2625, a
  // shadow 1.05 wide under an unscaled parent.
  float shown = 1.05f * size / renderer_->GetSprite()->Size().x;
  Owner().SetLocalScale({shown * whole.width, shown * whole.height, 1});
  renderer_->SetColor({0.2f, 0.08f, 0.05f, kDark * alpha_});
}

}  // namespace Simmerly
