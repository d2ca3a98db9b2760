/*
 * Builds the view's icon options from the visible modules and answers the view's events through
 * two maps, one for modules and one for highlights. On arrival OnWillTransitionIn() builds the
 * options, works out the destination and selects its icon; OnDidTransitionIn() has to follow,
 * since it plays the intro or scrolls according to the state left behind. A tap on an icon changes
 * the selection, and a launch marks the module as played before activating it. Rebuilds and the
 * end of a store screen go through Reinitialize(), which keeps the selection where it can.
 */
#include "app/menu/scene/MenuController.h"

#include <algorithm>

#include "app/MenuHelperUtility.h"
#include "app/menu/VornaletAbTestNames.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "engine/scene/World.h"
#include "framework/app/ways/ProjectInfo.h"
#include "framework/delivery/downloads/Downloader.h"
#include "framework/parents/flows/requests/ABTestManager.h"
#include "framework/play/navigation/SceneNavigator.h"

using namespace engine;

namespace VornaletBundle {

static constexpr const char* kIntroCounter = "Mirel.Menu.IntroAnimationShownCounter";
static constexpr double kTapCooldown = 0.2;

void MenuController::Fields(FieldVisitor& f) {
  f("m_MenuView", m_MenuView);
  f("m_MenuModuleLibrary", m_MenuModuleLibrary);
  f("m_IntroAnimationDisableAfter", m_IntroAnimationDisableAfter);
  f("m_ReducedScrollAnimationDelay", m_ReducedScrollAnimationDelay);
}

void MenuController::OnFrame() {
  if (m_MenuView && !m_MenuView->IsHidden()) m_MenuView->UpdateView();
}

MenuModuleInfo* MenuController::Find(const std::string& identifier) const {
  // The map ignores case, so "simmerly" finds "Simmerly".
  auto found = m_MenuModuleMap.find(identifier);
  return found == m_MenuModuleMap.end() ? nullptr : found->second.Get();
}

void MenuController::SetDefaultMenuModule(const std::string& identifier) {
  // An empty identifier leaves an earlier request in place.
  if (!identifier.empty()) m_DefaultMenuModuleIdentifier = identifier;
}

void MenuController::BringToFront(const std::string& identifier) {
  // Stored before the checks below: if the menu is hidden or not built yet, the next arrival finds
  // the request as a forced navigation.
  SetDefaultMenuModule(identifier);
  MenuModuleInfo* module = Find(identifier);
  if (!module || !m_MenuView || m_MenuView->IsHidden()) return;
  // The request is met here. Left set, the flag would make the next arrival or rebuild jump to
  // ContentIdentifier once more.
  MenuHelperUtility::ForceNavigateTo = false;
  // The module's own spelling, as the view got it in Initialize(); the link's may differ in case.
  const std::string chosen = module->Identifier();
  m_MenuView->SetSelectedOption(chosen, true);
  if (m_MenuView->IsIconOffScreen(chosen)) m_MenuView->PlayIconBarScrollingAnimation(chosen, {});
}

// --- Making the menu

void MenuController::Initialize() {
  m_MenuModuleMap.clear();
  std::vector<Ref<MenuModuleInfo>> modules = m_MenuModuleLibrary->VisibleModules();
  bool reorder = MirelStore::ABTestManager::Instance().Get(VornaletAbTestNames::MenuGameReordering, 0) > 0;
  if (reorder) std::reverse(modules.begin(), modules.end());
  // Written on each build as 1 or 0, so it tells which order the latest build used.
  Preferences::SetInt(VornaletAbTestNames::MenuGameReorderingApplied, reorder);
  std::vector<MenuViewOptionSetupData> options;
  for (const Ref<MenuModuleInfo>& module : modules) {
    std::string identifier = module->Identifier();
    const MenuModuleViewData& assets = module->ViewAssets();
    // The map ignores case, so "abc" and "ABC" count as the same. The first one met is kept, which
    // in the reversed order is the later one in the library.
    if (identifier.empty() || m_MenuModuleMap.contains(identifier)) {
      Log::Warning("MenuModule identifier repeated '" + identifier + "'", module.Get());
      continue;
    }
    // Checked before the module enters the map, so Find() doesn't know a module that has no icon
    // in the row.
    if (!assets.m_IconPrefab || !assets.m_HighlightPrefab) {
      Log::Warning("MenuModule " + identifier + " is missing one or more prefabs", module.Get());
      continue;
    }
    m_MenuModuleMap[identifier] = module;
    // The icon is made right away, while the highlight and the download item are fetched through
    // callbacks when the view asks.
    options.push_back({identifier,
                       Instantiate(assets.m_IconPrefab),
                       assets.m_IconBackgroundColor,
                       assets.m_Music,
                       {this, &MenuController::GetDownloadItem},
                       {this, &MenuController::InstantiateHighlight}});
  }
  if (!m_MenuView) return;
  m_MenuView->InitializeOptions(std::move(options));
  // This method runs on each arrival and rebuild. Without ending the old subscriptions, one tap
  // would be handled several times.
  heard_.End();
  heard_.To(m_MenuView->IconWasTapped, this, &MenuController::OnIconWasTapped);
  heard_.To(m_MenuView->DidSelectOption, this, &MenuController::OnDidSelectIcon);
  heard_.To(m_MenuView->HighlightWasTapped, this, &MenuController::OnHighlightWasTapped);
  heard_.To(m_MenuView->ParentsAreaWasTapped, this, &MenuController::OnParentsAreaWasTapped);
}

void MenuController::Reinitialize() {
  if (!m_MenuView) return;
  // Read before Initialize(), which replaces the view's options.
  std::string selected = m_MenuView->GetSelectionOption();
  if (std::exchange(MenuHelperUtility::ForceNavigateTo, false))
    selected = MenuHelperUtility::ContentIdentifier;
  Initialize();
  Ref<MenuModuleInfo> module = Find(selected);
  // The selected module may have lost its visibility since the last build.
  if (!module) module = m_MenuModuleLibrary->GetDefaultMenuModule();
  if (module) m_MenuView->SetSelectedOption(module->Identifier(), false);
}

void MenuController::RebuildMenu() {
  // A hidden view is only marked here; OnStoreClose() does the work once it is shown again.
  m_IsReinitializationNeeded = m_MenuView && m_MenuView->IsHidden();
  if (!m_IsReinitializationNeeded) Reinitialize();
}

// Made when the module is first focused, then kept. Its widget is heard once, however often it is shown.
Ref<SceneObject> MenuController::InstantiateHighlight(const std::string& identifier) {
  MenuModuleInfo* module = Find(identifier);
  if (!module) return {};
  // Creates an empty entry at the first request, which the branch below fills through the
  // reference.
  Ref<SceneObject>& highlight = m_HighlightPoolMap[identifier];
  if (!highlight) {
    highlight = Instantiate(module->ViewAssets().m_HighlightPrefab.Get(), &Owner());
    if (Ref<MenuModuleWidgetController> widget =
            highlight->GetBelow<MenuModuleWidgetController>(Inactive::kInclude)) {
      // The identifier is captured by copy, because the parameter is a reference and the action
      // outlives this call.
      widget->PlayAction.Add({this, [this, identifier] { OnPlayButtonWasTapped(identifier); }});
      widget->DownloadErrorAction.Add(this, &MenuController::OnDownloadError);
    }
  }
  highlight->SetActive(true);
  return highlight;
}

MirelContentDownloader::DownloadItem* MenuController::GetDownloadItem(const std::string& identifier) {
  return MirelContentDownloader::Downloader::Instance()->GetDownloadItem(identifier);
}

// --- Arriving

void MenuController::NavigateToMenuAfterStoreClose() {
  // Has to be set before the call, because GetMenuDestinationType() reads and clears it in there.
  m_IsNavigatingToMenuAfterStoreClose = true;
  NavigateToContentAfterStoreClose();
}

// The icon of what is shown now may be out of sight.
void MenuController::NavigateToContentAfterStoreClose() {
  OnWillTransitionIn();
  // Has to stand between the two calls: the first sets the flag by destination type, the second
  // acts on it.
  m_PlayIconIntroAnimation = false;  // the row is known already
  OnDidTransitionIn();
}

void MenuController::OnWillTransitionIn() {
  Initialize();
  // Turns the request into the default module, which GetMenuDestinationType() then reports as
  // forced navigation. The exchange clears the flag, so it counts once.
  if (std::exchange(MenuHelperUtility::ForceNavigateTo, false))
    SetDefaultMenuModule(MenuHelperUtility::ContentIdentifier);
  if (m_MenuView) m_MenuView->OnWillTransitionIn();
  SetMenuHighlightBasedOnMenuDestination(GetMenuDestinationType());
}

MenuController::MenuDestinationType MenuController::GetMenuDestinationType() {
  // Asked first, so a return from the store wins over a stored default module.
  if (std::exchange(m_IsNavigatingToMenuAfterStoreClose, false))
    return MenuDestinationType::NavigatingToMenuAfterStoreClose;
  // SetMenuHighlightBasedOnMenuDestination() stores its choice in this member, so the cases below
  // are reached only while nothing has been chosen or asked for.
  if (!m_DefaultMenuModuleIdentifier.empty()) return MenuDestinationType::ForcedNavigation;
  Ref<MirelNavigation::SceneNavigator> navigator = MirelNavigation::SceneNavigator::Instance();
  Ref<VornaletApp::ProjectInfo> project = VornaletApp::ProjectInfo::Instance();
  bool fromModule = navigator && project && navigator->PreviousScene() == project->NavigateToProjectScene();
  return fromModule ? MenuDestinationType::GameExit : MenuDestinationType::AppStart;
}

void MenuController::SetMenuHighlightBasedOnMenuDestination(MenuDestinationType type) {
  // Indexed by the enum's value, so the order has to match MenuDestinationType.
  static constexpr const char* names[] = {"None", "ForcedNavigation", "GameExit", "AppStart",
                                          "NavigatingToMenuAfterStoreClose"};
  std::string chosen = m_DefaultMenuModuleIdentifier;
  MenuModuleLibraryInfo::RandomModuleResponse random = m_MenuModuleLibrary->GetRandomModule();
  Log::Info(std::string("[MenuController] menuDestinationType: ") + names[static_cast<int>(type)]);
  bool isNew = false;
  // Forced navigation keeps the stored module, a game exit or app start takes the library's
  // proposal, and a return from the store takes the module last in focus, if there was one.
  if (type == MenuDestinationType::ForcedNavigation) {
    isNew = Find(chosen) && Find(chosen)->IsNew();
  } else if (type == MenuDestinationType::GameExit || type == MenuDestinationType::AppStart) {
    chosen = random.Identifier;
    // Only at the app's start does a new proposal get the reflection strip; after a game it is
    // selected without.
    isNew = type == MenuDestinationType::AppStart && random.IsNew;
  } else if (!m_PreviousMenuModuleIdentifierInFocus.empty()) {
    chosen = m_PreviousMenuModuleIdentifierInFocus;
  }
  // A module that isn't there (any more) gives way to the default one.
  Ref<MenuModuleInfo> module =
      Find(chosen) ? Ref<MenuModuleInfo>(Find(chosen)) : m_MenuModuleLibrary->GetDefaultMenuModule();
  chosen = module ? module->Identifier() : std::string();
  // After a game or the store the intro is left out and OnDidTransitionIn() goes straight to the
  // scrolling.
  m_PlayIconIntroAnimation =
      type == MenuDestinationType::ForcedNavigation || type == MenuDestinationType::AppStart;
  // Cleared first, so that the action of an earlier arrival doesn't run again for a module that
  // isn't new.
  m_MenuDestinationOnCompleteAction = {};
  if (isNew)
    m_MenuDestinationOnCompleteAction = {this, [this, chosen] {
                                           // Runs later, after an intro or a scroll, so the view
                                           // is checked again and the identifier is held by copy.
                                           if (m_MenuView)
                                             m_MenuView->PlayIconReflectionStripAnimation(chosen);
                                         }};
  // OnDidTransitionIn() compares the selection with this to see whether another icon has been
  // chosen meanwhile.
  m_DefaultMenuModuleIdentifier = chosen;
  if (m_MenuView) m_MenuView->SetSelectedOption(chosen, false);
}

void MenuController::OnDidTransitionIn() {
  if (!m_MenuView) return;
  // Who has tapped another icon by then keeps it in sight.
  auto arrive = [this] {
    // Scrolls only if the target is still selected and out of sight, and hands the completion
    // action to the scroll. In the other cases the action runs at once.
    if (m_MenuView->GetSelectionOption() == m_DefaultMenuModuleIdentifier &&
        m_MenuView->IsIconOffScreen(m_DefaultMenuModuleIdentifier))
      m_MenuView->PlayIconBarScrollingAnimation(m_DefaultMenuModuleIdentifier,
                                                m_MenuDestinationOnCompleteAction);
    else
      m_MenuDestinationOnCompleteAction();
  };
  if (m_PlayIconIntroAnimation)
    TryPlayIconBarIntroAnimation({this, arrive});
  else
    arrive();
}

void MenuController::TryPlayIconBarIntroAnimation(Action onCompleted) {
  int count = Preferences::GetInt(kIntroCounter, 0);
  WrappedScroller* scroller = m_MenuView->IconBarScroller();
  // Comes before the early return, so a delay shortened by an earlier intro doesn't stay once the
  // intros have run out.
  if (scroller) scroller->ResetScrollAnimationDelayTime();
  // With the limit at 5, the counts 0 to 4 play the intro and a count of 5 goes straight on.
  if (count >= m_IntroAnimationDisableAfter) return onCompleted();
  // Counted before it plays, so an intro that is cut short counts too.
  Preferences::SetInt(kIntroCounter, count + 1);
  if (scroller) scroller->SetScrollAnimationDelayTime(m_ReducedScrollAnimationDelay);
  m_MenuView->PlayIconBarIntroAnimation();
  StartRoutine(WaitForIntroBarAnimation(std::move(onCompleted)));
}

// Takes the action by value: the coroutine keeps its own through the wait, while a reference could
// outlive what it refers to.
Routine MenuController::WaitForIntroBarAnimation(Action onCompleted) {
  co_await Seconds(m_MenuView->TotalIconBarIntroAnimationTime());
  onCompleted();
}

void MenuController::OnWillTransitionOut() {
  if (m_MenuView) m_MenuView->OnWillTransitionOut();
}

// --- The store's screens

void MenuController::OnStoreOpen(bool isOverlay) {
  // An overlay leaves the menu in place, so nothing has to be made again when it closes.
  if (!isOverlay && m_MenuView) m_MenuView->Hide();
}

// Hiding the view throws the row's icons away: it is made again.
void MenuController::OnStoreClose() {
  if (!m_MenuView) return;
  // Has to be read before Show(), which changes the answer.
  bool wasHidden = m_MenuView->IsHidden();
  m_MenuView->Show();
  // The exchange stands on the left so that it runs in either case. On the right, a hidden view
  // would skip it and the mark would cause a second rebuild later.
  if (std::exchange(m_IsReinitializationNeeded, false) || wasHidden) Reinitialize();
}

// --- Taps

void MenuController::OnIconWasTapped(const std::string& identifier) {
  // After a tap taken at 10.0, one at 10.1 is dropped and one at 10.3 is taken. The start value of
  // -1 lets the first tap through, and a dropped tap doesn't prolong the wait.
  if (Time::Now() - m_LastTapTime < kTapCooldown && m_LastTapTime >= 0) {
    m_MenuView->MarkShownOption();
    return Log::Info("[MenuController] tapped icon " + identifier + ", but prevented by cooldown");
  }
  m_LastTapTime = Time::Now();
  Log::Info("[MenuController] tapped icon " + identifier);
  if (Find(identifier)) m_MenuView->SetSelectedOption(identifier, true);
}

void MenuController::OnDidSelectIcon(const std::string& previous, const std::string& identifier) {
  Log::Info("[MenuController] selected icon " + identifier);
  if (!Find(identifier)) return;
  m_MenuView->ShowHighlight(identifier, !previous.empty());
  // Kept for the return from the store, which brings this module back into focus.
  m_PreviousMenuModuleIdentifierInFocus = identifier;
}

void MenuController::OnHighlightWasTapped(const std::string& identifier) {
  Log::Info("[MenuController] tapped highlight " + identifier);
  auto highlight = m_HighlightPoolMap.find(identifier);
  Ref<MenuModuleWidgetController> widget;
  if (highlight != m_HighlightPoolMap.end() && highlight->second)
    widget = highlight->second->GetBelow<MenuModuleWidgetController>();
  // The widget handles the press itself; its PlayAction, wired in InstantiateHighlight(), leads to
  // OnPlayButtonWasTapped(). A highlight without an active widget launches directly.
  if (widget)
    widget->DoExternalPress();
  else
    OnPlayButtonWasTapped(identifier);
}

void MenuController::OnPlayButtonWasTapped(const std::string& identifier) {
  Log::Info("[MenuController] tapped play button");
  MenuModuleInfo* module = Find(identifier);
  if (!module) return;
  // Comes before the activation, which may leave the menu.
  m_MenuModuleLibrary->SetModuleAsPlayed(identifier);
  module->OnActivated();
}

void MenuController::OnParentsAreaWasTapped() {
  Log::Info("[MenuController] tapped parents area");
  OpenParentsAreaAction();
}

void MenuController::OnDownloadError(MirelContentDownloader::DownloadError error) {
  Log::Info("[MenuController] download error " + NameOf(error));
  DownloadErrorAction(error);
}

}  // namespace VornaletBundle
