/*
 * Picks one target for a blob's eyes in each LateTick by asking a row of sources in order and
 * taking the first that answers. Pulls and grabs are told to it by events; taps, drags and resting
 * fingers are read from the touch controllers, and its own motion from the physics body. Most
 * sources wait a while before they answer, using time stamps with random delays mixed in. Looks
 * within a group are shared: a blob that starts to look at another asks that one to look back.
 */
#include "modules/Creakhall/kitchen/blobs/KitchenMonsterLookAt.h"

#include "engine/core/Random.h"
#include "modules/Creakhall/kitchen/Kitchen.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

static bool IsSince(double stamp, float seconds) { return Time::Now() - stamp > seconds; }

void KitchenMonsterLookAt::Init() {
  KitchenMonsterSubComponent::Init();
  // Drawn once for each blob, so that a crowd doesn't turn its eyes in the same instant.
  randomDelaySmall_ = Random::Range(0.0f, 0.6f);
  randomDelayLarge_ = Random::Range(0.2f, 0.8f);
}

void KitchenMonsterLookAt::RegisterEye(const Place& white, const Place& pupil) {
  eyes_.emplace_back(white, pupil, eyesLookAtOffset, LOOK_AT_SPEED, false);
}

void KitchenMonsterLookAt::LateTick() {
  if (atBigMonster_) return;
  Vector3 target;
  // The chain stops at the first that answers, so the timers of those after it aren't advanced in
  // that frame. Some write to target even when they answer no; a later yes overwrites it, and
  // otherwise hasTarget is false. While dragged, its own motion comes before other things being
  // dragged.
  const bool hasTarget = LookAtPull(target) || LookAtGrab(target) || LookAtTap(target) ||
                         (monster->dragger.IsDragging() && LookAhead(target)) || LookAtDrag(target) ||
                         LookAhead(target) || LookAtFinger(target) || LookAtGroup(target);
  for (KitchenMonsterEye& eye : eyes_) eye.Update(target, hasTarget);
}

// --- In the order of their interest

void KitchenMonsterLookAt::OnPullUpdate(const PulledInfo& info) {
  // The toy may still be missing when the pull starts, so this tries again at each update. The
  // first one found stays until OnPullEnd.
  if (!pullToyTransform_ && info.pulledToy) pullToyTransform_ = &info.pulledToy->Owner();
}

bool KitchenMonsterLookAt::LookAtPull(Vector3& target) const {
  if (pullToyTransform_) target = pullToyTransform_->Position();
  return static_cast<bool>(pullToyTransform_);
}

void KitchenMonsterLookAt::OnGrabStart(KitchenToy& toy) {
  grabbingToyTransform_ = &toy.Owner();
  grabbingToyTimestamp_ = Time::Now();
}

void KitchenMonsterLookAt::OnGrabEnd(KitchenToy& toy) {
  // A newer grab may have taken the place of this toy's; the end of the older one mustn't clear
  // it.
  if (grabbingToyTransform_ == &toy.Owner()) grabbingToyTransform_ = nullptr;
}

bool KitchenMonsterLookAt::LookAtGrab(Vector3& target) const {
  if (!grabbingToyTransform_ || !IsSince(grabbingToyTimestamp_, GRAB_DELAY)) return false;
  target = grabbingToyTransform_->Position();
  return true;
}

// The farther away, the later.
bool KitchenMonsterLookAt::LookAtTap(Vector3& target) {
  const KitchenNodeMonsterManagerTouchController& fingers = monster->Manager().touchController;
  for (size_t i = 0; i < fingers.touches.size(); ++i) {
    const STTouch& touch = *fingers.touches[i];
    // Counts a tap at the moment of its release, and not one that something else has used. With
    // several at once, the last in the list wins.
    if (touch.State != STTouchState::Release || !touch.Tapped() || touch.Used) continue;
    potensialTap_ = true;
    potensialTapLocation_ = fingers.touchPositions[i];
    potensialTapTimestamp_ = Time::Now();
  }
  if (potensialTap_) {
    const float distance = Distance(potensialTapLocation_.XY(), trans->Position().XY());
    // Four units away it takes 0.2 + 0.01 seconds and up to 0.6 more. A new tap during the wait
    // replaces the place and starts the wait over.
    if (IsSince(potensialTapTimestamp_, 0.05f * distance + TAP_DELEAY + randomDelaySmall_)) {
      tap_ = true;
      potensialTap_ = false;
      tapLocation_ = potensialTapLocation_;
      tapTimestamp_ = Time::Now();
    }
  }
  tap_ = tap_ && !IsSince(tapTimestamp_, randomDelayLarge_ + TAP_TIME);
  target = tapLocation_;
  return tap_ && !IsSince(tapTimestamp_, TAP_TIME);
}

bool KitchenMonsterLookAt::LookAhead(Vector3& target) {
  const Rigidbody2D& body = monster->Body();
  const float speed = body.Velocity().Length();
  const bool isMoving = speed > VELOCITY_THRESHOLD || body.AngularVelocity() > VELOCITY_ANGULAR_THRESHOLD;
  // Stamped when motion begins, not while it lasts. A short halt makes the delay start again, so a
  // mere twitch doesn't draw the eyes.
  if (isMoving && !velocityActive_) velocityStartTimeStamp_ = Time::Now();
  velocityActive_ = isMoving;
  // At least one unit ahead: at speed 0.5 it looks 1 unit on, at speed 3 it looks 3, so a slow
  // blob doesn't squint at its own middle.
  target = trans->Position() + Vector3(body.Velocity().Normalized() * std::max(speed, 1.0f), 0);
  return isMoving && IsSince(velocityStartTimeStamp_, VELOCITY_LOOKAT_DELAY);
}

bool KitchenMonsterLookAt::LookAtDrag(Vector3& target) {
  const Toolkit::ObjectDragger* recent = Kitchen::Instance()->touchController->GetMostRecentObjectDragger();
  const SceneObject* dragged = recent && recent->IsUsed() ? recent->GetDragableTransform() : nullptr;
  if (dragged && dragged != trans) {
    const Place object(const_cast<SceneObject*>(dragged));
    // A thing already looked at or waited for doesn't restart the wait. Another one in reach takes
    // over the waiting place, while the eyes stay on the current one.
    if (object != currentDragTransform_ && object != potensialDragTransform_ &&
        Distance(object->Position(), trans->Position()) < DRAG_INTEREST_RADIUS) {
      potensialDragTransform_ = object;
      dragPickupTimestamp_ = Time::Now();
    }
    // Renewed as long as something other than itself is dragged, so after the release it holds the
    // last such moment.
    dragReleaseTimestamp_ = Time::Now();
  }
  if (potensialDragTransform_) {
    const float distance = Distance(potensialDragTransform_->Position().XY(), trans->Position().XY());
    // Three units away it takes 0.5 + 0.4 seconds and up to 0.6 more.
    if (IsSince(dragPickupTimestamp_, distance / 6 + DRAG_INTEREST_DELAY + randomDelaySmall_))
      currentDragTransform_ = std::exchange(potensialDragTransform_, nullptr);
  }
  if (IsSince(dragReleaseTimestamp_, randomDelayLarge_ + DRAG_INTEREST_TIME)) currentDragTransform_ = nullptr;
  if (currentDragTransform_) target = currentDragTransform_->Position();
  return static_cast<bool>(currentDragTransform_);
}

// One that rests beside it.
bool KitchenMonsterLookAt::LookAtFinger(Vector3& target) {
  const KitchenNodeMonsterManagerTouchController& fingers = monster->Manager().touchController;
  bool isThere = false;
  for (size_t i = 0; i < fingers.touches.size(); ++i) {
    const STTouch& touch = *fingers.touches[i];
    if (touch.State != STTouchState::Hold || touch.Tapped()) continue;
    const Vector3 place = fingers.touchPositions[i];
    // One finger at a time, and it has to come within half a unit first. After that it is followed
    // however far it goes, until it is no longer held.
    if (!fingerTrackingTouch_ && Distance(place.XY(), trans->Position().XY()) < 0.5f) {
      fingerTrackingTouch_ = &touch;
      fingerPutDownTimestamp_ = Time::Now();
    }
    if (fingerTrackingTouch_ != &touch) continue;
    fingerLastLookAtLocation_ = place;
    isThere = true;
  }
  // None of this frame's held touches was the tracked one, so it has been lifted. The stamp lets
  // the eyes rest on its last place a little longer.
  if (fingerTrackingTouch_ && !isThere) {
    fingerTrackingTouch_ = nullptr;
    fingerReleaseTimestamp_ = Time::Now();
  }
  target = fingerLastLookAtLocation_;
  return (fingerTrackingTouch_ &&
          IsSince(fingerPutDownTimestamp_, randomDelaySmall_ + FINGER_INTEREST_DELAY)) ||
         !IsSince(fingerReleaseTimestamp_, randomDelaySmall_ + FINGER_INTEREST_TIME);
}

// Needs a group with members, which LookAtGroup checks first. Null means that it drew itself, and
// the caller draws again the next time.
Ref<KitchenNodeMonster> KitchenMonsterLookAt::GetRandomFromGroup() const {
  const auto& members = monster->group->monsterNodes;
  const auto& one = members[static_cast<size_t>(Random::Range(0, static_cast<int>(members.size()) - 1))];
  return one == monster ? nullptr : one;
}

// Goes round from waiting to looking and back to neither. The first wait lasts 4 to 6 seconds;
// being asked by another sets a shorter one.
bool KitchenMonsterLookAt::LookAtGroup(Vector3& target) {
  if (!monster->group || monster->group->monsterNodes.size() < 2) {
    groupIsWaiting_ = groupIsLooking_ = false;
    groupLookAtNode_ = nullptr;
    return false;
  }
  if (!groupIsWaiting_ && !groupIsLooking_) {
    groupIsWaiting_ = true;
    groupWaitTime_ = GROUP_WAIT_MIN_TIME + Random::Range(0.0f, GROUP_WAIT_TIME_RANGE);
    groupWaitTimeStamp_ = Time::Now();
  }
  if (!groupIsLooking_ && IsSince(groupWaitTimeStamp_, groupWaitTime_)) {
    if (!groupLookAtNode_) {
      // Having picked one, it still returns false now; the look begins with the next call, as the
      // wait is already over.
      groupLookAtNode_ = GetRandomFromGroup();
    } else {
      groupIsLooking_ = true;
      groupIsWaiting_ = false;
      groupLookAtTimeStamp_ = Time::Now();
      // The other will ask back when its own look begins. That is ignored while this one is still
      // looking, so the two don't keep setting each other off.
      groupLookAtNode_->lookAt.LookAtEachOtherInGroup(*monster);
    }
  }
  if (!groupIsLooking_) return false;
  if (!groupLookAtNode_ || IsSince(groupLookAtTimeStamp_, randomDelayLarge_ + GROUP_LOOKAT_TIME)) {
    groupIsLooking_ = false;
    groupLookAtNode_ = nullptr;
    return false;
  }
  target = groupLookAtNode_->Owner().Position();
  return true;
}

void KitchenMonsterLookAt::LookAtEachOtherInGroup(KitchenNodeMonster& node) {
  if (groupIsLooking_) return;
  // Replaces whomever it had picked for itself, and cuts its wait to between 0.4 and 1 second.
  groupLookAtNode_ = &node;
  groupIsWaiting_ = true;
  groupWaitTime_ = randomDelaySmall_ + GROUP_LOOKEDAT_DELAY;
  groupWaitTimeStamp_ = Time::Now();
}

}  // namespace Creakhall
