/*
 * The view owns a list of pages, each pairing a header button with its tab. A header knows its tab
 * but does not switch by itself: it reports the tab's identifier, and the view decides. Because
 * switching goes by identifier, callers outside the view can ask for a tab in the same way.
 */
#pragma once
// The screen of the parents' area. It builds itself from the configuration: a header button and a page for
// each tab.
#include <map>
#include <string>
#include <vector>

#include "framework/mirelparentsarea/ViewElements.h"
#include "framework/mirelstore/views/AnimatedView.h"

namespace engine {
class ScrollRect;
}

namespace MirelParentsArea {

// A page that scrolls.
class TabViewElement : public AbstractViewElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  std::string Identifier() const;
  std::string HeaderTitle() const;
  // A tab has nothing of its own to wait for; the elements inside it report for themselves.
  void Repaint(engine::Action completeAction) override { completeAction(); }
  void DeepLinkToModule(const std::string& identifier);
  engine::Routine SlideIn();

 private:
  engine::Routine SnapTo(engine::Ref<engine::RectTransform> target);
  engine::Ref<engine::ScrollRect> m_ScrollRect;
};

class HeaderButtonViewElement : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // Must be set before Repaint or a click, as both use it unchecked. It hides the type's name,
  // hence the qualification.
  engine::Ref<MirelParentsArea::TabViewElement> TabViewElement;
  engine::Delegate<void(const std::string&)> HeaderClickedAction;
  void Repaint(bool isSelected);

 private:
  void OnClick() { HeaderClickedAction(TabViewElement->Identifier()); }
  engine::Ref<engine::Button> m_Button;
  engine::Ref<engine::Text> m_HeaderNormalText, m_HeaderBoldText;
};

class ParentsAreaView : public MirelStore::AnimatedView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Action CloseAction;
  std::string DeepLinkIdentifiers;  // which tab and module to show first; may be empty
  void Repaint() override;
  // Public because the coordinator binds the SwitchTab service to it.
  void SwitchActiveTab(const std::string& identifier);

 private:
  struct Page {
    engine::Ref<HeaderButtonViewElement> Header;
    engine::Ref<TabViewElement> Tab;
  };
  engine::Routine Build();
  void BuildHierarchy(const engine::SceneObject& parent, engine::SceneObject& container);
  void AddTab(engine::Ref<TabViewElement> tab);
  void ShowFirstTab();
  void Show(const Page& page);
  void OnClose() { InvokeIfNotBusy(CloseAction); }

  engine::Ref<engine::Button> m_CloseButton;
  engine::Ref<HeaderButtonViewElement> m_HeaderTemplate;
  engine::Ref<engine::SceneObject> m_HeaderContainer, m_TabsContainer;
  // Compared with summed frame times, so it is in the unit of Time::DeltaTime.
  float m_ViewElementBuildingTimeout = 2;
  std::vector<Page> m_Pages;
  // Holds tabs as well as their contents, parents before children.
  std::vector<engine::Ref<AbstractViewElement>> m_ViewElements;
  // Null until the first tab is shown.
  engine::Ref<TabViewElement> m_ActiveTab;
  // Elements that have not yet reported completion.
  int m_Pending = 0;
};

}  // namespace MirelParentsArea
