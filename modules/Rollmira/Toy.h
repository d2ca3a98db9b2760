#pragma once
// The way into the restaurant. Out of it goes whoever calls Visit::GoHome.
#include "engine/animation/Curve.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "toolkit/visit/ToyInfo.h"

namespace Rollmira {

class ContentInfo final : public Toolkit::ToyInfo {};

// Somebody comes out of the colour that the screen was left in, turns about, and waits until the kitchen is
// there.
class LoaderController final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override { StartRoutine(Load()); }

 private:
  engine::Routine Load();
  void SetColor(const engine::Color& color) const;
  engine::Ref<engine::SpriteRenderer> bodyRenderer, eyesRenderer;
  engine::Ref<engine::Camera> mainCamera;
  engine::Curve fadeInCurve = engine::Curve::Ease(0, 1);
  engine::Color startColor;  // as the restaurant begins, too
};

}  // namespace Rollmira
