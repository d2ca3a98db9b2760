#pragma once
// White over everything: a scene opens out of it, and closes into it.
#include "engine/ui/Graphic.h"

namespace Facelet {

class FadeIn : public engine::Component {
 public:
  void OnStart() override {
    Get<engine::Graphic>()->SetRaycastTarget(false);
    FadeOutFromWhite();
  }
  void FadeOutFromWhite() {
    Get<engine::Graphic>()->FadeAlpha(1, 0);
    Get<engine::Graphic>()->FadeAlpha(0, 1);
  }
  void FadeToWhite() { Get<engine::Graphic>()->FadeAlpha(1, 1); }
};

}  // namespace Facelet
