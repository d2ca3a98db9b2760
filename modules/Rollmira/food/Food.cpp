/*
 * Runs a loose piece as two layers: a body, moved by physics or by LerpIntoScene, and graphics on
 * top of it that are squashed, tipped, dropped to the table or shown in a moving pan. The frame
 * methods do nothing until SetFoodInstance has supplied the food. Most effects share one pattern:
 * a timer of -1 means idle, a starting method sets it to 0, and a step method advances it along a
 * curve and sets it back to -1. Several effects write the same graphics transform, so each checks
 * whether another one owns it at the moment.
 */
#include "modules/Rollmira/food/Food.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/sounds/FoodAudioController.h"
#include "modules/Rollmira/stations/StationManager.h"

using namespace engine;

namespace Rollmira {

static float Now() { return static_cast<float>(Time::Now()); }

void Food::Fields(FieldVisitor& f) {
  SceneFood::Fields(f);
  f("polygonCollider", polygonCollider), f("foodRigidbody", foodRigidbody);
}

void Food::SetFoodInstance(const Ref<FoodInstance>& food) {
  // The base class comes first, as everything below reads foodInstance.
  SceneFood::SetFoodInstance(food);
  creationTime = Game::time;
  UpdateGraphics();
  UpdatePhysics();
  // Set at once and not eased, so a new piece does not begin by tipping over.
  graphicsRotation_ = WantedTip();
  originalGravityScale_ = foodRigidbody->GravityScale();
}

static MaterialType LookAt(StationType station) {
  return station == StationType::HotPlate  ? MaterialType::FryingPanView
         : station == StationType::Cutting ? MaterialType::PresentationView
                                           : MaterialType::Normal;
}

// Only where nothing else turns what is seen. On the board, what looks away from the child stands up more.
Quaternion Food::WantedTip() const {
  constexpr float kFurther = 32;  // degrees
  StationType here = TheGame().stationManager->Type();
  if (here == StationType::RollMat || here == StationType::FoodShaping) return {};
  // The y of the cut direction once the body's turn is applied. At 0.5 the piece stands up 16
  // degrees more, at 1 the full 32; a cut that faces down adds nothing.
  float away = here == StationType::Cutting ? (Owner().Rotation() * Vector3(foodInstance->cutWay)).y : 0;
  return foodInstance->TipToShowCut(kFurther * Clamp01(away));
}

void Food::UpdateGraphics() {
  ShowMesh();
  SetMaterialType(LookAt(TheGame().stationManager->Type()));
}

void Food::OnStationChange() {
  SceneFood::OnStationChange();
  SetMaterialType(LookAt(TheGame().stationManager->Type()));
}

// Its own outlines, and those of what sticks out of it.
void Food::UpdatePhysics() {
  // Without outlines the collider keeps the shape it has.
  if (foodInstance->hullPaths.empty()) return;
  HullPaths paths = foodInstance->hullPaths;
  for (const Ref<FoodInstance>& piece : foodInstance->GetAttachedFoodInstances()) {
    // Only attached trash that has a collider and lies outside adds to the shape.
    if (!piece->blueprint->TrashObject || !piece->blueprint->ColliderTrash || piece->blueprint->InnerTrash)
      continue;
    for (std::vector<Vector2> path : piece->hullPaths) {
      // Works on a copy of the path: the piece keeps its outline in its own frame, while the
      // collider needs it in that of the root.
      for (Vector2& point : path) point = piece->objectToRootLocalMatrix.Point(point).XY();
      paths.push_back(std::move(path));
    }
  }
  polygonCollider->SetPathCount(static_cast<int>(paths.size()));
  for (size_t i = 0; i < paths.size(); ++i) polygonCollider->SetPath(static_cast<int>(i), paths[i]);
  // Jump uses this area in place of a mass.
  polygonArea = polygonCollider->Area();
}

void Food::UpdateDrag(float linearDrag, float angularDrag) {
  // Added to the base value and not to the current one, so repeated calls do not pile up.
  foodRigidbody->SetDrag(foodInstance->linearDragBase + linearDrag);
  foodRigidbody->SetAngularDrag(foodInstance->angularDragBase + angularDrag);
}

void Food::UpdatePhysicsPlane(const Plane& plane, bool depthFakePhysicsEnabled) {
  plane_ = plane;
  depthFakePhysicsEnabled_ = depthFakePhysicsEnabled;
}

float Food::GetPhysicsPlaneOffset() const {
  // Half the thickness, so that the piece rests on the plane and does not sink in to its middle:
  // an extent of 0.2 at scale 1.5 gives 0.3.
  return depthFakePhysicsEnabled_ && foodInstance->displayMesh
             ? foodInstance->displayMesh->GetBounds().extents.z * Owner().LocalScale().z
             : 0;
}

// --- Physics on and off

bool Food::IsAllwaysOnPhysicsStation() {
  // At these stations DisablePhysics without its flag leaves the body simulated.
  StationType type = TheGame().stationManager->Type();
  return type == StationType::None || type == StationType::Cutting || type == StationType::HotPlate ||
         type == StationType::FoodShaping;
}

// With the flag the body stays simulated but no longer reacts to forces; without it the body
// leaves the simulation, except where physics always runs. EnablePhysics undoes both.
void Food::DisablePhysics(bool disableMakingKinematic) {
  if (disableMakingKinematic)
    foodRigidbody->SetIsKinematic(true);
  else if (!IsAllwaysOnPhysicsStation())
    foodRigidbody->SetSimulated(false);
}

void Food::EnablePhysics() {
  foodRigidbody->SetSimulated(true);
  foodRigidbody->SetIsKinematic(false);
}

void Food::EnableInteractions() {
  isDraggable_ = true;
  foodRigidbody->SetIsKinematic(false);
}

void Food::DisableInteractions() {
  // Leaves the simulation itself on or off as it was, so HasPhysics gives the same answer as
  // before.
  isDraggable_ = false;
  foodRigidbody->SetIsKinematic(true);
}

// Before the first touch lastInteractionTime_ is hugely negative, so the creation time counts.
float Food::GetActiveTime() const { return Now() - std::max(lastInteractionTime_, creationTime); }

// Opens a move that MoveToNewStation has to close: until then the body falls with a gravity scale
// of 0.3. The new interaction time also restarts the clock of FallToPlane.
void Food::PrepareForStationTransition() {
  lastInteractionTime_ = Now();
  foodRigidbody->SetGravityScale(0.3f);
}

void Food::MoveToNewStation() {
  foodRigidbody->SetGravityScale(originalGravityScale_);
  seenFrom = TheGame().stationManager->Type();
}

// --- Bumps

void Food::OnContactBegin(const Contact2D& contact) {
  // A running squash is not restarted by further bumps, and a contact without points is skipped
  // because the first point is read below.
  if (impactTime_ >= 0 || contact.count == 0) return;
  // Full strength from a relative speed of 4; a speed of 2 gives 0.5.
  float impact = std::min(contact.relativeVelocity.Length() * 0.25f, 1.f);
  ReactToCollision(contact.points[0].point, impact);
  TheGame().foodAudioController->PlayCollisionEffect(*foodInstance, impact);
}

void Food::ReactToCollision(const Vector3&, float normalizedImpact) {
  const Toolkit::CurveTable& curves = *Curves().food;
  float strength =
      curves["foodImpactSpeedToScaleFactor"].x(normalizedImpact) * foodInstance->blueprint->feelFactor;
  // A food that does not give keeps its current state untouched.
  if (strength <= 0) return;
  impactStrength_ = strength;
  impactSpeed_ = curves["foodImpactSpeedToSpeedFactor"].x(normalizedImpact);
  impactTime_ = 0;
}

void Food::StepImpact() {
  const Curve& curve = Curves().GetFeelCurves(NameOf(foodInstance->blueprint->foodFeel));
  impactTime_ += Game::deltaTime * impactSpeed_;
  Vector3 size(curve.x(impactTime_), curve.y(impactTime_), curve.x(impactTime_));
  bool over = impactTime_ >= curve.Duration();
  // The curve is an offset to the resting scale. At the end that scale is set exactly, whatever
  // the curve's last value.
  Graphics().SetLocalScale(over ? graphicsScale_ : graphicsScale_ + size * impactStrength_);
  if (over) impactTime_ = -1;
}

// --- Every frame

void Food::LerpIntoScene(const Curve* curve, const Vector3& position, const Quaternion& rotation,
                         const Vector3& scale) {
  bodyLerpTime_ = 0;
  // Only the pointer is kept, so a curve that is passed in must outlive the move.
  bodyLerpCurve_ = curve ? curve : &(*Curves().food)["lerpToSceneFromBoxTRSCurve"];
  lerpStartPos_ = Owner().Position();
  lerpStartRot_ = Owner().Rotation();
  lerpStartScale_ = Owner().LocalScale();
  lerpEndPos_ = position;
  lerpEndRot_ = rotation;
  lerpEndScale_ = scale;
  // Everything is recorded first; where physics always runs, this call changes nothing and the
  // body can still be pushed.
  DisablePhysics();
}

void Food::StepBodyLerp() {
  bodyLerpTime_ += Time::DeltaTime();
  // The three curve values are separate shares for position, rotation and scale. None is clamped
  // here, so a value above 1 overshoots the target and comes back.
  Vector3 share = bodyLerpCurve_->Evaluate(bodyLerpTime_);
  Owner().SetPosition(lerpStartPos_ + (lerpEndPos_ - lerpStartPos_) * share.x);
  Owner().SetRotation(Utils::SlerpUnclamped(lerpStartRot_, lerpEndRot_, share.y));
  Owner().SetLocalScale(lerpStartScale_ + (lerpEndScale_ - lerpStartScale_) * share.z);
  if (bodyLerpTime_ <= bodyLerpCurve_->Duration()) return;
  // The simulation starts again only after the final pose has been set.
  foodRigidbody->SetSimulated(true);
  bodyLerpTime_ = -1;
}

// A piece that was cut turns its inside up, and rests on the table all the same.
void Food::StepTip() {
  constexpr float kPace = 9;
  Quaternion wanted = WantedTip();
  if (graphicsRotation_ == wanted) return;
  // At 60 frames a second this covers 15% of what is left in each frame.
  graphicsRotation_ = Slerp(graphicsRotation_, wanted, Clamp01(kPace * Time::DeltaTime()));
  // The rotation is eased even while another effect holds the graphics, so that effect can end at
  // the right tip.
  if (!IsLerpingGraphics() && !graphicsStartRotation_ && !HasRemapping())
    Graphics().SetLocalRotation(graphicsRotation_);
}

void Food::OnFrame() {
  if (!foodInstance || !Game::Instance()) return;  // loose food stays a little longer than the restaurant
  StepTip();
  SceneFood::OnFrame();
  // The squash waits while the graphics are being moved, and goes on from the same time
  // afterwards.
  if (impactTime_ >= 0 && !IsLerpingGraphics()) StepImpact();
  if (bodyLerpTime_ >= 0) StepBodyLerp();
  // Recorded anew in every held frame, so the values left after release are the last held pose,
  // from which FallToPlane starts.
  if (dragger && dragger->GetTouch()) {
    lastInteractionTime_ = Now();
    depthFakeStartPos_ = Graphics().Position();
    graphicsStartRotation_ = Graphics().LocalRotation();
  }
  // A piece that is held, still moving into the scene or out of the simulation must not be pulled
  // to the plane.
  if (depthFakePhysicsEnabled_ && !dragger && bodyLerpTime_ < 0 && HasPhysics()) FallToPlane();
}

// A lifted piece comes down again, and lies on the table.
void Food::FallToPlane() {
  const Toolkit::CurveTable& curves = *Curves().depthFakePhysics;
  // Runs from 0 to 1 in the 0.3 s after the last interaction; after 0.15 s it is 0.5.
  float time = (Now() - lastInteractionTime_) / 0.3f;
  Vector3 place = Owner().Position();
  // Shifts the place along the normal until it lies half a thickness off the plane.
  place = place + plane_.normal * (GetPhysicsPlaneOffset() - plane_.DistanceTo(place));
  // The curve gives the share of the lift that remains: 1 is the height at release, 0 is on the
  // plane.
  if (depthFakeStartPos_) place.z += (depthFakeStartPos_->z - place.z) * curves["fallCurve"].x(time);
  // Only the depth is taken over; x and y belong to the physics body.
  Owner().SetPosition({Owner().Position().x, Owner().Position().y, place.z});
  if (!graphicsStartRotation_ || IsLerpingGraphics()) return;
  Graphics().SetLocalRotation(Utils::SlerpUnclamped(*graphicsStartRotation_, graphicsRotation_,
                                                    curves["fallRotationBackLerp"].x(time)));
  if (time <= 1) return;
  // Clearing both ends the fall and lets StepTip write the rotation again. It happens after the
  // last step was applied.
  graphicsStartRotation_.reset();
  depthFakeStartPos_.reset();
}

void Food::OnLateFrame() {
  if (!foodInstance || !Game::Instance()) return;
  // Needs the remapping, as FollowPan uses both pivots without checking them.
  if (HasRemapping()) FollowPan();
  SceneFood::OnLateFrame();
}

// --- In the frying pan

void Food::RemapGraphicsFromTo(const Ref<SceneObject>& worldPivot, const Ref<SceneObject>& remapPivot) {
  worldPivot_ = worldPivot;
  remapPivot_ = remapPivot;
  // The easing in FollowPan starts from the pose seen now, so the piece glides into the pan and
  // does not leap.
  lerpedRot_ = Graphics().Rotation();
  lerpedPos_ = Graphics().Position();
  // A null worldPivot ends the remapping, and the graphics return to their resting place on the
  // body.
  if (worldPivot) return;
  Graphics().SetLocalPosition(graphicsPosition_);
  Graphics().SetLocalRotation(graphicsRotation_);
}

void Food::Jump(const Vector3& point) {
  // One hop at a time: a call in mid-air is ignored.
  if (jumpTime_ >= 0) return;
  const Toolkit::CurveTable& pan = *Curves().fryingPan;
  Vector2 velocity = foodRigidbody->Velocity();
  float factor = pan["fryingPanFoodMassToJumpFactorCurve"].x(polygonArea);
  float away = Distance(foodRigidbody->Position(), point.XY());
  // The direction of motion at take-off is kept for the whole hop, even if the body turns aside.
  jumpAxis_ = velocity;
  jumpHeight_ = factor * pan["fryingPanFoodDistanceToJumpStrengthCurve"].x(away);
  jumpRotation_ = factor * pan["fryingPanFoodDistanceToJumpRotationStrengthCurve"].x(away) *
                  pan["fryingPanFoodSpeedToJumpStrengthCurve"].x(velocity.Length());
  // Pieces thrown up together come down at slightly different times.
  jumpSpeed_ = Random::Range(0.9f, 1.2f);
  jumpTime_ = 0;
}

Quaternion Food::StepJump(float& height) {
  const Toolkit::CurveTable& pan = *Curves().fryingPan;
  const Curve& turn = pan["fryingPanFoodRotationJump"];
  jumpTime_ += Game::deltaTime * jumpSpeed_;
  height = pan["fryingPanFoodOffsetJumpCurve"].x(jumpTime_) * jumpHeight_;
  Vector3 angles = turn.Evaluate(jumpTime_) * jumpRotation_, axis = jumpAxis_.Normalized();
  // Height and angles of this frame are already read, so the timer can be cleared here.
  if (jumpTime_ >= turn.Duration()) jumpTime_ = -1;
  // A body at rest gives no direction, and a rotation needs one.
  if (axis.Length() == 0) axis = {1, 0, 0};
  // Three turns: about the direction of motion, about z, and about the line across the motion.
  // Moving along (0, 1, 0), that line is (1, 0, 0).
  return Quaternion::AngleAxis(angles.z, axis) * Quaternion::AngleAxis(angles.y, {0, 0, 1}) *
         Quaternion::AngleAxis(angles.x, {axis.y, -axis.x, 0});
}

// The body slides in a pan that stands still; what is seen lies in the one that the child moves.
void Food::FollowPan() {
  // Another move owns the graphics. Their pose is only noted, so that the easing goes on from
  // there.
  if (IsLerpingGraphics()) {
    lerpedRot_ = Graphics().Rotation();
    lerpedPos_ = Graphics().Position();
    return;
  }
  float height = 0;
  Quaternion turn = Owner().Rotation();
  if (jumpTime_ >= 0) turn = turn * StepJump(height);
  // The place is expressed relative to the still pan and then read out in the moving one, so the
  // piece keeps its spot on the pan's surface.
  Vector3 inPan = worldPivot_->InverseTransformPoint(Owner().Position());
  Vector3 place = remapPivot_->TransformPoint(inPan);
  // Up is towards negative z, so a hop lowers the value.
  place.z -= height;
  place.y += (*Curves().fryingPan)["fryingPanSurfaceOffsetCurve"].x(inPan.XY().Length());
  Vector2 velocity = foodRigidbody->Velocity();
  Quaternion tilt =
      Quaternion::Euler(Utils::SignedLerp(0, 10, velocity.x), 0, Utils::SignedLerp(0, 10, velocity.y));
  // Takes the still pan's rotation out and puts the moving pan's in, the same change of frame as
  // for the place.
  Quaternion target = remapPivot_->Rotation() * worldPivot_->Rotation().Inverse() * turn * tilt;
  float share = Clamp01(Game::deltaTime * 5);
  lerpedRot_ = Slerp(lerpedRot_, target, share);
  // Only x and y lag behind. The depth is taken at once, or the easing would flatten the hop.
  lerpedPos_ = Vector3(Lerp(lerpedPos_.XY(), place.XY(), share), place.z);
  Graphics().SetPosition(lerpedPos_);
  Graphics().SetRotation(lerpedRot_);
}

}  // namespace Rollmira
