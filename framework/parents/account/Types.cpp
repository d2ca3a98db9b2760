/*
 * Registers the view classes of the parents' account with the engine's type list, in one call from
 * the TYPES block. What is named there are the finished screens, notices and errors; shared bases
 * such as AbstractAccountFormView and AddressActionView are left out. The two coordinator headers
 * are included for the contact and get-started views, which AccountViews.h doesn't declare.
 */
#include "engine/core/Type.h"
#include "framework/parents/account/AccountContactUsCoordinator.h"
#include "framework/parents/account/AccountGetStartedCoordinator.h"
#include "framework/parents/account/AccountViews.h"

using engine::Types;

namespace MirelStore {

// A new view class needs an entry here, even when its body is empty:
// AccountSignInFromPreviousOneTimePasscodeView adds nothing to its base, yet it is a type of its
// own.
TYPES {
  Types::Add<AccountAboutBundleAccountsView, AccountAlreadyExistsView, AccountCheckEmailView,
             AccountContactUsView, AccountCreatePitchForcedView, AccountCreatePitchView, AccountCreationView,
             AccountDataCollectionView, AccountGetStartedKnownUserView, AccountGetStartedSignedInView,
             AccountGetStartedView, AccountMigrationCompletedView, AccountMigrationSetPasswordView,
             AccountMigrationUpdateEmailView, AccountRequestDeletionCompleteView, AccountRequestDeletionView,
             AccountSignInEmailView, AccountSignInFromPreviousOneTimePasscodeView,
             AccountSignInOneTimePasscodeView, AccountSignInPasswordView, AccountSignInView,
             ErrorAccountSystemDownView, WebErrorView, AccountSignOutConfirmView,
             AccountSingleSignOnConfirmationView, AccountTroubleConnectingFullscreenErrorView,
             ActivityIndicatorSigningOutView, ErrorAccountCreationConfirmPolicyAndTermsView,
             ErrorAccountCreationInvalidPasswordView, ErrorAccountCreationMissingPasswordView,
             ErrorAccountDataCollectionView, ErrorAccountInvalidEmailView, ErrorAccountMissingEmailView,
             ErrorAccountSignInExpiredOneTimePasscodeView, ErrorAccountSignInInvalidOneTimePasscodeView,
             ErrorAccountSignInInvalidPasswordView, ErrorAccountSignInMissingOneTimePasscodeView,
             ErrorAccountSignInMissingPasswordView, ErrorContactUsMissingDescriptionView,
             ErrorContactUsMissingQuestionView, ErrorContactUsView, ErrorPasscodeTooManyAttemptsView,
             AccountForgotPasswordView>();
}

}  // namespace MirelStore
