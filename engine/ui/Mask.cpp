/*
 * Tells the canvas whenever a mask comes, goes or changes, because that concerns the drawing of
 * the whole tree below; the cutting itself isn't done here.
 */
#include "engine/ui/Mask.h"

#include "engine/core/Fields.h"
#include "engine/ui/Canvas.h"

namespace engine {

void Mask::Fields(FieldVisitor& f) { f("m_ShowMaskGraphic", m_ShowMaskGraphic); }
void Mask::OnEnable() { Canvas::MarkTreeChanged(Owner()); }
void Mask::OnDisable() { Canvas::MarkTreeChanged(Owner()); }

void Mask::OnLoaded() { Canvas::MarkTreeChanged(Owner()); }

// Reports a change even when the value stays the same.
void Mask::SetShowMaskGraphic(bool show) {
  m_ShowMaskGraphic = show;
  Canvas::MarkTreeChanged(Owner());
}

void RectMask::OnEnable() { Canvas::MarkTreeChanged(Owner()); }
void RectMask::OnDisable() { Canvas::MarkTreeChanged(Owner()); }

}  // namespace engine
