/*
 * Makes the promotion's types known to the engine in one place: the rules, components and screens
 * of this folder and those for the other apps in the folder below it. Each is named as a template
 * argument of Types::Add, so the header that declares it has to be included here as well.
 */
#include "engine/core/Type.h"
#include "framework/parents/promo/Definitions.h"
#include "framework/parents/promo/ProductPromoApps.h"
#include "framework/parents/promo/ProductPromoController.h"
#include "framework/parents/promo/ProductPromoFocus.h"
#include "framework/parents/promo/ProductPromoScene.h"
#include "framework/parents/promo/ProductPromoVideoPlayer.h"
#include "framework/parents/promo/Rules.h"
#include "framework/parents/promo/otherapps/AppStoreOverlay.h"
#include "framework/parents/promo/otherapps/CrossAppNavigationBanner.h"
#include "framework/parents/promo/otherapps/CrossAppNavigationController.h"
#include "framework/parents/promo/otherapps/CrossAppNavigationCoordinator.h"
#include "framework/parents/promo/otherapps/CrossAppNavigationProduct.h"

using engine::Types;

namespace MirelProductPromo {

// The abstract IProductPromoRule is not in the list, but its subclasses from Rules.h are: only
// they have a Judge and can be created. The scene's listener interface and
// AppStoreOverlayCoordinator are not in it either, as they are neither components nor assets. The
// names after SoloAudioPlayerComponent belong to two other namespaces and are written with them.
TYPES {
  Types::Add<AreAllAvailableAppsInstalledRule, BackgroundPageAudioComponent,
             BundleSubscriptionProductPromoRule, DateReachedProductPromoRule, DownloadedBundleSubsApp,
             DownloadedBundleSubsAppsController, DurationAfterSubscriptionPurchaseProductPromoRule,
             InfoPopupView, OmbrelApp, OnlineOnlyProductPromoRule, ParentGateURLLinkComponent,
             PlatformProductPromoRule, ProductPromoABDefinition, ProductPromoButton,
             ProductPromoButtonAnimation, ProductPromoController, ProductPromoDefinition,
             ProductPromoFocusComponent, ProductPromoFocusTouchAreaObserver, ProductPromoOptions,
             ProductPromoSceneController, ProductPromoScrollViewTouchAreaObserver, ProductPromoSettings,
             ProductPromoVideoPlayer, PromotedAppsController, RegionRestrictedProductPromoRule,
             SoloAudioClipComponent, SoloAudioPlayerComponent, MirelAppStoreOverlay::AppStoreOverlayView,
             MirelCrossAppNavigation::CrossAppCard, MirelCrossAppNavigation::CrossAppNavigationProduct,
             MirelCrossAppNavigation::CrossAppNavigationController,
             MirelCrossAppNavigation::CrossAppNavigationAppDetailsContent,
             MirelCrossAppNavigation::CrossAppNavigationView, MirelCrossAppNavigation::CrossAppNavigationIcon,
             MirelCrossAppNavigation::CrossAppNavigationBannerIconRandomizer,
             MirelCrossAppNavigation::CrossAppNavigationBannerController>();
}

}  // namespace MirelProductPromo
