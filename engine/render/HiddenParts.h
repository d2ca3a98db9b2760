#pragma once
// Finds the parts of pictures that lie behind solid parts of others, so that they aren't drawn. Where the
// processor does the drawing, nearly all time goes into pixels, and pictures in layers would draw most of
// them several times.
#include <vector>

#include "engine/render/ChangedTiles.h"
#include "engine/render/Painter.h"
#include "engine/render/VertexLayout.h"

namespace engine {

class HiddenParts {
 public:
  // With a turn, each item is cut to its tiles; the first is that draw of the whole picture.
  HiddenParts(const std::vector<DrawItem>& items, const Viewpoint& at, const TileTurn* turn = nullptr,
              uint32_t firstDraw = 0);

  bool IsHidden(size_t item) const { return seen_[item].count == 0; }
  bool IsWhole(size_t item) const { return seen_[item].count == kWhole; }
  bool IsCut(size_t item) const { return seen_[item].cut; }  // as the turn wants it
  // Cuts the triangles from that index on to the parts of the item that can be seen.
  void Cut(size_t item, std::vector<JoinedVertex>& vertices, std::vector<uint32_t>& indices,
           size_t firstIndex) const;

 private:
  static constexpr uint32_t kWhole = ~0u;
  struct Seen {
    uint32_t first = 0, count = kWhole;  // in parts_
    bool cut = false;
  };
  struct Flat;
  bool MakeFlat(const DrawItem& item, Flat& flat) const;
  bool Goes(size_t item, int column, int row) const {
    return !turn_ || turn_->Has(firstDraw_ + static_cast<uint32_t>(item), column, row);
  }
  Seen FindSeen(size_t index, const Flat& flat);
  void Cover(size_t index, const DrawItem& item, const Flat& flat);

  const TileTurn* turn_;
  uint32_t firstDraw_;
  Matrix4 worldToClip_;
  Vector2 size_;                // pixels
  int columns_ = 0, rows_ = 0;  // tiles of the viewport
  std::vector<float> cover_;    // the depth of the nearest picture that is solid all over a tile
  std::vector<Seen> seen_;
  std::vector<Rect> parts_;  // in clip space
};

}  // namespace engine
