#include "engine/core/Type.h"
#include "framework/parents/account/AccountContactUsCoordinator.h"
#include "framework/parents/account/AccountGetStartedCoordinator.h"
#include "framework/parents/account/AccountViews.h"

using engine::Types;

TYPES {
  using namespace MirelStore;
  Types::Add<AccountAboutBundleAccountsView>("MirelStore.AccountAboutBundleAccountsView");
  Types::Add<AccountAlreadyExistsView>("MirelStore.AccountAlreadyExistsView");
  Types::Add<AccountCheckEmailView>("MirelStore.AccountCheckEmailView");
  Types::Add<AccountContactUsView>("MirelStore.AccountContactUsView");
  Types::Add<AccountCreatePitchForcedView>("MirelStore.AccountCreatePitchForcedView");
  Types::Add<AccountCreatePitchView>("MirelStore.AccountCreatePitchView");
  Types::Add<AccountCreationView>("MirelStore.AccountCreationView");
  Types::Add<AccountDataCollectionView>("MirelStore.AccountDataCollectionView");
  Types::Add<AccountGetStartedKnownUserView>("MirelStore.AccountGetStartedKnownUserView");
  Types::Add<AccountGetStartedSignedInView>("MirelStore.AccountGetStartedSignedInView");
  Types::Add<AccountGetStartedView>("MirelStore.AccountGetStartedView");
  Types::Add<AccountMigrationCompletedView>("MirelStore.AccountMigrationCompletedView");
  Types::Add<AccountMigrationSetPasswordView>("MirelStore.AccountMigrationSetPasswordView");
  Types::Add<AccountMigrationUpdateEmailView>("MirelStore.AccountMigrationUpdateEmailView");
  Types::Add<AccountRequestDeletionCompleteView>("MirelStore.AccountRequestDeletionCompleteView");
  Types::Add<AccountRequestDeletionView>("MirelStore.AccountRequestDeletionView");
  Types::Add<AccountSignInEmailView>("MirelStore.AccountSignInEmailView");
  Types::Add<AccountSignInFromPreviousOneTimePasscodeView>(
      "MirelStore.AccountSignInFromPreviousOneTimePasscodeView");
  Types::Add<AccountSignInOneTimePasscodeView>("MirelStore.AccountSignInOneTimePasscodeView");
  Types::Add<AccountSignInPasswordView>("MirelStore.AccountSignInPasswordView");
  Types::Add<AccountSignOutConfirmView>("MirelStore.AccountSignOutConfirmView");
  Types::Add<AccountSingleSignOnConfirmationView>("MirelStore.AccountSingleSignOnConfirmationView");
  Types::Add<AccountTroubleConnectingFullscreenErrorView>(
      "MirelStore.AccountTroubleConnectingFullscreenErrorView");
  Types::Add<ActivityIndicatorSigningOutView>("MirelStore.ActivityIndicatorSigningOutView");
  Types::Add<ErrorAccountCreationConfirmPolicyAndTermsView>(
      "MirelStore.ErrorAccountCreationConfirmPolicyAndTermsView");
  Types::Add<ErrorAccountCreationInvalidPasswordView>("MirelStore.ErrorAccountCreationInvalidPasswordView");
  Types::Add<ErrorAccountCreationMissingPasswordView>("MirelStore.ErrorAccountCreationMissingPasswordView");
  Types::Add<ErrorAccountDataCollectionView>("MirelStore.ErrorAccountDataCollectionView");
  Types::Add<ErrorAccountInvalidEmailView>("MirelStore.ErrorAccountInvalidEmailView");
  Types::Add<ErrorAccountMissingEmailView>("MirelStore.ErrorAccountMissingEmailView");
  Types::Add<ErrorAccountSignInExpiredOneTimePasscodeView>(
      "MirelStore.ErrorAccountSignInExpiredOneTimePasscodeView");
  Types::Add<ErrorAccountSignInInvalidOneTimePasscodeView>(
      "MirelStore.ErrorAccountSignInInvalidOneTimePasscodeView");
  Types::Add<ErrorAccountSignInInvalidPasswordView>("MirelStore.ErrorAccountSignInInvalidPasswordView");
  Types::Add<ErrorAccountSignInMissingOneTimePasscodeView>(
      "MirelStore.ErrorAccountSignInMissingOneTimePasscodeView");
  Types::Add<ErrorAccountSignInMissingPasswordView>("MirelStore.ErrorAccountSignInMissingPasswordView");
  Types::Add<ErrorContactUsMissingDescriptionView>("MirelStore.ErrorContactUsMissingDescriptionView");
  Types::Add<ErrorContactUsMissingQuestionView>("MirelStore.ErrorContactUsMissingQuestionView");
  Types::Add<ErrorContactUsView>("MirelStore.ErrorContactUsView");
  Types::Add<ErrorPasscodeTooManyAttemptsView>("MirelStore.ErrorPasscodeTooManyAttemptsView");
}
