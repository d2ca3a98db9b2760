/*
 * Runs one round of touches per frame: the proxy turns the device's fingers into records, and the
 * registered delegates get them as one list in order of priority. Claiming happens in the records
 * themselves, so a delegate sees what those before it have marked. A withdrawal is a round of its
 * own: the records change their state first, and then the delegates are called even if the router
 * has stopped. Both rounds share the current list.
 */
#include "toolkit/touch/RoradeVoriz.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/ui/EventSystem.h"

using namespace engine;

namespace Toolkit {

void RoradeVoriz::Fields(FieldVisitor& f) {
  f("MainCamera", MainCamera), f("debugWhoTakesTouch", debugWhoTakesTouch);
}

void RoradeVoriz::OnStart() {
  if (!MainCamera) MainCamera = Camera::Main();
  StartRoutine(Begin());
}

// Until two ends of frame have passed there is no proxy, and OnFrame returns at once because
// started_ is false.
Routine RoradeVoriz::Begin() {
  co_await EndOfFrame();
  co_await EndOfFrame();
  proxy_ = std::make_unique<STTouchProxy>(options_.rightButtonIsFinger);
  started_ = running_ = true;
}

// --- Who gets touches

void RoradeVoriz::AddTouchDelegate(const OnTouchDelegate& delegate, int priority) {
  std::erase_if(touchDelegates_, [](const TouchDelegate& d) { return !d.Delegate; });
  auto same = [&](const TouchDelegate& d) { return d.Delegate == delegate; };
  if (std::any_of(touchDelegates_.begin(), touchDelegates_.end(), same)) return;
  touchDelegates_.push_back({delegate, priority});
  // The stable sort keeps equals in order of registration: with priorities 5 and 0 present,
  // another 5 lands between them.
  std::stable_sort(touchDelegates_.begin(), touchDelegates_.end(),
                   [](const TouchDelegate& a, const TouchDelegate& b) { return a.Priority > b.Priority; });
}

bool RoradeVoriz::RemoveTouchDelegate(const OnTouchDelegate& delegate) {
  return std::erase_if(touchDelegates_, [&](const TouchDelegate& d) { return d.Delegate == delegate; }) > 0;
}

int RoradeVoriz::Untaken() const {
  return std::count_if(activeTouch_->begin(), activeTouch_->end(),
                       [](const STTouch* t) { return t->State == STTouchState::Press && !t->Used; });
}

// Delegates may register and leave while they are called.
void RoradeVoriz::Call(bool onlyWhileRunning) {
  int untaken = debugWhoTakesTouch ? Untaken() : 0;
  // The size is read anew and the delegate is copied, since a callback that registers another one
  // can make the vector move its elements.
  for (size_t i = 0; i < touchDelegates_.size() && (running_ || !onlyWhileRunning); ++i) {
    TouchDelegate called = touchDelegates_[i];
    // Keeps this list alive if the callback causes a release, which puts a new one into
    // activeTouch_.
    std::shared_ptr<TouchList> touches = activeTouch_;
    try {
      called.Delegate(*touches);
    } catch (...) {
      ReportException(called.Delegate.BoundObject());
    }
    if (!debugWhoTakesTouch || Untaken() == untaken) continue;
    untaken = Untaken();
    const Object* who = called.Delegate.BoundObject();
    Log::Info((who ? ClassName(typeid(*who)) : "Somebody") + " " + std::to_string(called.Priority) +
              " took a touch!");
  }
}

// --- The frame

void RoradeVoriz::OnFrame() {
  if (!started_) return;
  if (running_ && !Dispatch()) return;
  // Runs also while stopped, so that a withdrawal requested by Deactivate still reaches the
  // delegates.
  if (releaseAll_) ReleasePass();
}

bool RoradeVoriz::Dispatch() {
  activeTouch_->clear();
  if (!proxy_->Update(*activeTouch_, options_.showsEnded)) return true;
  Ref<EventSystem> events = EventSystem::Current();
  if (options_.yieldsToSelection && events && events->SelectedObject()) {
    ReleaseAll();
    return false;
  }
  Call(options_.stopsAtDeactivation);
  return true;
}

// --- Withdrawing touches

void RoradeVoriz::ReleaseAll(bool now) {
  if (now || options_.releasesAtOnce)
    ReleasePass();
  else
    releaseAll_ = true;
}

void RoradeVoriz::ReleasePass() {
  // A delegate that asks for a release during the pass would otherwise start it again from within.
  if (isReleasingTouches_) return;
  isReleasingTouches_ = true;
  if (proxy_) {
    proxy_->ReleaseAllTouches(options_.withdrawn);
    if (options_.releasesAtOnce) activeTouch_ = std::make_shared<TouchList>();
    // running_ may be false by now, but holders must still learn that their touch has ended.
    Call(false);
  }
  activeTouch_ = std::make_shared<TouchList>();
  isReleasingTouches_ = releaseAll_ = false;
}

void RoradeVoriz::Deactivate() {
  running_ = false;
  ReleaseAll();
}

void RoradeVoriz::DelayedDeactivate() {
  running_ = false;
  StartRoutine(DisableTouchDelayed());
}

Routine RoradeVoriz::DisableTouchDelayed() {
  co_await EndOfFrame();
  Deactivate();
}

void RoradeVoriz::OnPause(bool paused) {
  if (paused || options_.releasesOnResume) ReleaseAll();
}

// --- Looking for touches

STTouch* RoradeVoriz::FilterTouch(const TouchList& touches, const TouchCondition& condition,
                                  bool useUsedTouches) {
  for (STTouch* touch : touches)
    if ((useUsedTouches || !touch->Used) && (!condition || condition(*touch))) return touch;
  return nullptr;
}

STTouch* RoradeVoriz::FilterTouch(const TouchList& touches, STTouchState state,
                                  const TouchCondition& condition, bool useUsedTouches) {
  for (STTouch* touch : touches)
    if (touch->State == state && (useUsedTouches || !touch->Used) && (!condition || condition(*touch)))
      return touch;
  return nullptr;
}

Vector3 RoradeVoriz::ScreenPositionAtZPerspective(Vector2 screen, float z) {
  // Follows the ray to the plane of this z, so the result has that z however the camera is turned,
  // unless the ray runs parallel to the plane.
  return WhereRayMeets(Instance()->MainCamera->ScreenRay(screen), Plane({0, 0, 1}, {0, 0, z}));
}

}  // namespace Toolkit
