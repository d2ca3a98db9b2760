#include "modules/Simmerly/food/FoodGameObject.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Simmerly/flow/AudioHubs.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/food/FoodShadow.h"
#include "modules/Simmerly/kitchen/ParticleHub.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static constexpr int kFloatingOrder = 640;               // over the fridge, the shelf and the tray
static constexpr float kCooling = 0.2f, kWaving = 0.7f;  // a second, at rest and in the air

Ref<FoodGameObject> FoodGameObject::Create(const Ref<FoodInstance>& food, Vector2 position, float degrees,
                                           float scale) {
  Ref<FoodController> foods = FoodController::Instance();
  Ref<ToolRootController> tool = ToolRootController::Instance();
  Ref<FoodGameObject> object =
      SceneObject::Create(NameOf(food->OriginBlueprint->Type), foods ? &foods->Owner() : nullptr)
          ->Add<FoodGameObject>();
  object->Instance = food;
  food->Object = object;
  object->scale_ = scale;
  BodyDef def(BodyType::DYNAMIC_BODY);
  def.position = position;
  def.angle = degrees * kDegToRad;
  def.linearDamping = tool ? tool->airFriction : 0;
  def.angularDamping = tool ? tool->airRotationFriction : 0.4f;
  object->body_ = B2D::CreateBody(B2DModule::Simmerly().Instance->World(), def);
  object->MakeFixtures();
  object->view_ = FoodView::Create(food, &object->Owner());
  object->Follow();
  if (foods && tool && tool->ToolAllowShadows) FoodShadow::Create(*object, foods->ShadowPicture);
  return object;
}

void FoodGameObject::MakeFixtures() {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  B2D::RemoveFixtureListFromBody(fixtures_);
  ShapeDef def(1);
  def.friction = 0.6f;
  def.restitution = 0.15f;
  def.groupIndex = tool && !tool->AllowFoodInnerCollision ? -1 : 0;
  fixtures_ = B2D::AddTriangleFixtures(body_, Instance->HullTriangles, {scale_, 0, 0}, {0, scale_, 0}, def);
}

void FoodGameObject::SetVelocity(Vector2 speed) {
  B2D::SetAwake(body_, true);
  B2D::SetLinearVelocity(body_, speed);
}

const FoodInstance* FoodGameObject::PieceAt(Vector2 at) const {
  if (Instance->Covers(at)) return Instance.Get();
  for (const Ref<FoodInstance>& trash : Instance->Trash) {
    const FoodBlueprint& kind = *trash->OriginBlueprint;
    if ((!kind.InnerTrash || Instance->Sliced) && trash->Covers(at - kind.TrashOriginOffset.XY()))
      return trash.Get();
  }
  return nullptr;
}

bool FoodGameObject::Covers(Vector2 at, bool withLeaves) const {
  return withLeaves ? PieceAt(ToFood(at)) != nullptr : Instance->Covers(ToFood(at));
}

void FoodGameObject::PushBodyAtPoint(Vector2 point, Vector2 force) {
  if (state_ == State::Falling) return;
  B2D::ApplyForce(body_, force * B2D::GetMass(body_), point);
}

// --- In a hand

void FoodGameObject::TakeTouch(STTouch& touch) {
  held_ = true;
  touch_ = &touch;
}

void FoodGameObject::Lift(Vector2 finger) {
  if (state_ != State::Normal) return;
  MouseJointDef def(B2DModule::Simmerly().Instance->MouseBody(), body_);
  def.target = Covers(finger) ? finger : GetCenterInWorld();
  def.maxForce = 2500 * B2D::GetMass(body_);
  def.frequencyHz = 25;
  def.dampingRatio = 1;
  B2D::SetAwake(body_, true);
  B2D::SetGravityScale(body_, 0);
  joint_ = B2D::CreateMouseJoint(def);
  Squash(-3);
}

void FoodGameObject::MoveTouch(Vector2 finger) {
  constexpr float kLift = 0.25f;  // the finger doesn't hide it
  B2D::MouseJointSetTarget(joint_, finger + Vector2(0, kLift));
  float calm = std::min(1.f, 20 * Time::DeltaTime());
  B2D::SetAngularVelocity(body_, B2D::GetAngularVelocity(body_) * (1 - calm));
}

void FoodGameObject::ReleaseTouch() {
  if (!Dragging()) return;
  held_ = false;
  touch_ = nullptr;
  B2D::DestroyJoint(std::exchange(joint_, {}));
  B2D::SetGravityScale(body_, 1);
}

// --- Away from its body

void FoodGameObject::StartFloat() {
  if (state_ != State::Normal) return;
  state_ = State::Floating;
  B2D::DestroyJoint(std::exchange(joint_, {}));
  B2D::SetActive(body_, false);
  floatPosTarget = Owner().Position().XY();
}

void FoodGameObject::StopFloat() {
  if (!IsFloating() || shrinking) return;
  state_ = State::Normal;
  B2D::SetTransform(body_, Owner().Position().XY(), Owner().EulerAngles().z * kDegToRad);
  B2D::SetActive(body_, true);
  SetVelocity({});
  if (held_) Lift(Owner().Position().XY());
}

void FoodGameObject::Shrink(Vector2 towards) {
  StartFloat();
  shrinking = true;
  floatPosTarget = towards;
}

void FoodGameObject::Float() {
  float share = 12 * Time::DeltaTime();
  Owner().SetPosition(Lerp(Owner().Position(), Vector3(floatPosTarget), share));
  if (!shrinking) return;
  shrink_ = Lerp(shrink_, 0, 5 * Time::DeltaTime());
  Owner().Rotate({0, 0, 600 * Time::DeltaTime()});
  Owner().SetLocalScale(scale_ * shrink_);
}

// --- Its ends

void FoodGameObject::EatUp(Vector2 mouth) {
  if (!Eatable()) return;
  ReleaseTouch();
  B2D::DestroyBody(body_);
  state_ = State::Eating;
  eatPos = mouth;
}

void FoodGameObject::Fly() {
  eatTime += Time::DeltaTime();
  float t = eatTime / kFoodEatTime;
  Vector2 way = eatPos - GetCenterInWorld();
  Owner().SetPosition(Owner().Position() + Vector3(way * std::min(1.f, 14 * Time::DeltaTime())));
  Owner().SetLocalScale(scale_ * (1 - 0.8f * t * t));
  if (t > 1) FoodController::Instance()->DestroyFoodGameObject(*this);
}

void FoodGameObject::FallDown() {
  if (state_ == State::Falling) return;
  ReleaseTouch();
  state_ = State::Falling;
  B2D::SetActive(body_, false);
  fallSpeed_ = 5;
  SetOrder(0);
}

void FoodGameObject::Fall() {
  fallSpeed_ -= 26 * Time::DeltaTime();
  Owner().SetPosition(Owner().Position() + Vector3(-1.5f, fallSpeed_) * Time::DeltaTime());
  Owner().Rotate({0, 0, 240 * Time::DeltaTime()});
  if (Owner().Position().y < -9) FoodController::Instance()->DestroyFoodGameObject(*this);
}

// --- Cuts

Ref<FoodGameObject> FoodGameObject::Cut(Vector2 from, Vector2 to) {
  Ref<FoodInstance> half = Instance->Slice(ToFood(from), ToFood(to));
  if (!half) return nullptr;
  MakeFixtures();
  view_->ShowShape();
  Ref<FoodGameObject> other = Create(half, B2D::GetPosition(body_), B2D::GetAngle(body_) * kRadToDeg, scale_);
  other->view_->TipFrom(*view_);
  Squash(5);
  other->Squash(5);
  if (touch_ && !Covers(FoodController::FingerOf(*touch_)) &&
      other->Covers(FoodController::FingerOf(*touch_))) {
    Ref<STTouch> touch = touch_;
    ReleaseTouch();
    touch->UserData = other;
    other->TakeTouch(*touch);
    other->Lift(FoodController::FingerOf(*touch));
  }
  return other;
}

bool FoodGameObject::DetachAll(Vector2 from, Vector2 to) {
  constexpr int kSteps = 200;
  const FoodInstance* first = nullptr;
  for (int step = 0; !first && step <= kSteps; ++step)
    first = PieceAt(ToFood(Lerp(from, to, static_cast<float>(step) / kSteps)));
  if (!first || first == Instance.Get()) return false;
  std::vector<Ref<FoodInstance>> all = std::exchange(Instance->Trash, {});
  view_->ShowShape();
  for (const Ref<FoodInstance>& trash : all) {
    Vector2 at = trash->OriginBlueprint->TrashOriginOffset.XY();
    Create(trash, Owner().TransformPoint(at).XY(), Owner().EulerAngles().z, scale_)->FallDown();
    Play(&GameAudioHub::FoodDettached);
  }
  return true;
}

// --- Every frame

void FoodGameObject::Drop(float height) {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  if (!tool || !tool->SeenFromAbove) return;
  height_ = height;
  fallSpeed_ = 0;
}

void FoodGameObject::SetOrder(int order) {
  bool isAbove = held_ || state_ != State::Normal;
  order_ = isAbove ? kFloatingOrder : order;
  view_->SetOrder(order_);
}

// Hard landings are heard and seen.
void FoodGameObject::FeelKnocks() {
  Vector2 velocity = Velocity(), knock = velocity - velocityBefore_;
  velocityBefore_ = velocity;
  sinceKnock_ += Time::DeltaTime();
  constexpr float kHeard = 1.25f, kLoudest = 5;
  if (held_ || knock.Length() < kHeard || sinceKnock_ < 0.3f) return;
  sinceKnock_ = 0;
  Squash(std::min(7.f, knock.Length()));
  if (!FoodController::Instance()->TakeKnock()) return;
  float soft = Instance->OriginBlueprint->Squishiness;
  Play(&GameAudioHub::FoodHitWall, Clamp01((knock.Length() - kHeard) / kLoudest));
  if (soft > 0.5f)
    Play(&GameAudioHub::FoodCut, 0.1f + 0.1f * std::min((soft - 0.5f) * 2, 1.f));
  else if (soft > 0)
    Play(&GameAudioHub::FoodRoughness, 0.1f * std::min(2 * soft, 1.f));
}

void FoodGameObject::Follow() {
  if (height_ > 0 && !held_) {
    fallSpeed_ += 14 * Time::DeltaTime();
    height_ = std::max(0.f, height_ - fallSpeed_ * Time::DeltaTime());
    if (height_ == 0) {
      FoodController::Instance()->OnFoodLanded(this);
      Squash(6);
    }
  }
  Owner().SetPosition(B2D::GetPosition(body_));
  Owner().SetEulerAngles({0, 0, B2D::GetAngle(body_) * kRadToDeg});
  Owner().SetLocalScale(scale_ * (1 + 0.35f * (height_ + bob_)));
}

void FoodGameObject::Smoke() {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  Instance->RootCoolDown((Velocity().Length() > 3 ? kWaving : kCooling) * Time::DeltaTime());
  untilSmoke_ -= Time::DeltaTime();
  if (!tool || !tool->AllowFoodSmoke || Instance->Heat <= 0.1f || untilSmoke_ > 0) return;
  untilSmoke_ = 0.25f;
  FireEffect(&ParticleHub::FoodSmoke, GetCenterInWorld(), 1);
}

void FoodGameObject::OnFrame() {
  if (state_ == State::Eating) return Fly();
  if (state_ == State::Falling) return Fall();
  Ref<ToolRootController> tool = ToolRootController::Instance();
  bool fromAbove = tool && tool->SeenFromAbove;
  if (held_ && fromAbove) height_ = Lerp(height_, 0.35f, 10 * Time::DeltaTime());
  if (IsFloating()) {
    Float();
  } else {
    FeelKnocks();
    Follow();
  }
  Smoke();
  view_->SetShadow(fromAbove ? height_ + bob_ : -1);
}

}  // namespace Simmerly
