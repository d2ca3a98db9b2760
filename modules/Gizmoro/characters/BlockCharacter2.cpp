/*
 * Drives a machine that moves cell by cell and in quarter turns. One routine, Live, reads the
 * lever and the button and waits for each turn, stomp or walk to finish before it looks again, so
 * moves never overlap. Step decides between resting, stomping and walking; DropBlock and Rest are
 * the points where BlockManLegacy puts in its backpack and its transitional clips.
 */
#include "modules/Gizmoro/characters/BlockCharacter2.h"

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "modules/Gizmoro/effects/BlockExplosion.h"
#include "modules/Gizmoro/effects/CraneBlock.h"
#include "modules/Gizmoro/sounds/Sounds.h"

using namespace engine;

namespace Gizmoro {

void BlockCharacter2::OnStart() {
  Character::OnStart();
  bounds = {0.475f, 1.5f, 0.475f};
  StartRoutine(Live());
}

Routine BlockCharacter2::Live() {
  while (true) {
    // A turn goes before a step when both are wanted. The wait for the next frame while resting is
    // needed, or this loop would never give control back.
    if (const int turn = TurnWanted()) {
      co_await Turning(turn == 2);
    } else if (buttonPressed_) {
      co_await Step();
    } else {
      Rest();
      co_await NextFrame();
    }
  }
}

// Two keys do what the lever does.
int BlockCharacter2::TurnWanted() const {
  if (!IsActiveCharacter()) return 0;
  if (wheelDirection == 1 || Input::KeyHeld(Key::kA)) return 1;
  return wheelDirection == 2 || Input::KeyHeld(Key::kD) ? 2 : 0;
}

Routine BlockCharacter2::Turning(bool toRight) {
  AudioManager::Play("rotate");
  // The owner turns only after the clip has run out; if the clip doesn't exist, PlayOut returns at
  // once and the turn is immediate.
  co_await PlayOut(toRight ? "TurnRight" : "TurnLeft");
  TurnQuarter(toRight);
  Play("Idle");
}

Routine BlockCharacter2::Step() {
  SnapToCell();
  Vector3 cell = CellInFront();
  // The highest block among levels 1 to 3; a block at level 4 alone gives 0 and doesn't stop the
  // walk.
  int height = TopUpTo(cell, 3);
  if (!VoxelChunks::IsInside(cell) || !IsFree(cell, false)) {
    Rest();
    co_await NextFrame();
  } else if (height > 0) {
    co_await StompBlock(cell, height);
  } else {
    // Must come before the walk, as the block's place is taken from where the machine still
    // stands. At 4 units a second a cell takes a quarter of a second, and footstep2 sounds first,
    // at 0.9 from the end.
    if (shouldDropBlocks_) DropBlock();
    GoOnPlaying("Walk");
    co_await WalkTo(cell, 4, 0.3f, 0.9f);
  }
}

void BlockCharacter2::DropBlock() {
  // Less than half a cell, so the block starts above the cell that is being left.
  constexpr float kToBack = 0.45f;
  const Vector3 back = Place() - DirectionVector(forward) * kToBack + Vector3(0, 1, 0);
  CraneBlock::Take(back, CurrentType(), 0)->lerpIntoPlace();
}

Routine BlockCharacter2::StompBlock(Vector3 cell, int height) {
  Play("Stomp" + std::to_string(height));
  // Lets the clip run for a moment before the block bursts. Levels count from 1 and heights from
  // 0: level 3 bursts at height 2.
  co_await Seconds(0.3f);
  BlockExplosion::Explode({cell.x, static_cast<float>(height - 1), cell.z},
                          Blocks().removeBlockAtPosition(cell, height));
  while (IsPlaying("Stomp" + std::to_string(height))) co_await NextFrame();
}

// --- With a backpack

void BlockManLegacy::Fields(FieldVisitor& f) {
  BlockCharacter2::Fields(f);
  f("blockInBackpack", blockInBackpack), f("mFollowObject", mFollowObject);
}
void BlockManLegacy::OnStart() {
  BlockCharacter2::OnStart();
  Play("Toggle");
}

void BlockManLegacy::OnFrame() {
  Vector3 place = blockInBackpack->LocalPosition();
  // Eases the shown block into view while the trail is on and out of sight while it is off.
  place.z = Lerp(place.z, shouldDropBlocks_ ? 0 : kAway, Clamp01(5 * Time::DeltaTime()));
  blockInBackpack->SetLocalPosition(place);
}

void BlockManLegacy::ToggleSwitch(bool active) {
  BlockCharacter2::ToggleSwitch(active);
  // Only from Idle, so that a walk or a turn isn't cut short.
  if (IsPlaying("Idle")) Play("Toggle");
}
void BlockManLegacy::Rest() {
  // Walk leads to Stop, and Idle waits until Stop or Toggle has ended. Rest is called each idle
  // frame, which carries this chain on.
  if (IsPlaying("Walk")) Play("Stop");
  if (!IsPlaying("Stop") && !IsPlaying("Toggle")) GoOnPlaying("Idle");
}

void BlockManLegacy::DropBlock() {
  const Vector3 from = blockInBackpack->Position();
  CraneBlock::Take({from.x, 0, from.z}, CurrentType(), 0)->Drop();
  AudioManager::PlayAny("blockPlaced", 4);
  const Vector3 place = blockInBackpack->LocalPosition();
  // Puts the shown block out of sight at once; OnFrame then slides it in as the next one.
  blockInBackpack->SetLocalPosition({place.x, place.y, kAway});
}

}  // namespace Gizmoro
