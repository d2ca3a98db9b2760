/*
 * Joins a graphic and a layout element around one mesh. Setters of what shapes the triangles go
 * through Change, which empties the cache and marks the geometry dirty, so that the next FillMesh
 * builds them anew. The layout's sizes are stored results: the two Measure overrides write them
 * and the getters merely read them, so measuring has to come first.
 */
#pragma once
// Shows a mesh in a rectangle, scaled and aligned to it. The finished triangles are kept: a new size or
// colour alone doesn't change them; call RebuildMesh then.
#include "engine/render/Mesh.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/UiLayout.h"

namespace MirelUI {

enum class MeshGraphicColorMode { Color, VertexColor };
// Offset computes with this order: None first, then rows of three from the upper left.
enum class MeshGraphicAlignMode {
  None,
  UpperLeft,
  UpperCenter,
  UpperRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  LowerLeft,
  LowerCenter,
  LowerRight,
};
// AspectFill covers the rectangle and may stick out along one axis, while AspectFit stays within
// it. FillHorizontal and FillVertical fit one axis and take PixelsPerUnit for the other.
enum class MeshGraphicScaleMode { None, AspectFill, AspectFit, Fill, FillHorizontal, FillVertical };

class MeshGraphic : public engine::Graphic, public engine::ILayoutElement {
 public:
  void Fields(engine::FieldVisitor& f) override;

  const engine::Ref<engine::Mesh>& Mesh() const { return m_Mesh; }
  void SetMesh(const engine::Ref<engine::Mesh>& mesh) { Change(m_Mesh, mesh); }
  // Rectangle units a mesh unit, where the mesh isn't fitted.
  int PixelsPerUnit() const { return m_PixelsPerUnit; }
  void SetPixelsPerUnit(int pixels) { Change(m_PixelsPerUnit, pixels); }
  MeshGraphicColorMode ColorMode() const { return m_ColorMode; }
  void SetColorMode(MeshGraphicColorMode mode) { Change(m_ColorMode, mode); }
  MeshGraphicAlignMode AlignMode() const { return m_AlignMode; }
  void SetAlignMode(MeshGraphicAlignMode mode) { Change(m_AlignMode, mode); }
  MeshGraphicScaleMode ScaleMode() const { return m_ScaleMode; }
  void SetScaleMode(MeshGraphicScaleMode mode) { Change(m_ScaleMode, mode); }

  // Emptiness is the only sign of an outdated cache; there is no flag beside it. A mesh without
  // triangles therefore never counts as cached and is gone through again at each FillMesh.
  bool HasValidCache() const { return !m_Cached.vertices.empty() && !m_Cached.indices.empty(); }
  // Drops the triangles without marking the geometry dirty: the new ones come with the next
  // FillMesh.
  void RebuildMesh() { m_Cached.Clear(); }
  void ResizeRectTransformToBounds();
  // Of the picture that the mesh's texture coordinates are for.
  void SetTexture(engine::Ref<engine::Texture> texture);
  engine::Ref<engine::Texture> MainTexture() const override { return m_Texture; }

  void MeasureHorizontal() override;
  void MeasureVertical() override;
  float MinWidth() const override { return m_Width.min; }
  float PreferredWidth() const override { return m_Width.preferred; }
  float FlexibleWidth() const override { return m_Width.flexible; }
  float MinHeight() const override { return m_Height.min; }
  float PreferredHeight() const override { return m_Height.preferred; }
  float FlexibleHeight() const override { return m_Height.flexible; }
  int LayoutPriority() const override { return m_LayoutPriority; }
  void SetLayoutPriority(int priority) { m_LayoutPriority = priority; }

 protected:
  void FillMesh(engine::UiMesh& mesh) override;

 private:
  // An equal value returns at once and keeps the cache. Otherwise the field must change before the
  // geometry is marked, so that a rebuild finds the new value.
  template <class T>
  void Change(T& field, const T& value) {
    if (field == value) return;
    field = value;
    RebuildMesh();
    MarkGeometryDirty();
  }
  void BuildCache();
  engine::Vector2 MeshScale(engine::Vector2 size) const;
  engine::Vector2 Offset(const engine::Rect& rect, const engine::Rect& drawn) const;
  engine::LayoutSizes Measure(float size) const;

  engine::Ref<engine::Mesh> m_Mesh;
  engine::Ref<engine::Texture> m_Texture;
  // At 0 pixels a unit an unscaled mesh shrinks to a point, so that mode needs a value here.
  int m_PixelsPerUnit = 0, m_LayoutPriority = 0;
  MeshGraphicColorMode m_ColorMode = MeshGraphicColorMode::Color;
  MeshGraphicAlignMode m_AlignMode = MeshGraphicAlignMode::None;
  MeshGraphicScaleMode m_ScaleMode = MeshGraphicScaleMode::None;
  // Already placed in the rectangle, with the colors worked in.
  engine::UiMesh m_Cached;
  engine::LayoutSizes m_Width, m_Height;
};

}  // namespace MirelUI
