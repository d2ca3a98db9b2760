#pragma once
// For developers: on a camera, draws over its picture where pieces of food hold on to each other. A line leads
// from each point to the middle of its piece: red when the point is taken, green while it is free.
#include "engine/core/Event.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Component.h"

namespace engine {
class Camera;
class Material;
}  // namespace engine

namespace Simmerly {

class FoodInstance;

class FoodPointsDraw : public engine::Component {
 public:
  void OnEnable() override;
  void OnDisable() override;
  static void DebugGizmo(const FoodInstance& food, engine::Mesh& lines);

 private:
  void Draw(engine::Camera* camera);
  engine::Ref<engine::Mesh> lines_;
  engine::Ref<engine::Material> material_;
  engine::Listening heard_;
};

}  // namespace Simmerly
