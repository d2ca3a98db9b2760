/*
 * Declares a piece of food that hops to a plate and is eaten there, and the manager that deals the
 * pieces out. Plates handle a piece through ITopFloorPlateObject, and the eating itself is passed
 * on to eatingSequence. Reset makes a piece ready to jump again.
 */
#pragma once
// What a puzzle yields: a piece for each plate.
#include "modules/Creakhall/topfloor/ConsumableEndSequence.h"
#include "modules/Creakhall/topfloor/Plates.h"

namespace Creakhall {

class TopFloorFoodBase : public Toolkit::MasterBehaviour, public ITopFloorPlateObject {
 public:
  using Vector3 = engine::Vector3;
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override {
    f("eatingSequence", eatingSequence), f("plateObjectType", plateObjectType);
    f("eatingParticlesScaleFactor", eatingParticlesScaleFactor);
  }
  void Init() override { InitSubComponent(eatingSequence); }
  void LateTick() override;
  bool IsItemReady() const override { return true; }
  bool IsTouched() const override { return static_cast<bool>(touch_); }
  engine::SceneObject& GetAnimatedTransform() override { return *eatingSequence.graphicsPivot; }
  engine::SceneObject& GetEyesPivotTransform() override { return *eatingSequence.eyesPivot; }
  float GetEatingParticlesScale() const override { return eatingParticlesScaleFactor; }
  void StartConsuming(engine::SceneObject& eatingPivot, bool autoConsume) override {
    // Ends a hop that is still going, since LateTick would otherwise keep setting the position
    // while the piece is being eaten.
    jump_ = -1;
    eatingSequence.StartConsumptionRitual(eatingPivot, autoConsume);
  }
  void StopConsuming() override { eatingSequence.StopConsumptionRitual(); }
  TopFloorPlateObjectType GetPlateObjectType() const override { return plateObjectType; }
  virtual void JumpOffToPlate(TopFloorPlate& plate,
                              bool animate);  // from where it is; the plate has it at once
  virtual void Reset();
  bool HasJumped() const { return hasJumped_; }

 protected:
  // Moves the piece only; JumpOffToPlate also tells the plate what it holds.
  void Jump(const TopFloorPlate& plate, bool animate);
  // False from the touch-down on: at 0.7 seconds the piece still bounces but no longer counts as
  // in the air.
  bool IsInAir() const { return jump_ >= 0 && jump_ < jumpOffHitGroundTime_; }
  TopFloorConsumableEndSequence eatingSequence;
  // This class only clears it, so IsTouched stays false unless a derived one sets it.
  engine::Ref<STTouch> touch_;  // that holds it
  // Time and height: up to 1.7 at 0.3 seconds, down at 0.62, a bounce of 0.22, and still at 0.85.
  // The first landing has to agree with jumpOffHitGroundTime_, or the piece would touch down
  // beside its plate or slide after landing.
  engine::Curve jumpHeight_{"0:0 0.3:1.7 0.62:0 0.72:0.22 0.85:0"};
  float jumpOffHitGroundTime_ = 0.62f;

 private:
  TopFloorPlateObjectType plateObjectType = TopFloorPlateObjectType::Fruit;
  float eatingParticlesScaleFactor = 1;
  Vector3 from_, to_;
  // Seconds since take-off; below 0 there is no hop.
  float jump_ = -1;
  bool hasJumped_ = false;
};

// Piece i is for plate i.
class TopFloorFoodManager : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("food", food); }
  void LateSetup() override { SetActive(false); }
  void ResetObjects();
  void ShowFood() { SetActive(true); }
  void PutFoodOnPlates(bool animateJumpOff);
  // The next one that hasn't jumped, or none. True when there is more.
  bool PutRandomFoodOnPlate(engine::Ref<TopFloorFoodBase>& jumpedOffFood);
  std::vector<engine::Ref<TopFloorFoodBase>> food;

 private:
  void SetActive(bool active);
  void Serve(size_t piece, bool animate);
};

}  // namespace Creakhall
