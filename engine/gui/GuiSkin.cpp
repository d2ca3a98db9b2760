// The default look: dark panels, light text, round corners.
#include <algorithm>

#include "engine/core/Fields.h"
#include "engine/gui/GuiStyle.h"

namespace engine {

namespace {

constexpr Color32 kText{245, 243, 250}, kInk{43, 36, 64};
constexpr Color32 kPanel{32, 26, 50, 225}, kControl{78, 68, 112, 255}, kHover{98, 87, 138, 255},
    kPressed{255, 200, 69, 255}, kOn{88, 179, 104, 255}, kField{20, 16, 32, 255};

// How much of a pixel lies in a rounded square, 0..1. Places are relative to its centre.
float Covered(float x, float y, float half, float radius) {
  // Zero along the straight parts of the edge; only in a corner do both count, as the distance
  // from the centre of its arc.
  float dx = std::max(0.0f, std::abs(x) - (half - radius)),
        dy = std::max(0.0f, std::abs(y) - (half - radius));
  // The half makes the edge fade over one pixel around the radius. With half 8 and radius 6 a
  // pixel at (7.5, 0.5) gives 6 - 5.5 + 0.5 = 1, while the corner at (7.5, 7.5) falls below zero
  // and stays clear.
  return Clamp01(radius - std::sqrt(dx * dx + dy * dy) + 0.5f);
}

// Pixels that the shape doesn't cover are left as they were, so a smaller shape can be put into a
// larger one. Adding 0.5 measures from the middle of each pixel.
void AddRounded(Texture& texture, float centerX, float centerY, float half, float radius, Color32 color) {
  for (int y = 0; y < texture.Height(); ++y)
    for (int x = 0; x < texture.Width(); ++x) {
      float covered = Covered(static_cast<float>(x) + 0.5f - centerX, static_cast<float>(y) + 0.5f - centerY,
                              half, radius);
      if (covered <= 0) continue;
      Color32 mixed = color;
      mixed.a = static_cast<uint8_t>(static_cast<float>(color.a) * covered);
      texture.SetPixel(x, y, mixed);
    }
}

constexpr int kTile = 16;
// Leaves 2 of the 16 pixels to stretch and holds a whole corner of the usual radius 6.
constexpr GuiEdges kTileBorder{7, 7, 7, 7};

// The clear pixels have the same colour with alpha 0, so that mixing neighbours at the edge brings
// in no foreign tint. A radius of 8, half the tile, makes a disc.
Ref<Texture> Tile(Color32 color, float radius = 6) {
  auto texture = MakeAsset<Texture>(kTile, kTile, Color32(color.r, color.g, color.b, 0));
  AddRounded(*texture, kTile / 2, kTile / 2, kTile / 2, radius, color);
  return texture;
}

// A square box at the left; the rest stays clear and stretches.
constexpr int kMark = 20;
// The box covers pixels 2 to 18 both ways, and the checked one has a light square from 6 to 14 in
// it. The 4 extra columns on the right are clear.
Ref<Texture> Mark(Color32 color, bool checked) {
  auto texture = MakeAsset<Texture>(kMark + 4, kMark, Color32(color.r, color.g, color.b, 0));
  AddRounded(*texture, kMark / 2, kMark / 2, 8, 4, color);
  if (checked) AddRounded(*texture, kMark / 2, kMark / 2, 4, 2, kText);
  return texture;
}

// Fills in the normal look only; the others stay empty and so fall back to it until the
// constructor sets them.
GuiStyle Style(const char* name, Ref<Texture> background, const GuiEdges& padding) {
  GuiStyle style;
  style.name = name;
  style.normal = {std::move(background), kText};
  style.border = kTileBorder;
  style.margin = {4, 4, 4, 4};
  style.padding = padding;
  return style;
}

}  // namespace

GuiSkin::GuiSkin() {
  label = Style("label", nullptr, {2, 2, 2, 2});
  label.border = {};
  label.wordWrap = label.richText = true;
  box = Style("box", Tile(kPanel), {6, 6, 6, 6});
  box.alignment = TextAnchor::kUpperCenter;

  button = Style("button", Tile(kControl), {10, 10, 5, 5});
  button.alignment = TextAnchor::kMiddleCenter;
  button.hover.background = Tile(kHover);
  button.active = {Tile(kPressed), kInk};
  button.on = {Tile(kOn), kText};

  // The padding of 26 on the left starts the text beside the box, which is 20 wide with its clear
  // rim.
  toggle = Style("toggle", Mark(kControl, false), {kMark + 6, 2, 0, 0});
  // The left border takes in the whole box, so a wide toggle stretches only clear columns. Above
  // and below, 9 of the 20 rows each stay as they are.
  toggle.border = {kMark, 2, kMark / 2 - 1, kMark / 2 - 1};
  toggle.alignment = TextAnchor::kMiddleLeft;
  toggle.fixedHeight = kMark;
  toggle.hover.background = Mark(kHover, false);
  toggle.active.background = Mark(kPressed, false);
  toggle.on.background = Mark(kOn, true);

  textField = Style("textField", Tile(kField), {6, 6, 4, 4});
  textField.focused.background = Tile(kHover);
  // Copied once the field's looks are complete. Each copy needs its own name, because Find goes by
  // it.
  textArea = textField;
  textArea.name = "textArea";
  textArea.wordWrap = true;

  // The 26 at the top is also the height of the strip in which RunWindow draws the title.
  window = Style("window", Tile(kPanel), {8, 8, 26, 8});
  window.alignment = TextAnchor::kMiddleCenter;
  window.fontStyle = FontStyle::kBold;

  slider = Style("slider", Tile(kField, 5), {});
  slider.fixedHeight = 16;
  sliderThumb = Style("sliderThumb", Tile(kHover, 8), {});
  sliderThumb.fixedWidth = 16;
  sliderThumb.active.background = Tile(kPressed, 8);
  scrollbar = slider;
  scrollbar.name = "scrollbar";
  // A bar may lie or stand, so the fixed lengths copied from the slider are taken back.
  scrollbar.fixedHeight = 0;
  scrollbarThumb = sliderThumb;
  scrollbarThumb.name = "scrollbarThumb";
  scrollbarThumb.fixedWidth = 0;
}

void GuiSkin::Fields(FieldVisitor& f) {
  f("m_Label", label);
  f("m_Box", box);
  f("m_Button", button);
  f("m_Toggle", toggle);
  f("m_TextField", textField);
  f("m_TextArea", textArea);
  f("m_Window", window);
  f("m_Slider", slider);
  f("m_SliderThumb", sliderThumb);
  f("m_Scrollbar", scrollbar);
  f("m_ScrollbarThumb", scrollbarThumb);
  f("m_Others", others);
}

const Ref<GuiSkin>& GuiSkin::Default() {
  // Lives on the heap and is never destroyed, so it can still be used while other statics go at
  // exit.
  static Ref<GuiSkin>& skin = *new Ref<GuiSkin>;
  if (!skin) skin = MakeAsset<GuiSkin>();
  return skin;
}

// Built-in styles come first, so one in others with the same name isn't reached. The result points
// into the skin and doesn't outlive it; growing others can also make it invalid.
const GuiStyle* GuiSkin::Find(std::string_view name) const {
  for (const GuiStyle* style : {&label, &box, &button, &toggle, &textField, &textArea, &window, &slider,
                                &sliderThumb, &scrollbar, &scrollbarThumb})
    if (style->name == name) return style;
  for (const GuiStyle& style : others)
    if (style.name == name) return &style;
  return nullptr;
}

}  // namespace engine
