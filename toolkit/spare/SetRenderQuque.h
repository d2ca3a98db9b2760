#pragma once
// Gives its renderer's own material a place in the order of drawing.
#include "engine/core/Fields.h"
#include "engine/render/Renderer.h"

namespace Toolkit {

class SetRenderQuque : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("RenderQueue", RenderQueue), f("Offset", Offset); }
  void OnStart() override {
    engine::Ref<engine::Renderer> renderer = Get<engine::Renderer>();
    if (!renderer) return;
    engine::Material& material = renderer->OwnMaterial();
    const int queue = RenderQueue ? RenderQueue : StartOfBand(material.RenderQueue());
    material.SetRenderQueue(queue + Offset);
  }
  static int StartOfBand(int queue) {
    for (int start : {4000, 3000, 2450, 2000, 1000})
      if (queue >= start) return start;
    return 0;
  }

 private:
  int RenderQueue = 0;  // 0: the start of the material's band
  int Offset = 0;
};

}  // namespace Toolkit
