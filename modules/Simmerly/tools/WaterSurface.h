#pragma once
// Waves on a pot of something: flat triangles that catch the light.
#include "engine/core/Fields.h"
#include "engine/render/Renderer.h"

namespace Simmerly {

class WaterSurface : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  // Every frame: 0 is still, 1 is at the boil.
  void Wave(float strength, const engine::Color& color);

 private:
  void Light(const engine::Color& color);
  engine::Ref<engine::MeshRenderer> renderer_;
  engine::Ref<engine::Mesh> mesh_;
  std::vector<float> heights_;
  engine::Color KeyColor{1, 1, 1, 0.5f};
  engine::Vector3 KeyDirection{0.4f, 0.5f, 0.75f};  // towards the light
  float radius = 3.9f, MaxWaveHeight = 0.25f, MaxTimeSpeed = 5, alpha = 0.35f, t_ = 0;
  int sortingOrder = 0;
};

}  // namespace Simmerly
