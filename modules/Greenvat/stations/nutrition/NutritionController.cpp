/*
 * Links the containers to the plant: each frame it offers the falling pieces to the plant's mouth
 * and then moves them. It also tells the plant which container is in hand and gives it access to
 * the pot and the shelf.
 */
#include "modules/Greenvat/stations/nutrition/NutritionController.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Greenvat/stations/nutrition/CharacterNutritionController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kFloor = -1.9f;

void NutritionController::Fields(FieldVisitor& f) {
  WorkStationController::Fields(f);
  f("containers", containers), f("potTransform", potTransform), f("shelfTransform", shelfTransform);
}

void NutritionController::SetCurrentPlant(const PlantSaveData& plant) {
  PlacePlant(plant);
  Lead<CharacterNutritionController>(std::make_unique<TouchLocomotion>());
}

const ShakeableContainer* NutritionController::GetHeldContainer() const {
  const auto held =
      std::ranges::find_if(containers, [](const auto& container) { return container->IsHeld(); });
  return held == containers.end() ? nullptr : held->Get();
}

void NutritionController::Tick() {
  for (const Ref<ShakeableContainer>& container : containers)
    for (const auto& piece : container->Pieces()) {
      // The mouth comes before the move, so a piece is tested where it was last placed. One that
      // is caught starts its countdown in this same frame instead of falling on.
      if (piece->IsFalling()) Feed(*piece);
      piece->Tick(Time::DeltaTime(), kFloor);
    }
}

void NutritionController::Feed(NutrientPiece& piece) {
  auto* feeding = currentPlant->GetCharacterSceneController<CharacterNutritionController>();
  // Without a nutrition controller on the plant the pieces just fall. Catches already starts the
  // chewing, so it must be followed by both calls below.
  if (!feeding || !feeding->Mouth().Catches(piece)) return;
  feeding->AteNutrient(piece.type);
  piece.WasEaten();
}

}  // namespace Greenvat
