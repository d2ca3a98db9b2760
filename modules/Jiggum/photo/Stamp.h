#pragma once
// What a photo holds, with its jellies grown together.
#include "modules/Jiggum/jellies/JellyManager.h"
#include "modules/Jiggum/photo/AreaData.h"

namespace Jiggum {

class Stamp {
 public:
  explicit Stamp(const AreaData& data) : area(data) {
    for (int x = 0; x < area.Width(); ++x)
      for (int y = 0; y < area.Height(); ++y)
        if (const Jelly jelly = area.JellyAt(x, y)) jellies_.DrawJelly(jelly, Cell{x, y} + kAboveGround);
  }
  const AreaData area;
  Jelly JellyAt(int x, int y) const {
    return area.JellyAt(x, y) ? jellies_.JellyAt(Cell{x, y} + kAboveGround) : Jelly();
  }

 private:
  static constexpr Cell kAboveGround{0, 2};
  SectionManager sections_{""};
  JellyManager jellies_{sections_};
};

}  // namespace Jiggum
