/*
 * Turns errors of the log and the crash of an earlier run into JSON reports and posts them to the
 * configured address. The constructor hooks Hear into the log; Hear passes each entry to the
 * handler before it, then lets Report build the attributes, choose and send. Requests under way
 * are kept in m_Running until CountAnswers moves them into the totals that Summary shows. The
 * crash takes a way of its own through SendLastCrash, which reads the file that CrashFile wrote.
 * Report, Summary and the attribute methods share one mutex.
 */
#include "framework/debug/reports/BacktraceClient.h"

#include <cxxabi.h>

#include <random>

#include "engine/core/Text.h"
#include "engine/core/Type.h"
#include "engine/device/Application.h"
#include "engine/device/Files.h"
#include "framework/base/objects/Singleton.h"
#include "framework/base/values/JsonConvert.h"

using namespace engine;

namespace MirelBacktrace {

// Counts the requests in m_Running. With 8 still unanswered, a ninth error is dropped, not queued.
static constexpr size_t kMostAtOnce = 8;  // while the service is slow, others are left out
static MirelBacktraceClient* current = nullptr;

namespace {
struct Sender : MirelCore::Singleton<Sender> {
  static constexpr const char* kObjectName = "BacktraceClient";
};
}  // namespace

MirelBacktraceClient::MirelBacktraceClient(BacktraceConfig config) : m_Config(std::move(config)) {
  const std::string& version = Application::Who().version;
  m_Attributes["version"] = version;
  const std::string path = Application::Where().data + "/crash.txt";
  if (auto sender = Sender::Instance()) sender->StartRoutine(SendLastCrash(path));
  // This only remembers the path and sets the signal handlers. The file itself is opened, and
  // emptied, when a crash happens, so the last crash can still be read by the routine above.
  CrashFile::Watch(path, version);
  // Must be set before the handler is: Hear goes through this pointer from the first entry on.
  current = this;
  m_Next = Log::SetHandler(&Hear);
}
MirelBacktraceClient::~MirelBacktraceClient() {
  Log::SetHandler(m_Next);
  CrashFile::EndWatch();
}

// Throws std::out_of_range for a key that was never set.
std::string MirelBacktraceClient::Get(const std::string& key) const {
  std::lock_guard lock(m_Access);
  return m_Attributes.at(key);
}
void MirelBacktraceClient::Set(const std::string& key, const std::string& value) {
  std::lock_guard lock(m_Access);
  m_Attributes[key] = value;
}
void MirelBacktraceClient::DisableSampling() {
  std::lock_guard lock(m_Access);
  m_IsSampling = false;
}

// --- Errors

void MirelBacktraceClient::Hear(LogKind kind, const std::string& text, const Object* context) {
  // The former handler comes first and gets all kinds, so the log is written whatever becomes of
  // the report.
  if (Log::Handler next = current->m_Next) next(kind, text, context);
  if (kind == LogKind::kWarning || kind == LogKind::kLog) return;
  try {
    current->Report(kind, context);
  } catch (const std::exception&) {
    // What can't be reported stands in the log all the same.
  }
}

void MirelBacktraceClient::Report(LogKind kind, const Object* context) {
  std::lock_guard lock(m_Access);
  // Only set while an exception is being handled on this thread. Otherwise the report is a plain
  // "error" with the stack of this call.
  const std::type_info* thrown = kind == LogKind::kException ? abi::__cxa_current_exception_type() : nullptr;
  Attributes report{{"kind", thrown ? ClassName(*thrown) : "error"},
                    {"stack", Join(thrown ? WhereItWasThrown() : WhereWeAre(), "\n")}};
  if (context) report["context"] = ClassName(typeid(*context));
  // Frees the places of finished requests before the limit is checked. The limit comes before
  // IsChosen, so that a fault left out for lack of room isn't noted as reported and can be sent
  // when it happens again.
  CountAnswers();
  if (m_Running.size() >= kMostAtOnce || !IsChosen(report)) return;
  m_Running.push_back(Send(std::move(report)));
}

// By lots of its own: play draws the same ones whether something is reported or not.
bool MirelBacktraceClient::IsChosen(const Attributes& report) {
  if (!m_IsSampling) return true;
  static std::minstd_rand lots{std::random_device()()};
  // The fault is noted before the lot is drawn, so each distinct one gets a single draw. At a rate
  // of 0.1 about one distinct fault in ten is sent, and one that lost isn't drawn again when it
  // recurs.
  return m_Reported.insert(report).second &&
         std::uniform_real_distribution<float>()(lots) < m_Config.samplingRate;
}

MirelBacktraceClient::Request MirelBacktraceClient::Send(Attributes report) const {
  // insert keeps keys that are there already, so a crash keeps the version it happened in, even if
  // the app has been updated since.
  report.insert(m_Attributes.begin(), m_Attributes.end());
  auto request = std::make_shared<WebRequest>(m_Config.address, "POST");
  request->AddHeader("Content-Type", "application/json");
  request->SetBody(MirelUtils::JsonConvert::SerializeObject(report));
  request->SetTimeout(30);
  request->Send();
  return request;
}

void MirelBacktraceClient::CountAnswers() {
  std::erase_if(m_Running, [this](const Request& request) {
    // Each request is counted once, as it leaves the list in the same pass.
    if (request->IsDone()) ++(request->Succeeded() ? m_Arrived : m_Failed);
    return request->IsDone();
  });
}

std::string MirelBacktraceClient::Summary() {
  std::lock_guard lock(m_Access);
  CountAnswers();
  return Format("Reports: {0} arrived, {1} failed, {2} on their way", m_Arrived, m_Failed, m_Running.size());
}

// --- The last crash

// It stays until it has arrived.
Routine MirelBacktraceClient::SendLastCrash(std::string path) {
  co_await NextFrame();  // by then all attributes are set
  std::optional<std::string> text = Files::Read(path);
  if (!text) co_return;
  CrashFile::Crash crash = CrashFile::Read(*text);
  // Sent directly, so neither the sampling nor the limit applies, and Summary doesn't count it.
  Request request =
      Send({{"kind", crash.signal}, {"version", crash.version}, {"stack", Join(crash.stack, "\n")}});
  co_await request;
  if (request->Succeeded())
    Files::Delete(path);
  else
    Log::Warning("[Backtrace] The last crash is kept, as it couldn't be reported: " + request->Error());
}

}  // namespace MirelBacktrace
