/*
 * Fills numbered places in a text with values and passes the result to the engine's log at one of
 * three levels. The values go into one list, so each must convert to a FormatValue.
 */
#pragma once
// Short ways into the log: D::log("{0} units", 5).
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Log.h"
#include "engine/core/Text.h"

namespace Tracklet {

class D {
 public:
  template <class... A>
  static void log(std::string_view text, const A&... values) {
    engine::Log::Info(Filled(text, {values...}));
  }
  template <class... A>
  static void warn(std::string_view text, const A&... values) {
    engine::Log::Warning(Filled(text, {values...}));
  }
  template <class... A>
  static void error(std::string_view text, const A&... values) {
    engine::Log::Error(Filled(text, {values...}));
  }
  // Only logs an error when the condition fails; the caller goes on either way.
  static void check(bool condition, const std::string& what = {}) {
    if (!condition) error("assert failed! {0}", what);
  }

 private:
  static std::string Filled(std::string_view text, const std::vector<engine::FormatValue>& values) {
    return engine::Format(text, values);
  }
};

}  // namespace Tracklet
