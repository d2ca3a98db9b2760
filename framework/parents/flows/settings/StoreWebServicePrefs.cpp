/*
 * Chooses the client id, the product line and the offline copy of the flow definition that apply
 * on the active platform. For the first two, the platform's options win over the values stored
 * here, and an empty option counts as not set. The offline copy is parsed anew on each call.
 */
#include "framework/parents/flows/settings/StoreWebServicePrefs.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "framework/delivery/platform/PlatformSettings.h"
#include "framework/parents/flows/services/Definitions.h"
#include "framework/parents/flows/services/StoreContext.h"

using namespace engine;
using MirelPlatform::Platform;
using MirelPlatform::PlatformUtil;

namespace MirelStore {

void StoreWebServicePrefs::Fields(FieldVisitor& f) {
  f("m_ClientIds", m_ClientIds);
  f("m_ServerUrl", m_ServerUrl);
  f("m_ConfigProductLine", m_ConfigProductLine);
}

std::string StoreWebServicePrefs::ConfigProductLine() const {
  Ref<MirelStoreOptions> options = MirelStoreOptionsUtil::GetCurrentOptions();
  return options && !options->ProductLine().empty() ? options->ProductLine() : m_ConfigProductLine;
}

std::string StoreWebServicePrefs::ClientId() const {
  Ref<MirelStoreOptions> options = MirelStoreOptionsUtil::GetCurrentOptions();
  if (options && !options->ClientId().empty()) return options->ClientId();
  // Two passes make the order of the list irrelevant between platforms: an entry for Unknown that
  // stands first still loses to one for the active platform. Within a pass the first match is
  // taken, even if its id is empty.
  for (Platform platform : {PlatformUtil::ActivePlatform, Platform::Unknown})
    for (const PlatformClientId& entry : m_ClientIds)
      if (entry.m_Platform == platform) return entry.m_ClientId;
  return {};
}

std::optional<StoreDefineFlow> StoreOfflineWebConfigsPrefs::GetOfflineDefineFlow() const {
  return GetOfflineDefineFlowJson(PlatformUtil::ActivePlatform);
}

std::optional<StoreDefineFlow> StoreOfflineWebConfigsPrefs::GetOfflineDefineFlowJson(
    Platform platform) const {
  for (const OfflineWebConfig& config : m_OfflineWebConfigs) {
    if (config.m_Platform != platform) continue;
    // The first entry for the platform decides. If its text is missing or empty the search ends
    // here, and a later entry for the same platform isn't tried.
    if (!config.m_OfflineDefineFlow || config.m_OfflineDefineFlow->Text().empty()) return {};
    try {
      return StoreDefineFlow::FromJson(config.m_OfflineDefineFlow->Text());
    } catch (const std::exception& wrong) {
      // A copy that can't be parsed is logged and then treated like a missing one, so callers have
      // just one case to handle.
      Log::Error(
          Format("[StoreOfflineWebConfigsPrefs] Could not parse offline define flow! {0}", wrong.what()),
          StoreContext::Store());
      return {};
    }
  }
  return {};
}

}  // namespace MirelStore
