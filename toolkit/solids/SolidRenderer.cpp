/*
 * Shows a solid in up to two draws: the first submesh goes through MeshRenderer, the second is
 * added here as glass, and only if no materials were given. Loading sets the solid itself as the
 * mesh; enabling may replace it with what a colour set found above makes of it.
 */
#include "toolkit/solids/SolidRenderer.h"

using namespace engine;

namespace Toolkit {

void SolidRenderer::Fields(FieldVisitor& f) {
  MeshRenderer::Fields(f);
  f("m_Solid", m_Solid);
}

void SolidRenderer::OnLoaded() {
  if (m_Solid) SetSharedMesh(m_Solid);
}

void SolidRenderer::OnEnable() {
  MeshRenderer::OnEnable();
  if (!m_Solid || !m_Solid->NamesColors()) return;
  if (Ref<Painted> painted = GetAbove<Painted>(Inactive::kInclude); painted && painted->colors)
    SetSharedMesh(painted->colors->Paint(m_Solid));
}

Ref<Material> SolidRenderer::DefaultMaterial() const {
  // Made at the first call and kept behind a reference that is never deleted, so nothing is
  // released at program exit.
  static Ref<Material>& material = *new Ref<Material>(MakeAsset<Material>("Room"));
  return material;
}

void SolidRenderer::Submit(DrawList& list, const Camera& camera) {
  static Ref<Material>& glass = *new Ref<Material>(MakeAsset<Material>("Room Glass"));
  if (!m_Mesh) return;
  if (!m_Mesh->triangles[0].empty()) MeshRenderer::Submit(list, camera);
  if (!m_Materials.empty() || m_Mesh->triangles.size() < 2 || m_Mesh->triangles[1].empty()) return;
  DrawItem item;
  item.order = m_SortingOrder;
  item.mesh = m_Mesh;
  item.matrix = Owner().LocalToWorld();
  item.block = block_;
  item.source = this;
  item.submesh = 1;
  item.material = glass;
  list.Add(item);
}

}  // namespace Toolkit
