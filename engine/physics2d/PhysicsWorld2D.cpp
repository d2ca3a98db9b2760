/*
 * Runs the one solver world: hands it the scene's changes, steps it, writes the results back and
 * reports contacts. Get makes the world at first need and hooks Run into the frame; Run calls
 * Step, where Sync brings bodies, colliders, masses and joints up to date before the solver moves
 * them. WriteBack comes next, then contacts are gathered into pairs_ and delivered. The world goes
 * when its four lists are empty, but not while stepping_ is set.
 */
#include "engine/physics2d/PhysicsWorld2D.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/physics2d/AreaEffector2D.h"
#include "engine/physics2d/Joint2D.h"
#include "engine/physics2d/PhysicsSettings2D.h"
#include "engine/scene/Frame.h"

namespace engine {

static std::unique_ptr<PhysicsWorld2D>& Current() {
  static std::unique_ptr<PhysicsWorld2D> current;
  return current;
}

static void RunStep() {
  if (PhysicsSettings2D::Current().simulationMode == SimulationMode::kFixedStep)
    PhysicsWorld2D::Run(Time::FixedDeltaTime());
}
static void RunFrame() {
  if (PhysicsSettings2D::Current().simulationMode == SimulationMode::kFrame)
    PhysicsWorld2D::Run(Time::DeltaTime());
}

PhysicsWorld2D& PhysicsWorld2D::Get() {
  if (!Current()) {
    Current().reset(new PhysicsWorld2D);
    // Both hooks are added and each checks the mode as it runs, so the mode can change during
    // play. Run does nothing once the world is dropped.
    Frame::Add(Phase::kWorldStep, &RunStep);
    Frame::Add(Phase::kFrameHooks, &RunFrame);
  }
  return *Current();
}
PhysicsWorld2D* PhysicsWorld2D::Existing() { return Current().get(); }

PhysicsWorld2D::PhysicsWorld2D() : solver_({0, 0}) {
  b2BodyDef ground;
  ground_ = solver_.CreateBody(&ground);
  // filter_ and farewells_ are declared ahead of solver_, so they outlive it and its pointers to
  // them hold to the end.
  solver_.SetContactFilter(&filter_);
  solver_.SetDestructionListener(&farewells_);
}

// Can delete the world whose Remove is running, so members mustn't be touched after it. Needs a
// world to exist.
void PhysicsWorld2D::DropIfEmpty() {
  PhysicsWorld2D& world = *Current();
  if (!world.stepping_ && world.bodies_.empty() && world.colliders_.empty() && world.joints_.empty() &&
      world.effectors_.empty())
    Current().reset();
}

void PhysicsWorld2D::Remove(Collider2D& collider) {
  std::erase(colliders_, &collider);
  // A collider that is switched off on its own is still told; one whose object goes isn't there to hear it.
  pairs_.Leave(collider, PhysicsSettings2D::Current().callbacksOnDisable && !World::Quitting());
  collider.Detach();
  DropIfEmpty();
}
void PhysicsWorld2D::Remove(Rigidbody2D& body) {
  std::erase(bodies_, &body);
  DropIfEmpty();
}
void PhysicsWorld2D::Remove(Joint2D& joint) {
  std::erase(joints_, &joint);
  DropIfEmpty();
}
void PhysicsWorld2D::Remove(AreaEffector2D& effector) {
  std::erase(effectors_, &effector);
  DropIfEmpty();
}

// --- From the scene to the solver

void PhysicsWorld2D::Sync() {
  uint32_t layers = PhysicsSettings2D::Current().layers.Version();
  if (!changed_ && seenChanges_ == SceneObject::Changes() && seenLayers_ == layers) return;
  changed_ = false;
  seenChanges_ = SceneObject::Changes();
  // Masses come after the colliders, whose fixtures ApplyMass adds up, and before the joints,
  // which may get retune_ from them.
  for (Rigidbody2D* body : bodies_) body->ReadPlace();
  for (Collider2D* collider : colliders_) collider->Update();
  // The solver keeps its verdict on a pair it has let through; Refilter makes it ask ShouldCollide
  // again.
  if (seenLayers_ != layers)
    for (Collider2D* collider : colliders_)
      for (b2Fixture* fixture : collider->fixtures_) fixture->Refilter();
  seenLayers_ = layers;
  for (Rigidbody2D* body : bodies_) {
    if (!body->massChanged_) continue;
    body->ApplyMass();
    for (b2JointEdge* edge = body->solver_->GetJointList(); edge; edge = edge->next)
      reinterpret_cast<Joint2D*>(edge->joint->GetUserData().pointer)->retune_ =
          true;  // strengths depend on masses
  }
  for (Joint2D* joint : joints_) joint->Update();
}

// Colliders of one body don't meet, while two without a body pass that test. Only a's list of
// ignored colliders is asked, and the solver may name a pair in either order, so both sides must
// list it.
bool PhysicsWorld2D::MayTouch(const Collider2D& a, const Collider2D& b) {
  return (a.body_ != b.body_ || !a.body_) &&
         !PhysicsSettings2D::Current().layers.Ignored(a.layer_, b.layer_) &&
         (a.ignored_.empty() || !a.Ignores(b));
}

static Collider2D& ColliderOf(b2Fixture& fixture) {
  return *reinterpret_cast<Collider2D*>(fixture.GetUserData().pointer);
}

bool PhysicsWorld2D::Filter::ShouldCollide(b2Fixture* a, b2Fixture* b) {
  return MayTouch(ColliderOf(*a), ColliderOf(*b));
}

// Called when a joint dies along with one of its bodies; without this its owner would keep a
// dangling pointer.
void PhysicsWorld2D::Farewells::SayGoodbye(b2Joint* joint) {
  auto* owner = reinterpret_cast<Joint2D*>(joint->GetUserData().pointer);
  owner->solver_ = nullptr;
  owner->rebuild_ = true;
}

// --- The step

void PhysicsWorld2D::Run(float seconds) {
  // Put as !(seconds > 0) to refuse NaN along with zero and negative times. stepping_ keeps a
  // handler from starting a step inside this one.
  if (!Current() || Current()->stepping_ || !(seconds > 0) || !std::isfinite(seconds)) return;
  Current()->Step(seconds);
  DropIfEmpty();
}

void PhysicsWorld2D::ApplyRestitutionThreshold() {
  threshold_ = PhysicsSettings2D::Current().velocityThreshold;
  for (Collider2D* collider : colliders_)
    for (b2Fixture* fixture : collider->fixtures_) fixture->SetRestitutionThreshold(threshold_);
}

void PhysicsWorld2D::Step(float seconds) {
  const PhysicsSettings2D& settings = PhysicsSettings2D::Current();
  Sync();
  if (threshold_ != settings.velocityThreshold) ApplyRestitutionThreshold();
  // NaN or infinity in either part spoils the sum, and the solver then keeps its last gravity.
  if (std::isfinite(settings.gravity.x + settings.gravity.y)) solver_.SetGravity(ToSolver(settings.gravity));
  for (AreaEffector2D* effector : effectors_) effector->BeforeStep(seconds);
  for (Rigidbody2D* body : bodies_) body->BeforeStep(seconds);
  // wild_ comes from Calm in the step before, so continuous collision is off for one step. It is
  // cleared ahead of AfterStep, which may set it again.
  solver_.SetContinuousPhysics(!wild_);  // it takes very long over bad numbers
  wild_ = false;
  solver_.Step(seconds, std::max(1, settings.velocityIterations), std::max(1, settings.positionIterations));

  stepping_ = true;
  WriteBack();
  for (size_t i = 0; i < joints_.size(); ++i) joints_[i]->AfterStep(seconds);
  pairs_.BeginStep();
  // Gathered in full before Deliver, so what handlers do can't disturb the walk through the
  // solver's contact list.
  if (ContactHandlerCount::alive > 0) CollectContacts();
  pairs_.Deliver();
  stepping_ = false;
}

void PhysicsWorld2D::WriteBack() {
  if (!IsSound(*ground_)) ForgetSpeed(*ground_);
  std::vector<Rigidbody2D*> carried;
  for (Rigidbody2D* body : bodies_) {
    body->AfterStep();
    if (body->bodiesAbove_ == 0)
      body->WritePlace();
    else
      carried.push_back(body);
  }
  // Writing an object carries along those below it, so parents go first: of bodies with 2, 0 and 1
  // above them, the 0 is written in the loop, then the 1, then the 2.
  std::stable_sort(carried.begin(), carried.end(),
                   [](auto* a, auto* b) { return a->bodiesAbove_ < b->bodiesAbove_; });
  for (Rigidbody2D* body : carried) body->WritePlace();
  if (!changed_) seenChanges_ = SceneObject::Changes();  // all of it was our own doing
}

// --- Contacts

void PhysicsWorld2D::CollectContacts() {
  for (b2Contact* contact = solver_.GetContactList(); contact; contact = contact->GetNext())
    if (contact->IsTouching()) Report(*contact);
  // A body that isn't simulated has no boxes in the solver for GetAABB to give.
  for (Rigidbody2D* body : bodies_)
    if (body->IsKinematic() && body->m_Simulated) TouchStillTriggers(*body);
}

void PhysicsWorld2D::Report(b2Contact& contact) {
  b2Fixture *fixtureA = contact.GetFixtureA(), *fixtureB = contact.GetFixtureB();
  Collider2D *a = &ColliderOf(*fixtureA), *b = &ColliderOf(*fixtureB);
  if (!Pairs::Listens(*a) && !Pairs::Listens(*b)) return;
  // The lower InstanceId goes first, which gives a pair one identity whichever way round the
  // solver has it. The solver's normal runs from fixtureA to fixtureB; the factor below makes it
  // point at the first collider. With ids 7 and 3, 3 becomes first and the normal points there
  // already, so it stays.
  bool swapped = a->InstanceId() > b->InstanceId(), isNew;
  if (swapped) std::swap(a, b);
  bool trigger = fixtureA->IsSensor() || fixtureB->IsSensor();
  Contact2D& record = pairs_.Touch(*a, *b, trigger, isNew).contact;
  auto before = [](Collider2D* collider) {
    return collider->body_ ? collider->body_->velocityBefore_ : Vector2();
  };
  // Speeds from before the step, since the solver has already changed the present ones.
  if (isNew) record.relativeVelocity = before(b) - before(a);
  if (trigger) return;
  b2WorldManifold manifold;
  contact.GetWorldManifold(&manifold);
  // Several fixtures of one collider pair add to the same record; points past kMaxPoints are left
  // out.
  for (int i = 0; i < contact.GetManifold()->pointCount && record.count < Contact2D::kMaxPoints; ++i)
    record.points[record.count++] = {FromSolver(manifold.points[i]),
                                     FromSolver(manifold.normal) * (swapped ? 1 : -1),
                                     manifold.separations[i], contact.GetManifold()->points[i].normalImpulse};
}

// The solver looks at no pair without a dynamic body, but a kinematic one sets off triggers too.
void PhysicsWorld2D::TouchStillTriggers(Rigidbody2D& body) {
  struct Gather : b2QueryCallback {
    bool ReportFixture(b2Fixture* other) override {
      if (other->GetBody()->GetType() != b2_dynamicBody && (other->IsSensor() || fixture->IsSensor()) &&
          MayTouch(ColliderOf(*fixture), ColliderOf(*other)) &&
          b2TestOverlap(fixture->GetShape(), 0, other->GetShape(), 0, fixture->GetBody()->GetTransform(),
                        other->GetBody()->GetTransform()))
        touched.push_back(&ColliderOf(*other));
      return true;
    }
    b2Fixture* fixture;
    std::vector<Collider2D*> touched;
  } gather;
  for (b2Fixture* fixture = body.solver_->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
    gather.fixture = fixture;
    gather.touched.clear();
    solver_.QueryAABB(&gather, fixture->GetAABB(0));
    Collider2D* own = &ColliderOf(*fixture);
    for (Collider2D* other : gather.touched) {
      bool isNew;
      // Two kinematic bodies find each other twice; ordering by id makes both finds the same pair.
      if (Pairs::Listens(*own) || Pairs::Listens(*other))
        pairs_.Touch(*(own->InstanceId() < other->InstanceId() ? own : other),
                     *(own->InstanceId() < other->InstanceId() ? other : own), true, isNew);
    }
  }
}

// The contact as the other side sees it; positions, separations and impulses are alike for both.
Contact2D Contact2D::Turned() const {
  Contact2D turned = *this;
  std::swap(turned.collider, turned.other);
  std::swap(turned.body, turned.otherBody);
  turned.relativeVelocity = -relativeVelocity;
  for (int i = 0; i < count; ++i) turned.points[i].normal = -points[i].normal;
  return turned;
}

}  // namespace engine
