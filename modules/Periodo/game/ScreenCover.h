#pragma once
// One colour over all that is seen.
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"

namespace Periodo {

class ScreenCover : public engine::Component {
 public:
  void OnCreate() override;
  void OnLateFrame() override;

  engine::Color color{0, 0, 0};
  float blackAlpha = 0;
  bool draw = false;

 protected:
  // Leaves for the toy's scene through an empty one, so that only one of them is there at a time.
  engine::Routine Leave(std::string scene, std::string buffer = "BufferScene.scene");

 private:
  void DrawScreenQuad(engine::Camera* camera);
  engine::Ref<engine::Material> faidMaterial_;
  engine::Ref<engine::Mesh> quad_;
  engine::Ref<engine::Camera> last_;
  engine::Listening heard_;
};

// Asks once. False while the navigator is busy.
bool OpenThrough(const std::string& scene, const std::string& buffer = "BufferScene.scene");

}  // namespace Periodo
