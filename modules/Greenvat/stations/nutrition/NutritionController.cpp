#include "modules/Greenvat/stations/nutrition/NutritionController.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Greenvat/shell/ParticleSystemHub.h"
#include "modules/Greenvat/stations/nutrition/CharacterNutritionController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kFloor = 0.1f;

void NutritionController::Fields(FieldVisitor& f) {
  WorkStationController::Fields(f);
  f("containers", containers), f("potTransform", potTransform), f("shelfTransform", shelfTransform);
}

void NutritionController::Setup() {
  WorkStationController::Setup();
  for (const Ref<ShakeableContainer>& container : containers)
    container->OnSpawned.Add(this, &NutritionController::TakePiece);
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
  sinceEating_ += Time::DeltaTime();
  for (NutrientPiece& piece : pieces_)
    if (piece.IsFalling()) Feed(piece);
  std::erase_if(pieces_, [](NutrientPiece& piece) { return !piece.Tick(Time::DeltaTime(), kFloor); });
}

// From a little above its mouth down to the floor.
void NutritionController::Feed(NutrientPiece& piece) {
  auto* feeding = currentPlant->GetCharacterSceneController<CharacterNutritionController>();
  const Vector3 mouth = currentPlant->MouthPosition();
  const float wide = 0.9f * currentPlant->Extents().x;
  if (!feeding || feeding->AreMouthsLocked() || std::abs(piece.position.x - mouth.x) > wide ||
      piece.position.y > mouth.y + 1)
    return;
  feeding->AteNutrient(piece.type);
  ParticleSystemHub::Play(&ParticleSystemHub::chewingParticles, mouth + Vector3(0, 0, -1));
  if (sinceEating_ > 0.3f) {
    sinceEating_ = 0;
    currentPlant->Voice().PlayVoice(VoiceEffect::Eating);
  }
  piece.WasEaten();
}

}  // namespace Greenvat
