#pragma once
// What a plant's figure is made of: body, legs, leaves and face. The figure calls all of them in one order,
// so that each builds on what those before it did in the same frame.
#include <optional>

#include "engine/scene/SceneObject.h"
#include "modules/Greenvat/figure/CharacterCurveCombiner.h"

namespace Greenvat {

// What the plant does, as its parts see it. All in the world; times are the game's.
struct CharacterMotion {
  enum class State { Idle = 1, Walking, Jumping, Flying };
  State state = State::Idle;
  engine::Vector3 velocity, smoothVelocity;
  float maxSpeed = 2.3f, flyingMaxSpeed = 30, speedBoostModifier = 1;
  float now = 0, seconds = 0;
  float floorY = 0, floorSlope = 0;           // below the plant; how much it rises for each unit of depth
  float depth = 0;                            // the plant's own
  float airStartTime = 0, fallStartTime = 0;  // of a jump or a flight
  bool isFalling = false, startedInMidAir = false;
  float airDirection = 1;       // to the right, or to the left
  float underWater = 0;         // 0 to 1
  float targetDistance = 100;   // to where it walks, or walked last
  bool isResting = false;       // on the chart: it doesn't bob
  float legLengthModifier = 0;  // 0 to 1

  float FloorAt(const engine::Vector3& place) const { return floorY + (place.z - depth) * floorSlope; }
  float Speed() const { return smoothVelocity.Length(); }
  float NormalizedSpeed() const { return Speed() / (maxSpeed * speedBoostModifier); }
  bool IsInAir() const { return state == State::Jumping || state == State::Flying; }
  float SinceAirStart() const { return now - airStartTime; }
  float FallTime() const { return isFalling ? now - fallStartTime : 0; }
};

struct FigureParts {
  engine::Ref<engine::SceneObject> root, body;  // stands where the plant stands; sways above it
  engine::Ref<CharacterAnimationCurvesBlueprint> curves;
  std::optional<CharacterCurveCombiner> combiner;
  CharacterMotion motion;
  bool isBamboo = false, isCoconut = false;
};

class CharacterSubcomponent {
 public:
  virtual ~CharacterSubcomponent() = default;
  virtual void Setup() {}
  virtual void Tick() {}
  virtual void OnTouchStart() {}
  virtual void OnTouchUpdate(float /*verticalWay*/) {}
  virtual void OnTouchEnd() {}
  virtual void OnJumpStart() {}
  virtual void OnJumpEnd() {}
  virtual void OnFlyStart() {}
  virtual void OnFlyEnd() {}

  FigureParts* character = nullptr;
  bool shouldUpdate = true;

 protected:
  const CharacterMotion& Motion() const { return character->motion; }
  const CharacterAnimationCurvesBlueprint& Curves() const { return *character->curves; }
};

}  // namespace Greenvat
