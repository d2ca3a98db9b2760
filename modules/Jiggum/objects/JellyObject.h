#pragma once
// A thing that stands in the world.
#include "engine/animation/Curve.h"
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
  engine::Rect ColliderBounds() const;  // what characters meet
  engine::Vector2 Center() const { return GetGridBounds().Center(); }
  engine::Vector2 Foot() const { return {GetGridBounds().Center().x, GetGridBounds().y}; }

  // None when the bytes tell of a kind that can't be had.
  static std::unique_ptr<JellyObject> Read(Toolkit::SavedData& saved);
  void Write(engine::ByteWriter& w) const;

  // What it does just now.
  enum class Act { Rest, Fuse, Flight, Return } act = Act::Rest;
  float actTime = 0, actLength = 0;
  bool Locked() const { return act != Act::Rest; }  // nobody can pick it up
  bool isDeleted = false;                           // gone at the end of the frame
  engine::Vector2 RocketPosition() const;           // of a firework, above its place

  // How it moves when it is used: for the eye only.
  float age = 0, on = 0, sinceUse = 100, turned = 0, turnSpeed = 0;  // turned by degrees, if it can
  int clockMinutes = 610;                                            // a clock's hands: when it was used last
  float Shake() const { return engine::Clamp01(1 - sinceUse); }
  void Swing(float seconds);
  void PrepareDeleteAnimation(float duration = 0);  // it draws back and returns; 0: as long as content says
  void AnimateTapCreate();                          // it pops up
  void BounceTrigger() { sinceBounce_ = 0; }        // somebody jumps on it
  engine::Vector2 Scale() const;                    // about its middle

 private:
  struct ScaleAnimation {
    const engine::Curve* curve = nullptr;
    float duration = 0, start = 1, target = 1, time = 0;
  };
  ScaleAnimation scaling_;
  float sinceBounce_ = 100;
};

}  // namespace Jiggum
