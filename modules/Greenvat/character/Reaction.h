#pragma once
// What a plant can be asked to show.

namespace Greenvat {

enum class ReactionEnum {
  None,
  StationLike,
  StationDislike,
  EvolutionBuildup,
  Eat,
  Taste,
  SpawnSeed,
  Jump,
  JumpBuildup,
  Surprised,
  Idle,
  Tap,
  Hello,
  LookRight,
  LookLeft,
  Hate,
  Puke,
  Yummy,
  HelloJump,
  IdleLoop,
};

}  // namespace Greenvat
