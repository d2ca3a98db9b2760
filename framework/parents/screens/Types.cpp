#include "engine/core/Type.h"
#include "framework/parents/screens/layout/KeyboardFocus.h"
#include "framework/parents/screens/layout/ReadingDirection.h"
#include "framework/parents/screens/layout/ScreenLayout.h"
#include "framework/parents/screens/portfolios/CenteredGridLayoutGroup.h"
#include "framework/parents/screens/portfolios/LayoutBalancers.h"
#include "framework/parents/screens/portfolios/Multiplexers.h"
#include "framework/parents/screens/portfolios/PortfolioComponents.h"
#include "framework/parents/screens/portfolios/Rules.h"
#include "framework/parents/screens/texts/LocalizedTextComponent.h"
#include "framework/parents/screens/texts/TextFitting.h"
#include "framework/parents/screens/texts/TextUnderline.h"
#include "framework/parents/screens/views/ActionView.h"
#include "framework/parents/screens/views/ActivityIndicatorView.h"
#include "framework/parents/screens/views/AnimatedView.h"
#include "framework/parents/screens/views/ErrorViews.h"
#include "framework/parents/screens/views/NoticeViews.h"
#include "framework/parents/screens/views/ParentalLockView.h"
#include "framework/parents/screens/views/RootViewController.h"
#include "framework/parents/screens/views/ViewAnimation.h"
#include "framework/parents/screens/views/ViewListener.h"
#include "framework/parents/screens/widgets/Graphics.h"
#include "framework/parents/screens/widgets/LayoutSwitcher.h"
#include "framework/parents/screens/widgets/Media.h"
#include "framework/parents/screens/widgets/PageProvider.h"
#include "framework/parents/screens/widgets/SegmentSpinner.h"
#include "framework/parents/screens/widgets/SmallWidgets.h"
#include "framework/texts/LocalizedStringReference.h"

using engine::Types;

TYPES {
  using namespace MirelStore;
  Types::Add<ActionViewBase>("MirelStore.ActionViewBase");
  Types::Add<ActivityIndicator>("MirelStore.ActivityIndicator");
  Types::Add<ActivityIndicatorConnectingView>("MirelStore.ActivityIndicatorConnectingView");
  Types::Add<ActivityIndicatorView>("MirelStore.ActivityIndicatorView");
  Types::Add<AgeVerificationParentalLockView>("MirelStore.AgeVerificationParentalLockView");
  Types::Add<AnimateToNormalizedY>("MirelStore.AnimateToNormalizedY");
  Types::Add<AnimateToTopOfKeyboard>("MirelStore.AnimateToTopOfKeyboard");
  Types::Add<BackgroundView>("MirelStore.BackgroundView");
  Types::Add<BundlesLaunchInfoView>("MirelStore.BundlesLaunchInfoView");
  Types::Add<ButtonLongPress>("MirelStore.ButtonLongPress");
  Types::Add<CircularLoadingSpinner>("MirelStore.CircularLoadingSpinner");
  Types::Add<CollapsibleHeader>("MirelStore.CollapsibleHeader");
  Types::Add<DirectionHint>("MirelStore.DirectionHint");
  Types::Add<ErrorGenericView>("MirelStore.ErrorGenericView");
  Types::Add<ErrorNoInternetRetryView>("MirelStore.ErrorNoInternetRetryView");
  Types::Add<ErrorNoInternetView>("MirelStore.ErrorNoInternetView");
  Types::Add<ErrorTroubleConnectingView>("MirelStore.ErrorTroubleConnectingView");
  Types::Add<FigmaToHostTextfieldComponent>("MirelStore.FigmaToHostTextfieldComponent");
  Types::Add<GraphicMultiplexerComponent>("MirelStore.GraphicMultiplexerComponent");
  Types::Add<KeyboardFocus>("MirelStore.KeyboardFocus");
  Types::Add<LayoutSwitcher>("MirelStore.LayoutSwitcher");
  Types::Add<LocalizedFontSize>("MirelStore.LocalizedFontSize");
  Types::Add<LocalizedMeshGraphicLoader>("MirelStore.LocalizedMeshGraphicLoader");
  Types::Add<LocalizedSpriteGraphicLoader>("MirelStore.LocalizedSpriteGraphicLoader");
  Types::Add<LocalizedTextComponent>("MirelStore.LocalizedTextComponent");
  Types::Add<MatchLayoutElementWidthToTextWidthComponent>(
      "MirelStore.MatchLayoutElementWidthToTextWidthComponent");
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
  Types::Add<TextMinMaxConstraint>("MirelStore.TextMinMaxConstraint");
  Types::Add<TextSizeFitter>("MirelStore.TextSizeFitter");
  Types::Add<TextSwapToggle>("MirelStore.TextSwapToggle");
  Types::Add<TextUnderline>("MirelStore.TextUnderline");
  Types::Add<ToggleObjectForPlatform>("MirelStore.ToggleObjectForPlatform");
  Types::Add<TriggerableAudioComponent>("MirelStore.TriggerableAudioComponent");
  Types::Add<TruncateTextWithEllipsis>("MirelStore.TruncateTextWithEllipsis");
  Types::Add<UpdateAvailableView>("MirelStore.UpdateAvailableView");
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
}
