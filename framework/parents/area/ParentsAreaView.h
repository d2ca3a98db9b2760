#pragma once
// The screen of the parents' area. It builds itself from the configuration: a header button and a page for
// each tab.
#include <map>
#include <string>
#include <vector>

#include "framework/parents/area/ViewElements.h"
#include "framework/parents/screens/views/AnimatedView.h"

namespace MirelLocalization {
class Locale;
}

namespace MirelParentsArea {

class HeaderAnimationBaseComponent;
class TabScrollRectComponent;
class TabViewElementAnimation;

// A page that scrolls.
class TabViewElement : public AbstractViewElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  std::string Identifier() const;
  std::string HeaderTitle() const;
  void Repaint(engine::Action completeAction) override { completeAction(); }
  void DeepLinkToModule(const std::string& identifier);
  void RunTabViewElementAnimation();
  // Tells the header whether it may take its room.
  const engine::Ref<TabScrollRectComponent>& ScrollWatcher() const { return m_TabScrollRectComponent; }

 private:
  void SnapToDeepLink(engine::Ref<engine::RectTransform> target);
  engine::Routine SnapTo(engine::Ref<engine::RectTransform> target);
  engine::Ref<engine::ScrollRect> m_ScrollRect;
  engine::Ref<TabScrollRectComponent> m_TabScrollRectComponent;
  engine::Routine m_SnapToDeepLinkImplRoutine;
};

class HeaderButtonViewElement : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Ref<MirelParentsArea::TabViewElement> TabViewElement;
  engine::Delegate<void(const std::string&)> HeaderClickedAction;
  void Repaint(bool isSelected);

 private:
  void OnClick() { HeaderClickedAction(TabViewElement->Identifier()); }
  engine::Ref<engine::Button> m_Button;
  engine::Ref<engine::Text> m_HeaderNormalText, m_HeaderBoldText;
  float m_HorizontalPadding = 0;
};

class ParentsAreaView : public MirelStore::AnimatedView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Action CloseAction;
  std::string DeepLinkIdentifiers;  // which tab and module to show first; may be empty
  void Repaint() override;
  void OnEnable() override;
  void OnDisable() override;
  void SwitchActiveTab(const std::string& identifier);
  engine::Vector3 BottomMarkerPosition() const;

  // A list that is open is closed by a touch beside it, or the back key.
  void OnEscapeButtonPressed() override;
  void EnableActiveDropdown(StringDropdownViewElement& dropdown);
  void DisableActiveDropdown();
  void CloseActiveDropdown();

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
  void OnLocaleDidChange(const MirelLocalization::Locale& before, const MirelLocalization::Locale& now);
  void OnClose() { InvokeIfNotBusy(CloseAction); }
  void SetHeaderCollapsed(bool collapsed);
  void OnExpandHeader() { SetHeaderCollapsed(false); }
  void OnCollapseHeader() { SetHeaderCollapsed(true); }

  engine::Ref<engine::Button> m_CloseButton;
  engine::Ref<HeaderButtonViewElement> m_HeaderTemplate;
  engine::Ref<engine::SceneObject> m_HeaderContainer, m_TabsContainer;
  engine::Ref<engine::CanvasGroup> m_ViewCanvasGroup;  // nothing is seen until all is there
  engine::Ref<engine::SceneObject> m_BottomMarker, m_DropdownBlockerObject;
  engine::Ref<HeaderAnimationBaseComponent> m_HeaderAnimation;
  float m_ViewElementBuildingTimeout = 2;
  std::vector<Page> m_Pages;
  std::vector<engine::Ref<AbstractViewElement>> m_ViewElements;
  engine::Ref<TabViewElement> m_ActiveTab;
  engine::Ref<StringDropdownViewElement> m_ActiveDropdownViewElement;
  int m_Pending = 0;
  bool m_IsHeaderCollapsed = false;
  engine::Listening heard_;
};

}  // namespace MirelParentsArea
