/*
 * Simulates springs at cell corners. Push and Pull only add speed in corners_, creating a corner
 * where there is none; Tick turns speed into offsets, drops corners that have come to rest and
 * copies the rest to offsets_, from which Move bends points. A push is therefore not seen before
 * the next Tick.
 */
#include "modules/Jiggum/view/Wobble.h"

#include <algorithm>
#include <cmath>

using engine::Vector2;

namespace Jiggum {

static constexpr float kStiffness = 320, kDrag = 7, kNeighbours = 90, kMost = 0.3f, kStill = 0.004f,
                       kSpread = 0.03f;
static constexpr Cell kSides[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}};

void Wobble::Push(Cell cell, float speed) {
  for (int x : {0, 1})
    for (int y : {0, 1}) corners_[cell + Cell{x, y}].speed += Vector2(x - 0.5f, y - 0.5f) * speed;
}
void Wobble::Pull(Cell cell, Vector2 speed) {
  for (int x : {0, 1})
    for (int y : {0, 1}) corners_[cell + Cell{x, y}].speed += speed;
}

Vector2 Wobble::OffsetAt(Cell corner) const {
  auto found = offsets_.find(corner);
  return found == offsets_.end() ? Vector2() : found->second;
}

void Wobble::Tick(float seconds) {
  if (corners_.empty()) return;
  // A long frame counts as 1/30 s, since stiff springs stepped too far at once gain swing instead
  // of losing it.
  seconds = std::min(seconds, 1 / 30.0f);
  std::map<Cell, Corner> reached;
  for (auto& [at, corner] : corners_) {
    Vector2 around;
    // OffsetAt reads the offsets of the last Tick, so the result doesn't depend on the order in
    // which the map is walked.
    for (const Cell& side : kSides) around += OffsetAt(at + side) - corner.offset;
    corner.speed += (corner.offset * -kStiffness + around * kNeighbours - corner.speed * kDrag) * seconds;
    corner.offset += corner.speed * seconds;
    corner.offset = {std::clamp(corner.offset.x, -kMost, kMost), std::clamp(corner.offset.y, -kMost, kMost)};
    if ((corner.offset).Length() > kSpread)
      for (const Cell& side : kSides)
        if (!corners_.contains(at + side)) reached[at + side];
  }
  corners_.merge(reached);
  // Both must be small: a corner that swings through its middle has no offset but is still fast.
  std::erase_if(corners_, [](const auto& c) {
    return (c.second.offset).Length() < kStill && (c.second.speed).Length() < kStill * 20;
  });
  offsets_.clear();
  for (const auto& [at, corner] : corners_) offsets_[at] = corner.offset;
}

Vector2 Wobble::Move(Vector2 point) const {
  if (offsets_.empty()) return point;
  Cell cell{static_cast<int>(std::floor(point.x)), static_cast<int>(std::floor(point.y))};
  float x = point.x - cell.x, y = point.y - cell.y;
  // The weights add up to 1: at (2.25, 3.5) the corners count 0.375, 0.125, 0.375 and 0.125. On an
  // edge only its own two corners count, so neighbouring cells stay joined.
  return point + OffsetAt(cell) * ((1 - x) * (1 - y)) + OffsetAt(cell + Cell{1, 0}) * (x * (1 - y)) +
         OffsetAt(cell + Cell{0, 1}) * ((1 - x) * y) + OffsetAt(cell + Cell{1, 1}) * (x * y);
}

}  // namespace Jiggum
