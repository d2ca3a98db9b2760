#pragma once
// One finger, followed as a place in the world.
#include "engine/core/Event.h"
#include "toolkit/pools/ReusePool.h"
#include "toolkit/touch/STTouch.h"

namespace Greenvat {

using TouchPositionDelegate = engine::Delegate<engine::Vector3(const Toolkit::STTouch&)>;
using PositionTransformDelegate = engine::Delegate<engine::Vector3(const engine::Vector3&)>;

class PanState : public Toolkit::Reusable {
 public:
  using Vector3 = engine::Vector3;
  // Without a function for its place it is where it is on the screen.
  void Setup(Toolkit::STTouch& touch, const TouchPositionDelegate& position = {},
             const PositionTransformDelegate& offset = {});
  void Update();
  Vector3 GetTranslation() const { return CurrentTransformedPosition - PreviousTransformedPosition; }
  Vector3 GetSpeed() const;
  bool IsPressed() const { return Touch && Touch->State == Toolkit::STTouchState::Press; }
  bool IsHeld() const { return Touch && Touch->State == Toolkit::STTouchState::Hold; }
  bool IsEnded() const { return !Touch || Touch->Ended(); }
  bool IsActive() const { return IsPressed() || IsHeld(); }
  void Free();
  void PrepareForRecycle();

  Toolkit::STTouch* Touch = nullptr;  // retained as long as this is
  Vector3 StartTransformedPosition, CurrentTransformedPosition, PreviousTransformedPosition, StartOffset;
  bool hasMovedOutsideTapThreshold = false;

 private:
  TouchPositionDelegate touchPosition_;
};

// Holds one at a time, and gives it back.
class HeldTouch {
 public:
  HeldTouch() = default;
  HeldTouch(const HeldTouch&) = delete;
  ~HeldTouch() { Release(); }
  void Take(Toolkit::STTouch& touch, const TouchPositionDelegate& position = {},
            const PositionTransformDelegate& offset = {});
  void Release();
  explicit operator bool() const { return state_ != nullptr; }
  PanState* operator->() const { return state_; }
  PanState& operator*() const { return *state_; }

 private:
  PanState* state_ = nullptr;
};

}  // namespace Greenvat
