/*
 * Leads each touch along the bindings in order of priority: first to the observers that hold or
 * claim it, then, if nobody ever held it, to those that take unbound touches. A claim is kept in
 * the binding and in the flags of the touch. Removing an observer only marks its binding, and the
 * list is tidied by the next dispatch that isn't nested in another one.
 */
#include "framework/play/touch/SingleTouchHandler.h"

#include <algorithm>

#include "engine/scene/Component.h"

using namespace engine;

namespace MirelTouch {

bool SingleTouchBinding::Active() const {
  // An observer that isn't a component has no owner to ask, so it counts as active.
  if (!IsComponent) return true;
  auto component = dynamic_cast<Component*>(ObserverLife.Target());
  return component && component->Owner().IsActive();
}

SingleTouchHandler::Binding SingleTouchHandler::Find(const ISingleTouchObserver* observer) const {
  for (const Binding& binding : m_Bindings)
    if (binding->Observer == observer && !binding->Gone()) return binding;
  return nullptr;
}

void SingleTouchHandler::Add(ISingleTouchObserver* observer, int priority, bool swallowsTouches) {
  if (Binding known = Find(observer)) {
    // Only a changed priority calls for sorting; the touches that the binding holds stay with it.
    m_Dirty |= known->Priority != priority;
    known->Priority = priority;
    known->SwallowsTouches = swallowsTouches;
    return;
  }
  Life* life = LifeOf(observer);
  m_Bindings.push_back(std::make_shared<SingleTouchBinding>(
      SingleTouchBinding{observer, Watch(life), life != nullptr, priority, swallowsTouches, {}}));
  m_Dirty = true;
}

void SingleTouchHandler::Remove(const ISingleTouchObserver* observer) {
  if (Binding binding = Find(observer)) binding->Removed = true;
}

// The bindings keep bare pointers, so this has to run before a touch is freed. Otherwise a new
// touch at the same address could pass for one that is held.
void SingleTouchHandler::Forget(const Touch* touch) {
  for (const Binding& binding : m_Bindings) std::erase(binding->Touches, touch);
}

void SingleTouchHandler::Sort() {
  std::erase_if(m_Bindings, [](const Binding& b) { return b->Gone(); });
  // The sort must be stable to keep equal priorities in the order of adding: 0, 5, 0 becomes 5 and
  // then the two zeros as they were.
  if (std::exchange(m_Dirty, false))
    std::stable_sort(m_Bindings.begin(), m_Bindings.end(),
                     [](const Binding& a, const Binding& b) { return a->Priority > b->Priority; });
}

static void Hold(SingleTouchBinding& binding, Touch& touch) {
  binding.Touches.push_back(&touch);
  touch.IsBound = touch.HasEverBeenBound = true;
}

// Whether the binding served the touch.
bool SingleTouchHandler::Offer(SingleTouchBinding& binding, Touch& touch, TouchPhase phase) {
  // Activity is asked only here: an observer that holds a touch gets its moves and its end even
  // when its object has become inactive.
  if (phase == TouchPhase::kBegan) {
    if (!binding.Active() || !binding.Observer->OnTouchBegan(touch)) return false;
    Hold(binding, touch);
    return true;
  }
  if (std::find(binding.Touches.begin(), binding.Touches.end(), &touch) == binding.Touches.end())
    return false;
  if (phase == TouchPhase::kMoved || phase == TouchPhase::kStationary) {
    binding.Observer->OnTouchMoved(touch);
    return true;
  }
  // Released before the callback, so that a dispatch nested in it no longer finds the touch held.
  std::erase(binding.Touches, &touch);
  touch.IsBound = false;
  if (phase == TouchPhase::kEnded)
    binding.Observer->OnTouchEnded(touch);
  else
    binding.Observer->OnTouchCancelled(touch);
  return true;
}

bool SingleTouchHandler::OfferUnbound(SingleTouchBinding& binding, Touch& touch, TouchPhase phase) {
  auto observer = binding.Active() ? dynamic_cast<IUnboundSingleTouchObserver*>(binding.Observer) : nullptr;
  if (!observer) return false;
  switch (phase) {
    case TouchPhase::kBegan:
      if (!observer->OnUnboundTouchBegan(touch)) return false;
      Hold(binding, touch);
      return true;
    case TouchPhase::kMoved:
    case TouchPhase::kStationary:
      if (!observer->OnUnboundTouchMoved(touch)) return false;
      Hold(binding, touch);
      return true;
    case TouchPhase::kEnded:
      // There is nothing left to hold after the end; the assignment marks the touch as claimed and
      // yields true as the result.
      return observer->OnUnboundTouchEnded(touch) && (touch.HasEverBeenBound = true);
    default:
      return observer->OnUnboundTouchCancelled(touch) && (touch.HasEverBeenBound = true);
  }
}

std::vector<Touch*> SingleTouchHandler::Dispatch(TouchPhase phase, const std::vector<Touch*>& touches) {
  if (touches.empty()) return {};
  if (!IsLocked()) Sort();
  struct Lock {
    int& count;
    explicit Lock(int& c) : count(c) { ++count; }
    ~Lock() { --count; }
  } lock(m_DispatchLockCount);

  std::vector<Touch*> unswallowed;
  // The copies share their bindings with the list, so a removal in a callback shows at once
  // through Gone.
  std::vector<Binding> bindings = m_Bindings;  // who is added now waits for the next dispatch
  for (Touch* touch : touches) {
    bool swallowed = false;
    auto pass = [&](auto offer) {
      for (const Binding& binding : bindings) {
        if (binding->Gone() || !(this->*offer)(*binding, *touch, phase)) continue;
        // An observer that doesn't swallow lets the walk go on. With priorities 10 (passing), 5
        // (swallowing) and 0, the last one isn't asked once the first two have claimed the touch.
        swallowed = binding->SwallowsTouches;
        if (swallowed) return;
      }
    };
    pass(&SingleTouchHandler::Offer);
    // Read after the first pass, so a touch that was claimed just now isn't offered a second time.
    if (!touch->HasEverBeenBound) pass(&SingleTouchHandler::OfferUnbound);
    if (!swallowed) unswallowed.push_back(touch);
  }
  return unswallowed;
}

}  // namespace MirelTouch
