/*
 * Loads the store's two settings assets and ties their fields to the names used in content. Each
 * is loaded on first use and then held in a static Ref, so later callers share one object. A
 * caller who can do without the main settings uses Find; Instance throws instead of returning
 * null.
 */
#include "framework/parents/flows/settings/StorePrefs.h"

#include "engine/content/Resources.h"

using namespace engine;

namespace MirelStore {

// The quoted names are the keys handed to the visitor. A member can be renamed freely, but its key
// must stay the one that the stored settings use.
void StoreAccountPrefs::Fields(FieldVisitor& f) {
  f("m_MaxCreationTroubleConnectingErrorsCount", MaxCreationTroubleConnectingErrorsCount);
  f("m_MaxSignInTroubleConnectingErrorsCount", MaxSignInTroubleConnectingErrorsCount);
  f("m_MaxAccountCreationSkippedCount", MaxAccountCreationSkippedCount);
  f("m_AccountPrivacyPolicyUrl", AccountPrivacyPolicyUrl);
  f("m_AccountTermsOfUseUrl", AccountTermsOfUseUrl);
  f("m_EnableAccountMigration", EnableAccountMigration);
  f("m_SingleSignOnProductLine", SingleSignOnProductLine);
}

// --- All of them

Ref<StorePrefs> StorePrefs::Find() {
  static Ref<StorePrefs> instance;
  // A failed load isn't remembered: the Ref stays empty and the next call tries again.
  if (!instance) instance = Resources::Load<StorePrefs>("MirelStore/StorePrefs_Persistant");
  return instance;
}
Ref<StorePrefs> StorePrefs::Instance() {
  if (Ref<StorePrefs> prefs = Find()) return prefs;
  throw std::logic_error("Could not load StorePrefs_Persistant.asset");
}

Ref<StorePrefs_Generated> StorePrefs_Generated::Instance() {
  static Ref<StorePrefs_Generated> instance;
  if (!instance) instance = Resources::Load<StorePrefs_Generated>("MirelStore/StorePrefs_Generated");
  if (!instance) throw std::logic_error("Could not load StorePrefs_Generated.asset");
  return instance;
}

void StorePrefs::Fields(FieldVisitor& f) {
  f("m_ViewsPrefs", Views);
  f("m_AccountPrefs", Account);
  f("m_SharePrefs", Share);
  // Here the key and the member differ in more than the prefix, so one can't be derived from the
  // other.
  f("m_BundlesAppsPrefs", StoreBundlesAppsPrefs);
  f("m_ParentalLockPrefs", StoreParentalLockPrefs);
  f("m_WebServiceProductionPrefs", m_WebServiceProductionPrefs);
  f("m_WebServiceStagingPrefs", m_WebServiceStagingPrefs);
  f("m_WebServiceDevelopmentPrefs", m_WebServiceDevelopmentPrefs);
  f("m_StoreOfflineWebConfigsPrefs", StoreOfflineWebConfigsPrefs);
  f("m_MockPreset", MockPreset);
}

// Returns a reference into this asset, so the caller must not keep it longer than the asset lives.
// Development has no case of its own and is served by the default.
const StoreWebServicePrefs& StorePrefs::GetWebServicePrefs(StoreEnvironment environment) const {
  switch (environment) {
    case StoreEnvironment::Production:
      return m_WebServiceProductionPrefs;
    case StoreEnvironment::Staging:
      return m_WebServiceStagingPrefs;
    default:
      return m_WebServiceDevelopmentPrefs;
  }
}

}  // namespace MirelStore
