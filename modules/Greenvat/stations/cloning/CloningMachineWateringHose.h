/*
 * Describes a hose that is driven by the wheel and keeps two kinds of working state: a record for
 * each nozzle, with its finger, particles and sound, and a pool of lumps. The members without a
 * trailing underscore next to the curves are set through Fields; Setup derives the working state
 * from them, so it must run between Fields and the first Tick. Tick uses wheel, path,
 * vibrationPivot and hoseRenderer unchecked, so all four have to be set.
 */
#pragma once
// Brings the water from the wheel to the patches, one nozzle after the other. A finger on a nozzle shuts it,
// and its water goes on to the next.
#include <vector>

#include "modules/Greenvat/stations/cloning/CloningMachineSeedlingPatchManager.h"
#include "modules/Greenvat/stations/cloning/CloningMachineWheel.h"
#include "toolkit/ropes/TubeRenderer.h"

namespace Greenvat {

class CloningMachineWateringHose : public UpdateManagedBehaviour,
                                   public ISetuppable,
                                   public ITickable,
                                   public ITouchReceiver {
 public:
  using Vector3 = engine::Vector3;
  static constexpr float water_radius = 0.9f;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  int GetPriortyLevel() const override { return 1; }
  void Tick() override;
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 2; }

 private:
  struct InteractiveWateringPoint {
    engine::Ref<engine::SceneObject> trans;
    Toolkit::StrengthBasedParticleSystem particleSystem;
    HeldTouch touch;
    // pos is the place at rest, not where a push has moved the nozzle.
    Vector3 pos, pushDirection_;
    engine::Quaternion pushedRotation_;
    float tonePitch = 1;
    SceneAudioHub::Source loopingSource;
    bool Covers(const Vector3& finger) const;
    // A held finger that slides off opens the nozzle, and shuts it again on coming back, because
    // the touch is kept until it ends.
    bool IsTapped() const { return touch && Covers(touch->CurrentTransformedPosition); }
  };
  struct HoseWaterPoint {  // a lump of water on its way
    Vector3 position;
    // While it is there, time runs from 0 to 1 as a share of the path, whichever end it started
    // from.
    float speed = 0, bulgeSize = 0, time = -1;  // how far it has come; below 0: it isn't there
    bool flipDirection = false;
  };
  void Spread(float reach, bool isBackwards);
  void WaterFrom(size_t nozzle, float strength);
  void MoveLumps(float reach, float seconds);
  void PushNozzles();

  engine::Ref<CloningMachineWheel> wheel;
  std::vector<engine::Ref<engine::SceneObject>> wateringPoints;
  engine::Ref<engine::SceneObject> vibrationPivot;
  engine::Ref<Toolkit::RudizazevaSpline> path;
  engine::Ref<Toolkit::TubeRenderer> hoseRenderer;
  Toolkit::StrengthBasedParticleSystem wateringParticles;
  float wateringSeedlingsSrength = 1, spinsForMaxStrength = 200, bulgeSpawnPeriod = 1.5f;
  int bulgePoints = 10;
  engine::Curve normalizedWheelSpinsToWaterLevelCurve = engine::Curve::Linear(0, 1),
                strengthToVolumeModifier = engine::Curve::Linear(0, 1),
                wheelAngularSpeedToBulgeSpeed{"0:0.2 1:0.7"}, wheelAngularSpeedToSpawnFactor{"0:0 1:6"},
                wheelAngularSpeedToBulgeSize{"0:0.5 1:1"};

  std::vector<std::unique_ptr<InteractiveWateringPoint>> wateringPoints_;
  std::vector<HoseWaterPoint> hoseWaterPoints_;
  // Where vibrationPivot stood in Setup; the shaking is centred on it.
  Vector3 originalPos_;
  float spawnTime_ = 0, sinceStart_ = 0;
};

}  // namespace Greenvat
