#pragma once
// Objects whose width says how far a shape is blended: 0.5 is half.
#include "engine/render/SkinnedMeshRenderer.h"

namespace Creakhall {

class BlendShapeDriver : public engine::Component {
 public:
  using Drivers = std::vector<engine::Ref<engine::SceneObject>>;
  using Renderers = std::vector<engine::Ref<engine::SkinnedMeshRenderer>>;
  // The first drives the first shape of each renderer, and so on.
  void AddBlendShapeDriver(Drivers blendShapeDrivers, Renderers renderers) {
    drivers_.push_back({std::move(blendShapeDrivers), std::move(renderers)});
  }
  void OnFrame() override;

 private:
  struct Group {
    Drivers blendShapeDrivers;
    Renderers renderers;
  };
  std::vector<Group> drivers_;
};

}  // namespace Creakhall
