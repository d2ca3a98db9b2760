/*
 * Turns the server's JSON into StoreDefineFlow and back into readable text. Private structs mirror
 * the JSON's names and nesting, so the public types for settings and version needn't; the A/B
 * tests and the portfolio are read straight into their public types.
 */
#include "framework/parents/flows/requests/FlowConfiguration.h"

#include <stdexcept>

#include "framework/base/values/JsonConvert.h"

using engine::FieldVisitor;
using MirelUtils::JsonConvert;

namespace MirelStore {

namespace {
struct SettingsJson {
  bool forceAccountCreation = false;
  void Fields(FieldVisitor& f) { f("forceAccountCreation", forceAccountCreation); }
};
struct VersionJson {
  int major = 0, minor = 0, build = 0;
  void Fields(FieldVisitor& f) { f("major", major), f("minor", minor), f("build", build); }
};
struct DefineFlowJson {
  SettingsJson settings;
  VersionJson updateVersion;
  ABTestListConfiguration abTests;
  PortfolioConfiguration portfolioConfig;
  void Fields(FieldVisitor& f) {
    f("settings", settings), f("updateVersion", updateVersion);
    f("abTests", abTests), f("portfolioConfig", portfolioConfig);
  }
};
}  // namespace

StoreDefineFlow StoreDefineFlow::FromJson(std::string_view json) {
  auto answer = JsonConvert::DeserializeObject<DefineFlowJson>(json);
  const VersionJson& version = answer.updateVersion;
  // Thrown as a std::exception, so DefineFlowOperation reports it as a JsonError like unreadable
  // text.
  if (version.major < 0 || version.minor < 0 || version.build < 0)
    throw std::invalid_argument("A version has no negative numbers.");
  // Filled by position: the order has to match the members of StoreDefineFlow.
  return {{answer.settings.forceAccountCreation},
          {{version.major, version.minor, version.build}},
          std::move(answer.abTests),
          std::move(answer.portfolioConfig)};
}

// Reading and writing through DefineFlowJson drops fields it doesn't list. Negative versions pass
// here, as only FromJson checks them.
std::string StoreDefineFlow::FormatJson(std::string_view json) {
  return JsonConvert::SerializeObject(JsonConvert::DeserializeObject<DefineFlowJson>(json),
                                      JsonConvert::Formatting::Indented);
}

}  // namespace MirelStore
