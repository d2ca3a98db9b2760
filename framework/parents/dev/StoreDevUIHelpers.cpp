/*
 * Supplies the styles, small textures and coloured headings that the store's developer pages
 * share. Each style is a changed copy of one from the current skin, made at the first call and
 * handed out by reference ever after, so the skin itself stays as it was and a later change of
 * skin has no effect on styles already made.
 */
#include "framework/parents/dev/StoreDevUIHelpers.h"

#include "engine/core/Text.h"

using namespace engine;

namespace MirelStore {

static constexpr float kButtonHeight = 50;

// Made from the skin of the moment in which it is first needed.
template <class F>
static const GuiStyle& Make(const GuiStyle& from, const F& change) {
  // Never deleted: the static references in the callers point to it for as long as the program
  // runs.
  auto style = new GuiStyle(from);
  change(*style);
  return *style;
}

static void GiveHeight(GuiStyle& style) {
  // Zero means that the skin sets no fixed height; one that it does set is kept.
  if (style.fixedHeight == 0) style.fixedHeight = kButtonHeight;
}

const GuiStyle& StoreDevUIHelpers::LabelStyle() {
  static const GuiStyle& style = Make(Gui::Skin().label, [](GuiStyle& s) { s.fixedWidth = 300; });
  return style;
}
const GuiStyle& StoreDevUIHelpers::TitleStyle() {
  static const GuiStyle& style =
      Make(Gui::Skin().label, [](GuiStyle& s) { s.alignment = TextAnchor::kMiddleCenter; });
  return style;
}
const GuiStyle& StoreDevUIHelpers::OpaqueBoxStyle() {
  static const GuiStyle& style = Make(Gui::Skin().box, [](GuiStyle& s) {
    s.normal.background = CreateTexture2D(12, 12, {0, 0, 0, 0.8f}, {0, 0, 0, 0.9f});
  });
  return style;
}
const GuiStyle& StoreDevUIHelpers::ButtonStyle() {
  // No lambda is needed here, since the height is the only change.
  static const GuiStyle& style = Make(Gui::Skin().button, &GiveHeight);
  return style;
}
const GuiStyle& StoreDevUIHelpers::PopupListStyle() {
  static const GuiStyle& style = Make(Gui::Skin().button, [](GuiStyle& s) {
    s.margin = {};
    GiveHeight(s);
  });
  return style;
}
const GuiStyle& StoreDevUIHelpers::UpdatedBoxStyle() {
  static const GuiStyle& style = Make(Gui::Skin().box, [](GuiStyle& s) {
    s.normal.background = CreateTexture2D(12, 12, {0.4f, 0.6f, 0.4f, 0.5f}, {0, 0, 0, 1});
  });
  return style;
}

Ref<Texture> StoreDevUIHelpers::CreateTexture2D(int width, int height, const Color& col,
                                                const Color& borderColor) {
  constexpr int kBorder = 2;
  // The whole texture starts in the border colour, and the loops then paint the inside. At 12 by
  // 12 that is pixels 2 to 9 each way; at 4 or less in either direction only border is left.
  auto texture = MakeAsset<Texture>(width, height, borderColor);
  for (int y = kBorder; y < height - kBorder; ++y)
    for (int x = kBorder; x < width - kBorder; ++x) texture->SetPixel(x, y, col);
  return texture;
}

static void RichLabel(const char* color, int size, const std::string& text, const GuiSize& room) {
  // The colour and size travel as tags within the text, so tags inside the text itself are passed
  // on as well.
  Gui::Label(Format("<color={0}><size={1}>{2}</size></color>", color, size, text), room);
}
void StoreDevUIHelpers::Title(const std::string& text, const GuiSize& size) {
  RichLabel("#1DA0DF", 16, text, size);
}
void StoreDevUIHelpers::Subtitle(const std::string& text, const GuiSize& size) {
  RichLabel("#CD83C4", 14, text, size);
}

}  // namespace MirelStore
