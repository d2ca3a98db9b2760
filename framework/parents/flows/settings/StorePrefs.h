#pragma once
// The settings of everything that parents see. Each group belongs to who reads it.
#include <string>
#include <vector>

#include "engine/scene/Asset.h"
#include "framework/parents/flows/settings/StoreViewsPrefs.h"
#include "framework/parents/flows/settings/StoreWebServicePrefs.h"
#include "framework/parents/promo/otherapps/StoreBundlesAppsPrefs.h"

namespace MirelStore {

enum class StoreEnvironment { Production, Staging, Development };

// Of the gate that asks for a year of birth.
struct StoreParentalLockPrefs {
  int MaxAge = 130, MinAge = 18;
  float TimeoutInSeconds = 0;  // without a touch; 0: never
  int MaxFailedAttempts = 3;   // 0: no limit
  void Fields(engine::FieldVisitor& f) {
    f("m_MaxAge", MaxAge), f("m_MinAge", MinAge);
    f("m_TimeoutInSeconds", TimeoutInSeconds), f("m_MaxFailedAttempts", MaxFailedAttempts);
  }
};

struct StoreAccountPrefs {
  int MaxCreationTroubleConnectingErrorsCount = 2, MaxSignInTroubleConnectingErrorsCount = 5;
  int MaxAccountCreationSkippedCount = 2;
  std::string AccountPrivacyPolicyUrl, AccountTermsOfUseUrl;
  bool EnableAccountMigration = false;
  std::string SingleSignOnProductLine;
  void Fields(engine::FieldVisitor& f);
};

// Of invitations to friends.
struct StoreSharePrefs {
  bool EnableInviteUrlGeneration = false;  // or else everybody gets the same link
  std::string DefaultInviteUrl;
  engine::Ref<MirelLocalization::LocalizedStringDefinition> InviteText;
  void Fields(engine::FieldVisitor& f) {
    f("m_EnableInviteUrlGeneration", EnableInviteUrlGeneration), f("m_DefaultInviteUrl", DefaultInviteUrl);
    f("m_InviteText", InviteText);
  }
};

class StorePrefs : public engine::Asset {
 public:
  static engine::Ref<StorePrefs> Instance();  // throws std::logic_error when the app has none
  static engine::Ref<StorePrefs> Find();      // or gives none
  static constexpr StoreEnvironment Environment = StoreEnvironment::Production;
  void Fields(engine::FieldVisitor& f) override;

  StoreViewsPrefs Views;
  StoreAccountPrefs Account;
  StoreSharePrefs Share;
  MirelStore::StoreBundlesAppsPrefs StoreBundlesAppsPrefs;
  MirelStore::StoreParentalLockPrefs StoreParentalLockPrefs;
  MirelStore::StoreOfflineWebConfigsPrefs StoreOfflineWebConfigsPrefs;
  std::string MockPreset;
  const StoreWebServicePrefs& WebService() const { return m_WebServiceProductionPrefs; }
  const StoreWebServicePrefs& GetWebServicePrefs(StoreEnvironment environment) const;

 private:
  StoreWebServicePrefs m_WebServiceProductionPrefs, m_WebServiceStagingPrefs, m_WebServiceDevelopmentPrefs;
};

// What the build was made for, as the build's tools wrote it. The app speaks with the production servers all the
// same: see StorePrefs::Environment.
class StorePrefs_Generated : public engine::Asset {
 public:
  static engine::Ref<StorePrefs_Generated> Instance();  // throws std::logic_error when the app has none
  void Fields(engine::FieldVisitor& f) override { f("m_Environment", m_Environment); }
  StoreEnvironment Environment() const { return m_Environment; }

 private:
  StoreEnvironment m_Environment{};
};

}  // namespace MirelStore
