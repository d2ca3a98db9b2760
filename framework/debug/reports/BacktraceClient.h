#pragma once
// Who tells the makers of errors and crashes. A report says where in the program something went wrong and what
// kind of fault it was, never in which words: those can hold what a family has typed.
#include <atomic>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/net/WebRequest.h"
#include "framework/debug/reports/CrashFile.h"

namespace MirelBacktrace {

class IMirelBacktraceClient {
 public:
  virtual ~IMirelBacktraceClient() = default;
  virtual std::string Get(const std::string& key) const = 0;  // an attribute of all reports
  virtual void Set(const std::string& key, const std::string& value) = 0;
  virtual void DisableSampling() = 0;           // everything is reported from now on
  virtual std::string Summary() { return {}; }  // for developers: what became of the reports
};

// Without an address: keeps the attributes and reports nothing.
class DisabledBacktraceClient : public IMirelBacktraceClient {
 public:
  std::string Get(const std::string& key) const override { return m_Attributes.at(key); }
  void Set(const std::string& key, const std::string& value) override { m_Attributes[key] = value; }
  void DisableSampling() override {}

 private:
  std::map<std::string, std::string> m_Attributes;
};

struct BacktraceConfig {
  std::string address;
  float samplingRate = 1;  // how many of the errors are reported. Crashes all are.
  void Fields(engine::FieldVisitor& f) { f("address", address), f("samplingRate", samplingRate); }
};

// Hears the errors of the log, and reports each fault once a run. A crash is kept and reported when the next client is made.
class MirelBacktraceClient : public IMirelBacktraceClient {
 public:
  explicit MirelBacktraceClient(BacktraceConfig config);
  ~MirelBacktraceClient() override;
  std::string Get(const std::string& key) const override;
  void Set(const std::string& key, const std::string& value) override;
  void DisableSampling() override;
  std::string Summary() override;

 private:
  using Attributes = std::map<std::string, std::string>;
  using Request = std::shared_ptr<engine::WebRequest>;
  static void Hear(engine::LogKind kind, const std::string& text, const engine::Object* context);
  void Report(engine::LogKind kind, const engine::Object* context);
  bool IsChosen(const Attributes& report);
  void CountAnswers();
  Request Send(Attributes report) const;
  engine::Routine SendLastCrash(std::string path);

  mutable std::mutex m_Access;  // errors come from any thread
  BacktraceConfig m_Config;
  Attributes m_Attributes;
  bool m_IsSampling = true;
  std::set<Attributes> m_Reported;
  std::vector<Request> m_Running;
  int m_Arrived = 0, m_Failed = 0;
  std::atomic<engine::Log::Handler> m_Next = nullptr;  // not yet, when another thread logs at once
};

}  // namespace MirelBacktrace
