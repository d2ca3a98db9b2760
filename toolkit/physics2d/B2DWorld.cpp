/*
 * Makes a solver world from the component's settings on the first call of World, steps it by a
 * fixed time and destroys it with the component.
 */
#include "toolkit/physics2d/B2DWorld.h"

namespace Toolkit {

void B2DWorld::Fields(engine::FieldVisitor& f) {
  f("Gravity", Gravity);
  f("VelocityIterations", VelocityIterations);
  f("PositionIterations", PositionIterations);
  f("FPS", FPS);
  f("ContinuousPhysics", ContinuousPhysics);
  f("SubStepping", SubStepping);
  f("AllowSleeping", AllowSleeping);
  f("WarmStarting", WarmStarting);
  f("CollisionManager", CollisionManager);
}

WorldHandle B2DWorld::World() {
  // Goes by the flag and not by the handle, so a world that was destroyed isn't made again.
  if (woken_) return world_;
  woken_ = true;
  Module().Instance = this;
  world_ = B2D::CreateWorld(Gravity);
  B2D::SetContinuousPhysics(world_, ContinuousPhysics);
  B2D::SetSubStepping(world_, SubStepping);
  B2D::SetAllowSleeping(world_, AllowSleeping);
  B2D::SetWarmStarting(world_, WarmStarting);
  if (CollisionManager) Module().Init(world_);
  // 60 gives 1/60 s; 0 or less counts as 1. Later changes of FPS have no effect.
  timeStep_ = 1.0f / std::max(1, FPS);
  return world_;
}

void B2DWorld::OnStep() { B2D::Step(world_, timeStep_, VelocityIterations, PositionIterations); }

void B2DWorld::OnDestroy() {
  Module().Remove(world_);
  B2D::DestroyWorld(world_);
}

BodyHandle B2DWorld::MouseBody() {
  // Made anew if the old one is gone.
  if (!mouseBody_) {
    BodyDef def(BodyType::DYNAMIC_BODY);
    def.fixedRotation = true;
    mouseBody_ = B2D::CreateBody(World(), def);
  }
  return mouseBody_;
}

}  // namespace Toolkit
