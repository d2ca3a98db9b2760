#pragma once
// One icon of the play and download widget: fades, swells, and takes its module's colour.
#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class MeshRenderer;
}

namespace VornaletBundle {

// An icon that draws itself: a ring of segments, an arc.
class IWidgetIconDrawing {
 public:
  virtual ~IWidgetIconDrawing() = default;
  virtual void SetAlpha(float alpha) = 0;
};

class MenuModuleWidgetIcon : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void SetBackgroundColor(const engine::Color& color);
  // Several may ask in one frame: the lowest holds. An icon that has just appeared asks for 1 in place of its own 0.
  void SetAlpha(float alpha);
  void ResetIcon();
  void OnLateFrame() override;

  void OnIconWillAppear();
  void OnIconAppearingUpdate(float progress);
  void OnIconDidAppear();
  void OnIconVisibleUpdate(float progress);
  void OnIconWillDisappear() { SetAlpha(1); }
  void OnIconDisappearingUpdate(float progress);
  void OnIconDidDisappear() { SetAlpha(0); }

 private:
  void SetScale(float swell);
  void Tint(const engine::Color& color);
  engine::Ref<engine::SceneObject> m_ScaleTransform;
  bool m_HasAppearingScale = false, m_HasDisappearingScale = false, m_HasBouncingScale = false;
  float m_MinScale = 1, m_MaxScale = 1.2f;
  engine::Ref<engine::Component> m_ColoredBackground;  // a renderer
  engine::Color m_BackgroundColor, m_PreviousBackgroundColor;
  float m_OwnAlpha = 0;        // what the transition asks for
  float m_AskedAlpha = 1;      // the lowest that others asked for in this frame
  bool m_AlphaChanged = false;
};

}  // namespace VornaletBundle
