/*
 * Lets customers in one at a time and passes taps on them along as pokes. LateSetup sorts them,
 * picks the first and sends it in; ActivateNewCharacter then moves on to the next while the last
 * one is still walking out. So two may be active at once, and the leaving one is kept apart from
 * the active one. There must be at least one customer.
 */
#include "modules/Rollmira/customers/CharacterManager.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/shaping/ShapeMachine.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/touch/TouchPriority.h"

using namespace engine;

namespace Rollmira {

void CharacterManager::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &CharacterManager::OnTouch},
                                                     STTouchPriority::SUPER_STATION);
}

// Who comes first is left to chance; after that they take turns: A, B, C.
void CharacterManager::LateSetup() {
  std::sort(characters.begin(), characters.end(),
            [](const Guest& a, const Guest& b) { return a->characterID < b->characterID; });
  characterIndex_ = static_cast<size_t>(Random::Range(0, static_cast<int>(characters.size())));
  StartActiveCharacter();
}

void CharacterManager::StartActiveCharacter() {
  activeCharacter_ = characters[characterIndex_];
  activeCharacter_->EnterRestaurant();
}

bool CharacterManager::IsAtServing() const {
  return activeCharacter_ && activeCharacter_->IsAtServing() && !activeCharacter_->IsLeavingRestaurant();
}

CharacterManager::Guest CharacterManager::GetLeavingCharacter() const {
  // Once switched off, the previous customer no longer counts as leaving.
  return previousCharacter_ && previousCharacter_->Owner().IsActive() ? previousCharacter_ : nullptr;
}

void CharacterManager::DeactivatePreviusCharacter() {
  if (Guest leaving = GetLeavingCharacter()) leaving->DeactivateCharacter();
}

void CharacterManager::ActivateNewCharacter(const Guest& previousCharacter) {
  // Must come before the reference is replaced, or an older customer still on its way out would
  // stay active with nobody to switch it off.
  DeactivatePreviusCharacter();
  previousCharacter_ = previousCharacter;
  // Wraps round: with three customers, index 2 is followed by 0.
  characterIndex_ = (characterIndex_ + 1) % characters.size();
  StartActiveCharacter();
}

// Not while the tray is open: food is let go there.
void CharacterManager::OnTouch(const Toolkit::TouchList& touches) {
  if (!activeCharacter_ || !TheGame().stationManager->IsAt(StationType::Serving)) return;
  for (Toolkit::STTouch* touch : touches) {
    if (touch->Used || touch->State != Toolkit::STTouchState::Release || !touch->Tapped()) continue;
    if (GetActiveCharacter()->IsTouched(*touch)) GetActiveCharacter()->PokeAtServingStation();
  }
}

}  // namespace Rollmira
