#pragma once
// Asks the configuration service once where hosted bundles lie.
#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "engine/core/Routine.h"
#include "engine/scene/Asset.h"

namespace MirelCore {

enum class HostProviderState { Unknown, Running, Complete, Error };

class HostedAssetBundleHostProvider : public engine::Waitable {
 public:
  using AppInfo = std::map<std::string, std::string>;
  static constexpr const char *AppVersion = "AppVersion", *Locale = "Locale", *Platform = "Platform",
                              *BundleId = "BundleId", *ProductLine = "ProductLine";
  static inline engine::Delegate<void(AppInfo&)> CollectAppInfo;  // set at start-up

  static std::string GetRequestUrl(const std::string& serverUrl);  // empty for an empty one
  static std::shared_ptr<HostedAssetBundleHostProvider> Start(engine::Component& runner,
                                                              const std::string& url);

  bool KeepWaiting() override { return m_State == HostProviderState::Running; }
  HostProviderState State() const { return m_State; }
  const std::string& HostName() const { return m_HostName; }  // empty when the service gave none
  bool HasExpiredData() const;
  void Cancel();

 private:
  static engine::Routine LookUp(std::shared_ptr<HostedAssetBundleHostProvider> self, std::string url);
  void End(HostProviderState state);
  void ReadAnswer(const std::string& text);

  HostProviderState m_State = HostProviderState::Unknown;
  int64_t m_ExpiresAt = 0;  // UTC, milliseconds
  std::string m_HostName;
};

class HostedAssetBundlePrefs_Generated : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  static engine::Ref<HostedAssetBundlePrefs_Generated> Instance();  // throws when the store has none
  const std::string& DefaultHost() const { return m_DefaultHost; }
  const std::string& HostProviderUrl() const { return m_HostProviderUrl; }

 private:
  std::string m_DefaultHost, m_HostProviderUrl;
};

}  // namespace MirelCore
