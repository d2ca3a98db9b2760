#pragma once
// Writes the house's meshes as Wavefront OBJ text. They keep their normals in the colours of their vertices.
#include <string>
#include <vector>

#include "engine/render/Mesh.h"

namespace Hushwick {

class ObjExporter {
 public:
  static void MeshesToFile(const std::vector<engine::Ref<engine::Mesh>>& meshes, const std::string& filename);
  // `triOffset` counts the vertices of the meshes before this one.
  static std::string NewMeshToString(const engine::Mesh* mesh, int& triOffset);
};

}  // namespace Hushwick
