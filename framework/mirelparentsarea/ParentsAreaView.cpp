/*
 * Builds the screen from the configuration tree and runs its tabs. Repaint starts Build, which
 * creates a view element for each usable configuration element, asks them all to paint, and waits
 * until they report back or the time limit passes. Only then is the first tab shown. Header clicks
 * and outside requests both arrive at SwitchActiveTab with an identifier, and Show makes the
 * change on the pages gathered while building.
 */
#include "framework/mirelparentsarea/ParentsAreaView.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Easing.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "framework/mirelparentsarea/DataProviders.h"

using namespace engine;

namespace MirelParentsArea {

// --- A tab

void TabViewElement::Fields(FieldVisitor& f) {
  AbstractViewElement::Fields(f);
  f("m_ScrollRect", m_ScrollRect);
}

std::string TabViewElement::Identifier() const {
  Ref<DeepLinkDataProvider> provider = Provider<DeepLinkDataProvider>();
  return provider ? provider->Identifier() : std::string();
}
std::string TabViewElement::HeaderTitle() const {
  Ref<ITextDataProvider> provider = Provider<ITextDataProvider>();
  return provider ? provider->PrimaryText() : std::string();
}

void TabViewElement::DeepLinkToModule(const std::string& identifier) {
  // The member ConfigElement hides the type of the same name, which is why the type is qualified
  // here. The search starts at this tab's own element.
  Ref<MirelParentsArea::ConfigElement> element =
      ParentsAreaDeepLinkUtil::GetConfigElement(*ConfigElement, identifier);
  // An element that a feature flag left out has no instance, so it ends in the warning as well.
  if (element && element->ViewElementInstance)
    StartRoutine(SnapTo(element->ViewElementInstance->Get<RectTransform>()));
  else
    Log::Warning("[TabViewElement] DeepLinkToModule: Could not find module with deep link identifier: " +
                 identifier);
}

// The layout needs a frame to settle.
Routine TabViewElement::SnapTo(Ref<RectTransform> target) {
  co_await NextFrame();
  // Checked after the wait, as the target may have been destroyed during that frame.
  if (!target || !m_ScrollRect || !m_ScrollRect->Content()) co_return;
  RectTransform& content = *m_ScrollRect->Content();
  // The target's top edge in the content's own coordinates. With the content's top at 0 and the
  // target's at -300, the content is moved to y = 300, which brings the target to the top. The x
  // position is kept.
  float top = target->RectIn(content.Owner()).YMax();
  content.SetAnchoredPosition({content.AnchoredPosition().x, content.GetRect().YMax() - top});
}

// Moves the page in from 150 units to the right while it fades in. At t = 0.8 it stands at x = 30
// with an alpha of 0.8.
Routine TabViewElement::SlideIn() {
  static constexpr float kSeconds = 0.25f, kWay = 150;
  RectTransform& rect = *RectTransform::Of(&Owner());
  Ref<CanvasGroup> group = Owner().GetOrAdd<CanvasGroup>();
  for (float elapsed = 0; elapsed < kSeconds; elapsed += Time::DeltaTime()) {
    float t = EaseOut(Easing::kCubic, elapsed / kSeconds);
    rect.SetAnchoredPosition({kWay * (1 - t), 0});
    group->SetAlpha(t);
    co_await NextFrame();
  }
  // The loop ends as soon as the time is up, without painting the last step, so the exact end
  // state is set here.
  rect.SetAnchoredPosition({0, 0});
  group->SetAlpha(1);
}

// --- Its button

void HeaderButtonViewElement::Fields(FieldVisitor& f) {
  f("m_Button", m_Button);
  f("m_HeaderNormalText", m_HeaderNormalText);
  f("m_HeaderBoldText", m_HeaderBoldText);
}

void HeaderButtonViewElement::Repaint(bool isSelected) {
  for (const Ref<Text>& text : {m_HeaderNormalText, m_HeaderBoldText}) {
    if (!text) continue;
    text->SetText(TabViewElement->HeaderTitle());
    // Exactly one of the two texts is active: the bold one when selected, the normal one
    // otherwise.
    text->Owner().SetActive((text == m_HeaderBoldText) == isSelected);
  }
  if (m_Button) {
    // Repaint runs at each change of tab. Without clearing, a click would be handled once for each
    // earlier repaint.
    m_Button->OnClick.Clear();
    m_Button->OnClick.Add(this, &HeaderButtonViewElement::OnClick);
  }
}

// --- The view

void ParentsAreaView::Fields(FieldVisitor& f) {
  AnimatedView::Fields(f);
  f("m_CloseButton", m_CloseButton);
  f("m_HeaderTemplate", m_HeaderTemplate);
  f("m_HeaderContainer", m_HeaderContainer);
  f("m_TabsContainer", m_TabsContainer);
  f("m_ViewElementBuildingTimeout", m_ViewElementBuildingTimeout);
}

void ParentsAreaView::Repaint() {
  if (m_CloseButton) {
    m_CloseButton->OnClick.Clear();
    m_CloseButton->OnClick.Add(this, &ParentsAreaView::OnClose);
  }
  StartRoutine(Build());
}

// Who takes longer than the time limit appears late.
Routine ParentsAreaView::Build() {
  m_TabsContainer->SetActive(false);
  if (Ref<ParentsAreaConfig> config = ParentsAreaConfig::Instance())
    BuildHierarchy(config->Owner(), *m_TabsContainer);
  else
    Log::Error("[Parents Area View] There is no configuration.");
  m_TabsContainer->SetActive(true);
  // Set before the repaints, because an element may complete within its own Repaint, as tabs do.
  // Setting it afterwards would lose those reports.
  m_Pending = static_cast<int>(m_ViewElements.size());
  for (const Ref<AbstractViewElement>& element : m_ViewElements)
    element->Repaint({this, [this] { --m_Pending; }});
  // If all have reported already, no frame passes here. After a timeout the late ones still count
  // down, but nobody waits for them.
  for (float elapsed = 0; m_Pending > 0 && elapsed < m_ViewElementBuildingTimeout;
       elapsed += Time::DeltaTime())
    co_await NextFrame();
  ShowFirstTab();
}

// Every feature flag on the object must be enabled. An object without flags is valid, since all_of
// is true for an empty list.
static bool IsValid(const ConfigElement& element) {
  std::vector<Ref<IConfigFeatureFlag>> flags = element.Owner().GetAll<IConfigFeatureFlag>();
  return std::all_of(flags.begin(), flags.end(),
                     [](const Ref<IConfigFeatureFlag>& flag) { return flag->IsEnabled(); });
}

void ParentsAreaView::BuildHierarchy(const SceneObject& parent, SceneObject& container) {
  for (SceneObject* child : parent.Children()) {
    // Whatever is skipped in this loop takes its whole subtree with it, as the recursion below is
    // not reached.
    if (!child->ActiveSelf()) continue;
    Ref<ConfigElement> element = child->Get<ConfigElement>();
    if (!element || !element->ViewElementTemplate()) {
      Log::Warning("[Parents Area] Nothing shows " + child->Path());
      continue;
    }
    if (!IsValid(*element)) continue;
    Ref<AbstractViewElement> view = Instantiate(element->ViewElementTemplate(), &container);
    view->Owner().SetName(child->Name());
    // The two are linked both ways: the view finds its providers through the element, and deep
    // links find the view through the element.
    view->ConfigElement = element;
    element->ViewElementInstance = view;
    m_ViewElements.push_back(view);
    // Comes after the linking, since the header reads the tab's identifier and title through its
    // configuration element.
    if (Ref<TabViewElement> tab = view.As<TabViewElement>()) AddTab(tab);
    // Children go into the container of their parent's view, so the view tree mirrors the
    // configuration.
    BuildHierarchy(*child, view->Container());
  }
}

void ParentsAreaView::AddTab(Ref<TabViewElement> tab) {
  Ref<HeaderButtonViewElement> header = Instantiate(m_HeaderTemplate, m_HeaderContainer.Get());
  // Must precede Repaint, which reads the title from the tab.
  header->TabViewElement = tab;
  header->HeaderClickedAction = {this, &ParentsAreaView::SwitchActiveTab};
  header->Owner().SetName("Header " + tab->Identifier());
  header->Repaint(false);
  m_Pages.push_back({header, tab});
}

// --- The active tab

void ParentsAreaView::ShowFirstTab() {
  // Without tabs m_ActiveTab stays null, so nothing below may run.
  if (m_Pages.empty()) return;
  for (const Page& page : m_Pages) page.Tab->Owner().SetActive(false);
  std::string wanted = ParentsAreaDeepLinkUtil::GetDeepLinkIdentifier(DeepLinkIdentifiers, "Tab");
  auto found = std::find_if(m_Pages.begin(), m_Pages.end(),
                            [&](const Page& page) { return page.Tab->Identifier() == wanted; });
  // An unknown or missing tab identifier leads to the first page.
  Show(found == m_Pages.end() ? m_Pages.front() : *found);
  std::string module = ParentsAreaDeepLinkUtil::GetDeepLinkIdentifier(DeepLinkIdentifiers, "Module");
  // Follows Show, which sets m_ActiveTab and activates it. The module is looked for in that tab
  // only.
  if (!module.empty()) m_ActiveTab->DeepLinkToModule(module);
}

void ParentsAreaView::SwitchActiveTab(const std::string& identifier) {
  // A click on the active tab does not start the slide again.
  if (m_ActiveTab && m_ActiveTab->Identifier() == identifier) return;
  auto found = std::find_if(m_Pages.begin(), m_Pages.end(),
                            [&](const Page& page) { return page.Tab->Identifier() == identifier; });
  if (found != m_Pages.end()) Show(*found);
}

void ParentsAreaView::Show(const Page& shown) {
  for (const Page& page : m_Pages) {
    // All headers are repainted, so the one selected before gets its normal text back.
    page.Header->Repaint(page.Tab == shown.Tab);
    page.Tab->Owner().SetActive(page.Tab == shown.Tab);
  }
  m_ActiveTab = shown.Tab;
  // For a tab "Home" the key is "ParentsArea.Home" and the value is its place among its siblings.
  Preferences::SetInt("ParentsArea." + m_ActiveTab->Identifier(), m_ActiveTab->Owner().SiblingIndex());
  m_ActiveTab->StartRoutine(m_ActiveTab->SlideIn());
}

}  // namespace MirelParentsArea
