/*
 * Spreads the body mesh out flat for a paintable texture, finds the controller for classes that
 * drive, and takes the tumble out of the car's spin.
 */
#include "modules/Drivlo/car/CarRig.h"

#include "engine/physics3d/Colliders3D.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "engine/render/Renderer.h"
#include "modules/Drivlo/car/CarController.h"

using namespace engine;

namespace Drivlo {

void CarExternalInput::OnStart() { m_CarControl = Get<CarController>(); }

void CarFrame::OnCreate() {
  constexpr int kPixels = 512;
  Ref<MeshRenderer> seen = Get<MeshRenderer>();
  Mesh& mesh = seen->OwnMesh();
  const Vector3 low = mesh.GetBounds().Min(), size = mesh.GetBounds().Size();
  const float around = size.x + 2 * size.y;
  mesh.uv.resize(mesh.positions.size());
  for (size_t i = 0; i < mesh.positions.size(); ++i) {
    const Vector3 at = mesh.positions[i];
    // The distance from the middle of the roof, across it and then down the side. For a body 2
    // wide and 1 high, around is 4: the roof's edge gets u 0.75, the foot of that side u 1.
    const float aside = std::abs(at.x) + (low.y + size.y - at.y);
    mesh.uv[i] = {0.5f + std::copysign(aside / around, at.x), (at.z - low.z) / size.z};
  }
  mesh.Changed();
  seen->OwnMaterial().SetMainTexture(MakeAsset<Texture>(kPixels, kPixels));
  if (Ref<MeshCollider3D> collider = Get<MeshCollider3D>()) collider->SetSharedMesh(seen->SharedMesh());
}

void CarAntiRollForward::OnStart() { rb_ = Get<Rigidbody3D>(); }
void CarAntiRollForward::OnStep() {
  if (!rb_ || rb_->IsKinematic()) return;
  const Vector3 spin = rb_->AngularVelocity();
  // Halving it at each step makes a tumble die away within a few steps, while yaw and roll stay
  // untouched.
  if (std::abs(spin.x) > 1e-4f) rb_->SetAngularVelocity({spin.x / 2, spin.y, spin.z});
}

}  // namespace Drivlo
