/*
 * Places a soft picture under a piece of food each frame, as a child object of that food. Create
 * decides from the tool's shadow direction which of two ways is used: straight down gives a flat
 * patch at the floor height of the room, any other direction gives a patch shifted along it. Both
 * ways first work out a distance, turn it into an alpha, and switch the picture off when nothing
 * would show or the food isn't eatable.
 */
#include "modules/Simmerly/food/FoodShadow.h"

#include <cmath>

#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"

using namespace engine;

namespace Simmerly {

Ref<FoodShadow> FoodShadow::Create(FoodGameObject& food) {
  constexpr int kBelowAll = 90;
  Ref<SceneObject> owner = SceneObject::Create("FoodShadow", &food.Owner());
  Ref<FoodShadow> shadow = owner->Add<FoodShadow>();
  shadow->foodGo_ = &food;
  shadow->isBeside_ = ToolRootController::Instance()->ShadowDirection != Vector3(0, -1, 0);
  shadow->patch_ = owner->Add<SpriteRenderer>();
  shadow->patch_->SetSprite(FoodController::Instance()->ShadowPicture);
  shadow->patch_->SetSortingOrder(kBelowAll);
  return shadow;
}

void FoodShadow::SetOrder(int order) {
  // A shadow on the ground keeps kBelowAll; only the shifted one moves through the orders together
  // with its food.
  if (isBeside_) patch_->SetSortingOrder(order);
}

void FoodShadow::OnLateFrame() {
  if (!ToolRootController::Instance()) return;
  isBeside_ ? FallAside() : FallOnGround();
}

// As wide as the food; none beside the ground.
void FoodShadow::FallOnGround() {
  constexpr float kFlat = 0.22f;
  const ToolRootController& tool = *ToolRootController::Instance();
  Rect whole = foodGo_->Instance->RootAABB();
  Vector2 half = whole.Size() * (foodGo_->Scale() / 2),
          centre = foodGo_->Owner().TransformPoint(whole.Center()).XY();
  // Width and lower edge of the upright box around the turned food. With half sizes 2 and 1 at 90
  // degrees, c is 0 and s is 1: the width is 2, and the lower edge lies 2 below the centre.
  float turned = foodGo_->Owner().EulerAngles().z * kDegToRad, c = std::abs(std::cos(turned)),
        s = std::abs(std::sin(turned)), width = 2 * (half.x * c + half.y * s),
        gap = centre.y - (half.x * s + half.y * c) - tool.Room.y;
  float alpha = tool.ShadowColor.a * Clamp01(1 - std::max(0.f, gap) / tool.ShadowDistance);
  // A food that dips slightly below the floor has a negative gap, which counts as 0 for the alpha;
  // from one unit down the shadow goes.
  bool isSeen = alpha > 0 && foodGo_->Eatable() && gap > -1 && !foodGo_->IsFloating();
  patch_->SetEnabled(isSeen);
  if (!isSeen) return;
  patch_->SetColor(tool.ShadowColor.WithAlpha(alpha));
  // The owner is a child of the food and would turn with it; this keeps the patch level.
  Owner().SetEulerAngles({0, 0, 0});
  Owner().SetPosition(Vector2(centre.x, tool.Room.y));
  // The scale is a local one, so the food's own scale is divided out again to get a width in the
  // world.
  float shown = 1.15f * width / patch_->GetSprite()->Size().x / foodGo_->Owner().LossyScale().x;
  Owner().SetLocalScale({shown, shown * kFlat, 1});
}

// As large as the food, and turned with it.
void FoodShadow::FallAside() {
  constexpr float kRim = 1.35f;  // it is soft there
  const ToolRootController& tool = *ToolRootController::Instance();
  const SceneObject& food = foodGo_->Owner();
  // Height is read from how much larger than its normal scale the food is drawn. At a scale of 1
  // drawn at 1.1, it is 0.2 + 4 * 0.1 = 0.6. Food drawn smaller than normal counts as lying flat.
  float thick = 0.2f * foodGo_->Scale(),
        height = thick + std::max(0.f, 4 * (food.LossyScale().x / foodGo_->Scale() - 1));
  float alpha = tool.ShadowColor.a * Clamp01(1 - height / tool.ShadowDistance);
  bool isSeen = alpha > 0 && foodGo_->Eatable();
  patch_->SetEnabled(isSeen);
  if (!isSeen) return;
  patch_->SetColor(tool.ShadowColor.WithAlpha(alpha));
  Rect whole = foodGo_->Instance->RootAABB();
  Vector2 picture = patch_->GetSprite()->Size();
  Owner().SetPosition(food.TransformPoint(whole.Center()) + Vector3(tool.ShadowDirection.XY() * height));
  // The box is in the food's frame and so is this scale, so size and turn come from the parent and
  // nothing is divided out here.
  Owner().SetLocalScale({kRim * whole.width / picture.x, kRim * whole.height / picture.y, 1});
}

}  // namespace Simmerly
