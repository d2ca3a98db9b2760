#pragma once
// What plants do to show how they feel, and the faces that go with it.
#include "engine/core/Math.h"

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
  Yawn,
  Sing,
  Woozy,
};
enum class Mood { Calm, Happy, Surprised, Disgusted, Chewing, Yawning, Singing, Dizzy };

struct Pose {
  float lift = 0;    // off the ground, in its own units
  float squash = 0;  // above 0 it is flat and wide, below it is tall and thin
  float tilt = 0;    // degrees
  float wave = 0;    // 0 to 1: the leaves are up
  Mood mood = Mood::Calm;
};

float DurationOf(ReactionEnum reaction);
Pose PoseOf(ReactionEnum reaction, float seconds);

}  // namespace Greenvat
