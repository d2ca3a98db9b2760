#pragma once
// The visible side of configuration elements. The parents' area makes one for each element, and has it
// filled.
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "framework/mirelparentsarea/ParentsAreaConfig.h"

namespace engine {
class Button;
class Dropdown;
class RectTransform;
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

 private:
  engine::Ref<engine::SceneObject> m_ChildContainer;
};

// A text; also a group of rows under its label.
class TextViewElement : public AbstractViewElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint(engine::Action completeAction) override;

 protected:
  void ShowText();

 private:
  engine::Ref<engine::Text> m_Text;
};

class TextButtonViewElement : public TextViewElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint(engine::Action completeAction) override;

 private:
  void OnClick();
  engine::Ref<engine::Button> m_Button;
};

class ToggleViewElement : public TextViewElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint(engine::Action completeAction) override;
  void OnFocus(bool focused) override {
    if (focused) ShowState();
  }

 private:
  void OnClick();
  void ShowState();
  engine::Ref<engine::Button> m_Button;
  engine::Ref<engine::SceneObject> m_CheckmarkObject;
};

class StringDropdownViewElement : public TextViewElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint(engine::Action completeAction) override;

 private:
  void OnSelected(int index);
  engine::Ref<engine::Dropdown> m_Dropdown;
};

}  // namespace MirelParentsArea
