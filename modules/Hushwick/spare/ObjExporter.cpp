/*
 * Turns meshes into one OBJ text, numbering vertices through the whole file with a running offset.
 */
#include "modules/Hushwick/spare/ObjExporter.h"

#include <sstream>

#include "engine/device/Files.h"

using namespace engine;

namespace Hushwick {

void ObjExporter::MeshesToFile(const std::vector<Ref<Mesh>>& meshes, const std::string& filename) {
  std::string text;
  int triOffset = 0;
  for (const Ref<Mesh>& mesh : meshes) text += NewMeshToString(mesh.Get(), triOffset);
  Files::Write(filename, text);
}

// The colour carries two things: its direction is the normal, its length the vertex's third
// coordinate. (0, 0.3, 0.4) gives 0.5 and the normal (0, 0.6, 0.8). A vertex without a colour gets
// zero.
static Vector3 NormalIn(const Mesh& mesh, size_t vertex) {
  if (vertex >= mesh.colors.size()) return {};
  Color color(mesh.colors[vertex]);
  return {color.r, color.g, color.b};
}

std::string ObjExporter::NewMeshToString(const Mesh* mesh, int& triOffset) {
  if (!mesh) return {};
  std::ostringstream out;
  out << "g default\n";
  for (size_t i = 0; i < mesh->positions.size(); ++i)
    out << "v " << -mesh->positions[i].x << ' ' << mesh->positions[i].y << ' ' << NormalIn(*mesh, i).Length()
        << '\n';
  for (size_t i = 0; i < mesh->colors.size(); ++i) {
    Vector3 normal = NormalIn(*mesh, i);
    float length = normal.Length();
    normal = length > 1e-5f ? normal / length : Vector3();
    out << "vn " << -normal.x << ' ' << normal.y << ' ' << normal.z << '\n';
  }
  out << "s off\ng " << mesh->Name() << '\n';
  for (const std::vector<uint32_t>& triangles : mesh->triangles) {
    out << "usemtl MirelMat\nusemap MirelMat\n";
    // Indices left over after the last full triangle are dropped: 7 of them make two faces.
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
      out << 'f';
      for (size_t corner = i; corner < i + 3; ++corner) {
        // OBJ counts from 1 across all meshes: after a mesh of 4 vertices, index 0 becomes 5. The
        // offset may therefore grow only after this mesh's faces are written.
        int index = static_cast<int>(triangles[corner]) + triOffset + 1;
        out << ' ' << index << '/' << index << '/' << index;
      }
      out << '\n';
    }
  }
  triOffset += mesh->VertexCount();
  return out.str();
}

}  // namespace Hushwick
