#pragma once
// One finger, from the moment it comes down until it is gone.
#include <memory>
#include <vector>

#include "engine/core/Math.h"
#include "engine/input/Input.h"

namespace MirelTouch {

using engine::TouchPhase;

// Who follows one over several frames keeps a weak pointer: when its touch area is switched off, it isn't
// told of the end.
class Touch : public std::enable_shared_from_this<Touch> {
 public:
  Touch(int identifier, engine::Vector2 position);

  int Identifier;
  TouchPhase Phase = TouchPhase::kBegan;
  engine::Vector2 PreviousPosition, InitialPosition, Velocity;  // pixels, pixels a second
  float DistanceMovedInPixels = 0;  // the farthest that it was from where it began
  float Timestamp;                  // when it began, on the game's clock
  bool IsBound = false;             // an observer holds it
  bool HasEverBeenBound = false;

  engine::Vector2 Position() const { return m_Position; }
  void SetPosition(engine::Vector2 position);  // clamped to the screen
  float Duration() const;
  float DistanceMovedInInches() const;  // -1 when the screen doesn't know its dpi
  bool IsTap() const;                   // short and nearly still

  bool IsBegan() const { return Phase == TouchPhase::kBegan; }
  bool IsCancelledOrEnded() const { return Phase == TouchPhase::kCancelled || Phase == TouchPhase::kEnded; }

 private:
  engine::Vector2 m_Position;
};

// Claims single touches: a touch whose beginning was claimed belongs to the observer until it ends.
class ISingleTouchObserver {
 public:
  virtual ~ISingleTouchObserver() = default;
  virtual bool OnTouchBegan(Touch& touch) = 0;  // true claims it
  virtual void OnTouchMoved(Touch&) {}          // also while it stands still
  virtual void OnTouchEnded(Touch&) {}
  virtual void OnTouchCancelled(Touch&) {}
};

// Is offered touches later on, too, as long as nobody ever held them. True claims the touch.
class IUnboundSingleTouchObserver : public ISingleTouchObserver {
 public:
  virtual bool OnUnboundTouchBegan(Touch&) { return false; }
  virtual bool OnUnboundTouchMoved(Touch&) { return false; }
  virtual bool OnUnboundTouchEnded(Touch&) { return false; }
  virtual bool OnUnboundTouchCancelled(Touch&) { return false; }
};

// Sees all touches that no single-touch observer swallowed.
class IMultiTouchObserver {
 public:
  virtual ~IMultiTouchObserver() = default;
  virtual void OnTouchesBegan(const std::vector<Touch*>&) {}
  virtual void OnTouchesMoved(const std::vector<Touch*>&) {}
  virtual void OnTouchesEnded(const std::vector<Touch*>&) {}
  virtual void OnTouchesCancelled(const std::vector<Touch*>&) {}
};

}  // namespace MirelTouch
