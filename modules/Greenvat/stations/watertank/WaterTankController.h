#pragma once
// A glass tank in which the plant swims, and a hose above it.
#include "engine/render/Renderer.h"
#include "modules/Greenvat/stations/WorkStationController.h"
#include "modules/Greenvat/stations/watertank/WaterTank.h"
#include "modules/Greenvat/stations/watertank/WaterTankHose.h"
#include "modules/Greenvat/stations/watertank/WaterTankParticlesHub.h"

namespace Greenvat {

class WaterTankController : public WorkStationController, public IFixedTickable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void FixedTick() override;
  void SetCurrentPlant(const PlantSaveData& plant) override;
  static WaterTankController& Station();
  static WaterTankParticlesHub& Particles() { return *Station().waterTankParticlesHub; }
  WaterTank& Tank() const { return *waterTank; }
  WaterTankHose& Hose() const { return *hose; }

 private:
  engine::Ref<WaterTank> waterTank;
  engine::Ref<WaterTankHose> hose;
  engine::Ref<WaterTankParticlesHub> waterTankParticlesHub;
};

// While a new plant grows before the veil, the pane is out of the way; it comes back to an empty tank.
class WaterTankEvolutionFlowHandler : public UpdateManagedBehaviour, public ISetuppable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  int GetPriortyLevel() const override { return 1; }

 private:
  void OnScreenWhite();
  void OnFadeUpdate(float share);
  engine::Ref<WaterTank> waterTank;
  std::vector<engine::Ref<engine::MeshRenderer>> affectedRenderers;
  engine::Curve normalizedFadeToAlphaCurve = engine::Curve::Linear(0, 1);
};

}  // namespace Greenvat
