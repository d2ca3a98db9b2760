/*
 * Scales an image so that its picture covers the whole rectangle in its own proportions,
 * overlapping on one axis if need be.
 */
#include "app/menu/effects/ImageScaler.h"

#include <algorithm>

#include "engine/ui/RectTransform.h"

using namespace engine;

namespace VornaletBundle {

void ImageScaler::Fields(FieldVisitor& f) {
  f("m_Image", m_Image);
  f("m_ScaleOnStart", m_ScaleOnStart);
  f("m_ScaleOnUpdate", m_ScaleOnUpdate);
}

void ImageScaler::UpdateImageScale() {
  if (!m_Image) m_Image = GetBelow<Image>();
  if (!m_Image || !m_Image->GetSprite()) return;
  m_Image->SetPreserveAspect(false);
  Vector2 rect = m_Image->GetRectTransform().GetRect().Size(), picture = m_Image->GetSprite()->Size();
  if (!(rect.x > 0 && rect.y > 0 && picture.x > 0 && picture.y > 0)) return;
  // A picture of 200 by 100 in a square gives 2 and a scale of (2, 1); one of 100 by 200 gives 0.5
  // and (1, 2).
  float wider = (picture.x / picture.y) / (rect.x / rect.y);
  m_Image->Owner().SetLocalScale({std::max(wider, 1.0f), std::max(1 / wider, 1.0f), 1});
}

}  // namespace VornaletBundle
