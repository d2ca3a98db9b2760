#pragma once
// What a child has in the cab: a lever that drives it, and the cab itself, which rattles and bumps into
// things.
#include "engine/animation/Curve.h"
#include "engine/physics3d/Collider3D.h"
#include "modules/Creakhall/sounds/AudioManager.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/motion/Spring.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Creakhall {

class ElevatorImpact : public Toolkit::SubComponent {
 public:
  enum class Direction { Left, Right, Random };
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void ImpactElevator(Direction direction);
  void ImpactElevatorRandom();  // now and then, and only on a fast way down

 private:
  engine::Ref<engine::SceneObject> elevatorPivot;
  engine::Curve impactOffset, impactRotation;  // over seconds
  engine::Vector2 impactRandomTimeoutRange{0.5f, 2};
  Direction currentDir_ = Direction::Left;
  engine::Vector3 origPos_;
  engine::Quaternion origRotation_;
  float impactTime_ = -1, impactRandomTimeout_ = 0;
  double impactRandomTime_ = 0;
};

class ElevatorShaking : public Toolkit::SubComponent {
 public:
  struct ElevatorShakingPart {
    engine::Ref<engine::SceneObject> transform;
    float magnitude = 0.05f;
    engine::Vector3 origLocalPos;
    void Fields(engine::FieldVisitor& f) { f("transform", transform), f("magnitude", magnitude); }
  };
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

 private:
  engine::Curve elevatorSpeedToIntensity = engine::Curve::Linear(0, 1);
  std::vector<ElevatorShakingPart> shakingParts;
  float currentIntensity_ = 0;
  AudioManager::Source shakingLoop_;
};

class Elevator : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override {
    InitSubComponent(shaking);
    InitSubComponent(impact);
  }
  void ImpactElevator() { impact.ImpactElevator(ElevatorImpact::Direction::Random); }
  void ImpactElevatorRandom() { impact.ImpactElevatorRandom(); }

 private:
  ElevatorShaking shaking;
  ElevatorImpact impact;
};

// The lever points to the left; down is down.
class ElevatorControllBox : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  float GetBoxDir() const { return touches_.empty() ? 0 : lever_.value / MAX_ANGLE; }  // -1 up .. 1 down
  void ShakeLever();                                                                   // a hint

 private:
  static constexpr float MAX_ANGLE = 80;
  void OnTouch(const Toolkit::TouchList& touches);
  float WantedAngle();
  engine::Ref<engine::SceneObject> leverPivot;
  engine::Ref<engine::Collider3D> leverCollider;
  engine::Curve targetToAngle = engine::Curve::Linear(0, 80, 80), leverVibrationStrenght{"0"},
                shakeTargetCurve;
  Toolkit::SpringFeel spring{10, 10};
  Toolkit::Spring lever_;
  std::vector<engine::Ref<Toolkit::STTouch>> touches_;
  float targetAngle_ = 0, shakeTime_ = -1;
};

// Wiggles the lever when nobody has used it for a while, and for who taps on anything else.
class ElevatorHinter : public Toolkit::MasterBehaviour {
 public:
  void Setup() override;
  void Tick() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Hint();
  double shakeTimestamp_ = -18;
};

}  // namespace Creakhall
