/*
 * Moves one piece of food on its plate by easing it toward a target held in the space of its
 * parent. Calls such as JumpUp, BounceImpact and StartAnimateTargetPosition only set timers, which
 * OnFrame then advances through the Tick methods, reading the shape of each motion from curves. A
 * food needs both parentTransform_ and gridCell_ to settle. The owner holds the place it really
 * has, while the graphics trail it by lag_. Between HoverStart and HoverEnd the hover code sets
 * the position, and TickPlace takes it back afterwards.
 */
#include "modules/Rollmira/plating/PlatingFood.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Layer.h"
#include "modules/Rollmira/game/Tracking.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/rolling/RollingArea.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/sounds/FoodAudioController.h"
#include "modules/Rollmira/stations/Station.h"
#include "modules/Rollmira/stickers/Sticker.h"
#include "modules/Rollmira/tools/ToolManager.h"

using namespace engine;

namespace Rollmira {

static Ref<PlatingTool> Plating() { return TheGame().toolManager->Get<PlatingTool>(ToolType::Plating); }

void PlatingFood::Fields(FieldVisitor& f) {
  SceneFood::Fields(f);
  f("parentingTransform", parentingTransform), f("meshCollider", meshCollider);
}

float PlatingFood::GameTime() { return static_cast<float>(Time::Now()); }

void PlatingFood::SetFoodInstance(const Ref<FoodInstance>& food) {
  SceneFood::SetFoodInstance(food);
  FaceTheChild();
  ShowMesh();
  meshCollider->SetSharedMesh(food->displayMesh);
  // Off while the food is still on its way; TickTarget turns it on when an animated target is
  // reached.
  meshCollider->SetEnabled(false);
  timeCreated = GameTime();
  // KeepSize works from this scale later, so it is taken here, before SetRealParent puts the food
  // under a scaled parent.
  platingScale_ = Owner().LocalScale();
  Plating()->platingFoodsInStation.emplace_back(this);
  // FollowLate measures movement from here; without it the first frame would count the whole way
  // from the origin as lag.
  before_ = Owner().Position();
  if (createdOnTrayTap) Plating()->SetThrownInPosition(Ref<PlatingFood>(this));
}

// What was cut shows its inside, slices lean back a little. A whole roll lies aslant, so that an end is seen.
void PlatingFood::FaceTheChild() {
  constexpr float kSlice = 28, kLong = 0, kWhole = 38;  // degrees
  if (foodInstance->cutWay.SqrLength() == 0) {
    if (foodInstance->IsRoll())
      graphicsRotation_ = Quaternion::AngleAxis(kWhole, {0, 1, 0}) * graphicsRotation_;
    return Graphics().SetLocalRotation(graphicsRotation_);
  }
  // The cut is turned to face -z: a cut toward +x has a turn of 90, so 90 degrees more bring it to
  // 180. The lean comes after that turn, so it tips around the same axis whichever way the cut
  // lay. A length of 0.4 leans 28 degrees, 0.65 leans 14 and 0.9 stands straight.
  Vector3 way = graphicsRotation_ * Vector3(foodInstance->cutWay);
  float turn = std::atan2(way.x, way.z) * kRadToDeg;
  float lean = Lerp(kSlice, kLong, (foodInstance->LengthFromCut() - 0.4f) / 0.5f);
  graphicsRotation_ = Quaternion::AngleAxis(lean, {1, 0, 0}) * Quaternion::AngleAxis(180 - turn, {0, 1, 0}) *
                      graphicsRotation_;
  Graphics().SetLocalRotation(graphicsRotation_);
}

void PlatingFood::OnRemoveFoodInstance() {
  SceneFood::OnRemoveFoodInstance();
  Plating()->Forget(*this);
  while (!accessories.empty()) accessories.back()->Disappear(false);
}

// --- What it lies on

void PlatingFood::SetRealParent(SceneObject& parent) {
  parentTransform_ = &parent;
  Owner().SetParent(&parent);
  // Easing starts from where the food is now, seen from the new parent, so changing parents makes
  // no jump.
  movingPosition_ = Owner().LocalPosition();
  Owner().SetLayerBelow(Layer::kPlatingFood);
  // What sticks on it can be taken off again.
  for (const Ref<PlatingFoodAccessory>& sticker : GetAllBelow<PlatingFoodAccessory>())
    sticker->Owner().SetLayerBelow(Layer::kStickers);
}

void PlatingFood::RemoveParent() {
  Owner().SetParent(nullptr);
  parentTransform_ = nullptr;
  // The next placing eases in from the start again; SetRealParent leaves the weight alone.
  platingWeight_ = 0;
  Owner().SetLayerBelow(Layer::kDraggedPlatingFood);
}

// The old support is left first, so that a food is listed under one support at most and both sides
// of the link agree.
void PlatingFood::StackOnto(const Ref<PlatingFood>& support) {
  LeaveSupport();
  stackedOntoFood = support;
  support->connectedFoods.emplace_back(this);
}

void PlatingFood::LeaveSupport() {
  if (stackedOntoFood)
    std::erase_if(stackedOntoFood->connectedFoods,
                  [this](const Ref<PlatingFood>& food) { return food == this; });
  stackedOntoFood = nullptr;
}

// A null cell clears gridCell_ but keeps lastCell_, so lifting a food doesn't lose where it lay.
// Cell 2, null, then 5 registers a move; cell 2, null, then 2 doesn't, nor does the first cell, as
// lastCell_ is still -1.
void PlatingFood::SetGridCell(FoodGridCell* cell) {
  gridCell_ = cell;
  if (!cell) return;
  if (lastCell_ >= 0 && lastCell_ != cell->index)
    Tracking::RegisterAction(Tracking::PlayerActions::IngredientPosition);
  lastCell_ = cell->index;
}

// Starts from the present target, even in the middle of an earlier animation. It advances only
// while the food has a grid cell.
void PlatingFood::StartAnimateTargetPosition(const Vector3& position) {
  targetStart_ = targetPosition_;
  targetEnd_ = position;
  targetTime_ = 0;
}

// Takes and returns world positions and walks through every vertex, so its cost grows with the
// mesh. With no mesh or an empty one it falls back to the owner's position.
Vector3 PlatingFood::FindClosestVertexPositionFromPosition(const Vector3& position) const {
  const Ref<Mesh>& mesh = meshRenderer->SharedMesh();
  if (!mesh || mesh->positions.empty()) return Owner().Position();
  const Matrix4& place = Graphics().LocalToWorld();
  Vector3 nearest;
  float distance = std::numeric_limits<float>::max();
  for (const Vector3& vertex : mesh->positions) {
    Vector3 point = place.Point(vertex);
    float away = (point - position).SqrLength();
    if (away >= distance) continue;
    distance = away;
    nearest = point;
  }
  return nearest;
}

// The vertex nearest to a point 10 units below the pivot stands in for the lowest one, which holds
// well for food that is small against 10. With the pivot at height 1 and that vertex at 0.9 the
// result is 0.1. The direction must have length 1.
float PlatingFood::PivotHeight(const Vector3& up) const {
  Vector3 place = Graphics().Position();
  return Dot(up, place - FindClosestVertexPositionFromPosition(place - up * 10));
}

// Uses the end of a running target animation, not its present point. For stacked food it climbs
// through the supports' own rest poses, since parentTransform_ may itself still be moving; the
// chain of supports must therefore never close into a ring.
Matrix4 PlatingFood::RestPose() const {
  Vector3 target = targetTime_ >= 0 ? targetEnd_ : targetPosition_;
  Vector3 place = !parentTransform_ ? Owner().Position()
                  : stackedOntoFood ? stackedOntoFood->RestPose().Point(target)
                                    : parentTransform_->TransformPoint(target);
  return Matrix4::Compose(place, Owner().Rotation(), platingScale_);
}

// The collider stands where the food is now, so the ray is carried from the rest pose into the
// present one and the hit is carried back. The point is written only on a hit.
bool PlatingFood::RaycastAtRest(const Ray& ray, Vector3& point) const {
  Matrix4 rest = RestPose() * Matrix4::Compose(graphicsPosition_, graphicsRotation_, graphicsScale_),
          toNow = Graphics().LocalToWorld() * rest.Inverse();
  RaycastHit3D hit;
  if (!meshCollider->Raycast({toNow.Point(ray.origin), toNow.Direction(ray.direction)}, 100, hit))
    return false;
  point = toNow.Inverse().Point(hit.point);
  return true;
}

// --- Every frame

void PlatingFood::Arrive() {
  // Set before the food is handed over, so one flight leads to one arrival; OnFrame clears it
  // again whenever the graphics start another flight.
  hasArrived_ = true;
  if (!dragger && !gridCell_) Plating()->AddFoodToPlate(Ref<PlatingFood>(this));
}

// The order matters: TickOnPlate moves the owner and sets the tremble, and FollowLate then turns
// both into the seen position of the same frame. FollowLate waits while the graphics are in
// flight, as it would overwrite their position.
void PlatingFood::OnFrame() {
  SceneFood::OnFrame();
  if (!foodInstance) return;
  if (IsLerpingGraphics())
    hasArrived_ = false;
  else if (!hasArrived_)
    Arrive();
  TickTilt();
  KeepSize();
  if (parentTransform_) TickOnPlate();
  if (!IsLerpingGraphics()) FollowLate();
}

void PlatingFood::TickOnPlate() {
  if (gridCell_) {
    TickTarget();
    TickPlace();
  }
  TickHighlights();
  if (!IsLerpingGraphics()) TickHints();
  // Takes away one sticker a frame, the oldest, until the number fits.
  if (accessories.size() > PlatingTool::MaxAccessoriesOnFood) accessories.front()->Disappear(false);
}

void PlatingFood::TickTarget() {
  if (targetTime_ < 0) return;
  constexpr float kSeconds = 0.4f;
  targetTime_ = std::min(targetTime_ + Time::DeltaTime() / kSeconds, 1.f);
  float share = PlatingCurve("plateSwitchFoodGridLerpCurve").x(targetTime_);
  // The value of the curve at 1 decides where the target stays, since targetPosition_ isn't set to
  // targetEnd_ afterwards.
  targetPosition_ = targetStart_ + (targetEnd_ - targetStart_) * share;
  if (targetTime_ < 1) return;
  targetTime_ = -1;
  TheGame().foodAudioController->PlayCollisionEffect(*foodInstance, 1, 0.15f);
  meshCollider->SetEnabled(true);
}

void PlatingFood::TickPlace() {
  constexpr float kPlatingSeconds = 0.4f;
  if (jumpUpT_ > 0) {
    // The timer holds the share that is left and runs down at 2 a second, so a hop begun at 1
    // lasts half a second and one begun at 0.6 skips the first 0.4 of the curve. Landing sets off
    // a tilt.
    jumpUpT_ -= 2 * Time::DeltaTime();
    jumpHeight_ = PlatingCurve("platingJumpUpCurve").x(1 - jumpUpT_) * jumpUpAmount_;
    if (jumpUpT_ <= 0) {
      jumpHeight_ = 0;
      BounceImpact(0.5f, 0.6f, false);
    }
  }
  platingWeight_ = std::min(platingWeight_ + Time::DeltaTime() / kPlatingSeconds, 1.f);
  float weight = platingWeight_ < 1 ? PlatingCurve("platingIngredientCurve").x(platingWeight_) : 1;
  // Each step starts from the place reached so far, so the approach is quicker than the curve
  // alone. Once the weight is 1 the food sits right on its target and follows it when TickTarget
  // moves it.
  movingPosition_ = Lerp(movingPosition_, targetPosition_, weight);
  if (!isHovering_)
    Owner().SetPosition(parentTransform_->TransformPoint(movingPosition_) + Vector3(0, jumpHeight_, 0));
  Vector3 place = Owner().Position();
  float lowest = Plating()->PlateHeight();
  // Keeps the pivot from sinking below the plate, during hovering too, until the food is served.
  if (!isDeliveredToServing && place.y < lowest) Owner().SetPosition({place.x, lowest, place.z});
}

// What is seen lags behind a little, and with it what lies or sticks on it.
void PlatingFood::FollowLate() {
  constexpr float kPace = 12, kFarthest = 0.09f;
  Vector3 here = Owner().Position();
  // Subtracting the movement leaves the graphics where they were; the lag then shrinks by a fifth
  // in a frame of 1/60 second. A step of 0.1 leaves 0.08, while a step of 0.5 would leave 0.4 and
  // is held to 0.09. Without a parent no new lag builds up, so lifted food catches up with its
  // owner.
  if (parentTransform_) lag_ -= here - before_;
  before_ = here;
  lag_ = Lerp(lag_, {}, kPace * Time::DeltaTime());
  if (lag_.Length() > kFarthest) lag_ = lag_.Normalized() * kFarthest;
  parentingTransform->SetPosition(here + lag_);
  Graphics().SetPosition(Owner().TransformPoint(graphicsPosition_) + lag_ + Vector3(tremble_, 0, 0));
}

// It keeps its size on whatever it lies.
void PlatingFood::KeepSize() {
  if (isDeliveredToServing) return;
  Vector3 parent = Owner().Parent() ? Owner().Parent()->LossyScale() : Vector3(1, 1, 1);
  // Dividing by the parent's world scale cancels it: a scale of 1 under a parent of 0.5 becomes 2.
  // No part of the parent's scale may be 0.
  Owner().SetLocalScale({platingScale_.x / parent.x, platingScale_.y / parent.y, platingScale_.z / parent.z});
}

// --- What it shows

void PlatingFood::JumpUp(float amount, float timeStart) {
  jumpUpT_ = timeStart;
  jumpUpAmount_ = amount;
}

void PlatingFood::BounceImpact(float density, float timeStart, bool inverse) {
  bounceT_ = timeStart;
  bounceSign_ = inverse ? 1.f : -1.f;
  // Small food tilts more. A diagonal of 0.9 gives a size of 0.1, which at density 0.5 makes a
  // strength of 1; the limits keep the strength between 0.04 and 1.5.
  float size = Clamp(1 - foodInstance->GetCombinedBounds(true).Size().Length(), 0.02f, 0.15f);
  bounceStrength_ = Clamp(density, 0.1f, 0.5f) * size / 0.05f;
}

void PlatingFood::TickTilt() {
  // A tilt waits during a flight and goes on after it. Its last step uses an angle of 0, which
  // puts the graphics back exactly to graphicsRotation_.
  if (bounceT_ <= 0 || IsLerpingGraphics()) return;
  bounceT_ = std::max(bounceT_ - 0.5f * Time::DeltaTime(), 0.f);
  float angle = bounceT_ > 0 ? PlatingCurve("platingBounceImpactCurve").x(1 - bounceT_) * bounceStrength_ : 0;
  Graphics().SetLocalRotation(Quaternion::AngleAxis(angle, {0, 0, bounceSign_}) * graphicsRotation_);
}

// Whoever wants it to glow says so again and again.
void PlatingFood::TickHighlights() {
  constexpr float kLasts = 0.1f;
  const Toolkit::Vector3AnimationCurve& curve = PlatingCurve("platingFoodHighlightCurve");
  // The sum from before this step allows one more write after the glow has faded to 0; otherwise
  // the last faint value would stay on the food.
  float before = highlight_ + removal_;
  auto step = [&](float asked, float& time, float& amount) {
    if (GameTime() - asked < kLasts) {
      // The curve repeats for as long as the glow is asked for. The lower limit keeps fmod from
      // dividing by 0 when the curve is empty.
      time = std::fmod(time + Time::DeltaTime(), std::max(curve.Duration(), 0.01f));
      amount = curve.x(time);
    } else {
      amount = std::max(amount - Time::DeltaTime(), 0.f);
    }
  };
  step(highlightAsked_, highlightT_, highlight_);
  step(removalAsked_, removalT_, removal_);
  if (before > 0 || highlight_ + removal_ > 0) foodInstance->SetPlatingPropertyBlock(highlight_, removal_);
}

// It swells under what passes over it, and trembles when it would have to go.
void PlatingFood::TickHints() {
  float seconds = Time::DeltaTime();
  removalWeight_ = GameTime() - removalAsked_ < 0.1f ? std::min(removalWeight_ + seconds, 1.f)
                                                     : Lerp(removalWeight_, 0, 8 * seconds);
  // The stack index shifts the phase, so foods in one stack don't tremble in step.
  tremble_ = removalWeight_ * std::sin(12 * GameTime() + static_cast<float>(stackIndex)) * 0.01f;
  if (bounceHintT_ < 0) return;
  bounceHintT_ += 2 * seconds;
  // At the end the addition is 0, which restores the plain scale before the timer is switched off
  // with -1.
  float more = bounceHintT_ < 1 ? PlatingCurve("platingBounceHintCurve").x(bounceHintT_) : 0;
  Graphics().SetLocalScale(graphicsScale_ * (1 + more));
  if (bounceHintT_ >= 1) bounceHintT_ = -1;
}

// --- Turned by a second finger

// Around the food on the screen.
float PlatingFood::AngleOf(const STTouch& touch) const {
  Vector2 way = TheGame().cameraManager->mainCamera->WorldToScreen(Owner().Position()).XY() - touch.Position;
  return -std::atan2(way.y, way.x) * kRadToDeg;
}

void PlatingFood::TouchRotateStart(const STTouch& touch) {
  touchDelta_ = {};
  touchAngle_ = AngleOf(touch);
  isRotating_ = true;
  initRotationOnLift_ = Owner().Rotation();
}

void PlatingFood::TouchRotateEnd() {
  constexpr float kTurned = 0.2f;
  Quaternion rotation = Owner().Rotation();
  isRotating_ = false;
  // These are parts of a quaternion, not degrees: from an unturned start, 0.2 is passed at about
  // 23 degrees around y.
  if (std::abs(rotation.x - initRotationOnLift_.x) > kTurned ||
      std::abs(rotation.y - initRotationOnLift_.y) > kTurned)
    Tracking::RegisterAction(Tracking::PlayerActions::IngredientRotation);
}

void PlatingFood::TouchRotateUpdate(const STTouch& touch) {
  if (Plating()->RotationStyle == PlatingTool::FoodRotationStyle::Style1) {
    float before = std::exchange(touchAngle_, AngleOf(touch));
    // DeltaAngle is used because the angle jumps between 180 and -180 when the finger crosses that
    // side of the food.
    Owner().SetRotation(Quaternion::AngleAxis(DeltaAngle(before, touchAngle_), {0, 0, 1}) *
                        Owner().Rotation());
    return;
  }
  Vector2 way = touch.PrevPosition - touch.Position;
  Vector2 wanted(way.x / static_cast<float>(Screen::Width()), way.y / static_cast<float>(Screen::Height()));
  // Movement is taken as a share of the screen and smoothed, so a steady draw across the full
  // width makes about one turn. Both turns are applied in front of the present rotation, which
  // keeps them on the world's axes however the food lies.
  touchDelta_ = Lerp(touchDelta_, wanted, 12 * Time::DeltaTime());
  Owner().SetRotation(Quaternion::AngleAxis(touchDelta_.y * 360, {1, 0, 0}) *
                      Quaternion::AngleAxis(touchDelta_.x * 360, {0, 1, 0}) * Owner().Rotation());
}

void PlatingFood::HoverStart(const PlatingFood& rotatingFood) {
  hoverStart_ = Owner().Position() - rotatingFood.Owner().Position();
  // Taken off its parent so that it doesn't swing round with the turning food; parentTransform_ is
  // kept, because HoverEnd needs it to go back.
  Owner().SetParent(nullptr);
  isHovering_ = true;
  hasSurface_ = false;
}

void PlatingFood::HoverUpdate(const PlatingFood& rotatingFood) {
  if (!isHovering_) return;
  constexpr float kFloat = 0.1f;
  Vector3 middle = rotatingFood.Owner().Position(), anchor = middle + hoverStart_;
  RaycastHit3D hit;
  // Looks for the surface from straight above first, then from outside toward the middle. If both
  // rays miss, the food floats at its old offset from the turning food and hoverWay_ keeps its
  // last value.
  if (rotatingFood.meshCollider->Raycast({anchor + Vector3(0, 10, 0), {0, -1, 0}}, 100, hit)) {
    hoverWay_ = {0, 1, 0};
    hasSurface_ = true;
  } else {
    Vector3 outwards = hoverStart_.Normalized();
    hasSurface_ = rotatingFood.meshCollider->Raycast({anchor + hoverStart_ * 10, -outwards}, 100, hit);
    if (hasSurface_) hoverWay_ = outwards;
  }
  if (hasSurface_) hoverPoint_ = hit.point;
  Vector3 target = hasSurface_ ? hoverPoint_ + hoverWay_ * (kFloat + PivotHeight(hoverWay_)) : anchor;
  target += hoverWay_ * (0.01f * std::sin(4 * GameTime()));
  Owner().SetPosition(Lerp(Owner().Position(), target, 12 * Time::DeltaTime()));
}

void PlatingFood::HoverEnd(const PlatingFood& rotatingFood) {
  if (!parentTransform_) return;
  // With no surface found, the nearest vertex of the turned food serves as the landing point.
  if (!hasSurface_) hoverPoint_ = rotatingFood.FindClosestVertexPositionFromPosition(Owner().Position());
  Owner().SetParent(parentTransform_.Get());
  movingPosition_ = Owner().LocalPosition();
  // The gap of the hover is left out here, so the food comes down onto the surface. The weight of
  // 0 lets TickPlace ease it there from the place just stored.
  targetPosition_ = parentTransform_->InverseTransformPoint(hoverPoint_ + hoverWay_ * PivotHeight(hoverWay_));
  platingWeight_ = 0;
  isHovering_ = false;
}

// --- Stickers

void PlatingFood::AddAccessory(PlatingFoodAccessory& accessory) {
  // Adding a sticker again moves it to the newest end instead of listing it twice.
  RemoveAccessory(accessory);
  accessories.emplace_back(&accessory);
  // parentingTransform carries the lag of the graphics, so the sticker stays with the food that is
  // seen.
  accessory.Owner().SetParent(parentingTransform.Get());
}

// Only the list changes; the sticker keeps its parent.
void PlatingFood::RemoveAccessory(const PlatingFoodAccessory& accessory) {
  std::erase_if(accessories, [&](const Ref<PlatingFoodAccessory>& one) { return one == &accessory; });
}

}  // namespace Rollmira
