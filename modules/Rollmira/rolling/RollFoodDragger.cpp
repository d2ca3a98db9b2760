/*
 * Adds height and tilt to food that a finger drags, on top of what the base class does, and keeps
 * its target within the mat. GrabFood sets the lift clock, the tilt and the touch offset that the
 * other methods read, and gives the body another drag for as long as it is held. LetGoOf puts the
 * old drag back.
 */
#include "modules/Rollmira/rolling/RollFoodDragger.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/rolling/RollingTool.h"
#include "modules/Rollmira/sounds/FoodAudioController.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"

using namespace engine;

namespace Rollmira {

using RollingUtils::RollCurve;

void RollToolPhysics2DFoodDragger::GrabFood(const Instance& food, STTouch& touch, FoodDragger* dragger) {
  Physics2DFoodDragger::GrabFood(food, touch, dragger);
  Food& held = *DraggedFood();
  liftTime_ = 0;
  liftQuaternion_ = CalculateMaxQuaternion(held);
  linearDrag_ = held.foodRigidbody->Drag();
  held.foodRigidbody->SetDrag(food->linearDragBase);
  Vector3 middle = food->displayMesh->GetBounds().center;
  // Keeps the distance between the finger and the food's middle, so that the food does not jump to
  // the finger when it is taken.
  touchOffset_ = held.Owner().TransformPoint(middle) - TouchToPos(touch);
  HoldAt(middle);
}

// Its far side rises a little, whatever its length.
Quaternion RollToolPhysics2DFoodDragger::CalculateMaxQuaternion(const Food& food) {
  constexpr float kRise = 0.075f, kMost = 15;
  const Bounds& box = food.foodInstance->displayMesh->GetBounds();
  float longest = std::max({box.extents.x, box.extents.y, 0.001f});
  // An extent of 0.5 gives asin(0.15), about 8.6 degrees; 0.2 would give 22 and is held at 15. The
  // inner min keeps asin within its range for tiny food.
  float angle = std::min(std::asin(std::min(1.f, kRise / longest)) * kRadToDeg, kMost);
  bool isWide = box.extents.x >= box.extents.y;
  Vector3 axis = isWide ? food.Graphics().Up() : food.Graphics().Right();
  bool turnsBack = isWide ? box.center.y > 0 : box.center.x > 0;
  return Quaternion::AngleAxis(angle, turnsBack ? -axis : axis);
}

FoodDragger::Vector3 RollToolPhysics2DFoodDragger::TargetOf(const STTouch& touch) const {
  const RollingArea& mat = TheGame().toolManager->Get<RollingTool>(ToolType::RollTool)->GetRollingArea();
  // The offset is added before the limit is applied; added afterwards, it could carry the food off
  // the mat again.
  return RollingUtils::ClosestPoint(mat.GetFoodMoveBounds(*DraggedFood()), TouchToPos(touch) + touchOffset_);
}

// The faster it goes, the more it leans that way.
Quaternion RollToolPhysics2DFoodDragger::Lean() const {
  Vector2 velocity = DraggedFood()->foodRigidbody->Velocity();
  Vector3 up = TheGame().stationManager->station->GetFoodSpawnPlane().normal;
  return Quaternion::AngleAxis(RollCurve("ingredientRotationFromSpeed")(velocity.Length()),
                               Cross(Vector3(velocity).Normalized(), up));
}

void RollToolPhysics2DFoodDragger::OnFrame() {
  constexpr float kLiftSpeed = 4, kLiftHeight = 0.15f, kFollow = 10;
  Physics2DFoodDragger::OnFrame();
  if (!DraggedFood()) return;
  Food& food = *DraggedFood();
  liftTime_ += kLiftSpeed * Time::DeltaTime();
  Plane table = TheGame().stationManager->station->GetFoodSpawnPlane();
  Vector3 place = food.Owner().Position();
  float height = food.GetPhysicsPlaneOffset() + kLiftHeight * RollCurve("ingredientPickUpCurve")(liftTime_);
  // Moves by the difference to the wanted height, along the normal alone, so the place across the
  // table stays as it was.
  place += table.normal * (height - table.DistanceTo(place));
  food.Owner().SetPosition(place);
  if (food.IsLerpingGraphics()) return;
  Quaternion lift =
      Utils::SlerpUnclamped({}, liftQuaternion_, RollCurve("ingredientPickUpRotaitonCurve")(liftTime_));
  // The owner's rotation comes first, then the lift, then the lean. At 60 frames a second a sixth
  // of the remaining turn is made in a frame; from 0.1 seconds on, all of it.
  food.Graphics().SetRotation(Slerp(food.Graphics().Rotation(), Lean() * lift * food.Owner().Rotation(),
                                    Clamp01(kFollow * Time::DeltaTime())));
}

void RollToolPhysics2DFoodDragger::LetGoOf(const Instance& food, bool isIntentionalReleaseByPlayer) {
  // Comes before the base call, after which DraggedFood() may no longer give this food.
  if (DraggedFood() && !DraggedFood()->Destroyed()) DraggedFood()->foodRigidbody->SetDrag(linearDrag_);
  Physics2DFoodDragger::LetGoOf(food, isIntentionalReleaseByPlayer);
  if (food) TheGame().foodAudioController->PlayCollisionEffect(*food, 1);
}

}  // namespace Rollmira
