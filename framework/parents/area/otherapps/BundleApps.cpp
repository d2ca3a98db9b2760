/*
 * Runs the rows for other apps: a provider decides whether an app can be opened or has to be
 * downloaded, and the row shows that as a badge and passes touches on. Coming back from the store
 * closes the circle: the closing callback calls RefreshDownloadStateAction, the row sends
 * DownloadedAppStateChangedEvent through its proxy, and rows that receive it ask their providers
 * again. Repaint connects these callbacks, so it must run before a touch can lead to a refresh.
 */
#include "framework/parents/area/otherapps/BundleApps.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "framework/device/otherapps/MirelInternalStoreUtil.h"
#include "framework/parents/flows/services/StoreAnalytics.h"
#include "framework/parents/promo/otherapps/AppStoreOverlay.h"

using namespace engine;
using namespace MirelStore;

namespace MirelParentsArea {

using AppState = BundleAppDownloadState;

// --- What a row's app is ready for

bool BundleAppDataProvider::IsStoreBundlesAppNameInstalled(StoreBundlesAppName name) {
  // A name without an entry gives null and counts as not installed.
  const StoreBundlesAppPrefs* app = StoreBundlesAppUtil::GetStoreBundlesAppPrefsByName(name);
  return app && StoreBundlesAppUtil::IsInstalled(*app);
}
// DownloadState() passes false and checks anew, while a touch passes true and acts on the state
// last worked out, the one the badge was drawn from. If that is still Unknown, it is worked out
// now. The result is always PlayNow or DownloadApp.
AppState BundleAppDataProvider::GetBundlesAppDownloadState(bool returnCached) {
  if (returnCached && m_CurrentDownloadState != AppState::Unknown) return m_CurrentDownloadState;
  bool isThere = IsStoreBundlesAppNameInstalled(m_StoreBundlesAppName) || m_ThisAppGame;
  return m_CurrentDownloadState = isThere ? AppState::PlayNow : AppState::DownloadApp;
}

void BundleAppDataProvider::Track(const char* link) const {
  StoreAnalytics::TrackEvent(StoreAnalytics::ParentsAreaLink,
                             {{"Link", link}, {"Tab", "Ombrel"}, {"AppName", NameOf(m_StoreBundlesAppName)}});
}
void BundleAppDataProvider::OnClick() {
  switch (GetBundlesAppDownloadState(true)) {
    case AppState::PlayNow:
      Track("Play now");
      return OnPlayNow();
    case AppState::DownloadApp:
      Track("Download App");
      return OnDownloadApp(RefreshDownloadStateAction);
    default:
      return;
  }
}
void BundleAppDataProvider::OnDownloadApp(Action onStoreClosed) {
  // Set before either way into the store is taken, so the callback is in place whichever one
  // opens.
  MirelInternalStore::MirelInternalStoreUtil::MirelInternalStoreClosed = std::move(onStoreClosed);
  using Util = StoreBundlesAppUtil;
  if (Util::DoesAppSupportStoreOverlayFeature)
    return MirelAppStoreOverlay::MirelAppStoreOverlayUtil::CreateAppStoreOverlayView(
        Util::AppStoreContext::ParentsArea, m_StoreBundlesAppName, Util::AppStoreFeature::AppStoreOverlay);
  Util::OpenStorePageByAppName(Util::AppStoreContext::ParentsArea, m_StoreBundlesAppName,
                               Util::AppStoreFeature::InternalStore);
}
void BundleAppDataProvider::OnPlayNow() {
  // This app is already running, so playing means closing the parents' area instead of opening an
  // app.
  if (m_ThisAppGame)
    ParentsAreaConfig::Current().Close();
  else
    StoreBundlesAppUtil::OpenApp(m_StoreBundlesAppName);
}

// --- A row

void BundleAppListViewElement::Fields(FieldVisitor& f) {
  AbstractViewElement::Fields(f);
  f("m_Button", m_Button), f("m_AppIcon", m_AppIcon);
  f("m_AppNameText", m_AppNameText), f("m_AppDescriptionText", m_AppDescriptionText);
  f("m_DownloadAppBadge", m_DownloadAppBadge), f("m_PlayNowBadge", m_PlayNowBadge);
  f("m_IOSOnlyBadge", m_IOSOnlyBadge);
}

void BundleAppListViewElement::Repaint(Action completeAction) {
  Bind(m_Button, {this, &BundleAppListViewElement::OnClick});
  // The callbacks are stored in other components and run later, so they hold a Ref and test it
  // before touching the row.
  Ref<BundleAppListViewElement> self(this);
  if (auto receiver = Provider<DownloadedAppStateChangedReceiver>())
    receiver->ReceiveEventAction = [self](const DownloadedAppStateChangedEvent&) {
      if (self) self->OnDownloadedAppStateChangedEvent();
    };
  if (auto sprite = Provider<SpriteGraphicDataProvider>(); sprite && m_AppIcon) {
    m_AppIcon->SetSprite(sprite->Graphic());
    m_AppIcon->SetPreserveAspect(true);
  }
  if (auto text = Provider<IPrimaryTextDataProvider>(); text && m_AppNameText)
    m_AppNameText->SetText(text->PrimaryText());
  if (auto text = Provider<ISecondaryTextDataProvider>(); text && m_AppDescriptionText)
    m_AppDescriptionText->SetText(text->SecondaryText());
  if (auto provider = Provider<IBundleAppDownloadStateDataProvider>())
    provider->RefreshDownloadStateAction = [self] {
      if (self) self->SendChange();
    };
  // Draws the badges once by hand, since no event has arrived yet; later changes come through the
  // receiver.
  OnDownloadedAppStateChangedEvent();
  completeAction();
}

void BundleAppListViewElement::OnClick() {
  if (auto provider = Provider<IButtonDataProvider>()) provider->OnClick();
}
void BundleAppListViewElement::SendChange() {
  // Without a proxy nothing is sent, and the badges stay as they are until the next Repaint.
  if (auto proxy = Provider<EventSenderProxy>()) proxy->SendEvent(DownloadedAppStateChangedEvent());
}
void BundleAppListViewElement::OnDownloadedAppStateChangedEvent() {
  auto provider = Provider<IBundleAppDownloadStateDataProvider>();
  if (!provider) return;
  // Asked once and compared three times, so at most one badge is on. Unknown would turn all of
  // them off.
  AppState state = provider->DownloadState();
  if (m_DownloadAppBadge) m_DownloadAppBadge->SetActive(state == AppState::DownloadApp);
  if (m_PlayNowBadge) m_PlayNowBadge->SetActive(state == AppState::PlayNow);
  if (m_IOSOnlyBadge) m_IOSOnlyBadge->SetActive(state == AppState::IOSOnly);
}

}  // namespace MirelParentsArea
