#include "modules/Greenvat/stations/crossbreed/CharacterCrossBreedController.h"

#include "modules/Greenvat/stations/crossbreed/CrossBreedController.h"

namespace Greenvat {

// In a bottle that it only fits into folded, its legs stay as they are.
void CharacterCrossBreedController::Tick(float) {
  const CrossBreedController& station = CrossBreedController::Station();
  if (station.IsSelectingPlant() && Character().IsMainPlant() && Character().Owner().Get<BottleFitter>())
    Character().Animator().SetMaskType(CharacterMaskType::BodyOnly);
}

void CharacterCrossBreedController::OnPlantSwitchOut(const CharacterPlant& plant) const {
  if (&plant == &Character()) Character().Voice().FadeOut(0.1f);
}

void CharacterCrossBreedController::OnPlantSwitchIn(const CharacterPlant& plant) const {
  if (&plant != &Character()) Character().Figure().AttachmentPoints().AnimateHappyReaction();
}

}  // namespace Greenvat
