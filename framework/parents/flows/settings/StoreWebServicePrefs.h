#pragma once
// Where the makers' server is, and as whom the app speaks with it; and what it would say, for when it can't
// be reached.
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Asset.h"
#include "framework/delivery/platform/Platform.h"
#include "framework/parents/flows/requests/FlowConfiguration.h"

namespace MirelStore {

class StoreWebServicePrefs {
 public:
  void Fields(engine::FieldVisitor& f);
  const std::string& ServerUrl() const { return m_ServerUrl; }
  // The platform's own options come first.
  std::string ConfigProductLine() const;
  std::string ClientId() const;

 private:
  struct PlatformClientId {
    MirelPlatform::Platform m_Platform = MirelPlatform::Platform::Unknown;
    std::string m_ClientId;
    void Fields(engine::FieldVisitor& f) { f("m_Platform", m_Platform), f("m_ClientId", m_ClientId); }
  };
  std::vector<PlatformClientId> m_ClientIds;  // the one of the platform Unknown is for all others
  std::string m_ServerUrl, m_ConfigProductLine;
};

class StoreOfflineWebConfigsPrefs {
 public:
  void Fields(engine::FieldVisitor& f) { f("m_OfflineWebConfigs", m_OfflineWebConfigs); }
  // None when there is no copy for the platform, or it can't be read.
  std::optional<StoreDefineFlow> GetOfflineDefineFlow() const;
  std::optional<StoreDefineFlow> GetOfflineDefineFlowJson(MirelPlatform::Platform platform) const;

 private:
  struct OfflineWebConfig {
    MirelPlatform::Platform m_Platform = MirelPlatform::Platform::Unknown;
    engine::Ref<engine::TextAsset> m_OfflineDefineFlow;
    void Fields(engine::FieldVisitor& f) {
      f("m_Platform", m_Platform), f("m_OfflineDefineFlow", m_OfflineDefineFlow);
    }
  };
  std::vector<OfflineWebConfig> m_OfflineWebConfigs;
};

}  // namespace MirelStore
