#pragma once
// For developers: on a camera, draws the outlines and joints of the scene's flat bodies over its picture, and
// tells how many there are.
#include "engine/render/Mesh.h"
#include "engine/scene/Component.h"

namespace engine {
class Camera;
class Material;
}  // namespace engine

namespace Toolkit {

class B2DDebugDraw : public engine::Component {
 public:
  void OnEnable() override;
  void OnDisable() override;
  void OnGui() override;

 private:
  void Draw(engine::Camera* camera);
  engine::Ref<engine::Mesh> lines_;
  engine::Listening heard_;
  engine::Ref<engine::Material> material_;
};

}  // namespace Toolkit
