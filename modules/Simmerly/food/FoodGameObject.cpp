#include "modules/Simmerly/food/FoodGameObject.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "toolkit/physics2d/B2DWorld.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static constexpr int kStoredOrder = 40, kLyingOrder = 100,
                     kHeldOrder = 400;   // the oven's door and the front of the pan lie between them
static constexpr float kCooling = 0.2f;  // a second
static constexpr float kThrow = 0.15f;   // of the finger's speed: food lands where it is let go

static constexpr size_t kMostSplats = 16;

static float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }

Ref<FoodGameObject> FoodGameObject::Create(const FoodInstance& instance, const Triangles& triangles,
                                           Vector2 position, float angle) {
  Ref<FoodGameObject> food =
      SceneObject::Create(NameOf(instance.OriginBlueprint->Type))->Add<FoodGameObject>();
  food->Instance = instance;
  BodyDef def(BodyType::DYNAMIC_BODY);
  def.position = position;
  def.angle = angle;
  def.angularDamping = 0.4f;
  food->body_ = B2D::CreateBody(B2DModule::Simmerly().Instance->World(), def);
  food->mesh_ = MakeAsset<Mesh>();
  food->back_ = food->MakeLayer("Back");
  food->front_ = food->MakeLayer("Front");
  food->SetShape(triangles);
  food->Draw();
  return food;
}

Ref<MeshRenderer> FoodGameObject::MakeLayer(const char* name) {
  Ref<MeshRenderer> layer = SceneObject::Create(name, &Owner())->Add<MeshRenderer>();
  layer->SetSharedMesh(mesh_);
  layer->SetSharedMaterial(Instance.OriginBlueprint->GetMaterial());
  return layer;
}

void FoodGameObject::SetShape(const Triangles& triangles) {
  B2D::RemoveFixtureListFromBody(fixtures_);
  ShapeDef def(1);
  def.friction = 0.6f;
  def.restitution = 0.15f;
  fixtures_ = B2D::AddTriangleFixtures(body_, triangles, {1, 0, 0}, {0, 1, 0}, def);
  triangles_ = triangles;
  area_ = 0;
  center_ = {};
  for (size_t i = 0; i < triangles.size(); i += 3) {
    float area = std::abs(Cross(triangles[i + 1] - triangles[i], triangles[i + 2] - triangles[i])) / 2;
    center_ += (triangles[i] + triangles[i + 1] + triangles[i + 2]) * (area / 3);
    area_ += area;
  }
  if (area_ > 0) center_ = center_ / area_;
  ShowShape();
}

void FoodGameObject::ShowShape() {
  const Sprite& picture = *Instance.OriginBlueprint->Texture;
  Rect uv = picture.Uv();
  Vector2 size = picture.Size();
  mesh_->Clear();
  mesh_->triangles = {{}};
  for (Vector2 corner : triangles_) {
    mesh_->triangles[0].push_back(static_cast<uint32_t>(mesh_->positions.size()));
    mesh_->positions.push_back(corner);
    mesh_->uv.push_back({uv.x + uv.width * (corner.x / size.x + picture.pivot.x),
                         uv.y + uv.height * (corner.y / size.y + picture.pivot.y)});
  }
  mesh_->RecalculateBounds();
  mesh_->Changed();
}

bool FoodGameObject::Covers(Vector2 at) const {
  Vector2 point = B2D::GetLocalPoint(body_, at);
  for (size_t i = 0; i < triangles_.size(); i += 3) {
    float a = Cross(triangles_[i + 1] - triangles_[i], point - triangles_[i]),
          b = Cross(triangles_[i + 2] - triangles_[i + 1], point - triangles_[i + 1]),
          c = Cross(triangles_[i] - triangles_[i + 2], point - triangles_[i + 2]);
    if ((a >= 0 && b >= 0 && c >= 0) || (a <= 0 && b <= 0 && c <= 0)) return true;
  }
  return false;
}

// --- In the hand

void FoodGameObject::TakeTouch(Vector2 finger) {
  if (!IsOnTable() && !IsStored()) return;
  state_ = State::Held;
  Owner().SetLocalScale(1);
  TouchTable(false);
  B2D::SetActive(body_, true);
  MouseJointDef def(B2DModule::Simmerly().Instance->MouseBody(), body_);
  def.target = finger;
  def.maxForce = 600 * B2D::GetMass(body_);
  def.frequencyHz = 8;
  def.dampingRatio = 1;
  B2D::SetAwake(body_, true);
  joint_ = B2D::CreateMouseJoint(def);
}

void FoodGameObject::MoveTouch(Vector2 finger) {
  B2D::MouseJointSetTarget(joint_, finger + Vector2(0, 0.2f));  // the finger doesn't hide it
  B2D::SetAngularVelocity(body_, B2D::GetAngularVelocity(body_) * 0.85f);
}

void FoodGameObject::ReleaseTouch() {
  if (!Dragging()) return;
  B2D::DestroyJoint(joint_);
  B2D::SetLinearVelocity(body_, B2D::GetLinearVelocity(body_) * kThrow);
  state_ = State::Lying;
  TouchTable(true);
}

void FoodGameObject::TouchTable(bool touches) {
  for (FixtureHandle fixture = B2D::GetFixtureList(body_); fixture; fixture = B2D::IterateFixtures(fixture))
    B2D::SetFilterData(fixture, 1, touches ? 0xFFFF : 0xFFFF & ~kTable, 0);
}

void FoodGameObject::Push(Vector2 speed) {
  B2D::SetAwake(body_, true);
  B2D::SetLinearVelocity(body_, B2D::GetLinearVelocity(body_) + speed);
}

void FoodGameObject::Lift(float way) {
  B2D::SetTransform(body_, B2D::GetPosition(body_) + Vector2(0, way), B2D::GetAngle(body_));
}

// --- Spices

void FoodGameObject::AddSplat(const Ref<Sprite>& picture, const Color& color) {
  if (splats_.size() >= kMostSplats) return;
  Vector2 at = GetCenterInWorld() + Random::InsideCircle() * 0.5f;
  Ref<SpriteRenderer> splat = SceneObject::Create("Splat", &Owner())->Add<SpriteRenderer>();
  splat->Owner().SetPosition(Covers(at) ? at : GetCenterInWorld());
  splat->Owner().SetEulerAngles({0, 0, Random::Range(0.f, 360.f)});
  splat->SetSprite(picture);
  splat->SetColor(color);
  splats_.push_back(splat);
}

// What lies on the other piece goes with it.
void FoodGameObject::ShareSplats(FoodGameObject& other) {
  for (const Ref<SpriteRenderer>& splat : std::exchange(splats_, {})) {
    bool mine = !other.Covers(splat->Owner().Position().XY());
    (mine ? *this : other).splats_.push_back(splat);
    if (!mine) splat->Owner().SetParent(&other.Owner());
  }
}

// --- Its ends

Ref<FoodGameObject> FoodGameObject::Cut(Vector2 from, Vector2 to) {
  B2DBodySlicerOutput cut =
      B2D::SliceBody(B2D::GetLocalPoint(body_, from), B2D::GetLocalPoint(body_, to), triangles_);
  if (cut.result < 2 || std::min(cut.areaA, cut.areaB) < kSmallest) return nullptr;
  Instance.Sliced = true;
  SetShape(cut.verticesB);
  Ref<FoodGameObject> other = Create(Instance, cut.verticesA, B2D::GetPosition(body_), B2D::GetAngle(body_));
  ShareSplats(*other);
  Vector2 way = (to - from).Normalized(), right(way.y, -way.x);
  other->Push(right * 1.6f + Vector2(0, 1));
  Push(right * -1.6f + Vector2(0, 1));
  return other;
}

void FoodGameObject::FlyInto(Vector2 place) {
  B2D::DestroyBody(body_);
  state_ = State::Flying;
  goal_ = place;
}

void FoodGameObject::Store(Vector2 place) {
  constexpr float kShown = 0.62f;
  state_ = State::Stored;
  B2D::SetActive(body_, false);
  B2D::SetTransform(body_, place - center_ * kShown, 0);
  Owner().SetLocalScale(kShown);
}

void FoodGameObject::FallDown() {
  for (FixtureHandle fixture = B2D::GetFixtureList(body_); fixture; fixture = B2D::IterateFixtures(fixture))
    B2D::SetSensor(fixture, true);
  state_ = State::Falling;
  Push({0, 5});
}

void FoodGameObject::Fly() {
  float share = 1 - std::exp(-11 * Time::DeltaTime()), scale = Owner().LocalScale().x * (1 - share);
  Vector2 way = goal_ - GetCenterInWorld();
  Owner().SetLocalScale(scale);
  Owner().SetPosition(Owner().Position() + Vector3(way * share));
  if (scale < 0.1f) Destroy(&Owner());
}

// --- Every frame

void FoodGameObject::OnFrame() {
  Instance.CoolDown(kCooling * Time::DeltaTime());
  if (state_ == State::Flying) return Fly();
  Draw();
  if (Owner().Position().y < -9) Destroy(&Owner());
}

static void Paint(MeshRenderer& layer, const Color& color, int order) {
  PropertyBlock block;
  block.SetColor("_Color", color);
  layer.SetPropertyBlock(block);
  layer.SetSortingOrder(order);
}

void FoodGameObject::Draw() {
  Owner().SetPosition(B2D::GetPosition(body_));
  Owner().SetEulerAngles({0, 0, B2D::GetAngle(body_) * kRadToDeg});
  back_->Owner().SetPosition(Owner().Position() + Vector3(0.03f, -0.06f));
  Color tint = Instance.Tint();
  int order = IsStored() ? kStoredOrder : IsOnTable() ? kLyingOrder : kHeldOrder;
  Paint(*front_, tint, order + 1);
  for (const Ref<SpriteRenderer>& splat : splats_) splat->SetSortingOrder(order + 2);
  Paint(*back_, Color(tint.r * 0.62f, tint.g * 0.55f, tint.b * 0.6f, 1), order);
}

}  // namespace Simmerly
