#pragma once
// Three things on a shelf to shake over the plant. It eats what falls into its mouth, and has an opinion
// about it.
#include "modules/Greenvat/stations/WorkStationController.h"
#include "modules/Greenvat/stations/nutrition/ShakeableContainer.h"

namespace Greenvat {

class NutritionController : public WorkStationController, public ITickable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void SetCurrentPlant(const PlantSaveData& plant) override;
  const ShakeableContainer* GetHeldContainer() const;  // the first one
  const std::vector<engine::Ref<ShakeableContainer>>& Containers() const { return containers; }
  engine::SceneObject& Pot() const { return *potTransform; }
  engine::SceneObject& Shelf() const { return *shelfTransform; }

 private:
  void Feed(NutrientPiece& piece);
  std::vector<engine::Ref<ShakeableContainer>> containers;
  engine::Ref<engine::SceneObject> potTransform, shelfTransform;
};

}  // namespace Greenvat
