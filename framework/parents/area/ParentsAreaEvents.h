#pragma once
// How elements of the parents' area tell each other that something changed: an event goes up to the nearest
// sender above, and from there to every receiver of its kind below.
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace MirelParentsArea {

template <class T>
class AbstractEventReceiver : public engine::Component {
 public:
  engine::Delegate<void(const T&)> ReceiveEventAction;
};

class EventSender : public engine::Component {
 public:
  template <class T>
  void SendEvent(const T& event) const {
    for (const auto& receiver : GetAllBelow<AbstractEventReceiver<T>>(engine::Inactive::kInclude))
      receiver->ReceiveEventAction(event);
  }
};

// On the element that has something to tell. Without a sender above nobody hears it.
class EventSenderProxy : public engine::Component {
 public:
  template <class T>
  void SendEvent(const T& event) const {
    engine::SceneObject* parent = Owner().Parent();
    auto sender = parent ? parent->GetAbove<EventSender>(engine::Inactive::kInclude) : nullptr;
    if (sender) sender->SendEvent(event);
  }
};

}  // namespace MirelParentsArea
