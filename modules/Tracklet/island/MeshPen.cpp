/*
 * Appends coloured points and triangles to one mesh. A block is drawn as quads, and a quad as
 * points and triangles; Finish updates the bounds once the drawing is done and hands the mesh
 * over.
 */
#include "modules/Tracklet/island/MeshPen.h"

using namespace engine;

namespace Tracklet {

uint32_t MeshPen::Point(const Vector3& place, const Vector3& normal, Color32 color) {
  mesh_->positions.push_back(place);
  mesh_->normals.push_back(normal);
  mesh_->colors.push_back(color);
  return static_cast<uint32_t>(mesh_->positions.size() - 1);
}

// Each quad gets four points of its own, so its normal isn't shared with neighbours and edges stay
// sharp. The normal comes from a, b and c alone, so d has to lie in their plane.
void MeshPen::Quad(const Vector3& a, const Vector3& b, const Vector3& c, const Vector3& d, Color32 color) {
  Vector3 normal = Cross(b - a, c - a).Normalized();
  uint32_t first = Point(a, normal, color);
  Point(b, normal, color);
  Point(c, normal, color);
  Point(d, normal, color);
  Triangle(first, first + 1, first + 2);
  Triangle(first, first + 2, first + 3);
}

void MeshPen::Block(const Vector3& top, const Vector3& x, const Vector3& z, float height, Color32 color) {
  // With x along +x and z along +z this order gives the top a normal of +y; swapping the two would
  // turn it face down.
  Vector3 corners[4] = {top - x - z, top - x + z, top + x + z, top + x - z}, down{0, -height, 0};
  Quad(corners[0], corners[1], corners[2], corners[3], color);
  for (int i = 0; i < 4; ++i) {
    const Vector3 &a = corners[i], &b = corners[(i + 1) % 4];
    Quad(a, a + down, b + down, b, color);
  }
}

Ref<Mesh> MeshPen::Finish() {
  mesh_->RecalculateBounds();
  mesh_->Changed();
  return mesh_;
}

}  // namespace Tracklet
