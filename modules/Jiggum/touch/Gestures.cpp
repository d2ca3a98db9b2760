/*
 * Turns the touches of a frame into presses, drags, taps and pinches. A receiver first ticks its
 * gestures, which clears what they told last frame, and then passes the list to OnUpdateInput. A
 * gesture without a finger looks there for a fresh press; one that has a finger reads the shared
 * touch itself, which its source keeps up to date. Letting go early cancels that touch for
 * everybody who shares it.
 */
#include "modules/Jiggum/touch/Gestures.h"

#include <cmath>

#include "engine/core/Time.h"

using namespace engine;

namespace Jiggum {

// The limit itself is already a drag: from (100, 100) to (112, 116) is 20 pixels, so the tap is
// over.
static constexpr float kTapPixels = 20;

TouchGesture::TouchGesture(std::shared_ptr<TouchReceiver> receiver) : receiver_(std::move(receiver)) {
  receiver_->AddGesture(*this);
}
TouchGesture::~TouchGesture() { receiver_->RemoveGesture(*this); }

// The claim shuts out other receivers only. Gestures of the same receiver still find the finger
// free, so two of them can follow it together.
TouchRef TouchGesture::Take(const TouchList& touches, const TiTouch* ignoreTouch) const {
  TouchRef touch =
      TouchInputSystem::FilterTouch(touches, *receiver_, TiTouchState::Press, false, ignoreTouch);
  if (touch) touch->CurrentReceiver = receiver_.get();
  return touch;
}
void TouchGesture::EatOthers(const TouchList& touches) const {
  TouchInputSystem::EatAdditionalTouches(touches, *receiver_, TiTouchState::Press);
}
void TouchGesture::LetGo(TouchRef& touch) {
  if (touch && TouchInputSystem::system) TouchInputSystem::system->ReleaseTouch(touch);
  touch = nullptr;
}

// --- Buttons

void ButtonGesture::OnUpdateInput(const TouchList& touches) {
  if (!touch_) {
    touch_ = Take(touches);
  } else if (touch_->IsReleased() || touch_->IsCanceled()) {
    // A finger that slid off before lifting, or was cancelled, leaves no release behind.
    pendingRelease_ |= touch_->IsReleased() && receiver_->Accepts(*touch_);
    touch_ = nullptr;
  }
  EatOthers(touches);
}

void ButtonGesture::Release() {
  LetGo(touch_);
  pendingRelease_ = false;
}

// --- Drags

void PanGesture::StartOn(const TouchRef& touch) {
  touch_ = touch;
  touch_->CurrentReceiver = receiver_.get();
  startRaw_ = currentRaw_ = previousRaw_ = touch->Position;
  start_ = current_ = previous_ = positionFunc_ ? positionFunc_(*touch) : touch->Position;
  // With the thing at (4, 1) and the finger at (5, 3) the offset is (1, 2); a finger at (9, 3)
  // then puts the thing at (8, 1).
  startOffset_ = offsetFunc_ ? start_ - offsetFunc_() : Vector2();
  pendingPress_ = true;
  touchTime_ = Time::Now();
}

void PanGesture::Follow() {
  previous_ = current_;
  previousRaw_ = currentRaw_;
  currentRaw_ = touch_->Position;
  current_ = positionFunc_ ? positionFunc_(*touch_) : touch_->Position;
}

void PanGesture::OnUpdateInput(const TouchList& touches) {
  if (touch_) {
    Follow();
    if (touch_->IsReleased() || touch_->IsCanceled()) {
      touch_ = nullptr;
      pendingRelease_ = true;
    }
  } else if (const TouchRef touch = Take(touches)) {
    StartOn(touch);
  }
  EatOthers(touches);
}

void PanGesture::Release() {
  // Has to come before LetGo, which empties touch_. A lift that was still pending turns into a
  // cancel.
  pendingCancel_ |= touch_ || pendingRelease_;
  LetGo(touch_);
  pendingRelease_ = pendingPress_ = false;
}

// The touch is not cancelled here, so the next gesture can go on with it. Without release this one
// ends silently.
TouchRef PanGesture::ReleaseTouch(bool release) {
  pendingRelease_ |= release;
  return std::exchange(touch_, nullptr);
}

void PanGesture::TakeTouch(const TouchRef& newTouch) {
  if (touch_) Release();
  if (newTouch) StartOn(newTouch);
}

void PanTapGesture::OnUpdateInput(const TouchList& touches) {
  const bool hadTouch = touch_ != nullptr;
  PanGesture::OnUpdateInput(touches);
  // Set only at the start and kept after the lift, so that PullTapReleased can still tell a tap
  // from a drag.
  if (!hadTouch && touch_) isTap_ = true;
}

void PanTapGesture::Tick() {
  PanGesture::Tick();
  pendingPanPress_ = false;
  if (!touch_ || !isTap_) return;
  // Judged on the positions of the last input. Once false it stays so for this finger, even if it
  // returns to its start.
  isTap_ = Time::Now() - touchTime_ < tapDuration_ && RawWay() < kTapPixels;
  pendingPanPress_ = !isTap_;
}

// --- Taps and pinches

void TapGesture::OnUpdateInput(const TouchList& touches) {
  static constexpr double kDuration = 0.42;
  static constexpr float kWay = 50;
  if (!touch_) {
    touch_ = Take(touches);
    touchTime_ = Time::Now();
    if (touch_) touchStartPos_ = touch_->Position;
  } else if (touch_->IsReleased() || touch_->IsCanceled()) {
    // Down at (200, 300) and up at (230, 340) is 50 pixels, which is no tap however quick it was.
    pendingTap_ = touch_->IsReleased() && Time::Now() - touchTime_ < kDuration &&
                  Distance(touchStartPos_, touch_->Position) < kWay;
    tapPosition_ = positionFunc_ ? positionFunc_(*touch_) : touch_->Position;
    touch_ = nullptr;
  }
  EatOthers(touches);
}
void TapGesture::Release() {
  LetGo(touch_);
  pendingTap_ = false;
}

void PinchGesture::Update(TouchRef& touch, const TouchRef& other, const TouchList& touches) {
  if (!touch)
    touch = Take(touches, other.get());
  else if (touch->IsReleased() || touch->IsCanceled())
    touch = nullptr;
}

void PinchGesture::OnUpdateInput(const TouchList& touches) {
  const bool wasPinching = PullIsPinching();
  Update(touch1_, touch2_, touches);
  Update(touch2_, touch1_, touches);
  if (PullIsPinching()) {
    // Skipped once a finger has left, so the last distance and angle stay readable.
    const Vector2 way = touch2_->Position - touch1_->Position;
    currentDistance_ = way.Length();
    currentAngle_ = std::atan2(way.y, way.x) * kRadToDeg;
  }
  pendingPress_ = !wasPinching && PullIsPinching();
  pendingRelease_ = wasPinching && !PullIsPinching();
  // Zoom and rotation therefore begin at 0. Zoom is a difference in pixels: from 500 to 800 apart
  // gives 300.
  if (pendingPress_) {
    startDistance_ = currentDistance_;
    startAngle_ = currentAngle_;
  }
  EatOthers(touches);
}
void PinchGesture::Release() {
  LetGo(touch1_);
  LetGo(touch2_);
  pendingPress_ = pendingRelease_ = false;
}

void PassthroughGesture::OnUpdateInput(const TouchList& touches) {
  pendingTouch_ |= TouchInputSystem::FilterTouch(touches, *receiver_, TiTouchState::Press, true) != nullptr;
}

}  // namespace Jiggum
