#pragma once
// How the people and things of the house hear of each other: by events (Events.h). Those that settings name
// are told by their names; then, too, all who send or hear one agree on its arguments.
#include "modules/Hushwick/game/Events.h"
#include "toolkit/events/EventBus.h"

namespace Hushwick {

class Bus : public Toolkit::EventBus<std::string> {
 public:
  using EventBus::Broadcast;
  // The same, with what the event carries checked while it is built.
  template <class... A>
  static void Broadcast(const Message<A...>& event, std::type_identity_t<A>... arguments) {
    Broadcast<A...>(std::string(event.name), std::move(arguments)...);
  }
};

}  // namespace Hushwick
