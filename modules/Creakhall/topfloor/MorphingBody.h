#pragma once
// One body that flows from shape to shape, and from colour to colour. Its material draws a pattern for each.
#include "engine/render/SkinnedMeshRenderer.h"

namespace Creakhall {

class MorphingBody {
 public:
  void SetUp(const engine::Ref<engine::SkinnedMeshRenderer>& renderer);
  void SetWeight(const std::string& blendShape, float weight);  // 1: all of that shape
  void SetPattern(const std::string& shaderProperty, float strength) {
    material_->SetFloat(shaderProperty, strength);
  }
  void SetColor(const engine::Color& color) { material_->SetMainColor(color); }

 private:
  engine::Ref<engine::SkinnedMeshRenderer> renderer_;
  engine::Ref<engine::Material> material_;  // its own, also while it wears another one
  std::map<std::string, int> shapes_;
};

}  // namespace Creakhall
