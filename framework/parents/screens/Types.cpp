/*
 * Makes the component classes of the parents' screens known to the engine's type registry, in one
 * block of Types::Add calls. Plain classes go in together, as template arguments of a single call
 * without a name. Classes made from templates follow with one call apiece and a string for a name.
 * They come in families: multiplexers by kind of asset and by rule, then the components that wrap
 * a rule; two applicators for texts close the block. The calls pass nothing to one another.
 */
#include "engine/core/Type.h"
#include "framework/parents/screens/layout/KeyboardFocus.h"
#include "framework/parents/screens/layout/ReadingDirection.h"
#include "framework/parents/screens/layout/ScreenLayout.h"
#include "framework/parents/screens/portfolios/Multiplexers.h"
#include "framework/parents/screens/portfolios/PortfolioComponents.h"
#include "framework/parents/screens/portfolios/Rules.h"
#include "framework/parents/screens/texts/LocalizedTextComponent.h"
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
#include "framework/parents/screens/widgets/CircularLoadingSpinner.h"
#include "framework/parents/screens/widgets/Graphics.h"
#include "framework/parents/screens/widgets/LayoutSwitcher.h"
#include "framework/parents/screens/widgets/Media.h"
#include "framework/parents/screens/widgets/SegmentSpinner.h"
#include "framework/parents/screens/widgets/SmallWidgets.h"
#include "framework/texts/LocalizedStringReference.h"

using engine::Types;

namespace MirelStore {

// Texts, meshes and sprites take five calls per kind: the abstract multiplexer and one for each of
// four rules, so a new kind needs five more. The abstract ones can't be created themselves, but
// AssetValue has a field that refers to them. A name joins the asset's class, the rule without its
// last word and Multiplexer: Sprite with PortfolioIdentifierRule gives
// MirelStore.SpriteByPortfolioIdentifierMultiplexer. The compiler doesn't compare string and type,
// so a copied call needs both changed. MinimumOSVersionRule and PortfolioSystemInitializedRule
// have a rule component here but no multiplexer.
TYPES {
  Types::Add<ActionViewBase, ActivityIndicator, ActivityIndicatorConnectingView, ActivityIndicatorView,
             AgeVerificationParentalLockView, BackgroundView, BundlesLaunchInfoView, ButtonLongPress,
             DirectionHint, ErrorGenericView, ErrorNoInternetRetryView, ErrorNoInternetView,
             ErrorTroubleConnectingView, GraphicMultiplexerComponent, KeyboardFocus, LayoutSwitcher,
             LocalizedTextComponent, ParentalLockView, ProgressiveDisclosureAllItemsAlreadyAddedView,
             ProgressiveDisclosureMoreInfoView, ReadingDirection, RootViewController, ScreenLayout,
             ScrollRectObserver, Shake, ShorterSideScaler, SimpleViewTransitionAnimation, TextUnderline,
             UpdateAvailableView, VideoComponent, ViewAudioComponent, ViewListener, WelcomeToAppView,
             CircularLoadingSpinner>();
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
  Types::Add<PortfolioTextApplicator>("MirelStore.PortfolioTextApplicator");
  Types::Add<PortfolioTextMeshProApplicator>("MirelStore.PortfolioTextMeshProApplicator");
}

}  // namespace MirelStore
