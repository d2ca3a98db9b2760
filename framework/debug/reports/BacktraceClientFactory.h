#pragma once
// The client that reports errors and crashes: made once, after the first parent has passed the gate. Who needs
// it earlier waits here.
#include <memory>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "framework/debug/reports/BacktraceClient.h"

namespace MirelBacktrace {

// On the platform's settings template. Without it, or without an address, nobody is told anything:
//   MirelBacktraceConfig: {backtraceConfig: {address: https://reports.example.com/errors, samplingRate: 0.1}}
class MirelBacktraceConfig : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_BacktraceConfig", m_BacktraceConfig); }
  const MirelBacktrace::BacktraceConfig& BacktraceConfig() const { return m_BacktraceConfig; }

 private:
  MirelBacktrace::BacktraceConfig m_BacktraceConfig;
};

class BacktraceClientFactory {
 public:
  using Waiter = engine::Delegate<void(IMirelBacktraceClient&)>;
  static BacktraceClientFactory& Instance();
  void Initialize();
  void WhenClientInitialized(Waiter callback);  // at once when there is one, else when it is made
  std::string Summary() const { return m_Client ? m_Client->Summary() : ""; }
  // The silent one without an address, or with one that isn't safe.
  static std::unique_ptr<IMirelBacktraceClient> ClientFor(const BacktraceConfig& config);

 private:
  std::unique_ptr<IMirelBacktraceClient> m_Client;
  engine::Event<IMirelBacktraceClient&> m_OnInitialize;
};

class AddDefaultAttributes {
 public:
  static void RuntimeInitialize();
};

}  // namespace MirelBacktrace
