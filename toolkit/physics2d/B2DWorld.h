#pragma once
// The world of a scene's flat bodies. One step of it goes by with each physics step.
#include "engine/scene/World.h"
#include "toolkit/physics2d/B2DModule.h"

namespace Toolkit {

class B2DWorld : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override { World(); }
  void OnStep() override;
  void OnDestroy() override;

  WorldHandle World();     // wakes it when it hasn't woken yet
  BodyHandle MouseBody();  // holds the other end of what fingers drag
  virtual B2DModule& Module() const { return B2DModule::Periodo(); }

  Vector2 Gravity{0, -15};
  int VelocityIterations = 6, PositionIterations = 2;
  int FPS = 60;                    // steps a second, as the bodies count time
  bool ContinuousPhysics = false;  // on: nothing fast passes through thin things
  bool SubStepping = true;         // each such impact ends a step; the next one does the rest of it
  bool AllowSleeping = true, WarmStarting = true;
  bool CollisionManager = false;  // tells the module's listeners of contacts

 private:
  float timeStep_ = 0;
  bool woken_ = false;
  WorldHandle world_;
  BodyHandle mouseBody_;
};

class SimmerlyB2DWorld : public B2DWorld {
 public:
  B2DModule& Module() const override { return B2DModule::Simmerly(); }
};

}  // namespace Toolkit
