/*
 * Gives the renderer a new mesh at start in which corners at one place are shared, so that normals
 * run smoothly across edges; the mesh it had is left unchanged. A cube with 24 corners comes out
 * with 8.
 */
#include "modules/Periodo/effects/ShadowVolume.h"

#include "engine/render/Renderer.h"

using namespace engine;

namespace Periodo {

void ShadowVolume::OnStart() {
  static constexpr float kSamePlace = 1e-10f;
  Ref<MeshRenderer> renderer = Get<MeshRenderer>();
  const Ref<Mesh> mesh = renderer->SharedMesh();
  if (!mesh) return;
  Ref<Mesh> welded = MakeAsset<Mesh>();
  welded->SetName("ShadowVolume");
  std::vector<uint32_t> placeOf;
  for (const Vector3& corner : mesh->positions) {
    std::vector<Vector3>& places = welded->positions;
    const auto same = std::find_if(places.begin(), places.end(), [&](const Vector3& place) {
      return (place - corner).SqrLength() < kSamePlace;
    });
    // Taken before push_back, which may invalidate the iterator; for a new corner, the end is the
    // very index it will get.
    placeOf.push_back(static_cast<uint32_t>(same - places.begin()));
    if (same == places.end()) places.push_back(corner);
  }
  for (uint32_t corner : mesh->triangles.front()) welded->triangles.front().push_back(placeOf[corner]);
  welded->topology = mesh->topology;
  welded->RecalculateNormals();
  welded->RecalculateBounds();
  renderer->SetSharedMesh(welded);
}

}  // namespace Periodo
