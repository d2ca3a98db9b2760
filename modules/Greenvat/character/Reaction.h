#pragma once
// What plants do to show how they feel, and what comes with it.
#include <span>
#include <string_view>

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

struct Pose {
  float lift = 0;    // off the ground, in its own units
  float squash = 0;  // above 0 it is flat and wide, below it is tall and thin
  float tilt = 0;    // degrees
  float wave = 0;    // 0 to 1: the leaves are up
};

// What a clip calls on its way: see CharacterEventReceiver.
struct ClipEvent {
  float time;
  std::string_view event;
};

float DurationOf(ReactionEnum reaction);
std::span<const ClipEvent> EventsOf(ReactionEnum reaction);
Pose PoseOf(ReactionEnum reaction, float seconds);

}  // namespace Greenvat
