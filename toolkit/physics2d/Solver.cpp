/*
 * Runs a Box2D world and keeps the records behind the handles in line with it. Run tunes the
 * joints, steps with the stepping flag set, then lets Calm repair bodies whose state went bad.
 * During the step Box2D calls back into ShouldCollide and BeginContact, which pass on to the
 * handlers. Changes asked for meanwhile are kept by Postponed or turned down by Refuses.
 */
#include "toolkit/physics2d/Solver.h"

#include "engine/core/Log.h"

namespace Toolkit {

using namespace engine;

template <class Thing>
B2DHandle<Thing>::operator bool() const {
  return Find(*this) != nullptr;
}
// The operator needs the full types, which users of the handles don't see, so it is built here for
// each kind.
template struct B2DHandle<SolverWorld>;
template struct B2DHandle<SolverBody>;
template struct B2DHandle<SolverFixture>;
template struct B2DHandle<SolverJoint>;

bool AreNumbers(const char* what, std::initializer_list<float> values) {
  for (float value : values)
    if (!InReach(value)) {
      Log::Error(std::string(what) + ": a value is none that a body can have; nothing is changed.");
      return false;
    }
  return true;
}

SolverWorld::SolverWorld(Vector2 gravity) : solver(ToSolver(gravity)) {
  solver.SetContactFilter(this);
  solver.SetContactListener(this);
  solver.SetDestructionListener(this);
}

// Must not run during a step: DestroyBody would only be postponed and the list would never get
// empty.
SolverWorld::~SolverWorld() {
  while (b2Body* body = solver.GetBodyList()) B2D::DestroyBody(Of(*body).self);
}

// The caller must return on true. A kept call should hold handles, not pointers, as its thing may
// be gone by then.
bool SolverWorld::Postponed(std::function<void()> call) {
  if (stepping) later.push_back(std::move(call));
  return stepping;
}

bool SolverWorld::Refuses(const char* what) const {
  if (stepping)
    Log::Error(std::string(what) +
               ": nothing can be made while contacts are reported. Do it in the next step.");
  return stepping;
}

void SolverWorld::Run(float seconds, int velocityIterations, int positionIterations) {
  for (b2Joint* joint = solver.GetJointList(); joint; joint = joint->GetNext()) Of(*joint).Tune();
  // After a step with a bad body, the stored impulses may be bad too, so the next step starts
  // without them.
  solver.SetWarmStarting(warmStarting &&
                         calm_);  // without, joints and contacts forget what they held against
  stepping = true;
  solver.Step(seconds, velocityIterations, positionIterations);
  stepping = false;
  Calm();
}

// Who has lost all bounds stops where it last was.
void SolverWorld::Calm() {
  calm_ = true;
  for (b2Body* body = solver.GetBodyList(); body; body = body->GetNext()) {
    SolverBody& record = Of(*body);
    if (IsSound(*body)) {
      record.position = body->GetPosition();
      record.angle = body->GetAngle();
      continue;
    }
    calm_ = false;
    // The record still holds the place from the last sound step, since only sound bodies update
    // it.
    body->SetTransform(record.position, record.angle);
    ForgetSpeed(*body);
    Weigh(*body);
  }
}

bool SolverFixture::MayTouch(const SolverFixture& other) const {
  // Two of group -2 never touch, two of group 3 do; groups 3 and 4 leave it to the masks.
  if (groupIndex == other.groupIndex && groupIndex != 0) return groupIndex > 0;
  return (maskBits & other.categoryBits) != 0 && (categoryBits & other.maskBits) != 0;
}

// What the handlers throw must not pass through Box2D: its world would stay locked.
bool SolverWorld::ShouldCollide(b2Fixture* a, b2Fixture* b) {
  SolverFixture &first = Of(*a), &second = Of(*b);
  bool wanted = true;
  if (filter) {
    try {
      wanted = filter->ShouldCollide(first.self, second.self);
    } catch (...) {
      ReportException(nullptr);
    }
  }
  // The filter can only forbid. If it throws, wanted stays true and the masks decide.
  return wanted && first.MayTouch(second);
}

void SolverWorld::BeginContact(b2Contact* contact) {
  if (!listener) return;
  B2DCollisionData data;
  data.thisBody = Of(*contact->GetFixtureA()->GetBody()).self;
  data.otherBody = Of(*contact->GetFixtureB()->GetBody()).self;
  const b2Manifold& manifold = *contact->GetManifold();
  if (manifold.pointCount > 0) {
    data.Manifold = {FromSolver(manifold.localNormal), FromSolver(manifold.localPoint),
                     static_cast<ManifoldType>(manifold.type), manifold.pointCount};
    for (int i = 0; i < manifold.pointCount; ++i) {
      const b2ManifoldPoint& point = manifold.points[i];
      data.ManifoldPoints.push_back(
          {FromSolver(point.localPoint), point.normalImpulse, point.tangentImpulse});
    }
    b2WorldManifold inWorld;
    contact->GetWorldManifold(&inWorld);
    data.WorldManifold = {FromSolver(inWorld.normal), FromSolver(inWorld.points[0])};
    // Box2D fills in only as many points as the manifold has, so the second is read only when
    // there are two.
    if (manifold.pointCount > 1) data.WorldManifold.pointB = FromSolver(inWorld.points[1]);
  }
  try {
    listener->OnContactBegin(data);
  } catch (...) {
    ReportException(nullptr);
  }
}

void SolverWorld::SayGoodbye(b2Joint* joint) { Handles<SolverJoint>::Drop(Of(*joint)); }
// Box2D calls this for fixtures that go along with their body, so their handles read as none from
// then on.
void SolverWorld::SayGoodbye(b2Fixture* fixture) { Handles<SolverFixture>::Drop(Of(*fixture)); }

}  // namespace Toolkit
