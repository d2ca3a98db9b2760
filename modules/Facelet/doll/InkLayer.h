#pragma once
// What stamps have left on a skin. Most of it stays empty, and takes no memory.
#include <vector>

#include "engine/core/Math.h"

namespace Facelet {

class InkLayer {
 public:
  InkLayer() = default;
  InkLayer(int width, int height);
  bool IsEmpty() const { return tiles_.empty(); }
  engine::Color32 At(int x, int y) const;
  void Set(int x, int y, engine::Color32 ink);

 private:
  static constexpr int kTile = 64;
  size_t TileOf(int x, int y) const { return static_cast<size_t>(y / kTile * columns_ + x / kTile); }
  static size_t PlaceIn(int x, int y) { return static_cast<size_t>(y % kTile * kTile + x % kTile); }
  int columns_ = 0;
  std::vector<std::vector<engine::Color32>> tiles_;  // none without ink
};

}  // namespace Facelet
