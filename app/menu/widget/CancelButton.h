#pragma once
// Asks whether a download shall stop. While it is shown, nothing else on the menu reacts.
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"

namespace engine {
class Button;
class Text;
}  // namespace engine
namespace MirelLocalization {
class LocalizedStringReference;
}

namespace VornaletBundle {

class CancelButton : public engine::Component, public engine::IPointerClickHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Event<> OnPressed;
  engine::Event<> OnResigned;  // touched beside the button
  void OnEnable() override;
  void OnDisable() override;
  void OnPointerClick(engine::PointerEvent&) override { OnResigned(); }

 private:
  void Pressed() { OnPressed(); }
  engine::Ref<engine::Button> m_CancelButton;
  engine::Ref<engine::Text> m_Text;
  engine::Ref<MirelLocalization::LocalizedStringReference> m_LocalizedStringReference;
  bool m_WasTouchDispatcherEnabled = false;
  engine::Listening heard_;
};

}  // namespace VornaletBundle
