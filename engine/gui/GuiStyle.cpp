/*
 * Names the parts of a style for a field visitor and measures texts in that style. Both
 * measurements go through SettingsFor, so that they agree with what is drawn from the same
 * settings. Padding is taken off before the text is laid out and added to the result.
 */
#include "engine/gui/GuiStyle.h"

namespace engine {

void GuiEdges::Fields(FieldVisitor& f) {
  f("m_Left", left);
  f("m_Right", right);
  f("m_Top", top);
  f("m_Bottom", bottom);
}

void GuiLook::Fields(FieldVisitor& f) {
  f("m_Background", background);
  f("m_TextColor", text);
}

void GuiStyle::Fields(FieldVisitor& f) {
  f("m_Name", name);
  f("m_Normal", normal);
  f("m_Hover", hover);
  f("m_Active", active);
  f("m_On", on);
  f("m_Focused", focused);
  f("m_Border", border);
  f("m_Margin", margin);
  f("m_Padding", padding);
  f("m_Font", font);
  f("m_FontSize", fontSize);
  f("m_FontStyle", fontStyle);
  f("m_Alignment", alignment);
  f("m_WordWrap", wordWrap);
  f("m_RichText", richText);
  f("m_FixedWidth", fixedWidth);
  f("m_FixedHeight", fixedHeight);
  f("m_StretchWidth", stretchWidth);
  f("m_StretchHeight", stretchHeight);
}

// One shared style with the defaults, which means that it still stretches in width.
const GuiStyle& GuiStyle::None() {
  static const GuiStyle& none = *new GuiStyle;
  return none;
}

// The room is what remains inside the padding. Text that is too high runs over instead of being
// cut, so a caller that wants it cut has to clip.
TextSettings GuiStyle::SettingsFor(Vector2 room) const {
  TextSettings settings;
  settings.font = font;
  settings.fontSize = static_cast<float>(fontSize);
  settings.style = fontStyle;
  settings.anchor = alignment;
  settings.richText = richText;
  settings.extents = room;
  settings.horizontal = wordWrap ? HorizontalWrap::kWrap : HorizontalWrap::kOverflow;
  settings.vertical = VerticalWrap::kOverflow;
  return settings;
}

Vector2 GuiStyle::SizeOf(const std::string& text) const {
  TextSettings settings = SettingsFor({});
  // The room is empty here, so wrapping must be off. A text of 40 by 16 with paddings 10, 10, 5, 5
  // gives 60 by 26.
  settings.horizontal = HorizontalWrap::kOverflow;
  Vector2 size = Layout(text, settings)->Size();
  return {fixedWidth > 0 ? fixedWidth : size.x + padding.Horizontal(),
          fixedHeight > 0 ? fixedHeight : size.y + padding.Vertical()};
}

// The width includes the padding: of 200 with 6 on each side, the text gets 188 to wrap in.
float GuiStyle::HeightOf(const std::string& text, float width) const {
  if (fixedHeight > 0) return fixedHeight;
  return PreferredHeight(text, SettingsFor({width - padding.Horizontal(), 0})) + padding.Vertical();
}

}  // namespace engine
