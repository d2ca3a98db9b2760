/*
 * Draws a tree of food pieces as a tree of views: each has a body layer with the mesh, and the
 * views of the pieces below it hang on that body. ShowShape builds this tree and has to be called
 * again when pieces come or go, while colours, tilt and wobble are brought up to date each frame
 * in OnLateFrame. Order, medium and floor are stored and passed down to the child views, and reach
 * the material through Paint. The view's own object carries the scale and the body carries the
 * tilt, so the two don't overwrite each other.
 */
#include "modules/Simmerly/food/FoodView.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Mesh.h"
#include "engine/scene/World.h"
#include "modules/Simmerly/food/FoodController.h"

using namespace engine;
using Toolkit::Cooking;

namespace Simmerly {

static constexpr float kTipped = 42;  // degrees

static Ref<MeshRenderer> MakeLayer(const char* name, SceneObject& parent, const Ref<Material>& material) {
  Ref<MeshRenderer> layer = SceneObject::Create(name, &parent)->Add<MeshRenderer>();
  layer->SetSharedMaterial(material);
  return layer;
}

Ref<FoodView> FoodView::Create(const Ref<FoodInstance>& food, SceneObject* parent) {
  Ref<FoodView> view = SceneObject::Create("View", parent)->Add<FoodView>();
  Ref<FoodController> foods = FoodController::Instance();
  view->food_ = food;
  // Starts at its final tilt, so a new view doesn't swing into place; TipFrom can replace this to
  // let it start from another view's tilt.
  view->tip_ = food->CutWay * kTipped;
  view->body_ = MakeLayer("Body", view->Owner(), foods ? foods->FoodFrontMaterial : nullptr);
  view->ShowShape();
  view->Paint();  // it may come too late in this frame to paint itself
  return view;
}

void FoodView::ShowShape() {
  body_->SetSharedMesh(food_->DisplayMesh);
  for (const Ref<FoodView>& view : std::exchange(trash_, {})) Destroy(&view->Owner());
  Matrix4 intoMine = food_->objectTransform.Inverse();
  for (const auto& point : food_->AttachmentPoints) {
    // Only the point on the side nearer to the root has `below` set, so the recursion runs
    // outwards and never comes back to this piece.
    if (!point->below) continue;
    Matrix4 place = intoMine * point->below->objectTransform;
    Ref<FoodView> view = Create(point->below, &body_->Owner());
    // The length of the turned x axis is the scale of the piece relative to this one. It is kept
    // in size_ since Spring writes the local scale anew each frame.
    view->size_ = place.Direction({1, 0, 0}).Length();
    view->Owner().SetLocalPosition(place.Translation());
    view->Owner().SetLocalEulerAngles({0, 0, std::atan2(place.At(1, 0), place.At(0, 0)) * kRadToDeg});
    trash_.push_back(view);
  }
  // The views made above begin at order 0 and need the one of this view.
  SetOrder(order_);
}

void FoodView::SetOrder(int order) {
  order_ = order;
  body_->SetSortingOrder(order + 1);
  for (const Ref<FoodView>& view : trash_) view->SetOrder(order);
}

void FoodView::Sink(const Color& medium) {
  medium_ = medium;
  for (const Ref<FoodView>& view : trash_) view->Sink(medium);
}

void FoodView::HideBelow(float floor) {
  floor_ = floor;
  for (const Ref<FoodView>& view : trash_) view->HideBelow(floor);
}

namespace {
// One look goes over into the other.
struct Look {
  Cooking first = Cooking::kRaw, second = Cooking::kRaw;
  float share = 0;
};
// Picks two textures and the blend between them. Deep frying goes on top of the stronger of the
// other two. When fried and baked, the last effect is blended over the other: Fryed 0.6 and Baked
// 0.3, baked last, give fried going over into baked by 0.3. Boiling isn't handled here; Paint adds
// it as a colour.
Look LookOf(const FoodCooking& food) {
  bool isFried = food.Fryed > 0, isBaked = food.Baked > 0;
  if (food.DeepFryed > 0) {
    Cooking before = food.Fryed > food.Baked ? Cooking::kFried : isBaked ? Cooking::kBaked : Cooking::kRaw;
    return {before, Cooking::kDeepFried, food.DeepFryed};
  }
  if (isFried && isBaked)
    return food.PrimaryEffect == ToolEffect::FRYING ? Look{Cooking::kBaked, Cooking::kFried, food.Fryed}
                                                    : Look{Cooking::kFried, Cooking::kBaked, food.Baked};
  if (isFried) return {Cooking::kRaw, Cooking::kFried, food.Fryed};
  return {Cooking::kRaw, isBaked ? Cooking::kBaked : Cooking::kRaw, food.Baked};
}
}  // namespace

void FoodView::Paint() {
  body_->SetSharedMesh(food_->DisplayMesh);  // its own one once it was spiced
  const Toolkit::FoodMesh& kind = *food_->OriginBlueprint->DisplayMesh;
  Look look = LookOf(*food_);
  PropertyBlock block;
  block.SetTexture("_MainTex", kind.Look(look.first));
  block.SetTexture("_SecTex", kind.Look(look.second));
  block.SetFloat("_Blend", look.share);
  block.SetColor("_ModColor", kind.BoiledColor());
  block.SetFloat("_ModColorBlend", food_->Boiled);
  block.SetColor("_Medium", medium_);
  block.SetFloat("_Floor", floor_);
  block.SetFloat("_Layer", 0.05f * static_cast<float>(order_));
  body_->SetPropertyBlock(block);
}

// Around its own middle, so that its newest cut face is seen.
void FoodView::Tip() {
  // Covers a part of the remaining way that grows with the frame time: 0.15 of it at 60 frames a
  // second. The cap at 1 keeps a long frame from overshooting.
  tip_ = Lerp(tip_, food_->CutWay * kTipped, std::min(1.f, 9 * Time::DeltaTime()));
  Vector2 way = tip_ + lean_;
  float degrees = way.Length();
  Vector3 middle(food_->Center());
  // The axis lies in the plane, at right angles to the way: a way along x turns about y. Without a
  // tilt there is no direction to divide out, so any axis will do.
  Quaternion turn = Quaternion::AngleAxis(
      degrees, degrees > 0 ? Cross(Vector3(way / degrees), {0, 0, -1}) : Vector3(0, 0, 1));
  body_->Owner().SetLocalRotation(turn);
  // Turning happens about the origin of the frame; this shift brings the middle back to where it
  // was.
  body_->Owner().SetLocalPosition(middle - turn * middle);
}

// Wider or higher, whichever way it lies.
void FoodView::Spring() {
  squash_.Tick(0, Time::DeltaTime(), {.stiffness = 420, .damping = 13});
  squash_.KeepWithin(-0.35f, 0.35f);
  // Makes the squash follow the world's axes though the scale is local. The cosine is 1 at 0
  // degrees, -1 at 90, where the local axes have changed places, and 0 at 45. A squash of 0.2
  // gives 1.2 by 0.8 when upright, and 0.8 by 1.2 at 90 degrees.
  float turned = std::cos(2 * Owner().EulerAngles().z * kDegToRad) * squash_.value;
  Owner().SetLocalScale({size_ * (1 + turned + stretch_.x), size_ * (1 - turned + stretch_.y), size_});
}

void FoodView::OnLateFrame() {
  Spring();
  Tip();
  Paint();
}

}  // namespace Simmerly
