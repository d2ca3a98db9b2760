#include "framework/debug/reports/BacktraceClientFactory.h"

#include "framework/debug/reports/CrashTest.h"
#include "framework/delivery/platform/PlatformSettings.h"

namespace MirelBacktrace {

BacktraceClientFactory& BacktraceClientFactory::Instance() {
  static BacktraceClientFactory factory;
  return factory;
}

void BacktraceClientFactory::Initialize() {
  if (m_Client) return;
  m_Client = std::make_unique<DisabledBacktraceClient>();
  MirelDebug::CrashTest::WillAppear.Add([client = m_Client.get()] { client->DisableSampling(); });
  m_OnInitialize(*m_Client);
  m_OnInitialize.Clear();
}

void BacktraceClientFactory::WhenClientInitialized(Waiter callback) {
  if (m_Client)
    callback(*m_Client);
  else
    m_OnInitialize.Add(std::move(callback));
}

void AddDefaultAttributes::RuntimeInitialize() {
  BacktraceClientFactory::Instance().WhenClientInitialized([](IMirelBacktraceClient& client) {
    client.Set("environment", engine::NameOf(MirelPlatform::PlatformUtil::ActiveEnvironment));
  });
}

}  // namespace MirelBacktrace
