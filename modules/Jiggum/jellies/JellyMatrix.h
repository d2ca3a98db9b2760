#pragma once
// A block of cells, row by row from below, that knows what was written since somebody last looked.
#include <algorithm>
#include <vector>

#include "modules/Jiggum/jellies/Jelly.h"

namespace Jiggum {

class JellyMatrix {
 public:
  struct Area {  // in cells; the upper ends don't belong to it
    Cell low, high;
  };
  JellyMatrix(int width, int height)
      : Width(width), Height(height), data_(static_cast<size_t>(width * height)) {
    MarkDirty();
  }
  const int Width, Height;

  bool Contains(Cell cell) const { return cell.x >= 0 && cell.y >= 0 && cell.x < Width && cell.y < Height; }
  int64_t At(Cell cell) const { return data_[IndexOf(cell)]; }
  Jelly GetJelly(Cell cell) const { return Jelly::FromInt64(At(cell)); }
  void SetJelly(Cell cell, const Jelly& jelly) {
    data_[IndexOf(cell)] = jelly.DataAsInt64();
    const Area written{cell, cell + Cell{1, 1}};
    dirtyRect_ =
        !dirtyFlag_
            ? written
            : Area{{std::min(dirtyRect_.low.x, cell.x), std::min(dirtyRect_.low.y, cell.y)},
                   {std::max(dirtyRect_.high.x, cell.x + 1), std::max(dirtyRect_.high.y, cell.y + 1)}};
    dirtyFlag_ = true;
  }
  // All cells at once, for loading; the caller marks them.
  std::vector<int64_t>& Data() { return data_; }
  const std::vector<int64_t>& Data() const { return data_; }

  void MarkDirty() {
    dirtyFlag_ = true;
    dirtyRect_ = {{0, 0}, {Width, Height}};
  }
  bool IsDirty() const { return dirtyFlag_; }
  Area UnmarkDirty() {
    dirtyFlag_ = false;
    return dirtyRect_;
  }

 private:
  size_t IndexOf(Cell cell) const { return static_cast<size_t>(cell.x + cell.y * Width); }
  std::vector<int64_t> data_;
  Area dirtyRect_;
  bool dirtyFlag_ = false;
};

}  // namespace Jiggum
