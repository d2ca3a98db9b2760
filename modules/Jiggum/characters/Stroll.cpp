/*
 * Makes an idle character alternate between rests and short walks near the x where it settled.
 * Tick counts down a timer, lets Choose pick what comes next when it runs out, and turns the
 * choice into the same actions a player would ask for. In water it keeps swimming instead of
 * resting.
 */
#include "modules/Jiggum/characters/Stroll.h"

#include "engine/core/Random.h"

using namespace engine;

namespace Jiggum {

static constexpr float kFar = 4.5f, kRestAfterSteering = 4;
using Action = CharacterActionType;

void Stroll::Settle(const JCharacterController& character) {
  settled_ = true;
  hops_ = false;
  home_ = character.Position().x;
  direction_ = 0;
  timer_ = kRestAfterSteering;
}

void Stroll::Choose(const JCharacterController& character) {
  const float away = character.Position().x - home_;
  // A walk is followed by a rest, and a rest by another one in three of ten cases. One rest in
  // five begins with a hop.
  if (direction_ != 0 || Random::Value() < 0.3f) {
    direction_ = 0;
    timer_ = Random::Range(1.5f, 5.0f);
    hops_ = Random::Value() < 0.2f;
    return;
  }
  // More than 4.5 from home it turns back: at 5 to the right it goes left. Nearer, chance decides.
  direction_ = std::abs(away) > kFar ? (away > 0 ? -1 : 1) : Random::Value() < 0.5f ? -1 : 1;
  timer_ = Random::Range(0.5f, 1.8f);
}

void Stroll::Tick(JCharacterController& character, float seconds) {
  if (!settled_) {
    Settle(character);
    // Replaces the 4 s of Settle by a random time, so that several characters don't set off
    // together.
    timer_ = Random::Range(0.5f, 4.0f);
  }
  if ((timer_ -= seconds) <= 0) Choose(character);
  if (character.AvailableContextualActionType() == Action::Swim) character.PerformAction({Action::Swim, 0});
  if (character.IsInWater() && direction_ == 0) direction_ = character.Facing();
  // The wish to hop is used up even if its state doesn't allow it now, so it doesn't come out
  // late.
  if (std::exchange(hops_, false) && character.State() == CharacterState::Normal)
    character.PerformAction({Action::Jump, 0});
  if (direction_ == 0 || (character.State() != CharacterState::Normal && !character.IsInWater())) return;
  if (!character.IsInWater() && !character.CanStroll(direction_)) {
    direction_ = 0;
    timer_ = 1;
    return;
  }
  character.PerformAction({direction_ < 0 ? Action::MoveLeft : Action::MoveRight, 0});
}

}  // namespace Jiggum
