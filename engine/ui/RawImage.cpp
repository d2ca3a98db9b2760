/*
 * Draws a texture as a single quad over the object's rectangle; a new texture renews only the
 * material, another part of it only the geometry, and equal values nothing.
 */
#include "engine/ui/RawImage.h"

#include "engine/ui/RectTransform.h"

namespace engine {

void RawImage::Fields(FieldVisitor& f) {
  Graphic::Fields(f);
  f("m_Texture", m_Texture);
  f("m_UvRect", m_UvRect);
}

void RawImage::SetTexture(Ref<Texture> texture) {
  if (m_Texture == texture) return;
  m_Texture = std::move(texture);
  MarkMaterialDirty();
}

void RawImage::SetUvRect(const Rect& rect) {
  if (m_UvRect == rect) return;
  m_UvRect = rect;
  MarkGeometryDirty();
}

void RawImage::FillMesh(UiMesh& mesh) { mesh.AddQuad(GetRectTransform().GetRect(), m_UvRect, m_Color); }

}  // namespace engine
