/*
 * Moves objects frame by frame, by turning or rocking them, and merges still meshes when the scene
 * starts. The merging runs once and copies positions as they are then, so what moves must not lie
 * below it.
 */
#include "modules/Tracklet/island/Scenery.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Tracklet {

void RotateObject::OnFrame() {
  Owner().Rotate(Vector3(static_cast<float>(Xspeed), static_cast<float>(Yspeed), static_cast<float>(Zspeed)) *
                 Time::DeltaTime());
}

void SwayingObject::OnFrame() {
  Ref<Renderer> seen = GetBelow<Renderer>();
  if (!seen || !seen->IsVisible()) return;
  // Wrapped to one full turn while still a double; a large time would lose its fine steps as a
  // float.
  auto turn = static_cast<float>(std::fmod(Time::Now() * Speed, 2 * kPi));
  // Peak speed is Amplitude * 60 degrees a second, whatever Speed is. With 0.05 and 1 it swings 3
  // degrees to either side.
  float degrees = Amplitude * 60 / Speed * std::sin(turn);
  Owner().SetLocalRotation(rest_ * Quaternion::Euler(degrees, 0, 0));
}

void StaticBatching::OnStart() {
  struct Batch {
    Ref<Material> material;
    std::vector<Mesh::Part> parts;
  };
  std::vector<Batch> batches;
  Matrix4 here = Owner().WorldToLocal();
  for (const Ref<MeshRenderer>& renderer : GetAllBelow<MeshRenderer>()) {
    Ref<Mesh> mesh = renderer->SharedMesh();
    // One part takes one material, so meshes with several triangle lists keep their own renderer.
    if (!mesh || !renderer->Enabled() || mesh->triangles.size() != 1) continue;
    Ref<Material> material = renderer->SharedMaterial();
    auto batch = std::find_if(batches.begin(), batches.end(),
                              [&](const Batch& other) { return other.material == material; });
    if (batch == batches.end()) batch = batches.insert(batch, {material, {}});
    // From the part's space through the world into this object's, because the batch becomes its
    // child.
    batch->parts.push_back({mesh, here * renderer->Owner().LocalToWorld()});
    renderer->SetEnabled(false);
  }
  for (Batch& batch : batches) {
    Ref<MeshRenderer> all = SceneObject::Create("Batch", &Owner())->Add<MeshRenderer>();
    const Ref<Mesh> mesh = Mesh::Combine(batch.parts);
    mesh->OnlyDraw();
    all->SetSharedMesh(mesh);
    all->SetSharedMaterial(batch.material);
  }
}

}  // namespace Tracklet
