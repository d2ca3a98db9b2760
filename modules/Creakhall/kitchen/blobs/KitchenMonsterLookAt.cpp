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
  randomDelaySmall = Random::Range(0.0f, 0.6f);
  randomDelayLarge = Random::Range(0.2f, 0.8f);
}

void KitchenMonsterLookAt::RegisterEye(const Place& white, const Place& pupil) {
  _eyes.emplace_back(white, pupil, eyesLookAtOffset, LOOK_AT_SPEED, false);
}

void KitchenMonsterLookAt::LateTick() {
  if (_atBigMonster) return;
  Vector3 target;
  const bool hasTarget = LookAtPull(target) || LookAtGrab(target) || LookAtTap(target) ||
                         (monster->dragger.IsDragging() && LookAhead(target)) || LookAtDrag(target) ||
                         LookAhead(target) || LookAtFinger(target) || LookAtGroup(target);
  for (KitchenMonsterEye& eye : _eyes) eye.Update(target, hasTarget);
}

// --- In the order of their interest

void KitchenMonsterLookAt::OnPullUpdate(const PulledInfo& info) {
  if (!_pullToyTransform && info.pulledToy) _pullToyTransform = &info.pulledToy->Owner();
}

bool KitchenMonsterLookAt::LookAtPull(Vector3& target) const {
  if (_pullToyTransform) target = _pullToyTransform->Position();
  return static_cast<bool>(_pullToyTransform);
}

void KitchenMonsterLookAt::OnGrabStart(KitchenToy& toy) {
  _grabbingToyTransform = &toy.Owner();
  _grabbingToyTimestamp = Time::Now();
}

void KitchenMonsterLookAt::OnGrabEnd(KitchenToy& toy) {
  if (_grabbingToyTransform == &toy.Owner()) _grabbingToyTransform = nullptr;
}

bool KitchenMonsterLookAt::LookAtGrab(Vector3& target) const {
  if (!_grabbingToyTransform || !IsSince(_grabbingToyTimestamp, GRAB_DELAY)) return false;
  target = _grabbingToyTransform->Position();
  return true;
}

// The farther away, the later.
bool KitchenMonsterLookAt::LookAtTap(Vector3& target) {
  const KitchenNodeMonsterManagerTouchController& fingers = monster->Manager().touchController;
  for (size_t i = 0; i < fingers.touches.size(); ++i) {
    const STTouch& touch = *fingers.touches[i];
    if (touch.State != STTouchState::Release || !touch.Tapped() || touch.Used) continue;
    _potensialTap = true;
    _potensialTapLocation = fingers.touchPositions[i];
    _potensialTapTimestamp = Time::Now();
  }
  if (_potensialTap) {
    const float distance = Distance(_potensialTapLocation.XY(), trans->Position().XY());
    if (IsSince(_potensialTapTimestamp, 0.05f * distance + TAP_DELEAY + randomDelaySmall)) {
      _tap = true;
      _potensialTap = false;
      _tapLocation = _potensialTapLocation;
      _tapTimestamp = Time::Now();
    }
  }
  _tap = _tap && !IsSince(_tapTimestamp, randomDelayLarge + TAP_TIME);
  target = _tapLocation;
  return _tap && !IsSince(_tapTimestamp, TAP_TIME);
}

bool KitchenMonsterLookAt::LookAhead(Vector3& target) {
  const Rigidbody2D& body = monster->Body();
  const float speed = body.Velocity().Length();
  const bool isMoving = speed > VELOCITY_THRESHOLD || body.AngularVelocity() > VELOCITY_ANGULAR_THRESHOLD;
  if (isMoving && !_velocityActive) _velocityStartTimeStamp = Time::Now();
  _velocityActive = isMoving;
  target = trans->Position() + Vector3(body.Velocity().Normalized() * std::max(speed, 1.0f), 0);
  return isMoving && IsSince(_velocityStartTimeStamp, VELOCITY_LOOKAT_DELAY);
}

bool KitchenMonsterLookAt::LookAtDrag(Vector3& target) {
  const Toolkit::ObjectDragger* recent = Kitchen::Instance()->touchController->GetMostRecentObjectDragger();
  const SceneObject* dragged = recent && recent->IsUsed() ? recent->GetDragableTransform() : nullptr;
  if (dragged && dragged != trans) {
    const Place object(const_cast<SceneObject*>(dragged));
    if (object != _currentDragTransform && object != _potensialDragTransform &&
        Distance(object->Position(), trans->Position()) < DRAG_INTEREST_RADIUS) {
      _potensialDragTransform = object;
      _dragPickupTimestamp = Time::Now();
    }
    _dragReleaseTimestamp = Time::Now();
  }
  if (_potensialDragTransform) {
    const float distance = Distance(_potensialDragTransform->Position().XY(), trans->Position().XY());
    if (IsSince(_dragPickupTimestamp, distance / 6 + DRAG_INTEREST_DELAY + randomDelaySmall))
      _currentDragTransform = std::exchange(_potensialDragTransform, nullptr);
  }
  if (IsSince(_dragReleaseTimestamp, randomDelayLarge + DRAG_INTEREST_TIME)) _currentDragTransform = nullptr;
  if (_currentDragTransform) target = _currentDragTransform->Position();
  return static_cast<bool>(_currentDragTransform);
}

// One that rests beside it.
bool KitchenMonsterLookAt::LookAtFinger(Vector3& target) {
  const KitchenNodeMonsterManagerTouchController& fingers = monster->Manager().touchController;
  bool isThere = false;
  for (size_t i = 0; i < fingers.touches.size(); ++i) {
    const STTouch& touch = *fingers.touches[i];
    if (touch.State != STTouchState::Hold || touch.Tapped()) continue;
    const Vector3 place = fingers.touchPositions[i];
    if (!_fingerTrackingTouch && Distance(place.XY(), trans->Position().XY()) < 0.5f) {
      _fingerTrackingTouch = &touch;
      _fingerPutDownTimestamp = Time::Now();
    }
    if (_fingerTrackingTouch != &touch) continue;
    _fingerLastLookAtLocation = place;
    isThere = true;
  }
  if (_fingerTrackingTouch && !isThere) {
    _fingerTrackingTouch = nullptr;
    _fingerReleaseTimestamp = Time::Now();
  }
  target = _fingerLastLookAtLocation;
  return (_fingerTrackingTouch &&
          IsSince(_fingerPutDownTimestamp, randomDelaySmall + FINGER_INTEREST_DELAY)) ||
         !IsSince(_fingerReleaseTimestamp, randomDelaySmall + FINGER_INTEREST_TIME);
}

Ref<KitchenNodeMonster> KitchenMonsterLookAt::GetRandomFromGroup() const {
  const auto& members = monster->group->monsterNodes;
  const auto& one = members[static_cast<size_t>(Random::Range(0, static_cast<int>(members.size()) - 1))];
  return one == monster ? nullptr : one;
}

bool KitchenMonsterLookAt::LookAtGroup(Vector3& target) {
  if (!monster->group || monster->group->monsterNodes.size() < 2) {
    _groupIsWaiting = _groupIsLooking = false;
    _groupLookAtNode = nullptr;
    return false;
  }
  if (!_groupIsWaiting && !_groupIsLooking) {
    _groupIsWaiting = true;
    _groupWaitTime = GROUP_WAIT_MIN_TIME + Random::Range(0.0f, GROUP_WAIT_TIME_RANGE);
    _groupWaitTimeStamp = Time::Now();
  }
  if (!_groupIsLooking && IsSince(_groupWaitTimeStamp, _groupWaitTime)) {
    if (!_groupLookAtNode) {
      _groupLookAtNode = GetRandomFromGroup();
    } else {
      _groupIsLooking = true;
      _groupIsWaiting = false;
      _groupLookAtTimeStamp = Time::Now();
      _groupLookAtNode->lookAt.LookAtEachOtherInGroup(*monster);
    }
  }
  if (!_groupIsLooking) return false;
  if (!_groupLookAtNode || IsSince(_groupLookAtTimeStamp, randomDelayLarge + GROUP_LOOKAT_TIME)) {
    _groupIsLooking = false;
    _groupLookAtNode = nullptr;
    return false;
  }
  target = _groupLookAtNode->Owner().Position();
  return true;
}

void KitchenMonsterLookAt::LookAtEachOtherInGroup(KitchenNodeMonster& node) {
  if (_groupIsLooking) return;
  _groupLookAtNode = &node;
  _groupIsWaiting = true;
  _groupWaitTime = randomDelaySmall + GROUP_LOOKEDAT_DELAY;
  _groupWaitTimeStamp = Time::Now();
}

}  // namespace Creakhall
