#include "engine/core/Type.h"
#include "framework/parents/flows/migration/BundleUserMigrationViews.h"
#include "framework/parents/flows/services/Definitions.h"
#include "framework/parents/flows/settings/StorePrefs.h"

using engine::Types;

TYPES {
  using namespace MirelStore;
  using namespace MirelBundleUserMigration;
  Types::Add<DeepLinkDefinition>("MirelStore.DeepLinkDefinition");
  Types::Add<MirelStoreOptions>("MirelStore.MirelStoreOptions");
  Types::Add<StorePrefs>("MirelStore.StorePrefs");
  Types::Add<UrlDefinition>("MirelStore.UrlDefinition");
  Types::Add<BundleUserMigrationGetStartedView>("MirelBundleUserMigration.BundleUserMigrationGetStartedView");
  Types::Add<BundleUserMigrationInfoView>("MirelBundleUserMigration.BundleUserMigrationInfoView");
  Types::Add<BundleUserMigrationSuccessView>("MirelBundleUserMigration.BundleUserMigrationSuccessView");
  Types::Add<BundleUserMigrationUpdateAccountDetailsView>(
      "MirelBundleUserMigration.BundleUserMigrationUpdateAccountDetailsView");
  Types::Add<BundleUserMigrationUpdateEmailView>(
      "MirelBundleUserMigration.BundleUserMigrationUpdateEmailView");
  Types::Add<BundleUserMigrationUpdatePasswordView>(
      "MirelBundleUserMigration.BundleUserMigrationUpdatePasswordView");
  Types::Add<BundleUserMigrationUpdatedPoliciesNotAcceptedView>(
      "MirelBundleUserMigration.BundleUserMigrationUpdatedPoliciesNotAcceptedView");
  Types::Add<BundleUserMigrationUpdatedPoliciesView>(
      "MirelBundleUserMigration.BundleUserMigrationUpdatedPoliciesView");
}
