/*
 * Offers each newly pressed finger to the receivers until one takes it, and keeps pan states up to
 * date. AddTouchReceiver() only queues a receiver; it is sorted in by priority when the next
 * touches arrive, before OnTouches() asks them in order. A HeldTouch follows a finger by taking a
 * retained PanState from the pool, and gives it back on release. OnFrame() updates the states that
 * are still retained.
 */
#include "modules/Greenvat/touch/TouchSystem.h"

#include <algorithm>
#include <limits>

#include "engine/core/Log.h"
#include "engine/core/Type.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;

namespace Greenvat {

// --- Who gets a finger

void TouchSystem::OnStart() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &TouchSystem::OnTouches}, std::numeric_limits<int>::max());
}
void TouchSystem::OnDestroy() {
  if (RoradeVoriz::Instance()) RoradeVoriz::Instance()->RemoveTouchDelegate({this, &TouchSystem::OnTouches});
}

void TouchSystem::AddTouchReceiver(ITouchReceiver& receiver) {
  if (Instance()) Instance()->touchReceiversToAdd_.push_back(&receiver);
}

// Also one that was to be added: it may be gone by then.
void TouchSystem::RemoveTouchReceiver(ITouchReceiver& receiver) {
  if (!Instance()) return;
  std::erase(Instance()->touchReceiversToAdd_, &receiver);
  // Blanked, not erased: OnTouches() may be walking this list by index when a receiver removes
  // itself or another.
  std::ranges::replace(Instance()->touchReceivers_, &receiver, nullptr);
}

void TouchSystem::ApplyChanges() {
  // Blanks go first, as the priority test below dereferences each entry.
  std::erase(touchReceivers_, nullptr);
  for (ITouchReceiver* receiver : std::exchange(touchReceiversToAdd_, {})) {
    if (std::ranges::count(touchReceivers_, receiver)) {
      Log::Warning("Attempting to add touch receiver " + ClassName(typeid(*receiver)) + " twice");
      continue;
    }
    const int priority = receiver->GetTouchPriority();
    const auto lower = [&](const ITouchReceiver* other) { return other->GetTouchPriority() < priority; };
    // Goes in before the first lower priority, so equals keep their order of arrival: adding a 7
    // to 7, 0 puts the new one second.
    touchReceivers_.insert(std::ranges::find_if(touchReceivers_, lower), receiver);
  }
}

void TouchSystem::OnTouches(const Toolkit::TouchList& touches) {
  ApplyChanges();
  for (STTouch* touch : touches) {
    if (touch->Used || touch->State != Toolkit::STTouchState::Press) continue;
    for (size_t i = 0; i < touchReceivers_.size(); ++i) {
      ITouchReceiver* receiver = touchReceivers_[i];
      if (!receiver || !receiver->ShouldReceiveTouch(*touch)) continue;
      touch->Used = true;
      receiver->ReceiveTouch(*touch);
      break;
    }
  }
}

// --- Pan states

void TouchSystem::OnFrame() {
  for (PanState* state : statePool_.GetUsedList())
    if (state->GetRetainCount() > 0) state->Update();
}

PanState& TouchSystem::AcquireRetainedTouchState() { return Instance()->statePool_.GetRetainedReusable(); }

void PanState::Setup(STTouch& touch, const TouchPositionDelegate& position,
                     const PositionTransformDelegate& offset) {
  Touch = &touch;
  touch.Retain();
  touchPosition_ =
      position ? position : TouchPositionDelegate([](const STTouch& t) { return Vector3(t.Position); });
  // All three start equal, so GetTranslation() is zero until an Update() has seen the finger move.
  StartTransformedPosition = CurrentTransformedPosition = PreviousTransformedPosition = touchPosition_(touch);
  StartOffset = offset ? offset(StartTransformedPosition) : Vector3();
}

void PanState::Update() {
  if (!Touch) return;
  PreviousTransformedPosition = CurrentTransformedPosition;
  CurrentTransformedPosition = touchPosition_(*Touch);
  hasMovedOutsideTapThreshold |= Touch->IsOutsideTapMovementThreshold();
}

Vector3 PanState::GetSpeed() const {
  // A time step of 0 gives no speed instead of a division by zero.
  return Touch && Touch->DeltaTime > 0 ? GetTranslation() / Touch->DeltaTime : Vector3();
}

void PanState::Free() {
  if (Touch) Touch->Unretain();
  // Cleared so that a second Free(), as from PrepareForRecycle(), doesn't unretain the touch
  // twice.
  Touch = nullptr;
}

void PanState::PrepareForRecycle() {
  hasMovedOutsideTapThreshold = false;
  Free();
}

void HeldTouch::Take(STTouch& touch, const TouchPositionDelegate& position,
                     const PositionTransformDelegate& offset) {
  // Gives back a state still held, which would otherwise stay retained in the pool.
  Release();
  state_ = &TouchSystem::AcquireRetainedTouchState();
  state_->Setup(touch, position, offset);
}

// The pool is gone with its scene.
void HeldTouch::Release() {
  if (state_ && TouchSystem::Instance()) state_->Unretain();
  state_ = nullptr;
}

}  // namespace Greenvat
