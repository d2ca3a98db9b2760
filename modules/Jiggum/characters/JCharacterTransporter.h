#pragma once
// Carries somebody who hides in transport jellies through them, until they end in the open.
#include "modules/Jiggum/world/CollisionSystem.h"

namespace Jiggum {

class JCharacterTransporter {
 public:
  JCharacterTransporter(JellyManager& jellies, const CollisionSystem& collisions)
      : jellies_(jellies), collisions_(collisions) {}
  engine::Delegate<void()> OnBounce;  // at a dead end
  void StartTransport(engine::Vector2 position,
                      engine::Vector2 direction);  // of the jelly, and of the way into it
  bool Tick(float seconds);                        // true when it has come out just now
  engine::Vector2 Position() const { return trailPos_; }
  engine::Vector2 Direction() const { return currentDirection_; }

 private:
  void Update(float step);
  void Advance(engine::Vector2 to, Cell cell, float step);
  bool IsSolid(Cell cell, engine::Vector2 point) const;
  bool IsTransport(Cell cell) const { return jellies_.JellyAtPosition(cell).IsTransport(); }
  bool TryTurnInDirection(engine::Vector2 direction, float step);
  bool TryChangeDirection(float step);
  void Bounce();

  JellyManager& jellies_;
  const CollisionSystem& collisions_;
  bool transporting_ = false, inIntro_ = false, inOutro_ = false;
  engine::Vector2 currentDirection_, trailPos_;
  Cell jellyPos_;
};

}  // namespace Jiggum
