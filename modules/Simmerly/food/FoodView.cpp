#include "modules/Simmerly/food/FoodView.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Mesh.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Simmerly {

Ref<FoodView> FoodView::Create(const Ref<FoodInstance>& food, SceneObject* parent) {
  Ref<FoodView> view = SceneObject::Create("View", parent)->Add<FoodView>();
  view->food_ = food;
  view->mesh_ = MakeAsset<Mesh>();
  view->shadow_ = view->MakeLayer("Shadow", {});
  view->back_ = view->MakeLayer("Back", {0.03f, -0.06f});
  view->front_ = view->MakeLayer("Front", {});
  view->ShowShape();
  return view;
}

Ref<MeshRenderer> FoodView::MakeLayer(const char* name, Vector2 offset) {
  Ref<MeshRenderer> layer = SceneObject::Create(name, &Owner())->Add<MeshRenderer>();
  layer->Owner().SetLocalPosition(offset);
  layer->SetSharedMesh(mesh_);
  return layer;
}

void FoodView::ShowShape() {
  const Sprite& picture = *food_->OriginBlueprint->Picture(food_->Sliced);
  Rect uv = picture.Uv();
  Vector2 size = picture.Size();
  mesh_->Clear();
  mesh_->triangles = {{}};
  for (Vector2 corner : food_->HullTriangles) {
    mesh_->triangles[0].push_back(static_cast<uint32_t>(mesh_->positions.size()));
    mesh_->positions.push_back(corner);
    mesh_->uv.push_back({uv.x + uv.width * (corner.x / size.x + picture.pivot.x),
                         uv.y + uv.height * (corner.y / size.y + picture.pivot.y)});
    mesh_->uv2.push_back(corner);
  }
  mesh_->RecalculateBounds();
  mesh_->Changed();
  for (const Ref<MeshRenderer>& layer : {shadow_, back_, front_})
    layer->SetSharedMaterial(food_->OriginBlueprint->GetMaterial(food_->Sliced));
  for (const Ref<FoodView>& view : std::exchange(trash_, {})) Destroy(&view->Owner());
  for (const Ref<FoodInstance>& trash : food_->Trash) {
    if (trash->OriginBlueprint->InnerTrash && !food_->Sliced) continue;
    trash_.push_back(Create(trash, &Owner()));
    trash_.back()->Owner().SetLocalPosition(trash->OriginBlueprint->TrashOriginOffset);
  }
  for (const Ref<SpriteRenderer>& splat : std::exchange(splats_, {})) Destroy(&splat->Owner());
  SetOrder(order_);
}

void FoodView::SetOrder(int order) {
  order_ = order;
  shadow_->SetSortingOrder(order);
  back_->SetSortingOrder(order + 2);
  front_->SetSortingOrder(order + 3);
  for (const Ref<SpriteRenderer>& splat : splats_) splat->SetSortingOrder(order + 5);
  for (const Ref<FoodView>& view : trash_) {
    int place = order + (view->food_->OriginBlueprint->InnerTrash ? 4 : 1);
    view->back_->SetSortingOrder(place);
    view->front_->SetSortingOrder(place);
  }
}

void FoodView::SetShadow(float height) {
  height_ = height;
  shadow_->SetEnabled(height >= 0);
  if (height < 0) return;
  Vector3 way(0.07f + 0.3f * height, -0.13f - 0.5f * height);
  shadow_->Owner().SetPosition(Owner().Position() + way * Owner().LossyScale().x);
}

void FoodView::Paint(MeshRenderer& layer, const Color& color) const {
  PropertyBlock block;
  block.SetColor("_Color", color);
  block.SetVector("_Cooking", {food_->Fryed, food_->Boiled, food_->Baked, food_->DeepFryed});
  layer.SetPropertyBlock(block);
}

void FoodView::ShowSplats() {
  for (size_t i = splats_.size(); i < food_->Splats.size(); ++i) {
    const FoodSplat& splat = food_->Splats[i];
    Ref<SpriteRenderer> picture = SceneObject::Create("Splat", &Owner())->Add<SpriteRenderer>();
    picture->Owner().SetLocalPosition(splat.at);
    picture->Owner().SetLocalEulerAngles({0, 0, splat.angle});
    picture->Owner().SetLocalScale(splat.size);
    picture->SetSprite(splat.picture);
    picture->SetColor(splat.color);
    picture->SetSortingOrder(order_ + 5);
    splats_.push_back(picture);
  }
}

// Wider or higher, whichever way it lies.
void FoodView::Spring() {
  float dt = std::min(Time::DeltaTime(), 0.03f);
  squashSpeed_ += (-squash_ * 420 - squashSpeed_ * 13) * dt;
  squash_ = Clamp(squash_ + squashSpeed_ * dt, -0.35f, 0.35f);
  float turned = std::cos(2 * Owner().EulerAngles().z * kDegToRad) * squash_;
  Owner().SetLocalScale({1 + turned, 1 - turned, 1});
}

void FoodView::OnLateFrame() {
  Spring();
  Color shade(0.62f, 0.55f, 0.6f, 1);
  Paint(*front_, Color::White());
  Paint(*back_, shade);
  if (height_ >= 0) Paint(*shadow_, {0, 0, 0.05f, 0.28f - 0.1f * Clamp01(height_)});
  ShowSplats();
}

}  // namespace Simmerly
