/*
 * Passes what others want of the player on to his walk and his camera. WalkWith gives a finger to
 * whatever walk the game's character has, and Character moves the body and informs the walk.
 * CharacterCamera turns bit by bit towards a goal that it works out anew in each frame.
 */
#include "modules/Creakhall/player/Character.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/game/Game.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/player/MovementControllerRail.h"

using namespace engine;

namespace Creakhall {

bool WalkWith(Toolkit::STTouch& touch) {
  Ref<Game> game = Game::Instance();
  if (!game || !game->character || !game->character->movement) return false;
  game->character->movement->StartTouchFromElsewhere(touch);
  return true;
}

// What is near draws the whole look, what is seven units away none.
Quaternion CharacterCamera::Goal() const {
  if (!hasLockedView_) return originalLocalRotation_;
  const Vector3 from = cam->Owner().Position();
  const Quaternion look = Owner().Rotation().Inverse() * Quaternion::LookRotation(lookAtTarget_ - from);
  // The share is 1 at two units, 1 - 2.5 / 5 = 0.5 at 4.5 and 0 at seven.
  return Slerp(originalLocalRotation_, look, 1 - (Utils::XZDistance(lookAtTarget_, from) - 2) / 5);
}

void CharacterCamera::OnFrame() {
  if (!isRotatingCamera_) return;
  const Quaternion goal = Goal(), now = Slerp(cam->Owner().LocalRotation(), goal, 10 * Time::DeltaTime());
  cam->Owner().SetLocalRotation(now);
  // After StopLookAt it goes on turning until it is within 0.1 of its original rotation.
  isRotatingCamera_ = hasLockedView_ || Angle(goal, now) > 0.1f;
}

void Character::SetRailMovementInfo(float time, const Vector3& position, const Quaternion& rotation) {
  Owner().SetPosition(position);
  Owner().SetRotation(rotation);
  // The rail walk keeps its own time, place and rotation, and would go on from the old ones.
  if (Ref<MovementControllerRail> walk = movement.As<MovementControllerRail>())
    walk->SetRailMovementInfo(time, position, rotation);
}

void Character::SetFirstStepMovement(FirstStepMoveDirection direction) {
  if (Ref<MovementControllerRail> walk = movement.As<MovementControllerRail>())
    walk->SetFirstStepMovement(direction);
}

void Character::LookAt(const Vector3& position) {
  characterCamera->LookAt(position);
  state_ = State::SolvePuzzle;
}

}  // namespace Creakhall
