#pragma once
// Covers the whole screen and uncovers it again. Half a level is nothing yet, a whole one covers everything.
#include "engine/animation/Curve.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"

namespace Wildmere {

class CameraFade final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("FadeMaterial", fadeMaterial), f("FadeInCurve", FadeInCurve), f("FadeOutCurve", FadeOutCurve);
  }
  void OnStart() override { Start(); }
  void ShowFade();  // until it is faded out
  void StartFadeIn(float duration);
  void StartFadeOut(float duration);

 private:
  void Start();
  void SetAlpha(float alpha);
  bool InUpdate(float progress);
  bool OutUpdate(float progress);
  void OnDrawn(engine::Camera*);
  engine::Ref<engine::Material> fadeMaterial;
  engine::Curve FadeInCurve = engine::Curve::Ease(0, 1), FadeOutCurve = engine::Curve::Ease(0, 1);
  engine::Ref<engine::Mesh> quad_;
  bool draw_ = false, started_ = false;
};

}  // namespace Wildmere
