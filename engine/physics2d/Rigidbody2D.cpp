/*
 * Keeps a scene object and its solver body in step, in both directions. ReadPlace takes a moved
 * object into the solver during the world's Sync, and WritePlace returns the result after a step;
 * seenPlace_ and the written place tell them what is news, so that neither answers the other's
 * writes. ApplySettings passes the serialized fields on. Mass is put off: a change raises
 * massChanged_, and the next Sync calls ApplyMass. The solver body lives from OnEnable to
 * OnDisable.
 */
#include "engine/physics2d/Rigidbody2D.h"

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/physics2d/PhysicsSettings2D.h"
#include "engine/physics2d/PhysicsWorld2D.h"

namespace engine {

Rigidbody2D::~Rigidbody2D() = default;

void Rigidbody2D::Fields(FieldVisitor& f) {
  f("m_BodyType", m_BodyType);
  f("m_Simulated", m_Simulated);
  f("m_UseAutoMass", m_UseAutoMass);
  f("m_Mass", m_Mass);
  f("m_Drag", m_Drag);
  f("m_AngularDrag", m_AngularDrag);
  f("m_GravityScale", m_GravityScale);
  f("m_FreezeRotation", m_FreezeRotation);
  f("m_Continuous", m_Continuous);
  f("m_Material", m_Material);
  f.Operation("WakeUp", this, &Rigidbody2D::WakeUp);
  f.Operation("Sleep", this, &Rigidbody2D::Sleep);
}

// --- In and out of the world

void Rigidbody2D::OnEnable() {
  PhysicsWorld2D& world = PhysicsWorld2D::Get();
  b2BodyDef def;
  def.type = b2_dynamicBody;
  solver_ = world.Solver().CreateBody(&def);
  // The new solver body stands at the origin; with the old version kept, ReadPlace would skip an
  // object that hasn't moved since.
  seenPlace_ = 0;
  world.Add(*this);
  OnParentChanged();
  ApplySettings();
  massChanged_ = true;
  ReadPlace();
  solver_->SetLinearVelocity(ToSolver(velocity_));
  solver_->SetAngularVelocity(angularVelocity_);
}

// Colliders let go first, because DestroyBody frees the fixtures they point to. Joints on the body
// die with it, and the world's listener tells their owners. Remove comes last, as it may drop the
// world.
void Rigidbody2D::OnDisable() {
  PhysicsWorld2D& world = PhysicsWorld2D::Get();
  while (!colliders_.empty()) colliders_.back()->Detach();
  world.Solver().DestroyBody(solver_);
  solver_ = nullptr;
  velocity_ = {};
  angularVelocity_ = 0;
  moveTo_.reset();
  world.SetChanged();
  world.Remove(*this);
}

// Counts the bodies on the objects above, disabled ones too. WriteBack sorts by this number.
void Rigidbody2D::OnParentChanged() {
  bodiesAbove_ = 0;
  for (SceneObject* at = Owner().Parent(); at; at = at->Parent())
    for (Component* component : at->Components())
      bodiesAbove_ += dynamic_cast<Rigidbody2D*>(component) != nullptr;
  RegroupColliders();
}

void Rigidbody2D::RegroupColliders() {
  for (const Ref<Collider2D>& collider : GetAllBelow<Collider2D>()) collider->regroup_ = true;
  // Existing rather than Get, which would make a world just to tell it something.
  if (PhysicsWorld2D* world = PhysicsWorld2D::Existing()) world->SetChanged();
}

bool Rigidbody2D::Accepts(std::initializer_list<float> values, const char* what) const {
  for (float value : values)
    if (!InReach(value)) {
      Log::Warning(std::string("A body is given a ") + what + " that no body can have; it keeps its own.",
                   this);
      return false;
    }
  return true;
}

// --- Settings

void Rigidbody2D::ApplySettings() {
  if (!solver_) return;
  static constexpr b2BodyType types[] = {b2_dynamicBody, b2_kinematicBody, b2_staticBody};
  b2BodyType type = types[Clamp(static_cast<int>(m_BodyType), 0, 2)];
  // Compared before the setters run. A change of type or fixed rotation makes the solver work out
  // the mass by itself from the fixtures, so ours has to be given again.
  massChanged_ |= type != solver_->GetType() || m_FreezeRotation != solver_->IsFixedRotation();
  solver_->SetType(type);
  solver_->SetFixedRotation(m_FreezeRotation);
  solver_->SetBullet(m_Continuous);
  solver_->SetEnabled(m_Simulated);
  // Only a real change wakes the body; asleep, it wouldn't feel the new gravity.
  if (solver_->GetGravityScale() != m_GravityScale && std::isfinite(m_GravityScale)) {
    solver_->SetGravityScale(m_GravityScale);
    solver_->SetAwake(true);
  }
  solver_->SetLinearDamping(m_Drag > 0 ? m_Drag : 0);
  solver_->SetAngularDamping(m_AngularDrag > 0 ? m_AngularDrag : 0);
  if (massChanged_) PhysicsWorld2D::Get().SetChanged();
}

void Rigidbody2D::SetBodyType(BodyType2D type) {
  m_BodyType = type;
  ApplySettings();
}

void Rigidbody2D::SetSimulated(bool simulated) {
  m_Simulated = simulated;
  ApplySettings();
}

void Rigidbody2D::SetMaterial(Ref<PhysicsMaterial2D> material) {
  m_Material = std::move(material);
  for (Collider2D* collider : colliders_) collider->Changed();
}

// --- Mass

void Rigidbody2D::ApplyMass() {
  massChanged_ = false;
  // The other types have no mass in the solver; ApplySettings raises the flag again when the type
  // changes back.
  if (solver_->GetType() != b2_dynamicBody) return;
  std::vector<b2MassData> parts;
  for (Collider2D* collider : colliders_)
    for (size_t i = 0; i < collider->fixtures_.size(); ++i) {
      // Density 2 with a share of 0.5 gives 1. Zero, negative and NaN become 1e-5 below, so the
      // fixtures' masses don't add up to nothing.
      float density = collider->m_Density * collider->shares_[i];
      collider->fixtures_[i]->GetShape()->ComputeMass(&parts.emplace_back(),
                                                      density > 1e-5f ? std::min(density, 1e5f) : 1e-5f);
    }
  // 0 asks GiveMass for the sum of the parts. A set mass is at least 1e-4, so an m_Mass of 0 isn't
  // taken for automatic.
  GiveMass(*solver_, parts, m_UseAutoMass ? 0 : Clamp(m_Mass, 1e-4f, 1e9f), center_);
}

static void SyncWorld() {
  if (PhysicsWorld2D* world = PhysicsWorld2D::Existing()) world->Sync();
}

float Rigidbody2D::Mass() const {
  SyncWorld();
  return m_UseAutoMass && solver_ ? solver_->GetMass() : m_Mass;
}
void Rigidbody2D::SetMass(float mass) {
  if (!Accepts({mass}, "mass")) return;
  m_Mass = mass;
  massChanged_ = true;
  if (solver_) PhysicsWorld2D::Get().SetChanged();
}
void Rigidbody2D::SetUseAutoMass(bool automatic) {
  m_UseAutoMass = automatic;
  // The same mass again, for the flag and the SetChanged that come with it.
  SetMass(m_Mass);
}
Vector2 Rigidbody2D::CenterOfMass() const {
  SyncWorld();
  return solver_ ? FromSolver(solver_->GetLocalCenter()) : center_.value_or(Vector2());
}
void Rigidbody2D::SetCenterOfMass(Vector2 center) {
  if (!Accepts({center.x, center.y}, "centre of mass")) return;
  center_ = center;
  SetMass(m_Mass);
}
Vector2 Rigidbody2D::WorldCenterOfMass() const {
  SyncWorld();
  return solver_ ? FromSolver(solver_->GetWorldCenter()) : Position();
}

// --- Place

void Rigidbody2D::ReadPlace() {
  uint32_t version = Owner().PlaceVersion();
  if (version == seenPlace_) return;
  seenPlace_ = version;
  Vector2 position = Owner().Position().XY();
  Quaternion rotation = Owner().Rotation();
  float turn = FlatAngle(rotation);
  // seenPlace_ is taken already, so a bad place is looked at once per version, and refused_ holds
  // back further warnings until a good place comes.
  if (!InReach(position) || !std::isfinite(turn)) {
    if (!refused_)
      Log::Warning("A body's object is where no body can be; the body stays where it was.", this);
    refused_ = true;
    return;
  }
  refused_ = false;
  tilted_ = rotation.x != 0 || rotation.y != 0;
  // Takes the turn about z off the rotation and keeps the rest for WritePlace. An object tilted 30
  // degrees about x, then turned 90 about z, leaves the 30 in tilt_; at a solver angle of 100 it
  // is written as 100 about z times that tilt.
  if (tilted_) tilt_ = Quaternion{0, 0, -std::sin(turn / 2), std::cos(turn / 2)} * rotation;
  // The solver's angle counts full turns while FlatAngle stays within half a turn, hence the
  // remainder: 7 and 0.717 radians are the same. Moving the body for mere rounding would wake it.
  bool same = (position - FromSolver(solver_->GetPosition())).SqrLength() < 1e-12f &&
              std::abs(std::remainder(turn - solver_->GetAngle(), 2 * kPi)) < 1e-5f;
  if (same) return;
  // What lay against the body has to wake too, or it could sleep on in mid-air.
  for (b2ContactEdge* edge = solver_->GetContactList(); edge; edge = edge->next) edge->other->SetAwake(true);
  solver_->SetTransform(ToSolver(position), turn);
  solver_->SetAwake(true);
  writtenPosition_ = position;
  writtenTurn_ = turn;
}

// Half the angle whose sine and cosine are known.
static Quaternion TurnAboutZ(const b2Rot& turn) {
  // At 90 degrees w = sqrt(0.5) = 0.707 and z = 1 / (2 * 0.707) = 0.707. Towards half a turn w
  // goes to 0 and is no good as a divisor, so z is found first there.
  if (turn.c > -0.9f) {
    float w = std::sqrt((1 + turn.c) / 2);
    return {0, 0, turn.s / (2 * w), w};
  }
  float z = std::sqrt((1 - turn.c) / 2);
  return {0, 0, z, turn.s / (2 * z)};
}

void Rigidbody2D::WritePlace() {
  const b2Transform& place = solver_->GetTransform();
  bool moved = place.p.x != writtenPosition_.x || place.p.y != writtenPosition_.y ||
               solver_->GetAngle() != writtenTurn_;
  // A carried body that the solver left still is written all the same if its object's place has
  // changed; otherwise it would ride along with its parent.
  if (!moved && (bodiesAbove_ == 0 || seenPlace_ == Owner().PlaceVersion())) return;
  writtenPosition_ = FromSolver(place.p);
  writtenTurn_ = solver_->GetAngle();
  SceneObject& object = Owner();
  Quaternion turn = TurnAboutZ(place.q);
  if (tilted_) turn = turn * tilt_;
  object.SetPosition({place.p.x, place.p.y, object.Position().z});
  object.SetRotation(turn);
  // Taken after the writes, so that the next ReadPlace doesn't bring them back in; the colliders
  // likewise.
  seenPlace_ = object.PlaceVersion();
  for (Collider2D* collider : colliders_) collider->seenPlace_ = collider->Owner().PlaceVersion();
}

Vector2 Rigidbody2D::Position() const { return Owner().Position().XY(); }
// Moves the object only; the solver gets it from ReadPlace at the next Sync.
void Rigidbody2D::SetPosition(Vector2 position) {
  if (Accepts({position.x, position.y}, "position"))
    Owner().SetPosition({position.x, position.y, Owner().Position().z});
}
float Rigidbody2D::Rotation() const { return FlatAngle(Owner().Rotation()) * kRadToDeg; }
// Turns by the difference about the world's z, which leaves the tilt: from 30 to 90 is a turn of
// 60.
void Rigidbody2D::SetRotation(float degrees) {
  if (Accepts({degrees}, "rotation"))
    Owner().SetRotation(Quaternion::AngleAxis(degrees - Rotation(), {0, 0, 1}) * Owner().Rotation());
}
void Rigidbody2D::MovePosition(Vector2 position) {
  if (Accepts({position.x, position.y}, "position")) moveTo_ = position;
}

// --- The step

void Rigidbody2D::BeforeStep(float seconds) {
  velocityBefore_ = FromSolver(solver_->GetLinearVelocity());
  if (moveTo_) {
    keptVelocity_ = velocityBefore_;
    keptAngularVelocity_ = solver_->GetAngularVelocity();
    solver_->SetGravityScale(0);
    solver_->SetLinearDamping(0);
    solver_->SetAngularDamping(0);
    // The speed that covers the way in one step: from x = 1 to 3 in 0.02 s is 100. Gravity and
    // damping are off because they would make it miss.
    solver_->SetLinearVelocity((1 / seconds) * (ToSolver(*moveTo_) - solver_->GetPosition()));
    return;
  }
  const PhysicsSettings2D& settings = PhysicsSettings2D::Current();
  // Both are measured per step, as the limits are. A speed of 600 over 0.02 s makes a way of 12; a
  // limit of 10 scales it by 10/12 to 500. A limit of 0 or less is none.
  float way = velocityBefore_.Length() * seconds,
        turn = std::abs(solver_->GetAngularVelocity()) * seconds * kRadToDeg;
  if (way > settings.maxTranslationSpeed && settings.maxTranslationSpeed > 0)
    solver_->SetLinearVelocity(settings.maxTranslationSpeed / way * solver_->GetLinearVelocity());
  if (turn > settings.maxRotationSpeed && settings.maxRotationSpeed > 0)
    solver_->SetAngularVelocity(settings.maxRotationSpeed / turn * solver_->GetAngularVelocity());
}

// Joints that fight each other can drive the numbers past all bounds: the body stops at its last good place.
void Rigidbody2D::Calm() {
  solver_->SetTransform(ToSolver(writtenPosition_), writtenTurn_);
  ForgetSpeed(*solver_);
  // ForgetSpeed switches the type, which makes the solver replace the mass.
  massChanged_ = true;
  PhysicsWorld2D::Get().SetChanged();
  PhysicsWorld2D::Get().SetWild();
}

void Rigidbody2D::AfterStep() {
  if (!IsSound(*solver_)) Calm();
  if (!moveTo_) return;
  if (solver_->GetType() != b2_dynamicBody)  // arrives, however far it was
    solver_->SetTransform(ToSolver(*moveTo_), solver_->GetAngle());
  moveTo_.reset();
  // The speed of the move mustn't linger, so the body goes on with the one it had. ApplySettings
  // then restores the gravity and damping that BeforeStep switched off.
  solver_->SetLinearVelocity(ToSolver(keptVelocity_));
  solver_->SetAngularVelocity(keptAngularVelocity_);
  ApplySettings();
}

// --- Motion

Vector2 Rigidbody2D::Velocity() const {
  return solver_ ? FromSolver(solver_->GetLinearVelocity()) : velocity_;
}
void Rigidbody2D::SetVelocity(Vector2 velocity) {
  if (!Accepts({velocity.x, velocity.y}, "velocity")) return;
  velocity_ = velocity;
  if (solver_) solver_->SetLinearVelocity(ToSolver(velocity));
}
float Rigidbody2D::AngularVelocity() const {
  return (solver_ ? solver_->GetAngularVelocity() : angularVelocity_) * kRadToDeg;
}
void Rigidbody2D::SetAngularVelocity(float degrees) {
  if (!Accepts({degrees}, "spin")) return;
  angularVelocity_ = degrees * kDegToRad;
  if (solver_) solver_->SetAngularVelocity(angularVelocity_);
}

void Rigidbody2D::AddForce(Vector2 force, ForceMode2D mode) {
  AddForceAtPosition(force, WorldCenterOfMass(), mode);
}
void Rigidbody2D::AddForceAtPosition(Vector2 force, Vector2 worldPoint, ForceMode2D mode) {
  if (!solver_ || !Accepts({force.x, force.y, worldPoint.x, worldPoint.y}, "force")) return;
  // The force must meet the body's present mass and place. On a mass of 2, an impulse of 6 adds 3
  // to the speed at once, a force of 6 adds 0.06 over a step of 0.02 s.
  SyncWorld();
  if (mode == ForceMode2D::kForce)
    solver_->ApplyForce(ToSolver(force), ToSolver(worldPoint), true);
  else
    solver_->ApplyLinearImpulse(ToSolver(force), ToSolver(worldPoint), true);
}
void Rigidbody2D::AddTorque(float torque, ForceMode2D mode) {
  if (!solver_ || !Accepts({torque}, "torque")) return;
  SyncWorld();
  if (mode == ForceMode2D::kForce)
    solver_->ApplyTorque(torque, true);
  else
    solver_->ApplyAngularImpulse(torque, true);
}

bool Rigidbody2D::IsAwake() const { return solver_ && solver_->IsAwake(); }
void Rigidbody2D::WakeUp() {
  if (solver_) solver_->SetAwake(true);
}
void Rigidbody2D::Sleep() {
  if (solver_) solver_->SetAwake(false);
}

}  // namespace engine
