#pragma once
// Draws surfaces of one colour each into a mesh.
#include "engine/render/Mesh.h"

namespace Tracklet {

class MeshPen {
 public:
  MeshPen() : mesh_(engine::MakeAsset<engine::Mesh>()) {}
  uint32_t Point(const engine::Vector3& place, const engine::Vector3& normal, engine::Color32 color);
  // Corners clockwise as seen.
  void Quad(const engine::Vector3& a, const engine::Vector3& b, const engine::Vector3& c,
            const engine::Vector3& d, engine::Color32 color);
  void Triangle(uint32_t a, uint32_t b, uint32_t c) {
    mesh_->triangles[0].insert(mesh_->triangles[0].end(), {a, b, c});
  }
  // Without its bottom; x and z are its half sides.
  void Block(const engine::Vector3& top, const engine::Vector3& x, const engine::Vector3& z, float height,
             engine::Color32 color);
  engine::Ref<engine::Mesh> Finish();

 private:
  engine::Ref<engine::Mesh> mesh_;
};

}  // namespace Tracklet
