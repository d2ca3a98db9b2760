/*
 * Declares a panel with two pages, a carousel of app cards and a page about one app. Its owner
 * hands in the callbacks through OnWillAppear and so decides what a download, a request for
 * details or closing leads to. A request for details carries the controller itself, so the
 * receiver can answer by calling OpenAppDetails on it. Showing and hiding the details share Turn,
 * which takes the direction as a flag.
 */
#pragma once
// The panel of the makers' other apps: all of them as cards, or one of them in detail.
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/video/VideoPlayer.h"
#include "framework/parents/promo/otherapps/CrossAppNavigationProduct.h"
#include "framework/pictures/carousel/Carousel.h"

namespace MirelCrossAppNavigation {

class CrossAppNavigationAppDetailsContent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  AppAction DownloadAppAction;
  void SetCurrentProduct(engine::Ref<CrossAppNavigationProduct> product);

 private:
  engine::Routine Load();
  void ShowButtons();
  void ShowStillImage();
  engine::Ref<engine::VideoPlayer> m_VideoPlayer;
  engine::Ref<engine::Image> m_VideoStillImage;
  engine::Ref<engine::Text> m_AppTitleText, m_AppBodyText, m_AppAgeTagText;
  engine::Ref<engine::Button> m_DownloadButton, m_PlayButton;
  engine::Ref<CrossAppNavigationProduct> m_CurrentProduct;
  engine::Routine m_Loading;
};

class CrossAppNavigationController : public MirelStore::ProductStoreAppsController {
 public:
  using RequestAction = engine::Delegate<void(StoreBundlesAppName, CrossAppNavigationController&)>;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnWillAppear(AppAction productDownloadAction, RequestAction requestPermissionToOpenAppDetailsAction,
                    engine::Action closeAction);
  // The answer to a RequestAction. The coordinator calls it from the step that follows the
  // parental lock, so a card must send a request instead of calling this directly.
  void OpenAppDetails(StoreBundlesAppName appName);
  // Dropped while the other one still moves.
  void ShowAppDetails(bool animated) { Turn(true, animated); }
  void HideAppDetails(bool animated) { Turn(false, animated); }
  // Reads the active flag of the scene object that holds the details body. The view's escape
  // button relies on it to choose between going back and closing.
  bool ShowsAppDetails() const { return m_AppDetailsBody->Owner().IsActive(); }
  // The base class calls this whenever the app regains focus and when the internal store closes,
  // so it must bear being run again and again.
  void RefreshStoreProductApps() override;

 private:
  // One page leaves, the other comes.
  struct Look {
    // Fields that a Look doesn't set stay at zero.
    float body = 0, footer = 0, allBody = 0, allFooter = 0, back = 0, x = 0;
  };
  void OnCarouselCardsCreated(const MirelUICarousel::CarouselBase::Cards& createdCards);
  void RequestOpenAppDetails(StoreBundlesAppName appName);
  void TriggerDownloadProductAction(StoreBundlesAppName appName);
  void Turn(bool toDetails, bool animated);
  engine::Routine Animate(bool toDetails);
  engine::Routine Phase(engine::Delegate<Look(float)> look);
  void Apply(const Look& look);
  void ShowOnly(bool details);

  engine::Ref<MirelUICarousel::CarouselBase> m_Carousel;
  engine::Ref<CrossAppNavigationAppDetailsContent> m_AppDetailsContentContent;
  engine::Ref<engine::CanvasGroup> m_AppDetailsBackButton, m_AppDetailsBody, m_AppDetailsFooter,
      m_AllAppsBody, m_AllAppsFooter;
  float m_TransitionDuration = 0.3f, m_AppDetailsXMovement = 30;
  AppAction m_ProductDownloadAction;
  RequestAction m_RequestPermissionToOpenAppDetailsAction;
  engine::Action m_CloseAction;
  std::vector<engine::Ref<CrossAppNavigationProduct>> m_StoreProductApps;
  engine::Routine m_Animation;
  bool m_IsAppDetailsAnimating = false;
};

}  // namespace MirelCrossAppNavigation
