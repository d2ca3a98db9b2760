/*
 * Turns a string and its font settings into glyph quads for a canvas, and tells the layout pass
 * what size the string would like. Drawing and measuring both take their settings from
 * SettingsFor, so they agree on font, wrapping and scale and differ in the extents. FillMesh
 * fetches the layout for the current rectangle, adds its quads to the mesh and keeps the glyph
 * texture that MainTexture() hands out.
 */
#include "engine/ui/Text.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

namespace engine {

void Text::Fields(FieldVisitor& f) {
  Graphic::Fields(f);
  f("m_Text", m_Text);
  f("m_Font", m_Font);
  f("m_FontSize", m_FontSize);
  f("m_FontStyle", m_FontStyle);
  f("m_LineSpacing", m_LineSpacing);
  f("m_Alignment", m_Alignment);
  f("m_RichText", m_RichText);
  f("m_HorizontalOverflow", m_HorizontalOverflow);
  f("m_VerticalOverflow", m_VerticalOverflow);
  f("m_BestFit", m_BestFit);
  f("m_MinSize", m_MinSize);
  f("m_MaxSize", m_MaxSize);
  f("m_WholeWords", m_WholeWords);
  f.Operation("SetText", this, &Text::SetText);
}

void Text::OnLoaded() {
  Graphic::OnLoaded();
  MarkLayoutDirty();
}

float Text::PixelsPerUnit() const {
  const Canvas* canvas = GetCanvas();
  return canvas ? canvas->ScaleFactor() : 1;
}

TextSettings Text::SettingsFor(Vector2 extents) const {
  TextSettings settings;
  settings.font = m_Font;
  settings.fontSize = static_cast<float>(m_FontSize);
  settings.style = m_FontStyle;
  settings.lineSpacing = m_LineSpacing;
  settings.anchor = m_Alignment;
  settings.richText = m_RichText;
  settings.extents = extents;
  settings.horizontal = m_HorizontalOverflow;
  settings.vertical = m_VerticalOverflow;
  settings.bestFit = m_BestFit;
  settings.minSize = m_MinSize;
  settings.maxSize = m_MaxSize;
  settings.wholeWords = m_WholeWords;
  settings.pixelsPerUnit = PixelsPerUnit();
  return settings;
}

std::shared_ptr<const TextLayout> Text::GetLayout() const {
  return Layout(m_Text, SettingsFor(GetRectTransform().GetRect().Size()));
}

// Empty extents keep the current rectangle out of the wanted width. The height below does depend
// on the rectangle's width, so that has to be set before the height is asked for.
float Text::PreferredWidth() const { return engine::PreferredWidth(m_Text, SettingsFor({})); }

float Text::PreferredHeight() const {
  return engine::PreferredHeight(m_Text, SettingsFor({GetRectTransform().Width(), 0}));
}

void Text::FillMesh(UiMesh& mesh) {
  std::vector<GlyphQuad> quads;
  Ref<Texture> glyphs = GetLayout()->Draw(quads, m_Color);
  // MainTexture() returns glyphs_, so the material is marked when drawing yields another texture,
  // and left alone otherwise.
  if (glyphs_ != glyphs) {
    glyphs_ = std::move(glyphs);
    MarkMaterialDirty();
  }
  // Glyph places count from the rectangle's top left corner. With y up, a place.y of -20 lies 20
  // units below the top edge.
  const Rect& rect = GetRectTransform().GetRect();
  for (const GlyphQuad& quad : quads)
    mesh.AddQuad({rect.x + quad.place.x, rect.YMax() + quad.place.y, quad.place.width, quad.place.height},
                 quad.uv, quad.color);
}

}  // namespace engine
