/*
 * Turns fingers into the pull of one drag joint, and holds a blob to a wall with a friction joint.
 * The dragger's callbacks keep the list of fingers; FixedTick takes their common place from it and
 * keeps the joint on, and LimitDraggerPosition blends a finger's own place toward that common one.
 * The sticker gets its contact through Hit, then weakens with distance in Tick until it breaks off
 * or LetGo is called.
 */
#include "modules/Creakhall/kitchen/blobs/KitchenMonsterDrag.h"

#include "modules/Creakhall/kitchen/Kitchen.h"

using namespace engine;
using Toolkit::STTouch;

namespace Creakhall {

bool KitchenMonsterDrag::IsInterestedInTouch(const STTouch& touch) const {
  const Vector3 point = TouchToPosition(touch);
  return monster->GetToy().Collider().GetBounds().SqrDistance(point) < pickUpDistance * pickUpDistance;
}

Vector3 KitchenMonsterDrag::TouchToPosition(const STTouch& touch) const {
  return touch.ScreenPositionAtDepthOnPlane(trans->Position().z);
}

// The first finger in the list decides; later ones don't start the tap time anew.
bool KitchenMonsterDrag::IsDragging() const { return HasTouch() && !touches_.front()->IsInTapTime(); }

// Halves the way to each further finger, so two give the middle and the last of three weighs as
// much as the others together: 0 and 4 give 2, and a third at 6 gives 4.
Vector3 KitchenMonsterDrag::TouchCombinedPos() const {
  Vector3 place;
  for (size_t i = 0; i < touches_.size(); ++i)
    place = i == 0 ? TouchToPosition(*touches_[0]) : Lerp(place, TouchToPosition(*touches_[i]), 0.5f);
  return place;
}

// One finger that goes doesn't end what the others do.
void KitchenMonsterDrag::FixedTick() {
  if (!HasTouch()) return;
  targetDragPos_ = TouchCombinedPos();
  monster->DragJoint().SetEnabled(true);
}

void KitchenMonsterDrag::Tick() {
  multiTouchWeight_ = MoveTowards(multiTouchWeight_, touches_.size() > 1 ? 1 : 0, Time::DeltaTime() * 10);
}

Vector3 KitchenMonsterDrag::LimitDraggerPosition(const Vector3& dragPosition) const {
  return Lerp(dragPosition, targetDragPos_, multiTouchWeight_);
}

// A finger that it was flung away from has no hold on it, even when another one takes it again.
void KitchenMonsterDrag::OnDragUpdate(const ObjectDragger& dragger) {
  // The touch is missing from the list when OnDragEnd cleared it during a fling. The last target
  // set by a finger with a hold is then put back over what this one wants.
  if (std::ranges::find(touches_, dragger.GetTouch()) == touches_.end())
    monster->DragJoint().SetTarget(heldAt_);
  else
    heldAt_ = monster->DragJoint().Target();
}

void KitchenMonsterDrag::OnDragEnd(ObjectDragger& dragger) {
  const Ref<STTouch> touch = dragger.GetTouch();
  // Measured from the end of one drag to the end of the next, so lastTapTime_ may be renewed only
  // after this. A third quick tap counts on and calls DoubleTap again.
  const bool isQuick = touches_.size() <= 1 && Time::Now() - lastTapTime_ < 1.5 * STTouch::timeForTap;
  tapCount_ = isQuick ? tapCount_ + 1 : 1;
  lastTapTime_ = Time::Now();
  if (tapCount_ > 1) monster->DoubleTap();
  if (touches_.size() > 1) {
    // Points from the lifted finger toward the common place, which still includes that finger.
    // With fingers at 0 and 4, lifting the one at 0 gives 2 toward the other. Up to 0.1 it is
    // merely dropped, and the rest hold on.
    const Vector2 way = (TouchCombinedPos() - TouchToPosition(*touch)).XY();
    if (way.Length() <= 0.1f) {
      std::erase(touches_, touch);
      return;
    }
    // The fingers still down lose their hold too, or their joint would catch the blob in its
    // flight.
    touches_.clear();
    monster->Body().AddForce(way * releaseForce, ForceMode2D::kImpulse);
  }
  std::erase(touches_, touch);
  // If another finger has a hold by now, the next FixedTick turns it on again.
  monster->DragJoint().SetEnabled(false);
}

// --- Walls

void KitchenMonsterSticker::Fields(FieldVisitor& f) {
  f("stickyMask", stickyMask), f("initialStickForceToVelocity", initialStickForceToVelocity);
  f("stickyForceToDistance", stickyForceToDistance), f("minStickyForce", minStickyForce);
  f("breakDistance", breakDistance), f("releaseForce", releaseForce);
}

void KitchenMonsterSticker::Setup() {
  joint_ = trans->Get<FrictionJoint2D>();
  joint_->SetEnableCollision(true);
  // Hit sets the anchor to the point of contact itself, so the joint mustn't work one out.
  joint_->SetAutoConfigureConnectedAnchor(false);
  joint_->SetMaxForce(1000);
  joint_->SetMaxTorque(1000);
}

void KitchenMonsterSticker::Hit(const Contact2D& collision) {
  // The mask has a bit for each layer: a wall on layer 3 needs the bit worth 8. Without a contact
  // point there is nothing to hold on to.
  if (!(stickyMask >> collision.other->Owner().Layer() & 1) || collision.count == 0) return;
  isSticking_ = true;
  point_ = collision.points[0].point;
  stickDir_ = (trans->Position().XY() - point_).Normalized();
  monster->Body().SetVelocity({});
  // Uses the speed recorded in the contact, as the body's own has just been set to zero.
  startStickyness_ = initialStickForceToVelocity(collision.relativeVelocity.Length());
  joint_->SetConnectedAnchor(point_);
  joint_->SetMaxForce(startStickyness_);
  joint_->SetEnabled(true);
  monster->monsterRenderer.SetCollisionDirection(stickDir_);
}

// Releases without a push and leaves the floor direction as it was; Tick adds both when the blob
// is torn off.
void KitchenMonsterSticker::LetGo() {
  joint_->SetEnabled(false);
  isSticking_ = false;
}

void KitchenMonsterSticker::Tick() {
  if (!isSticking_) return;
  const float distance = Distance(trans->Position().XY(), point_);
  if (distance < breakDistance) {
    // At the point itself the default curve gives 1 and the full friction of the hit. Toward a
    // distance of 1 it sinks to minStickyForce.
    joint_->SetMaxForce(Lerp(minStickyForce, startStickyness_, Clamp01(stickyForceToDistance(distance))));
    return;
  }
  LetGo();
  monster->monsterRenderer.SetCollisionDirection({0, 1, 0});
  monster->Body().AddForce(stickDir_ * releaseForce, ForceMode2D::kImpulse);
}

}  // namespace Creakhall
