/*
 * Collects a bug report from its listeners and uploads it as one JSON object. SendBugReport raises
 * OnCreateBugReport, where each listener adds sections, joins them with ToJsonString and starts
 * ExportAsync. That routine posts the text, waits, and writes the outcome to the log, where
 * LogAnswer tells success from refusal by the body of the answer.
 */
#include "framework/debug/reports/BugReporter.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/net/WebRequest.h"

using namespace engine;
using MirelUtils::JsonConvert;

namespace MirelDebug {

// --- The report

void BugReport::AddText(const std::string& key, std::string json) {
  auto found =
      std::find_if(m_Sections.begin(), m_Sections.end(), [&](const auto& s) { return s.first == key; });
  // A new key goes to the end, so sections stand in the order in which they were first added.
  if (found == m_Sections.end()) found = m_Sections.insert(found, {key, {}});
  found->second = std::move(json);
}

std::string BugReport::ToJsonString() const {
  std::string text = "{\n";
  for (const auto& [key, json] : m_Sections) {
    // Keys are unique here, so only the first section goes without a comma: a = 1 and b = 2 give
    // "a" : 1, then ,"b" : 2. The values are JSON already and aren't quoted again.
    if (key != m_Sections.front().first) text += ",";
    text += "\"" + key + "\" : " + json + "\n";
  }
  return text + "}\n";
}

BugReport BugReporter::CreateBugReport() const {
  BugReport report;
  for (const auto& listener : OnCreateBugReport.Handlers()) listener(report);
  return report;
}

// --- Its way to the makers

void BugReporter::SendBugReport() {
  // The report is built before the routine starts, so what a listener throws reaches the caller
  // and nothing is sent.
  if (!IsSendingBugReport())
    m_ExportRoutine = StartRoutine(ExportAsync(CreateBugReport().ToJsonString(), GetExportUrl()));
}

// Both texts are taken by value, as the routine outlives the call that started it.
Routine BugReporter::ExportAsync(std::string data, std::string url) {
  auto request = std::make_shared<WebRequest>(url, "POST");
  request->AddHeader("Content-Type", "application/json");
  request->SetBody(std::move(data));
  Log::Info(Format("[Export] Starting upload to {0}...", url), this);
  request->Send();
  co_await request;
  if (request->ConnectionFailed() || request->Status() >= 400)
    Log::Warning(Format("[Export] Upload failed: status = {0}", request->Error()), this);
  else
    LogAnswer(request->Status(), request->Text());
}

namespace {
struct ExportUploadResponse {
  int32_t status = 0;
  std::string errorTitle, errorDescription;
  void Fields(FieldVisitor& f) {
    f("status", status), f("errorTitle", errorTitle), f("errorDescription", errorDescription);
  }
};
}  // namespace

void BugReporter::LogAnswer(int64_t status, const std::string& body) const {
  ExportUploadResponse answer;
  try {
    answer = JsonConvert::DeserializeObject<ExportUploadResponse>(body);
  } catch (const std::exception&) {
    answer = {};  // it is shown as it came
  }
  // Success needs both: HTTP status 200 and a status of 1 in the body. A body that couldn't be
  // read has status 0 and no title, so it is logged whole by the next branch.
  if (answer.status == 1 && status == 200)
    Log::Info("[Export] Upload complete", this);
  else if (answer.errorTitle.empty())
    Log::Info(Format("[Export] Request failed: data = {0}", body), this);
  else
    Log::Info(Format("[Export] Request failed: error = {0}: {1}", answer.errorTitle, answer.errorDescription),
              this);
}

}  // namespace MirelDebug
