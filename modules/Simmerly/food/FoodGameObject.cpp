/*
 * Turns one food's state into what is seen of it, and carries out floating, eating, falling,
 * cutting and joining. Each frame OnFrame advances eating, then Float eases the floating place,
 * and Follow blends it with the body's place by physicsFactor (0 floating, 1 body) before setting
 * the owner's transform. Floating and eating switch the body off; OnStep drives only falling food.
 * Cuts go through the instance: its triangles decide what the stroke divides, and Separate wraps a
 * new half in an object of its own. Create must have made body, drag and view before Follow runs.
 */
#include "modules/Simmerly/food/FoodGameObject.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/effects/ParticleHub.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/food/FoodLimits.h"
#include "modules/Simmerly/food/FoodShadow.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "modules/Simmerly/sounds/AudioHubs.h"
#include "modules/Simmerly/tray/TrayController.h"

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
  // Without quickInit the factor starts at 0 and Float raises it by 10 a second, so the body takes
  // over within about a tenth of a second.
  object->physicsFactor = quickInit ? 1 : 0;
  object->floatPos_ = object->floatPosTarget_ = position;
  object->floatRot_ = degrees;
  object->startTime = Time::Now();
  object->body = owner->Add<FoodBody>();
  object->body->Init(position, degrees);
  object->body->MakeShape(*food, scale);
  object->drag = owner->Add<FoodDrag>();
  object->view_ = FoodView::Create(food, owner.Get());
  if (foods && tool && tool->ToolAllowShadows) object->shadow = FoodShadow::Create(*object);
  object->Follow();
  return object;
}

// Turned by the body's angle, not the owner's, so it holds even while the picture is elsewhere. At
// 90 degrees a middle of (1, 0) becomes (0, 1) beside the body's position.
Vector2 FoodGameObject::Center() const {
  Vector2 middle = Instance->Center() * scale_;
  float c = std::cos(body->b2dAngle), s = std::sin(body->b2dAngle);
  return body->b2dPosition + Vector2(c * middle.x - s * middle.y, s * middle.x + c * middle.y);
}

FoodInstance* FoodGameObject::PieceAt(Vector2 at) const {
  FoodInstance* found = nullptr;
  ForEachSeen([&](FoodInstance& piece) {
    // Pieces may overlap; the one visited first wins. Each tests the point in its own frame.
    if (!found && piece.Covers(piece.FromRoot(at))) found = &piece;
  });
  return found;
}

FoodInstance* FoodGameObject::Nearest(Vector2 at, float* distance) const {
  FoodInstance* nearest = nullptr;
  float least = 1e6f;
  ForEachSeen([&](FoodInstance& piece) {
    // A piece may be scaled within the food, so its own distance is multiplied by the length of
    // its x axis before pieces are compared. Without any piece, nullptr comes back and the
    // distance stays 1e6.
    float size = piece.objectTransform.Direction({1, 0, 0}).Length(),
          away = size * piece.DistanceTo(piece.FromRoot(at));
    if (away >= least) return;
    least = away;
    nearest = &piece;
  });
  if (distance) *distance = least;
  return nearest;
}

bool FoodGameObject::Covers(Vector2 at) const { return PieceAt(ToFood(at)) != nullptr; }

float FoodGameObject::DistanceTo(Vector2 at) const {
  float distance = 0;
  Nearest(ToFood(at), &distance);
  return distance * scale_;
}

bool FoodGameObject::IsMet(Vector2 from, Vector2 to) const { return FirstMet(from, to) != nullptr; }

// Beside it: where the way to the middle of the nearest piece meets that piece.
Vector2 FoodGameObject::GripFor(Vector2 finger) const {
  Vector2 at = Place().Inverse().Point(Vector3(finger)).XY();
  FoodInstance* piece = Nearest(at);
  if (!piece) return finger;
  Vector2 from = piece->FromRoot(at), middle = piece->Center();
  // ShareUntilMet gives 0 when the finger is already on the piece, which keeps the grip under the
  // finger, and 2 when nothing is met, which the cap turns into the piece's middle.
  float share = std::min(1.f, piece->ShareUntilMet(from, middle));
  return Place().Point(Vector3(piece->ToRoot(Lerp(from, middle, share)))).XY();
}

Vector2 FoodGameObject::Middle() const { return Place().Point(Vector3(Instance->RootAABB().Center())).XY(); }

void FoodGameObject::PutAt(Vector2 place) {
  body->Move(place, body->b2dAngle * kRadToDeg);
  // Both floating places follow the body, otherwise the picture would drift in from the old one
  // whenever physicsFactor is below 1.
  floatPos_ = floatPosTarget_ = place;
  Follow();
}

bool FoodGameObject::IsFree() const { return FoodController::Instance()->Overlapping(*this).empty(); }

void FoodGameObject::Shift(Vector2 way) { body->Move(body->b2dPosition + way, body->b2dAngle * kRadToDeg); }

// Food that comes to lie inside other food could never be pulled out of it. Above there is room most often.
bool FoodGameObject::FindRoom() {
  constexpr float kStep = 0.25f;
  Ref<ToolRootController> tool = ToolRootController::Instance();
  // Where no search is needed the answer is true, which also ends the loop in TakeRoom.
  if (!tool || !tool->AllowFoodInnerCollision || tool->Room.width <= 0) return true;
  const Rect room = tool->Room, whole = Instance->RootAABB();
  const Vector2 start = Middle();
  if (start.y > room.y && IsFree()) return true;  // from below, the ground would push it into other food
  // Half the upright box around the turned food: 2 wide and 1 high at 90 degrees and scale 1 gives
  // halfWidth 0.5 and halfHeight 1.
  const float c = std::abs(std::cos(body->b2dAngle)), s = std::abs(std::sin(body->b2dAngle)),
              halfWidth = (c * whole.width + s * whole.height) * scale_ / 2,
              halfHeight = (s * whole.width + c * whole.height) * scale_ / 2;
  const float lowest = std::max(std::min(start.y, room.YMax() - halfHeight), room.y + halfHeight),
              seen = std::min(room.YMax(), GameCamera::Instance()->View().YMax()) - halfHeight,
              top = std::max(lowest, seen);  // food can fall in from above the screen
  // Tries columns ever farther out, right before left: 0, 0.25, -0.25, 0.5, -0.5 and so on. In
  // each it climbs from the lowest height, so the nearest column wins over the lowest place.
  for (float aside = 0; std::abs(aside) < room.width; aside = aside > 0 ? -aside : kStep - aside) {
    const float x = start.x + aside;
    if (x < room.x + halfWidth || x > room.XMax() - halfWidth) continue;
    for (float y = lowest; y <= top; y += kStep) {
      // The target is absolute while Shift is relative, so Middle is asked again after each move.
      Shift(Vector2(x, y) - Middle());
      if (IsFree()) return true;
    }
  }
  // Nothing was free, so the body goes back where it was. False therefore means that other food
  // overlaps it right there.
  Shift(start - Middle());
  return IsFree();
}

// Where all is full other food goes to the tray: what was last put in its way, but nothing out of another
// finger's hand while food lies there.
void FoodGameObject::TakeRoom() {
  FoodController& foods = *FoodController::Instance();
  const auto lies = [this](const Ref<FoodGameObject>& food) {
    return food && food.Get() != this && food->Eatable() && !food->Dragging();
  };
  while (!FindRoom()) {
    // Overlapping food comes first, so it is preferred over food that merely lies in the tool. The
    // list isn't empty, because FindRoom has just failed on an overlap. Each round must remove one
    // food from what Overlapping reports, or the loop would not end.
    std::vector<Ref<FoodGameObject>> others = foods.Overlapping(*this);
    for (const Ref<FoodInstance>& food : foods.GetActiveFood()) others.push_back(food->Object);
    const auto lying = std::ranges::find_if(others, lies);
    TrayController::Instance()->AbsorbFood(lying == others.end() ? *others.front() : **lying);
  }
}

void FoodGameObject::KeepInRoom() {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  if (!tool || tool->Room.width <= 0) return;
  const Rect room = tool->Room, whole = Instance->RootAABB();
  // Half the shorter side, so only the middle is kept that far from the walls. A food of 3 by 1
  // gets 0.5 and may still stick out by 1 lengthwise.
  const float reach = std::min(whole.width, whole.height) * scale_ / 2;
  const Vector2 at = Middle();
  Shift(Vector2(Clamp(at.x, room.x + reach, room.XMax() - reach),
                Clamp(at.y, room.y + reach, room.YMax() - reach)) -
        at);
}

void FoodGameObject::PushBodyAtPoint(Vector2 point, Vector2 force) {
  // Multiplied by the mass, the force speeds up light and heavy food alike.
  if (!falling_) B2D::ApplyForce(body->Handle(), force * B2D::GetMass(body->Handle()), point);
}

// --- Away from its body

void FoodGameObject::StartFloat() {
  if (floating_ || !Eatable()) return;
  floating_ = true;
  drag->Unhook();
  B2D::SetActive(body->Handle(), false);
  // Starts from the place and angle that are seen now, so nothing jumps while physicsFactor runs
  // down to 0.
  floatPos_ = floatPosTarget_ = Owner().Position().XY();
  floatRot_ = Owner().EulerAngles().z;
}

// Its picture floats through walls, its body would stick in them.
void FoodGameObject::ReturnIntoTool() {
  Ref<FoodController> foods = FoodController::Instance();
  // PutAt overwrites the floating place, so it is kept and restored at the end. The picture then
  // glides from there to the body as physicsFactor rises.
  const Vector2 from = floatPos_;
  if (foods && foods->OnComputeFoodSpawnPosition) PutAt(foods->OnComputeFoodSpawnPosition(*this));
  FindRoom();
  KeepInRoom();
  TakeRoom();  // other food may lie at the wall, or have filled its place meanwhile
  floatPos_ = floatPosTarget_ = from;
}

void FoodGameObject::StopFloat() {
  if (!floating_ || frozen_) return;
  floating_ = false;
  Ref<GameCamera> camera = GameCamera::Instance();
  Ref<ToolRootController> tool = ToolRootController::Instance();
  // The picture may have floated at another depth; its place is carried over to the tool's ground
  // plane before the body takes part again.
  body->Move(camera && tool ? camera->OnPlane(floatPos_, tool->GroundDepth) : floatPos_, floatRot_);
  B2D::SetActive(body->Handle(), true);
  ReturnIntoTool();
  body->SetVelocity({});
  drag->Hook();
  if (FoodController::Instance()) FoodController::Instance()->MoveToFront(Instance);
}

void FoodGameObject::Freeze() {
  StartFloat();
  // StopFloat does nothing from now on; only FallDown clears this.
  frozen_ = true;
}

void FoodGameObject::Shrink(Vector2 towards) {
  shrinking_ = true;
  floatPosTarget_ = towards;
}

void FoodGameObject::Float() {
  float dt = Time::DeltaTime();
  physicsFactor = Clamp01(physicsFactor + (floating_ || eating_ ? -10 : 10) * dt);
  // The share is capped at 1 so that a slow frame can't overshoot: 0.1 seconds would give 1.4.
  floatPos_ = Lerp(floatPos_, floatPosTarget_, std::min(1.f, 14 * dt));
  if (!shrinking_) return;
  // Each frame takes off a share of what is left, so the size nears 0 without reaching it. A frame
  // of 0.02 seconds leaves 0.94 of it.
  renderScale_ = Lerp(renderScale_, renderScale_ / 2.5f, std::min(1.f, 5 * dt));
  floatRot_ += 840 * dt;
}

// --- Its ends

float FoodGameObject::EatUp(Vector2 mouth) {
  float time = FoodController::Instance()->FoodEatTime;
  if (destroying_) return time;
  ReleaseTouch();
  eating_ = true;
  // Set to 0 at once instead of easing, so Eat alone places the picture from the first frame.
  eatTime_ = physicsFactor = 0;
  eatStartPos_ = Owner().Position().XY();
  // The owner's position isn't its middle. With the owner at (1, 1), its middle at (1.5, 1) and
  // the mouth at (5, 5), the owner must end at (4.5, 5).
  eatPos_ = mouth - (GetCenterInWorld() - eatStartPos_);
  B2D::SetActive(body->Handle(), false);
  return time;
}

void FoodGameObject::Eat() {
  constexpr float kGone = 0.65f;
  FoodController& foods = *FoodController::Instance();
  eatTime_ += Time::DeltaTime();
  float t = eatTime_ / foods.FoodEatTime;
  floatPos_ = floatPosTarget_ = Lerp(eatStartPos_, eatPos_, Clamp01(foods.FoodEatCurve(t)));
  renderScale_ = 1 - Clamp01(foods.FoodEatScaleCurve(t));
  // It goes before the curves have ended: with a FoodEatTime of 2 after about 1.3 seconds, though
  // EatUp promised the full 2.
  if (t > kGone) foods.DestroyFoodGameObject(*this);
}

void FoodGameObject::FallDown() {
  if (falling_) return;
  constexpr int kSteps = 2;
  drag->Disable();
  // Floating food has its body switched off, so the body is first brought to the picture and
  // woken, before it gets any speed.
  if (floating_) {
    floating_ = frozen_ = false;
    body->Move(floatPos_, floatRot_);
    B2D::SetActive(body->Handle(), true);
  }
  // destroying_ makes Eatable false, so it can't start to float any more, and a later EatUp only
  // returns the time.
  falling_ = destroying_ = true;
  body->SetVelocity({-Random::Range(0.6f, 1.9f), Random::Range(1.5f, 4.f)});
  B2D::SetAngularVelocity(body->Handle(), Random::Range(-5.f, 5.f));
  // OnStep pulls it down by its own random fallWeight_ instead.
  B2D::SetGravityScale(body->Handle(), 0);
  fallWeight_ = Random::Range(20.f, 34.f);
  // It stays solid for two physics steps, then OnStep makes it a sensor that passes through
  // everything.
  untilSensor_ = kSteps;
  // falling_ is set by now, so this 0 ends up as the floating order, in front of the kitchen.
  SetOrder(0);
}

bool FoodGameObject::CheckValidObject() {
  // A tiny piece stays as long as something is joined to it. HullArea is in the food's own units,
  // before scale_.
  if (Instance->GotAttachments()) return false;
  if (HullArea() >= kSmallest && !Instance->OriginBlueprint->IsTrash()) return false;
  FoodController::Instance()->MakeFoodFallDown(*this);
  return true;
}

void FoodGameObject::OnStep() {
  if (!falling_) return;
  // At a weight of 25 and steps of 0.02 seconds it loses 0.5 of upward speed each step.
  body->SetVelocity(body->Velocity() - Vector2(0, fallWeight_ * Time::FixedDeltaTime()));
  if (untilSensor_ > 0 && --untilSensor_ == 0) body->MakeSensor();
}

// --- Cuts

FoodInstance* FoodGameObject::FirstMet(Vector2 from, Vector2 to) const {
  FoodInstance* first = nullptr;
  float least = 1;
  ForEachSeen([&](FoodInstance& piece) {
    float share = piece.ShareUntilMet(piece.FromRoot(ToFood(from)), piece.FromRoot(ToFood(to)));
    // A share of 2 means never met and is refused here. Exactly 1, met at the very end, still
    // counts for the first piece; later equal shares don't replace it.
    if (share > least || (first && share == least)) return;
    least = share;
    first = &piece;
  });
  return first;
}

FoodInstance* FoodGameObject::FirstDivided(Vector2 from, Vector2 to) const {
  FoodInstance *first = FirstMet(from, to), *divided = nullptr;
  if (!first) return nullptr;
  // The walk begins at the piece that was met, and unlike ForEachSeen it doesn't leave out inner
  // trash.
  first->ForEachPiece([&](FoodInstance& piece) {
    if (!divided && piece.IsDividedBy(piece.FromRoot(ToFood(from)), piece.FromRoot(ToFood(to))))
      divided = &piece;
  });
  return divided;
}

Ref<FoodGameObject> FoodGameObject::Cut(Vector2 from, Vector2 to) {
  FoodInstance* piece = FirstDivided(from, to);
  if (!piece || piece->OriginBlueprint->IsTrash()) return nullptr;
  // Taken from the old piece, since Slice leaves the half with an identity transform. Separate
  // needs it to put the half where it was cut.
  const Matrix4 place = piece->objectTransform;
  Ref<FoodInstance> half = piece->Slice(piece->FromRoot(ToFood(from)), piece->FromRoot(ToFood(to)));
  if (!half) return nullptr;
  ShowShape();
  Ref<FoodGameObject> other = Separate(half, place);
  Squash(5);
  other->Squash(5);
  if (STTouch* touch = drag->Touch()) {
    // The half on its side of the cut stays with the finger.
    const Vector2 way = to - from;
    // The sign of a cross product: for a stroke straight up, (0, 1), whatever has a negative x is
    // on the true side.
    auto side = [way](Vector2 to) { return way.x * to.y > way.y * to.x; };
    if (side(FoodController::FingerOf(*touch) - from) == side(other->Center() - Center())) {
      drag->ReleaseTouch();
      other->drag->TakeTouch(*touch, false);
    }
  }
  return other;
}

bool FoodGameObject::DetachAll(Vector2 from, Vector2 to) {
  FoodInstance* piece = FirstDivided(from, to);
  // Cut refuses trash and this refuses all else, so of one stroke on an unchanged food only one of
  // them can act.
  if (!piece || !piece->OriginBlueprint->IsTrash()) return false;
  piece->DetachAll();
  return true;
}

// --- Joining

Matrix4 FoodGameObject::Place() const {
  // Only the lasting scale_ goes in. Swelling, popping and the camera's size change the picture,
  // not where pieces lie.
  return Matrix4::Compose(Vector3(body->b2dPosition),
                          Quaternion::AngleAxis(body->b2dAngle * kRadToDeg, {0, 0, 1}),
                          {scale_, scale_, scale_});
}

void FoodGameObject::ShowShape() {
  body->MakeShape(*Instance, scale_);
  view_->ShowShape();
}

Ref<FoodGameObject> FoodGameObject::Separate(const Ref<FoodInstance>& piece, const Matrix4& place) {
  Matrix4 inWorld = Place() * place;
  // Position, angle and size are read back from the matrix, the last two from its x axis. This
  // needs a scale that is equal in all directions.
  Ref<FoodGameObject> other =
      Create(piece, inWorld.Translation().XY(), std::atan2(inWorld.At(1, 0), inWorld.At(0, 0)) * kRadToDeg,
             inWorld.Direction({1, 0, 0}).Length());
  other->zPosition = zPosition;
  other->view_->TipFrom(*view_);
  return other;
}

Ref<FoodInstance> FoodGameObject::InstanceAt(Vector2 world) const {
  FoodInstance* piece = PieceAt(Place().Inverse().Point(Vector3(world)).XY());
  return piece ? piece : Instance.Get();
}

bool FoodGameObject::IsAttachable() const {
  // A half fresh from Cut counts as new as well. The limit is strict: with a maximum of 5, a food
  // of 5 counted pieces is refused.
  return Time::Now() - startTime > 1 &&
         Instance->RootCountInstances() < VeziraZizizur::Current().MaxCombinedFood;
}

void FoodGameObject::StartAttach() {
  Play(&GameAudioHub::FoodStartScaleAttachment);
  attaching_ = true;
}

void FoodGameObject::ConfirmAttach() {
  Play(&GameAudioHub::FoodAttached);
  attaching_ = false;
}

void FoodGameObject::CancelAttach(bool withSoundFx) {
  if (withSoundFx) Play(&GameAudioHub::FoodCancelScaleAttachment);
  attaching_ = false;
}

// --- Every frame

void FoodGameObject::SelectPop() {
  if (FoodController::Instance()) FoodController::Instance()->MoveToFront(Instance);
  Play(&GameAudioHub::FoodSelectPop);
  // A pop still running would write renderScale_ too, so it is stopped first.
  StopAllRoutines();
  StartRoutine(Pop());
}

Routine FoodGameObject::Pop() {
  constexpr float kSeconds = 0.24f;
  for (float t = 0; t < kSeconds; t += Time::DeltaTime()) {
    renderScale_ = 1 - 0.2f * FoodController::Instance()->FoodSelectPopScaleCurve(t / kSeconds);
    co_await EndOfFrame();
  }
  // The last frame rarely falls on the end of the curve, so full size is set outright.
  renderScale_ = 1;
}

void FoodGameObject::SetOrder(int order) {
  bool isAbove = Dragging() || floating_ || falling_ || eating_;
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
  // With k at 0 this is purely the floating place, at 1 purely the body as the camera sees it at
  // that depth.
  Owner().SetPosition(Lerp(floatPos_, seen, k));
  Owner().SetEulerAngles({0, 0, k < 1 ? LerpAngle(floatRot_, degrees, k) : degrees});
  attachScale_ = Lerp(attachScale_, attaching_ ? 1.2f : 1, std::min(1.f, 10 * Time::DeltaTime()));
  // scale_ is its real size; the other factors are for show and don't reach the body.
  Owner().SetLocalScale(scale_ * renderScale_ * attachScale_ * (camera ? camera->SizeAt(z) : 1));
  view_->Lean(tilt);
  view_->Sink(medium);
  // Falling or floating food must not be clipped at the tool's floor, so the limit goes far below.
  view_->HideBelow(falling_ || floating_ ? -10000 : floor);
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
  // Before Float and Follow, which show the place and size that Eat sets. It may also destroy the
  // food, hence the check that follows.
  if (eating_) Eat();
  if (!drag) return;  // it is gone
  Float();
  Follow();
  Smoke();
  Ref<GroundMarker> ground = GroundMarker::Instance();
  // Without a ground marker falling food is removed at once.
  if (falling_ && (!ground || Owner().Position().y < ground->Y - kBelow))
    FoodController::Instance()->DestroyFoodGameObject(*this);
}

}  // namespace Simmerly
