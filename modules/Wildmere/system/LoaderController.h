#pragma once
// Hides how the landscape is loaded behind a hare that looks around.
#include "engine/animation/Animation.h"
#include "engine/render/Renderer.h"

namespace Wildmere {

class LoaderController final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("fadeRender", fadeRender), f("hareAnimation", hareAnimation), f("shaders", shaders);
  }
  void OnStart() override { StartRoutine(Load()); }

 private:
  engine::Routine Load();
  void SetFadeColor(float a) const;
  void Warmup() const;
  engine::Ref<engine::MeshRenderer> fadeRender;
  engine::Ref<engine::Animation> hareAnimation;
  std::vector<std::string> shaders;  // of the landscape: all are compiled before it is there
};

}  // namespace Wildmere
