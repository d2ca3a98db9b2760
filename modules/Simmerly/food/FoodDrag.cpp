/*
 * Ties a food to the finger that holds it. A press stores the touch, OnFrame waits for the lifting
 * delay, and Lift then makes a joint whose target follows the finger. While the food is held, a
 * second finger can pull joined pieces apart, and lying on a partner long enough starts attaching,
 * which the release completes or cancels. ReleaseTouch undoes the hold and tells the listeners.
 */
#include "modules/Simmerly/food/FoodDrag.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/effects/ParticleHub.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/guests/CharacterController.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "toolkit/physics2d/B2DWorld.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void FoodDrag::OnCreate() {
  foodGo_ = Get<FoodGameObject>();
  foodGo_->OnPinch.Add(this, &FoodDrag::OnPinch);
}

void FoodDrag::OnDestroy() {
  // The touch may outlast the food, so it must neither point here any longer nor stay taken.
  if (!touch) return;
  touch->UserData = nullptr;
  touch->Used = false;
}

static Vector2 OnGround(const STTouch& finger) {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  Ref<GameCamera> camera = GameCamera::Instance();
  Vector2 seen = FoodController::FingerOf(finger);
  // Without a tool or camera the finger's point at depth zero is used as it is.
  return tool && camera ? camera->OnPlane(seen, tool->GroundDepth) : seen;
}
Vector2 FoodDrag::Position() const { return OnGround(*touch); }

void FoodDrag::OnTouchPress(STTouch& finger) { touch ? Pinch(finger) : Hold(finger); }

void FoodDrag::Hold(STTouch& finger) {
  touch = &finger;
  touch->Used = true;
  touch->UserData = Get<FoodGameObject>();
  timeSinceTouch_ = 0;
  lifted_ = attachToCenter_ = ignoreLifting_ = false;
}

void FoodDrag::TakeTouch(STTouch& finger, bool connectToCenter) {
  Hold(finger);
  attachToCenter_ = connectToCenter;
  ignoreLifting_ = !connectToCenter;
  // The delay counts as over, so the next OnFrame lifts the food. Either value of connectToCenter
  // sets one of the two flags, which keeps Lift from treating this as a pickup.
  timeSinceTouch_ = FoodController::Instance()->LiftingDelay;
}

void FoodDrag::ReleaseTouch(bool forget) {
  // Without forget the finger stays Used, so it can't take other food during the same press.
  if (touch && forget) {
    touch->UserData = nullptr;
    touch->Used = false;
  }
  if (pinchTouch_) pinchTouch_->Used = false;
  touch = pinchTouch_ = nullptr;
  firstTouchFoodInstance_ = nullptr;
  Unhook();
  lifted_ = false;
  // Sent last, when touches and joint are gone, so listeners see the food as free.
  OnFoodDroped();
}

void FoodDrag::Disable() {
  touch = nullptr;
  Unhook();
  SetEnabled(false);
}

void FoodDrag::Unhook() {
  // With no joint there is nothing to undo, so repeated calls do no harm and leave the gravity
  // alone.
  if (!jointPtr_) return;
  B2D::DestroyJoint(std::exchange(jointPtr_, {}));
  B2D::SetGravityScale(foodGo_->Body().Handle(), 1);
}

void FoodDrag::Hook() {
  if (touch && lifted_) CreateJoint(foodGo_->Body().b2dPosition);
}

void FoodDrag::CreateJoint(Vector2 target) {
  B2D::DestroyJoint(jointPtr_);
  jointPtr_ = FoodBody::HoldByFinger(foodGo_->Body().Handle(), target);
}

// What is gripped at its lower end needn't be held above the finger. Only what is picked up pops: food that a
// finger brings along or is handed is in the hand already.
void FoodDrag::Lift() {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  Vector2 finger = Position(), middle = foodGo_->Center();
  lifted_ = true;
  // lifted_ is already set, so Lift isn't tried again each frame. Floating food gets no joint,
  // selection or pickup event.
  if (foodGo_->IsFloating()) return;
  CreateJoint(attachToCenter_ ? middle : foodGo_->GripFor(finger));
  const bool isPickedUp = !attachToCenter_ && !ignoreLifting_;
  float share = attachToCenter_ ? 1 / 6.0f : 0;
  // Gripped at its middle, the food gets a share of 0.5, which makes 0.125 at an offset of 0.25.
  // Half a unit lower gives none, half a unit higher all of it.
  if (isPickedUp) share = Clamp01(finger.y - (middle.y - 0.5f));
  currentLiftOffset_ = tool && tool->AllowLiftOffset ? share * FoodController::Instance()->liftOffset : 0;
  // Starts the measure of movement here, or the first frame would count the way from an earlier
  // touch.
  prevMouseTouch_ = finger;
  firstTouchFoodInstance_ = foodGo_->InstanceAt(finger);
  FoodController::Instance()->SelectFood(foodGo_->Instance);
  OnFoodPickup();
  if (isPickedUp) foodGo_->SelectPop();
}

void FoodDrag::OnFrame() {
  if (!touch) return;
  timeSinceTouch_ += Time::DeltaTime();
  if (timeSinceTouch_ < FoodController::Instance()->LiftingDelay) return;
  if (!lifted_) Lift();
  if (!foodGo_->IsFloating()) {
    if (pinchTouch_) PullApart();
    FindPartner();
  }
  // Looked at again, since pulling apart or attaching may have ended the hold.
  if (!touch) return;
  const BodyHandle& body = foodGo_->Body().Handle();
  // Takes away part of the spin each frame: 0.4 of it at 0.02 seconds. The cap at 1 keeps long
  // frames from reversing it.
  float calm = std::min(1.f, 20 * Time::DeltaTime());
  B2D::SetAngularVelocity(body, B2D::GetAngularVelocity(body) * (1 - calm));
  B2D::MouseJointSetTarget(jointPtr_, Position() + Vector2(0, currentLiftOffset_));
  prevMouseMovement_ = Distance(Position(), std::exchange(prevMouseTouch_, Position()));
  FeedPatiently();
}

// --- Two fingers

void FoodDrag::Pinch(STTouch& finger) {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  if (pinchTouch_ || finger.Used || !tool || !tool->AttachingFoodEnabled) return;
  if (!foodGo_->Covers(FoodController::FingerOf(finger))) return;
  pinchTouch_ = &finger;
  finger.Used = true;
  // Measured on the ground plane, as PullApart does, so that the two distances can be compared.
  touchToPinchBaseDistance_ = Distance(Position(), OnGround(finger));
}

// Of all that its piece is joined with, what lies on the way to the second finger comes off.
void FoodDrag::PullApart() {
  constexpr float MinDistanceToSeparate = 0.25f;
  if (pinchTouch_->Ended()) {
    pinchTouch_ = nullptr;
    return;
  }
  Vector2 second = OnGround(*pinchTouch_);
  // The change counts in both directions: from a distance of 1, the fingers must get beyond 1.25
  // or below 0.75.
  if (!firstTouchFoodInstance_ ||
      std::abs(Distance(second, Position()) - touchToPinchBaseDistance_) <= MinDistanceToSeparate)
    return;
  Vector2 middle = foodGo_->Place()
                       .Point(Vector3(firstTouchFoodInstance_->ToRoot(firstTouchFoodInstance_->Center())))
                       .XY(),
          way = (second - middle).Normalized();
  FoodAttachmentPoint* nearest = nullptr;
  float least = 0;
  for (const auto& point : firstTouchFoodInstance_->AttachmentPoints) {
    if (point->IsFree()) continue;
    Vector2 to = point->position().XY() - middle;
    // The distance of the joint from the line towards the second finger. As way has length one, a
    // joint at (0.5, 0.2) with way (1, 0) is 0.2 aside.
    float aside = std::abs(to.x * way.y - to.y * way.x);
    if (nearest && aside >= least) continue;
    nearest = point.get();
    least = aside;
  }
  if (!nearest) return;
  // The member is cleared and the touches and piece are held locally, because detaching may change
  // who holds what.
  Ref<STTouch> finger = std::exchange(pinchTouch_, nullptr);
  Ref<FoodInstance> mine = firstTouchFoodInstance_;
  Ref<STTouch> first = touch;
  if (mine->DettachAttachment(nearest, first.Get(), finger.Get()) == mine && foodGo_->Eatable())
    TakeTouch(*finger, true);
}

// --- Food on food

void FoodDrag::FindPartner() {
  constexpr int SnapingDelayFrames = 15;
  Ref<ToolRootController> tool = ToolRootController::Instance();
  // Sought anew each frame, so a partner that moved away or became too big is dropped at once.
  partner_ = nullptr;
  if (tool && tool->AttachingFoodEnabled && LookingForAttachment() && !ignoreAttaching_)
    for (const Ref<FoodGameObject>& other : FoodController::Instance()->Overlapping(*foodGo_))
      if (!partner_ && FoodController::CanCombine(*foodGo_, *other)) partner_ = other;
  if (!partner_) {
    // The frames must follow one another, though a change from one partner to another doesn't
    // restart the count.
    attachFrames_ = 0;
    if (foodGo_->IsAttaching()) foodGo_->CancelAttach(true);
  } else if (!foodGo_->IsAttaching() && ++attachFrames_ >= SnapingDelayFrames && foodGo_->IsAttachable()) {
    foodGo_->StartAttach();
  }
}

void FoodDrag::OnTouchRelease() {
  // Join needs partner_, so it runs before the reset. On success it has released the touch itself,
  // and the check below avoids a second drop event.
  if (foodGo_->IsAttaching()) Join();
  ignoreAttaching_ = false;
  attachFrames_ = 0;
  partner_ = nullptr;
  if (touch) ReleaseTouch();
}

// Where the two touch. Who still moves didn't mean it.
void FoodDrag::Join() {
  constexpr float kStill = 0.25f;  // in the last frame
  Vector2 mine, others;
  // The overlap test also fills in the two points used below. After a cancel the finger is still
  // held, and OnTouchRelease lets it go.
  if (!partner_ || ignoreAttaching_ || prevMouseMovement_ >= kStill || partner_->IsFloating() ||
      !B2D::TestOverLap(foodGo_->Body().Handle(), partner_->Body().Handle(), &mine, &others))
    return foodGo_->CancelAttach(true);
  Ref<FoodInstance> attached = foodGo_->InstanceAt(mine), receiver = partner_->InstanceAt(others);
  Vector2 middle = (mine + others) / 2;
  foodGo_->ConfirmAttach();
  // The finger's joint has to go before this food becomes part of the other one.
  ReleaseTouch();
  FireEffect(&ParticleHub::CombineEffect, middle, 8);
  FoodController::Instance()->AttachFoodToFood(*receiver, *attached, middle, foodGo_->Body().b2dAngle);
}

// Who holds food at an open mouth for long needn't let it go.
void FoodDrag::FeedPatiently() {
  constexpr float kPatience = 3;  // seconds
  Ref<CharacterController> guest = CharacterController::Instance();
  if (!guest || !guest->AnticipateEating(*foodGo_)) {
    // Any frame without anticipation starts the wait again, so the three seconds must be unbroken.
    firstAnticipateTime_ = 0;
    return;
  }
  firstAnticipateTime_ += Time::DeltaTime();
  if (firstAnticipateTime_ > kPatience) guest->Eat(*foodGo_);
}

}  // namespace Simmerly
