#pragma once
// A rigid body that its object follows. It starts where the object lies; from then on the object goes where
// the body goes, and code that moves it moves the body (B2D). Shapes on the same object give it an outline.
#include "engine/scene/World.h"
#include "toolkit/physics2d/B2DModule.h"

namespace Toolkit {

class B2DBody : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;  // makes the body; who needs it earlier calls this early
  void OnStep() override;
  void OnDestroy() override;

  bool Started() const { return started; }
  void SetBodyActive(bool active) { B2D::SetActive(body, active); }
  virtual B2DModule& Module() const { return B2DModule::Periodo(); }

  BodyHandle body;  // code may put one here before the start
  BodyType type = BodyType::STATIC_BODY;
  Vector2 LinearVelocity;
  float AngularVelocity = 0;  // radians a second
  float LinearDamping = 0, AngularDamping = 0;
  bool AllowSleep = true, awake = true, FixedRotation = false, Bullet = false;
  int UserData = 0;  // under which contacts are told
  float GravityScale = 1;
  bool ZeroZ = false;           // the object goes to z = 0
  bool ApplyRotation = true;    // the object turns, too
  bool InvertRotation = false;  // against the body
  bool CopyRotation = true;     // the body begins as turned as the object is; else at 0

 protected:
  float RotationFactor() const { return InvertRotation ? -engine::kRadToDeg : engine::kRadToDeg; }
  bool started = false;
  float orgZRot = 0;  // degrees by which the object is turned on from the body
};

class SimmerlyB2DBody : public B2DBody {
 public:
  B2DModule& Module() const override { return B2DModule::Simmerly(); }
};

}  // namespace Toolkit
