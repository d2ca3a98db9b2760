#pragma once
// A puzzle of the cube that is over as soon as it begins, and leaves the food on the plates.
#include "modules/Creakhall/topfloor/TopFloor.h"
#include "modules/Creakhall/topfloor/cube/Cube.h"

namespace Creakhall {

class TopFloorSpawnFoodCube : public TopFloorCubePuzzleBase {
 public:
  void ActiveTick() override {}
  bool IsCompleted() const override { return isCompleted_; }

 private:
  void OnActivated() override { isCompleted_ = true; }
  void OnCompleted() override { TopFloor::Here().cubeFoodManager->PutFoodOnPlates(false); }
  void ResetPuzzle() override { isCompleted_ = false; }
  bool isCompleted_ = false;
};

}  // namespace Creakhall
