/*
 * Turns cells into points and rectangles and back by one rule: a cell reaches from its
 * whole-numbered corner up to, but not including, the next one.
 */
#pragma once
// Cells, points and rectangles of the world. A cell is one unit wide.
#include <cmath>

#include "modules/Jiggum/jellies/Jelly.h"

namespace Jiggum {

inline engine::Vector2 CornerOf(Cell cell) {
  return {static_cast<float>(cell.x), static_cast<float>(cell.y)};
}
inline engine::Vector2 MiddleOf(Cell cell) { return CornerOf(cell) + engine::Vector2(0.5f, 0.5f); }
inline engine::Rect RectOf(Cell cell) {
  return {static_cast<float>(cell.x), static_cast<float>(cell.y), 1, 1};
}
// A bare cast would round towards zero and put x = -0.5 into cell 0 instead of -1.
inline Cell CellOf(engine::Vector2 point) {
  return {static_cast<int>(std::floor(point.x)), static_cast<int>(std::floor(point.y))};
}
inline engine::Rect Moved(const engine::Rect& area, engine::Vector2 way) {
  return {area.x + way.x, area.y + way.y, area.width, area.height};
}
inline engine::Rect Grown(const engine::Rect& area, float by) {
  return {area.x - by, area.y - by, area.width + 2 * by, area.height + 2 * by};
}
// Every cell that the area overlaps.
template <class Visit>
void EachCellIn(const engine::Rect& area, Visit&& visit) {
  const Cell low = CellOf({area.x, area.y});
  // The high ends are left out: along one axis, 1.5 to 3 visits cells 1 and 2. With no width, 2.5
  // still visits cell 2, but 2 visits none.
  for (int y = low.y; static_cast<float>(y) < area.YMax(); ++y)
    for (int x = low.x; static_cast<float>(x) < area.XMax(); ++x) visit(Cell{x, y});
}

}  // namespace Jiggum
