// Worlds and bodies of B2D.h.
#include "toolkit/physics2d/Solver.h"

namespace Toolkit {

using namespace engine;

// --- Worlds

WorldHandle B2D::CreateWorld(Vector2 gravity) {
  // With a bad gravity the caller gets a handle that reads as none, and later calls with it do
  // nothing.
  if (!AreNumbers("CreateWorld", {gravity.x, gravity.y})) return {};
  return Handles<SolverWorld>::Add(std::make_unique<SolverWorld>(gravity)).self;
}

void B2D::DestroyWorld(WorldHandle world) {
  SolverWorld* found = Find(world);
  // Dropping the record runs the destructor, which takes the bodies along. During a step that
  // would pull the world from under Box2D, so the call waits. It keeps the handle, so a second
  // request in the same step finds nothing.
  if (found && !found->Postponed([=] { DestroyWorld(world); })) Handles<SolverWorld>::Drop(*found);
}

void B2D::Step(WorldHandle world, float seconds, int velocityIterations, int positionIterations) {
  SolverWorld* found = Find(world);
  // Written as !(seconds > 0) so that NaN is turned away along with 0 and negative times. A
  // handler that calls Step from within a step is ignored.
  if (!found || found->stepping || !(seconds > 0) || !std::isfinite(seconds)) return;
  found->Run(seconds, std::max(1, velocityIterations), std::max(1, positionIterations));
  // The list is moved out first, so it outlives a DestroyWorld among the calls; found must not be
  // used after this. As stepping is off again, the calls now take effect at once, in the order
  // they were asked for.
  auto calls = std::exchange(found->later, {});  // one of them may end the world
  for (auto& call : calls) call();
}

void B2D::SetGravity(WorldHandle world, Vector2 gravity) {
  SolverWorld* found = Find(world);
  if (found && AreNumbers("SetGravity", {gravity.x, gravity.y})) found->solver.SetGravity(ToSolver(gravity));
}
void B2D::SetAllowSleeping(WorldHandle world, bool allow) {
  if (SolverWorld* found = Find(world)) found->solver.SetAllowSleeping(allow);
}
void B2D::SetWarmStarting(WorldHandle world, bool warm) {
  // Only noted here: Run hands it to Box2D at the next step, together with its own check for bad
  // bodies.
  if (SolverWorld* found = Find(world)) found->warmStarting = warm;
}
void B2D::SetContinuousPhysics(WorldHandle world, bool continuous) {
  if (SolverWorld* found = Find(world)) found->solver.SetContinuousPhysics(continuous);
}
void B2D::SetSubStepping(WorldHandle world, bool subStepping) {
  if (SolverWorld* found = Find(world)) found->solver.SetSubStepping(subStepping);
}
void B2D::SetContactListener(WorldHandle world, B2DContactHandler* handler) {
  // The handler isn't owned and must live until it is replaced or the world is gone. Null turns
  // the reports off.
  if (SolverWorld* found = Find(world)) found->listener = handler;
}
void B2D::SetContactFilter(WorldHandle world, B2DContactHandler* handler) {
  if (SolverWorld* found = Find(world)) found->filter = handler;
}

// --- Bodies

BodyHandle B2D::CreateBody(WorldHandle world, const BodyDef& def) {
  SolverWorld* found = Find(world);
  // The handle has to be returned at once, so making a body can't wait for the end of the step as
  // destroying one can.
  if (!found || found->Refuses("CreateBody")) return {};
  if (!AreNumbers("CreateBody",
                  {def.position.x, def.position.y, def.angle, def.linearVelocity.x, def.linearVelocity.y,
                   def.angularVelocity, def.linearDamping, def.angularDamping, def.gravityScale}))
    return {};
  b2BodyDef body;
  // Relies on BodyType having the same order as b2BodyType: static, kinematic, dynamic.
  body.type = static_cast<b2BodyType>(def.type);
  body.position = ToSolver(def.position);
  body.angle = def.angle;
  body.linearVelocity = ToSolver(def.linearVelocity);
  body.angularVelocity = def.angularVelocity;
  // Box2D asserts that damping isn't negative, so -0.5 becomes 0.
  body.linearDamping = std::max(0.0f, def.linearDamping);
  body.angularDamping = std::max(0.0f, def.angularDamping);
  body.allowSleep = def.allowSleep;
  body.awake = def.awake;
  body.fixedRotation = def.fixedRotation;
  body.bullet = def.bullet;
  body.enabled = def.active;
  body.gravityScale = def.gravityScale;
  b2Body* solver = found->solver.CreateBody(&body);
  // The starting place is also the first sound one, to which Calm can return the body if its very
  // first step goes wrong.
  auto record =
      std::make_unique<SolverBody>(SolverBody{{}, *found, solver, def.userData, body.position, body.angle});
  // This pointer is how Of gets from a b2Body to its record. Moving the unique_ptr into Handles
  // doesn't move the record, so the address stays good.
  solver->GetUserData().pointer = reinterpret_cast<uintptr_t>(record.get());
  return Handles<SolverBody>::Add(std::move(record)).self;
}

void B2D::DestroyBody(BodyHandle body) {
  SolverBody* found = Find(body);
  // Joints go first, one by one from the head of the list, because each DestroyJoint takes its
  // edge out of it.
  if (!found || found->world.Postponed([=] { DestroyBody(body); })) return;
  while (b2JointEdge* edge = found->solver->GetJointList()) DestroyJoint(Of(*edge->joint).self);
  // Box2D reports the body's fixtures to SayGoodbye here, which drops their records. The body's
  // own record goes last, since this line still reads from it.
  found->world.solver.DestroyBody(found->solver);
  Handles<SolverBody>::Drop(*found);
}

Vector2 B2D::GetPosition(BodyHandle body) {
  b2Body* solver = SolverOf(body);
  return solver ? FromSolver(solver->GetPosition()) : Vector2();
}
float B2D::GetAngle(BodyHandle body) {
  b2Body* solver = SolverOf(body);
  return solver ? solver->GetAngle() : 0;
}
void B2D::SetTransform(BodyHandle body, Vector2 position, float angle) {
  SolverBody* found = Find(body);
  // Checked before postponing, so a bad value is logged at the call that brought it. Box2D forbids
  // moving bodies during a step, hence the wait.
  if (!found || !AreNumbers("SetTransform", {position.x, position.y, angle})) return;
  if (!found->world.Postponed([=] { SetTransform(body, position, angle); }))
    found->solver->SetTransform(ToSolver(position), angle);
}
Vector2 B2D::GetLocalPoint(BodyHandle body, Vector2 worldPoint) {
  b2Body* solver = SolverOf(body);
  // For a body at (3, 1) with angle 0, the world point (5, 1) gives (2, 0). Without a body the
  // point comes back as it was.
  return solver ? FromSolver(solver->GetLocalPoint(ToSolver(worldPoint))) : worldPoint;
}
Vector2 B2D::GetLocalVector(BodyHandle body, Vector2 worldVector) {
  b2Body* solver = SolverOf(body);
  // Only the body's turn counts, not its place: for a body turned by 90 degrees, (0, 1) gives (1,
  // 0).
  return solver ? FromSolver(solver->GetLocalVector(ToSolver(worldVector))) : worldVector;
}

Vector2 B2D::GetLinearVelocity(BodyHandle body) {
  b2Body* solver = SolverOf(body);
  return solver ? FromSolver(solver->GetLinearVelocity()) : Vector2();
}
void B2D::SetLinearVelocity(BodyHandle body, Vector2 velocity) {
  b2Body* solver = SolverOf(body);
  // Box2D allows a change of speed while it reports contacts, so this isn't postponed. Static
  // bodies ignore it.
  if (solver && AreNumbers("SetLinearVelocity", {velocity.x, velocity.y}))
    solver->SetLinearVelocity(ToSolver(velocity));
}
float B2D::GetAngularVelocity(BodyHandle body) {
  b2Body* solver = SolverOf(body);
  return solver ? solver->GetAngularVelocity() : 0;
}
void B2D::SetAngularVelocity(BodyHandle body, float velocity) {
  b2Body* solver = SolverOf(body);
  if (solver && AreNumbers("SetAngularVelocity", {velocity})) solver->SetAngularVelocity(velocity);
}
void B2D::ApplyForce(BodyHandle body, Vector2 force, Vector2 worldPoint) {
  b2Body* solver = SolverOf(body);
  // The last argument wakes a sleeping body. Off the centre of mass the force also turns it: (0,
  // 10) applied 2 to the right gives a torque of 20. Forces add up until the next step uses them.
  if (solver && AreNumbers("ApplyForce", {force.x, force.y, worldPoint.x, worldPoint.y}))
    solver->ApplyForce(ToSolver(force), ToSolver(worldPoint), true);
}
void B2D::ApplyForceToCenter(BodyHandle body, Vector2 force) {
  b2Body* solver = SolverOf(body);
  if (solver && AreNumbers("ApplyForceToCenter", {force.x, force.y}))
    solver->ApplyForceToCenter(ToSolver(force), true);
}
void B2D::ApplyLinearImpulse(BodyHandle body, Vector2 impulse, Vector2 worldPoint) {
  b2Body* solver = SolverOf(body);
  // Unlike a force this changes the speed at once, by impulse / mass: (4, 0) on a mass of 2 adds 2
  // to x.
  if (solver && AreNumbers("ApplyLinearImpulse", {impulse.x, impulse.y, worldPoint.x, worldPoint.y}))
    solver->ApplyLinearImpulse(ToSolver(impulse), ToSolver(worldPoint), true);
}
void B2D::ApplyAngularImpulse(BodyHandle body, float impulse) {
  b2Body* solver = SolverOf(body);
  if (solver && AreNumbers("ApplyAngularImpulse", {impulse})) solver->ApplyAngularImpulse(impulse, true);
}

float B2D::GetMass(BodyHandle body) {
  b2Body* solver = SolverOf(body);
  // Also 0 when the body is gone, so check before dividing by it.
  return solver ? solver->GetMass() : 0;
}
void B2D::SetGravityScale(BodyHandle body, float scale) {
  b2Body* solver = SolverOf(body);
  // Multiplies the world's gravity: 0 lets the body float, -1 makes it rise.
  if (solver && AreNumbers("SetGravityScale", {scale})) solver->SetGravityScale(scale);
}
void B2D::SetAwake(BodyHandle body, bool awake) {
  // Putting a body to sleep also clears its speeds and gathered forces.
  if (b2Body* solver = SolverOf(body)) solver->SetAwake(awake);
}
void B2D::SetActive(BodyHandle body, bool active) {
  SolverBody* found = Find(body);
  if (!found || found->world.Postponed([=] { SetActive(body, active); })) return;
  // Handles are gathered first, because dropping a gear can take joints out of the list being
  // walked. When switching on, the list stays empty.
  std::vector<JointHandle> joints;
  for (b2JointEdge* edge = found->solver->GetJointList(); edge && !active; edge = edge->next)
    joints.push_back(Of(*edge->joint).self);
  // Looked up again each time, as a gear in the list may have gone with an earlier joint.
  for (JointHandle joint : joints)
    if (SolverJoint* held = Find(joint)) DropGearsOf(*held->solver);
  found->solver->SetEnabled(active);
}
int B2D::GetUserData(BodyHandle body) {
  SolverBody* found = Find(body);
  // 0 is also the default of BodyDef, so it doesn't tell whether the body exists.
  return found ? found->userData : 0;
}

}  // namespace Toolkit
