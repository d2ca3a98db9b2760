#pragma once
// The three who live in the jelly world: what is saved of them, what each can do, and what they are asked to
// do.
#include <array>

#include "engine/core/Math.h"
#include "modules/Jiggum/jellies/Jelly.h"

namespace Jiggum {

enum JCharacterId : int32_t { PEMBIT, QUIB, SWOOPIT, NONE };
std::span<const engine::EnumName> EnumNames(JCharacterId);
enum class CharacterAbility { Fly, Climb, Punch };

// Higher ones win over lower ones that are asked for in the same frame.
enum class CharacterActionType : int32_t { None, MoveLeft, MoveRight, Jump, Swim, ClimbUp, ClimbDown, Drop };
struct CharacterAction {
  CharacterActionType Type = CharacterActionType::None;
  double Time = 0;  // of the touch that asked for it
  bool IsHigherPriorityThan(const CharacterAction& other) const {
    return Type > other.Type || Time > other.Time;
  }
};

struct JCharacter {
  int32_t CharacterID = PEMBIT;
  engine::Vector2 Position;       // the middle of its feet
  float HorizontalDirection = 1;  // -1 left, 0 away from us, 1 right
  int32_t CurrentRealm = 1;
  bool IsOnMovingPlatform = false;
  Cell MovingObjectPosition;  // where that platform belongs

  template <class File>
  void Exchange(File& f) {
    if (f.version > 1) f(CharacterID);
    f(Position), f(HorizontalDirection);
    if (f.version > 1) f(CurrentRealm);
    if (f.version > 4) f(IsOnMovingPlatform);
    if (IsOnMovingPlatform) f(MovingObjectPosition);
  }
};

// Speeds are accelerations; standing on something slows by ten times the speed a second.
struct JCharacterBlueprint {
  CharacterAbility Ability = CharacterAbility::Punch;
  float DefaultMovementSpeed = 38, DefaultDanceSpeed = 22, DefaultCrouchingSpeed = 20;
  float SkipLandMovementSpeed = 38, SkipLandDanceSpeed = 22;  // while a walk that leaps is on the ground
  float DefaultClimbingRoofSpeed = 24, DefaultClimbingWallSpeed = 28, DefaultClimbingObjectSpeed = 30;
  float JumpDelay = 0.07f, JumpFromClimbableTopMultiplier = 1.5f;
  engine::Vector2 JumpForce{38, 190}, JumpForceInWater{20, 75};
  static const JCharacterBlueprint& Of(int32_t id);
};

}  // namespace Jiggum
