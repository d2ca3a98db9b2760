#pragma once
// A touch area in the shape of the colliders on its object and below it. They needn't be enabled: an area may
// have shapes that nothing else bumps into.
#include "framework/play/touch/TouchArea.h"

namespace MirelTouch {

class ColliderTouchArea : public TouchArea {
 public:
  using TouchArea::HitTest;
  bool HitTest(engine::Vector2 screenPoint) const override;
};

// The same in the shape of what its mesh renderers draw.
class MeshTouchArea : public TouchArea {
 public:
  using TouchArea::HitTest;
  bool HitTest(engine::Vector2 screenPoint) const override;
};

}  // namespace MirelTouch
