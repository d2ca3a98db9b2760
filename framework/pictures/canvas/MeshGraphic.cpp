/*
 * Turns a mesh into UI triangles fitted to the rectangle, and tells the layout how large the mesh
 * would like to be. FillMesh hands out the cached triangles and has BuildCache make them first if
 * there are none. There MeshScale comes before Offset, because the place depends on the size as
 * drawn. Measuring goes its own way: it uses the bounds, the pixels per unit and the scale mode,
 * but not the rectangle.
 */
#include "framework/pictures/canvas/MeshGraphic.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/ui/RectTransform.h"

using namespace engine;

namespace MirelUI {

void MeshGraphic::Fields(FieldVisitor& f) {
  Graphic::Fields(f);
  f("m_Mesh", m_Mesh);
  f("m_Texture", m_Texture);
  f("m_PixelsPerUnit", m_PixelsPerUnit);
  f("m_ColorMode", m_ColorMode);
  f("m_AlignMode", m_AlignMode);
  f("m_ScaleMode", m_ScaleMode);
}

void MeshGraphic::SetTexture(Ref<Texture> texture) {
  if (texture == m_Texture) return;
  m_Texture = std::move(texture);
  // The texture isn't part of the cached triangles, so they stay valid.
  MarkMaterialDirty();
}

void MeshGraphic::FillMesh(UiMesh& mesh) {
  if (!m_Mesh) return;
  if (!HasValidCache()) BuildCache();
  mesh.vertices = m_Cached.vertices;
  mesh.indices = m_Cached.indices;
}

// A mesh that is flat along an axis can't be fitted to it: it keeps its size there.
static float Share(float rect, float mesh) { return mesh > 0 ? rect / mesh : 1; }

Vector2 MeshGraphic::MeshScale(Vector2 size) const {
  const Rect& rect = GetRectTransform().GetRect();
  // For a rectangle of 200 by 100 and a mesh of 2 by 2 these are 100 and 50: AspectFill takes 100
  // for both axes, AspectFit 50.
  float plain = static_cast<float>(m_PixelsPerUnit), x = Share(rect.width, size.x),
        y = Share(rect.height, size.y);
  switch (m_ScaleMode) {
    case MeshGraphicScaleMode::None:
      return {plain, plain};
    case MeshGraphicScaleMode::AspectFill:
      return Vector2(1, 1) * std::max(x, y);
    case MeshGraphicScaleMode::AspectFit:
      return Vector2(1, 1) * std::min(x, y);
    case MeshGraphicScaleMode::Fill:
      return {x, y};
    case MeshGraphicScaleMode::FillHorizontal:
      return {x, plain};
    case MeshGraphicScaleMode::FillVertical:
      return {plain, y};
  }
  return {1, 1};
}

// `drawn` is what the scaled mesh covers around its own origin.
Vector2 MeshGraphic::Offset(const Rect& rect, const Rect& drawn) const {
  // Here the mesh's own origin goes to the center, even if its bounds lie to one side of it.
  if (m_AlignMode == MeshGraphicAlignMode::None) return rect.Center();
  // UpperRight is 3, so place 2: column 1, row 1. The room is half of what is left over, so a full
  // step brings the edges together; for a mesh larger than the rectangle it is negative, and the
  // edges still meet.
  int place = static_cast<int>(m_AlignMode) - 1, column = place % 3 - 1, row = 1 - place / 3;
  Vector2 room = (rect.Size() - drawn.Size()) / 2;
  return rect.Center() - drawn.Center() +
         Vector2(static_cast<float>(column) * room.x, static_cast<float>(row) * room.y);
}

void MeshGraphic::BuildCache() {
  const Bounds& bounds = m_Mesh->GetBounds();
  Vector2 scale = MeshScale({bounds.extents.x * 2, bounds.extents.y * 2});
  Rect drawn{(bounds.center.x - bounds.extents.x) * scale.x, (bounds.center.y - bounds.extents.y) * scale.y,
             bounds.extents.x * 2 * scale.x, bounds.extents.y * 2 * scale.y};
  Vector2 offset = Offset(GetRectTransform().GetRect(), drawn);
  m_Cached.Clear();
  for (size_t i = 0; i < m_Mesh->positions.size(); ++i) {
    const Vector3& at = m_Mesh->positions[i];
    // A mesh with fewer colors than positions gets the graphic's color for the rest.
    bool ownColor = m_ColorMode == MeshGraphicColorMode::VertexColor && i < m_Mesh->colors.size();
    m_Cached.AddVertex({offset.x + scale.x * at.x, offset.y + scale.y * at.y, 0},
                       ownColor ? m_Mesh->colors[i] : Color32(m_Color),
                       i < m_Mesh->uv.size() ? m_Mesh->uv[i] : Vector2());
  }
  // The lists all count into the same positions, so they can be joined without shifting an index.
  for (const std::vector<uint32_t>& triangles : m_Mesh->triangles)
    m_Cached.indices.insert(m_Cached.indices.end(), triangles.begin(), triangles.end());
}

void MeshGraphic::ResizeRectTransformToBounds() {
  Log::Info("Resizing RectTransform to Bounds for " + OwnerName());
  RectTransform* rect = RectTransform::Of(&Owner());
  if (!rect || !m_Mesh) return;
  const Bounds& bounds = m_Mesh->GetBounds();
  // Extents of 1 by 0.5 at 100 pixels a unit give 200 by 100.
  rect->SetSizeDelta(Vector2(bounds.extents.x, bounds.extents.y) * (2 * static_cast<float>(m_PixelsPerUnit)));
}

// A mesh 2 units wide at 100 pixels a unit prefers 200. That is its minimum too when it isn't
// scaled, as it couldn't be drawn any smaller. Without a mesh, or flat along the axis, the
// starting values stand.
LayoutSizes MeshGraphic::Measure(float size) const {
  LayoutSizes sizes{-1, -1, 1};
  if (size <= 0) return sizes;
  sizes.preferred = size * static_cast<float>(m_PixelsPerUnit);
  if (m_ScaleMode == MeshGraphicScaleMode::None) sizes.min = sizes.preferred;
  return sizes;
}
void MeshGraphic::MeasureHorizontal() { m_Width = Measure(m_Mesh ? m_Mesh->GetBounds().extents.x * 2 : 0); }
void MeshGraphic::MeasureVertical() { m_Height = Measure(m_Mesh ? m_Mesh->GetBounds().extents.y * 2 : 0); }

}  // namespace MirelUI
