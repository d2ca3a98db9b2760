/*
 * Runs a jumper as one endless routine: Live picks an action, awaits it, and picks again, so that
 * turning, building and walking never overlap. The button methods only leave flags, which Live
 * reads between actions and WantsMore reads to cut short the closing clips. Turning goes before
 * jumping, and jumping before walking. Heights count in levels: block n fills the space from n - 1
 * to n, so with its feet at 2 the body takes up levels 3 and 4.
 */
#include "modules/Gizmoro/characters/JumpMan.h"

#include <utility>

#include "engine/core/Time.h"
#include "modules/Gizmoro/effects/BlockExplosion.h"
#include "modules/Gizmoro/effects/CraneBlock.h"
#include "modules/Gizmoro/sounds/Sounds.h"

using namespace engine;

namespace Gizmoro {

constexpr int kHighest = 6;  // stands on no more than that

void JumpMan::OnStart() {
  Character::OnStart();
  bounds = {0.475f, 1.5f, 0.475f};
  StartRoutine(Live());
}

void JumpMan::ButtonPressed(bool pressed) {
  jumpButtonDown_ = pressed;
  // A tap that ends before Live looks is not lost: jumpAsked_ stays set until Build clears it.
  if (pressed) jumpAsked_ = true;
}
void JumpMan::SecondButtonPressed(bool pressed, bool buttonIsDisabled) {
  walkButtonDown_ = pressed && !buttonIsDisabled;
}

Routine JumpMan::Live() {
  while (true) {
    int turn = turnAsked_ ? std::exchange(turnAsked_, 0) : wheelDirection;
    if (turn) {
      co_await Turning(turn == 2);
    } else if (jumpAsked_) {
      co_await Build();
      // Build has cleared jumpAsked_; a button that is still held asks for the next block.
      jumpAsked_ |= jumpButtonDown_;
    } else if (walkButtonDown_) {
      co_await Step();
    } else if (IsPlaying("Walk")) {
      co_await Finish("Stop");
    } else {
      GoOnPlaying("Idle");
      co_await NextFrame();
    }
  }
}

Routine JumpMan::Finish(std::string clip) {
  if (!Play(clip)) co_return;
  while (IsPlaying(clip) && !WantsMore()) co_await NextFrame();
}

int JumpMan::Level() const { return static_cast<int>(Snap(Place().y)); }

bool JumpMan::CanGoTo(const Vector3& target) const {
  int height = HeightForTarget(target);
  return height == Level() && !Blocks().hasBlockAtPosition(target, height + 1) && IsFree(target, true);
}
bool JumpMan::CanJumpDown(const Vector3& target) const {
  int height = HeightForTarget(target);
  if (height >= Level() || (height <= 5 && Blocks().hasBlockAtPosition(target, height + 2))) return false;
  return IsFree({target.x, static_cast<float>(Blocks().blockHeightForPosition(target)), target.z}, true);
}
// From level 2 onto a column of 3, the body needs levels 4 and 5 free.
bool JumpMan::CanJumpUpOnBlock(const Vector3& target) const {
  int level = Level();
  return HeightForTarget(target) == level + 1 && !Blocks().hasBlockAtPosition(target, level + 2) &&
         !Blocks().hasBlockAtPosition(target, level + 3);
}

Routine JumpMan::Step() {
  SnapToCell();
  Vector3 target = CellInFront();
  bool inside = VoxelChunks::IsInside(target);
  if (inside && CanGoTo(target)) {
    GoOnPlaying("Walk", 2);
    co_await WalkTo(target, 4, 0.2f, 0.8f);
  } else if (inside && CanJumpDown(target)) {
    co_await JumpDownStair();
  } else if (inside && CanJumpUpOnBlock(target)) {
    co_await JumpUpStair();
  } else {
    GoOnPlaying("Idle");
    // Without this wait Live would loop on the spot and never let a frame pass.
    co_await NextFrame();
  }
}

// The clips move only the model: when they are over the machine itself goes where they have led.
Routine JumpMan::Turning(bool toRight) {
  AudioManager::Play("rotate");
  co_await PlayOut(toRight ? "TurnRight" : "TurnLeft", 1.5f);
  TurnQuarter(toRight);
  SnapToCell();
  Play("Idle");
}

Routine JumpMan::Build() {
  int level = Level();
  if (level >= kHighest) {
    AudioManager::Play("minorError");
    co_await PlayOut("JumpError");
    jumpAsked_ = false;
    co_await Finish("JumpErrorFinish");
    co_return;
  }
  CraneBlock::Take(Place(), CurrentType(), level)->Drop();
  AudioManager::Play("jumping");
  // From level 2 the feet rise to 3 and the head into level 5, so a block there is removed while
  // the clip plays.
  StartRoutine(BreakBlockAtY(level + 3));
  co_await PlayOut("JumpUp");
  AudioManager::Play("blockPlacedVertical");
  PutAt(Place() + Vector3(0, 1, 0));
  SnapToCell();
  // Cleared before Finish, or WantsMore would end the closing clip at once.
  jumpAsked_ = false;
  co_await Finish("JumpUpFinish");
}

// What its head would meet.
Routine JumpMan::BreakBlockAtY(int level) {
  co_await Seconds(0.1f);
  Vector3 at = Place();
  BlockExplosion::Explode({at.x, static_cast<float>(level - 1), at.z},
                          Blocks().removeBlockAtPosition(at, level));
}

Routine JumpMan::JumpUpStair() {
  AudioManager::Play("jumping");
  StartRoutine(BreakBlockAtY(Level() + 3));
  co_await PlayOut("JumpBlock");
  PutAt(Place() + Vector3(0, 1, 0) + DirectionVector(forward));
  SnapToCell();
  co_await Finish("JumpBlockFinish");
}

Routine JumpMan::JumpDownStair() {
  AudioManager::Play("falling");
  Vector3 target = CellInFront();
  // Fixed before the fall, because HeightForTarget depends on the machine's own height.
  target.y = static_cast<float>(HeightForTarget(target));
  co_await PlayOut("JumpOut");
  // JumpOut has led one cell ahead and one level down. From 3 to 2 the loop below has nothing left
  // to do.
  PutAt({target.x, Place().y - 1, target.z});
  Play("Fall");
  while (Place().y > target.y) {
    PutAt(Place() - Vector3(0, 12 * Time::DeltaTime(), 0));
    co_await NextFrame();
  }
  PutAt(target);
  // With the walk button held and another stair below, the next drop follows without a landing.
  if (walkButtonDown_ && CanJumpDown(CellInFront())) co_return;
  AudioManager::Play("landing");
  co_await Finish("Land");
  co_await Finish("LandFinish");
}

}  // namespace Gizmoro
