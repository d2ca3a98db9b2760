#pragma once
// Lets a fader fade the play and download widget, with the discs behind and before it.
#include "app/menu/effects/Fader.h"
#include "app/menu/widget/MenuModuleWidgetController.h"

namespace engine {
class MeshRenderer;
}

namespace VornaletBundle {

class MenuModuleWidgetFadeable : public engine::Component, public IFadeable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void SetAlpha(float alpha) override;

 private:
  engine::Ref<MenuModuleWidgetController> m_WidgetController;  // none: the nearest one above
  engine::Ref<engine::MeshRenderer> m_Background, m_Foreground;
};

}  // namespace VornaletBundle
