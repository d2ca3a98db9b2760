/*
 * Builds the vertex and index lists of a graphic. Quads share their corners through indices, while
 * Triangles() and AddTriangles() work with plain lists of three corners a triangle.
 */
#include "engine/ui/UiMesh.h"

namespace engine {

void UiMesh::Clear() {
  vertices.clear();
  indices.clear();
}

void UiMesh::AddTriangle(uint32_t a, uint32_t b, uint32_t c) {
  indices.push_back(a);
  indices.push_back(b);
  indices.push_back(c);
}

void UiMesh::AddQuad(const UiVertex (&corners)[4]) {
  // Indices count from the start of the whole mesh. With 8 vertices present, the quad becomes 8,
  // 9, 10 and 10, 11, 8.
  auto first = static_cast<uint32_t>(vertices.size());
  vertices.insert(vertices.end(), corners, corners + 4);
  AddTriangle(first, first + 1, first + 2);
  AddTriangle(first + 2, first + 3, first);
}

void UiMesh::AddQuad(const Rect& place, const Rect& uv, Color32 color) {
  AddQuad({{{place.x, place.y}, color, {uv.x, uv.y}},
           {{place.x, place.YMax()}, color, {uv.x, uv.YMax()}},
           {{place.XMax(), place.YMax()}, color, {uv.XMax(), uv.YMax()}},
           {{place.XMax(), place.y}, color, {uv.XMax(), uv.y}}});
}

void UiMesh::AddTriangles(const std::vector<UiVertex>& corners) {
  auto first = static_cast<uint32_t>(vertices.size());
  vertices.insert(vertices.end(), corners.begin(), corners.end());
  for (size_t i = 0; i < corners.size(); ++i) indices.push_back(first + static_cast<uint32_t>(i));
}

// Shared vertices are written out for each use, so a quad's 4 vertices give 6 corners.
std::vector<UiVertex> UiMesh::Triangles() const {
  std::vector<UiVertex> corners;
  corners.reserve(indices.size());
  for (uint32_t index : indices) corners.push_back(vertices[index]);
  return corners;
}

}  // namespace engine
