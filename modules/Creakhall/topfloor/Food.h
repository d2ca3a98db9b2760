#pragma once
// What a puzzle yields: a piece for each plate.
#include "modules/Creakhall/topfloor/ConsumableEndSequence.h"
#include "modules/Creakhall/topfloor/Plates.h"

namespace Creakhall {

class TopFloorFoodBase : public Toolkit::MasterBehaviour, public ITopFloorPlateObject {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override { f("eatingSequence", eatingSequence); }
  void Init() override { InitSubComponent(eatingSequence); }
  void LateTick() override;
  bool IsItemReady() const override { return true; }
  bool IsTouched() const override { return false; }
  engine::SceneObject& GetAnimatedTransform() override { return *eatingSequence.graphicsPivot; }
  engine::SceneObject& GetEyesPivotTransform() override { return *eatingSequence.eyesPivot; }
  void StartConsuming(engine::SceneObject& eatingPivot, bool autoConsume) override {
    eatingSequence.StartConsumptionRitual(eatingPivot, autoConsume);
  }
  void StopConsuming() override { eatingSequence.StopConsumptionRitual(); }
  void JumpOffToPlate(TopFloorPlate& plate);  // from where it is
  void Reset();
  bool HasJumped() const { return hasJumped; }

 protected:
  TopFloorConsumableEndSequence eatingSequence;

 private:
  engine::Curve jumpHeight_{"0:0 0.3:1.7 0.62:0 0.72:0.22 0.85:0"};
  Vector3 from_, to_;
  float jump_ = -1;
  bool hasJumped = false;
};

// Piece i is for plate i.
class TopFloorFoodManager : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("food", food); }
  void LateSetup() override { SetActive(false); }
  void ResetObjects();
  void ShowFood() { SetActive(true); }
  void PutFoodOnPlates();
  bool PutNextFoodOnPlate(engine::Ref<TopFloorFoodBase>& jumped);  // true when there is more
  std::vector<engine::Ref<TopFloorFoodBase>> food;

 private:
  void SetActive(bool active);
};

}  // namespace Creakhall
