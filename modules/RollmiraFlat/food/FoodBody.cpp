/*
 * Shows a mesh as food on a tilted table and cuts it into pieces. lie_ and shift_ say how a piece
 * rests, and Hull and CutOff reckon with them; leaning_ is only for the eye, and seen_ runs after
 * both in Follow. ShowOn makes the scene objects, so it must come before Follow, SetOrder,
 * SetFried, Fix and FixAgain, while Hull and CutOff work without it. A piece that was cut off has
 * no scene objects until its own ShowOn.
 */
#include "modules/RollmiraFlat/food/FoodBody.h"

#include <cmath>

#include "engine/render/Renderer.h"
#include "modules/RollmiraFlat/game/Jelly.h"
#include "toolkit/food/MeshCutter.h"

using namespace engine;

namespace RollmiraFlat {

static constexpr float kTilt = 30;  // degrees from straight above
static constexpr Vector3 kUp{0, 0, -1};

static Ref<MeshRenderer> AddRenderer(SceneObject& object, Ref<Material> material) {
  Ref<MeshRenderer> renderer = object.Add<MeshRenderer>();
  renderer->SetSharedMaterial(std::move(material));
  return renderer;
}

// All pieces of a food share it.
static Ref<Material> MaterialOf(const Toolkit::FoodMesh& food) {
  Ref<Material> material = food.MakeMaterial();
  material->SetShader(Shader::Find("Food Among Pictures"));
  return material;
}

FoodBody::FoodBody(const Ref<Toolkit::FoodMesh>& food, float size) : food_(food), mesh_(food), size_(size) {}

void FoodBody::ShowOn(SceneObject& owner, bool covers) {
  table_ = SceneObject::Create("Table", &owner);
  body_ = SceneObject::Create("Body", &*table_);
  AddRenderer(*body_, MaterialOf(*food_))->SetSharedMesh(mesh_);
  body_->SetLocalScale(size_);
  if (covers) {
    clearing_ = SceneObject::Create("Clearing", &*body_);
    AddRenderer(*clearing_, MakeAsset<Material>("Food Clearing"))->SetSharedMesh(mesh_);
  }
  // Follow tilts the body by 30 degrees, which shortens its y to 0.866. Stretching by 1 / 0.866 =
  // 1.155 makes up for it, so that what is seen matches the flat outline from Hull.
  table_->SetLocalScale(Vector3(1, 1 / std::cos(kTilt * kDegToRad), 1));
}

// The clearing gets the lower order, so it is drawn just before the body and what is fixed to it.
// Without a clearing only order + 1 is used.
void FoodBody::SetOrder(int order) {
  if (clearing_) clearing_->Get<MeshRenderer>()->SetSortingOrder(order);
  for (const Ref<MeshRenderer>& renderer : body_->GetAllBelow<MeshRenderer>(Inactive::kInclude))
    if (!clearing_ || &renderer->Owner() != &*clearing_) renderer->SetSortingOrder(order + 1);
}

// The place is in units of the mesh, since the new object inherits size_ from the scale of body_.
Ref<SceneObject> FoodBody::Fix(Toolkit::FoodMesh& other, Vector3 place) const {
  Ref<SceneObject> object = SceneObject::Create("Trash", &*body_);
  object->SetLocalPosition(place);
  AddRenderer(*object, MaterialOf(other))->SetSharedMesh(&other);
  return object;
}

void FoodBody::FixAgain(SceneObject& other) const {
  // Read before the parent changes and set again after it: pieces share the coordinates of the
  // whole food, so the same local place fits the new one.
  Vector3 place = other.LocalPosition();
  other.SetParent(&*body_);
  other.SetLocalPosition(place);
  other.SetLocalRotation({});
  other.SetLocalScale(1);
}

// Done at a half; from there on it gets black.
void FoodBody::SetFried(float factor) {
  // At 0.5 the fried factor is already 1 and the colour still 1; at 0.75 the colour is 0.6, at 1
  // it is 0.2.
  float black = 1 - 0.8f * Clamp01(factor * 2 - 1);
  PropertyBlock block;
  block.SetFloat("_FriedFactor", Clamp01(factor * 2));
  block.SetColor("_Color", {black, black, black, 1});
  body_->Get<MeshRenderer>()->SetPropertyBlock(block);
}

// The table undoes the owner's turn and the body takes it on again beneath the tilt, so the tilt
// keeps its direction however the owner is turned.
void FoodBody::Follow(Vector2 middle) {
  Quaternion turned = table_->Parent()->Rotation();
  Quaternion view = Quaternion::AngleAxis(kTilt, {1, 0, 0}) * turned;
  seen_ = Slerp(seen_, leaning_ * lie_, Share(9));
  Vector3 place = lie_ * Middle() + shift_ - Vector3(middle);
  place.z = 0;
  table_->SetLocalRotation(turned.Inverse());
  body_->SetLocalRotation(view * seen_);
  // Taking off the turned middle makes the body lean about its own middle; otherwise it would
  // swing around the origin of the mesh, which may lie outside a cut piece.
  body_->SetLocalPosition(view * (place - seen_ * Middle()));
}

// Uses lie_ and not seen_, so the outline does not move while a piece leans or is still falling
// over.
Outline FoodBody::Hull() const {
  std::vector<Vector2> points;
  points.reserve(mesh_->positions.size());
  for (const Vector3& place : mesh_->positions) points.push_back((lie_ * (place * size_) + shift_).XY());
  return HullOf(std::move(points));
}

void FoodBody::SetMesh(MeshLists lists) {
  // A new mesh, because the old one may be the whole food's own or shared with other pieces.
  mesh_ = MakeAsset<Mesh>();
  static_cast<MeshLists&>(*mesh_) = std::move(lists);
  mesh_->RecalculateBounds();
  if (!body_) return;
  body_->Get<MeshRenderer>()->SetSharedMesh(mesh_);
  if (clearing_) clearing_->Get<MeshRenderer>()->SetSharedMesh(mesh_);
}

std::optional<FoodBody> FoodBody::CutOff(Vector2 from, Vector2 to) {
  static Toolkit::MeshCutter cutter;  // keeps its buffers
  Vector2 way = (to - from).Normalized();
  Vector3 left(-way.y, way.x, 0), normal = lie_.Inverse() * left;
  // The cut is made in the mesh's own space, so shift_, lie_ and size_ are taken out. A line from
  // (1, 0) to (1, 2) has left (-1, 0); with no shift and size 2 the reach is -0.5.
  float reach = Dot(left, Vector3(from) - shift_) / size_;
  MeshLists kept, off;
  if (!cutter.Cut(*mesh_, normal, reach, Toolkit::CutLook::OfFood(food_->Whole(), normal), kept, off))
    return std::nullopt;
  FoodBody other = *this;
  // Cleared before SetMesh, which would otherwise put the cut-off mesh on the renderers of this
  // piece.
  other.table_ = other.body_ = other.clearing_ = nullptr;
  other.SetMesh(std::move(off));
  SetMesh(std::move(kept));
  LeanApart(left * -1);
  other.LeanApart(left);
  return other;
}

// The new face looks up, more so in short pieces; a slice that is thinner than high lies down on its other
// side.
void FoodBody::LeanApart(Vector3 face) {
  float least = 1e9f, most = -1e9f, low = 1e9f, high = -1e9f;
  for (const Vector3& corner : mesh_->positions) {
    Vector3 place = lie_ * corner;
    least = std::min(least, Dot(place, face));
    most = std::max(most, Dot(place, face));
    low = std::min(low, place.z);
    high = std::max(high, place.z);
  }
  Quaternion over = Quaternion::FromTo(face, kUp);
  // Length across the cut against height, so size_ does not matter. From 2.2 up a piece leans a
  // quarter of the way, 22.5 degrees, and from 1.1 down half of it, 45 degrees.
  float length = (most - least) / (high - low);
  leaning_ = Slerp({}, over, Clamp(0.55f / length, 0.25f, 0.5f));
  if (length > 0.6f) return;
  Vector3 middle = lie_ * Middle();
  // At 0.6 or less the piece really falls, by 76.5 degrees. shift_ then keeps its middle in place,
  // the lean is dropped as no longer needed, and Hull gives a new outline. seen_ is left alone, so
  // Follow shows the fall.
  lie_ = Slerp({}, over, 0.85f) * lie_;
  shift_ += middle - lie_ * Middle();
  leaning_ = {};
}

}  // namespace RollmiraFlat
