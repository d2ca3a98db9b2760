/*
 * Declares the moving shaft and the events along it. ElevatorShaft keeps a driven target height
 * and a spring that follows it, and its getters turn the followed height into a share of the way
 * between the floors. ElevatorShaftEvents reads that share, and so does whoever holds the shaft as
 * an IElevatorIndicatorSource. The events are a member that Init hooks up, and SetStartPos may be
 * called before or after Setup.
 */
#pragma once
// The shaft moves past the cab, which stands still. Its height grows on the way down.
#include "engine/particles/ParticleSystem.h"
#include "engine/ui/AuthoredEvent.h"
#include "modules/Creakhall/doors/ElevatorIndicator.h"
#include "modules/Creakhall/sounds/AudioManager.h"
#include "toolkit/motion/Spring.h"

namespace Creakhall {

class ElevatorShaft;

// Calls somebody as the ride comes through a part of the shaft.
class ElevatorShaftEvents : public Toolkit::SubComponent {
 public:
  struct ElevatorEvent {
    // x is the lower bound and y the upper, so x lies nearer the bottom floor.
    engine::Vector2 range;  // normalized heights
    // Each is called with the new normalized height, not the one before the step.
    engine::AuthoredEvent<float> start, update, end;
    void Fields(engine::FieldVisitor& f) {
      f("range", range), f("start", start), f("update", update), f("end", end);
    }
    void Pass(float before, float now);
  };
  void Fields(engine::FieldVisitor& f) override { f("events", events); }
  void Tick() override;

 private:
  std::vector<ElevatorEvent> events;
};

class ElevatorShaft : public Toolkit::MasterBehaviour, public IElevatorIndicatorSource {
 public:
  enum class ElevatorStatus { atTop, atBottom, inTransit };
  void Fields(engine::FieldVisitor& f) override;
  void Init() override { InitSubComponent(events); }
  void Setup() override;
  void Tick() override;

  void SetStartPos(ElevatorStatus status);
  float GetCurrentNormalizedHeight() const {
    return Normalized(currentHeight_.value);
  }  // 1 at the top, 0 at the bottom
  float GetPreviusNormalizedHeight() const { return Normalized(previusHeight_); }
  float GetFloorIndicatorValue() const override { return GetCurrentNormalizedHeight(); }
  // Falls to 0 at a floor even while the lever is still pulled, because StopAtEnds clears the
  // velocity there.
  float GetCurrentVelocityNormalized() const { return currentVelocity_ / MAX_SPEED; }  // above 0: down
  void CloseElevatorDoors();
  void PlayDebrisParticles();

 private:
  static constexpr float MAX_SPEED = 75, ACCELERATION = 100, DECELERATION = 250;
  using Curve = engine::Curve;
  using Place = engine::Ref<engine::SceneObject>;
  // With the top at 0 and the bottom at 100, height 25 gives (25 - 100) / (0 - 100) = 0.75.
  // Pushing past a floor can take the result outside 0 to 1.
  float Normalized(float height) const { return (height - bottomHeight_) / (topHeight_ - bottomHeight_); }
  void MoveTo(float height);
  void Drive(float speed, float seconds);
  bool StopAtEnds();  // true in the frame of an arrival
  void Arrive(float speed);
  void PlayEngine(float lever, bool arrived);
  void PushLimits(float speed, float seconds);
  void Follow(float overshoot, float speed, float seconds);

  Place shaftPivot, topPositionPivot, bottomPositionPivot, debrisParticlesGroup;
  Toolkit::SpringFeel spring{100, 20};  // behind its drive
  float pushParticleSpawnInterval = 0.5f;
  Curve boxToSpeed = Curve::Linear(0, 1), extraHeightCurve{"0"},
        crashCameraShakeMagnitude = Curve::Linear(0, 1), crashEffectVolume = Curve::Linear(0, 1),
        normalEngineVolumeFromSpeed = Curve::Linear(0, 1), normalEnginePitchFromSpeed{"1"},
        boostEngineVolumeFromSpeed{"0"}, boostEnginePitchFromSpeed{"1"},
        limitVolumeCurve = Curve::Linear(0, 1), limitPitchCurve{"1"};
  std::vector<engine::Ref<engine::ParticleSystem>> debrisDustParticles;
  std::vector<Place> pushParticlesSpawnTransforms;
  ElevatorShaftEvents events;

  // With inTransit, Setup leaves the shaft where the scene has it, unless SetStartPos has named a
  // floor before.
  ElevatorStatus status_ = ElevatorStatus::inTransit;
  Toolkit::Spring currentHeight_;
  // The floors start at 0 and 1, which keeps Normalized from dividing by zero before Setup.
  float topHeight_ = 0, bottomHeight_ = 1, currentVelocity_ = 0, targetHeight_ = 0, previusHeight_ = 0,
        vibrationMagnitude_ = 0, pushTime_ = 0, pushParticleTime_ = 0, prevEngineSpeed_ = 0;
  double dorrbellTimeStamp_ = -10;
  bool init_ = false;
  AudioManager::Source normalMoveLoop_, boostMoveLoop_, limitsLoop_;
};

}  // namespace Creakhall
