#pragma once
// Three things on a shelf to shake over the plant. It eats what falls into its mouth, and has an opinion
// about it.
#include "modules/Greenvat/character/CharacterNutritionController.h"
#include "modules/Greenvat/lab/Creatures.h"
#include "modules/Greenvat/stations/ShakeableContainer.h"
#include "modules/Greenvat/stations/WorkStationController.h"

namespace Greenvat {

class NutritionController : public WorkStationController {
 public:
  void OnStart() override;

 private:
  bool TakeTouch(engine::Vector2 at) override;
  void HoldTouch(engine::Vector2 at) override;
  void EndTouch(engine::Vector2 at, bool tapped) override;
  void Work(float seconds) override;
  void PaintBehind(PlantPainter& painter) override;
  void PaintInFront(PlantPainter& painter) override;
  void OnPlantChanged() override;

  const ShakeableContainer* GetHeldContainer() const {
    return held_ < containers_.size() ? &containers_[held_] : nullptr;
  }
  void MoveContainers(float seconds);
  void MovePieces(float seconds);
  bool IsInMouth(engine::Vector2 at) const;
  void AteNutrient(NutrientType type);
  engine::Vector2 ShelfShake() const;

  std::vector<ShakeableContainer> containers_;
  std::vector<NutrientPiece> pieces_;
  size_t held_ = ~size_t{0};
  CharacterNutritionController character_;
  float shelfShake_ = 0;
  Spider spider_{{5.7f, 0.1f}, 7};
};

}  // namespace Greenvat
