/*
 * Works out how wide the content may be within its parent, derives the height from its
 * proportions, and writes both to the layout element or the content itself. ScaleContent compares
 * with the size that OnStart notes, so OnStart has to come first.
 */
#include "framework/pictures/canvas/MinimumPaddingContentScalar.h"

#include <algorithm>

using namespace engine;

namespace MirelUI {

void MinimumPaddingContentScalar::Fields(FieldVisitor& f) {
  f("m_MinHorizontalPadding", m_MinHorizontalPadding);
  f("m_LayoutElement", m_LayoutElement);
  f("m_RectTransform", m_RectTransform);
}

engine::RectTransform* MinimumPaddingContentScalar::RectTransform() {
  if (!m_RectTransform) m_RectTransform = engine::RectTransform::Of(&Owner());
  return m_RectTransform.Get();
}

void MinimumPaddingContentScalar::OnStart() {
  if (!RectTransform()) return;
  m_OriginalSize = RectTransform()->SizeDelta();
  ScaleContent();
}

float MinimumPaddingContentScalar::CalculateWidth() {
  const engine::RectTransform* parent = engine::RectTransform::Of(RectTransform()->Owner().Parent());
  // A parent of 300 with a padding of 40 leaves 220; one narrower than 80 leaves 0.
  return parent ? std::max(0.0f, parent->Width() - 2 * m_MinHorizontalPadding) : m_OriginalSize.x;
}

float MinimumPaddingContentScalar::CalculateHeight() {
  float width = RectTransform()->Width();
  // Content of 400 by 200 that may be 220 wide becomes 110 high.
  return width > 0 ? CalculateWidth() * RectTransform()->Height() / width : 0;
}

void MinimumPaddingContentScalar::ScaleContent() {
  if (!RectTransform()) return;
  Vector2 size(CalculateWidth(), CalculateHeight());
  if (size.x > m_OriginalSize.x || size.y > m_OriginalSize.y) return;
  if (m_LayoutElement) {
    m_LayoutElement->SetPreferredWidth(size.x);
    m_LayoutElement->SetPreferredHeight(size.y);
  } else {
    RectTransform()->SetSizeDelta(size);
  }
}

}  // namespace MirelUI
