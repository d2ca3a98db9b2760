#include "modules/Gizmoro/characters/BlockCharacter2.h"

#include "modules/Gizmoro/effects/BlockExplosion.h"
#include "modules/Gizmoro/effects/CraneBlock.h"
#include "modules/Gizmoro/map/Sounds.h"

using namespace engine;

namespace Gizmoro {

void BlockCharacter2::OnStart() {
  Character::OnStart();
  bounds = {0.475f, 1.5f, 0.475f};
  StartRoutine(Live());
}

Routine BlockCharacter2::Live() {
  while (true) {
    if (wheelDirection) {
      co_await Turning(wheelDirection == 2);
    } else if (buttonPressed_) {
      co_await Step();
    } else {
      GoOnPlaying("Idle");
      co_await NextFrame();
    }
  }
}

Routine BlockCharacter2::Turning(bool toRight) {
  Sounds::Play("rotate");
  co_await PlayOut(toRight ? "TurnRight" : "TurnLeft");
  TurnQuarter(toRight);
  Play("Idle");
}

Routine BlockCharacter2::Step() {
  SnapToCell();
  Vector3 cell = CellInFront();
  int height = TopUpTo(cell, 3);
  if (!VoxelChunks::IsInside(cell) || !IsFree(cell, false)) {
    GoOnPlaying("Idle");
    co_await NextFrame();
  } else if (height > 0) {
    co_await StompBlock(cell, height);
  } else {
    if (shouldDropBlocks_)
      CraneBlock::Take(Place() - DirectionVector(forward) + Vector3(0, 1, 0), CurrentType(), 0)->Drop();
    GoOnPlaying("Walk");
    co_await WalkTo(cell, 4, 0.9f, 0.3f);
  }
}

Routine BlockCharacter2::StompBlock(Vector3 cell, int height) {
  Play("Stomp" + std::to_string(height));
  co_await Seconds(0.3f);
  BlockExplosion::Explode({cell.x, static_cast<float>(height - 1), cell.z},
                          Blocks().removeBlockAtPosition(cell, height));
  while (IsPlaying("Stomp" + std::to_string(height))) co_await NextFrame();
}

}  // namespace Gizmoro
