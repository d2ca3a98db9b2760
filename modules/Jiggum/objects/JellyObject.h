#pragma once
// A thing that stands in the world.
#include "engine/content/ByteWriter.h"
#include "modules/Jiggum/objects/JObjectBlueprint.h"
#include "modules/Jiggum/objects/MovingPlatform.h"
#include "toolkit/saves/DataManager.h"

namespace Jiggum {

class JellyObject {
 public:
  explicit JellyObject(const JObjectBlueprint& blueprint, Cell gridPosition = {})
      : Blueprint(&blueprint), GridPosition(gridPosition) {}
  const JObjectBlueprint* Blueprint;
  Cell GridPosition;  // its lower left cell
  bool ToggleOn = false;
  MovingPlatform Platform;  // of a moving object

  bool Is(JObjectType type) const { return Blueprint->Type == type; }
  engine::Rect GetGridBounds() const;
  engine::Vector2 Center() const { return GetGridBounds().Center(); }

  // None when the bytes tell of a kind that can't be had.
  static std::unique_ptr<JellyObject> Read(Toolkit::SavedData& saved);
  void Write(engine::ByteWriter& w) const;

  // What it does just now.
  enum class Act { Rest, Fuse, Flight, Return } act = Act::Rest;
  float actTime = 0, actLength = 0;
  bool isDeleted = false;  // gone at the end of the frame
  // How it moves when it is touched: a spring, for the eye only.
  float bump = 0, bumpSpeed = 0, age = 0, on = 0;
  float sinceUse = 100, turned = 0, turnSpeed = 0;  // turned by degrees, if it can
  float Shake() const { return engine::Clamp01(1 - sinceUse); }
  void Bump(float speed) { bumpSpeed += speed; }
  void Swing(float seconds);
  engine::Vector2 RocketPosition() const;  // of a firework, above its place
};

}  // namespace Jiggum
