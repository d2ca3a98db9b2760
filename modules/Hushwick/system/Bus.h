#pragma once
// How the people and things of the house hear of each other: by events (Events.h). Those that settings name
// are told by their names; then, too, all who send or hear one agree on its arguments.
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <typeinfo>

#include "engine/core/Event.h"
#include "engine/core/Log.h"
#include "modules/Hushwick/system/Events.h"

namespace Hushwick {

class Bus {
 public:
  template <class... A>
  static void AddListener(const std::string& name, const engine::Delegate<void(A...)>& listener) {
    Topic& topic = Topics()[name];
    if (!topic.event) topic = {&typeid(void(A...)), std::make_shared<engine::Event<A...>>(), &Count<A...>};
    EventOf<A...>(name, topic).Add(listener);
  }
  template <class... A>
  static void RemoveListener(const std::string& name, const engine::Delegate<void(A...)>& listener) {
    auto topic = Topics().find(name);
    if (topic == Topics().end()) return;
    engine::Event<A...>& event = EventOf<A...>(name, topic->second);
    event.Remove(listener);
    if (event.Empty()) Topics().erase(topic);
  }
  // Everybody has heard it when this returns.
  template <class... A>
  static void Broadcast(const std::string& name, A... arguments) {
    auto topic = Topics().find(name);
    if (topic == Topics().end()) return;
    std::shared_ptr<void> alive = topic->second.event;  // a listener may clear the bus
    EventOf<A...>(name, topic->second)(arguments...);
  }
  // The same, with what the event carries checked while it is built.
  template <class... A>
  static void Broadcast(const Message<A...>& event, std::type_identity_t<A>... arguments) {
    Broadcast<A...>(std::string(event.name), std::move(arguments)...);
  }
  static void Cleanup() { Topics().clear(); }
  // For developers: all names and how many hear them, in the log.
  static void PrintTable() {
    for (const auto& [name, topic] : Topics())
      engine::Log::Info(name + ": " + std::to_string(topic.count(topic.event.get())) + " listeners");
  }

 private:
  struct Topic {
    const std::type_info* arguments = nullptr;
    std::shared_ptr<void> event;
    int (*count)(const void*) = nullptr;
  };
  template <class... A>
  static int Count(const void* event) {
    return static_cast<const engine::Event<A...>*>(event)->Count();
  }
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
