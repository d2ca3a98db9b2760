#pragma once
// Draws the sky around a camera.
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"

namespace Wildmere {

class SkyboxRender final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("SkyboxMesh", SkyboxMesh), f("SkyboxMaterial", SkyboxMaterial), f("YOffset", YOffset);
  }
  void OnLateFrame() override {
    if (Get<engine::Camera>()->Enabled()) ForceRender();
  }
  void ForceRender();
  float YOffset = 0;  // of the sky's middle, above the camera

 private:
  engine::Ref<engine::Mesh> SkyboxMesh;
  engine::Ref<engine::Material> SkyboxMaterial, mat_;
};

}  // namespace Wildmere
