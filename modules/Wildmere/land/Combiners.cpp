/*
 * Joins the meshes of the added plants: Combine goes through them, sets HasFrozzen, picks each
 * one's mesh for the wanted detail and hands the parts to Join. Bounds follow the new mesh and
 * keep their former value if there is none.
 */
#include "modules/Wildmere/land/Combiners.h"

using namespace engine;

namespace Wildmere {

static Ref<Mesh> Join(const std::vector<Mesh::Part>& parts) {
  if (parts.empty()) return nullptr;
  Ref<Mesh> all = Mesh::Combine(parts);
  all->OnlyDraw();
  return all;
}

void TreeCombiner::Combine(bool useLODMeshs) {
  std::vector<Mesh::Part> standing, dark;
  for (TreeObjectInstance* tree : trees_) {
    tree->HasFrozzen = true;
    tree->MeshCombineInstance.mesh = tree->GetMesh(useLODMeshs);
    // Needs the mesh chosen just before.
    tree->UpdateCullingBounds(*tree->MeshCombineInstance.mesh);
    standing.push_back(tree->MeshCombineInstance);
    if (const Ref<Mesh>& shadow = tree->MasterObject->SharedShadowMesh)
      dark.push_back({shadow, tree->ShadowPlace()});
  }
  mesh = Join(standing);
  shadowMesh = Join(dark);
  if (mesh) Bounds = mesh->GetBounds();
}

void SubFoilageCombiner::Combine(bool useLODMeshs, bool isOverView) {
  std::vector<Mesh::Part> parts;
  int vertices = 0;
  for (SubFoilageInstance* obj : objects_) {
    if (isOverView && !obj->MasterObject->VisibleInOverView) continue;
    obj->HasFrozzen = true;
    obj->MeshCombineInstance.mesh = obj->MasterObject->GetMesh(useLODMeshs);
    vertices += obj->MeshCombineInstance.mesh->VertexCount();
    // The plant that would pass the limit ends the loop: after 32000 vertices, one of 1000 makes
    // 33000, more than 32768.
    if (vertices > kMostVertices) break;
    parts.push_back(obj->MeshCombineInstance);
  }
  mesh = Join(parts);
  if (mesh) Bounds = mesh->GetBounds();
}

}  // namespace Wildmere
