#pragma once
// What parents see whose child played this app before it had screens for them.
#include "framework/parents/account/AccountGetStartedCoordinator.h"
#include "framework/parents/account/AccountViews.h"

namespace MirelStore {
class UrlDefinition;
}

namespace MirelBundleUserMigration {

class BundleUserMigrationGetStartedView : public MirelStore::AccountGetStartedView {};
class BundleUserMigrationInfoView : public MirelStore::ActionView {};

// Two boxes to tick, and pages to read first. A link without a page does nothing.
class BundleUserMigrationUpdatedPoliciesView : public MirelStore::AccountDataCollectionView {
 public:
  using Page = engine::Ref<MirelStore::UrlDefinition>;
  void Fields(engine::FieldVisitor& f) override;
  void Repaint() override;
  void OnDestroy() override;
  engine::Delegate<void(const std::string&, const Page&)>
      NavigateToUrlAction;  // what it is called, and where

 private:
  void BindPage(const engine::Ref<engine::Button>& button, const char* name, const Page& page);
  engine::Ref<engine::Button> m_PrivacyPolicyButton, m_TermsOfUseButton, m_LearnMoreButton;
  Page m_PrivacyPolicyUrlDefinition, m_TermsOfUseUrlDefinition, m_LearnMoreUrlDefinition;
};
class BundleUserMigrationUpdatedPoliciesNotAcceptedView : public MirelStore::ActionView {};

// --- An account for them

class BundleUserMigrationUpdateEmailView : public MirelStore::AccountMigrationUpdateEmailView {};
class BundleUserMigrationUpdatePasswordView : public MirelStore::AccountCreationView {};
class BundleUserMigrationSuccessView : public MirelStore::ActionView {};
class BundleUserMigrationUpdateAccountDetailsView : public MirelStore::ActionView {};

}  // namespace MirelBundleUserMigration
