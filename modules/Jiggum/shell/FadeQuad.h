#pragma once
// Covers the whole screen with a colour, and fades it in and out. One fade runs at a time.
#include "engine/animation/Curve.h"
#include "engine/render/Renderer.h"

namespace Jiggum {

class FadeQuad : public engine::Component {
 public:
  static FadeQuad* Instance() { return instance_ ? &*instance_ : nullptr; }
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;

  // Seconds that it takes. In: the scene comes to light; out: it is covered.
  float FadeInWhite(bool stopDrawAfterFade) { return Fade({1, 1, 1, 1}, {1, 1, 1, 0}, stopDrawAfterFade); }
  float FadeOutWhite(bool stopDrawAfterFade) { return Fade({1, 1, 1, 0}, {1, 1, 1, 1}, stopDrawAfterFade); }
  float FadeInLoading(bool stopDrawAfterFade) {
    return Fade(LoadingColor.WithAlpha(1), LoadingColor.WithAlpha(0), stopDrawAfterFade);
  }
  float FadeOutLoading(bool stopDrawAfterFade) {
    return Fade(LoadingColor.WithAlpha(0), LoadingColor.WithAlpha(1), stopDrawAfterFade);
  }
  static constexpr float kDuration = 0.82f;

 private:
  float Fade(const engine::Color& from, const engine::Color& to, bool stopDrawAfterFade);
  engine::Routine Run(engine::Color from, engine::Color to, bool stopDrawAfterFade);
  static inline engine::Ref<FadeQuad> instance_;
  engine::Curve FadeCurve;
  engine::Color LoadingColor;
  engine::Ref<engine::SpriteRenderer> m_Quad;
};

}  // namespace Jiggum
