#include "modules/Creakhall/topfloor/Food.h"

using namespace engine;

namespace Creakhall {

void TopFloorFoodManager::SetActive(bool active) {
  for (const Ref<TopFloorFoodBase>& piece : food) piece->Owner().SetActive(active);
}

void TopFloorFoodManager::ResetObjects() {
  for (const Ref<TopFloorFoodBase>& piece : food) piece->Reset();
  SetActive(false);
}

void TopFloorFoodManager::ShowFruit() {
  SetActive(true);
  for (const Ref<TopFloorFoodBase>& piece : food) piece->Show();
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
