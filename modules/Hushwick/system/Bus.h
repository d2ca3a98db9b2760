#pragma once
// How the people and things of the house hear of each other: by the names of events. All who send or hear a
// name agree on its arguments.
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <typeinfo>

#include "engine/core/Event.h"

namespace Hushwick {

class Bus {
 public:
  template <class... A>
  static void AddListener(const std::string& name, const engine::Delegate<void(A...)>& listener) {
    Topic& topic = Topics()[name];
    if (!topic.event) topic = {&typeid(void(A...)), std::make_shared<engine::Event<A...>>()};
    EventOf<A...>(name, topic).Add(listener);
  }
  template <class... A>
  static void RemoveListener(const std::string& name, const engine::Delegate<void(A...)>& listener) {
    auto topic = Topics().find(name);
    if (topic != Topics().end()) EventOf<A...>(name, topic->second).Remove(listener);
  }
  // Everybody has heard it when this returns.
  template <class... A>
  static void Broadcast(const std::string& name, A... arguments) {
    auto topic = Topics().find(name);
    if (topic == Topics().end()) return;
    std::shared_ptr<void> alive = topic->second.event;  // a listener may clear the bus
    EventOf<A...>(name, topic->second)(arguments...);
  }
  static void Cleanup() { Topics().clear(); }

 private:
  struct Topic {
    const std::type_info* arguments = nullptr;
    std::shared_ptr<void> event;
  };
  template <class... A>
  static engine::Event<A...>& EventOf(const std::string& name, const Topic& topic) {
    if (*topic.arguments != typeid(void(A...)))
      throw std::logic_error("\"" + name + "\" has other arguments.");
    return *static_cast<engine::Event<A...>*>(topic.event.get());
  }
  static std::map<std::string, Topic>& Topics() {
    static auto& topics = *new std::map<std::string, Topic>;
    return topics;
  }
};

}  // namespace Hushwick
