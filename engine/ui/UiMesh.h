#pragma once
// The triangles of one canvas graphic, in its object's own space: x right, y up, the pivot at the origin.
#include <cstdint>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

struct UiVertex {
  Vector3 position;
  Color32 color{255, 255, 255, 255};
  Vector2 uv;
};

// What a graphic fills when its geometry is dirty, and what mesh modifiers on the same object change
// afterwards.
class UiMesh {
 public:
  std::vector<UiVertex> vertices;
  std::vector<uint32_t> indices;

  void Clear();
  bool Empty() const { return indices.empty(); }
  void AddVertex(const Vector3& position, Color32 color, Vector2 uv = {}) {
    vertices.push_back({position, color, uv});
  }
  void AddTriangle(uint32_t a, uint32_t b, uint32_t c);
  // Corners from the bottom left, clockwise.
  void AddQuad(const UiVertex (&corners)[4]);
  void AddQuad(const Rect& place, const Rect& uv, Color32 color);
  // Three vertices a triangle.
  void AddTriangles(const std::vector<UiVertex>& corners);
  std::vector<UiVertex> Triangles() const;
};

}  // namespace engine
