#include "modules/Creakhall/topfloor/Food.h"

#include "engine/core/Time.h"

using namespace engine;

namespace Creakhall {

// --- A piece

void TopFloorFoodBase::JumpOffToPlate(TopFloorPlate& plate) {
  hasJumped = true;
  from_ = Owner().Position();
  to_ = plate.Owner().Position() + Vector3(0, 0.5f, 0);
  jump_ = 0;
  plate.SetPlateObject(*this);
}

void TopFloorFoodBase::Reset() {
  eatingSequence.Reset();
  hasJumped = false;
  jump_ = -1;
  Owner().SetRotation({});
}

void TopFloorFoodBase::LateTick() {
  if (jump_ < 0) return;
  jump_ += Time::DeltaTime();
  const float share = Clamp01(jump_ / 0.62f);
  Owner().SetPosition(Lerp(from_, to_, share) + Vector3(0, jumpHeight_(jump_), 0));
  Owner().SetRotation(Quaternion::Euler(0, 0, 360 * (1 - share)));
  Owner().SetLocalScale(Lerp(Owner().LocalScale(), {1, 1, 1}, share));
  if (jump_ > jumpHeight_.Duration()) jump_ = -1;
}

// --- All of them

void TopFloorFoodManager::SetActive(bool active) {
  for (const Ref<TopFloorFoodBase>& piece : food) piece->Owner().SetActive(active);
}

void TopFloorFoodManager::ResetObjects() {
  for (const Ref<TopFloorFoodBase>& piece : food) piece->Reset();
  SetActive(false);
}

bool TopFloorFoodManager::PutNextFoodOnPlate(Ref<TopFloorFoodBase>& jumped) {
  jumped = nullptr;
  for (size_t i = 0; i < food.size(); ++i) {
    if (food[i]->HasJumped()) continue;
    jumped = food[i];
    jumped->Owner().SetActive(true);
    jumped->JumpOffToPlate(*TopFloor::Here().plateManager->plates.at(i));
    return i + 1 < food.size();
  }
  return false;
}

void TopFloorFoodManager::PutFoodOnPlates() {
  Ref<TopFloorFoodBase> jumped;
  while (PutNextFoodOnPlate(jumped)) {
  }
}

}  // namespace Creakhall
