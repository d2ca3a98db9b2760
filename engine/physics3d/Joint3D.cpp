/*
 * Ties a joint component to a Bullet constraint and keeps the two in step. Setters only mark what
 * is out of date and tell the world; Update does the work later, making the constraint anew or
 * just tuning it. Step prepares the joint before the solver runs, and AfterStep removes one that
 * broke. own_ and other_ are the ends that the present joint was made for, and own_ is null while
 * it holds nothing.
 */
#include "engine/physics3d/Joint3D.h"

#include "engine/core/Fields.h"
#include "engine/physics3d/PhysicsWorld3D.h"

namespace engine {

// Both are defined here because the header only declares btTypedConstraint, and unique_ptr needs
// the full type to delete it.
Joint3D::Joint3D() = default;
Joint3D::~Joint3D() = default;

void Joint3D::Fields(FieldVisitor& f) {
  f("m_ConnectedBody", m_ConnectedBody);
  f("m_Anchor", m_Anchor);
  f("m_AutoConfigureConnectedAnchor", m_AutoConfigureConnectedAnchor);
  f("m_ConnectedAnchor", m_ConnectedAnchor);
  f("m_EnableCollision", m_EnableCollision);
  f("m_BreakForce", m_BreakForce);
}

void Joint3D::OnEnable() {
  Owner().GetOrAdd<Rigidbody3D>();
  PhysicsWorld3D::Get().Add(*this);
  Rebuild();
}
void Joint3D::OnDisable() {
  Drop();
  PhysicsWorld3D::Get().Remove(*this);
}

Rigidbody3D* Joint3D::Body() const { return Get<Rigidbody3D>().Get(); }

void Joint3D::SetConnectedBody(Ref<Rigidbody3D> body) {
  m_ConnectedBody = std::move(body);
  // Update sets connected_ once it has seen a body. Clearing it lets an empty reference mean the
  // world again; if the body is destroyed instead, the flag stays and the joint lets go.
  connected_ = false;
  Rebuild();
}

static void SyncWorld() {
  if (PhysicsWorld3D* world = PhysicsWorld3D::Existing()) world->Sync();
}

bool Joint3D::Holds() const {
  SyncWorld();
  return own_ != nullptr;
}
Vector3 Joint3D::ConnectedAnchor() const {
  SyncWorld();
  return m_ConnectedAnchor;
}

void Joint3D::Rebuild() {
  rebuild_ = true;
  Retune();
}
void Joint3D::Retune() {
  retune_ = true;
  if (PhysicsWorld3D* world = PhysicsWorld3D::Existing()) world->SetChanged();
}

Vector3 Joint3D::WorldAnchor() const { return Owner().TransformPoint(m_Anchor); }
Vector3 Joint3D::WorldConnectedAnchor() const {
  return m_ConnectedBody ? m_ConnectedBody->Owner().TransformPoint(m_ConnectedAnchor) : m_ConnectedAnchor;
}

void Joint3D::Configure(Rigidbody3D& own, Rigidbody3D* other) {
  // The result goes into the field itself, so ConnectedAnchor() shows the value that was worked
  // out.
  if (m_AutoConfigureConnectedAnchor)
    m_ConnectedAnchor = other ? other->Owner().InverseTransformPoint(WorldAnchor()) : WorldAnchor();
  // Turns a world place into the body's own space. For an unrotated body at (2, 0, 0), an anchor
  // at (3, 0, 0) becomes (1, 0, 0).
  auto frame = [](Rigidbody3D* body, const Vector3& anchor, const Quaternion& orientation) -> Frame {
    if (!body) return {anchor, orientation};
    Quaternion back = body->Rotation().Inverse();
    return {back * (anchor - body->Position()), back * orientation};
  };
  // Both frames get the same orientation, so the pose of this moment is the joint's zero, from
  // which angles and limits count.
  Quaternion orientation = Orientation();
  ownFrame_ = frame(&own, WorldAnchor(), orientation);
  otherFrame_ = frame(other, WorldConnectedAnchor(), orientation);
}

void Joint3D::Update() {
  connected_ |= static_cast<bool>(m_ConnectedBody);
  Rigidbody3D *own = Body(), *other = m_ConnectedBody.Get();
  bool holds = !Destroyed() && own && own->Solver() && own != other &&
               (other ? other->Solver() != nullptr : !connected_);
  // Drop clears own_, so the comparison below sets rebuild_ and the frames are measured anew once
  // the ends are back.
  if (!holds) return Drop();
  rebuild_ |= own != own_ || other != other_;
  if (rebuild_ || remake_) {
    // With remake_ alone the constraint is made from the frames measured earlier, so any drift
    // since then does not become the new rest pose.
    if (rebuild_) Configure(*own, other);
    // Drop needs the old ends to undo their link, so the new ones are stored after it.
    Drop();
    own_ = own;
    other_ = other;
    rebuild_ = remake_ = false;
    retune_ = true;
    // From here on places are counted from the solver's middles.
    auto moved = [](Frame frame, Rigidbody3D* body) {
      return body ? Frame{frame.position - body->offset_, frame.rotation} : frame;
    };
    btRigidBody& end = other ? *other->Solver() : btTypedConstraint::getFixedBody();
    if (IsFinite(ownFrame_.position) && IsFinite(otherFrame_.position))
      solver_ = Make(*own->Solver(), end, moved(ownFrame_, own), moved(otherFrame_, other));
    // The false leaves Bullet's own switch for contacts between linked bodies unused. joined_
    // serves instead, which also works for a joint without a constraint.
    if (solver_) PhysicsWorld3D::Get().Solver().addConstraint(solver_.get(), false);
    if (other && !m_EnableCollision) {
      own->joined_.push_back(other);
      PhysicsWorld3D::Get().LookAgain(*own->Solver());
    }
  }
  if (!retune_) return;
  retune_ = false;
  if (solver_) Tune(*solver_);
  Wake();
}

void Joint3D::Drop() {
  // The solver keeps only a bare pointer, so the constraint must leave it before it is freed.
  if (solver_) PhysicsWorld3D::Get().Solver().removeConstraint(solver_.get());
  solver_.reset();
  if (own_ && other_)
    if (auto at = std::find(own_->joined_.begin(), own_->joined_.end(), other_); at != own_->joined_.end())
      own_->joined_.erase(at);
  // This must come before the ends are cleared, or a sleeping body would stay where the joint had
  // held it.
  Wake();
  own_ = other_ = nullptr;
}

void Joint3D::Wake() {
  for (Rigidbody3D* end : {own_, other_})
    if (end) end->WakeUp();
}

void Joint3D::Step(float seconds) {
  if (!own_) return;
  // Bullet compares impulses, not forces, so the limit depends on the step: a force of 600 at 1/60
  // second gives 10.
  if (solver_)
    solver_->setBreakingImpulseThreshold(std::isfinite(m_BreakForce) ? m_BreakForce * seconds
                                                                     : SIMD_INFINITY);
  BeforeStep(*own_->Solver(), other_ ? *other_->Solver() : btTypedConstraint::getFixedBody(), seconds);
}

void Joint3D::AfterStep() {
  // Bullet disables a constraint whose impulse passes the threshold, so a disabled one is a broken
  // one.
  if (!solver_ || solver_->isEnabled()) return;
  Drop();
  Destroy(this);
}

}  // namespace engine
