#pragma once
// How much its camera sees on a screen.
#include "engine/animation/Curve.h"
#include "engine/render/Camera.h"
#include "toolkit/screen/AspectRange.h"

namespace Toolkit {

class AspectRatioFOV : public ScreenFitted {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Fit() override;

  engine::Ref<engine::Camera> cam;  // none: the one on this object, or the scene's
  AspectRange range;
  float baseSize = 1, maxSize = 1;  // of orthographic cameras, at the range's ends
  float baseFov = 40, maxFov = 0;   // of others, degrees
  engine::Curve aspectCurve;        // in place of all this: degrees over the screen's width / height
};

}  // namespace Toolkit
