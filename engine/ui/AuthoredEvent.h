#pragma once
// An event that content connects to operations by name, and code to methods.
//
//   AuthoredEvent<bool> OnValueChanged;
//   f("m_OnValueChanged", OnValueChanged);        // among the stored fields
#include <string>
#include <type_traits>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Fields.h"

namespace engine {

// What an operation is called with: nothing, what the event carries, or what content says.
enum class AuthoredArgument : uint8_t { kNone, kEventValue, kNumber, kText, kObject };

struct AuthoredCall {
  Ref<Object> m_Target;
  std::string m_Operation;
  AuthoredArgument m_Argument = AuthoredArgument::kNone;
  double m_Number = 0;  // flags, too: 0 or 1
  std::string m_Text;
  Ref<Object> m_Object;
  void Fields(FieldVisitor& f);
  // Does nothing without a target. An unknown operation and whatever it throws are logged.
  void Run(const engine::Argument& eventValue) const;
};

template <class... A>
class AuthoredEvent : public Event<A...> {
 public:
  void Fields(FieldVisitor& f) { f("m_Calls", m_Calls); }
  std::vector<AuthoredCall>& Calls() { return m_Calls; }

  // What content connected comes first. Clear() takes away only what code added.
  void operator()(A... a) const {
    if (!m_Calls.empty()) {
      engine::Argument value = ValueOf(a...);
      std::vector<AuthoredCall> calls = m_Calls;
      for (const AuthoredCall& call : calls) call.Run(value);
    }
    Event<A...>::operator()(a...);
  }

 private:
  static engine::Argument ValueOf() { return {}; }
  template <class T>
  static engine::Argument ValueOf(const T& value) {
    if constexpr (std::is_constructible_v<engine::Argument, const T&>)
      return engine::Argument(value);
    else
      return {};
  }
  std::vector<AuthoredCall> m_Calls;
};

}  // namespace engine
