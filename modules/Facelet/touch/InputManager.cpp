/*
 * Follows each finger from touch to release and decides what it drives: an item on the doll, the
 * paint, or the doll's rotation. OnFrame updates the fingers, then hands a lone one to
 * RunOneFinger or a pair to RunTwoFingers; three or more move nothing. Whatever is held sits in
 * selectedObject_, a plain pointer that must stay valid until EndGesture clears it. Once a target
 * is chosen it receives the drags until the gesture ends, and with none the drags go to the
 * rotation manager.
 */
#include "modules/Facelet/touch/InputManager.h"

#include <cmath>
#include <numbers>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "modules/Facelet/doll/CharacterAnimation.h"
#include "modules/Facelet/doll/RotationManager3D.h"
#include "modules/Facelet/game/UserInteraction.h"
#include "modules/Facelet/paint/Loose.h"
#include "toolkit/debug/DebugDraw.h"

using namespace engine;

namespace Facelet {

void InputManager::Fields(FieldVisitor& f) {
  f("userInteraction", userInteraction), f("characterRotationManager", characterRotationManager),
      f("gui", gui);
  f("minDragDistance", minDragDistance), f("paintAngle", paintAngle);
}

void InputManager::DisableInput() {
  inputEnabled_ = dragInProgress_ = twistInProgress_ = isPainting_ = isOnPart_ = false;
  gui->Get<CanvasGroup>()->SetBlocksRaycasts(false);
  // Fingers already down stay spent even if the input comes back on before they are lifted.
  for (auto& [index, finger] : fingers_) finger.isSpent = true;
  EndGesture();
}
void InputManager::EnableInput() {
  inputEnabled_ = true;
  gui->Get<CanvasGroup>()->SetBlocksRaycasts(true);
}

// --- Fingers

void InputManager::OnFrame() {
  for (const Touch& touch : Input::Touches()) {
    if (Toolkit::DebugDraw::Instance()) DrawDebugRays(touch.position);
    if (touch.phase == TouchPhase::kBegan) OnFingerDown(touch);
    auto finger = fingers_.find(touch.finger);
    if (finger == fingers_.end()) continue;
    // Stored before the phase is looked at, so a release still uses the finger's last position.
    finger->second.position = touch.position;
    finger->second.seconds += Time::UnscaledDeltaTime();
    if (touch.phase == TouchPhase::kEnded || touch.phase == TouchPhase::kCancelled)
      OnFingerUp(touch.finger);
    else if (fingers_.size() == 1 && !finger->second.isOnGui && !finger->second.isSpent)
      RunOneFinger(touch.finger, touch.delta);
  }
  // Runs after the loop, so both positions belong to the same frame and the pair is handled once.
  if (fingers_.size() == 2) RunTwoFingers();
}

// For developers: cyan up to the part of the doll that is hit, else magenta. From where one looks it is a point, so
// its end has a frame.
void InputManager::DrawDebugRays(Vector2 position) const {
  constexpr float kFrame = 0.1f;
  const Ray ray = Camera::Main()->ScreenRay(position);
  RaycastHit3D hit;
  const bool isHit = userInteraction->PartAt(position, false, hit).Alive();
  const Vector3 end = ray.At(isHit ? hit.distance : 10);
  const Color color = isHit ? Color(0, 1, 1) : Color(1, 0, 1);
  Toolkit::DebugDraw::Line(ray.origin, end, color);
  Toolkit::DebugDraw::Rect({end.x - kFrame / 2, end.y - kFrame / 2, kFrame, kFrame}, color, 0, end.z);
}

void InputManager::OnFingerDown(const Touch& touch) {
  Ref<EventSystem> events = World::FindFirst<EventSystem>();
  // canTap keeps whether the input was on at this moment; a finger that came down while it was off
  // can still drag later, but never taps.
  fingers_[touch.finger] = {
      touch.position, touch.position, 0, events && events->IsPointerOverObject(touch.finger),
      false,          inputEnabled_};
  didDrag_ = false;
}

void InputManager::OnFingerUp(int index) {
  Finger finger = fingers_.at(index);
  // Sent while the finger is still in the map. With a second finger down the drag isn't over, so
  // no end is sent.
  if (fingers_.size() == 1 && dragInProgress_) OnDrag({GesturePhase::Ended, finger.position, finger.start});
  fingers_.erase(index);
  if (twistInProgress_) {
    twistInProgress_ = false;
    gap_ = 0;
    if (selectedObject_) {
      selectedObject_->Pinch({GesturePhase::Ended});
      selectedObject_->Twist({GesturePhase::Ended});
    }
  }
  if (!fingers_.empty()) {
    // The first one goes on carrying. Otherwise the one that is left begins anew, from where it is.
    Finger& left = fingers_.begin()->second;
    // Fewer seconds mean that the lifted finger came down later, so the older one keeps its drag.
    // If both came down in the same frame, the one that is left begins anew.
    if (selectedObject_ && finger.seconds < left.seconds) return;
    dragInProgress_ = false;
    // The distance to a new drag is counted from here; otherwise the way covered during the pinch
    // would start one at once.
    left.start = left.position;
    return;
  }
  constexpr float kLongestTap = 0.6f;
  // Worked out before EndGesture clears selectedObject_, which would make a release after holding
  // something look like a tap.
  bool taps = finger.canTap && !finger.isOnGui && !finger.isSpent && !didDrag_ && !selectedObject_ &&
              finger.seconds < kLongestTap;
  dragInProgress_ = isPainting_ = isOnPart_ = false;
  userInteraction->Doll().ResumeAnimation();
  EndGesture();
  if (taps) OnTap(finger.position);
}

void InputManager::EndGesture() {
  // Cleared before the callbacks run, so one that leads back into EndGesture finds nothing to end
  // twice.
  IGestureTarget* target = std::exchange(selectedObject_, nullptr);
  if (!target) return;
  target->DragEnded();
  target->GestureEnded();
}

bool InputManager::CanTake(int finger) const {
  auto found = fingers_.find(finger);
  return inputEnabled_ && fingers_.size() == 1 && found != fingers_.end() && !found->second.isSpent;
}

void InputManager::TakeOver(int finger, IGestureTarget& target) {
  // Whatever was held before gets its ending first. The new target receives no Started phase from
  // here; its first drag comes as Updated, because dragInProgress_ is already set.
  EndGesture();
  selectedObject_ = &target;
  dragInProgress_ = didDrag_ = true;
  // OnFrame passes over fingers that are on the gui, so this one would otherwise carry nothing.
  fingers_[finger].isOnGui = false;
}

// --- One

// Buttons and strips don't feel a finger that comes down while they sleep. It isn't the doll's for that.
static bool IsOverGui(Vector2 position) {
  // Casts afresh at the given place, since the answer stored when the finger came down may date
  // from a time when the gui blocked no rays.
  Ref<EventSystem> events = World::FindFirst<EventSystem>();
  PointerEvent event;
  event.position = position;
  return events && !events->RaycastAll(event).empty();
}

void InputManager::RunOneFinger(int index, Vector2 delta) {
  Finger& finger = fingers_.at(index);
  if (!inputEnabled_) return;
  if (!dragInProgress_) {
    // What two fingers held stays where it is until both are lifted.
    if (selectedObject_ || (finger.position - finger.start).Length() < Pixels(minDragDistance)) return;
    // Only a finger that came down while the input was off is checked again, at its starting
    // place. If something of the gui lies there now, it is spent until lifted.
    finger.isSpent = !finger.canTap && IsOverGui(finger.start);
    if (finger.isSpent) return;
    dragInProgress_ = true;
    OnDrag({GesturePhase::Started, finger.position, finger.start});
  } else if (delta.x != 0 || delta.y != 0) {
    OnDrag({GesturePhase::Updated, finger.position, finger.start});
  }
}

// Up or down it paints, to the side it turns the doll.
bool InputManager::ShouldPaint(const Gesture& gesture) const {
  Vector2 way = gesture.position - gesture.startPosition;
  // Measured from the vertical: 10 across and 20 up is about 27 degrees, which paints at the
  // default limit of 50; 20 across and 10 up is about 63 and turns the doll.
  float angle = std::atan2(std::abs(way.x), std::abs(way.y)) * 180 / std::numbers::pi_v<float>;
  return angle < paintAngle;
}

void InputManager::OnDrag(const Gesture& gesture) {
  if (gesture.phase == GesturePhase::Started && !selectedObject_) {
    // Looked up where the finger came down, not where it is after crossing the drag distance. An
    // item comes before the zoomed part.
    selectedObject_ = userInteraction->ItemAtPosition(gesture.startPosition);
    isOnPart_ = !selectedObject_ && userInteraction->IsOnZoomedPart(gesture.startPosition);
    // Also called when the finger is on the part, because the drag may still turn out to be a
    // rotation.
    if (!selectedObject_) characterRotationManager->DragStarted(gesture.startPosition.x);
  }
  didDrag_ = true;
  // Tried at each step while nothing is held, so a drag that first turned the doll can become a
  // stroke once its whole way is steep enough.
  if (!selectedObject_) PaintIfItShould(gesture);
  if (selectedObject_)
    selectedObject_->Drag(gesture);
  else if (gesture.phase == GesturePhase::Updated)
    characterRotationManager->Drag(gesture.position.x);
}

// A stroke may begin a little sideways: it is painted from its start all the same.
void InputManager::PaintIfItShould(Gesture gesture) {
  if (!isOnPart_ || Game::menuState != MenuState::Paint || gesture.phase == GesturePhase::Ended) return;
  if (!ShouldPaint(gesture)) return;
  isPainting_ = true;
  selectedObject_ = &userInteraction->Paint();
  // OnDrag passes a Started gesture on by itself. In a later phase the paint hasn't had one yet,
  // so it is sent here first and the Updated one follows from OnDrag.
  if (gesture.phase == GesturePhase::Started) return;
  gesture.phase = GesturePhase::Started;
  selectedObject_->Drag(gesture);
}

void InputManager::OnTap(Vector2 position) {
  if (inputEnabled_) userInteraction->Tap(position);
}

// --- Two

void InputManager::RunTwoFingers() {
  const Finger &a = fingers_.begin()->second, &b = fingers_.rbegin()->second;
  if (!inputEnabled_ || a.isSpent || b.isSpent) return;
  Vector2 way = b.position - a.position;
  float gap = way.Length(), direction = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
  bool starts = !twistInProgress_;
  if (starts) {
    // One that scrolls a strip doesn't pinch what lies on the doll.
    if ((a.isOnGui || b.isOnGui) && (!selectedObject_ || isPainting_)) return;
    // The stroke ends here, so the pair can take hold of an item instead of the paint.
    if (isPainting_) EndGesture();
    isPainting_ = false;
    // The middle between the fingers is tried first, then each finger's own place. If nothing lies
    // there, the search is repeated in the next frame.
    for (Vector2 place : {(a.position + b.position) / 2, a.position, b.position})
      if (!selectedObject_) selectedObject_ = userInteraction->ItemAtPosition(place);
    if (!selectedObject_) return;
    twistInProgress_ = didDrag_ = true;
    // Taking the present values makes both deltas zero in the first frame, so the item doesn't
    // jump.
    gap_ = gap;
    direction_ = direction;
  }
  Gesture gesture{starts ? GesturePhase::Started : GesturePhase::Updated, (a.position + b.position) / 2,
                  a.start};
  gesture.distanceDelta = gap - gap_;
  // Going from 179 to -179 degrees is a difference of -358; the remainder makes it 2, so crossing
  // the seam doesn't spin the item round.
  gesture.rotationDelta = std::remainder(direction - direction_, 360.f);
  selectedObject_->Pinch(gesture);
  selectedObject_->Twist(gesture);
  gap_ = gap;
  direction_ = direction;
}

}  // namespace Facelet
