#pragma once
// What the store's server tells about the flows: whether an account is asked for, which version of the app is
// the newest, how the A/B tests run, and which of the makers' apps belong together.
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"
#include "framework/parents/flows/services/AppInfoUtil.h"

namespace MirelStore {

struct SettingsFlow {
  bool ForceAccountCreation = false;
};

struct UpdateVersionFlow {
  Version UpdateVersion;
};

struct ABTestCohort {
  int weight = 0;
  std::string value;
  void Fields(engine::FieldVisitor& f) { f("weight", weight), f("value", value); }
};

struct ABTestConfiguration {
  bool IsEnabled = false;
  std::string Name;
  ABTestCohort A, B, C, D;
  void Fields(engine::FieldVisitor& f) {
    f("enabled", IsEnabled), f("name", Name);
    f("A", A), f("B", B), f("C", C), f("D", D);
  }
};

struct ABTestListConfiguration {
  std::vector<ABTestConfiguration> Tests;
  void Fields(engine::FieldVisitor& f) { f("tests", Tests); }
};

struct PortfolioConfiguration {
  std::string ActivePortfolioIdentifier;
  void Fields(engine::FieldVisitor& f) { f("activePortfolioId", ActivePortfolioIdentifier); }
};

struct StoreDefineFlow {
  MirelStore::SettingsFlow SettingsFlow;
  MirelStore::UpdateVersionFlow UpdateVersionFlow;
  MirelStore::ABTestListConfiguration ABTestListConfiguration;
  MirelStore::PortfolioConfiguration PortfolioConfiguration;

  // Throws std::exception with the reason when the text isn't such an answer.
  static StoreDefineFlow FromJson(std::string_view json);
  // The same answer for people: only what is known of it, a line a value.
  static std::string FormatJson(std::string_view json);
};

}  // namespace MirelStore
