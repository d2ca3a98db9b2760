#pragma once
// Finds the parts of the screen that look different than before. Where the processor does the drawing, nearly
// all time goes into pixels, and most of a picture is that of the last one.
#include <cstdint>
#include <vector>

namespace engine {

// Tiles from the left and bottom one to before the right and top one.
struct TileArea {
  int left = 0, bottom = 0, right = 0, top = 0;
  bool Empty() const { return left >= right || bottom >= top; }
  bool operator==(const TileArea&) const = default;
};

// One turn of drawing: which draws of a picture go into which tiles.
class TileTurn {
 public:
  static constexpr int kTile = 32;  // pixels

  void Begin(int columns, int rows, const std::vector<TileArea>* areas);
  void Set(int tile, uint32_t from, uint32_t to) { ranges_[tile] = {from, to}; }
  bool Has(uint32_t draw, int column, int row) const {
    const Range& range = ranges_[static_cast<size_t>(row) * columns_ + column];
    return draw >= range.from && draw < range.to;
  }
  // The tiles that a draw touches, and those of them into which it goes. `whole` says that they are the same.
  const TileArea& AreaOf(uint32_t draw) const { return (*areas_)[draw]; }
  std::vector<TileArea> PartsOf(uint32_t draw, bool& whole) const;

 private:
  struct Range {
    uint32_t from = 0, to = 0;
  };
  int columns_ = 0;
  std::vector<Range> ranges_;
  const std::vector<TileArea>* areas_ = nullptr;
};

class ChangedTiles {
 public:
  // A picture; of another size than the last one, all of it is new.
  void Begin(int width, int height);
  void Forget() { columns_ = 0; }  // what is shown: the next picture is all new
  int Columns() const { return columns_; }
  int Rows() const { return rows_; }
  // The next draw: where it is, and a number that is the same only for what looks the same. What needs
  // depth can't be kept, nor what lies above it.
  void Add(const TileArea& area, uint64_t look, bool needsDepth);

  // What has to be done, in this order, so that the screen shows the picture. Where the lowest draws of a tile
  // stay as they are while others move above them, a copy of the tile without those is kept, and put back.
  struct Plan {
    int changed = 0;                // tiles
    std::vector<TileArea> changes;  // where they are
    std::vector<TileArea> putBack;  // copies
    TileTurn below;
    std::vector<TileArea> keep;  // copies of what is there now
    TileTurn above;
  };
  const Plan& Compare();

 private:
  // There are many: both share one number.
  struct Layer {
    uint64_t look : 44;  // of all draws up to this one
    uint64_t draw : 20;
  };
  static constexpr size_t kAll = ~size_t{0};
  struct Tile {
    std::vector<Layer> now, shown;
    uint64_t kept = 0, next = 0;  // the look of the copy, and of the one that may be worth keeping
    size_t keptLayers = 0;
    int nextSeen = 0;
    size_t flat = kAll;  // so many of the lowest draws need no depth
  };
  void PlanTile(int index, Tile& tile);

  int columns_ = 0, rows_ = 0, width_ = 0, height_ = 0;
  std::vector<Tile> tiles_;
  std::vector<TileArea> areas_;
  std::vector<bool> changed_, putBack_, keep_;
  Plan plan_;
};

}  // namespace engine
