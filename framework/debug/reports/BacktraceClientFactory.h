#pragma once
// The client that reports crashes: made once, after the first parent has passed the gate. Who needs it
// earlier waits here.
#include <map>
#include <memory>
#include <string>

#include "engine/core/Event.h"

namespace MirelBacktrace {

class IMirelBacktraceClient {
 public:
  virtual ~IMirelBacktraceClient() = default;
  virtual std::string Get(const std::string& key) const = 0;  // an attribute of all reports
  virtual void Set(const std::string& key, const std::string& value) = 0;
  virtual void DisableSampling() = 0;  // everything is reported from now on
};

// For devices without the service: keeps the attributes and reports nothing.
class DisabledBacktraceClient : public IMirelBacktraceClient {
 public:
  std::string Get(const std::string& key) const override { return m_Attributes.at(key); }
  void Set(const std::string& key, const std::string& value) override { m_Attributes[key] = value; }
  void DisableSampling() override {}

 private:
  std::map<std::string, std::string> m_Attributes;
};

class BacktraceClientFactory {
 public:
  using Waiter = engine::Delegate<void(IMirelBacktraceClient&)>;
  static BacktraceClientFactory& Instance();
  void Initialize();
  void WhenClientInitialized(Waiter callback);  // at once when there is one, else when it is made

 private:
  std::unique_ptr<IMirelBacktraceClient> m_Client;
  engine::Event<IMirelBacktraceClient&> m_OnInitialize;
};

class AddDefaultAttributes {
 public:
  static void RuntimeInitialize();
};

}  // namespace MirelBacktrace
