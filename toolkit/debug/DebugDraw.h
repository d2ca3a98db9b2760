#pragma once
// For developers: lines in the scene, for this frame or for some seconds. They are there while the
// overlay's switch "Debug Lines" is on; otherwise these calls do nothing.
//   DebugDraw::Rect({-1, -1, 2, 2}, Color(1, 0, 0), 3);
#include <vector>

#include "engine/render/Mesh.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace engine {
class Camera;
class Material;
}  // namespace engine

namespace Toolkit {

class DebugDraw : public SingleBehaviour<DebugDraw, SinglePolicy::kHolderClears> {
 public:
  static void Line(const engine::Vector3& from, const engine::Vector3& to, const engine::Color& color,
                   float duration = 0);
  static void Rect(const engine::Rect& rect, const engine::Color& color, float duration = 0, float z = 0);

  void OnEnable() override;  // on a camera
  void OnDisable() override;
  void OnFrame() override;

 private:
  struct Segment {
    engine::Vector3 from, to;
    engine::Color color;
    double until;
  };
  void Draw(engine::Camera* camera);
  std::vector<Segment> segments_;
  engine::Ref<engine::Mesh> lines_;
  engine::Ref<engine::Material> material_;
  engine::Listening heard_;
};

}  // namespace Toolkit
