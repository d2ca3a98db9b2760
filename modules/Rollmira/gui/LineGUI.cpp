/*
 * Draws a band as one quad on a scene object that the constructor makes and the destructor
 * removes. Each update rewrites the lists of the same mesh and then reports the change.
 */
#include "modules/Rollmira/gui/LineGUI.h"

#include <cmath>

#include "engine/scene/World.h"

using namespace engine;

namespace Rollmira {

LineGUI::LineGUI(const Ref<Material>& material, SceneObject* parent) {
  object_ = SceneObject::Create("LineGUI", parent);
  renderer_ = object_->Add<MeshRenderer>();
  mesh_ = MakeAsset<Mesh>();
  // Corners 0 and 1 lie at the start, 2 and 3 at the end; positions, uv and colours all keep this
  // order.
  mesh_->positions.assign(4, {});
  mesh_->normals.assign(4, Vector3(0, 1, 0));
  mesh_->uv = {{1, 1}, {1, 0}, {0, 1}, {0, 0}};
  mesh_->colors.assign(4, Color32(255, 255, 255, 128));
  mesh_->triangles.assign(1, {0, 1, 2, 2, 1, 3});
  renderer_->SetSharedMesh(mesh_);
  renderer_->SetSharedMaterial(material);
}

LineGUI::~LineGUI() {
  // The object may already have been destroyed by others, so this is checked first.
  if (object_ && !object_->Destroyed()) Destroy(object_);
}

void LineGUI::UpdateLine(const Vector3& start, const Vector3& end, float lineStartWidth, float lineEndWidth,
                         float uvOffset) {
  startWidth = lineStartWidth;
  endWidth = lineEndWidth;
  // Half a unit to each side: a width of 0.1 puts the corners 0.05 from the middle.
  Vector3 side = Cross({0, 0, 1}, end - start).Normalized() / 2;
  mesh_->positions = {start + side * startWidth, start - side * startWidth, end + side * endWidth,
                      end - side * endWidth};
  float offset = std::fmod(uvOffset, 1.f), half = Distance(start, end) / 2;
  float low = offset - half, high = offset + half * uvMultiplier;
  mesh_->uv = {{low, low}, {low, high}, {high, low}, {high, high}};
  mesh_->RecalculateBounds();
  mesh_->Changed();
}

void LineGUI::UpdateAlpha(float alpha) {
  for (Color32& color : mesh_->colors) color.a = static_cast<uint8_t>(std::nearbyint(Clamp01(alpha) * 255));
  mesh_->Changed();
}

// Replaces the alpha as well, so UpdateAlpha has to come after it.
void LineGUI::UpdateColor(const Color32& start, const Color32& end) {
  mesh_->colors = {start, start, end, end};
  mesh_->Changed();
}

void LineGUI::EnableRenderer(bool enable, bool resetVertices) {
  // If the state is already right, resetVertices has no effect either.
  if (renderer_->Enabled() == enable) return;
  renderer_->SetEnabled(enable);
  if (resetVertices) UpdateLine({}, {}, startWidth, endWidth, 0);
}

}  // namespace Rollmira
