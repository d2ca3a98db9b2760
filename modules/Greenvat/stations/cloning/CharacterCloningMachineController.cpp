/*
 * Picks what the plant pays attention to from a list of states in order of priority. Each Tick
 * first ends the running state if its condition is gone, then lets it act, then walks kByPriority
 * for a stronger one. A state that is pushed out leaves Idle behind until the next frame, so Start
 * doesn't meet another running state. Setup has to set station_ before the first Tick.
 */
#include "modules/Greenvat/stations/cloning/CharacterCloningMachineController.h"

#include <array>
#include <utility>

using namespace engine;

namespace Greenvat {

using State = CharacterCloningMachineController::CloningState;
static constexpr std::array kByPriority{State::ExitingScene, State::AllSeedlingsOut, State::LookingAtSeedling,
                                        State::LookingAtWheel};

bool CharacterCloningMachineController::IsInterestedInBeingActive(CloningState state) const {
  switch (state) {
    case CloningState::Idle:
      return false;
    case CloningState::ExitingScene:
      return station_->IsPreparingSceneLoad();
    case CloningState::AllSeedlingsOut:
      return station_->Patches().AllSeedlingsPopped();
    case CloningState::LookingAtSeedling:
      // Once running it lasts 5 s from its start; otherwise it wants to begin if a seedling was
      // noted within the last 4 s.
      return state_ == state ? now_ - startTime_ < 5 : SinceLastSeedling() < 4;
    case CloningState::LookingAtWheel:
      return std::abs(station_->Wheel().GetAngularSpeed()) > 30;
  }
  return false;
}

void CharacterCloningMachineController::Tick(float seconds) {
  now_ += seconds;
  const CloningMachineSeedlingPatch* latest = station_->Patches().GetLastInteractedSeedling();
  if (latest && std::exchange(seenInteraction_, latest->LastInteractionTime()) != seenInteraction_)
    lastSeedling_ = now_;
  if (state_ != CloningState::Idle && !IsInterestedInBeingActive(state_)) End(false);
  if (state_ == CloningState::LookingAtWheel) WatchWheel();
  if (state_ == CloningState::AllSeedlingsOut) WatchAll();
  for (CloningState state : kByPriority) {
    // Reaching the current state means that nothing stronger wants its turn. Idle isn't in the
    // list, so from Idle the walk can go to the end.
    if (state == state_) return;
    if (!IsInterestedInBeingActive(state)) continue;
    return state_ == CloningState::Idle ? Start(state) : End(true);  // it starts in the next frame
  }
}

void CharacterCloningMachineController::Start(CloningState state) {
  state_ = state;
  startTime_ = now_;
  CharacterReactor& reactor = Character().Reactor();
  if (state == CloningState::AllSeedlingsOut) {
    happy_ = false;
    reactor.LookAtThenReact(Character().Movement().position + Vector3(-4, 0, -2), ReactionEnum::SpawnSeed, 1,
                            2, 1);
  } else if (state == CloningState::LookingAtSeedling) {
    // Used without a null check: lastSeedling_ starts at -42 and is set only while there is a
    // latest seedling, so this state can't begin earlier.
    const Vector3 patch = station_->Patches().GetLastInteractedSeedling()->Owner().Position();
    reactor.LookAtThenReact(patch, ReactionEnum::StationLike, 0, 1, 0.5f, 3);
  }
}

// Once the wheel has come to rest it is hungry.
void CharacterCloningMachineController::End(bool endedDueToHigherPrioState) {
  // The exchange sets Idle and yields the state that ended; a wheel watch pushed out by a stronger
  // state brings no hunger.
  if (std::exchange(state_, CloningState::Idle) == CloningState::LookingAtWheel && !endedDueToHigherPrioState)
    Character().Reactor().React(ReactionEnum::Eat, 1, 4);
}

void CharacterCloningMachineController::WatchWheel() {
  const CloningMachineWheel& wheel = station_->Wheel();
  const float angle = wheel.wheelSpins * kPi, speed = wheel.GetAngularSpeed();
  // Goes round with the wheel at a radius of 2: wheelSpins of 0 gives the offset (3, 4, -4), and
  // 0.5 gives (1, 6, -4).
  const Vector3 target =
      wheel.Owner().Position() + Vector3(1 + 2 * std::cos(angle), 4 + 2 * std::sin(angle), -4);
  Character().Reactor().LookAt(target, 0.5f, 0.2f + 0.8f * Clamp01(4 * std::abs(speed)), 0.5f);
}

// Their looks follow the wheel, too.
void CharacterCloningMachineController::WatchAll() {
  const CloningMachineWheel& wheel = station_->Wheel();
  if (!wheel.HasTouch()) {
    touchStartTime_ = -42;
  } else {
    if (touchStartTime_ < 0) touchStartTime_ = now_;
    lastTouchTime_ = now_;
  }
  const float time = now_ - startTime_;
  // The exchange lets this happen once per start of the state. The negative times stand for no
  // touch, which a patch's LookAt takes as interest.
  if (time > 5 && !std::exchange(happy_, true)) {
    Character().Reactor().React(ReactionEnum::StationLike);
    station_->Patches().LookAt(Character().Movement().position + Vector3(0, 0, -5), -1, -1);
  } else if (time > 7) {
    const float angle = wheel.wheelSpins * 2 * kPi;
    const Vector3 place = wheel.Owner().Position();
    station_->Patches().LookAt({place.x + 2 * std::cos(angle), place.y, place.z - 3}, lastTouchTime_,
                               touchStartTime_);
  }
}

}  // namespace Greenvat
