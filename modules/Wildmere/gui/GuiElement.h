#pragma once
// A control that slides onto the screen and off it again.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Wildmere {

class GuiElement final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_HidePosition", m_HidePosition), f("m_AnimationDuration", m_AnimationDuration), f("m_Delay", m_Delay);
  }
  void OnCreate() override;
  void OnFrame() override;
  void Show(bool show);
  bool IsShown() const { return shown_; }

 private:
  void Place();
  engine::Vector2 m_HidePosition{0, -200};  // from where it belongs
  float m_AnimationDuration = 0.5f, m_Delay = 0;
  engine::Vector2 home_;
  float time_ = 0;  // from 0, hidden, to the duration
  bool shown_ = false;
};

}  // namespace Wildmere
