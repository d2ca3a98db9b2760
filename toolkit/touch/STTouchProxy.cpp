/*
 * Matches each frame's fingers to a fixed stock of touch records. A record moves from the pool
 * into the list of fingers that are down, and goes back to the end of the pool when its finger is
 * lifted or withdrawn. A finger is found again by its number, and one without a record is skipped.
 * The proxy owns the records, so pointers to them are valid no longer than it is.
 */
#include "toolkit/touch/STTouchProxy.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "framework/debug/overlay/DevUI.h"

using namespace engine;

namespace Toolkit {

static constexpr int kTouchCount = 100;

STTouchProxy::STTouchProxy(bool withRightButton) : withRightButton_(withRightButton) {
  for (int i = 0; i < kTouchCount; ++i)
    touchPool_.push_back(touches_.emplace_back(std::make_unique<STTouch>()).get());
}

STTouch* STTouchProxy::GetTouchById(int index) const {
  auto found =
      std::find_if(touchList_.begin(), touchList_.end(), [&](const STTouch* t) { return t->Index == index; });
  return found == touchList_.end() ? nullptr : *found;
}

// None when all are in use, or when it comes down on the developers' overlay: then the finger is ignored.
STTouch* STTouchProxy::Press(const Touch& finger) {
  Ref<MirelDebug::DevUI> overlay = MirelDebug::DevUI::Current();
  if (overlay && overlay->HitTest(finger.position)) return nullptr;
  // The one that was lifted first: who looks only in physics steps may not know yet that the last one was.
  auto free = std::find_if(touchPool_.begin(), touchPool_.end(),
                           [](const STTouch* t) { return t->GetRetainCount() <= 0; });
  if (free == touchPool_.end()) return nullptr;
  STTouch* touch = *free;
  touchPool_.erase(free);
  touchList_.push_back(touch);
  touch->UserData = nullptr;
  touch->Index = finger.finger;
  touch->State = STTouchState::Press;
  touch->FramesDown = 0;
  touch->Used = false;
  // Otherwise a button in the layer of the record's last holder could accept this finger as handed
  // over.
  touch->HolderLayer = -1;
  touch->StartPosition = touch->PrevPosition = finger.position;
  touch->StartTime = static_cast<float>(Time::Now());
  return touch;
}

void AddRightButton(std::vector<Touch>& fingers) {
  constexpr int kButton = 1, kFinger = -1;
  // In the frame of the lift the button is no longer held, but the end must still be reported.
  if (!Input::MouseHeld(kButton) && !Input::MouseWentUp(kButton)) return;
  TouchPhase phase = Input::MouseWentDown(kButton) ? TouchPhase::kBegan
                     : Input::MouseHeld(kButton)   ? TouchPhase::kMoved
                                                   : TouchPhase::kEnded;
  fingers.push_back({kFinger, phase, Input::MousePosition(), Input::MouseDelta(), Time::DeltaTime()});
}

bool STTouchProxy::Update(TouchList& active, bool withEnded) {
  bool any = false;
  TouchList ended;
  std::vector<Touch> fingers = Input::Touches();
  if (withRightButton_) AddRightButton(fingers);
  for (const Touch& finger : fingers) {
    STTouch* touch = finger.phase == TouchPhase::kBegan ? Press(finger) : GetTouchById(finger.finger);
    if (!touch) continue;
    // A lifted finger counts even when withEnded keeps it out of the list: the router then still
    // calls the delegates, and a holder sees the end in its record.
    any = true;
    bool over = finger.phase == TouchPhase::kEnded || finger.phase == TouchPhase::kCancelled;
    if (over) {
      touch->State = STTouchState::Release;
      ended.push_back(touch);
      std::erase(touchList_, touch);
    } else if (finger.phase != TouchPhase::kBegan) {
      touch->State = STTouchState::Hold;
      ++touch->FramesDown;
      // Has to come before Position is overwritten below.
      touch->PrevPosition = touch->Position;
    }
    touch->Position = finger.position;
    touch->DeltaPosition = finger.delta;
    touch->DeltaTime = finger.deltaTime;
    if (!over || withEnded) active.push_back(touch);
  }
  // Done after the loop, so that a finger that comes down in this same frame can't get a record
  // that has just ended and may be in the active list.
  touchPool_.insert(touchPool_.end(), ended.begin(), ended.end());
  return any;
}

void STTouchProxy::ReleaseAllTouches(STTouchState state) {
  // Whoever still points to a record learns of the withdrawal from this state.
  for (STTouch* touch : touchList_) touch->State = state;
  touchPool_.insert(touchPool_.end(), touchList_.begin(), touchList_.end());
  touchList_.clear();
}

}  // namespace Toolkit
