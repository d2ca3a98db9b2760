/*
 * Turns the fingers that the device reports into lasting touch records, and each frame hands these
 * out phase by phase: first to the single-touch observers, then what they left to the multi-touch
 * observers. Poll has to come before the dispatching because it sets the phases. A record that has
 * ended lives on through the callbacks of its frame and is dropped by the next poll.
 */
#include "framework/play/touch/TouchDispatcher.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"

using namespace engine;

namespace MirelTouch {

Ref<TouchDispatcher> TouchDispatcher::Instance() {
  // While quitting, nothing is searched for or created; the caller gets whatever is there already.
  if (World::Quitting()) return instance_;
  if (!instance_) instance_ = World::FindFirst<TouchDispatcher>();
  if (!instance_) {
    Ref<SceneObject> object = SceneObject::Create("TouchDispatcher");
    World::KeepForever(*object);
    // The result isn't stored here, because OnCreate is what fills instance_.
    object->Add<TouchDispatcher>();
  }
  return instance_;
}

void TouchDispatcher::OnCreate() {
  if (!instance_) instance_ = this;
  if (!(instance_ == this)) Destroy(&Owner());  // a second one that a scene brought along
}

void TouchDispatcher::Add(IMultiTouchObserver* observer, int priority) {
  // Unlike a single-touch observer, one that is known already keeps its old priority.
  for (const MultiTouchBinding& binding : m_MultiTouchBindings)
    if (binding.Observer == observer) return;
  // The place is before the first lower priority, so equals keep the order of adding: a new 3 in
  // 5, 3, 1 goes between 3 and 1.
  auto behind = std::find_if(m_MultiTouchBindings.begin(), m_MultiTouchBindings.end(),
                             [priority](const MultiTouchBinding& b) { return b.Priority < priority; });
  m_MultiTouchBindings.insert(behind, {observer, priority});
}

void TouchDispatcher::Remove(const IMultiTouchObserver* observer) {
  std::erase_if(m_MultiTouchBindings,
                [observer](const MultiTouchBinding& b) { return b.Observer == observer; });
}

// A finger that the device stops reporting without an end is cancelled. One that comes down again at once
// under the same number is a new touch.
void TouchDispatcher::Poll() {
  const std::vector<engine::Touch>& points = Input::Touches();
  // Finished records go first, so that a finger number used again isn't taken for the old touch
  // below. The handler must forget the pointer before the record is freed.
  std::erase_if(m_Touches, [&](const std::shared_ptr<Touch>& touch) {
    if (!touch->IsCancelledOrEnded()) return false;
    m_SingleTouchHandler.Forget(touch.get());
    return true;
  });
  auto known = [&](int finger) {
    auto found = std::find_if(m_Touches.begin(), m_Touches.end(),
                              [finger](const auto& t) { return t->Identifier == finger; });
    return found == m_Touches.end() ? nullptr : found->get();
  };
  for (const auto& touch : m_Touches) {
    auto point = std::find_if(points.begin(), points.end(),
                              [&](const engine::Touch& p) { return p.finger == touch->Identifier; });
    if (point == points.end()) {
      touch->Phase = TouchPhase::kCancelled;
      continue;
    }
    touch->Phase = point->phase;
    touch->SetPosition(point->position);
    float seconds = Time::DeltaTime();
    // A frame without duration gives no speed instead of a division by zero. Otherwise 30 pixels
    // in 0.02 seconds make 1500 a second.
    touch->Velocity = seconds > 0 ? (touch->Position() - touch->PreviousPosition) / seconds : Vector2();
  }
  // New fingers are added after the loop above, so their records keep the began phase for this
  // frame whatever phase the device reports.
  for (const engine::Touch& point : points) {
    // A finger that is first seen when it is already over gets no record, as its beginning was
    // never told.
    bool over = point.phase == TouchPhase::kEnded || point.phase == TouchPhase::kCancelled;
    if (!over && !known(point.finger))
      m_Touches.push_back(std::make_shared<Touch>(point.finger, point.position));
  }
}

void TouchDispatcher::Dispatch(TouchPhase phase) {
  std::vector<Touch*> touches;
  for (const auto& touch : m_Touches)
    if (touch->Phase == phase) touches.push_back(touch.get());
  touches = m_SingleTouchHandler.Dispatch(phase, touches);
  if (touches.empty()) return;
  // Walks a copy, because a callback may add or remove observers and so change the list itself.
  for (const MultiTouchBinding& binding : std::vector<MultiTouchBinding>(m_MultiTouchBindings)) {
    if (phase == TouchPhase::kBegan)
      binding.Observer->OnTouchesBegan(touches);
    else if (phase == TouchPhase::kEnded)
      binding.Observer->OnTouchesEnded(touches);
    else if (phase == TouchPhase::kCancelled)
      binding.Observer->OnTouchesCancelled(touches);
    else
      binding.Observer->OnTouchesMoved(touches);
  }
}

void TouchDispatcher::OnFrame() {
  Poll();
  // Ends come before beginnings: when one finger lifts and another lands in the same frame, an
  // observer that follows a single finger is free again before it is offered the new one.
  for (TouchPhase phase : {TouchPhase::kCancelled, TouchPhase::kEnded, TouchPhase::kStationary,
                           TouchPhase::kMoved, TouchPhase::kBegan})
    if (Enabled()) Dispatch(phase);  // a callback may have switched it off
}

void TouchDispatcher::OnDisable() {
  // The next poll drops these records. A finger that is still down when touch is switched on again
  // therefore begins as a new touch.
  for (const auto& touch : m_Touches) touch->Phase = TouchPhase::kCancelled;
  Dispatch(TouchPhase::kCancelled);
  // The records stay until the next poll: the callback that switched touch off may still hold one.
}

}  // namespace MirelTouch
