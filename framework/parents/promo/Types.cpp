#include "engine/core/Type.h"
#include "framework/parents/promo/Definitions.h"
#include "framework/parents/promo/ProductPromoApps.h"
#include "framework/parents/promo/ProductPromoController.h"
#include "framework/parents/promo/ProductPromoFocus.h"
#include "framework/parents/promo/ProductPromoScene.h"
#include "framework/parents/promo/ProductPromoVideoPlayer.h"
#include "framework/parents/promo/Rules.h"
#include "framework/parents/promo/otherapps/CrossAppNavigationBanner.h"
#include "framework/parents/promo/otherapps/CrossAppNavigationController.h"
#include "framework/parents/promo/otherapps/CrossAppNavigationCoordinator.h"
#include "framework/parents/promo/otherapps/CrossAppNavigationProduct.h"

using engine::Types;

TYPES {
  using namespace MirelProductPromo;
  Types::Add<AreAllAvailableAppsInstalledRule>("MirelProductPromo.AreAllAvailableAppsInstalledRule");
  Types::Add<BackgroundPageAudioComponent>("MirelProductPromo.BackgroundPageAudioComponent");
  Types::Add<BundleSubscriptionProductPromoRule>("MirelProductPromo.BundleSubscriptionProductPromoRule");
  Types::Add<DateReachedProductPromoRule>("MirelProductPromo.DateReachedProductPromoRule");
  Types::Add<DownloadedBundleSubsApp>("MirelProductPromo.DownloadedBundleSubsApp");
  Types::Add<DurationAfterSubscriptionPurchaseProductPromoRule>(
      "MirelProductPromo.DurationAfterSubscriptionPurchaseProductPromoRule");
  Types::Add<InfoPopupView>("MirelProductPromo.InfoPopupView");
  Types::Add<OmbrelApp>("MirelProductPromo.OmbrelApp");
  Types::Add<OnlineOnlyProductPromoRule>("MirelProductPromo.OnlineOnlyProductPromoRule");
  Types::Add<ParentGateURLLinkComponent>("MirelProductPromo.ParentGateURLLinkComponent");
  Types::Add<PlatformProductPromoRule>("MirelProductPromo.PlatformProductPromoRule");
  Types::Add<ProductPromoABDefinition>("MirelProductPromo.ProductPromoABDefinition");
  Types::Add<ProductPromoButton>("MirelProductPromo.ProductPromoButton");
  Types::Add<ProductPromoButtonAnimation>("MirelProductPromo.ProductPromoButtonAnimation");
  Types::Add<ProductPromoCanvasUIFollower>("MirelProductPromo.ProductPromoCanvasUIFollower");
  Types::Add<ProductPromoController>("MirelProductPromo.ProductPromoController");
  Types::Add<ProductPromoDefinition>("MirelProductPromo.ProductPromoDefinition");
  Types::Add<ProductPromoFocusComponent>("MirelProductPromo.ProductPromoFocusComponent");
  Types::Add<ProductPromoFocusTouchAreaObserver>("MirelProductPromo.ProductPromoFocusTouchAreaObserver");
  Types::Add<ProductPromoOptions>("MirelProductPromo.ProductPromoOptions");
  Types::Add<ProductPromoSceneController>("MirelProductPromo.ProductPromoSceneController");
  Types::Add<ProductPromoScrollViewTouchAreaObserver>(
      "MirelProductPromo.ProductPromoScrollViewTouchAreaObserver");
  Types::Add<ProductPromoSettings>("MirelProductPromo.ProductPromoSettings");
  Types::Add<ProductPromoVideoPlayer>("MirelProductPromo.ProductPromoVideoPlayer");
  Types::Add<PromotedAppsController>("MirelProductPromo.PromotedAppsController");
  Types::Add<RegionRestrictedProductPromoRule>("MirelProductPromo.RegionRestrictedProductPromoRule");
  Types::Add<SoloAudioClipComponent>("MirelProductPromo.SoloAudioClipComponent");
  Types::Add<SoloAudioPlayerComponent>("MirelProductPromo.SoloAudioPlayerComponent");
  Types::Add<VideoPlayerPreparationPreview>("MirelProductPromo.VideoPlayerPreparationPreview");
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
}
