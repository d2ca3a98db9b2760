#pragma once
// Groups of pictures that come and go.
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
}

namespace Gizmoro {

class FadeInCanvas : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void FadeIn() { StartFade(0, 1, 4); }
  void FadeOut() { StartFade(1, 0, 4); }

 protected:
  // By so much a second. One fade ends the other.
  void StartFade(float from, float to, float speed);
  engine::Ref<engine::CanvasGroup> _canvasGroup;  // none: its object's
  bool sleepsWhenGone_ = false;

 private:
  engine::Routine Fade(float from, float to, float speed);
};

// Comes when its object wakes, and is asleep once it has gone. Meanwhile no finger meets it.
class FadeWidget : public FadeInCanvas {
 public:
  FadeWidget() { sleepsWhenGone_ = true; }
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override { FadeIn(); }
  void FadeIn();
  void FadeOut();
};

// A picture that comes within a second whenever it wakes.
class FadeInWidgets : public FadeInCanvas {
 public:
  void OnEnable() override { StartFade(0, 1, 1); }
};

}  // namespace Gizmoro
