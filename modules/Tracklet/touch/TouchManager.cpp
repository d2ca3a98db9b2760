/*
 * Turns the touches of each frame into gestures and offers these to the listeners by priority.
 * OnFrame lets FingerGestures compare the touches with its own list of fingers; what it finds
 * comes back to the manager as TouchHandler calls, which Offer passes along the listeners. A
 * finger stays in fingers_ from Down to Up.
 */
#include "modules/Tracklet/touch/TouchManager.h"

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/EventSystem.h"

using namespace engine;

namespace Tracklet {

static constexpr float kLongestTap = 0.8f;  // seconds

// --- Gestures

void FingerGestures::Update(TouchHandler& to) {
  for (const Touch& touch : std::vector<Touch>(Input::Touches())) {
    auto known = std::find_if(fingers_.begin(), fingers_.end(),
                              [&](const Finger& f) { return f.index == touch.finger; });
    if (touch.phase == TouchPhase::kBegan) {
      Ref<EventSystem> canvases = EventSystem::Current();
      // A finger refused here is not listed, so its later moves and its lifting are ignored too.
      if (known == fingers_.end() && !(canvases && canvases->IsPointerOverObject(touch.finger)))
        Down(to, touch.finger, touch.position);
    } else if (known != fingers_.end()) {
      // Comes before the lifting, so that Up reports the latest position.
      if (!(touch.position == known->position)) Move(to, *known, touch.position);
      if (touch.phase != TouchPhase::kEnded && touch.phase != TouchPhase::kCancelled) continue;
      // Erasing makes known invalid, so Up works on a copy.
      Finger lifted = *known;
      fingers_.erase(known);
      Up(to, lifted);
    }
  }
  Pinch(to);
}

void FingerGestures::Down(TouchHandler& to, int index, Vector2 position) {
  fingers_.push_back({index, position, position, Time::UnscaledNow()});
  to.OnFingerDown(index, position);
}

void FingerGestures::Move(TouchHandler& to, Finger& finger, Vector2 position) {
  Vector2 delta = position - finger.position;
  finger.position = position;
  if (!std::exchange(finger.moving, true)) to.OnFingerMoveBegin(finger.index, position);
  to.OnFingerMove(finger.index, position);
  // A drag begins beyond 0.012 of the screen's height from the start, about 12 pixels on a height
  // of 1000. That step tells only the beginning; drag moves follow from the next one.
  if (finger.dragging) {
    to.OnFingerDragMove(finger.index, position, delta);
    if (dragger_ == finger.index) to.OnDragMove(position, delta);
  } else if (Distance(position, finger.start) > static_cast<float>(Screen::Height()) * 0.012f) {
    finger.dragging = true;
    to.OnFingerDragBegin(finger.index, position, finger.start);
    if (dragger_ >= 0) return;
    dragger_ = finger.index;
    to.OnDragStart(finger.start);
  }
}

void FingerGestures::Up(TouchHandler& to, const Finger& finger) {
  auto held = static_cast<float>(Time::UnscaledNow() - finger.since);
  if (finger.moving) to.OnFingerMoveEnd(finger.index, finger.position);
  if (finger.dragging) to.OnFingerDragEnd(finger.index, finger.position);
  if (finger.dragging && dragger_ == finger.index) {
    // Another finger already dragging does not take over; the next one to begin a drag does.
    dragger_ = -1;
    to.OnDragEnd(finger.position);
  }
  to.OnFingerUp(finger.index, finger.position, held);
  // Follows OnFingerUp even when a listener has taken that.
  if (!finger.dragging && held <= kLongestTap) to.OnTap(finger.position);
}

void FingerGestures::Pinch(TouchHandler& to) {
  float gap = fingers_.size() == 2 ? Distance(fingers_[0].position, fingers_[1].position) : 0;
  // Needs a gap from this frame and the last, so the frame in which the second finger lands gives
  // no pinch. From 200 to 230 pixels the delta is 30.
  float delta = gap > 0 && gap_ > 0 ? gap - gap_ : 0;
  gap_ = gap;
  if (delta != 0) to.OnPinchMove(fingers_[0].position, fingers_[1].position, delta);
}

// --- Who feels them

Ref<TouchManager> TouchManager::Instance() {
  if (!instance_) instance_ = World::FindFirst<TouchManager>(Inactive::kInclude);
  return instance_;
}

void TouchManager::AddListener(TouchPriority priority, TouchHandler* listener) {
  Ref<TouchManager> manager = Instance();
  if (!manager) return;
  auto& all = manager->listeners_;
  std::erase_if(all, [](const TouchListener& l) { return !l.go; });
  for (const TouchListener& l : all)
    if (l.go == listener && l.priority == priority) return;
  // Goes in before the first lower priority, so equals keep their order of arrival: into 4, 3, 1 a
  // new 3 lands before the 1.
  all.insert(
      std::find_if(all.begin(), all.end(), [&](const TouchListener& l) { return l.priority < priority; }),
      {listener, priority});
}

void TouchManager::RemoveListener(const TouchHandler* listener) {
  if (Ref<TouchManager> manager = Instance())
    std::erase_if(manager->listeners_, [&](const TouchListener& l) { return l.go == listener; });
}

}  // namespace Tracklet
