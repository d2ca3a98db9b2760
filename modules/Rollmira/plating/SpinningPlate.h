/*
 * Declares the turntable's touch interface, its tuning values and the state that its Tick blends
 * into one pose. The caller decides which finger belongs to the plate, then passes that same touch
 * to start, update and end.
 */
#pragma once
// The turntable. A finger spins and lifts it, and so does food that is thrown onto it.
#include "engine/animation/Curve.h"
#include "engine/physics3d/Collider3D.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/sound/SASource.h"
#include "toolkit/touch/STTouch.h"

namespace Rollmira {

class SpinningPlate final : public Toolkit::MasterBehaviour {
 public:
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

  void OnTouchStart(STTouch& touch);
  void OnTouchUpdate(STTouch& touch);
  void OnTouchEnd(STTouch& touch);
  // Lets go without the throw, the drop sound or the tracking of OnTouchEnd; later calls for that
  // finger are then ignored.
  void ForceTouchRelease() { touch_ = nullptr; }
  bool IsSameTouch(const STTouch& touch) const { return touch_ == &touch; }
  bool IsTouchingPlate(const STTouch& touch) const;
  void TryAddForce(float force);
  // Goes straight into the angle, with no smoothing and no sound.
  void Turn(float degrees) { angle_ += degrees; }

  engine::Ref<engine::SceneObject> foodParent, plateTransform;  // the first is on the second

 private:
  float AngleOf(const STTouch& touch) const;
  float StepSpin();
  void Sound(float speed);
  engine::Ref<engine::SceneObject> tiltTransform;
  engine::Ref<engine::Collider3D> plateCollider;
  float liftTime = 0.3f, dropTime = 0.3f, liftAmount = 0.1f, spinAngleSpeed = 5, tiltAngleSpeed = 3;
  engine::Vector2 minMaxTiltAngle{-10, 10};
  float NearnessOf(const STTouch& touch) const;
  engine::Curve liftCurve, dropCurve, touchDistMultiplierCurve, soundVolumeCurve, soundPitchCurve;
  engine::Ref<STTouch> touch_;
  engine::Ref<Toolkit::SASource> spinning_;
  engine::Vector3 home_;
  // The pose is angle_ plus smooth_: momentum and Turn feed the first, the finger feeds the second
  // through wanted_.
  float trackingRotationStart_ = 0, previousAngle_ = 0, delta_ = 0, wanted_ = 0, smooth_ = 0, angle_ = 0,
        velocity_ = 0;
  float autoTarget_ = 0, auto_ = 0, lift_ = 0, tilt_ = 0, tiltVelocity_ = 0, soundAmount_ = 0;
};

}  // namespace Rollmira
