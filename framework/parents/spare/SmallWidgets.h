/*
 * Gives screens small components that answer focus, drags and switches. What they work on is
 * listed in Fields, while OnStart and OnCreate fill in what is found at run time, such as a
 * resting place or a toggle. The colour component is told of a change through its named operation;
 * the text switch listens to its toggle itself.
 */
#pragma once
// Small parts of screens.
#include <vector>

#include "framework/parents/screens/widgets/SmallWidgets.h"

namespace MirelStore {

// A header that slides away while a form is typed into.
class CollapsibleHeader : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void CollapseHeader();
  void ExpandHeader();
  void StopAnimation() { StopRoutine(m_Animation); }

 private:
  void SlideTo(engine::Vector2 place);
  engine::Ref<FormInputNavigation> m_FormNavigation;
  float m_AnimationDurationSeconds = 0.5f;
  // The resting place, read in OnStart; CollapseHeader keeps its x, and ExpandHeader returns to
  // it.
  engine::Vector2 m_InitialPosition;
  // The latest slide, kept so that the next one can stop it.
  engine::Routine m_Animation;
};

// On something inside of a list that would keep the list's drags for itself.
class PassThroughDragHandler : public engine::Component,
                               public engine::IInitializePotentialDragHandler,
                               public engine::IBeginDragHandler,
                               public engine::IDragHandler,
                               public engine::IEndDragHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnInitializePotentialDrag(engine::PointerEvent& event) override;
  void OnBeginDrag(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnEndDrag(engine::PointerEvent& event) override;

 private:
  std::vector<engine::Ref<engine::ScrollRect>> m_ScrollRects;
  // The first two say which directions may be passed on. The last holds for a single drag:
  // OnBeginDrag sets it and OnEndDrag clears it.
  bool m_AllowVerticalPass = true, m_AllowHorizontalPass = true, m_ShouldPassDrag = false;
};

class ScaleResizerComponent : public engine::Component, public IScaleResizer {
 public:
  void OnResizeTransform(float scaleValue) override { Owner().SetLocalScale(scaleValue); }
};

class SetGraphicColorOnToggleValueChanged : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnToggleValueChanged(bool isOn);

 private:
  engine::Ref<engine::Graphic> m_Graphic;
  engine::Color m_OffColor, m_OnColor;
};

// A switch with a text for each state.
class TextSwapToggle : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnDestroy() override;
  // Passes the switch itself, so a listener can ask IsOn for the new state. OnDestroy drops all
  // listeners.
  engine::Delegate<void(TextSwapToggle&)> OnValueChangedAction;
  void SetText(const std::string& text);  // both
  bool IsOn() const { return m_Toggle && m_Toggle->IsOn(); }
  void SetIsOn(bool isOn) { m_Toggle->SetIsOn(isOn); }
  const engine::Ref<engine::Text>& OffTextGraphic() const { return m_OffTextGraphic; }
  const engine::Ref<engine::Text>& OnTextGraphic() const { return m_OnTextGraphic; }

 private:
  void OnValueChanged(bool isOn);
  engine::Ref<engine::Text> m_OffTextGraphic, m_OnTextGraphic;
  // Looked up on the same object in OnCreate; until then IsOn gives false.
  engine::Ref<engine::Toggle> m_Toggle;
  engine::Listening heard_;
};

}  // namespace MirelStore
