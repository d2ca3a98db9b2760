/*
 * Keeps ink in tiles that are made by the first visible ink set in them; before that, they read as
 * clear white.
 */
#include "modules/Facelet/doll/InkLayer.h"

using engine::Color32;

namespace Facelet {

constexpr Color32 kNoInk{255, 255, 255, 0};

// A width of 65 needs two columns: rounded up, the last pixels have a tile, too.
InkLayer::InkLayer(int width, int height)
    : columns_((width + kTile - 1) / kTile),
      tiles_(static_cast<size_t>(columns_ * ((height + kTile - 1) / kTile))) {}

Color32 InkLayer::At(int x, int y) const {
  if (IsEmpty()) return kNoInk;
  const std::vector<Color32>& tile = tiles_[TileOf(x, y)];
  return tile.empty() ? kNoInk : tile[PlaceIn(x, y)];
}

void InkLayer::Set(int x, int y, Color32 ink) {
  std::vector<Color32>& tile = tiles_[TileOf(x, y)];
  if (tile.empty() && ink.a == 0) return;
  if (tile.empty()) tile.assign(kTile * kTile, kNoInk);
  tile[PlaceIn(x, y)] = ink;
}

}  // namespace Facelet
