#pragma once
// A button of a tool bar. It can be tapped, and a finger that leaves it takes along what it stands for.
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"

namespace Wildmere {

class BarButton final : public engine::Component,
                        public engine::IPointerDownHandler,
                        public engine::IPointerEnterHandler,
                        public engine::IPointerExitHandler {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_SelectedTarget", m_SelectedTarget), f("m_Ring", m_Ring), f("m_AllowRollover", m_AllowRollover);
  }
  void OnFrame() override;
  void OnDisable() override { isHeld_ = false; }
  void OnPointerDown(engine::PointerEvent&) override { Press(); }
  void OnPointerEnter(engine::PointerEvent& event) override;
  void OnPointerExit(engine::PointerEvent& event) override;
  void Select(bool selected);
  bool IsSelected() const { return isSelected_; }
  bool IsHeld() const { return isHeld_; }
  engine::SceneObject& SelectedTarget() const { return *m_SelectedTarget; }

  engine::Event<BarButton*> OnPress, OnTap;
  engine::Event<BarButton*, int> OnDragOff;  // with the finger, which is still down

 private:
  void Press();
  engine::Ref<engine::SceneObject> m_SelectedTarget,
      m_Ring;                    // the icon; shown around it while the button is selected
  bool m_AllowRollover = false;  // fingers that slide onto it press it, too
  bool isHeld_ = false, isSelected_ = false;
  float time_ = 0, lift_ = 0;
};

}  // namespace Wildmere
