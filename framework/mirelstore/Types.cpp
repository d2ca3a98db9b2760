#include "engine/core/Type.h"
#include "framework/mirelstore/account/AccountContactUsCoordinator.h"
#include "framework/mirelstore/account/AccountGetStartedCoordinator.h"
#include "framework/mirelstore/crossappnavigation/CrossAppNavigationBanner.h"
#include "framework/mirelstore/crossappnavigation/CrossAppNavigationCoordinator.h"
#include "framework/mirelstore/dev/StoreDevPages.h"
#include "framework/mirelstore/dev/StoreLocalizationViewController.h"
#include "framework/mirelstore/forms/FormInputNavigation.h"
#include "framework/mirelstore/forms/FormItem.h"
#include "framework/mirelstore/forms/FormOneTimePasscodeInput.h"
#include "framework/mirelstore/forms/HostInputEventDetector.h"
#include "framework/mirelstore/layout/KeyboardFocus.h"
#include "framework/mirelstore/layout/ReadingDirection.h"
#include "framework/mirelstore/layout/ScreenLayout.h"
#include "framework/mirelstore/migration/BundleUserMigrationViews.h"
#include "framework/mirelstore/portfolios/CenteredGridLayoutGroup.h"
#include "framework/mirelstore/portfolios/LayoutBalancers.h"
#include "framework/mirelstore/portfolios/PortfolioComponents.h"
#include "framework/mirelstore/prefs/StorePrefs.h"
#include "framework/mirelstore/services/Definitions.h"
#include "framework/mirelstore/texts/LocalizedTextComponent.h"
#include "framework/mirelstore/texts/TextFitting.h"
#include "framework/mirelstore/texts/TextUnderline.h"
#include "framework/mirelstore/views/ActivityIndicatorView.h"
#include "framework/mirelstore/views/ErrorViews.h"
#include "framework/mirelstore/views/NoticeViews.h"
#include "framework/mirelstore/views/ParentalLockView.h"
#include "framework/mirelstore/views/RootViewController.h"
#include "framework/mirelstore/views/ViewAnimation.h"
#include "framework/mirelstore/views/ViewListener.h"
#include "framework/mirelstore/widgets/Graphics.h"
#include "framework/mirelstore/widgets/LayoutSwitcher.h"
#include "framework/mirelstore/widgets/Media.h"
#include "framework/mirelstore/widgets/PageProvider.h"
#include "framework/mirelstore/widgets/SegmentSpinner.h"
#include "framework/mirelstore/widgets/SmallWidgets.h"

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
  Types::Add<ActionViewBase>("MirelStore.ActionViewBase");
  Types::Add<ActivityIndicator>("MirelStore.ActivityIndicator");
  Types::Add<ActivityIndicatorConnectingView>("MirelStore.ActivityIndicatorConnectingView");
  Types::Add<ActivityIndicatorSigningOutView>("MirelStore.ActivityIndicatorSigningOutView");
  Types::Add<ActivityIndicatorView>("MirelStore.ActivityIndicatorView");
  Types::Add<AgeVerificationParentalLockView>("MirelStore.AgeVerificationParentalLockView");
  Types::Add<AnimateToNormalizedY>("MirelStore.AnimateToNormalizedY");
  Types::Add<AnimateToTopOfKeyboard>("MirelStore.AnimateToTopOfKeyboard");
  Types::Add<BackgroundView>("MirelStore.BackgroundView");
  Types::Add<BundlesLaunchInfoView>("MirelStore.BundlesLaunchInfoView");
  Types::Add<ButtonLongPress>("MirelStore.ButtonLongPress");
  Types::Add<CircularLoadingSpinner>("MirelStore.CircularLoadingSpinner");
  Types::Add<CollapsibleHeader>("MirelStore.CollapsibleHeader");
  Types::Add<DeepLinkDefinition>("MirelStore.DeepLinkDefinition");
  Types::Add<DirectionHint>("MirelStore.DirectionHint");
  Types::Add<DisableScrollOnFormFocus>("MirelStore.DisableScrollOnFormFocus");
  Types::Add<DropDownFormItem>("MirelStore.DropDownFormItem");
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
  Types::Add<ErrorGenericView>("MirelStore.ErrorGenericView");
  Types::Add<ErrorNoInternetRetryView>("MirelStore.ErrorNoInternetRetryView");
  Types::Add<ErrorNoInternetView>("MirelStore.ErrorNoInternetView");
  Types::Add<ErrorPasscodeTooManyAttemptsView>("MirelStore.ErrorPasscodeTooManyAttemptsView");
  Types::Add<ErrorTroubleConnectingView>("MirelStore.ErrorTroubleConnectingView");
  Types::Add<FigmaToHostTextfieldComponent>("MirelStore.FigmaToHostTextfieldComponent");
  Types::Add<FormEmailInput>("MirelStore.FormEmailInput");
  Types::Add<FormInput>("MirelStore.FormInput");
  Types::Add<FormInputNavigation>("MirelStore.FormInputNavigation");
  Types::Add<FormOneTimePasscodeInput>("MirelStore.FormOneTimePasscodeInput");
  Types::Add<FormPasswordInput>("MirelStore.FormPasswordInput");
  Types::Add<FormTextAreaInput>("MirelStore.FormTextAreaInput");
  Types::Add<GraphicMultiplexerComponent>("MirelStore.GraphicMultiplexerComponent");
  Types::Add<HostInputEventDetector>("MirelStore.HostInputEventDetector");
  Types::Add<KeyboardFocus>("MirelStore.KeyboardFocus");
  Types::Add<LayoutSwitcher>("MirelStore.LayoutSwitcher");
  Types::Add<LocalizeToKeysDevUI>("MirelStore.LocalizeToKeysDevUI");
  Types::Add<LocalizedFontSize>("MirelStore.LocalizedFontSize");
  Types::Add<LocalizedMeshGraphicLoader>("MirelStore.LocalizedMeshGraphicLoader");
  Types::Add<LocalizedSpriteGraphicLoader>("MirelStore.LocalizedSpriteGraphicLoader");
  Types::Add<LocalizedTextComponent>("MirelStore.LocalizedTextComponent");
  Types::Add<MatchLayoutElementWidthToTextWidthComponent>(
      "MirelStore.MatchLayoutElementWidthToTextWidthComponent");
  Types::Add<MirelStoreOptions>("MirelStore.MirelStoreOptions");
  Types::Add<OmbrelPortfolioDevUI>("MirelStore.OmbrelPortfolioDevUI");
  Types::Add<OneTimePasscodeCharacter>("MirelStore.OneTimePasscodeCharacter");
  Types::Add<ParentalLockView>("MirelStore.ParentalLockView");
  Types::Add<PassThroughDragHandler>("MirelStore.PassThroughDragHandler");
  Types::Add<PlatformLocalizedMeshComponent>("MirelStore.PlatformLocalizedMeshComponent");
  Types::Add<ProductLineMeshGraphicMultiplexer>("MirelStore.ProductLineMeshGraphicMultiplexer");
  Types::Add<ProgressiveDisclosureAllItemsAlreadyAddedView>(
      "MirelStore.ProgressiveDisclosureAllItemsAlreadyAddedView");
  Types::Add<ProgressiveDisclosureMoreInfoView>("MirelStore.ProgressiveDisclosureMoreInfoView");
  Types::Add<ReadingDirection>("MirelStore.ReadingDirection");
  Types::Add<RootViewController>("MirelStore.RootViewController");
  Types::Add<ScaleResizerComponent>("MirelStore.ScaleResizerComponent");
  Types::Add<ScreenLayout>("MirelStore.ScreenLayout");
  Types::Add<ScrollRectObserver>("MirelStore.ScrollRectObserver");
  Types::Add<SerializedPageProviderComponent>("MirelStore.SerializedPageProviderComponent");
  Types::Add<SerializedSupportedPlatformPageProviderComponent>(
      "MirelStore.SerializedSupportedPlatformPageProviderComponent");
  Types::Add<SetGraphicColorOnToggleValueChanged>("MirelStore.SetGraphicColorOnToggleValueChanged");
  Types::Add<SetMinWidthToPreferredWidth>("MirelStore.SetMinWidthToPreferredWidth");
  Types::Add<Shake>("MirelStore.Shake");
  Types::Add<ShorterSideScaler>("MirelStore.ShorterSideScaler");
  Types::Add<SimpleViewTransitionAnimation>("MirelStore.SimpleViewTransitionAnimation");
  Types::Add<StoreBugReportDevUI>("MirelStore.StoreBugReportDevUI");
  Types::Add<StoreLocalizationSceneController>("MirelStore.StoreLocalizationSceneController");
  Types::Add<StoreLocalizationViewController>("MirelStore.StoreLocalizationViewController");
  Types::Add<StoreMockingDevUI>("MirelStore.StoreMockingDevUI");
  Types::Add<StorePrefs>("MirelStore.StorePrefs");
  Types::Add<StoreWebServicePrefsDevUI>("MirelStore.StoreWebServicePrefsDevUI");
  Types::Add<TextMinMaxConstraint>("MirelStore.TextMinMaxConstraint");
  Types::Add<TextSizeFitter>("MirelStore.TextSizeFitter");
  Types::Add<TextSwapToggle>("MirelStore.TextSwapToggle");
  Types::Add<TextUnderline>("MirelStore.TextUnderline");
  Types::Add<ToggleObjectForPlatform>("MirelStore.ToggleObjectForPlatform");
  Types::Add<TriggerableAudioComponent>("MirelStore.TriggerableAudioComponent");
  Types::Add<TruncateTextWithEllipsis>("MirelStore.TruncateTextWithEllipsis");
  Types::Add<UpdateAvailableView>("MirelStore.UpdateAvailableView");
  Types::Add<UrlDefinition>("MirelStore.UrlDefinition");
  Types::Add<VideoComponent>("MirelStore.VideoComponent");
  Types::Add<VideoResizerComponent>("MirelStore.VideoResizerComponent");
  Types::Add<ViewAudioComponent>("MirelStore.ViewAudioComponent");
  Types::Add<ViewEqualTextResizerComponent>("MirelStore.ViewEqualTextResizerComponent");
  Types::Add<ViewListener>("MirelStore.ViewListener");
  Types::Add<WelcomeToAppView>("MirelStore.WelcomeToAppView");
  Types::Add<AbstractAssetMultiplexer<MirelLocalization::LocalizedStringDefinition>>(
      "MirelStore.LocalizedStringDefinitionMultiplexer");
  Types::Add<AssetByRuleMultiplexer<MirelLocalization::LocalizedStringDefinition, CurrentProductLineRule>>(
      "MirelStore.LocalizedStringDefinitionByCurrentProductLineMultiplexer");
  Types::Add<AssetByRuleMultiplexer<MirelLocalization::LocalizedStringDefinition, PortfolioIdentifierRule>>(
      "MirelStore.LocalizedStringDefinitionByPortfolioIdentifierMultiplexer");
  Types::Add<
      AssetByRuleMultiplexer<MirelLocalization::LocalizedStringDefinition, PortfolioProductDeveloperRule>>(
      "MirelStore.LocalizedStringDefinitionByPortfolioProductDeveloperMultiplexer");
  Types::Add<AssetByRuleMultiplexer<MirelLocalization::LocalizedStringDefinition, PortfolioProductLineRule>>(
      "MirelStore.LocalizedStringDefinitionByPortfolioProductLineMultiplexer");
  Types::Add<AbstractAssetMultiplexer<engine::Mesh>>("MirelStore.MeshMultiplexer");
  Types::Add<AssetByRuleMultiplexer<engine::Mesh, CurrentProductLineRule>>(
      "MirelStore.MeshByCurrentProductLineMultiplexer");
  Types::Add<AssetByRuleMultiplexer<engine::Mesh, PortfolioIdentifierRule>>(
      "MirelStore.MeshByPortfolioIdentifierMultiplexer");
  Types::Add<AssetByRuleMultiplexer<engine::Mesh, PortfolioProductDeveloperRule>>(
      "MirelStore.MeshByPortfolioProductDeveloperMultiplexer");
  Types::Add<AssetByRuleMultiplexer<engine::Mesh, PortfolioProductLineRule>>(
      "MirelStore.MeshByPortfolioProductLineMultiplexer");
  Types::Add<AbstractAssetMultiplexer<engine::Sprite>>("MirelStore.SpriteMultiplexer");
  Types::Add<AssetByRuleMultiplexer<engine::Sprite, CurrentProductLineRule>>(
      "MirelStore.SpriteByCurrentProductLineMultiplexer");
  Types::Add<AssetByRuleMultiplexer<engine::Sprite, PortfolioIdentifierRule>>(
      "MirelStore.SpriteByPortfolioIdentifierMultiplexer");
  Types::Add<AssetByRuleMultiplexer<engine::Sprite, PortfolioProductDeveloperRule>>(
      "MirelStore.SpriteByPortfolioProductDeveloperMultiplexer");
  Types::Add<AssetByRuleMultiplexer<engine::Sprite, PortfolioProductLineRule>>(
      "MirelStore.SpriteByPortfolioProductLineMultiplexer");
  Types::Add<PortfolioRuleComponent<CurrentProductLineRule>>("MirelStore.CurrentProductLineRuleComponent");
  Types::Add<PortfolioRuleComponent<PortfolioIdentifierRule>>("MirelStore.PortfolioIdentifierRuleComponent");
  Types::Add<PortfolioRuleComponent<PortfolioProductDeveloperRule>>(
      "MirelStore.PortfolioProductDeveloperRuleComponent");
  Types::Add<PortfolioRuleComponent<PortfolioProductLineRule>>(
      "MirelStore.PortfolioProductLineRuleComponent");
  Types::Add<PortfolioRuleComponent<MinimumOSVersionRule>>("MirelStore.MinimumOSVersionRuleComponent");
  Types::Add<PortfolioRuleComponent<PortfolioSystemInitializedRule>>(
      "MirelStore.PortfolioSystemInitializedRuleComponent");
  Types::Add<PortfolioImageApplicator>("MirelStore.PortfolioImageApplicator");
  Types::Add<PortfolioMeshFilterApplicator>("MirelStore.PortfolioMeshFilterApplicator");
  Types::Add<PortfolioMeshGraphicApplicator>("MirelStore.PortfolioMeshGraphicApplicator");
  Types::Add<PortfolioTextApplicator>("MirelStore.PortfolioTextApplicator");
  Types::Add<PortfolioTextMeshProApplicator>("MirelStore.PortfolioTextMeshProApplicator");
  Types::Add<PortfolioObjectToggler>("MirelStore.PortfolioObjectToggler");
  Types::Add<PortfolioInstantiateEligibilityValidator>("MirelStore.PortfolioInstantiateEligibilityValidator");
  Types::Add<PortfolioRowLayoutBalancer>("MirelStore.PortfolioRowLayoutBalancer");
  Types::Add<PortfolioFixedRowQuantityLayoutBalancer>("MirelStore.PortfolioFixedRowQuantityLayoutBalancer");
  Types::Add<PortfolioGridLayoutBalancer>("MirelStore.PortfolioGridLayoutBalancer");
  Types::Add<MirelCrossAppNavigation::CenteredGridLayoutGroup>(
      "MirelCrossAppNavigation.CenteredGridLayoutGroup");
  Types::Add<MirelCrossAppNavigation::CrossAppCard>("MirelCrossAppNavigation.CrossAppCard");
  Types::Add<MirelCrossAppNavigation::CrossAppNavigationProduct>(
      "MirelCrossAppNavigation.CrossAppNavigationProduct");
  Types::Add<MirelCrossAppNavigation::CrossAppNavigationController>(
      "MirelCrossAppNavigation.CrossAppNavigationController");
  Types::Add<MirelCrossAppNavigation::CrossAppNavigationAppDetailsContent>(
      "MirelCrossAppNavigation.CrossAppNavigationAppDetailsContent");
  Types::Add<MirelCrossAppNavigation::CrossAppNavigationView>(
      "MirelCrossAppNavigation.CrossAppNavigationView");
  Types::Add<MirelCrossAppNavigation::CrossAppNavigationIcon>(
      "MirelCrossAppNavigation.CrossAppNavigationIcon");
  Types::Add<MirelCrossAppNavigation::CrossAppNavigationBannerIconRandomizer>(
      "MirelCrossAppNavigation.CrossAppNavigationBannerIconRandomizer");
  Types::Add<MirelCrossAppNavigation::CrossAppNavigationBannerController>(
      "MirelCrossAppNavigation.CrossAppNavigationBannerController");

  using namespace MirelBundleUserMigration;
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
