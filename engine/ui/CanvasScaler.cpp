/*
 * Works out how many pixels a canvas unit takes. Enabling, loading and the setters end in Apply,
 * which has the canvas on the same object fit itself anew, while FactorFor gives the factor for a
 * picture of some size.
 */
#include "engine/ui/CanvasScaler.h"

#include <cmath>

#include "engine/ui/Canvas.h"

namespace engine {

void CanvasScaler::Fields(FieldVisitor& f) {
  f("m_ScaleMode", m_ScaleMode);
  f("m_ScaleFactor", m_ScaleFactor);
  f("m_ReferenceResolution", m_ReferenceResolution);
  f("m_MatchWidthOrHeight", m_MatchWidthOrHeight);
}

void CanvasScaler::OnEnable() { Apply(); }

void CanvasScaler::OnDisable() {
  if (Ref<Canvas> canvas = Get<Canvas>()) canvas->SetScaleFactor(1);
}

void CanvasScaler::Apply() {
  if (Ref<Canvas> canvas = Get<Canvas>()) canvas->FitToScreen();
}

void CanvasScaler::SetMode(ScaleMode mode) {
  m_ScaleMode = mode;
  Apply();
}
void CanvasScaler::SetReferenceResolution(Vector2 resolution) {
  m_ReferenceResolution = resolution;
  Apply();
}
void CanvasScaler::SetMatchWidthOrHeight(float match) {
  m_MatchWidthOrHeight = match;
  Apply();
}

// Between the two factors in the sense of ratios: a screen twice as wide and half as high keeps the size at
// 0.5.
float CanvasScaler::FactorFor(Vector2 pixels) const {
  if (m_ScaleMode == ScaleMode::kConstantPixelSize) return m_ScaleFactor > 0 ? m_ScaleFactor : 1;
  Vector2 wanted = m_ReferenceResolution;
  // Sizes of zero or less have no usable ratio or logarithm.
  if (wanted.x <= 0 || wanted.y <= 0 || pixels.x <= 0 || pixels.y <= 0) return 1;
  // 1600 by 600 pixels for a wanted 800 by 600 give 1 and 0: a match of 0 makes the factor 2, one
  // of 0.5 makes 2^0.5, about 1.41.
  float width = std::log2(pixels.x / wanted.x), height = std::log2(pixels.y / wanted.y);
  return std::exp2(Lerp(width, height, m_MatchWidthOrHeight));
}

}  // namespace engine
