#pragma once
// What the parts of a toy tell each other, without knowing one another. A name, or a member of an
// enumeration, says what happened; its first listener decides what comes with it:
//
//   using Bus = Toolkit::EventBus<std::string>;
//   Bus::AddListener("FadeToBlack", Delegate<void(float)>(this, &Curtain::Fall));
//   Bus::Broadcast("FadeToBlack", 0.5f);        // everybody has heard it when this returns
//
// Each kind of key has a table of its own, which is empty again when the toy's visit ends.
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <typeinfo>

#include "engine/core/Event.h"
#include "engine/core/Log.h"
#include "toolkit/visit/Visit.h"

namespace Toolkit {

inline std::string EventName(const std::string& name) { return name; }
template <class E>
requires std::is_enum_v<E> std::string EventName(E key) { return engine::NameOf(key); }

template <class Key>
class EventBus {
 public:
  template <class... A>
  using Listener = engine::Delegate<void(A...)>;

  template <class... A>
  static void AddListener(const Key& key, const Listener<A...>& listener) {
    Topic& topic = Topics()[key];
    if (!topic.event || topic.count(topic.event.get()) == 0) topic = NewTopic<A...>();
    Of<A...>(key, topic).Add(listener);
  }
  // The key is forgotten with its last listener.
  template <class... A>
  static void RemoveListener(const Key& key, const Listener<A...>& listener) {
    auto found = Topics().find(key);
    if (found == Topics().end()) return;
    Of<A...>(key, found->second).Remove(listener);
    if (found->second.count(found->second.event.get()) == 0) Topics().erase(found);
  }
  template <class... A>
  static void Broadcast(const Key& key, A... arguments) {
    auto found = Topics().find(key);
    if (found == Topics().end()) return;
    if (*found->second.arguments != typeid(void(A...)))
      return engine::Log::Error("Nobody hears \"" + EventName(key) +
                                "\": its listeners expect something else.");
    std::shared_ptr<void> alive = found->second.event;  // a listener may clear the bus
    Of<A...>(key, found->second)(arguments...);
  }
  static bool HasListeners(const Key& key) {
    auto found = Topics().find(key);
    return found != Topics().end() && found->second.count(found->second.event.get()) > 0;
  }
  static void Cleanup() { Topics().clear(); }
  static void PrintContentsOfEventBus() {
    for (const auto& [key, topic] : Topics())
      engine::Log::Info(EventName(key) + ": " + std::to_string(topic.count(topic.event.get())));
  }

 private:
  struct Topic {
    const std::type_info* arguments = nullptr;
    std::shared_ptr<void> event;
    int (*count)(const void* event) = nullptr;
  };
  template <class... A>
  static Topic NewTopic() {
    return {&typeid(void(A...)), std::make_shared<engine::Event<A...>>(),
            [](const void* event) { return static_cast<const engine::Event<A...>*>(event)->Count(); }};
  }
  template <class... A>
  static engine::Event<A...>& Of(const Key& key, const Topic& topic) {
    if (*topic.arguments != typeid(void(A...)))
      throw std::logic_error("\"" + EventName(key) + "\" has other arguments.");
    return *static_cast<engine::Event<A...>*>(topic.event.get());
  }
  static std::map<Key, Topic>& Topics() {
    static auto& topics = *new PerVisit<std::map<Key, Topic>>;
    return *topics;
  }
};

}  // namespace Toolkit
