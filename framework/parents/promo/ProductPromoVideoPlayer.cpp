/*
 * Sizes a short film by its container, once, when the component starts. Resize leaves the film as
 * it is if the canvas, the player or one of the two frames is missing.
 */
#include "framework/parents/promo/ProductPromoVideoPlayer.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

using namespace engine;

namespace MirelProductPromo {

void ProductPromoVideoPlayer::Fields(FieldVisitor& f) {
  VideoComponent::Fields(f);
  f("m_VideoRectTransform", m_VideoRectTransform);
  f("m_ResizeType", m_ResizeType), f("m_ReferenceContainer", m_ReferenceContainer);
}

void ProductPromoVideoPlayer::OnStart() {
  Repaint();
  Resize();
}

Vector2 ProductPromoVideoPlayer::SizeFor(ResizeType type, Vector2 container, float ratio, float scale) {
  // The scale is a divisor below.
  if (scale == 0) scale = 1;
  if (type == ResizeType::FitHorizontally) {
    float width = std::max(std::abs(container.x), container.y / ratio / scale);
    return {width, width / ratio};
  }
  // With a container of 800 by 300, a ratio of 2 and a scale of 1, the height is max(300, 400) =
  // 400, and the film becomes 800 by 400.
  float height = std::max(std::abs(container.y), container.x / ratio / scale);
  return {ratio * height, height};
}

void ProductPromoVideoPlayer::Resize() {
  Canvas* canvas = Canvas::Of(Owner());
  if (!canvas || !VideoPlayer() || !m_VideoRectTransform || !m_ReferenceContainer) return;
  // On a small canvas the film would grow beyond its frame.
  const float scale = std::max(1.0f, canvas->ScaleFactor());
  m_VideoRectTransform->SetSizeDelta(
      SizeFor(m_ResizeType, m_ReferenceContainer->SizeDelta(), VideoSizeRatio(), scale));
}

}  // namespace MirelProductPromo
