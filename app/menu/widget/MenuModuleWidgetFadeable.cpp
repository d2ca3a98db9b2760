/*
 * Hands one alpha to the widget's controller and to the two discs, so they fade together. The
 * controller found above is kept for later calls, and a disc without renderer or material is
 * skipped.
 */
#include "app/menu/widget/MenuModuleWidgetFadeable.h"

#include "engine/render/Renderer.h"

using namespace engine;

namespace VornaletBundle {

void MenuModuleWidgetFadeable::Fields(FieldVisitor& f) {
  f("m_WidgetController", m_WidgetController);
  f("m_Background", m_Background);
  f("m_Foreground", m_Foreground);
}

void MenuModuleWidgetFadeable::SetAlpha(float alpha) {
  if (!m_WidgetController) m_WidgetController = GetAbove<MenuModuleWidgetController>(Inactive::kInclude);
  if (m_WidgetController) m_WidgetController->SetAlpha(alpha);
  for (const Ref<MeshRenderer>& disc : {m_Background, m_Foreground}) {
    if (!disc || !disc->SharedMaterial()) continue;
    Material& material = disc->OwnMaterial();
    // Just the colour is clamped: an alpha of 1.2 gives it 1, while _Alpha gets 1.2.
    material.SetMainColor(material.MainColor().WithAlpha(Clamp01(alpha)));
    if (material.HasProperty("_Alpha")) material.SetFloat("_Alpha", alpha);
  }
}

}  // namespace VornaletBundle
