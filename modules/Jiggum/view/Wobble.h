#pragma once
// Makes jelly quiver: springs at the corners of the cells, which pull at each other. Only those that move
// exist.
#include <map>

#include "engine/core/Math.h"
#include "modules/Jiggum/jellies/Jelly.h"

namespace Jiggum {

class Wobble {
 public:
  // The corners around a cell swing out from its middle, by the given speed in cells a second.
  void Push(Cell cell, float speed);
  void Pull(Cell cell, engine::Vector2 speed);  // all to one side
  void Tick(float seconds);
  const std::map<Cell, engine::Vector2>& Moved() const { return offsets_; }
  // Where a point of the world is seen.
  engine::Vector2 Move(engine::Vector2 point) const;

 private:
  struct Corner {
    engine::Vector2 offset, speed;
  };
  engine::Vector2 OffsetAt(Cell corner) const;
  std::map<Cell, Corner> corners_;
  std::map<Cell, engine::Vector2> offsets_;
};

}  // namespace Jiggum
