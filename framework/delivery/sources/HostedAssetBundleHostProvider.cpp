#include "framework/delivery/sources/HostedAssetBundleHostProvider.h"

#include "engine/content/Resources.h"
#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/net/WebRequest.h"
#include "engine/scene/Component.h"
#include "framework/base/values/JsonConvert.h"

using namespace engine;

namespace MirelCore {

static constexpr int64_t kLongestLookUp = 30000, kAnswerLasts = 15000;

static void Warn(const std::string& text) { Log::Warning("[HostedAssetBundleHostProvider] " + text); }

std::string HostedAssetBundleHostProvider::GetRequestUrl(const std::string& serverUrl) {
  if (serverUrl.empty()) return {};
  AppInfo info;
  CollectAppInfo(info);
  std::string url = serverUrl.substr(0, serverUrl.find_last_not_of('/') + 1) +
                    Format("/config/hab?appVersion={0}&locale={1}&platform={2}&bundleId={3}",
                           info[AppVersion], info[Locale], info[Platform], info[BundleId]);
  return info[ProductLine].empty() ? url : url + "&productLine=" + info[ProductLine];
}

std::shared_ptr<HostedAssetBundleHostProvider> HostedAssetBundleHostProvider::Start(Component& runner,
                                                                                    const std::string& url) {
  auto provider = std::make_shared<HostedAssetBundleHostProvider>();
  provider->m_State = HostProviderState::Running;
  provider->m_ExpiresAt = Clock::UtcMilliseconds() + kLongestLookUp;
  runner.StartRoutine(LookUp(provider, url));
  return provider;
}

bool HostedAssetBundleHostProvider::HasExpiredData() const { return Clock::UtcMilliseconds() > m_ExpiresAt; }

void HostedAssetBundleHostProvider::Cancel() {
  if (m_State != HostProviderState::Running) return;
  Warn("Cancelled state set");
  m_State = HostProviderState::Error;
}

void HostedAssetBundleHostProvider::End(HostProviderState state) {
  m_State = state;
  m_ExpiresAt = Clock::UtcMilliseconds() + kAnswerLasts;
}

Routine HostedAssetBundleHostProvider::LookUp(std::shared_ptr<HostedAssetBundleHostProvider> self,
                                              std::string url) {
  if (url.empty()) {
    self->End(HostProviderState::Error);
    Warn("Url is empty.");
    co_return;
  }
  Log::Info("[HostedAssetBundleHostProvider] Sending request: url = " + url);
  WebRequest request(url);
  request.Send();
  while (self->KeepWaiting() && request.KeepWaiting()) {
    if (Clock::UtcMilliseconds() > self->m_ExpiresAt) {
      Warn("Cancelling due to timeout...");
      self->Cancel();
    }
    co_await NextFrame();
  }
  if (!self->KeepWaiting()) co_return;  // cancelled
  if (request.Succeeded()) {
    self->ReadAnswer(request.Text());
    co_return;
  }
  self->End(HostProviderState::Error);
  Warn(Format("Request failed: status = {0}, error='{1}'", request.Status(), request.Error()));
}

namespace {
struct HostJson {
  std::string host;
  void Fields(FieldVisitor& f) { f("host", host); }
};
struct AnswerJson {
  HostJson hab;
  void Fields(FieldVisitor& f) { f("hab", hab); }
};
}  // namespace

void HostedAssetBundleHostProvider::ReadAnswer(const std::string& text) {
  try {
    m_HostName = MirelUtils::JsonConvert::DeserializeObject<AnswerJson>(text).hab.host;
    if (!m_HostName.empty() && !WebRequest::IsSecure(m_HostName)) {
      Warn("Bundles come by https only, not from " + m_HostName);
      m_HostName.clear();
    }
    Log::Info(Format("[HostedAssetBundleHostProvider] Request complete: hostname = {0} (rawdata = {1})",
                     m_HostName, text));
    End(HostProviderState::Complete);
  } catch (const std::exception&) {
    End(HostProviderState::Error);
    Warn("Request response parsing failed: data = " + text);
  }
}

void HostedAssetBundlePrefs_Generated::Fields(FieldVisitor& f) {
  f("m_DefaultHost", m_DefaultHost);
  f("m_HostProviderUrl", m_HostProviderUrl);
}

Ref<HostedAssetBundlePrefs_Generated> HostedAssetBundlePrefs_Generated::Instance() {
  static Ref<HostedAssetBundlePrefs_Generated> loaded;
  if (!loaded) loaded = Resources::Load<HostedAssetBundlePrefs_Generated>("HostedAssetBundlePrefs_Generated");
  if (!loaded) throw std::logic_error("Could not load HostedAssetBundlePrefs_Generated.");
  return loaded;
}

}  // namespace MirelCore
