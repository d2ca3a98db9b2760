#include "modules/Simmerly/food/FoodDrag.h"

#include "engine/core/Time.h"
#include "modules/Simmerly/character/CharacterController.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/kitchen/GameCamera.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "toolkit/physics2d/B2DWorld.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void FoodDrag::OnStart() { foodGo = Get<FoodGameObject>(); }

void FoodDrag::OnDestroy() {
  if (!touch) return;
  touch->UserData = nullptr;
  touch->Used = false;
}

Vector2 FoodDrag::Position() const {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  Ref<GameCamera> camera = GameCamera::Instance();
  Vector2 seen = FoodController::FingerOf(*touch);
  return tool && camera ? camera->OnPlane(seen, tool->GroundDepth) : seen;
}

void FoodDrag::OnTouchPress(STTouch& finger) {
  touch = &finger;
  touch->Used = true;
  touch->UserData = Get<FoodGameObject>();
  timeSinceTouch = 0;
  lifted_ = attachToCenter = false;
}

void FoodDrag::TakeTouch(STTouch& finger, bool connectToCenter) {
  OnTouchPress(finger);
  attachToCenter = connectToCenter;
  timeSinceTouch = FoodController::Instance()->LiftingDelay;
}

void FoodDrag::ReleaseTouch(bool forget) {
  if (touch && forget) {
    touch->UserData = nullptr;
    touch->Used = false;
  }
  touch = nullptr;
  Unhook();
  lifted_ = false;
  OnFoodDroped();
}

void FoodDrag::Disable() {
  touch = nullptr;
  Unhook();
  SetEnabled(false);
}

void FoodDrag::Unhook() {
  if (!jointPtr) return;
  B2D::DestroyJoint(std::exchange(jointPtr, {}));
  B2D::SetGravityScale(foodGo->Body().Handle(), 1);
}

void FoodDrag::Hook() {
  if (touch && lifted_) CreateJoint(foodGo->Body().b2dPosition);
}

// Stiff: it stays where the finger is.
void FoodDrag::CreateJoint(Vector2 target) {
  const BodyHandle& body = foodGo->Body().Handle();
  MouseJointDef def(B2DModule::Simmerly().Instance->MouseBody(), body);
  def.target = target;
  def.maxForce = 4000 * B2D::GetMass(body);
  def.frequencyHz = 30;
  def.dampingRatio = 1;
  B2D::SetAwake(body, true);
  B2D::SetGravityScale(body, 0);
  B2D::DestroyJoint(jointPtr);
  jointPtr = B2D::CreateMouseJoint(def);
}

// What is gripped at its lower end needn't be held above the finger.
void FoodDrag::Lift() {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  Vector2 finger = Position(), middle = foodGo->Center();
  lifted_ = true;
  if (foodGo->IsFloating()) return;
  CreateJoint(attachToCenter || !foodGo->Covers(FoodController::FingerOf(*touch)) ? middle : finger);
  currentLiftOffset = tool && tool->AllowLiftOffset
                          ? Clamp01(finger.y - (middle.y - 0.5f)) * FoodController::Instance()->liftOffset
                          : 0;
  FoodController::Instance()->SelectFood(foodGo->Instance);
  OnFoodPickup();
  foodGo->SelectPop();
}

void FoodDrag::OnFrame() {
  if (!touch) return;
  timeSinceTouch += Time::DeltaTime();
  if (timeSinceTouch < FoodController::Instance()->LiftingDelay) return;
  if (!lifted_) Lift();
  const BodyHandle& body = foodGo->Body().Handle();
  float calm = std::min(1.f, 20 * Time::DeltaTime());
  B2D::SetAngularVelocity(body, B2D::GetAngularVelocity(body) * (1 - calm));
  B2D::MouseJointSetTarget(jointPtr, Position() + Vector2(0, currentLiftOffset));
  FeedPatiently();
}

// Who holds food at an open mouth for long needn't let it go.
void FoodDrag::FeedPatiently() {
  constexpr float kPatience = 3;  // seconds
  Ref<CharacterController> guest = CharacterController::Instance();
  if (!guest || !guest->AnticipateEating(*foodGo)) {
    firstAnticipateTime = 0;
    return;
  }
  firstAnticipateTime += Time::DeltaTime();
  if (firstAnticipateTime > kPatience) guest->Eat(*foodGo);
}

}  // namespace Simmerly
