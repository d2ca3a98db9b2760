/*
 * Draws a liquid's surface as a disc of triangles that is built once and then recoloured. Wave
 * works out a height for each corner and passes on to Light, which turns the slope of each
 * triangle into a colour. The heights never reach the mesh: its corners stay flat, and the waves
 * are seen through the shading alone.
 */
#include "modules/Simmerly/tools/WaterSurface.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Mesh.h"

using namespace engine;

namespace Simmerly {

void WaterSurface::Fields(FieldVisitor& f) {
  f("radius", radius), f("MaxWaveHeight", MaxWaveHeight), f("MaxTimeSpeed", MaxTimeSpeed),
      f("KeyColor", KeyColor), f("KeyDirection", KeyDirection), f("alpha", alpha),
      f("sortingOrder", sortingOrder);
}

// Rings of triangles, each with corners of its own.
void WaterSurface::OnStart() {
  constexpr int kRings = 6;
  mesh_ = MakeAsset<Mesh>();
  mesh_->triangles = {{}};
  auto place = [&](int ring, float step) {
    // Ring 0 is the single middle point; the max keeps its angle from dividing by zero.
    float away = radius * static_cast<float>(ring) / kRings,
          angle = 2 * kPi * step / static_cast<float>(std::max(1, 6 * ring));
    return Vector3(std::cos(angle) * away, std::sin(angle) * away, 0);
  };
  auto add = [&](const Vector3& a, const Vector3& b, const Vector3& c) {
    for (const Vector3& corner : {a, b, c}) {
      mesh_->triangles[0].push_back(static_cast<uint32_t>(mesh_->positions.size()));
      mesh_->positions.push_back(corner);
      mesh_->colors.emplace_back();
    }
  };
  for (int ring = 0; ring < kRings; ++ring)
    for (int side = 0; side < 6; ++side)
      for (int i = 0; i <= ring; ++i) {
        // Ring n has 6 * n corners, so the same side starts at different steps on two rings. For
        // ring 1 and side 2 that is inner 2 of 6 and outer 4 of 12, both at 120 degrees.
        auto inner = static_cast<float>(side * ring + i), outer = static_cast<float>(side * (ring + 1) + i);
        add(place(ring, inner), place(ring + 1, outer), place(ring + 1, outer + 1));
        if (i < ring) add(place(ring, inner), place(ring + 1, outer + 1), place(ring, inner + 1));
      }
  mesh_->RecalculateBounds();
  renderer_ = Owner().Add<MeshRenderer>();
  renderer_->SetSharedMesh(mesh_);
  renderer_->SetSharedMaterial(MakeAsset<Material>("Flat"));
  renderer_->SetSortingOrder(sortingOrder);
}

void WaterSurface::Wave(float strength, const Color& color) {
  if (!mesh_) return;
  // Strength drives the phase as well as the height, so weak waves are slower too, and at 0 the
  // phase stands still instead of jumping.
  t_ += strength * MaxTimeSpeed * Time::DeltaTime();
  float high = strength * MaxWaveHeight;
  heights_.clear();
  for (const Vector3& at : mesh_->positions)
    heights_.push_back(high * (std::sin(t_ + 2 * at.x) + std::cos(t_ + 2 * at.y)));
  Light(color);
}

void WaterSurface::Light(const Color& color) {
  Vector3 key = KeyDirection.Normalized();
  for (size_t i = 0; i < heights_.size(); i += 3) {
    Vector3 corner[3];
    for (size_t j = 0; j < 3; ++j) corner[j] = Vector3(mesh_->positions[i + j].XY(), heights_[i + j]);
    Vector3 normal = Cross(corner[1] - corner[0], corner[2] - corner[0]).Normalized();
    // Facing the light by 0.55 or less gives no shine, and 1 gives all of it. With the default
    // alpha of 0.35 the opacity runs from 0.0875 to 0.4375.
    float shine = Clamp01((Dot(normal, key) - 0.55f) / 0.45f);
    Color seen = Lerp(color, KeyColor, KeyColor.a * shine).WithAlpha(alpha * (0.25f + shine));
    for (size_t j = 0; j < 3; ++j) mesh_->colors[i + j] = Color32(seen);
  }
  mesh_->Changed();
}

}  // namespace Simmerly
