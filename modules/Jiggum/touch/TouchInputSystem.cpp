/*
 * Reads fingers from the device or from scripted touches and offers them to the receivers by
 * falling priority. Each frame first ticks the receivers, then reads the source, then passes on
 * the list; a receiver claims a touch by writing itself into it, which hides it from those below.
 * TiTouch objects are shared, so cancelling one reaches the gestures that follow it. After a
 * general release one round with an empty list comes before normal reading goes on. A system must
 * have run Init before receivers can register.
 */
#include "modules/Jiggum/touch/TouchInputSystem.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "modules/Jiggum/touch/Gestures.h"
#include "toolkit/touch/STTouchProxy.h"

using namespace engine;

namespace Jiggum {

Vector2 TiTouch::In(const Camera& camera) const {
  return camera.ScreenToWorld({Position.x, Position.y, 0}).XY();
}

// --- Receivers

TouchReceiver::TouchReceiver(int priority, TouchCondition condition, bool autoStart)
    : priority_(priority), condition_(std::move(condition)) {
  // Without a system this does nothing, and Enable has to be called again once there is one.
  if (autoStart) Enable();
}
// Gestures share their receiver and sign off when they go, so none are left by now; what matters
// is taking the plain pointer out of the system.
TouchReceiver::~TouchReceiver() { Disable(); }

void TouchReceiver::Enable() {
  if (active_ || !TouchInputSystem::system) return;
  active_ = true;
  TouchInputSystem::system->AddReceiver(*this);
}

void TouchReceiver::Disable() {
  if (!std::exchange(active_, false)) return;
  // Off the list first, so that a Tick under way passes it over.
  if (TouchInputSystem::system) TouchInputSystem::system->RemoveReceiver(*this);
  ReleaseAll();
}

// Gestures may be replaced while they answer.
void TouchReceiver::OnInput(const TouchList& touches) {
  // Counts by index and asks for the size each time, since a change to the list would break
  // iterators.
  for (size_t i = 0; i < gestures_.size(); ++i) gestures_[i]->OnUpdateInput(touches);
}
void TouchReceiver::Tick() {
  // Iterates directly, so a gesture's Tick must not add or remove gestures.
  for (TouchGesture* gesture : gestures_) gesture->Tick();
}
void TouchReceiver::ReleaseAll() {
  for (TouchGesture* gesture : gestures_) gesture->Release();
}

// --- Fingers that move by themselves

Vector2 FakeTouch::PositionAt(double now) const {
  // A quarter of the way in time from (100, 100) to (300, 200) gives (150, 125) if both curves
  // return their input. With no time left the finger is at the end at once.
  const float share =
      actualDuration_ > 0 ? Clamp01(static_cast<float>(now - actualStartTime_) / actualDuration_) : 1;
  const Vector2 way = endPosition_ - startPosition_;
  return startPosition_ + Vector2(way.x * Clamp01(xCurve_(share)), way.y * Clamp01(yCurve_(share)));
}

void FakeTouch::Update(double now) {
  if (IsCanceled() || hasStopped_) return;
  TiTouchState state = TiTouchState::Hold;
  // Checked before the start: a touch whose whole time fell between two frames finishes without
  // ever having pressed.
  if (now > startTime_ + duration_) {
    hasStopped_ = true;
    state = TiTouchState::Release;
  } else if (!hasStarted_ && now > startTime_) {
    hasStarted_ = true;
    actualStartTime_ = now;
    // A late start shortens the way but not the end: due at 10 for 2 seconds and first seen at
    // 10.5, it has 1.5 left and still stops at 12.
    actualDuration_ = duration_ - static_cast<float>(now - startTime_);
    touch_ = std::make_shared<TiTouch>();
    state = TiTouchState::Press;
  }
  if (!touch_) return;
  touch_->State = state;
  touch_->Position = PositionAt(now);
}

// --- The system

TouchInputSystem::~TouchInputSystem() {
  // The next scene's system may have put itself here already, and must stay.
  if (system == this) system = nullptr;
}
void TouchInputSystem::Init() { system = this; }

void TouchInputSystem::AddReceiver(TouchReceiver& receiver) {
  // Equals keep the order in which they came: a new 4 among 6, 4, 1 goes between 4 and 1.
  const auto place = std::find_if(receivers_.begin(), receivers_.end(), [&](const TouchReceiver* other) {
    return other->Priority() < receiver.Priority();
  });
  receivers_.insert(place, &receiver);
}
void TouchInputSystem::RemoveReceiver(TouchReceiver& receiver) { std::erase(receivers_, &receiver); }

const TiTouch* TouchInputSystem::AnyTouch() const {
  for (const TouchRef& touch : activeTouches_)
    if (touch->State == TiTouchState::Hold) return touch.get();
  return nullptr;
}

void TouchInputSystem::Tick() {
  // A change of mode sets 1: the first Tick lowers it to 0, the second turns input on and leaves
  // -1, which means nothing is waiting.
  if (modeFrames_ >= 0 && modeFrames_-- == 0) running_ = true;
  // What answers to a finger may bring or remove receivers.
  const std::vector<TouchReceiver*> receivers = receivers_;
  // Compares addresses only and never looks into a receiver that may be gone.
  const auto isThere = [this](const TouchReceiver* receiver) {
    return std::find(receivers_.begin(), receivers_.end(), receiver) != receivers_.end();
  };
  if (running_ && !releaseUpdate_) {
    // All are ticked before any gets input, so no flag of the last frame is left when the first
    // one answers.
    for (TouchReceiver* receiver : receivers) receiver->Tick();
    activeTouches_.clear();
    if (!ReadSources(true)) return;
    for (TouchReceiver* receiver : receivers)
      if (isThere(receiver)) receiver->OnInput(activeTouches_);
  }
  // Also catches a release asked for by a receiver in the loop above. Nobody is ticked in this
  // round, so a cancel just set can still be read.
  if (!std::exchange(releaseUpdate_, false)) return;
  activeTouches_.clear();
  for (TouchReceiver* receiver : receivers)
    if (isThere(receiver)) receiver->OnInput(activeTouches_);
  // The result is thrown away, and a device finger that comes down in this frame stays unknown.
  ReadSources(false);
  activeTouches_.clear();
}

bool TouchInputSystem::ReadSources(bool allowNewTouches) {
  return fakeMode_ ? ReadFakeTouches() : ReadDevice(allowNewTouches);
}

// A finger whose beginning was missed counts only when it comes down again.
bool TouchInputSystem::ReadDevice(bool allowNewTouches) {
  std::vector<Touch> fingers = Input::Touches();
  Toolkit::AddRightButton(fingers);
  for (const Touch& finger : fingers) {
    auto known = std::find_if(tracked_.begin(), tracked_.end(),
                              [&](const TouchRef& touch) { return touch->Index == finger.finger; });
    if (finger.phase == TouchPhase::kBegan) {
      if (!allowNewTouches) continue;
      known = tracked_.insert(tracked_.end(), std::make_shared<TiTouch>());
      (*known)->Index = finger.finger;
    }
    if (known == tracked_.end()) continue;
    // A copy of its own, because the erase below makes the iterator invalid while the touch still
    // has to be handed out.
    const TouchRef touch = *known;
    const bool ended = finger.phase == TouchPhase::kEnded || finger.phase == TouchPhase::kCancelled;
    // A finger the device cancelled arrives as a release; the state Cancel is set only by
    // TiTouch::Cancel.
    touch->State = finger.phase == TouchPhase::kBegan ? TiTouchState::Press
                   : ended                            ? TiTouchState::Release
                                                      : TiTouchState::Hold;
    touch->Position = finger.position;
    if (ended) tracked_.erase(known);
    activeTouches_.push_back(touch);
  }
  return !activeTouches_.empty();
}

bool TouchInputSystem::ReadFakeTouches() {
  for (FakeTouch& fake : fakeTouches_) {
    fake.Update(Time::Now());
    if (fake.GetTouch()) activeTouches_.push_back(fake.GetTouch());
  }
  // Done after the list is filled, so the release is still delivered; the list keeps the touch
  // alive.
  std::erase_if(fakeTouches_, [](const FakeTouch& fake) { return fake.HasFinished(); });
  return !activeTouches_.empty();
}

void TouchInputSystem::CancelSources() {
  for (const TouchRef& touch : tracked_) touch->Cancel();
  tracked_.clear();
  for (const FakeTouch& fake : fakeTouches_)
    if (fake.GetTouch()) fake.GetTouch()->Cancel();
  // Touches queued before the mode begins are kept, since it is not yet on when SetFakeTouchMode
  // releases everything.
  if (fakeMode_) fakeTouches_.clear();
}

void TouchInputSystem::ReleaseAll() {
  // Gestures go first, while they still hold their touches and can note a cancel. The rest catches
  // fingers that no gesture holds.
  for (TouchReceiver* receiver : std::vector(receivers_)) receiver->ReleaseAll();
  CancelSources();
  releaseUpdate_ = true;
  activeTouches_.clear();
}

// The reference must not point into tracked_ itself, whose elements move during the erase.
void TouchInputSystem::ReleaseTouch(const TouchRef& touch) {
  touch->Cancel();
  std::erase(tracked_, touch);
}

void TouchInputSystem::Deactivate() {
  running_ = false;
  ReleaseAll();
}

void TouchInputSystem::OnApplicationPause(bool pause) {
  running_ = !pause;
  ReleaseAll();
}

// For a frame there are no fingers at all.
void TouchInputSystem::SetFakeTouchMode(bool fake) {
  if (fakeMode_ == fake) return;
  // Has to run under the old mode, which decides whether the queued touches are thrown away.
  Deactivate();
  fakeMode_ = fake;
  modeFrames_ = 1;
}

TouchRef TouchInputSystem::FilterTouch(const TouchList& touches, const TouchReceiver& receiver,
                                       TiTouchState state, bool useUsedTouches, const TiTouch* ignoreTouch) {
  for (const TouchRef& touch : touches) {
    const bool isFree = !touch->CurrentReceiver || touch->CurrentReceiver == &receiver || useUsedTouches;
    if (isFree && touch->State == state && touch.get() != ignoreTouch && receiver.Accepts(*touch))
      return touch;
  }
  return nullptr;
}

void TouchInputSystem::EatAdditionalTouches(const TouchList& touches, const TouchReceiver& receiver,
                                            TiTouchState state) {
  // Touches that already have an owner are left alone, so this can't rob a receiver further up.
  for (const TouchRef& touch : touches)
    if (!touch->CurrentReceiver && touch->State == state && receiver.Accepts(*touch))
      touch->CurrentReceiver = &receiver;
}

}  // namespace Jiggum
