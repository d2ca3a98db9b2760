#pragma once
// A rectangle that characters meet: a jelly, a thing, a platform, or the end of the world.
#include "modules/Jiggum/objects/JObjectBlueprint.h"
#include "modules/Jiggum/world/Grid.h"

namespace Jiggum {

struct CollisionLayer {
  enum : int32_t {
    Characters = 1,
    Jellies = 2,
    Objects = 8,
    World = 128,
    JellyPassthrough = 256,
    BlockingObjects = 512,
    CollectibleObjects = 1024,
    JellyBehaviourObjects = 2048,
    ClimbableObjects = 4096,
    MovingPlatforms = 8192,
  };
};

struct CollisionLayerMask {
  enum : int32_t {
    ObjectCollisionFeedback = CollisionLayer::BlockingObjects | CollisionLayer::JellyBehaviourObjects |
                              CollisionLayer::MovingPlatforms,
    // What those who move look out for around them.
    CharacterLayerMask = CollisionLayer::Jellies | CollisionLayer::World | CollisionLayer::BlockingObjects |
                         CollisionLayer::MovingPlatforms,
  };
};

// The moves that it stops.
struct CollisionDirection {
  enum : int32_t { None = 0, Left = 1, Up = 2, Right = 4, Down = 8, Undirectional = 16, All = 0x11111 };
};

struct Collider {
  int32_t Layer = CollisionLayer::World, Direction = CollisionDirection::All;
  engine::Rect Bounds;
  Cell Position;                                // of the jelly, or where the thing stands
  const JObjectBlueprint* Blueprint = nullptr;  // of a thing
  Jelly ItsJelly;
  engine::Vector2 Velocity;  // of a platform

  bool IsValidForDirection(engine::Vector2 direction) const;
  // Whether who comes from there is stopped at all.
  bool IsValidBetweenBounds(const engine::Rect& incoming, float epsilon) const;
  // How far a rectangle that moves that way has come into it.
  float CollisionDisplacement(const engine::Rect& moving, engine::Vector2 direction) const;
};

}  // namespace Jiggum
