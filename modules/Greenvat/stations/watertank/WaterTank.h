#pragma once
// How much water is in the tank: a hose fills it, a plug lets it out, and it seeps away. Its surface has
// waves.
#include "engine/animation/Curve.h"
#include "engine/render/Mesh.h"
#include "modules/Greenvat/stations/watertank/WaterSimulator.h"
#include "modules/Greenvat/stations/watertank/WaterTankSink.h"

namespace Greenvat {

class WaterTank : public UpdateManagedBehaviour,
                  public ISetuppable,
                  public ITickable,
                  public IFixedTickable,
                  public ITouchReceiver {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  int GetPriortyLevel() const override { return 1; }
  void Tick() override;
  void FixedTick() override { waterSimulator->Resolve(*this); }
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override { return sink.InterestedInTouch(touch); }
  void ReceiveTouch(Toolkit::STTouch& touch) override { sink.ReceiveTouch(touch); }
  int GetTouchPriority() const override { return 2; }

  void AddWater(float water, const Vector3& position);  // a share of the tank, for each frame that it lasts
  void Splash(const Vector3& position, float strength) const;
  bool Raycast(const engine::Ray& ray) const;
  const engine::Bounds& TankBounds() const { return tankBounds; }
  WaterSimulator& Simulator() const { return *waterSimulator; }

  float waterLevel = 0.5f, startingWaterLevel = 0.5f;  // 0 to 1
  Vector3 waterLevelPosition;                          // the middle of the surface
  WaterTankSink sink;

 private:
  void MakeSurface();
  void ShowWater();
  void Sound();
  engine::Ref<WaterSimulator> waterSimulator;
  engine::Ref<engine::SceneObject> waterTrans;
  engine::Bounds tankBounds;  // as the scene says: when it is full
  float timeToEmptyTank = 10;
  engine::Curve waterIntensityToShaderIntensityValueCurve = engine::Curve::Linear(0, 1);
  SceneAudioHub::Source tankFillingLoopSource_, movementLoopSource_;
  bool addedWater_ = false, playingAudioLoop_ = false;
  Vector3 fillPosition_;
};

}  // namespace Greenvat
