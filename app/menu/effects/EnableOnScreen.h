#pragma once
// Shows something only while all of it fits on the screen.
#include "engine/core/Fields.h"
#include "engine/render/Camera.h"

namespace VornaletBundle {

class EnableOnScreen : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override {
    if (m_CheckOnStart) UpdateTarget();
  }
  void OnEnable() override {
    if (m_CheckOnEnable) UpdateTarget();
  }
  void OnFrame() override {
    if (m_CheckOnUpdate) UpdateTarget();
  }
  void UpdateTarget();

 private:
  engine::Ref<engine::Camera> m_Camera;  // none: the main one
  engine::Ref<engine::SceneObject> m_Target;
  engine::Rect m_TargetRect{-0.5f, -0.5f, 1, 1};  // in the target's own space
  bool m_CheckOnStart = true, m_CheckOnEnable = false, m_CheckOnUpdate = false;
};

}  // namespace VornaletBundle
