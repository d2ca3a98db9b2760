/*
 * Gives the meshes of a kind of plant their texture coordinates on loading, and keeps the matrix
 * and bounds of a single plant. After a change of Positions, Rotation or Scale, UpdateTransform
 * has to run before UpdateCullingBounds, which reads the matrix.
 */
#include "modules/Wildmere/land/NatureObject.h"

using namespace engine;

namespace Wildmere {

void NatureObject::Fields(FieldVisitor& f) {
  f("Category", Category), f("SharedMesh", SharedMesh), f("SharedLODMesh", SharedLODMesh),
      f("SharedShadowMesh", SharedShadowMesh);
  f("Radius", Radius), f("StemRadius", StemRadius), f("StemLength", StemLength),
      f("BirdPlacements", BirdPlacements);
}

// Both lists are refilled from the positions, so a second call gives the same result. The point
// (1, 2, -1) gets uv (0.5, 0.5) and uv2 (0, 2); points below the foot get 0 there.
void MapPlant(const Ref<Mesh>& mesh) {
  constexpr float kPicture = 0.25f;  // pictures a unit
  if (!mesh) return;
  mesh->uv.clear();
  mesh->uv2.clear();
  for (const Vector3& at : mesh->positions) {
    mesh->uv.push_back(Vector2(at.x - at.z, at.y) * kPicture);
    mesh->uv2.push_back({0, std::max(0.0f, at.y)});
  }
  mesh->Changed();
}

void NatureObject::OnLoaded() {
  MapPlant(SharedMesh);
  MapPlant(SharedLODMesh);
}

NatureObjectInstance::NatureObjectInstance(const Vector3& positions, const Vector3& scale,
                                           const Quaternion& rotation, CollisionRef collsionRefPtr,
                                           float radius)
    : CollisionRefObject(collsionRefPtr, radius, OnMap(positions)),
      Positions(positions),
      Rotation(rotation),
      Scale(scale) {
  // Named with its class because an override of a derived class can't run yet in a constructor.
  NatureObjectInstance::UpdateTransform();
}

void NatureObjectInstance::UpdateTransform() {
  MeshCombineInstance.place = Matrix4::Compose(Positions, Rotation, Scale);
}
void NatureObjectInstance::Destroy() {
  MeshCombineInstance.mesh = nullptr;
  CollisionRefObject::Destroy();
}
void NatureObjectInstance::UpdateCullingBounds(const Mesh& mesh) {
  CullingBounds = {MeshCombineInstance.place.Point(mesh.GetBounds().center), mesh.GetBounds().extents};
}

}  // namespace Wildmere
