/*
 * Formats a message with std::format and passes it to the engine's log at one of three levels.
 */
#pragma once
// Short ways into the log: D::log("{} units", 5).
#include <format>
#include <string>

#include "engine/core/Log.h"

namespace Tracklet {

class D {
 public:
  // The text is checked against the argument types at compile time, here and below.
  template <class... A>
  static void log(std::format_string<A...> text, A&&... arguments) {
    engine::Log::Info(std::format(text, std::forward<A>(arguments)...));
  }
  template <class... A>
  static void warn(std::format_string<A...> text, A&&... arguments) {
    engine::Log::Warning(std::format(text, std::forward<A>(arguments)...));
  }
  template <class... A>
  static void error(std::format_string<A...> text, A&&... arguments) {
    engine::Log::Error(std::format(text, std::forward<A>(arguments)...));
  }
  // Only logs: after a failure the caller carries on.
  static void check(bool condition, const std::string& what = {}) {
    if (!condition) error("assert failed! {}", what);
  }
};

}  // namespace Tracklet
