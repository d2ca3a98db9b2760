#pragma once
// A button in a corner of the canvas, an icon on a background. It keeps its size and place as shares of the
// canvas's shorter side, and bounces when it is pressed.

#include "engine/animation/Curve.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/AuthoredEvent.h"
#include "engine/ui/PointerEvent.h"

namespace engine {
class AudioClip;
class Canvas;
class Image;
class RectTransform;
}  // namespace engine

namespace VornaletApp {

enum class Corner { TopRight, TopLeft, BottomRight, BottomLeft };

class CustomUIElement : public engine::Component {
 public:
  virtual void Relayout() {}
};

class UIManager : public engine::Component {};  // marks the object that such buttons lie under

// Remembers what took this object's place.
class ReplacementReference : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_ReplacedBy", m_ReplacedBy); }

 private:
  engine::Ref<engine::SceneObject> m_ReplacedBy;
};

class UIButton : public CustomUIElement, public engine::IPointerDownHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnDisable() override;
  void Relayout() override;
  void OnPointerDown(engine::PointerEvent& event) override;

  const engine::Color& IconColor() const { return m_IconColor; }
  const engine::Color& BackgroundColor() const { return m_BackgroundColor; }
  void SetIconColor(const engine::Color& color) {
    m_IconColor = color;
    ApplyColors();
  }
  void SetBackgroundColor(const engine::Color& color) {
    m_BackgroundColor = color;
    ApplyColors();
  }
  void SetClickable(bool canClick) { m_CanClick = canClick; }

 private:
  const engine::Ref<engine::Canvas>& Canvas();
  bool ArePrerequisitesMet();
  void ApplyColors();
  engine::Routine Bounce();

  Corner m_Corner = Corner::TopRight;
  engine::Ref<engine::Image> m_IconImage, m_BackgroundImage;
  engine::Color m_BackgroundColor, m_IconColor;
  float m_AnimDuration = 0.2f;
  engine::Curve m_AnimationCurve = engine::Curve::Ease(0, 1);
  engine::Ref<engine::AudioClip> m_ClickAudio;
  int m_OrderX = 0, m_OrderY = 0;                   // 0 is the one next to the corner
  float m_RelativeSize = 0, m_RelativePadding = 0;  // percent
  engine::AuthoredEvent<> m_OnClick;
  engine::Vector2 m_Resolution;  // of the screen at the last layout
  engine::Ref<engine::Canvas> m_Canvas;
  bool m_ShouldPrintWarning = true, m_CanClick = true, m_IsInAnim = false;
};

}  // namespace VornaletApp
