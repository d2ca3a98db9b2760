/*
 * Adds the store's definitions, options and settings and the migration screens to the engine's
 * Types in a single call.
 */
#include "engine/core/Type.h"
#include "framework/parents/flows/migration/BundleUserMigrationViews.h"
#include "framework/parents/flows/services/Definitions.h"
#include "framework/parents/flows/settings/StorePrefs.h"

using engine::Types;

namespace MirelStore {

// The migration screens live in a namespace of their own, so the using directive is needed to list
// them here by their short names.
TYPES {
  using namespace MirelBundleUserMigration;
  Types::Add<DeepLinkDefinition, MirelStoreOptions, StorePrefs, StorePrefs_Generated, UrlDefinition,
             BundleUserMigrationGetStartedView, BundleUserMigrationInfoView, BundleUserMigrationSuccessView,
             BundleUserMigrationUpdateAccountDetailsView, BundleUserMigrationUpdateEmailView,
             BundleUserMigrationUpdatePasswordView, BundleUserMigrationUpdatedPoliciesNotAcceptedView,
             BundleUserMigrationUpdatedPoliciesView>();
}

}  // namespace MirelStore
