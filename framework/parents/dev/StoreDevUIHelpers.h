#pragma once
// How the store's pages in the developers' overlay look.
#include <string>

#include "engine/gui/Gui.h"

namespace MirelStore {

struct StoreDevUIHelpers {
  static const engine::GuiStyle& LabelStyle();
  static const engine::GuiStyle& TitleStyle();
  static const engine::GuiStyle& OpaqueBoxStyle();
  static const engine::GuiStyle& ButtonStyle();
  static const engine::GuiStyle& PopupListStyle();
  static const engine::GuiStyle& UpdatedBoxStyle();  // around what isn't applied yet

  // With a border of two pixels.
  static engine::Ref<engine::Texture> CreateTexture2D(int width, int height, const engine::Color& col,
                                                      const engine::Color& borderColor);
  static void Title(const std::string& text, const engine::GuiSize& size = {});
  static void Subtitle(const std::string& text, const engine::GuiSize& size = {});
};

}  // namespace MirelStore
