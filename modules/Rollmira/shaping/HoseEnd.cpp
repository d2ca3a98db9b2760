/*
 * Moves the hose of the shape machine and the creature at its end, which is pulled to get food. A
 * finger goes through StartPull, Pull and EndPull; a held button goes the same way through
 * ObeyButton, with no touch. Pulling presses the owner, found through `master`, and asks it for
 * food as soon as it can make some. A request that is still open after the release waits in
 * forceSpawnTime_ for ForceSpawn. The rest of Tick turns this state into squeezing, the scoop and
 * the turn of the body.
 */
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/shaping/ShapeMachine.h"
#include "modules/Rollmira/shaping/ShapeMachineHose.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "toolkit/bodies/LivingBody.h"
#include "toolkit/motion/SoftClamp.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::AudioManager;
using Toolkit::STTouch;

namespace Rollmira {

// --- The hose

void Hose::Fields(FieldVisitor& f) {
  f("chainPhysicsPivot", chainPhysicsPivot), f("fakePhysicsPivot", fakePhysicsPivot);
  f("fakePhysicsPath", fakePhysicsPath), f("attachmentPivot", attachmentPivot);
}

void Hose::Setup() {
  const ShapeMachineHose& owner = static_cast<ShapeMachineHose&>(*master);
  // Nothing is put on the chain then; AnimateBulge checks for that before it sends a bulge.
  if (!owner.interactWithShapeMachine) return;
  constexpr float kSegment = 0.07f;
  chain_.AddAlong(*fakePhysicsPath, *fakePhysicsPivot, kSegment);
  chain_.AddBodies(*chainPhysicsPivot, owner.hoseEnd.chainPivot);
  bulge_.Use(*fakePhysicsPivot);
  bulge_.Use(*chainPhysicsPivot);
  Vector3 begin = fakePhysicsPath->GetPoint(0);
  // Both are taken once, at rest: the way from the path's begin to the pivot, and that begin as
  // the panel sees it. LateTick puts them together again.
  offset_ = fakePhysicsPivot->Position() - begin;
  localToControlPanelPos_ = attachmentPivot->InverseTransformPoint(begin);
}

void Hose::Tick() {
  chain_.Update();
  bulge_.Tick(chain_, Time::DeltaTime());
}

// It stays where it is fixed to the panel, however that leans.
void Hose::LateTick() {
  if (attachmentPivot)
    fakePhysicsPivot->SetPosition(attachmentPivot->TransformPoint(localToControlPanelPos_) + offset_);
}

void Hose::AnimateBulge() {
  if (!chain_.Units().empty()) bulge_.Animate(MachineCurve("hoseSuctionBulgeCurve").x);
}

// --- The creature at its end

void HoseEnd::Fields(FieldVisitor& f) {
  f("rigidbody", rigidbody), f("targetJoint", targetJoint), f("figure", figure);
  f("chainPivot", chainPivot), f("holePivot", holePivot), f("foodPivot", foodPivot);
}

ShapeMachineHose& HoseEnd::TheHose() const { return static_cast<ShapeMachineHose&>(*master); }

void HoseEnd::Setup() {
  originalPosition_ = rigidbody ? rigidbody->Owner().Position() : Vector3();
  figureScale_ = figure->Owner().LocalScale();
  // Off until a pull begins, or it would hold the body to a target that nobody set.
  if (targetJoint) targetJoint->SetEnabled(false);
  bodyTurn_ = MachineCurve("ricePooperBodyAppearRotationCurve").x(0);
}

// A button pulls it a little below its hole.
HoseEnd::Vector3 HoseEnd::TouchToPosition(const STTouch* touch) const {
  if (!touch) return holePivot->Position() - Vector3(0, 0.8f, 0);
  Vector3 place = touch->ScreenPositionAtPosition(rigidbody->Owner().Position());
  float aside = place.x - originalPosition_.x;
  // The distance aside is clamped without its sign, which is put back after. Up and down the
  // finger is followed as it is, and EndPull measures its good pull by that.
  place.x = originalPosition_.x + Sign(aside) * Toolkit::SoftClampPositional(std::abs(aside), 0.7f, 0.2f);
  return place;
}

void HoseEnd::StartPull(STTouch* touch) {
  touch_ = touch;
  // A new pull drops a scoop that still waits from the last one.
  forceSpawnTime_ = -1;
  if (targetJoint) {
    targetJoint->SetEnabled(true);
    targetJoint->SetTarget(TouchToPosition(touch).XY());
  }
  if (touch) AudioManager::PlayEffect(TheGame().restaurantAudioHub->shaperTool.RiceHoseOnTouch_effect, touch);
  figure->Jiggle(0.4f);
  Animate(0.4f, "hosePressCurve", true);
}

void HoseEnd::Pull() {
  float seconds = Time::DeltaTime();
  if (targetJoint) {
    targetJoint->SetEnabled(true);
    targetJoint->SetTarget(TouchToPosition(touch_.Get()).XY() + force_ * seconds);
  }
  // At 60 frames a second it loses about 8 percent each frame. The clamp keeps a frame longer than
  // 0.2 seconds from turning the force around.
  force_ = force_ - force_ * Clamp01(seconds * 5);
  PressShape();
  if (TheHose().interactWithShapeMachine && TheHose().CanCreateFood()) TheHose().SpawnFoodThroughHole();
}

// A tap, or a good pull, gives one scoop at least.
void HoseEnd::EndPull(const STTouch* touch) {
  constexpr float kGoodPull = 0.5f;
  touch_ = nullptr;
  if (targetJoint) targetJoint->SetEnabled(false);
  if (rigidbody && force_.Length() > 0) rigidbody->AddForce(force_);
  // A button comes with no touch, so its release makes no sound and leaves no scoop waiting.
  if (touch) {
    bool isPulled = rigidbody && rigidbody->Owner().Position().y < originalPosition_.y - kGoodPull;
    // 0 marks the request as open; ForceSpawn sets it back to -1.
    if (touch->Tapped() || isPulled) forceSpawnTime_ = 0;
    AudioManager::PlayEffect(TheGame().restaurantAudioHub->shaperTool.RiceHoseTouchRelease_effect, touch);
  }
  UnpressShape();
  Animate(0, "hoseReleaseCurve", false);
}

void HoseEnd::PressShape() {
  TheHose().Press();
  // This runs each frame of a pull, so the curve is compared by its address and started just once.
  // After its end it stays set, as it was started to last; the release curve clears itself.
  if (pressCurve_ != &MachineCurve("hosePressCurve").x) Animate(0.2f, "hosePressCurve", true);
  TheHose().hose.AnimateBulge();
  // Holds for one ShowPress, which clears it, so it must be set again each frame.
  isCharging_ = true;
}

void HoseEnd::UnpressShape() {
  if (TheHose().interactWithShapeMachine && TheHose().CanCreateFood()) TheHose().SpawnFoodThroughHole();
}

void HoseEnd::Animate(float target, const char* curve, bool clampForever) {
  pressCurve_ = &MachineCurve(curve).x;
  pressTime_ = 0;
  // Starts from the present value, so a release in the middle of a press doesn't jump.
  pressStart_ = press_;
  pressEnd_ = target;
  pressesForever_ = clampForever;
}

// As if a finger drew it, as long as a button is held.
void HoseEnd::ObeyButton() {
  // A finger goes before the button, and wipes what the button had begun.
  if (touch_) {
    isPressingButton_ = wasPressingButton_ = false;
    return;
  }
  if (isPressingButton_ && !wasPressingButton_) {
    StartPull(nullptr);
    bodyAppearTime_ = 0;
    bodyDisappearTime_ = -1;
  } else if (isPressingButton_) {
    Pull();
  } else if (wasPressingButton_) {
    EndPull(nullptr);
    bodyDisappearTime_ = 0;
    bodyAppearTime_ = -1;
  }
  // The press is used up here and must be set again before each Tick. Set for three ticks, it
  // gives StartPull, Pull, Pull, and EndPull on the fourth.
  wasPressingButton_ = std::exchange(isPressingButton_, false);
}

void HoseEnd::ForceSpawn() {
  if (forceSpawnTime_ < 0) return;
  PressShape();
  // During a transition the request is given up, after telling the hose to keep waiting. Otherwise
  // it presses on, tick after tick, until food can be made.
  if (TheGame().stationManager->IsTransitioning()) {
    TheHose().KeepWaiting();
    forceSpawnTime_ = -1;
  } else if (TheHose().CanCreateFood()) {
    UnpressShape();
    forceSpawnTime_ = -1;
  }
}

// Squeezed while it charges, and once more when the rice comes out.
void HoseEnd::ShowPress() {
  if (pressTime_ >= 0) {
    pressTime_ += Time::DeltaTime();
    press_ = pressStart_ + (pressEnd_ - pressStart_) * (*pressCurve_)(pressTime_);
    if (pressTime_ >= pressCurve_->Duration()) {
      pressTime_ = -1;
      if (!pressesForever_) pressCurve_ = nullptr;
    }
  }
  // Moves a sixth of the rest at 60 frames a second, so charging swells and fades instead of
  // switching.
  charging_ = Lerp(charging_, isCharging_ ? 1 : 0, 10 * Time::DeltaTime());
  isCharging_ = false;
  float squeezed = MachineCurve("hosePressNormalizedValues").x(press_);
  squeezed += charging_ * MachineCurve("hoseChargingCurve").x(static_cast<float>(Time::Now()));
  if (spawnTime_ >= 0) {
    const Curve& spawn = MachineCurve("hoseSpawnFoodCurve").x;
    spawnTime_ += Time::DeltaTime();
    squeezed += spawn(spawnTime_);
    if (spawnTime_ > spawn.Duration()) spawnTime_ = -1;
  }
  // Squeezed by 0.5 it is half as high and 1.3 times as wide.
  figure->Owner().SetLocalScale(
      Scale(figureScale_, {1 + squeezed * 0.6f, 1 - squeezed, 1 + squeezed * 0.6f}));
}

void HoseEnd::ShowScoop() {
  if (!foodPivot) return;
  // The three curves are the height of the scoop, its width and its stretch upwards.
  Vector3 out = MachineCurve("hoseSpawnRiceTransitionCurve").Evaluate(TheHose().RiceShare());
  foodPivot->SetLocalPosition({0, out.x, 0});
  foodPivot->SetLocalScale({out.y, out.z, out.y});
}

void HoseEnd::TurnBody() {
  const Curve &appear = MachineCurve("ricePooperBodyAppearRotationCurve").x,
              &disappear = MachineCurve("ricePooperBodyDisappearRotationCurve").x;
  float angle = bodyTurn_;
  if (bodyAppearTime_ >= 0) {
    bodyAppearTime_ += Game::deltaTime;
    angle = bodyTurn_ = appear(bodyAppearTime_);
  } else if (bodyDisappearTime_ >= 0) {
    bodyDisappearTime_ += Game::deltaTime;
    // bodyTurn_ keeps the last angle of the appearing. If that stopped at 60 degrees, a curve
    // value of 0.5 gives 30, so the body turns back from where it was.
    angle = disappear(bodyDisappearTime_) * bodyTurn_;
    if (bodyDisappearTime_ > disappear.Duration()) {
      bodyDisappearTime_ = -1;
      bodyTurn_ = 0;
    }
  }
  if (TheHose().bodyPivot) TheHose().bodyPivot->SetLocalRotation(Quaternion::AngleAxis(angle, {0, 1, 0}));
}

void HoseEnd::Tick() {
  // The button and the waiting scoop come before ShowPress, as both may set isCharging_ for this
  // frame.
  ObeyButton();
  ForceSpawn();
  ShowPress();
  ShowScoop();
  TurnBody();
}

}  // namespace Rollmira
