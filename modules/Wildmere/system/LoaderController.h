#pragma once
// Hides how the landscape is loaded behind a hare that looks around.
#include "engine/animation/Animation.h"
#include "engine/render/Renderer.h"

namespace Wildmere {

class LoaderController final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("fadeRender", fadeRender), f("hareAnimation", hareAnimation);
  }
  void OnStart() override { StartRoutine(Load()); }

 private:
  engine::Routine Load();
  void SetFadeColor(float a) const;
  engine::Ref<engine::MeshRenderer> fadeRender;
  engine::Ref<engine::Animation> hareAnimation;
};

}  // namespace Wildmere
