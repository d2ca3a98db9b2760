#pragma once
// How controls of the immediate GUI look, and how large that makes them. All lengths are in GUI points.
#include <string>
#include <vector>

#include "engine/text/TextLayout.h"

namespace engine {

struct GuiEdges {
  float left = 0, right = 0, top = 0, bottom = 0;
  float Horizontal() const { return left + right; }
  float Vertical() const { return top + bottom; }
  void Fields(FieldVisitor& f);
};

struct GuiLook {
  Ref<Texture> background;  // none: that of the normal look
  Color text{0, 0, 0, 0};   // can't be seen: that of the normal look
  void Fields(FieldVisitor& f);
};

struct GuiStyle {
  std::string name;
  GuiLook normal{nullptr, {1, 1, 1, 1}};
  GuiLook hover, active;  // under the pointer, pressed
  GuiLook on, focused;    // a toggle that is on; a field that is typed into
  GuiEdges border;        // of the background: what doesn't stretch, in its pixels
  GuiEdges margin;        // to the neighbours; the larger of two counts
  GuiEdges padding;       // between the edge and what is inside
  Ref<Font> font;         // none: the default
  int fontSize = 14;
  FontStyle fontStyle = FontStyle::kNormal;
  TextAnchor alignment = TextAnchor::kUpperLeft;
  bool wordWrap = false, richText = false;
  float fixedWidth = 0, fixedHeight = 0;  // 0: as its content needs
  bool stretchWidth = true, stretchHeight = false;

  static const GuiStyle& None();  // neither background nor space around the content

  Vector2 SizeOf(const std::string& text) const;  // on as many lines as the text has
  float HeightOf(const std::string& text, float width) const;
  TextSettings SettingsFor(Vector2 room) const;
  void Fields(FieldVisitor& f);
};

// One set of styles for all controls. Content may replace any part of the default one.
class GuiSkin : public Asset {
 public:
  GuiSkin();
  void Fields(FieldVisitor& f) override;
  static const Ref<GuiSkin>& Default();

  GuiStyle label, box, button, toggle, textField, textArea, window;
  GuiStyle slider, sliderThumb, scrollbar, scrollbarThumb;
  std::vector<GuiStyle> others;

  const GuiStyle* Find(std::string_view name) const;  // among all of them; null when there is none
};

}  // namespace engine
