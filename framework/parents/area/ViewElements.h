#pragma once
// The visible side of configuration elements. The parents' area makes one for each element, and has it
// filled. What an element doesn't provide stays as the template has it.
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "framework/parents/area/ParentsAreaConfig.h"
#include "framework/parents/area/settings/SettingsProviders.h"

namespace engine {
class Button;
class Graphic;
class LayoutGroup;
class RectTransform;
class ScrollRect;
class Scrollbar;
class Text;
}  // namespace engine

namespace MirelParentsArea {

class AbstractViewElement : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_ChildContainer", m_ChildContainer); }
  // Where the elements below its own are placed.
  engine::SceneObject& Container() const { return m_ChildContainer ? *m_ChildContainer : Owner(); }
  engine::Ref<MirelParentsArea::ConfigElement> ConfigElement;
  // Calls back when everything is there, at once or later.
  virtual void Repaint(engine::Action completeAction) = 0;

 protected:
  template <class T>
  engine::Ref<T> Provider() const {
    return ConfigElement ? ConfigElement->Get<T>() : engine::Ref<T>();
  }
  // The button does this and nothing else from now on.
  static void Bind(const engine::Ref<engine::Button>& button, engine::Action action);

 private:
  engine::Ref<engine::SceneObject> m_ChildContainer;
};

// Two texts, of which each may be missing; also a group of rows under its label.
class TextViewElement : public AbstractViewElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint(engine::Action completeAction) override;

 protected:
  void ShowTexts();
  const engine::Ref<engine::Text>& PrimaryText() const { return m_Text; }

 private:
  engine::Ref<engine::Text> m_Text, m_SecondaryText;
};

// Also with a picture beside its text.
class TextButtonViewElement : public TextViewElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint(engine::Action completeAction) override;

 private:
  void OnClick();
  engine::Ref<engine::Button> m_Button;
  engine::Ref<engine::Graphic> m_TextUnderlineGraphic;
  engine::Ref<MirelStore::GraphicMultiplexerComponent> m_GraphicMultiplexer;
};

class GraphicViewElement : public AbstractViewElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint(engine::Action completeAction) override;

 private:
  engine::Ref<MirelStore::GraphicMultiplexerComponent> m_GraphicMultiplexer;
};
// What the element provides, a mesh first, then a sprite.
void ApplyGraphicOf(const ConfigElement& element, MirelStore::GraphicMultiplexerComponent& multiplexer);

class ToggleViewElement : public TextViewElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint(engine::Action completeAction) override;
  void OnFocus(bool focused) override;  // a permission may have been given meanwhile

 private:
  void ShowState(bool isOn);
  engine::Ref<engine::Button> m_Button;
  engine::Ref<engine::SceneObject> m_CheckmarkObject;
};

// --- A choice from a list

class DropdownListOptionComponent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Ref<engine::Text> m_Text;
  engine::Ref<engine::SceneObject> m_UnderlineObject;  // parts it from the next row
  engine::Ref<engine::Button> m_Button;
};

class StringDropdownViewElement : public AbstractViewElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint(engine::Action completeAction) override;
  void OpenDropdown();
  void CloseDropdown();

 private:
  int ShownRows() const;
  float PopupHeight() const;
  void FillList(IStringDropdownDataProvider& provider);
  void OnSelected(DropdownListOptionComponent& row, const DropdownOptionData& option);
  engine::Color TextColor(bool isSelected) const;

  engine::Ref<engine::Text> m_SelectedPreviewText;
  engine::Ref<engine::RectTransform> m_PopupContainer;
  engine::Ref<engine::Button> m_DropdownOpenButton;
  engine::Ref<engine::ScrollRect> m_ScrollRect;
  engine::Ref<engine::Scrollbar> m_ScrollRectVerticalHandle;
  engine::Ref<engine::LayoutGroup> m_PopupContainerVerticalLayout;
  engine::Ref<DropdownListOptionComponent> m_DropdownListOption;
  float m_ScrollRectHandleSpacing = 0, m_ElementHeight = 70;
  int m_MaxShownElements = 4;
  engine::Color m_TextColor, m_HighlightedTextColor;

  engine::Ref<DropdownListOptionComponent> m_SelectedRow;
  int m_OptionListCount = 0;
  engine::Vector2 m_PopupStartingAnchoredPosition;
};

}  // namespace MirelParentsArea
