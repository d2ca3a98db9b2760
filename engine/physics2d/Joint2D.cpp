/*
 * Keeps one solver joint between the body of the object and the connected body, or the ground of
 * the world. Setters only raise flags through Rebuild and Retune and tell the world; Update then
 * compares the flags and both bodies with what the joint was made for, and remakes or tunes it.
 * AfterStep reads the forces of the step and destroys the component when they exceed its limits.
 */
#include "engine/physics2d/Joint2D.h"

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/physics2d/PhysicsWorld2D.h"

namespace engine {

void Joint2D::Fields(FieldVisitor& f) {
  f("m_ConnectedBody", m_ConnectedBody);
  f("m_EnableCollision", m_EnableCollision);
  f("m_BreakForce", m_BreakForce);
  f("m_BreakTorque", m_BreakTorque);
}

void Joint2D::OnEnable() {
  Owner().GetOrAdd<Rigidbody2D>();
  PhysicsWorld2D::Get().Add(*this);
  Rebuild();
}

void Joint2D::OnDisable() {
  Drop();
  PhysicsWorld2D::Get().Remove(*this);
}

Rigidbody2D* Joint2D::Body() const { return Get<Rigidbody2D>().Get(); }

void Joint2D::SetConnectedBody(Ref<Rigidbody2D> body) {
  m_ConnectedBody = std::move(body);
  // Forgets the former body; otherwise passing none would count as a destroyed body and not as a
  // joint to the world.
  connected_ = false;
  Rebuild();
}

bool Joint2D::Holds() const {
  Ready();
  return solver_ != nullptr;
}
Vector2 Joint2D::ReactionForce() const { return solver_ ? force_ : Vector2(); }

void Joint2D::Rebuild() {
  rebuild_ = true;
  Retune();
}
void Joint2D::Retune() {
  retune_ = true;
  if (PhysicsWorld2D* world = PhysicsWorld2D::Existing()) world->SetChanged();
}
void Joint2D::Ready() const {
  if (PhysicsWorld2D* world = PhysicsWorld2D::Existing()) world->Sync();
}

void Joint2D::Update() {
  // Stays set once a body was seen. If that body is destroyed later, the other end becomes none
  // and not the ground.
  connected_ |= static_cast<bool>(m_ConnectedBody);
  Rigidbody2D* body = Body();
  b2Body* own = body && !Destroyed() ? body->Solver() : nullptr;
  b2Body* other = m_ConnectedBody ? m_ConnectedBody->Solver()
                  : connected_    ? nullptr
                                  : &PhysicsWorld2D::Get().Ground();
  if (rebuild_ || own != own_ || other != other_) {
    Drop();
    // Taken only for a new pair of bodies, so moving an anchor keeps it. With angles 0.5 and 0.2
    // it stays 0.3 however far they turn afterwards.
    if (own && other && (own != own_ || other != other_)) restAngle_ = other->GetAngle() - own->GetAngle();
    own_ = own;
    other_ = other;
    // Has to follow Drop, which raises the flag again. If Make then returns none, it isn't tried
    // again until something changes.
    rebuild_ = false;
    retune_ = true;
    if (own && other && own != other) solver_ = Make(*own, *other);
    if (solver_) solver_->GetUserData().pointer = reinterpret_cast<uintptr_t>(this);
  }
  if (solver_ && retune_) {
    Tune(*solver_);
    // A sleeping body wouldn't react to the new values.
    for (b2Body* end : {solver_->GetBodyA(), solver_->GetBodyB()}) end->SetAwake(true);
  }
  retune_ = false;
}

void Joint2D::Drop() {
  if (solver_) PhysicsWorld2D::Get().Solver().DestroyJoint(solver_);
  solver_ = nullptr;
  rebuild_ = true;
}

static constexpr int kMostWildSteps = 10;

void Joint2D::AfterStep(float seconds) {
  if (!solver_) return;
  force_ = FromSolver(solver_->GetReactionForce(1 / seconds));
  torque_ = solver_->GetReactionTorque(1 / seconds);
  // One sum tests all three, since an infinite or NaN term leaves it not finite. Nine such steps
  // in a row each rebuild the joint; the tenth gives it up.
  if (!std::isfinite(force_.x + force_.y + torque_)) {
    if (++wildSteps_ < kMostWildSteps) return Rebuild();  // a fresh start
    Log::Warning("A joint fights others beyond all bounds and is given up.", this);
  } else {
    wildSteps_ = 0;
    Read(*solver_);
    if (force_.Length() <= m_BreakForce && std::abs(torque_) <= m_BreakTorque) return;
  }
  Drop();
  Destroy(this);
}

void AnchoredJoint2D::Fields(FieldVisitor& f) {
  Joint2D::Fields(f);
  f("m_Anchor", m_Anchor);
  f("m_ConnectedAnchor", m_ConnectedAnchor);
  f("m_AutoConfigureConnectedAnchor", m_AutoConfigureConnectedAnchor);
}

Vector2 AnchoredJoint2D::ConnectedAnchor() const {
  Ready();
  return m_ConnectedAnchor;
}

b2Joint* AnchoredJoint2D::Make(b2Body& own, b2Body& other) {
  const SceneObject* connected = ConnectedBody() ? &ConnectedBody()->Owner() : nullptr;
  Vector2 anchor = Owner().TransformPoint(m_Anchor).XY();
  if (m_AutoConfigureConnectedAnchor)
    m_ConnectedAnchor =
        connected ? connected->InverseTransformPoint({anchor.x, anchor.y, connected->Position().z}).XY()
                  : anchor;
  Vector2 otherAnchor = connected ? connected->TransformPoint(m_ConnectedAnchor).XY() : m_ConnectedAnchor;
  if (!InReach(anchor) || !InReach(otherAnchor)) return nullptr;
  return Make(own, other, anchor, otherAnchor);
}

}  // namespace engine
