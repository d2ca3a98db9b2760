#include "modules/Simmerly/food/FoodGameObject.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Simmerly/flow/AudioHubs.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/food/FoodShadow.h"
#include "modules/Simmerly/kitchen/GameCamera.h"
#include "modules/Simmerly/kitchen/ParticleHub.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static constexpr int kFloatingOrder = 640;  // over the fridge, the shelf and the tray

Ref<FoodGameObject> FoodGameObject::Create(const Ref<FoodInstance>& food, Vector2 position, float degrees,
                                           float scale, bool quickInit) {
  Ref<FoodController> foods = FoodController::Instance();
  Ref<ToolRootController> tool = ToolRootController::Instance();
  Ref<SceneObject> owner =
      SceneObject::Create(NameOf(food->OriginBlueprint->Type), foods ? &foods->Owner() : nullptr);
  Ref<FoodGameObject> object = owner->Add<FoodGameObject>();
  object->Instance = food;
  food->Object = object;
  object->scale_ = scale;
  object->physicsFactor = quickInit ? 1 : 0;
  object->floatPos = object->floatPosTarget = position;
  object->floatRot = degrees;
  object->body = owner->Add<FoodBody>();
  object->body->Init(position, degrees);
  object->body->MakeShape(*food, scale);
  object->drag = owner->Add<FoodDrag>();
  object->view_ = FoodView::Create(food, owner.Get());
  if (foods && tool && tool->ToolAllowShadows) object->shadow = FoodShadow::Create(*object);
  object->Follow();
  return object;
}

Vector2 FoodGameObject::Center() const {
  Vector2 middle = Instance->Center() * scale_;
  float c = std::cos(body->b2dAngle), s = std::sin(body->b2dAngle);
  return body->b2dPosition + Vector2(c * middle.x - s * middle.y, s * middle.x + c * middle.y);
}

const FoodInstance* FoodGameObject::PieceAt(Vector2 at) const {
  const FoodInstance* found = nullptr;
  Instance->ForEachPiece([&](const FoodInstance& piece, const Vector3& place) {
    bool isHidden = piece.OriginBlueprint->InnerTrash && !Instance->Sliced;
    if (!found && !isHidden && piece.Covers(at - place.XY())) found = &piece;
  });
  return found;
}

bool FoodGameObject::Covers(Vector2 at, bool withLeaves) const {
  return withLeaves ? PieceAt(ToFood(at)) != nullptr : Instance->Covers(ToFood(at));
}

void FoodGameObject::PushBodyAtPoint(Vector2 point, Vector2 force) {
  if (!falling) B2D::ApplyForce(body->Handle(), force * B2D::GetMass(body->Handle()), point);
}

// --- Away from its body

void FoodGameObject::StartFloat() {
  if (floating || !Eatable()) return;
  floating = true;
  drag->Unhook();
  B2D::SetActive(body->Handle(), false);
  floatPos = floatPosTarget = Owner().Position().XY();
  floatRot = Owner().EulerAngles().z;
}

void FoodGameObject::StopFloat() {
  if (!floating || frozen) return;
  floating = false;
  Ref<GameCamera> camera = GameCamera::Instance();
  Ref<ToolRootController> tool = ToolRootController::Instance();
  body->Move(camera && tool ? camera->OnPlane(floatPos, tool->GroundDepth) : floatPos, floatRot);
  B2D::SetActive(body->Handle(), true);
  body->SetVelocity({});
  drag->Hook();
  if (FoodController::Instance()) FoodController::Instance()->MoveToFront(Instance);
}

void FoodGameObject::Freeze() {
  StartFloat();
  frozen = true;
}

void FoodGameObject::Shrink(Vector2 towards) {
  shrinking = true;
  floatPosTarget = towards;
}

void FoodGameObject::Float() {
  float dt = Time::DeltaTime();
  physicsFactor = Clamp01(physicsFactor + (floating || eating ? -10 : 10) * dt);
  floatPos = Lerp(floatPos, floatPosTarget, std::min(1.f, 14 * dt));
  if (!shrinking) return;
  renderScale = Lerp(renderScale, renderScale / 2.5f, std::min(1.f, 5 * dt));
  floatRot += 840 * dt;
}

// --- Its ends

float FoodGameObject::EatUp(Vector2 mouth) {
  float time = FoodController::Instance()->FoodEatTime;
  if (destroying) return time;
  ReleaseTouch();
  eating = true;
  eatTime = physicsFactor = 0;
  eatStartPos = Owner().Position().XY();
  eatPos = mouth - (GetCenterInWorld() - eatStartPos);
  B2D::SetActive(body->Handle(), false);
  return time;
}

void FoodGameObject::Eat() {
  constexpr float kGone = 0.65f;
  FoodController& foods = *FoodController::Instance();
  eatTime += Time::DeltaTime();
  float t = eatTime / foods.FoodEatTime;
  floatPos = floatPosTarget = Lerp(eatStartPos, eatPos, Clamp01(foods.FoodEatCurve(t)));
  renderScale = 1 - Clamp01(foods.FoodEatScaleCurve(t));
  if (t > kGone) foods.DestroyFoodGameObject(*this);
}

void FoodGameObject::FallDown() {
  if (falling) return;
  constexpr int kSteps = 2;
  drag->Disable();
  if (floating) {
    floating = frozen = false;
    body->Move(floatPos, floatRot);
    B2D::SetActive(body->Handle(), true);
  }
  falling = destroying = true;
  body->SetVelocity({-Random::Range(0.6f, 1.9f), Random::Range(1.5f, 4.f)});
  B2D::SetAngularVelocity(body->Handle(), Random::Range(-5.f, 5.f));
  B2D::SetGravityScale(body->Handle(), 0);
  fallWeight_ = Random::Range(20.f, 34.f);
  untilSensor_ = kSteps;
  SetOrder(0);
}

bool FoodGameObject::CheckValidObject() {
  if (!Instance->AttachmentPoints.empty()) return false;
  if (HullArea() >= kSmallest && !Instance->OriginBlueprint->IsTrash()) return false;
  FoodController::Instance()->MakeFoodFallDown(*this);
  return true;
}

void FoodGameObject::OnStep() {
  if (!falling) return;
  body->SetVelocity(body->Velocity() - Vector2(0, fallWeight_ * Time::FixedDeltaTime()));
  if (untilSensor_ > 0 && --untilSensor_ == 0) body->MakeSensor();
}

// --- Cuts

Ref<FoodGameObject> FoodGameObject::Cut(Vector2 from, Vector2 to) {
  Ref<FoodInstance> half = Instance->Slice(ToFood(from), ToFood(to));
  if (!half) return nullptr;
  body->MakeShape(*Instance, scale_);
  view_->ShowShape();
  if (shadow) shadow->ShowShape();
  Ref<FoodGameObject> other = Create(half, body->b2dPosition, body->b2dAngle * kRadToDeg, scale_);
  other->zPosition = zPosition;
  other->view_->TipFrom(*view_);
  Squash(5);
  other->Squash(5);
  if (STTouch* touch = drag->Touch()) {
    Vector2 finger = FoodController::FingerOf(*touch);
    if (!Covers(finger) && other->Covers(finger)) {
      drag->ReleaseTouch();
      other->drag->TakeTouch(*touch, false);
    }
  }
  return other;
}

bool FoodGameObject::DetachAll(Vector2 from, Vector2 to) {
  constexpr int kSteps = 200;
  const FoodInstance* first = nullptr;
  for (int step = 0; !first && step <= kSteps; ++step)
    first = PieceAt(ToFood(Lerp(from, to, static_cast<float>(step) / kSteps)));
  if (!first || first == Instance.Get()) return false;
  FoodAttachments all = std::exchange(Instance->AttachmentPoints, {});
  body->MakeShape(*Instance, scale_);
  view_->ShowShape();
  if (shadow) shadow->ShowShape();
  for (const FoodAttachmentPoint& point : all) {
    Create(point.connected, Owner().TransformPoint(point.localPosition).XY(), Owner().EulerAngles().z, scale_)
        ->FallDown();
    Play(&GameAudioHub::FoodDettached);
  }
  return true;
}

// --- Every frame

void FoodGameObject::SelectPop() {
  if (FoodController::Instance()) FoodController::Instance()->MoveToFront(Instance);
  Play(&GameAudioHub::FoodSelectPop);
  StopAllRoutines();
  StartRoutine(Pop());
}

Routine FoodGameObject::Pop() {
  constexpr float kSeconds = 0.24f;
  for (float t = 0; t < kSeconds; t += Time::DeltaTime()) {
    renderScale = 1 - 0.2f * FoodController::Instance()->FoodSelectPopScaleCurve(t / kSeconds);
    co_await EndOfFrame();
  }
  renderScale = 1;
}

void FoodGameObject::SetOrder(int order) {
  bool isAbove = Dragging() || floating || falling || eating;
  view_->SetOrder(isAbove ? kFloatingOrder : order);
  if (shadow) shadow->SetOrder(isAbove ? kFloatingOrder : order);
}

// Held food is nearer to who looks at it from above.
void FoodGameObject::Follow() {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  Ref<GameCamera> camera = GameCamera::Instance();
  bool isLifted = drag->Lifted() && tool && tool->SeenFromAbove;
  lift_ = Lerp(lift_, isLifted ? 0.8f : 0, std::min(1.f, 10 * Time::DeltaTime()));
  float z = zPosition - lift_, k = Clamp01(physicsFactor), degrees = body->b2dAngle * kRadToDeg;
  Vector2 seen = camera ? camera->Seen(body->b2dPosition, z) : body->b2dPosition;
  Owner().SetPosition(Lerp(floatPos, seen, k));
  Owner().SetEulerAngles({0, 0, k < 1 ? LerpAngle(floatRot, degrees, k) : degrees});
  Owner().SetLocalScale(scale_ * renderScale * (camera ? camera->SizeAt(z) : 1));
  view_->Lean(tilt);
  view_->Sink(medium);
  view_->HideBelow(falling ? -10000 : floor);
}

void FoodGameObject::Smoke() {
  constexpr float CoolDownVelocity = 3, kCooling = 0.2f, kWaving = 0.7f;
  Ref<ToolRootController> tool = ToolRootController::Instance();
  if (!tool || !tool->AllowFoodSmoke || Instance->Heat <= 0) return;
  Vector2 speed = Velocity();
  Instance->RootCoolDown(speed.x > CoolDownVelocity || speed.y > CoolDownVelocity ? kWaving : kCooling);
  if (Time::FrameCount() % 10 == 0) FireEffect(&ParticleHub::FoodSmoke, GetCenterInWorld(), 1);
}

void FoodGameObject::OnFrame() {
  constexpr float kBelow = 2.5f;  // the ground
  if (eating) Eat();
  if (!drag) return;  // it is gone
  Float();
  Follow();
  Smoke();
  Ref<GroundMarker> ground = GroundMarker::Instance();
  if (falling && (!ground || Owner().Position().y < ground->Y - kBelow))
    FoodController::Instance()->DestroyFoodGameObject(*this);
}

}  // namespace Simmerly
