#include "modules/Simmerly/food/FoodShadow.h"

#include <cmath>

#include "engine/render/Mesh.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/kitchen/GameCamera.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"

using namespace engine;

namespace Simmerly {

Ref<FoodShadow> FoodShadow::Create(FoodGameObject& food) {
  constexpr int kBelowAll = 90;
  Ref<SceneObject> owner = SceneObject::Create("FoodShadow", &food.Owner());
  Ref<FoodShadow> shadow = owner->Add<FoodShadow>();
  shadow->foodGo_ = &food;
  if (ToolRootController::Instance()->ShadowDirection == Vector3(0, -1, 0)) {
    shadow->patch_ = owner->Add<SpriteRenderer>();
    shadow->patch_->SetSprite(FoodController::Instance()->ShadowPicture);
    shadow->patch_->SetSortingOrder(kBelowAll);
    return shadow;
  }
  shadow->shape_ = MakeAsset<Mesh>();
  shadow->outline_ = owner->Add<MeshRenderer>();
  shadow->outline_->SetSharedMaterial(MakeAsset<Material>("Flat"));
  shadow->outline_->SetSharedMesh(shadow->shape_);
  shadow->ShowShape();
  return shadow;
}

void FoodShadow::ShowShape() {
  if (!shape_) return;
  shape_->Clear();
  shape_->triangles = {{}};
  foodGo_->Instance->ForEachPiece([&](const FoodInstance& piece) {
    if (piece.OriginBlueprint->InnerTrash) return;
    for (Vector2 corner : piece.HullTriangles) {
      shape_->triangles[0].push_back(static_cast<uint32_t>(shape_->positions.size()));
      shape_->positions.emplace_back(piece.ToRoot(corner));
    }
  });
  shape_->RecalculateBounds();
  shape_->Changed();
}

void FoodShadow::SetOrder(int order) {
  if (outline_) outline_->SetSortingOrder(order);
}

void FoodShadow::OnLateFrame() {
  if (!ToolRootController::Instance()) return;
  patch_ ? FallOnGround() : FallAside();
}

// As wide as the food; none beside the ground.
void FoodShadow::FallOnGround() {
  constexpr float kFlat = 0.22f;
  const ToolRootController& tool = *ToolRootController::Instance();
  Rect whole = foodGo_->Instance->RootAABB();
  Vector2 half = whole.Size() * (foodGo_->Scale() / 2),
          centre = foodGo_->Owner().TransformPoint(whole.Center()).XY();
  float turned = foodGo_->Owner().EulerAngles().z * kDegToRad, c = std::abs(std::cos(turned)),
        s = std::abs(std::sin(turned)), width = 2 * (half.x * c + half.y * s),
        gap = centre.y - (half.x * s + half.y * c) - tool.Room.y;
  float alpha = tool.ShadowColor.a * Clamp01(1 - std::max(0.f, gap) / tool.ShadowDistance);
  bool isSeen = alpha > 0 && foodGo_->Eatable() && gap > -1 && !foodGo_->IsFloating();
  patch_->SetEnabled(isSeen);
  if (!isSeen) return;
  patch_->SetColor(tool.ShadowColor.WithAlpha(alpha));
  Owner().SetEulerAngles({0, 0, 0});
  Owner().SetPosition(Vector2(centre.x, tool.Room.y));
  float shown = 1.15f * width / patch_->GetSprite()->Size().x / foodGo_->Owner().LossyScale().x;
  Owner().SetLocalScale({shown, shown * kFlat, 1});
}

void FoodShadow::FallAside() {
  const ToolRootController& tool = *ToolRootController::Instance();
  float thick = 0.2f * foodGo_->Scale(),
        height = thick + std::max(0.f, 4 * (foodGo_->Owner().LossyScale().x / foodGo_->Scale() - 1));
  float alpha = tool.ShadowColor.a * Clamp01(1 - height / tool.ShadowDistance);
  bool isSeen = alpha > 0 && foodGo_->Eatable();
  outline_->SetEnabled(isSeen);
  if (!isSeen) return;
  Owner().SetPosition(foodGo_->Owner().Position() + Vector3(tool.ShadowDirection.XY() * height));
  PropertyBlock shade;
  shade.SetColor("_Color", tool.ShadowColor.WithAlpha(alpha));
  outline_->SetPropertyBlock(shade);
}

}  // namespace Simmerly
