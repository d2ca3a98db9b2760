#include "modules/Rollmira/customers/CharacterManager.h"

#include "engine/core/Random.h"
#include "modules/Rollmira/Managers.h"
#include "modules/Rollmira/tools/TouchPriority.h"

using namespace engine;

namespace Rollmira {

void CharacterManager::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &CharacterManager::OnTouch},
                                                     STTouchPriority::SUPER_STATION);
}

void CharacterManager::LateSetup() {
  for (const Ref<Character>& character : characters) character->Owner().SetActive(false);
  characterIndex_ = static_cast<size_t>(Random::Range(0, static_cast<int>(characters.size())));
  GetActiveCharacter()->EnterRestaurant();
}

bool CharacterManager::IsAtServing() const {
  return GetActiveCharacter()->IsAtServing() && !GetActiveCharacter()->IsLeavingRestaurant();
}

void CharacterManager::ActivateNewCharacter() {
  characterIndex_ = (characterIndex_ + 1) % characters.size();
  GetActiveCharacter()->EnterRestaurant();
}

// Not while the tray is open: food is let go there.
void CharacterManager::OnTouch(const Toolkit::TouchList& touches) {
  if (!TheGame().stationManager->IsAt(StationType::Serving)) return;
  for (Toolkit::STTouch* touch : touches) {
    if (touch->Used || touch->State != Toolkit::STTouchState::Release || !touch->Tapped()) continue;
    if (GetActiveCharacter()->IsTouched(*touch)) GetActiveCharacter()->PokeAtServingStation();
  }
}

}  // namespace Rollmira
