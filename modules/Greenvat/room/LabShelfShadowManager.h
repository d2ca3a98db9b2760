#pragma once
// Shelves throw a shadow on who stands below them: it fades in as the plant comes near.
#include <vector>

#include "engine/render/Renderer.h"

namespace Greenvat {

class LabShelfShadowManager : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

 private:
  std::vector<engine::Ref<engine::MeshRenderer>> shadowRenderers;
  float alphaZFade = 3, alphaYStart = 1, alphaYEnd = 3;
};

}  // namespace Greenvat
