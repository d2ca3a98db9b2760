#pragma once
// Small helpers that screens put on their objects.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

namespace engine {
class Button;
}

namespace MirelStore {

class FormInputNavigation;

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
  engine::Vector2 m_InitialPosition;
  engine::Routine m_Animation;
};

// To and fro.
class Shake : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnDisable() override { IsShaking = false; }
  void DoShake() { StartRoutine(ShakeAsync()); }
  bool IsShaking = false;

 private:
  engine::Routine ShakeAsync();
  float m_Frequency = 6, m_Amplitude = 0.05f, m_Duration = 0.5f;
};

// What a container that scales its pages tells them.
class IScaleResizer {
 public:
  virtual ~IScaleResizer() = default;
  virtual void OnResizeTransform(float scaleValue) = 0;
};
class ScaleResizerComponent : public engine::Component, public IScaleResizer {
 public:
  void OnResizeTransform(float scaleValue) override { Owner().SetLocalScale(scaleValue); }
};

class ScrollRectObserver : public engine::Component,
                           public engine::IBeginDragHandler,
                           public engine::IEndDragHandler {
 public:
  engine::Action BeginDragAction, EndDragAction;
  engine::Ref<engine::ScrollRect> ScrollRect() const { return Get<engine::ScrollRect>(); }
  void OnBeginDrag(engine::PointerEvent&) override { BeginDragAction(); }
  void OnEndDrag(engine::PointerEvent&) override { EndDragAction(); }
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
  bool m_AllowVerticalPass = true, m_AllowHorizontalPass = true, m_ShouldPassDrag = false;
};

// Tells when something has been held down for a while.
class ButtonLongPress : public engine::Component,
                        public engine::IPointerDownHandler,
                        public engine::IPointerUpHandler {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_LongPressDuration", m_LongPressDuration); }
  void OnDestroy() override { LongPressAction = {}; }
  engine::Action LongPressAction;
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;

 private:
  engine::Routine Hold();
  float m_LongPressDuration = 3;
  bool m_IsPressing = false;
  engine::Routine m_LongPressRoutine;
};

// A switch with a text for each state.
class TextSwapToggle : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnDestroy() override;
  engine::Delegate<void(TextSwapToggle&)> OnValueChangedAction;
  void SetText(const std::string& text);  // both
  bool IsOn() const { return m_Toggle && m_Toggle->IsOn(); }
  void SetIsOn(bool isOn) { m_Toggle->SetIsOn(isOn); }
  const engine::Ref<engine::Text>& OffTextGraphic() const { return m_OffTextGraphic; }
  const engine::Ref<engine::Text>& OnTextGraphic() const { return m_OnTextGraphic; }

 private:
  void OnValueChanged(bool isOn);
  engine::Ref<engine::Text> m_OffTextGraphic, m_OnTextGraphic;
  engine::Ref<engine::Toggle> m_Toggle;
  engine::Listening heard_;
};

}  // namespace MirelStore
