/*
 * Keeps one request for the store's configuration and gives it to everyone who asks until it is
 * cleared. The sections are read from the completed answer or, failing that, from a local default.
 * ConfigModel adds the request to the server and remembers the last version that parents were told
 * about.
 */
#include "framework/parents/flows/model/ConfigModel.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Preferences.h"
#include "framework/base/values/DateTimeUtil.h"
#include "framework/delivery/platform/PlatformSettings.h"
#include "framework/parents/flows/services/StoreContext.h"
#include "framework/parents/flows/settings/PlayerPrefsUtil.h"

using namespace engine;

namespace MirelStore {

IConfigModel::Operation IConfigModel::DefineFlow() {
  // The operation is shared whatever its state, so a failed one is also returned until ClearData
  // drops it.
  if (!m_DefineFlowOperation) m_DefineFlowOperation = CreateDefineFlowOperation();
  return m_DefineFlowOperation;
}

void IConfigModel::ClearData() {
  // Other callers may still hold the operation, so it is cancelled and not just released.
  if (m_DefineFlowOperation) m_DefineFlowOperation->Cancel();
  m_DefineFlowOperation = nullptr;
}

bool IConfigModel::HasExpiredData() const {
  if (!m_DefineFlowOperation) return false;
  switch (m_DefineFlowOperation->State()) {
    case OperationState::Running:
    case OperationState::Complete: {
      int64_t expires = m_DefineFlowOperation->ExpiresAt();
      // An expiry at MinValue never counts as past. Otherwise the moment itself is still valid:
      // with an expiry of 1000, the data has expired at 1001 but not at 1000.
      return expires > MirelUtils::DateTimeUtil::MinValue && expires < MirelUtils::DateTimeUtil::UtcNow();
    }
    case OperationState::Error:
      // A failed request counts as expired whatever its expiry time.
      return true;
    case OperationState::Unknown:
      break;
  }
  return false;
}

// --- The answer's sections

template <class Section>
std::optional<Section> IConfigModel::Get(Section StoreDefineFlow::*section, const char* name) {
  // Decided anew at each call: a section read while the request runs comes from the default, and
  // the same call after completion gives the server's.
  if (m_DefineFlowOperation && m_DefineFlowOperation->State() == OperationState::Complete)
    return m_DefineFlowOperation->Flow().*section;
  // The default is kept once found; if there was none, it is asked for again at the next call.
  if (!m_DefaultStoreDefineFlow) m_DefaultStoreDefineFlow = GetDefaultDefineFlowFunc();
  if (!m_DefaultStoreDefineFlow) return {};
  Log::Warning(Format("[{0}] Using local {0}.", name), StoreContext::Store());
  return (*m_DefaultStoreDefineFlow).*section;
}

std::optional<SettingsFlow> IConfigModel::SettingsFlow() {
  return Get(&StoreDefineFlow::SettingsFlow, "SettingsFlow");
}
std::optional<UpdateVersionFlow> IConfigModel::UpdateVersionFlow() {
  return Get(&StoreDefineFlow::UpdateVersionFlow, "UpdateVersionFlow");
}
std::optional<ABTestListConfiguration> IConfigModel::ABTestListConfiguration() {
  return Get(&StoreDefineFlow::ABTestListConfiguration, "ABTestListConfiguration");
}
std::optional<PortfolioConfiguration> IConfigModel::PortfolioConfiguration() {
  return Get(&StoreDefineFlow::PortfolioConfiguration, "PortfolioConfiguration");
}

// --- The app's own

std::string ConfigModel::LastUpdateVersionDisplayedKey() {
  return PlayerPrefsUtil::AppendPlayerPrefsPrefix("{0}.Store.StoreModel.LastUpdateVersionDisplayed");
}
std::string ConfigModel::LastUpdateVersionDisplayed() const {
  return Preferences::GetString(LastUpdateVersionDisplayedKey());
}
void ConfigModel::SetLastUpdateVersionDisplayed(const std::string& version) {
  // An empty version removes the entry; IsWorthTelling uses this to forget what was told.
  if (version.empty()) return Preferences::Delete(LastUpdateVersionDisplayedKey());
  Preferences::SetString(LastUpdateVersionDisplayedKey(), version);
  Preferences::Save();
}

IConfigModel::Operation ConfigModel::CreateDefineFlowOperation() {
  // The address depends on the active platform as well as on the configured server.
  return DefineFlowOperation::Start(
      DefineFlowOperation::GetUrl(m_ServerUrl, MirelPlatform::PlatformUtil::ActivePlatform));
}

}  // namespace MirelStore
