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
  static constexpr float kShort = 0.25f;  // seconds, for who wants to leave at once
  void FadeToWhite(float seconds = 1) { Get<engine::Graphic>()->FadeAlpha(1, seconds); }
};

}  // namespace Facelet
