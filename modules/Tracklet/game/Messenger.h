#pragma once
// What the parts of the ride tell each other, without knowing one another. A message has no argument, one or
// two; who listens to it first decides which. It is called at once, in the order in which listeners were
// added:
//
//   Messenger<float>::addListener(MessageType::StopAtTime, {this, &TrainController::OnStopAtTime});
//   Messenger<float>::postMessage(MessageType::StopAtTime, 0.25f);
//   Messenger<>::postMessage(MessageType::PulseButton);
//
// What a listener throws ends the post and reaches the poster. Listeners of destroyed objects are passed
// over.
#include <cstdint>
#include <map>
#include <memory>
#include <typeinfo>
#include <vector>

#include "engine/core/Event.h"
#include "toolkit/visit/Visit.h"

namespace Tracklet {

enum class MessageType : int32_t {
  ChangeTargetTrainSpeed,
  OnActiveCameraChanged,
  HornWasHonked,
  ChangeActiveCamera,
  SetFixedCamera,
  ShowCameraButton,
  ShowSpeedLever,
  OnNearingStation,
  OnLeavingStation,
  OnStoppedStation,
  StopAtTime,
  TrainBreakTime,
  PauseGame,
  ResumeGame,
  CargoBoxTouched,
  CloseDoor,
  PulseButton,
  TriggerController,
};

class MessengerInternal {
 public:
  static void Clear() { Table().clear(); }
  static bool HasListeners(MessageType type) { return Table().contains(type); }

 private:
  template <class...>
  friend class Messenger;
  struct Listeners {
    const std::type_info* form = nullptr;  // of its messages
    std::shared_ptr<const void> handlers;  // a vector that is never changed, only replaced
  };
  static std::map<MessageType, Listeners>& Table() { return *eventTable; }
  static inline Toolkit::PerVisit<std::map<MessageType, Listeners>> eventTable;
};

template <class... A>
class Messenger {
 public:
  using OnMessageDelegate = engine::Delegate<void(A...)>;

  // Throws std::bad_cast when others listen to this message in another form.
  static void addListener(MessageType type, const OnMessageDelegate& handler) {
    auto& listeners = MessengerInternal::Table()[type];
    std::vector<OnMessageDelegate> next = listeners.form ? Of(listeners) : std::vector<OnMessageDelegate>();
    next.push_back(handler);
    Set(listeners, std::move(next));
  }
  static void removeListener(MessageType type, const OnMessageDelegate& handler) {
    auto found = MessengerInternal::Table().find(type);
    if (found == MessengerInternal::Table().end()) return;
    std::vector<OnMessageDelegate> next = Of(found->second);
    for (size_t i = next.size(); i-- > 0;)
      if (next[i] == handler) {
        next.erase(next.begin() + static_cast<ptrdiff_t>(i));
        break;
      }
    if (next.empty())
      MessengerInternal::Table().erase(found);
    else
      Set(found->second, std::move(next));
  }
  // Nobody hears a message that is posted in another form than its listeners have.
  static void postMessage(MessageType type, A... arguments) {
    auto found = MessengerInternal::Table().find(type);
    if (found == MessengerInternal::Table().end() || *found->second.form != typeid(Messenger)) return;
    std::shared_ptr<const void> kept = found->second.handlers;
    for (const OnMessageDelegate& handler : *static_cast<const std::vector<OnMessageDelegate>*>(kept.get()))
      handler(arguments...);
  }
  static void removeAllListeners() { MessengerInternal::Clear(); }  // those of all forms

 private:
  static const std::vector<OnMessageDelegate>& Of(const MessengerInternal::Listeners& listeners) {
    if (*listeners.form != typeid(Messenger)) throw std::bad_cast();
    return *static_cast<const std::vector<OnMessageDelegate>*>(listeners.handlers.get());
  }
  static void Set(MessengerInternal::Listeners& listeners, std::vector<OnMessageDelegate> handlers) {
    listeners = {&typeid(Messenger),
                 std::make_shared<const std::vector<OnMessageDelegate>>(std::move(handlers))};
  }
};

}  // namespace Tracklet
