/*
 * Makes the one client of the run and hands it to whoever asked for it. WhenClientInitialized
 * either calls back at once or keeps the callback until Initialize has chosen between the
 * reporting client and the silent one. AddDefaultAttributes uses this to set the environment,
 * whichever of the two runs first.
 */
#include "framework/debug/reports/BacktraceClientFactory.h"

#include "engine/core/Log.h"
#include "engine/net/WebRequest.h"
#include "framework/debug/reports/CrashTest.h"
#include "framework/delivery/platform/PlatformSettings.h"

using namespace engine;

namespace MirelBacktrace {

// Never destroyed: the log has errors until the very end.
BacktraceClientFactory& BacktraceClientFactory::Instance() {
  static BacktraceClientFactory& factory = *new BacktraceClientFactory;
  return factory;
}

std::unique_ptr<IMirelBacktraceClient> BacktraceClientFactory::ClientFor(const BacktraceConfig& config) {
  if (config.address.empty()) return std::make_unique<DisabledBacktraceClient>();
  if (WebRequest::IsSecure(config.address)) return std::make_unique<MirelBacktraceClient>(config);
  Log::Warning("[Backtrace] Errors are reported by https only, not to " + config.address);
  return std::make_unique<DisabledBacktraceClient>();
}

void BacktraceClientFactory::Initialize() {
  // A second call changes nothing, so the plain pointer captured below stays valid for as long as
  // the factory lives.
  if (m_Client) return;
  Ref<MirelBacktraceConfig> settings = MirelPlatform::PlatformUtil::GetSettings<MirelBacktraceConfig>();
  // Without settings the default config has an empty address, which leads to the silent client.
  m_Client = ClientFor(settings ? settings->BacktraceConfig() : BacktraceConfig());
  MirelDebug::CrashTest::WillAppear.Add([client = m_Client.get()] { client->DisableSampling(); });
  // m_Client is set by now, so a waiter that asks again in its callback is served at once.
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
    client.Set("environment", NameOf(MirelPlatform::PlatformUtil::ActiveEnvironment));
  });
}

}  // namespace MirelBacktrace
