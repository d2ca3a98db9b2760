#pragma once
// What developers are told about a problem: sections of JSON, one from each part of the app that has
// something to say. Nobody is sent anything unless somebody asks for it.
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Event.h"
#include "framework/base/objects/Singleton.h"
#include "framework/base/values/JsonConvert.h"

namespace MirelDebug {

class BugReport {
 public:
  // A section that is there already gets the new text, at its old place.
  template <class T>
  void Add(const std::string& key, const T& record) {
    AddText(key, MirelUtils::JsonConvert::SerializeObject(record));
  }
  std::string ToJsonString() const;

 private:
  void AddText(const std::string& key, std::string json);
  std::vector<std::pair<std::string, std::string>> m_Sections;
};

class BugReporter : public MirelCore::Singleton<BugReporter> {
 public:
  static constexpr const char* kObjectName = "BugReporter";
  static inline std::string WebApiHost = "https://api.example.com";

  engine::Event<BugReport&> OnCreateBugReport;
  BugReport CreateBugReport() const;  // throws what a listener throws
  void SendBugReport();               // one at a time
  bool IsSendingBugReport() const { return m_ExportRoutine.Running(); }

 private:
  static std::string GetExportUrl() { return WebApiHost + "/api/1.0/support/uploadConsoleLog"; }
  engine::Routine ExportAsync(std::string data, std::string url);
  void LogAnswer(int64_t status, const std::string& body) const;
  engine::Routine m_ExportRoutine;
};

}  // namespace MirelDebug
