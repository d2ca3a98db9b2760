/*
 * Draws a text in the world as a mesh of glyph quads. Submit() makes the mesh when there is none
 * or when the camera shows the text larger than its glyphs were drawn, and otherwise hands on the
 * one it kept. GetLayout() turns the fields into settings for Layout(), both for drawing and for
 * the bounds. The glyph size only grows, so cameras at different distances share one mesh instead
 * of remaking it in turn.
 */
#include "engine/text/TextMesh.h"

#include "engine/core/Fields.h"
#include "engine/render/Camera.h"
#include "engine/text/GlyphMesh.h"

namespace engine {

static constexpr int kSmallestPixels = 16, kLargestPixels = 128;

void TextMesh::Fields(FieldVisitor& f) {
  Renderer::Fields(f);
  f("m_Text", m_Text);
  f("m_CharacterSize", m_CharacterSize);
  f("m_LineSpacing", m_LineSpacing);
  f("m_Color", m_Color);
  f("m_Anchor", m_Anchor);
  f("m_FontStyle", m_FontStyle);
  f("m_Font", m_Font);
}

std::shared_ptr<const TextLayout> TextMesh::GetLayout() const {
  TextSettings settings;
  settings.font = m_Font;
  settings.fontSize = m_CharacterSize;
  settings.style = m_FontStyle;
  settings.lineSpacing = m_LineSpacing;
  settings.anchor = m_Anchor;
  settings.horizontal = HorizontalWrap::kOverflow;
  settings.vertical = VerticalWrap::kOverflow;
  // 64 pixels at a character size of 2 make 32 per unit. Callers rule out a size of 0 first, which
  // would divide by zero.
  settings.pixelsPerUnit = static_cast<float>(pixels_) / m_CharacterSize;
  return Layout(m_Text, settings);
}

Bounds TextMesh::WorldBounds() const {
  if (m_Text.empty() || m_CharacterSize <= 0) return {Owner().Position(), {}};
  std::shared_ptr<const TextLayout> layout = GetLayout();
  Vector2 size = layout->Size();
  // The anchor's column gives 0, 0.5 or 1: kMiddleRight is 5, 5 % 3 = 2, so the text lies wholly
  // to the left of the object.
  float anchor = static_cast<float>(static_cast<int>(m_Anchor) % 3) / 2, top = layout->Lines()[0].top;
  Vector3 low(-size.x * anchor, top - size.y);
  return Bounds::MinMax(low, low + Vector3(size)).Transformed(Owner().LocalToWorld());
}

// Rounded up to a power of two, so that the glyphs aren't drawn anew with each small change.
int TextMesh::PixelsOnScreen(const Camera& camera) const {
  Vector3 foot = Owner().Position(), head = Owner().TransformPoint({0, m_CharacterSize, 0});
  float height = (camera.WorldToScreen(head) - camera.WorldToScreen(foot)).XY().Length();
  // A height of 50 pixels goes 16, 32, 64; one of 300 stops at 128.
  int pixels = kSmallestPixels;
  while (static_cast<float>(pixels) < height && pixels < kLargestPixels) pixels *= 2;
  return pixels;
}

void TextMesh::Submit(DrawList& list, const Camera& camera) {
  if (m_Text.empty() || m_CharacterSize <= 0 || m_Color.a <= 0) return;
  int pixels = PixelsOnScreen(camera);
  if (!mesh_ || pixels > pixels_) {
    pixels_ = std::max(pixels, pixels_);
    std::vector<GlyphQuad> quads;
    glyphs_ = GetLayout()->Draw(quads, m_Color);
    mesh_ = MakeAsset<Mesh>();
    AddGlyphs(*mesh_, quads);
    mesh_->RecalculateBounds();
  }
  DrawItem item;
  item.order = m_SortingOrder;
  item.mesh = mesh_;
  item.matrix = Owner().LocalToWorld();
  item.material = m_Materials.empty() ? DefaultMaterial() : m_Materials[0];
  item.texture = glyphs_;
  item.block = block_;
  item.source = this;
  list.Add(std::move(item));
}

Ref<Material> TextMesh::DefaultMaterial() const {
  static Ref<Material>& material = *new Ref<Material>(MakeAsset<Material>("Flat"));
  return material;
}

}  // namespace engine
