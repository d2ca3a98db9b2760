/*
 * Builds the screen of the parents' area from the configuration tree and keeps one tab active.
 * Repaint starts Build, which creates the view elements, lets them fill themselves while the view
 * is transparent, waits for them up to a time limit and then shows a tab. Header buttons and the
 * SwitchTab service lead to SwitchActiveTab, links come in through ShowFirstTab, and both end in
 * Show. A change of language opens the whole area again.
 */
#include "framework/parents/area/ParentsAreaView.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "framework/parents/area/Animations.h"
#include "framework/parents/area/DataProviders.h"
#include "framework/texts/Locale.h"

using namespace engine;
using MirelLocalization::Locale;

namespace MirelParentsArea {

// --- A tab

void TabViewElement::Fields(FieldVisitor& f) {
  AbstractViewElement::Fields(f);
  f("m_ScrollRect", m_ScrollRect), f("m_TabScrollRectComponent", m_TabScrollRectComponent);
}

std::string TabViewElement::Identifier() const {
  Ref<DeepLinkDataProvider> provider = Provider<DeepLinkDataProvider>();
  return provider ? provider->Identifier() : std::string();
}
std::string TabViewElement::HeaderTitle() const {
  Ref<IPrimaryTextDataProvider> provider = Provider<IPrimaryTextDataProvider>();
  return provider ? provider->PrimaryText() : std::string();
}

void TabViewElement::DeepLinkToModule(const std::string& identifier) {
  // The search runs through the configuration; ViewElementInstance then leads to what was built
  // from it. An element that was never built has no instance and only causes the warning.
  Ref<MirelParentsArea::ConfigElement> element =
      ParentsAreaDeepLinkUtil::GetConfigElement(*ConfigElement, identifier);
  if (element && element->ViewElementInstance)
    SnapToDeepLink(element->ViewElementInstance->Get<RectTransform>());
  else
    Log::Warning("[TabViewElement] DeepLinkToModule: Could not find module with deep link identifier: " +
                 identifier);
}

void TabViewElement::SnapToDeepLink(Ref<RectTransform> target) {
  // A snap under way is left to finish, and the new request is dropped.
  if (m_SnapToDeepLinkImplRoutine.Running()) return;
  m_SnapToDeepLinkImplRoutine = StartRoutine(SnapTo(std::move(target)));
}

// The layout needs a frame to settle.
Routine TabViewElement::SnapTo(Ref<RectTransform> target) {
  co_await NextFrame();
  if (!target || !m_ScrollRect || !m_ScrollRect->Content()) co_return;
  RectTransform& content = *m_ScrollRect->Content();
  float top = target->RectIn(content.Owner()).YMax();
  // Moves the content by the distance between its upper edge and the target's: with edges at 0 and
  // -600, y becomes 600.
  content.SetAnchoredPosition({content.AnchoredPosition().x, content.GetRect().YMax() - top});
}

void TabViewElement::RunTabViewElementAnimation() {
  if (auto animation = Get<TabViewElementAnimation>()) animation->RunAnimation();
}

// --- Its button

void HeaderButtonViewElement::Fields(FieldVisitor& f) {
  f("m_Button", m_Button);
  f("m_HeaderNormalText", m_HeaderNormalText);
  f("m_HeaderBoldText", m_HeaderBoldText);
  f("m_HorizontalPadding", m_HorizontalPadding);
}

// As wide as the wider of its texts, so that nothing moves when it is chosen.
void HeaderButtonViewElement::Repaint(bool isSelected) {
  float width = 0;
  for (const Ref<Text>& text : {m_HeaderNormalText, m_HeaderBoldText}) {
    text->SetText(TabViewElement->HeaderTitle());
    text->Owner().SetActive((text == m_HeaderBoldText) == isSelected);
    width = std::max(width, text->PreferredWidth());
  }
  // Texts of 80 and 92 with a padding of 24 give 116, whichever of them is shown.
  if (auto element = Get<LayoutElement>()) element->SetPreferredWidth(width + m_HorizontalPadding);
  // Show repaints the headers at each change of tab. Without clearing, one click would be heard
  // once for each repaint so far.
  m_Button->OnClick.Clear();
  m_Button->OnClick.Add(this, &HeaderButtonViewElement::OnClick);
}

// --- The view

void ParentsAreaView::Fields(FieldVisitor& f) {
  AnimatedView::Fields(f);
  f("m_CloseButton", m_CloseButton);
  f("m_HeaderTemplate", m_HeaderTemplate);
  f("m_HeaderContainer", m_HeaderContainer);
  f("m_TabsContainer", m_TabsContainer);
  f("m_ViewCanvasGroup", m_ViewCanvasGroup);
  f("m_BottomMarker", m_BottomMarker);
  f("m_DropdownBlockerObject", m_DropdownBlockerObject);
  f("m_HeaderAnimation", m_HeaderAnimation);
  f("m_ViewElementBuildingTimeout", m_ViewElementBuildingTimeout);
}

void ParentsAreaView::Repaint() {
  m_CloseButton->OnClick.Clear();
  m_CloseButton->OnClick.Add(this, &ParentsAreaView::OnClose);
  Ref<Button> blocker = m_DropdownBlockerObject->Get<Button>();
  blocker->OnClick.Clear();
  blocker->OnClick.Add(this, &ParentsAreaView::CloseActiveDropdown);
  // The blocker starts hidden whatever the content says, since it is there to catch touches.
  DisableActiveDropdown();
  m_IsHeaderCollapsed = false;
  StartRoutine(Build());
  AnimatedView::Repaint();
}

void ParentsAreaView::OnEnable() {
  heard_.To(Locale::OnLocaleDidChange(), this, &ParentsAreaView::OnLocaleDidChange);
}
void ParentsAreaView::OnDisable() { heard_.End(); }

// All of it is built anew, on the same tab.
void ParentsAreaView::OnLocaleDidChange(const Locale&, const Locale& now) {
  Log::Info(Format("[Parents Area] Locale change to ({0})", now.Identifier()));
  // Until ShowFirstTab has run there is no active tab, and the change is only logged.
  if (m_ActiveTab) ParentsAreaConfig::Current().RunParentsArea(m_ActiveTab->Identifier());
}

Vector3 ParentsAreaView::BottomMarkerPosition() const { return m_BottomMarker->Position(); }

// Who takes longer than the time limit appears late.
Routine ParentsAreaView::Build() {
  // Transparent, not inactive, so that layout and routines go on while the elements fill
  // themselves.
  m_ViewCanvasGroup->SetAlpha(0);
  if (Ref<ParentsAreaConfig> config = ParentsAreaConfig::Instance())
    BuildHierarchy(config->Owner(), *m_TabsContainer);
  else
    Log::Error("[Parents Area View] There is no configuration.");
  // The full count has to stand before the first Repaint, because some elements, such as
  // CharacterPopUpModule, report before their Repaint returns.
  m_Pending = static_cast<int>(m_ViewElements.size());
  for (const Ref<AbstractViewElement>& element : m_ViewElements) {
    // What its template hides is filled all the same.
    bool wasActive = element->Owner().ActiveSelf();
    element->Owner().SetActive(true);
    // The old state returns on completion, not after the call, because a routine such as FitTexts
    // may still be at work. Parents come first in the list, so a banner that HomeBannerModule has
    // just switched off counts as inactive here and ends up off again.
    element->Repaint({this, [this, element, wasActive] {
                        if (!wasActive) element->Owner().SetActive(false);
                        --m_Pending;
                      }});
  }
  Log::Info(Format("[Parents Area View] Waiting on ({0}) IViewElements to finish before we can show.",
                   static_cast<int>(m_ViewElements.size())));
  // Ends when all have reported or the time is up, whichever comes first. A late report still
  // lowers the count and restores its element's state.
  for (float elapsed = 0; m_Pending > 0 && elapsed < m_ViewElementBuildingTimeout;
       elapsed += Time::DeltaTime())
    co_await NextFrame();
  Log::Info("[Parents Area View] Ready to show the Parents Area.");
  // Has to come before the view turns visible, so that the tabs not chosen are already off.
  ShowFirstTab();
  m_ViewCanvasGroup->SetAlpha(1);
  if (m_ActiveTab) m_ActiveTab->RunTabViewElementAnimation();
}

// One flag that says no is enough to leave the element out. An element without flags passes,
// because all_of holds for an empty list.
static bool IsValid(const ConfigElement& element) {
  std::vector<Ref<IConfigFeatureFlag>> flags = element.Owner().GetAll<IConfigFeatureFlag>();
  return std::all_of(flags.begin(), flags.end(),
                     [](const Ref<IConfigFeatureFlag>& flag) { return flag->IsEnabled(); });
}

// Goes depth first: a view element enters the list before its children, and these are placed in
// its container. An element that is skipped takes its whole branch with it, since the recursion is
// not reached.
void ParentsAreaView::BuildHierarchy(const SceneObject& parent, SceneObject& container) {
  for (SceneObject* child : parent.Children()) {
    if (!child->ActiveSelf()) continue;
    Ref<ConfigElement> element = child->Get<ConfigElement>();
    if (!element || !element->ViewElementTemplate()) {
      Log::Warning("[Parents Area] Nothing shows " + child->Path());
      continue;
    }
    if (!IsValid(*element)) continue;
    Ref<AbstractViewElement> view = Instantiate(element->ViewElementTemplate(), &container);
    view->Owner().SetName(child->Name());
    // Tied both ways: HomeBannerModule goes from the view to the configuration for priorities,
    // links go from the configuration to the view.
    view->ConfigElement = element;
    element->ViewElementInstance = view;
    m_ViewElements.push_back(view);
    if (Ref<TabViewElement> tab = view.As<TabViewElement>()) AddTab(tab);
    BuildHierarchy(*child, view->Container());
  }
}

void ParentsAreaView::AddTab(Ref<TabViewElement> tab) {
  Ref<HeaderButtonViewElement> header = Instantiate(m_HeaderTemplate, m_HeaderContainer.Get());
  // Needed before Repaint, which takes the title from the tab.
  header->TabViewElement = tab;
  header->HeaderClickedAction = {this, &ParentsAreaView::SwitchActiveTab};
  header->Owner().SetName("Header " + tab->Identifier());
  header->Repaint(false);
  // The heights come from the header's animation, so without one the tab's scrolling is not tied
  // to the header.
  if (const Ref<TabScrollRectComponent>& watcher = tab->ScrollWatcher(); watcher && m_HeaderAnimation) {
    watcher->ExpandHeaderAction = {this, &ParentsAreaView::OnExpandHeader};
    watcher->CollapseHeaderAction = {this, &ParentsAreaView::OnCollapseHeader};
    watcher->HeaderExpandHeight = m_HeaderAnimation->HeaderExpandHeight();
    watcher->HeaderCollapseHeight = m_HeaderAnimation->HeaderCollapseHeight();
  }
  m_Pages.push_back({header, tab});
}

void ParentsAreaView::SetHeaderCollapsed(bool collapsed) {
  // Repeated reports of the same state end here, so the animation runs once for each change.
  if (m_IsHeaderCollapsed == collapsed) return;
  Log::Info(collapsed ? "[Parents Area View] Collapse Header" : "[Parents Area View] Expand Header");
  m_IsHeaderCollapsed = collapsed;
  if (m_HeaderAnimation) m_HeaderAnimation->Run(collapsed);
}

// --- The active tab

void ParentsAreaView::ShowFirstTab() {
  if (m_Pages.empty()) return;
  // "Tab.Settings/Module.Language" asks for the tab "Tab.Settings". If no tab has the wanted
  // identifier, the first one built opens. Without a link the wanted one is empty, which a tab
  // without an identifier matches.
  std::string wanted = ParentsAreaDeepLinkUtil::GetDeepLinkIdentifier(DeepLinkIdentifiers, "Tab");
  auto found = std::find_if(m_Pages.begin(), m_Pages.end(),
                            [&](const Page& page) { return page.Tab->Identifier() == wanted; });
  Show(found == m_Pages.end() ? m_Pages.front() : *found);
  std::string module = ParentsAreaDeepLinkUtil::GetDeepLinkIdentifier(DeepLinkIdentifiers, "Module");
  // Show has set m_ActiveTab by now, and the module is sought only below that tab.
  if (!module.empty()) m_ActiveTab->DeepLinkToModule(module);
}

void ParentsAreaView::SwitchActiveTab(const std::string& identifier) {
  // Choosing the active tab again would only replay its animation. An unknown identifier changes
  // nothing either.
  if (m_ActiveTab && m_ActiveTab->Identifier() == identifier) return;
  auto found = std::find_if(m_Pages.begin(), m_Pages.end(),
                            [&](const Page& page) { return page.Tab->Identifier() == identifier; });
  if (found == m_Pages.end()) return;
  Show(*found);
  m_ActiveTab->RunTabViewElementAnimation();
}

void ParentsAreaView::Show(const Page& shown) {
  for (const Page& page : m_Pages) {
    page.Header->Repaint(page.Tab == shown.Tab);
    page.Tab->Owner().SetActive(page.Tab == shown.Tab);
  }
  m_ActiveTab = shown.Tab;
  // Keeps the tab's place among its siblings under a key such as "ParentsArea.Tab.Settings". The
  // coordinator saves the preferences when the view goes.
  Preferences::SetInt("ParentsArea." + m_ActiveTab->Identifier(), m_ActiveTab->Owner().SiblingIndex());
}

// --- An open list

void ParentsAreaView::EnableActiveDropdown(StringDropdownViewElement& dropdown) {
  m_ActiveDropdownViewElement = &dropdown;
  Log::Info(Format("Name: {0} active? ({1})", OwnerName(), Owner().IsActive()));
  // A touch on the blocker runs CloseActiveDropdown, as Repaint has arranged.
  m_DropdownBlockerObject->SetActive(true);
}
void ParentsAreaView::DisableActiveDropdown() {
  m_ActiveDropdownViewElement = nullptr;
  m_DropdownBlockerObject->SetActive(false);
}
void ParentsAreaView::OnEscapeButtonPressed() {
  // With a list open, the press closes only the list; the next one reaches the base view.
  m_ActiveDropdownViewElement ? CloseActiveDropdown() : AnimatedView::OnEscapeButtonPressed();
}
void ParentsAreaView::CloseActiveDropdown() {
  if (m_ActiveDropdownViewElement) m_ActiveDropdownViewElement->CloseDropdown();
  // The dropdown may already have come here through the DisableDropdownBlocker service; a second
  // call changes nothing.
  DisableActiveDropdown();
}

}  // namespace MirelParentsArea
