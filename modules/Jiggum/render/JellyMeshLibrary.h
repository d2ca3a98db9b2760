#pragma once
// The shape of a jelly for each set of neighbours that it has grown together with: round where it ends, flush
// where it goes on. All shapes have the same points in the same order, so any can turn into any other.
#include <array>
#include <vector>

#include "engine/core/Math.h"
#include "engine/render/Mesh.h"
#include "modules/Jiggum/jellies/JellyHub.h"

namespace Jiggum {

struct BlendMeshInstance {
  std::vector<engine::Vector2> Vertices;  // in the cell, 0 to 1
  std::vector<float> Light;               // from -1, dark, to 1, white
};

class JellyMeshLibrary {
 public:
  static const BlendMeshInstance& GetBlendMeshByConnectionIndex(int connections);
  static const std::vector<uint32_t>& Triangles();

  // What the shader reads to find the pictures of up to four kinds, and how many there are. For ground it also says
  // whether more of it lies above.
  static engine::Color32 ColorOf(CompoundType compoundType, int connections);
  static float MixtureOf(CompoundType compoundType);

  // Adds a cell's shape to a mesh. What has neighbours all around is a plain square.
  static void Append(engine::Mesh& mesh, int connections, CompoundType compoundType, engine::Vector2 corner);
  // One jelly as a mesh of its own, shared by all who ask.
  static engine::Ref<engine::Mesh> GetMesh(int connections, CompoundType compoundType);
  // What grows on top of a kind; its origin is the middle of the cell's upper edge.
  static void AppendTopgrowth(engine::Mesh& mesh, const JellyBlueprint& blueprint, engine::Vector2 origin);
  static engine::Ref<engine::Mesh> GetTopgrowthMesh(const JellyBlueprint& blueprint);
};

}  // namespace Jiggum
