/*
 * Carries the scene into Bullet's 3D world, advances it by one step and brings the results back.
 * Run lets a step through to Step, which moves what is to be moved, syncs, applies settings and
 * forces, simulates, writes places back and last reports the contacts. Sync takes over what the
 * scene has changed, and also serves callers between steps. The world is held by one static
 * pointer and goes with its last member, except while stepping_ holds that back. Who may touch
 * whom is asked in the wide search for pairs, per pair and per part of a body.
 */
#include "engine/physics3d/PhysicsWorld3D.h"

#include <BulletCollision/CollisionDispatch/btCompoundCompoundCollisionAlgorithm.h>

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/physics3d/Joint3D.h"
#include "engine/physics3d/PhysicsSettings3D.h"
#include "engine/scene/Frame.h"

namespace engine {

static std::unique_ptr<PhysicsWorld3D>& Current() {
  static std::unique_ptr<PhysicsWorld3D> current;
  return current;
}

static void RunStep() {
  if (PhysicsSettings3D::Current().simulationMode == SimulationMode::kFixedStep)
    PhysicsWorld3D::Run(Time::FixedDeltaTime());
}
static void RunFrame() {
  if (PhysicsSettings3D::Current().simulationMode == SimulationMode::kFrame)
    PhysicsWorld3D::Run(Time::DeltaTime());
}

PhysicsWorld3D& PhysicsWorld3D::Get() {
  if (!Current()) {
    Current().reset(new PhysicsWorld3D);
    Frame::Add(Phase::kWorldStep, &RunStep);
    Frame::Add(Phase::kFrameHooks, &RunFrame);
  }
  return *Current();
}
// Null when there is no world. Use it where a mere notice or question shouldn't make one.
PhysicsWorld3D* PhysicsWorld3D::Existing() { return Current().get(); }

// --- Who meets whom

namespace {

// The compound shape of a whole body is made without a user pointer, so this is null for it.
const Collider3D* ColliderOf(const btCollisionShape* shape) {
  return static_cast<const Collider3D*>(shape->getUserPointer());
}

// Of the parts of bodies. Whole bodies have no collider of their own and pass.
bool ShapesMayTouch(const btCollisionShape* a, const btCollisionShape* b) {
  const Collider3D *one = ColliderOf(a), *other = ColliderOf(b);
  return !one || !other || PhysicsWorld3D::MayTouch(*one, *other);
}

// Asked for each pair whose bounds overlap, before any exact test. A body passes here whatever it
// consists of; its parts are then judged one by one, by the compound callbacks set in the
// constructor.
void Near(btBroadphasePair& pair, btCollisionDispatcher& dispatcher, const btDispatcherInfo& info) {
  auto shape = [](btBroadphaseProxy* proxy) {
    return static_cast<btCollisionObject*>(proxy->m_clientObject)->getCollisionShape();
  };
  if (ShapesMayTouch(shape(pair.m_pProxy0), shape(pair.m_pProxy1)))
    btCollisionDispatcher::defaultNearCallback(pair, dispatcher, info);
}

// Two that can't be pushed only matter to each other when one is carried about and one is a trigger.
struct Pairing : btOverlapFilterCallback {
  // A pair with a dynamic object is kept. A kinematic box and a static trigger are too, but a
  // kinematic box and a static wall are not. With this callback set, Bullet no longer compares
  // groups and masks for pairs.
  bool needBroadphaseCollision(btBroadphaseProxy* one, btBroadphaseProxy* other) const override {
    auto *a = static_cast<btCollisionObject*>(one->m_clientObject),
         *b = static_cast<btCollisionObject*>(other->m_clientObject);
    if (!a->isStaticOrKinematicObject() || !b->isStaticOrKinematicObject()) return true;
    return (a->isKinematicObject() || b->isKinematicObject()) &&
           (!a->hasContactResponse() || !b->hasContactResponse());
  }
} pairing;

// Friction 0.2 on 0.6 gives 0.4, where Bullet by itself would multiply them to 0.12.
float MeanFriction(const btCollisionObject* a, const btCollisionObject* b) {
  return (a->getFriction() + b->getFriction()) / 2;
}
float MeanBounce(const btCollisionObject* a, const btCollisionObject* b) {
  return (a->getRestitution() + b->getRestitution()) / 2;
}

// Room for so many that touch: further ones get memory of their own. The solver's habit is 4 MB.
btDefaultCollisionConstructionInfo Sizes() {
  constexpr int kRoom = 512;
  btDefaultCollisionConstructionInfo sizes;
  sizes.m_defaultMaxPersistentManifoldPoolSize = kRoom;
  sizes.m_defaultMaxCollisionAlgorithmPoolSize = kRoom;
  return sizes;
}

}  // namespace

// Two colliders without a body both have null here, which must not count as the same body. Joints
// are looked up from both sides, as either body may hold the other in its list.
bool PhysicsWorld3D::MayTouch(const Collider3D& a, const Collider3D& b) {
  const Rigidbody3D *one = a.body_, *other = b.body_;
  if (one == other && one) return false;
  for (const Rigidbody3D* body : {one, other})
    if (body && !body->DetectCollisions()) return false;
  auto joined = [](const Rigidbody3D* x, const Rigidbody3D* y) {
    return x && y && std::find(x->joined_.begin(), x->joined_.end(), y) != x->joined_.end();
  };
  return !joined(one, other) && !joined(other, one) &&
         !PhysicsSettings3D::Current().layers.Ignored(a.layer_, b.layer_) &&
         (a.ignored_.empty() || !a.Ignores(b));
}

// --- What is in it

PhysicsWorld3D::PhysicsWorld3D()
    : configuration_(Sizes()),
      dispatcher_(&configuration_),
      solver_(&dispatcher_, &broadphase_, &constraints_, &configuration_) {
  solver_.setGravity({0, 0, 0});  // each body sees to that itself
  // Bounds of sleeping and static objects aren't refreshed by the step, then. Whoever moves one by
  // hand has to go through Moved, or it is looked for at its old place.
  solver_.setForceUpdateAllAabbs(false);
  dispatcher_.setNearCallback(&Near);
  broadphase_.getOverlappingPairCache()->setOverlapFilterCallback(&pairing);
  // These four are Bullet's globals, not settings of this world. The functions keep nothing of it,
  // so they may stay set when it is dropped.
  gCompoundChildShapePairCallback = &ShapesMayTouch;
  gCompoundCompoundChildShapePairCallback = &ShapesMayTouch;
  gCalculateCombinedFrictionCallback = &MeanFriction;
  gCalculateCombinedRestitutionCallback = &MeanBounce;
}

// May delete the world. The members that call this do so as their last act, and must touch nothing
// of the world afterwards. During a step it does nothing, and Run asks again when the step is
// over.
void PhysicsWorld3D::DropIfEmpty() {
  PhysicsWorld3D& world = *Current();
  if (!world.stepping_ && world.bodies_.empty() && world.colliders_.empty() && world.joints_.empty())
    Current().reset();
}

void PhysicsWorld3D::Remove(Collider3D& collider) {
  std::erase(colliders_, &collider);
  pairs_.Leave(collider, !World::Quitting());
  collider.Detach();
  DropIfEmpty();
}
void PhysicsWorld3D::Remove(Rigidbody3D& body) {
  std::erase(bodies_, &body);
  DropIfEmpty();
}
void PhysicsWorld3D::Remove(Joint3D& joint) {
  std::erase(joints_, &joint);
  DropIfEmpty();
}
void PhysicsWorld3D::WakeJoined(Rigidbody3D& body) {
  for (Joint3D* joint : joints_)
    if (joint->Uses(body)) joint->Wake();
}
void PhysicsWorld3D::DropJointsOf(Rigidbody3D& body) {
  for (Joint3D* joint : joints_)
    if (joint->Uses(body)) joint->Drop();
}

void PhysicsWorld3D::Put(btRigidBody& object) {
  // One group and a full mask for all, so that Bullet's own grouping of static objects keeps
  // nothing apart.
  solver_.addRigidBody(&object, 1, -1);
  if (object.isKinematicObject())
    object.forceActivationState(DISABLE_DEACTIVATION);
  else if (!object.isStaticObject())
    object.forceActivationState(ACTIVE_TAG);
}
void PhysicsWorld3D::Take(btRigidBody& object) {
  // Without a handle it isn't in the solver, as before a body's first Rebuild. Otherwise its
  // neighbours are woken first: a sleeping stack would stay in the air when its support goes.
  if (!object.getBroadphaseHandle()) return;
  Moved(object);
  solver_.removeRigidBody(&object);
}

// Goes by the contacts of the last step, so it finds those who touched the object where it was.
// Pairs with no contact point merely have overlapping bounds. Static and kinematic neighbours
// aren't woken by a plain activate.
void PhysicsWorld3D::Moved(btRigidBody& object) {
  for (int i = 0; i < dispatcher_.getNumManifolds(); ++i) {
    const btPersistentManifold* manifold = dispatcher_.getManifoldByIndexInternal(i);
    if (manifold->getNumContacts() == 0) continue;
    if (manifold->getBody0() == &object) manifold->getBody1()->activate();
    if (manifold->getBody1() == &object) manifold->getBody0()->activate();
  }
  solver_.updateSingleAabb(&object);
  object.activate();
}

void PhysicsWorld3D::LookAgain(btRigidBody& object) {
  if (!object.getBroadphaseHandle()) return;
  Moved(object);
  // Frees the stored contacts of its pairs but leaves the pairs, which are judged anew in the next
  // step. Otherwise a pair that is now refused would keep its old contacts and go on pushing. It
  // comes after Moved, which needs these contacts to find the neighbours.
  broadphase_.getOverlappingPairCache()->cleanProxyFromPairs(object.getBroadphaseHandle(), &dispatcher_);
}
void PhysicsWorld3D::LookAgain(Collider3D& collider) {
  if (collider.alone_)
    LookAgain(*collider.alone_);
  else if (collider.body_)
    LookAgain(*collider.body_->solver_);
}

void PhysicsWorld3D::ApplyMaterial(btRigidBody& object, const PhysicsMaterial3D* material) {
  object.setFriction(std::max(0.0f, material ? material->friction : PhysicsMaterial3D::kUsualFriction));
  object.setRestitution(material ? Clamp01(material->bounciness) : 0);
  // Drag is applied by Rigidbody3D::BeforeStep; Bullet's damping would come on top of it.
  object.setDamping(0, 0);
  // The threshold is an energy, of which small things have little even when they turn fast; and stacks
  // tremble a bit.
  float speed = std::sqrt(2 * std::max(0.0f, PhysicsSettings3D::Current().sleepThreshold));
  // For a threshold of 0.005 the speed is the root of 0.01, so 0.1 for moving and 0.4 for turning.
  object.setSleepingThresholds(speed, 4 * speed);
}

// --- From the scene to the solver

void PhysicsWorld3D::Sync() {
  uint32_t layers = PhysicsSettings3D::Current().layers.Version();
  // Three sources of change: the flag set by this library, the scene's counter and the layers'
  // version. The first two are noted before the work, so what changes during it is taken up by the
  // next Sync.
  if (!changed_ && seenChanges_ == SceneObject::Changes() && seenLayers_ == layers) return;
  changed_ = false;
  seenChanges_ = SceneObject::Changes();
  // Bodies read their places before colliders update, and colliders update before bodies are
  // rebuilt from them. Joints come last, when the bodies they tie are ready.
  for (Rigidbody3D* body : bodies_) body->ReadPlace();
  for (Collider3D* collider : colliders_) collider->Update();
  // Pairs already judged by the old layers would otherwise keep their contacts.
  if (seenLayers_ != layers)
    for (Collider3D* collider : colliders_) LookAgain(*collider);
  seenLayers_ = layers;
  for (Rigidbody3D* body : bodies_) {
    if (!body->rebuild_) continue;
    body->Rebuild();
    for (Joint3D* joint : joints_) joint->remake_ |= joint->Uses(*body);
  }
  for (Joint3D* joint : joints_) joint->Update();
}

// --- The step

void PhysicsWorld3D::Run(float seconds) {
  // No step within a step, as when a handler asks for one. The comparison is written so that it
  // also refuses a NaN.
  if (!Current() || Current()->stepping_ || !(seconds > 0) || !std::isfinite(seconds)) return;
  Current()->Step(seconds);
  DropIfEmpty();
}

void PhysicsWorld3D::ApplySettings() {
  const PhysicsSettings3D& settings = PhysicsSettings3D::Current();
  btContactSolverInfo& info = solver_.getSolverInfo();
  // The usual 6 becomes 24; 0 or less counts as 1 and gives 4.
  info.m_numIterations =
      4 * std::max(1, settings.defaultSolverIterations);  // chains of joints would sag with fewer
  info.m_restitutionVelocityThreshold = std::max(0.0f, settings.bounceThreshold);
  info.m_solverMode |= SOLVER_USE_2_FRICTION_DIRECTIONS;
}

// MoveCarried writes to the scene, so it has to come before Sync, which reads it. Forces follow
// Sync, because a rebuild may change mass and centre.
void PhysicsWorld3D::Step(float seconds) {
  for (Rigidbody3D* body : bodies_) body->MoveCarried();
  Sync();
  ApplySettings();
  for (Rigidbody3D* body : bodies_) body->BeforeStep(seconds);
  for (Joint3D* joint : joints_) joint->Step(seconds);
  // With 0 substeps Bullet makes one step of exactly this length, instead of dividing the time
  // into its own fixed ones.
  solver_.stepSimulation(seconds, 0);

  stepping_ = true;
  WriteBack();
  // By index, which holds even if the list changes on the way.
  for (size_t i = 0; i < joints_.size(); ++i) joints_[i]->AfterStep();
  pairs_.BeginStep();
  if (ContactHandlerCount::alive > 0)
    for (int i = 0; i < dispatcher_.getNumManifolds(); ++i)
      Report(*dispatcher_.getManifoldByIndexInternal(i));
  // After the walk over the manifolds, so that what handlers change can't disturb it. It runs even
  // with no handler alive.
  pairs_.Deliver();
  stepping_ = false;
}

// Writing a body's place moves the objects below it too. Bodies under others therefore wait and
// are written from the top down, each putting right what those above it have shifted: one with 1
// body above before one with 2.
void PhysicsWorld3D::WriteBack() {
  std::vector<Rigidbody3D*> carried;
  for (Rigidbody3D* body : bodies_) {
    body->AfterStep();
    if (body->bodiesAbove_ == 0)
      body->WritePlace();
    else
      carried.push_back(body);
  }
  std::stable_sort(carried.begin(), carried.end(),
                   [](auto* a, auto* b) { return a->bodiesAbove_ < b->bodiesAbove_; });
  for (Rigidbody3D* body : carried) body->WritePlace();
}

// --- Contacts

// A touch comes from one part of each: bodies number their parts.
static Collider3D* PartOf(const btCollisionObject* object, int index) {
  const btCollisionShape* shape = object->getCollisionShape();
  // For a body the index is that of the child shape, and one out of range falls back to the first.
  // A lone collider is its own part, whatever the index says.
  if (object->getUserIndex() == PhysicsWorld3D::kBody) {
    auto* whole = static_cast<const btCompoundShape*>(shape);
    if (whole->getNumChildShapes() == 0) return nullptr;
    shape = whole->getChildShape(index >= 0 && index < whole->getNumChildShapes() ? index : 0);
  }
  return static_cast<Collider3D*>(shape->getUserPointer());
}

void PhysicsWorld3D::Report(const btPersistentManifold& manifold) {
  for (int i = 0; i < manifold.getNumContacts(); ++i) {
    const btManifoldPoint& point = manifold.getContactPoint(i);
    // Bullet also keeps points that are still a little apart; a positive distance is a gap.
    if (point.getDistance() > 0.01f) continue;
    Collider3D *a = PartOf(manifold.getBody0(), point.m_index0),
               *b = PartOf(manifold.getBody1(), point.m_index1);
    if (!a || !b || (!Pairs::Listens(*a) && !Pairs::Listens(*b))) continue;
    // The lower id goes first, so a pair has the same order whichever way round the solver holds
    // it, and several manifolds can add to one record.
    bool swapped = a->InstanceId() > b->InstanceId(), isNew, trigger = a->IsTrigger() || b->IsTrigger();
    if (swapped) std::swap(a, b);
    Contact3D& record = pairs_.Touch(*a, *b, trigger, isNew).contact;
    auto before = [](Collider3D* collider) {
      return collider->body_ ? collider->body_->velocityBefore_ : Vector3();
    };
    // From the speeds noted before the step, as the solver has already braked the bodies. If b
    // fell at 5 onto a resting a, this is 5 downwards.
    if (isNew) record.relativeVelocity = before(b) - before(a);
    if (trigger || record.count == Contact3D::kMaxPoints) continue;
    // Bullet's normal points from its second object to its first. Turned when swapped, it points
    // from b to a in each record. Points beyond kMaxPoints are left out.
    record.points[record.count++] = {FromSolver(point.getPositionWorldOnB()),
                                     FromSolver(point.m_normalWorldOnB) * (swapped ? -1 : 1),
                                     point.getDistance(), point.getAppliedImpulse()};
  }
}

// The same touch as the other side sees it: what has a direction is reversed, while positions,
// distances and impulses stay.
Contact3D Contact3D::Turned() const {
  Contact3D turned = *this;
  std::swap(turned.collider, turned.other);
  std::swap(turned.body, turned.otherBody);
  turned.relativeVelocity = -relativeVelocity;
  for (int i = 0; i < count; ++i) turned.points[i].normal = -points[i].normal;
  return turned;
}

}  // namespace engine
