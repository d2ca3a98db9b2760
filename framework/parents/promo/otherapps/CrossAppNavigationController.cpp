/*
 * Runs the panel of other apps, which has two pages: a carousel of all apps, and the details of
 * one. The cards report a wish for details to the controller, which asks its owner for permission;
 * OpenAppDetails then fills the details page and turns to it. The details load their texts and
 * still picture first and their film afterwards. Turning fades one page out and the other in, and
 * ends in a fixed state in which only one page is active.
 */
#include "framework/parents/promo/otherapps/CrossAppNavigationController.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "framework/delivery/assets/ResourceReferenceLoader.h"
#include "framework/parents/screens/texts/TextUtil.h"
#include "framework/parents/screens/widgets/Media.h"

using namespace engine;
using MirelCore::ResourceReference;
using MirelCore::ResourceReferenceLoader;
using MirelStore::TextUtil;

namespace MirelCrossAppNavigation {

// --- About one app

void CrossAppNavigationAppDetailsContent::Fields(FieldVisitor& f) {
  f("m_VideoPlayer", m_VideoPlayer), f("m_VideoStillImage", m_VideoStillImage);
  f("m_AppTitleText", m_AppTitleText), f("m_AppBodyText", m_AppBodyText);
  f("m_AppAgeTagText", m_AppAgeTagText);
  f("m_DownloadButton", m_DownloadButton), f("m_PlayButton", m_PlayButton);
}

void CrossAppNavigationAppDetailsContent::SetCurrentProduct(Ref<CrossAppNavigationProduct> product) {
  // The load for the previous app is stopped first, or its film could arrive late and replace that
  // of the new one. A null product only stops the loading.
  StopRoutine(m_Loading);
  m_CurrentProduct = std::move(product);
  if (m_CurrentProduct) m_Loading = StartRoutine(Load());
}

// Needs a current product, which Load has, as it is only started with one. The state is read once,
// so an app that is installed while the page is open changes the button only at the next call.
void CrossAppNavigationAppDetailsContent::ShowButtons() {
  bool isInstalled = m_CurrentProduct->AppState() == CrossAppNavigationProduct::State::Play;
  m_DownloadButton->Owner().SetActive(!isInstalled);
  m_PlayButton->Owner().SetActive(isInstalled);
  const Ref<Button>& button = isInstalled ? m_PlayButton : m_DownloadButton;
  button->OnClick.Clear();
  // The click holds the product it was set up for, so it doesn't depend on what m_CurrentProduct
  // is by then.
  button->OnClick.Add([this, product = m_CurrentProduct, isInstalled] {
    if (!product) return;
    if (isInstalled)
      product->Play();
    else
      DownloadAppAction(product->AppName());
  });
}

void CrossAppNavigationAppDetailsContent::ShowStillImage() {
  ResourceReference reference(m_CurrentProduct->AppDetails().VideoStillImageResourceGuid);
  auto request = ResourceReferenceLoader::Load<Sprite>(&reference);
  Ref<Sprite> sprite = request->Asset<Sprite>();
  if (!request->Error().empty())
    Log::Error("[CrossAppNavigationAppDetailsContent]  " + request->Error());
  else if (!sprite)
    Log::Error("[CrossAppNavigationAppDetailsContent] Video Still Image asset is not a Sprite");
  // Set after a failure too: an empty picture is better than that of the app shown before.
  m_VideoStillImage->SetSprite(sprite);
}

Routine CrossAppNavigationAppDetailsContent::Load() {
  // The details are read for the last time before the wait below, so nothing after it depends on
  // them.
  const AppDetailsData& details = m_CurrentProduct->AppDetails();
  m_AppTitleText->SetText(TextUtil::TextOf(details.TitleLocalization));
  m_AppBodyText->SetText(TextUtil::TextOf(details.BodyLocalization));
  m_AppAgeTagText->SetText(TextUtil::TextOf(details.AgeTagLocalization));
  ShowButtons();
  ShowStillImage();
  if (details.VideoResourceGuid.empty()) co_return;

  ResourceReference reference(details.VideoResourceGuid);
  auto request = ResourceReferenceLoader::LoadAsync<VideoClip>(&reference);
  co_await request;
  Ref<VideoClip> clip = request->Asset<VideoClip>();
  // The player is checked after the wait, as it may have gone while the film was loading.
  if (!clip || !m_VideoPlayer) co_return;
  m_VideoPlayer->SetClip(clip);
  if (auto video = m_VideoPlayer->Get<MirelStore::VideoComponent>()) video->Repaint();
}

// --- The panel

void CrossAppNavigationController::Fields(FieldVisitor& f) {
  f("m_Carousel", m_Carousel), f("m_AppDetailsContentContent", m_AppDetailsContentContent);
  f("m_AppDetailsBackButton", m_AppDetailsBackButton), f("m_AppDetailsBody", m_AppDetailsBody);
  f("m_AppDetailsFooter", m_AppDetailsFooter);
  f("m_AllAppsBody", m_AllAppsBody), f("m_AllAppsFooter", m_AllAppsFooter);
  f("m_TransitionDuration", m_TransitionDuration), f("m_AppDetailsXMovement", m_AppDetailsXMovement);
}

void CrossAppNavigationController::OnCreate() {
  m_Carousel->OnCarouselCardsCreated.Add(this, &CrossAppNavigationController::OnCarouselCardsCreated);
  Ref<Button> back = m_AppDetailsBackButton->Get<Button>();
  back->OnClick.Clear();
  back->OnClick.Add([this] { HideAppDetails(true); });
  // The panel starts on the page of all apps, without an animation.
  HideAppDetails(false);
}

void CrossAppNavigationController::OnWillAppear(AppAction productDownloadAction,
                                                RequestAction requestPermissionToOpenAppDetailsAction,
                                                Action closeAction) {
  // Has to come before the carousel creates its cards: they are given m_CloseAction as it is at
  // that moment. The other two actions are looked up only when they are used.
  m_ProductDownloadAction = std::move(productDownloadAction);
  m_RequestPermissionToOpenAppDetailsAction = std::move(requestPermissionToOpenAppDetailsAction);
  m_CloseAction = std::move(closeAction);
  m_AppDetailsContentContent->DownloadAppAction = {
      this, &CrossAppNavigationController::TriggerDownloadProductAction};
}

void CrossAppNavigationController::OnCarouselCardsCreated(
    const MirelUICarousel::CarouselBase::Cards& createdCards) {
  // Built anew with each set of cards, so that no product of an older set stays in it.
  m_StoreProductApps.clear();
  for (const auto& card : createdCards) {
    Ref<CrossAppNavigationProduct> product = card->Get<CrossAppNavigationProduct>();
    if (!product) continue;
    // Added before the platform is checked: a product hidden below still gets its state refreshed
    // and can still be found by OpenAppDetails.
    m_StoreProductApps.push_back(product);
    if (!product->IsCurrentPlatformSupported()) {
      product->Owner().SetActive(false);
      continue;
    }
    product->OpenAppDetailsAction = {this, &CrossAppNavigationController::RequestOpenAppDetails};
    product->CloseAction = m_CloseAction;
  }
}
void CrossAppNavigationController::RefreshStoreProductApps() {
  for (const auto& product : m_StoreProductApps)
    if (product) product->RefreshState();
}

void CrossAppNavigationController::RequestOpenAppDetails(StoreBundlesAppName appName) {
  // Opens nothing itself. The action given in OnWillAppear gets the name and this controller, and
  // the page turns only when OpenAppDetails is called.
  m_RequestPermissionToOpenAppDetailsAction(appName, *this);
}
void CrossAppNavigationController::TriggerDownloadProductAction(StoreBundlesAppName appName) {
  CrossAppNavigationAnalytics::TrackResult("Download", appName);
  m_ProductDownloadAction(appName);
}

void CrossAppNavigationController::OpenAppDetails(StoreBundlesAppName appName) {
  // This holds for all cards, not just the one asked for, and also when no card has that name.
  for (const auto& product : m_StoreProductApps) product->AlwaysOpenAppDetails = true;
  auto found = std::find_if(m_StoreProductApps.begin(), m_StoreProductApps.end(),
                            [&](const auto& product) { return product->AppName() == appName; });
  if (found == m_StoreProductApps.end()) return;
  m_AppDetailsContentContent->Owner().SetActive(true);  // so that it can load
  m_AppDetailsContentContent->SetCurrentProduct(*found);
  ShowAppDetails(true);
}

// --- From one page to the other

void CrossAppNavigationController::Turn(bool toDetails, bool animated) {
  // A turn asked for during an animation is dropped, not queued, even one without animation: two
  // at once would write the same alphas and position.
  if (m_IsAppDetailsAnimating) return;
  if (!animated) return ShowOnly(toDetails);
  m_IsAppDetailsAnimating = true;
  m_Animation = StartRoutine(Animate(toDetails));
}

void CrossAppNavigationController::ShowOnly(bool details) {
  for (const auto& group : {m_AppDetailsBody, m_AppDetailsFooter, m_AppDetailsBackButton})
    group->Owner().SetActive(details);
  for (const auto& group : {m_AllAppsBody, m_AllAppsFooter}) group->Owner().SetActive(!details);
  // All alphas go back to 1 and the body back to x = 0, also on the hidden page. At rest only the
  // active state tells the pages apart, whatever the animation left behind.
  Apply({1, 1, 1, 1, 1, 0});
}

void CrossAppNavigationController::Apply(const Look& look) {
  m_AppDetailsBody->SetAlpha(look.body);
  m_AppDetailsFooter->SetAlpha(look.footer);
  m_AllAppsBody->SetAlpha(look.allBody);
  m_AllAppsFooter->SetAlpha(look.allFooter);
  m_AppDetailsBackButton->SetAlpha(look.back);
  Ref<RectTransform> body = m_AppDetailsBody->Get<RectTransform>();
  body->SetAnchoredPosition({look.x, body->AnchoredPosition().y});
}

// Lasts half of m_TransitionDuration and gives `look` the share that has passed: with a duration
// of 0.4 seconds, t is 0.25 after 0.05. Unscaled time keeps it going when the game's time is
// slowed or stopped.
Routine CrossAppNavigationController::Phase(Delegate<Look(float)> look) {
  double start = Time::UnscaledNow();
  for (float t = 0; t < 1;) {
    // Clamped, so that a late frame still ends exactly on look(1). After that there is no wait,
    // and the next phase can begin in the same frame.
    t = std::clamp(static_cast<float>((Time::UnscaledNow() - start) / (m_TransitionDuration / 2)), 0.0f,
                   1.0f);
    Apply(look(t));
    if (t < 1) co_await NextFrame();
  }
}

Routine CrossAppNavigationController::Animate(bool toDetails) {
  // Parts of both pages are seen during the change, so all five groups are active until ShowOnly
  // picks one page.
  for (const auto& group :
       {m_AppDetailsBody, m_AppDetailsFooter, m_AppDetailsBackButton, m_AllAppsBody, m_AllAppsFooter})
    group->Owner().SetActive(true);
  auto share = [](float value) { return std::clamp(value, 0.0f, 1.0f); };
  float way = m_AppDetailsXMovement;
  if (toDetails) {
    // The list fades out first while the back button fades in; its footer stays until the second
    // phase.
    co_await Phase([](float t) { return Look{0, 0, 1 - t, 1, t, 0}; });
    // The body slides in as it fades in: with a movement of 200, at t = 0.25 it stands at x = 150
    // with an alpha of 0.25. The footers take turns: at 0.25 the old one is at 0.5 and the new one
    // at 0, at 0.5 both are at 0, at 0.75 the new one is at 0.5.
    co_await Phase([=](float t) { return Look{t, share(2 * t - 1), 0, share(1 - 2 * t), 1, (1 - t) * way}; });
  } else {
    // The way back mirrors this: the body slides out first, then the list returns while the
    // footers change and the back button fades.
    co_await Phase([=](float t) { return Look{1 - t, 1, 0, 0, 1, t * way}; });
    co_await Phase([=](float t) { return Look{0, share(1 - 2 * t), t, share(2 * t - 1), 1 - t, 0}; });
  }
  m_IsAppDetailsAnimating = false;
  ShowOnly(toDetails);
}

}  // namespace MirelCrossAppNavigation
