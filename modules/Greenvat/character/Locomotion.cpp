/*
 * Ties a controller to its plant and works out from the present order when the plant should take
 * off.
 */
#include "modules/Greenvat/character/Locomotion.h"

#include "engine/core/Time.h"
#include "modules/Greenvat/character/CharacterPlant.h"

using namespace engine;

namespace Greenvat {

void CharacterLocomotionController::LocomotionSetup(CharacterPlant& owner) {
  plant = &owner;
  // Cleared before Setup(), so that an override can already give its own first order.
  locomotionOrder_ = {};
  Setup();
}

void CharacterLocomotionController::UpdateFlyingState(FlyingState& flyingState, bool shouldFly) const {
  if (!shouldFly) {
    flyingState.flyingUsed = flyingState.shouldStart = false;
    flyingState.shouldStartTime = 0;
    return;
  }
  flyingState.shouldStartTime += Time::DeltaTime();
  // At 0.016 seconds a frame, the second frame reaches 0.032 and allows the start. Once flyingUsed
  // is set, there is no other start until the wish ends.
  if (flyingState.shouldStartTime > 0.02f) flyingState.shouldStart = !flyingState.flyingUsed;
  if (flyingState.shouldStart) flyingState.toTarget = locomotionOrder_.position - plant->Movement().position;
}

bool CharacterLocomotionController::ShouldFlyBasedOnOrder() const {
  return locomotionOrder_.position.y - plant->Movement().position.y > 0.5f;
}

}  // namespace Greenvat
