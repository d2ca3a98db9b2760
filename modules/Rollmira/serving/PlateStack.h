/*
 * Keeps the pile of plates and the leftovers lying on them, and tells callers how full it is and
 * whether a plate is still settling.
 */
#pragma once
// Empty plates pile up before the customer, and are carried away when it leaves.
#include "modules/Rollmira/plating/PlateSwitching.h"
#include "modules/Rollmira/serving/Meal.h"

namespace Rollmira {

class PlateStack final : public Toolkit::MasterBehaviour {
 public:
  using Plate = engine::Ref<PresentationPlate>;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void AddPlateToStack(const Plate& plate, std::vector<Meal::Stack> foodStacks);  // what wasn't eaten
  void ClearStack();
  float GetCurrentNormalizedHeight() const {
    return static_cast<float>(plates_.size()) * plateHeight / stackMaxHeight;
  }
  bool IsAddingPlate() const { return bounceTime_ >= 0 || (!plates_.empty() && !plates_.back().landed); }
  // With the default sizes twelve plates give 1.08 / 1.1, just under 1, so the thirteenth makes it
  // full.
  bool IsStackFull() const { return GetCurrentNormalizedHeight() >= 1; }

 private:
  // Height and speed belong to the fall, and rotation is the lasting one, without the shake of the
  // moment.
  struct Piled {
    Plate plate;
    float height = 0, speed = 0;
    bool landed = false;
    engine::Quaternion rotation;
  };
  // Lift is added to the local height, wobble tilts the plate and turn spins it about the upright
  // axis.
  struct Shake {
    float lift = 0, wobble = 0, turn = 0;  // degrees
  };
  void Fall(Piled& one, float rest);
  Shake ShakeOf(size_t index) const;
  Shake ClearingShakeOf(size_t index) const;
  void EndBounce();
  void TickPlate(size_t index);
  void TickClearing();
  engine::Ref<engine::SceneObject> stackEndPos;
  float stackMaxHeight = 1.1f, plateHeight = 0.09f, plateScale = 0.6f;
  void Empty();
  // The lowest comes first, and the index decides the resting height.
  std::vector<Piled> plates_;
  std::vector<Meal::Stack> foodStacks_;
  engine::Vector3 home_;
  float clearingTime_ = -1, returnTime_ = -1, bounceTime_ = -1;
};

}  // namespace Rollmira
