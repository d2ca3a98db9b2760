#pragma once
// The store's pages in the developers' overlay: what the server says of the flows, and bug reports.
#include <memory>
#include <string>
#include <vector>

#include "engine/gui/GuiStyle.h"
#include "engine/scene/Component.h"
#include "framework/texts/Locale.h"

namespace MirelDebug {
class BugReport;
struct DevUIPage;
}  // namespace MirelDebug

namespace MirelStore {

class IDefineFlowOperation;

class StoreWebServicePrefsDevUI : public engine::Component {
 public:
  void OnStart() override;
  static std::string FormatJson(const std::string& json);  // a line a value, indented

 private:
  void OnDebugGUIDrawPage(MirelDebug::DevUIPage& page);
  void DrawStoreOperationsStatus();
  void Refresh();
  void DrawDefineFlow();
  std::shared_ptr<IDefineFlowOperation> m_DefineFlowOperation;  // as it was at the last refresh
  std::string m_DefineFlowJsonString;
  bool m_HideDefineFlowDetails = true;
};

// The section "storeInfo" of bug reports.
struct EnvironmentInfo {
  struct AppLocale {
    std::string localeIdentifier;
    std::vector<std::string> preferredLanguageIdentifiers;
    void Fields(engine::FieldVisitor& f) {
      f("localeIdentifier", localeIdentifier),
          f("preferredLanguageIdentifiers", preferredLanguageIdentifiers);
    }
  };
  std::string deviceLocale;
  AppLocale appLocale;
  std::string internetConnectionType;
  static EnvironmentInfo Default();
  void Fields(engine::FieldVisitor& f) {
    f("deviceLocale", deviceLocale), f("appLocale", appLocale);
    f("internetConnectionType", internetConnectionType);
  }
};
struct StoreBugReport {
  EnvironmentInfo storeContext;
  void Fields(engine::FieldVisitor& f) { f("storeContext", storeContext); }
};

class StoreBugReportDevUI : public engine::Component {
 public:
  static constexpr const char* StoreBugReportKey = "storeInfo";
  void OnStart() override;

 private:
  void OnDebugGUIDrawPage(MirelDebug::DevUIPage& page);
  void OnCreateBugReport(MirelDebug::BugReport& report);
  engine::Listening heard_;
};

// For scenes that name them: they do nothing here.
class StoreMockingDevUI : public engine::Component {};
class LocalizeToKeysDevUI : public engine::Component {};
class OmbrelPortfolioDevUI : public engine::Component {};

}  // namespace MirelStore
