#pragma once
// One icon of the play and download widget: fades, swells, and takes its module's colour.
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class SpriteRenderer;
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
  void SetAlpha(float alpha);  // for fades of the whole widget; the icon's own transition may be lower
  void ResetIcon();
  void OnLateFrame() override;

  void OnIconWillAppear();
  void OnIconAppearingUpdate(float progress);
  void OnIconDidAppear();
  void OnIconVisibleUpdate(float progress);
  void OnIconWillDisappear() { SetOwnAlpha(1); }
  void OnIconDisappearingUpdate(float progress);
  void OnIconDidDisappear() { SetOwnAlpha(0); }

 private:
  void SetOwnAlpha(float alpha);
  void SetScale(float swell);
  void Tint(const engine::Color& color);

  engine::Ref<engine::SceneObject> m_ScaleTransform;
  bool m_HasAppearingScale = false, m_HasDisappearingScale = false, m_HasBouncingScale = false;
  float m_MinScale = 1, m_MaxScale = 1.2f;
  engine::Ref<engine::SpriteRenderer> m_ColoredBackground;
  engine::Color m_BackgroundColor, m_PreviousBackgroundColor;
  float m_OwnAlpha = 0, m_WidgetAlpha = 1;
  bool m_AlphaChanged = true;
};

}  // namespace VornaletBundle
