#pragma once
// In the tank a plant walks as in the lab until the water is deeper than its legs. Then it floats: it follows
// a body that swims for it.
#include "modules/Greenvat/character/LabLocomotion.h"
#include "modules/Greenvat/stations/watertank/WaterSimulator.h"

namespace Greenvat {

class WaterTankLocomotion final : public LabLocomotion {
 public:
  void Setup() override;
  void Tick() override;
  void FixedTick();
  bool IsControllingPlant() const override { return swims_ || LabLocomotion::IsControllingPlant(); }
  void UpdateShouldStartFlying(FlyingState& flyingState) override;
  bool IsSwimming() const;

 private:
  void ConfigureObject();
  void OnSwimStart();
  float LegLength() const;
  WaterTank* waterTank_ = nullptr;
  WaterAffectedObject* fakeObject_ = nullptr;
  bool swims_ = false;
};

}  // namespace Greenvat
