#pragma once
// How many pixels make one unit of the topmost canvas on the same object.
#include "engine/ui/UiComponent.h"

namespace engine {

enum class ScaleMode : uint8_t { kConstantPixelSize, kScaleWithScreenSize };

class CanvasScaler : public UiComponent {
 public:
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLoaded() override { Apply(); }

  ScaleMode Mode() const { return m_ScaleMode; }
  void SetMode(ScaleMode mode);
  float ScaleFactor() const { return m_ScaleFactor; }  // with a constant pixel size
  // The screen that the canvas was made for.
  void SetReferenceResolution(Vector2 resolution);
  // 0: the canvas keeps that width, 1: it keeps that height; between: a bit of both.
  void SetMatchWidthOrHeight(float match);

  float FactorFor(Vector2 pixels) const;

 private:
  void Apply();
  ScaleMode m_ScaleMode = ScaleMode::kConstantPixelSize;
  float m_ScaleFactor = 1, m_MatchWidthOrHeight = 0;
  Vector2 m_ReferenceResolution{800, 600};
};

}  // namespace engine
