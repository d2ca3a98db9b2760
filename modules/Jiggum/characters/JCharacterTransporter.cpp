/*
 * Pushes a point through a line of transport cells. Tick cuts the time into short steps, Update
 * moves the point within its cell, and at a border Advance decides whether it goes on, turns,
 * bounces or comes out. During the intro the surroundings count as solid, so the way in isn't
 * taken for an exit. In the outro the next step outside the last cell ends the transport.
 */
#include "modules/Jiggum/characters/JCharacterTransporter.h"

#include <algorithm>

using namespace engine;

namespace Jiggum {

static constexpr float kSpeed = 6, kLongestStep = 0.1f;
static constexpr int kMostSteps = 6;

void JCharacterTransporter::StartTransport(Vector2 position, Vector2 direction) {
  if (transporting_) return;
  currentDirection_ = direction;
  // Starts in the middle of the cell before the jelly: for a jelly at (5, 2) entered to the right,
  // at (4.5, 2.5).
  trailPos_ = position - direction + Vector2(0.5f, 0.5f);
  jellyPos_ = CellOf(trailPos_);
  transporting_ = inIntro_ = true;
  inOutro_ = false;
}

bool JCharacterTransporter::Tick(float seconds) {
  if (!transporting_) return false;
  // A step of 0.1 s covers 0.6 of a cell, so none is skipped. Time beyond six steps, 0.6 s, is
  // dropped.
  for (int i = 0; i < kMostSteps && seconds > 0 && transporting_; ++i, seconds -= kLongestStep)
    Update(std::min(seconds, kLongestStep));
  return !transporting_;
}

// Slides to the middle of the pipe on the way.
void JCharacterTransporter::Update(float step) {
  // Projects the point onto the middle line and moves it there by step * 10. At the longest step
  // that share is exactly 1, so a longer one would overshoot the line.
  Vector2 ahead = trailPos_ + currentDirection_ * (kSpeed * step), middle = MiddleOf(jellyPos_);
  Vector2 onLine = middle + currentDirection_ * Dot(currentDirection_, ahead - middle);
  Vector2 to = Lerp(ahead, onLine, step * 10);
  Cell cell = CellOf(to);
  if (cell == jellyPos_)
    trailPos_ = to;
  else if (inOutro_)
    transporting_ = false;
  else
    Advance(to, cell, step);
}

bool JCharacterTransporter::IsSolid(Cell cell, Vector2 point) const {
  // Two neighbouring jellies that can't be passed close the way even where the collision test
  // finds nothing at the point.
  Jelly next = jellies_.JellyAtPosition(cell), current = jellies_.JellyAtPosition(jellyPos_);
  return inIntro_ || (next && current && !next.IsPassthrough() && !current.IsPassthrough()) ||
         collisions_.HitTest(point);
}

void JCharacterTransporter::Advance(Vector2 to, Cell cell, float step) {
  const bool inWorld = CollisionSystem::IsBoundsWithinWorldBounds({to.x, to.y, 0, 0});
  if (inWorld && !IsSolid(cell, to)) {
    // A side pipe goes before the open: it comes out only if it can't turn.
    if (!TryChangeDirection(step)) {
      inOutro_ = true;
      trailPos_ = to;
    }
    return;
  }
  inIntro_ = false;
  if (inWorld && IsTransport(cell)) {
    trailPos_ = to;
    jellyPos_ = cell;
  } else if (!TryChangeDirection(step))
    Bounce();
}

bool JCharacterTransporter::TryTurnInDirection(Vector2 direction, float step) {
  // Looks from the middle of the cell, as the point itself may be close to a border and would lead
  // to the wrong neighbour.
  if (!IsTransport(CellOf(MiddleOf(jellyPos_) + direction))) return false;
  currentDirection_ = direction;
  trailPos_ += direction * (kSpeed * step);
  jellyPos_ = CellOf(trailPos_);
  return true;
}

bool JCharacterTransporter::TryChangeDirection(float step) {
  Vector2 d = currentDirection_;
  // Moving right, (1, 0), it tries up first and then down, so the same fork is taken the same way
  // each time.
  return TryTurnInDirection({-d.y, d.x}, step) || TryTurnInDirection({d.y, -d.x}, step);
}

void JCharacterTransporter::Bounce() {
  OnBounce();
  // The point stays where it is, still inside its cell, and the next step leads back.
  currentDirection_ = -currentDirection_;
}

}  // namespace Jiggum
