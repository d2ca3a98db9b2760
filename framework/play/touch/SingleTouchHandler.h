#pragma once
// Offers each touch to its observers, by priority. An observer that swallows the touches that it holds keeps
// them from everybody behind it.
#include <cstdint>
#include <list>
#include <memory>
#include <vector>

#include "engine/core/Object.h"
#include "framework/play/touch/Touch.h"

namespace MirelTouch {

struct SingleTouchBinding {
  ISingleTouchObserver* Observer;
  engine::Watch ObserverLife;  // observers that are components may be destroyed while they are bound
  bool IsComponent;
  int Priority;
  bool SwallowsTouches;
  std::vector<Touch*> Touches;  // that it holds
  bool Removed = false;

  bool Active() const;  // may be offered touches that it doesn't hold
  bool Gone() const { return Removed || (IsComponent && !ObserverLife.Target()); }
};

class SingleTouchHandler {
 public:
  void Add(ISingleTouchObserver* observer, int priority, bool swallowsTouches);
  void Remove(const ISingleTouchObserver* observer);
  // Gives the touches that nobody swallowed. A callback may add and remove observers, and may dispatch again.
  std::vector<Touch*> Dispatch(TouchPhase phase, const std::vector<Touch*>& touches);
  void Forget(const Touch* touch);
  bool IsLocked() const { return m_DispatchLockCount > 0; }

 private:
  using Binding = std::shared_ptr<SingleTouchBinding>;
  Binding Find(const ISingleTouchObserver* observer) const;
  void Sort();
  bool Offer(SingleTouchBinding& binding, Touch& touch, TouchPhase phase);
  bool OfferUnbound(SingleTouchBinding& binding, Touch& touch, TouchPhase phase);

  std::vector<Binding> m_Bindings;  // highest priority first, then as they were added
  int m_DispatchLockCount = 0;
  bool m_Dirty = false;
};

}  // namespace MirelTouch
