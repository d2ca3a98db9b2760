#pragma once
// Hangs the flat body of its object on a finger: it swings, bumps into things and can be thrown.
//
//   void OnTouchStart(STTouch& touch) override { spring_->Grab(TouchPosition().XY()); }
//   void OnTouchUpdate(STTouch& touch) override { spring_->Move(TouchPosition().XY()); }
//   void OnTouchEnd(STTouch& touch) override { spring_->Release(); }
#include "engine/core/Fields.h"
#include "engine/physics2d/Joints2D.h"

namespace Toolkit {

class FingerSpring2D : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnDisable() override { Release(); }

  void Grab(engine::Vector2 finger);  // in the world
  void Move(engine::Vector2 finger);
  void Release();
  bool IsGrabbed() const { return isGrabbed_; }

  float springFrequency = 3, springDampingRatio = 1, maxForce = 10000;
  float offsetAboveFinger = 0.5f;  // so that the finger doesn't hide it
  bool grabsAtFinger = false;      // hangs from where it was touched; else from its middle
  // How much the air slows it while it is free and while it is held.
  float freeDrag = 0.5f, grabbedDrag = 7, freeAngDrag = 0.5f, grabbedAngDrag = 5;

 private:
  void SetDrag(float drag, float angular);
  engine::Ref<engine::Rigidbody2D> body_;
  engine::Ref<engine::TargetJoint2D> joint_;
  bool isGrabbed_ = false;
};

}  // namespace Toolkit
