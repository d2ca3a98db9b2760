/*
 * Puts shifted copies of a graphic's triangles, in the effect's colour, into its mesh, and marks
 * the graphic's geometry dirty when a setting changes.
 */
#include "engine/ui/Shadow.h"

#include <algorithm>

#include "engine/core/Fields.h"

namespace engine {

void MeshModifier::MarkChanged() {
  if (Ref<Graphic> graphic = Get<Graphic>()) graphic->MarkGeometryDirty();
}

void Shadow::Fields(FieldVisitor& f) {
  f("m_EffectColor", m_EffectColor);
  f("m_EffectDistance", m_EffectDistance);
  f("m_UseGraphicAlpha", m_UseGraphicAlpha);
}

// The originals go in last so that they are drawn over the copies. Each block's indices are
// shifted by the vertices before it: a quad with four places has blocks starting at 0, 4, 8, 12
// and 16.
void Shadow::AddCopies(UiMesh& mesh, std::initializer_list<Vector2> places) const {
  UiMesh result;
  Color32 color = m_EffectColor;
  for (Vector2 place : places) {
    auto first = static_cast<uint32_t>(result.vertices.size());
    for (UiVertex vertex : mesh.vertices) {
      vertex.position += Vector3(place);
      // Effect alpha 128 on a vertex of alpha 100 gives 128 * 100 / 255 = 50; the product is an
      // int, so it does not overflow.
      uint8_t alpha = m_UseGraphicAlpha ? static_cast<uint8_t>(color.a * vertex.color.a / 255) : color.a;
      vertex.color = {color.r, color.g, color.b, alpha};
      result.vertices.push_back(vertex);
    }
    for (uint32_t index : mesh.indices) result.indices.push_back(first + index);
  }
  auto first = static_cast<uint32_t>(result.vertices.size());
  result.vertices.insert(result.vertices.end(), mesh.vertices.begin(), mesh.vertices.end());
  for (uint32_t index : mesh.indices) result.indices.push_back(first + index);
  mesh = std::move(result);
}

void Shadow::ModifyMesh(UiMesh& mesh) { AddCopies(mesh, {m_EffectDistance}); }

void Outline::ModifyMesh(UiMesh& mesh) {
  Vector2 d = EffectDistance();
  AddCopies(mesh, {{d.x, d.y}, {d.x, -d.y}, {-d.x, d.y}, {-d.x, -d.y}});
}

}  // namespace engine
