/*
 * Works out for each tile which draws have to run again, so that what still looks right is left
 * alone. Between Begin and Compare, Add stacks the draws on their tiles as running hashes. Compare
 * holds each stack against that of the last picture, and PlanTile decides where drawing starts and
 * whether a copy is put back or taken. The turns of the plan point to this picture's areas, so it
 * has to be used before the next Begin.
 */
#include "engine/render/ChangedTiles.h"

#include <algorithm>
#include <limits>
#include <utility>

namespace engine {

namespace {

constexpr int kTurnsToKeep = 2;  // changes above the same draws, until a copy of these pays

// Tiles of a row that follow each other are one part, and so are rows that are alike.
template <class Has>
std::vector<TileArea> Join(const TileArea& area, Has has) {
  std::vector<TileArea> parts;
  size_t last = 0;  // the first part of the row below
  for (int row = area.bottom; row < area.top; ++row) {
    const size_t first = parts.size();
    for (int column = area.left; column < area.right; ++column) {
      if (!has(column, row)) continue;
      TileArea part{column, row, column + 1, row + 1};
      while (part.right < area.right && has(part.right, row)) ++part.right;
      // Each tile is asked exactly once: the one at part.right was just refused or lies outside,
      // and the loop's own step passes it. PartsOf counts on this for `whole`.
      column = part.right;
      parts.push_back(part);
    }
    bool alike = first > last && parts.size() - first == first - last;
    for (size_t i = last; alike && i < first; ++i) {
      const TileArea &below = parts[i], &above = parts[i - last + first];
      alike = below.top == row && below.left == above.left && below.right == above.right;
    }
    // Rows 0 and 1 with tiles 2 to 4 set give one part, {2, 0, 5, 2}. `last` stays, so that a
    // third such row can join.
    if (alike) {
      for (size_t i = last; i < first; ++i) ++parts[i].top;
      parts.resize(first);
    } else {
      last = first;
    }
  }
  return parts;
}

}  // namespace

void TileTurn::Begin(int columns, int rows, const std::vector<TileArea>* areas) {
  columns_ = columns;
  ranges_.assign(static_cast<size_t>(columns) * rows, {});
  areas_ = areas;
}

std::vector<TileArea> TileTurn::PartsOf(uint32_t draw, bool& whole) const {
  whole = true;
  auto has = [&](int column, int row) {
    const bool isIn = Has(draw, column, row);
    whole = whole && isIn;
    return isIn;
  };
  return Join(AreaOf(draw), has);
}

void ChangedTiles::Begin(int width, int height) {
  areas_.clear();
  if (columns_ && width == width_ && height == height_) return;
  width_ = width;
  height_ = height;
  // Rounded up: 720 pixels make 23 rows, the last one half outside.
  columns_ = (width + TileTurn::kTile - 1) / TileTurn::kTile;
  rows_ = (height + TileTurn::kTile - 1) / TileTurn::kTile;
  tiles_.assign(static_cast<size_t>(columns_) * rows_, {});
}

void ChangedTiles::Add(const TileArea& area, uint64_t look, bool needsDepth) {
  const auto draw = static_cast<uint32_t>(areas_.size());
  areas_.push_back(area);
  for (int row = area.bottom; row < area.top; ++row)
    for (int column = area.left; column < area.right; ++column) {
      Tile& tile = tiles_[static_cast<size_t>(row) * columns_ + column];
      const uint64_t before = tile.now.empty() ? 0 : tile.now.back().look;
      // Each look takes in the one below it, so comparing a single number compares the whole stack
      // up to there.
      const uint64_t mixed = (before ^ look) * 0x9e3779b97f4a7c15u;
      if (needsDepth) tile.flat = std::min(tile.flat, tile.now.size());
      tile.now.push_back({mixed >> 20, draw});
    }
}

// Say A and B stay while C above them changes each time. The first change finds two equal layers
// and draws everything; the second finds them again, draws A and B, keeps a copy, then draws C.
// From the third on, the copy is put back and drawing starts after B. A tile without changes
// returns early, and its empty ranges let no draw in.
void ChangedTiles::PlanTile(int index, Tile& tile) {
  auto lookOf = [&](size_t layers) -> uint64_t {
    return layers && layers <= tile.now.size() ? tile.now[layers - 1].look : 0;
  };
  auto drawAfter = [&](size_t layers) -> uint32_t { return layers ? tile.now[layers - 1].draw + 1 : 0; };
  size_t same = 0;
  while (same < tile.now.size() && same < tile.shown.size() && tile.now[same].look == tile.shown[same].look)
    ++same;
  if (same == tile.now.size() && same == tile.shown.size()) return;

  ++plan_.changed;
  changed_[index] = true;
  size_t start = 0, keep = 0;
  if (tile.kept && tile.kept == lookOf(tile.keptLayers)) start = tile.keptLayers;
  same = std::min(same, tile.flat);
  if (same > std::max<size_t>(start, 1)) {
    tile.nextSeen = tile.next == lookOf(same) ? tile.nextSeen + 1 : 1;
    tile.next = lookOf(same);
    if (tile.nextSeen >= kTurnsToKeep) keep = same;
  }
  putBack_[index] = start > 0;
  if (keep) {
    keep_[index] = true;
    tile.kept = lookOf(keep);
    tile.keptLayers = keep;
    plan_.below.Set(index, drawAfter(start), drawAfter(keep));
  }
  plan_.above.Set(index, drawAfter(std::max(start, keep)), std::numeric_limits<uint32_t>::max());
}

const ChangedTiles::Plan& ChangedTiles::Compare() {
  const TileArea all{0, 0, columns_, rows_};
  plan_.changed = 0;
  plan_.below.Begin(columns_, rows_, &areas_);
  plan_.above.Begin(columns_, rows_, &areas_);
  changed_.assign(tiles_.size(), false);
  putBack_.assign(tiles_.size(), false);
  keep_.assign(tiles_.size(), false);
  for (size_t i = 0; i < tiles_.size(); ++i) {
    Tile& tile = tiles_[i];
    PlanTile(static_cast<int>(i), tile);
    tile.shown.swap(tile.now);
    tile.now.clear();
    tile.flat = kAll;
  }
  auto in = [&](const std::vector<bool>& tiles) {
    return [&](int column, int row) { return tiles[static_cast<size_t>(row) * columns_ + column]; };
  };
  plan_.changes = Join(all, in(changed_));
  plan_.putBack = Join(all, in(putBack_));
  plan_.keep = Join(all, in(keep_));
  return plan_;
}

}  // namespace engine
