/*
 * Lets a finger push hanging bodies about with a moving sphere. OnTouch takes a fresh press on the
 * touch area and follows it until it ends or turns into a walk. Meanwhile Aim turns the finger
 * into a world point, and FixedTick moves the pusher's body there. Between touches the sphere is
 * disabled and has no radius. Contacts come back through each HangingPhysObj to the group, which
 * plays the impact sound.
 */
#include "modules/Creakhall/corridors/HangingPhysObjects.h"

#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Creakhall/corridors/KitchenCorridor.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/player/Character.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

static constexpr float kWidest = 0.13f, kGrowth = 0.5f;  // of what pushes, in its own space

void HangingPhysObj::CollisionEnter(const Contact3D& collision) const {
  if (physGroup_) physGroup_->CollisionEnter(collision);
}

void HangingPhysObjectsGroup::Fields(FieldVisitor& f) {
  f("physObjects", physObjects), f("touchAreaCollider", touchAreaCollider), f("touchMover", touchMover);
  f("touchMoveCollider", touchMoveCollider), f("impactSound", impactSound);
}

void HangingPhysObjectsGroup::Init() {
  touchMoveRigidbody_ = touchMover->Get<Rigidbody3D>();
  OnTouchEnd();
}

void HangingPhysObjectsGroup::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &HangingPhysObjectsGroup::OnTouch},
                                                     STTouchPriority::CORRIDOR_OBJECT);
  for (const Ref<HangingPhysObj>& one : physObjects) one->SetGroup(*this);
}

// --- The finger

void HangingPhysObjectsGroup::OnTouch(const Toolkit::TouchList& touches) {
  // While one finger is followed, new presses are not looked at.
  if (touch_) return touch_->Ended() ? OnTouchEnd() : OnTouchUpdate(*touch_);
  for (STTouch* touch : touches)
    if (!touch->Used && touch->State == STTouchState::Press && IsTouched(*touchAreaCollider, *touch))
      OnTouchStart(*touch);
}

bool HangingPhysObjectsGroup::Aim(const STTouch& touch) {
  RaycastHit3D hit;
  // On a miss the last point stays, so the pusher waits where the finger left the area.
  if (!touchAreaCollider->Raycast(touch.ToRay(), 100, hit)) return false;
  touchWorldPos_ = hit.point;
  return true;
}

void HangingPhysObjectsGroup::OnTouchStart(STTouch& touch) {
  touch.Used = true;
  touch_ = &touch;
  if (Aim(touch)) AudioManager::PlayEffect(Sound(&KitchenCorridorAudioHub::cuttleryEffect));
  // Placed while its collider is still off, so it doesn't sweep through the objects on its way
  // from the last touch.
  touchMover->SetPosition(touchWorldPos_);
  touchTime_ = 0;
}

// Who moves on quickly wants to walk.
void HangingPhysObjectsGroup::OnTouchUpdate(STTouch& touch) {
  touchTime_ += Time::DeltaTime();
  // The distance allowed grows with time: after 0.1 s it is 0.4 * 0.25 = 0.1, and from 0.25 s on
  // it stays 0.25.
  if (Utils::ScreenShare(touch.Position - touch.StartPosition).Length() > Clamp01(4 * touchTime_) * 0.25f) {
    WalkWith(touch);
    return OnTouchEnd();
  }
  const float radius = touchMoveCollider->Radius();
  // At 0.5 a second the radius reaches 0.13 after about 0.26 s, so the sphere swells among the
  // objects instead of appearing there at full size.
  if (radius < kWidest) touchMoveCollider->SetRadius(std::min(radius + kGrowth * Time::DeltaTime(), kWidest));
  touchMoveCollider->SetEnabled(true);
  Aim(touch);
}

void HangingPhysObjectsGroup::OnTouchEnd() {
  touch_ = nullptr;
  touchMoveCollider->SetEnabled(false);
  touchMoveCollider->SetRadius(0);
}

// --- The pans

void HangingPhysObjectsGroup::FixedTick() {
  if (touchMoveCollider->Enabled()) touchMoveRigidbody_->MovePosition(touchWorldPos_);
  for (const Ref<HangingPhysObj>& one : physObjects)
    one->hangObjRigidbody->AddForce({0, -Time::FixedDeltaTime(), 0});
}

void HangingPhysObjectsGroup::CollisionEnter(const Contact3D& collision) const {
  // Without another body the sound comes from the group's own place.
  const Vector3 place = collision.otherBody ? collision.otherBody->Position() : Owner().Position();
  // Grows with the speed of the impact: 4 gives 0.2, and from 10 on it stays at 0.5.
  AudioManager::PlayEffect(impactSound, place,
                           std::min(collision.relativeVelocity.Length() * 0.1f, 1.0f) * 0.5f);
}

}  // namespace Creakhall
