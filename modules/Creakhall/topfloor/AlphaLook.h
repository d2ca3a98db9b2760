#pragma once
// Lets a whole figure fade: while it does, it is drawn with see-through copies of its materials.
#include "toolkit/effects/MaterialCache.h"

namespace Creakhall {

class AlphaLook {
 public:
  void SetUp(engine::SceneObject& figure);
  // For a material whose shader draws more than colours.
  void SetClearShader(const engine::Ref<engine::Material>& material, std::string_view shader) {
    clear_.Get(material)->SetShader(engine::Shader::Find(shader));
  }
  void SetAlpha(float alpha);  // 1: it wears its own materials again

 private:
  struct Part {
    engine::Ref<engine::Renderer> renderer;
    std::vector<engine::Ref<engine::Material>> own;
  };
  std::vector<Part> parts_;
  Toolkit::MaterialCache clear_;
  bool isClear_ = false;
};

}  // namespace Creakhall
