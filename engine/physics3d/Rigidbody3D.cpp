/*
 * Ties a scene object to a Bullet rigid body: builds its shape and mass from the colliders, takes
 * places in both directions and turns forces, drag and wanted moves into velocities. Most settings
 * merely mark the body, and the world's next Sync calls Rebuild. In a step the world calls
 * MoveCarried, ReadPlace, BeforeStep, then AfterStep and WritePlace. Bullet puts a body's origin
 * at its centre of mass, so offset_ stands between the two places all along. seenPlace_ tells
 * moves made by the scene from those written here.
 */
#include "engine/physics3d/Rigidbody3D.h"

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/physics3d/Joint3D.h"
#include "engine/physics3d/PhysicsSettings3D.h"
#include "engine/physics3d/PhysicsWorld3D.h"

namespace engine {

Rigidbody3D::Rigidbody3D() = default;
Rigidbody3D::~Rigidbody3D() = default;

void Rigidbody3D::Fields(FieldVisitor& f) {
  f("m_Mass", m_Mass);
  f("m_Drag", m_Drag);
  f("m_AngularDrag", m_AngularDrag);
  f("m_UseGravity", m_UseGravity);
  f("m_IsKinematic", m_IsKinematic);
  f("m_DetectCollisions", m_DetectCollisions);
  f("m_Continuous", m_Continuous);
  f("m_Constraints", m_Constraints);
  f("m_MaxAngularVelocity", m_MaxAngularVelocity);
  f.Operation("WakeUp", this, &Rigidbody3D::WakeUp);
  f.Operation("Sleep", this, &Rigidbody3D::Sleep);
}

// --- In and out of the world

void Rigidbody3D::OnEnable() {
  // An empty shape and a makeshift inertia for now; Rebuild sets the real ones at the next Sync
  // and only then puts the body into the solver. Bullet gets no motion state, since ReadPlace and
  // WritePlace exchange the places.
  shape_ = std::make_unique<btCompoundShape>();
  solver_ =
      std::make_unique<btRigidBody>(m_Mass > 0 ? m_Mass : 1.0f, nullptr, shape_.get(), btVector3(1, 1, 1));
  solver_->setUserPointer(this);
  solver_->setUserIndex(PhysicsWorld3D::kBody);
  // Forgets the place last seen, so that ReadPlace below takes the present one.
  seenPlace_ = 0;
  PhysicsWorld3D::Get().Add(*this);
  OnParentChanged();
  ReadPlace();
  // Speeds set while the body was disabled take effect now.
  solver_->setLinearVelocity(ToSolver(velocity_));
  solver_->setAngularVelocity(ToSolver(angularVelocity_));
  rebuild_ = true;
}

void Rigidbody3D::OnDisable() {
  PhysicsWorld3D& world = PhysicsWorld3D::Get();
  // Joints and colliders are released while the solver's body still exists. The loop after this
  // relies on Detach taking the collider off colliders_. The body must leave the solver before it
  // is destroyed, and its compound goes before the dropped shapes it may point to.
  world.DropJointsOf(*this);
  while (!colliders_.empty()) colliders_.back()->Detach();
  world.Take(*solver_);
  solver_.reset();
  shape_.reset();
  dropped_.clear();
  joined_.clear();
  velocity_ = angularVelocity_ = {};
  moveTo_.reset();
  turnTo_.reset();
  world.SetChanged();
  // Comes last, since it may delete the world.
  world.Remove(*this);
}

void Rigidbody3D::OnParentChanged() {
  // Counts the bodies on all objects above, not just the nearest. WriteBack orders its writing by
  // this number.
  bodiesAbove_ = 0;
  for (SceneObject* at = Owner().Parent(); at; at = at->Parent())
    for (Component* component : at->Components())
      bodiesAbove_ += dynamic_cast<Rigidbody3D*>(component) != nullptr;
  RegroupColliders();
}

void Rigidbody3D::RegroupColliders() {
  // Only marks them; the work is left to the next Sync. Existing is asked so that a disabled body
  // doesn't bring a world into being.
  for (const Ref<Collider3D>& collider : GetAllBelow<Collider3D>()) collider->regroup_ = true;
  if (PhysicsWorld3D* world = PhysicsWorld3D::Existing()) world->SetChanged();
}

// One NaN or infinity refuses the whole value, and callers then leave everything as it was. In the
// solver it would spread to whatever the body touches.
bool Rigidbody3D::Accepts(std::initializer_list<float> values, const char* what) const {
  for (float value : values)
    if (!std::isfinite(value)) {
      Log::Warning(std::string("A body is given a ") + what + " that is no number; it keeps its own.", this);
      return false;
    }
  return true;
}

// --- Settings

void Rigidbody3D::ApplySettings() {
  // Several settings in a row cost one rebuild this way.
  rebuild_ = true;
  if (PhysicsWorld3D* world = PhysicsWorld3D::Existing()) world->SetChanged();
}

void Rigidbody3D::SetIsKinematic(bool kinematic) {
  if (m_IsKinematic == kinematic) return;
  m_IsKinematic = kinematic;
  RegroupColliders();
  ApplySettings();
}

void Rigidbody3D::SetDetectCollisions(bool detect) {
  if (m_DetectCollisions == detect) return;
  m_DetectCollisions = detect;
  if (!solver_) return;
  // No rebuild is needed: MayTouch reads the flag, and the pairs just have to be judged again.
  for (Collider3D* collider : colliders_) PhysicsWorld3D::Get().LookAgain(*collider);
}

void Rigidbody3D::SetMass(float mass) {
  if (!Accepts({mass}, "mass")) return;
  // Zero and less are stored as given; Weigh puts a tiny mass in their place.
  m_Mass = mass;
  ApplySettings();
}

float Rigidbody3D::MaxAngularVelocity() const {
  // A negative value stands for the default in the settings.
  return m_MaxAngularVelocity >= 0 ? m_MaxAngularVelocity
                                   : PhysicsSettings3D::Current().defaultMaxAngularSpeed;
}

static void SyncWorld() {
  if (PhysicsWorld3D* world = PhysicsWorld3D::Existing()) world->Sync();
}

Vector3 Rigidbody3D::CenterOfMass() const {
  // A collider or setting may have changed since the last step, and offset_ is right only after
  // the rebuild. Without a solver body only a centre set by hand is known.
  SyncWorld();
  return solver_ ? offset_ : center_.value_or(Vector3());
}
void Rigidbody3D::SetCenterOfMass(const Vector3& center) {
  if (!Accepts({center.x, center.y, center.z}, "centre of mass")) return;
  center_ = center;
  ApplySettings();
}
Vector3 Rigidbody3D::WorldCenterOfMass() const { return Position() + Rotation() * CenterOfMass(); }

// --- The solver's body, from all colliders that move with it

void Rigidbody3D::LetGo(Collider3D::Made shape) {
  if (!shape.shape || !solver_) return;
  // The compound still points to this shape, so it is kept alive until Rebuild has made a new one.
  dropped_.push_back(std::move(shape));
  rebuild_ = true;
  PhysicsWorld3D::Get().SetChanged();
}

// The order matters. The body leaves the solver before shape, mass and flags change under it. The
// new compound is set before the old one is destroyed, and dropped shapes are freed after that.
// PutAt needs the offset_ that Weigh has found.
void Rigidbody3D::Rebuild() {
  rebuild_ = false;
  PhysicsWorld3D& world = PhysicsWorld3D::Get();
  world.Take(*solver_);
  auto shape = std::make_unique<btCompoundShape>();
  Weigh(*shape);
  solver_->setCollisionShape(shape.get());
  shape_ = std::move(shape);
  dropped_.clear();

  // Bullet marks a body of mass 0 as static, which Weigh causes for kinematic ones. Both marks are
  // cleared so that such a body is kinematic and not static as well.
  int flags = solver_->getCollisionFlags() &
              ~(btCollisionObject::CF_KINEMATIC_OBJECT | btCollisionObject::CF_STATIC_OBJECT);
  solver_->setCollisionFlags(flags | (m_IsKinematic ? btCollisionObject::CF_KINEMATIC_OBJECT : 0));
  // 0 holds an axis and 1 leaves it free: with just kFreezePositionY set, the linear factor is (1,
  // 0, 1).
  auto free = [this](int x, int y, int z) {
    return btVector3(m_Constraints & x ? 0 : 1, m_Constraints & y ? 0 : 1, m_Constraints & z ? 0 : 1);
  };
  solver_->setLinearFactor(free(kFreezePositionX, kFreezePositionY, kFreezePositionZ));
  solver_->setAngularFactor(free(kFreezeRotationX, kFreezeRotationY, kFreezeRotationZ));
  const PhysicsMaterial3D* material = nullptr;
  float smallest = INFINITY;
  // One Bullet body has one material, so the first collider that has any decides for all.
  for (Collider3D* collider : colliders_) {
    if (!material) material = collider->Material().Get();
    Vector3 size = collider->GetBounds().extents;
    smallest = std::min({smallest, size.x, size.y, size.z});
  }
  world.ApplyMaterial(*solver_, material);
  bool swept = m_Continuous && std::isfinite(smallest);
  // Sweeping begins when a step is longer than the smallest extent: for 0.2 it uses a sphere of
  // radius 0.1. A threshold of 0 turns it off, also for a body without colliders, where smallest
  // stays infinite.
  solver_->setCcdMotionThreshold(swept ? smallest : 0);
  solver_->setCcdSweptSphereRadius(swept ? smallest / 2 : 0);
  PutAt(Position(), Rotation());
  world.Put(*solver_);
}

// Each collider weighs as much as it is large.
void Rigidbody3D::Weigh(btCompoundShape& shape) {
  // Two parts of volume 1 at x = 0 and 3 at x = 4 have their centre at 12 / 4 = 3. A mass of 8 is
  // shared as 2 and 6, and their distances from the centre add 2 * 9 + 6 * 1 = 24 to the inertia
  // about y and z.
  struct Part {
    btCollisionShape* shape;
    Vector3 place;
    Quaternion turn;
    float volume;
  };
  std::vector<Part> parts;
  float volume = 0;
  offset_ = {};
  for (Collider3D* collider : colliders_) {
    const Collider3D::Made& made = collider->made_;
    if (collider->StandsAlone() || !made.shape) continue;
    Vector3 place = collider->relativePosition_ + collider->relativeRotation_ * made.offset;
    parts.push_back({made.shape.get(), place, collider->relativeRotation_, made.volume});
    volume += made.volume;
    offset_ += place * made.volume;
  }
  // A centre set by hand wins over the average. Without any volume it is the object's own
  // position.
  offset_ = center_ ? *center_ : volume > 0 ? offset_ / volume : Vector3();
  // Not 0, which would make the body static for Bullet.
  float mass = m_Mass > 0 ? m_Mass : 1e-4f;
  btVector3 inertia(0, 0, 0);
  for (const Part& part : parts) {
    Vector3 arm = part.place - offset_;
    btTransform place(ToSolver(part.turn), ToSolver(arm));
    shape.addChildShape(place, part.shape);
    float share = mass * part.volume / volume;
    btVector3 own;
    part.shape->calculateLocalInertia(share, own);
    for (int i = 0; i < 3; ++i) {  // turned into the body's axes, and away from its middle
      // The diagonal of the turned inertia. Bullet stores no more than three values along the
      // body's axes, so the mixed terms are left out.
      for (int k = 0; k < 3; ++k) inertia[i] += place.getBasis()[i][k] * place.getBasis()[i][k] * own[k];
      inertia[i] += share * (arm.SqrLength() - arm[i] * arm[i]);
    }
  }
  if (parts.empty()) inertia.setValue(mass, mass, mass);
  // Bullet takes an inertia of 0 as unable to turn about that axis, so it is kept a little above.
  inertia.setMax(btVector3(1e-6f, 1e-6f, 1e-6f) * mass);
  // Mass 0 means that nothing pushes it. Its inverse mass is then 0 too, so code that divides by
  // that has to turn kinematic bodies away first.
  if (m_IsKinematic) {
    mass = 0;
    inertia.setZero();
  }
  solver_->setMassProps(mass, inertia);
}

// --- Place

void Rigidbody3D::PutAt(const Vector3& position, const Quaternion& rotation) {
  // An unturned object at (5, 0, 0) with its centre at (0, 1, 0) is at (5, 1, 0) for the solver;
  // WritePlace takes the offset off again. Both transforms are set so that a jump isn't taken for
  // a speed, and the world inertia depends on the rotation.
  btTransform place(ToSolver(rotation), ToSolver(position + rotation * offset_));
  solver_->setWorldTransform(place);
  solver_->setInterpolationWorldTransform(place);
  solver_->updateInertiaTensor();
}

void Rigidbody3D::ReadPlace() {
  // WritePlace notes the version it causes, so a different one means that something else has moved
  // the object.
  uint32_t version = Owner().PlaceVersion();
  if (version == seenPlace_) return;
  seenPlace_ = version;
  Vector3 position = Position();
  Quaternion rotation = Rotation();
  if (!IsFinite(position) || !IsFinite(rotation)) {
    // Warned of once, until a good place has been read again.
    if (!refused_)
      Log::Warning("A body's object is at a place that is no number; the body stays where it was.", this);
    refused_ = true;
    return;
  }
  refused_ = false;
  btTransform before = solver_->getWorldTransform();
  PutAt(position, rotation);
  // A kinematic body thereby pushes with the speed of its move, where a plain change of place is a
  // jump without speed.
  if (IsBeingMoved()) solver_->setInterpolationWorldTransform(before);  // the solver finds its speed from it
  // Not yet in the solver, so it has no neighbours to wake.
  if (!solver_->getBroadphaseHandle()) return;
  PhysicsWorld3D::Get().Moved(*solver_);
  PhysicsWorld3D::Get().WakeJoined(*this);
}

void Rigidbody3D::WritePlace() {
  // Bodies at rest and kinematic ones leave their object alone. Under another body, though,
  // writing that one may have shifted the object; the changed version shows it, and the solver's
  // place is written back.
  bool still = m_IsKinematic || !solver_->isActive();
  if (still && (bodiesAbove_ == 0 || seenPlace_ == Owner().PlaceVersion())) return;
  const btTransform& place = solver_->getWorldTransform();
  Quaternion rotation = FromSolver(place.getRotation());
  Vector3 position = FromSolver(place.getOrigin()) - rotation * offset_;
  if (!IsFinite(position) || !IsFinite(rotation)) {  // the last good place is kept
    solver_->setLinearVelocity({0, 0, 0});
    solver_->setAngularVelocity({0, 0, 0});
    PutAt(Position(), Rotation());
    return;
  }
  Owner().SetPosition(position);
  Owner().SetRotation(rotation);
  seenPlace_ = Owner().PlaceVersion();
  // Their objects have moved along with the body, which is no move within it. Noting the version
  // keeps it from being seen as one.
  for (Collider3D* collider : colliders_)
    if (!collider->StandsAlone()) collider->seenPlace_ = collider->Owner().PlaceVersion();
}

void Rigidbody3D::MovePosition(const Vector3& position) {
  // Just a wish for the next step; a later call before it replaces the earlier.
  if (Accepts({position.x, position.y, position.z}, "position")) moveTo_ = position;
}
void Rigidbody3D::MoveRotation(const Quaternion& rotation) {
  if (Accepts({rotation.x, rotation.y, rotation.z, rotation.w}, "rotation")) turnTo_ = rotation.Normalized();
}

// --- The step

void Rigidbody3D::MoveCarried() {
  // Kinematic bodies go through the scene, from where Sync reads the new place. For others
  // BeforeStep turns the wish into a velocity.
  if (!m_IsKinematic) return;
  if (moveTo_) Owner().SetPosition(*moveTo_);
  if (turnTo_) Owner().SetRotation(*turnTo_);
}

// Who is only turned still falls, and is pushed.
void Rigidbody3D::BeforeStep(float seconds) {
  // Noted for all bodies, also kinematic and sleeping ones, as contact reports compare these
  // speeds.
  velocityBefore_ = Velocity();
  if (m_IsKinematic || !solver_->isActive()) return;
  if (IsBeingMoved()) {
    // Put back by AfterStep, so that the speed needed for the move doesn't stay with the body.
    keptVelocity_ = velocityBefore_;
    keptAngularVelocity_ = AngularVelocity();
    if (turnTo_) {
      btVector3 way, turn;
      // Both transforms have no position, so way is 0 and goes unused.
      btTransformUtil::calculateVelocity(btTransform(ToSolver(Rotation())), btTransform(ToSolver(*turnTo_)),
                                         seconds, way, turn);
      solver_->setAngularVelocity(turn);
    }
    // The speed that gets there in this one step: 2 metres in 0.02 seconds make 100 a second.
    // Whatever is in the way can still stop the body.
    if (moveTo_) solver_->setLinearVelocity(ToSolver((*moveTo_ - Position()) / seconds));
  }
  if (!moveTo_) {
    const Vector3& gravity = PhysicsSettings3D::Current().gravity;
    if (m_UseGravity && IsFinite(gravity))
      solver_->applyCentralForce(ToSolver(gravity * (1 / solver_->getInvMass())));
    // The factor removes speed along frozen axes. Drag 2 over 0.02 seconds leaves 0.96 of the
    // rest; strong drag stops the body but can't turn it back.
    const btVector3 along = solver_->getLinearVelocity() * solver_->getLinearFactor();
    solver_->setLinearVelocity(along * Clamp01(1 - m_Drag * seconds));
  }
  // Drag or the limit on spin would make a turn miss its goal.
  if (IsBeingMoved()) return;
  btVector3 spin = solver_->getAngularVelocity() * Clamp01(1 - m_AngularDrag * seconds);
  float speed = spin.length(), most = MaxAngularVelocity();
  // Shortened along its own axis: a spin of 10 with a limit of 7 is multiplied by 0.7.
  solver_->setAngularVelocity(speed > most ? spin * (most / speed) : spin);
}

void Rigidbody3D::AfterStep() {
  if (!IsBeingMoved()) return;
  // Read before the reset. A body that was only turned keeps the linear speed it gained by falling
  // or being pushed, whereas the spin is restored in either case.
  const bool wasMoved = moveTo_.has_value();
  moveTo_.reset();
  turnTo_.reset();
  if (m_IsKinematic) return;
  if (wasMoved) solver_->setLinearVelocity(ToSolver(keptVelocity_));
  solver_->setAngularVelocity(ToSolver(keptAngularVelocity_));
}

// --- Motion

Vector3 Rigidbody3D::Velocity() const {
  // While enabled the solver's value counts; velocity_ serves a disabled body.
  return solver_ ? FromSolver(solver_->getLinearVelocity()) : velocity_;
}
void Rigidbody3D::SetVelocity(const Vector3& velocity) {
  if (!Accepts({velocity.x, velocity.y, velocity.z}, "velocity")) return;
  velocity_ = velocity;
  // The solver finds a kinematic body's speed from its moves, so this one is merely remembered.
  if (!solver_ || m_IsKinematic) return;
  solver_->setLinearVelocity(ToSolver(velocity));
  WakeUp();
}
Vector3 Rigidbody3D::AngularVelocity() const {
  return solver_ ? FromSolver(solver_->getAngularVelocity()) : angularVelocity_;
}
void Rigidbody3D::SetAngularVelocity(const Vector3& velocity) {
  if (!Accepts({velocity.x, velocity.y, velocity.z}, "spin")) return;
  angularVelocity_ = velocity;
  if (!solver_ || m_IsKinematic) return;
  solver_->setAngularVelocity(ToSolver(velocity));
  WakeUp();
}
Vector3 Rigidbody3D::PointVelocity(const Vector3& worldPoint) const {
  // A spin of (0, 2, 0) adds (0, 0, -2) at a point 1 along x from the centre of mass.
  return Velocity() + Cross(AngularVelocity(), worldPoint - WorldCenterOfMass());
}

// The two questions divide the modes: whether the value is multiplied by the mass first, and
// whether it acts at once or over the step. kVelocityChange answers yes to both.
static bool IgnoresMass(ForceMode3D mode) {
  return mode == ForceMode3D::kVelocityChange || mode == ForceMode3D::kAcceleration;
}
static bool IsImpulse(ForceMode3D mode) {
  return mode == ForceMode3D::kImpulse || mode == ForceMode3D::kVelocityChange;
}

void Rigidbody3D::AddForce(const Vector3& force, ForceMode3D mode) {
  // At the centre of mass the arm is 0, so the body gets no spin.
  AddForceAtPosition(force, WorldCenterOfMass(), mode);
}
void Rigidbody3D::AddForceAtPosition(const Vector3& force, const Vector3& worldPoint, ForceMode3D mode) {
  if (!solver_ || m_IsKinematic ||
      !Accepts({force.x, force.y, force.z, worldPoint.x, worldPoint.y, worldPoint.z}, "force"))
    return;
  // Before mass and centre are read, as a waiting rebuild may change both.
  SyncWorld();
  // Where mass is to be ignored it is multiplied in, since Bullet divides by it: a velocity change
  // of 3 on mass 2 becomes an impulse of 6, which gives 3 again.
  btVector3 strength = ToSolver(force * (IgnoresMass(mode) ? 1 / solver_->getInvMass() : 1)),
            arm = ToSolver(worldPoint - WorldCenterOfMass());
  if (IsImpulse(mode))
    solver_->applyImpulse(strength, arm);
  else
    solver_->applyForce(strength, arm);
  WakeUp();
}
void Rigidbody3D::AddTorque(const Vector3& torque, ForceMode3D mode) {
  if (!solver_ || m_IsKinematic || !Accepts({torque.x, torque.y, torque.z}, "torque")) return;
  SyncWorld();
  btVector3 strength = ToSolver(torque);
  // The same for turning, with the inertia in world axes in the place of the mass.
  if (IgnoresMass(mode)) strength = solver_->getInvInertiaTensorWorld().inverse() * strength;
  if (IsImpulse(mode))
    solver_->applyTorqueImpulse(strength);
  else
    solver_->applyTorque(strength);
  WakeUp();
}

// A disabled body counts as asleep.
bool Rigidbody3D::IsSleeping() const { return !solver_ || !solver_->isActive(); }
void Rigidbody3D::WakeUp() {
  if (solver_) solver_->activate(true);
}
void Rigidbody3D::Sleep() {
  // Kinematic bodies have to stay awake, as PhysicsWorld3D::Put sees to. The speeds are cleared so
  // that the body doesn't go on with them when it is woken.
  if (!solver_ || m_IsKinematic) return;
  solver_->setLinearVelocity({0, 0, 0});
  solver_->setAngularVelocity({0, 0, 0});
  solver_->forceActivationState(ISLAND_SLEEPING);
}

const std::vector<Collider3D*>& Rigidbody3D::AttachedColliders() const {
  // Takes in colliders that have come or gone since the last Sync. The list returned is the body's
  // own and changes with it, so copy it before altering colliders in a loop.
  SyncWorld();
  return colliders_;
}

}  // namespace engine
