#pragma once
// A machine that makes little ones of the plant: its wheel pumps water to a row of patches. When all have
// grown, a gate opens, and everybody leaves through it.
#include <list>

#include "modules/Greenvat/stations/WorkStationController.h"
#include "modules/Greenvat/stations/cloning/CloningMachineWateringHose.h"

namespace Greenvat {

class CloningMachineController : public WorkStationController, public ITickable, public ITouchReceiver {
 public:
  static constexpr size_t kMostTouched = 5;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void SetCurrentPlant(const PlantSaveData& plant) override;
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 1; }
  static CloningMachineController& Station();
  const CloningMachineWheel& Wheel() const { return *wheel; }
  const CloningMachineSeedlingPatchManager& Patches() const { return patchManager_; }

 protected:
  void OnFadeOutStart() override;

 private:
  struct InteractedPlant {
    HeldTouch panState;
    engine::Ref<CharacterPlant> targetPlant;
  };
  CharacterPlant* PlantAt(const Toolkit::STTouch& touch) const;
  void Hint(float seconds);
  void OpenGate();
  engine::Ref<CloningMachineWheel> wheel;
  CloningMachineSeedlingPatchManager patchManager_;
  engine::Ref<engine::SceneObject> bridge, exitPathLookAtTransform;
  engine::Ref<Toolkit::RudizazevaSpline> mainPlantExitPath;
  engine::Curve gateOpenCurve{"0:0 0.35:1.15 0.5:0.92 0.65:1"};
  std::list<InteractedPlant> interactedPlants_;
  float nextHintTime_ = 1, gateTime_ = 0;
  int hints_ = 0;
  bool gateIsOpen_ = false;
};

}  // namespace Greenvat
