/*
 * Runs the app entries in a promotion's scene. Each entry resolves its app to a state, shows the
 * object for it and binds its buttons; a touch is tracked first and acted on afterwards. Store
 * pages open through the facade's parental lock. Opening another installed app takes two steps:
 * GoBack() notes the wish and starts the way back, and OnDidNavigateToNextScene() later hands out
 * the action that opens the app.
 */
#include "framework/parents/promo/ProductPromoApps.h"

#include "engine/core/Log.h"
#include "framework/parents/flows/StoreFacade.h"
#include "framework/parents/flows/services/StoreAnalytics.h"
#include "framework/parents/flows/services/StoreServices.h"

using namespace engine;
using namespace MirelStore;

namespace MirelProductPromo {

static StoreFacade* Facade() { return StoreServices::Get<StoreFacade>(); }
// Clears before adding, because RefreshState() binds again each time it runs; otherwise one touch
// would act several times. Listeners added elsewhere are dropped too.
static void Bind(const Ref<Button>& button, Action action) {
  if (!button) return;
  button->OnClick.Clear();
  button->OnClick.Add(std::move(action));
}

// --- All of them

void PromotedApp::Track(const char* action) const {
  std::string name = StoreBundlesAppNameHelper::GetAbbreviatedAnalyticAppName(m_AppName);
  StoreAnalytics::TrackEvent(ProductPromoAnalytics::Event_ProductPromoResults,
                             {{"Context", m_Context}, {"Action", std::string(action) + " " + name}});
}

void PromotedApp::Install() {
  // Tracked before the parental lock, so it counts touches and not passed locks or finished
  // downloads.
  Track("Download");
  if (!Facade()) return;
  // Copies the name instead of holding this entry, so the action doesn't depend on the entry still
  // being there when the lock is passed.
  auto open = [name = m_AppName] {
    using Util = StoreBundlesAppUtil;
    Util::OpenStorePageByAppName(Util::AppStoreContext::ProductPromo, name,
                                 Util::AppStoreFeature::InternalStore);
  };
  Facade()->OpenAndGotoParentalLock("Product Promo", open, {}, {});
}

void PromotedApp::GoBack(bool thenOpenApp) {
  // Set before the dispatch, so the wish is already in place if the transition calls back at once.
  m_OpenAppAfterSceneTransition = thenOpenApp;
  if (m_BackButtonController) m_BackButtonController->DispatchBackButtonAction(thenOpenApp);
}
Action PromotedApp::OnDidNavigateToNextScene() {
  // Reading the flag also clears it, so one wish opens the app once. An empty action means that
  // there is nothing to open.
  if (!std::exchange(m_OpenAppAfterSceneTransition, false)) return {};
  return [name = m_AppName] { StoreBundlesAppUtil::OpenApp(name); };
}

void PromotedAppsController::RefreshStoreProductApps() {
  for (const auto& app : GetAllBelow<PromotedApp>()) app->RefreshState();
}

void DownloadedBundleSubsAppsController::Fields(FieldVisitor& f) {
  f("m_BottomOverlayGP", m_BottomOverlayGP), f("m_Context", m_Context);
  f("m_DownloadAllButtonReference", m_DownloadAllButtonReference);
}
void DownloadedBundleSubsAppsController::OnStart() {
  PromotedAppsController::OnStart();
  OrderApps();
  if (m_BottomOverlayGP) m_BottomOverlayGP->SetActive(true);
  if (!m_DownloadAllButtonReference) return;
  m_DownloadAllButtonReference->OnClick.Add(this, &DownloadedBundleSubsAppsController::DownloadAll);
  m_DownloadAllButtonReference->Owner().SetActive(false);
}
void DownloadedBundleSubsAppsController::OrderApps() {
  // Only the first entry for this app moves. Returning at once also means that the loop doesn't go
  // on after the siblings have changed order.
  for (const auto& app : GetAllBelow<DownloadedBundleSubsApp>())
    if (app->IsThisApp()) return app->Owner().SetAsFirstSibling();
}
void DownloadedBundleSubsAppsController::DownloadAll() {
  StoreAnalytics::TrackEvent(ProductPromoAnalytics::Event_ProductPromoResults,
                             {{"Context", m_Context}, {"Action", std::string("DownloadAll")}});
  if (!Facade()) return;
  auto open = [] {
    using Util = StoreBundlesAppUtil;
    Util::OpenInternalStore(
        Util::ResolveAppStoreId(StoreBundlesAppName::Unknown, Util::AppStoreFeature::None), {}, true);
  };
  Facade()->OpenAndGotoParentalLock("Product Promo", open, {}, {});
}

// --- Those of the makers' product

void OmbrelApp::Fields(FieldVisitor& f) {
  PromotedApp::Fields(f);
  f("m_FirstGameRow", m_FirstGameRow), f("m_PlayNowGameObject", m_PlayNowGameObject);
  f("m_DownloadGameObject", m_DownloadGameObject), f("m_iOSOnlyGameObject", m_iOSOnlyGameObject);
  f("m_PlayNowButton", m_PlayNowButton), f("m_DownloadButton", m_DownloadButton);
}

void OmbrelApp::OnCreate() {
  if (m_FirstGameRow && IsThisApp()) SwapWithFirstGame();
}
void OmbrelApp::SwapWithFirstGame() {
  if (m_FirstGameRow->ChildCount() == 0) return;
  SceneObject* first = m_FirstGameRow->Children().front();
  if (first == &Owner()) return;
  // Read before anything moves, as the first entry takes over this place. In a row of A, B and
  // this one, the index is 2: A goes to the end, then this one to the front, giving this one, B,
  // A.
  int index = Owner().SiblingIndex();
  // Only another entry of this kind changes places. Anything else stays in the row, and this entry
  // is put in front of it.
  if (first->Get<OmbrelApp>()) {
    first->SetParent(Owner().Parent(), KeepPose::kLocal);
    first->SetSiblingIndex(index);
  }
  Owner().SetParent(m_FirstGameRow.Get(), KeepPose::kLocal);
  Owner().SetAsFirstSibling();
}

OmbrelApp::State OmbrelApp::ResolveState() const {
  ProductStoreResolver app(AppName());
  // Asked first, so the running app offers to play whatever the platform check would say.
  if (app.IsCurrentProduct()) return State::PlayNow;
  if (!app.IsCurrentPlatformSupported()) return State::PlatformNotSupported;
  return app.IsProductInstalled() ? State::PlayNow : State::Download;
}
void OmbrelApp::RefreshState() {
  State state = ResolveState();
  // Each object is active in exactly one state, so at most one of three distinct objects shows.
  // Those not set in the scene are skipped.
  const std::pair<const Ref<SceneObject>&, State> objects[] = {
      {m_PlayNowGameObject, State::PlayNow},
      {m_DownloadGameObject, State::Download},
      {m_iOSOnlyGameObject, State::PlatformNotSupported}};
  for (const auto& [object, shownIn] : objects)
    if (object) object->SetActive(state == shownIn);
  Bind(m_PlayNowButton, {this, &OmbrelApp::PlayNow});
  Bind(m_DownloadButton, {this, &OmbrelApp::OnInstall});
}
void OmbrelApp::OnInstall() { Install(); }
void OmbrelApp::PlayNow() {
  Track("Play Now");
  // Another app has to wait until this scene is left, while this app only goes to its own title.
  if (!IsThisApp()) return GoBack(true);
  if (Facade() && Facade()->CanNavigateToAppTitle()) Facade()->NavigateToAppTitle();
}

// --- Those of the bundle

void DownloadedBundleSubsApp::Fields(FieldVisitor& f) {
  PromotedApp::Fields(f);
  f("m_MainButton", m_MainButton), f("m_ProductPromoVersion", m_ProductPromoVersion);
  f("m_ProductPromoOmbrelToggleData", m_ProductPromoOmbrelToggleData);
}

DownloadedBundleSubsApp::State DownloadedBundleSubsApp::ResolveState() const {
  ProductStoreResolver app(AppName());
  // Here the platform comes first, unlike in OmbrelApp: on an unsupported one even the running app
  // gets Info.
  if (!app.IsCurrentPlatformSupported()) return State::Info;
  if (!app.IsCurrentProduct() && !app.IsProductInstalled()) return State::Download;
  // Reached by the running app and by installed ones. V2 gives Play; V1 and V3 give Installed, for
  // which OnClick() does nothing.
  return m_ProductPromoVersion == ProductPromoVersion::V2 ? State::Play : State::Installed;
}

void DownloadedBundleSubsApp::RefreshState() {
  m_State = ResolveState();
  // One action serves all the buttons, since OnClick() looks at m_State when it is touched.
  Action click{this, &DownloadedBundleSubsApp::OnClick};
  for (const ProductPromoOmbrelToggle& toggle : m_ProductPromoOmbrelToggleData) {
    if (toggle.m_ToggleObject) toggle.m_ToggleObject->SetActive(false);
    Bind(toggle.m_ToggleObjectButton, click);
  }
  // Two states may share an object.
  auto shown = static_cast<size_t>(m_State);
  // The state's number is the index, so Download, which is 1, shows the second entry. This waits
  // until the loop has hidden everything, or a later entry with the same object would hide it
  // again. A list that is too short shows nothing.
  if (shown < m_ProductPromoOmbrelToggleData.size())
    if (const auto& object = m_ProductPromoOmbrelToggleData[shown].m_ToggleObject) object->SetActive(true);
  Bind(m_MainButton, click);
}

void DownloadedBundleSubsApp::OnClick() {
  switch (m_State) {
    case State::Download:
      return Install();
    case State::Info:
      return Info();
    case State::Play:
      return Play();
    default:
      return;
  }
}
void DownloadedBundleSubsApp::Play() {
  Track("Play");
  // For the running app going back is enough; any other app is opened afterwards.
  GoBack(!IsThisApp());
}
void DownloadedBundleSubsApp::Info() {
  Track("Info");
  if (!Facade() || !Facade()->IsReady()) return;
  auto popup = Facade()->Factory().CreateCoordinator<InfoPopupCoordinator>();
  popup->CloseAction = [] { Facade()->CloseIfNotBusy(); };
  Facade()->Runner().RunNext(popup);
}

Routine InfoPopupCoordinator::RunImpl() {
  // The setup function holds on to the coordinator, so CloseAction can still be read when the view
  // is set up. Closing and going back do the same.
  auto self = Self<InfoPopupCoordinator>();
  Open<InfoPopupView>([self](InfoPopupView& view) { view.CloseAction = view.BackAction = self->CloseAction; },
                      CloseAction);
  co_return;
}

}  // namespace MirelProductPromo
