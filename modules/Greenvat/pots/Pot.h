#pragma once
// A pot on the bench. While seedlings wait it pulses, and takes them when the child chooses it.
#include "modules/Greenvat/pots/PottedPlant.h"
#include "modules/Greenvat/pots/PottedPlantHalo.h"
#include "toolkit/motion/Curves.h"

namespace Greenvat {

class Pot : public UpdateManagedBehaviour, public ISetuppable, public ITickable, public ITouchReceiver {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override { return !panState_ && IsWantedBy(touch); }
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 3; }
  PottedPlant& Plant() const { return *pottedPlant; }

 private:
  bool IsWantedBy(const Toolkit::STTouch& touch) const;
  bool Hold();
  void TakeSeedlings();
  engine::Ref<PottedPlant> pottedPlant;
  engine::Ref<engine::SceneObject> scalingPivot;
  PottedPlantHalo halo_;
  Toolkit::Vector2AnimationCurve onPressScaleCurve, idlePulsationScaleCurve;
  HeldTouch panState_;
  Vector3 originalGrowthPivotPosition_;
  float pressScaleLerp_ = 0, haloAnimationWeight_ = 0, time_ = 0;
  bool shouldBounce_ = false, isWaitingToDecideTouchOwnership_ = false;
};

// Turns once while the plant grows that grows next. It only moves while nobody sees it.
class PottedPlantMeter : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("pots", pots), f("frequency", frequency); }
  void OnStart() override { UpdateInfo(); }
  void OnFrame() override;

 private:
  void UpdateInfo();
  std::vector<engine::Ref<PottedPlant>> pots;
  float frequency = 0.5f, left_ = 0;
};

}  // namespace Greenvat
