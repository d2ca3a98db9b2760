/*
 * Keeps the solver's side of a collider in step with its scene object, and answers ray and sphere
 * casts. Most events just set changed_ or regroup_; Update acts on them later: it joins a body,
 * remakes the shape if the scale or the flags ask for it, then passes on the place. A shape that
 * stands alone gets a solver object of its own, any other is left to its body, which is told to
 * rebuild. Casts go past the solver and work from ClosestPoint unless a shape overrides Cast.
 */
#include "engine/physics3d/Collider3D.h"

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/physics3d/PhysicsWorld3D.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "engine/physics3d/Sweep.h"

namespace engine {

void PhysicsMaterial3D::Fields(FieldVisitor& f) {
  f("m_Friction", friction);
  f("m_Bounciness", bounciness);
}

Collider3D::Collider3D() = default;

Collider3D::~Collider3D() {
  // The others hold raw pointers back to this one; left there, their own destructors would later
  // reach into freed memory.
  for (Collider3D* other : ignored_) std::erase(other->ignored_, this);
}

void Collider3D::Fields(FieldVisitor& f) {
  f("m_IsTrigger", m_IsTrigger);
  f("m_Material", m_Material);
}

// --- Its place in the world

void Collider3D::OnEnable() {
  regroup_ = true;
  PhysicsWorld3D::Get().Add(*this);
  Changed();
}
void Collider3D::OnDisable() { PhysicsWorld3D::Get().Remove(*this); }

void Collider3D::OnParentChanged() {
  regroup_ = true;
  Changed();
}

void Collider3D::SetIsTrigger(bool trigger) {
  if (m_IsTrigger == trigger) return;
  m_IsTrigger = trigger;
  regroup_ = true;
  Changed();
}

void Collider3D::Changed() {
  changed_ = true;
  boundsPlace_ = 0;
  if (PhysicsWorld3D* world = PhysicsWorld3D::Existing()) world->SetChanged();
}

// While regroup_ is set, body_ may be out of date, so this climbs from the own object to the root
// and takes the first body that has a solver's object. It doesn't store what it finds; Attach
// does.
Rigidbody3D* Collider3D::AttachedBody() const {
  if (!regroup_) return body_;
  for (SceneObject* at = &Owner(); at; at = at->Parent())
    for (Component* component : at->Components())
      if (auto* body = dynamic_cast<Rigidbody3D*>(component); body && body->Solver()) return body;
  return nullptr;
}

bool Collider3D::StandsAlone() const { return m_IsTrigger || !body_ || body_->IsKinematic(); }

void Collider3D::Attach() {
  Rigidbody3D* body = AttachedBody();
  Detach();
  body_ = body;
  regroup_ = false;
  changed_ = true;
  // A body's object hears of contacts too, so a new body can change the answer to whether anybody
  // listens.
  listening_ = {};
  if (body_) body_->colliders_.push_back(this);
}

// The world has to give up alone_ before it is freed, and alone_ has to go before made_, whose
// shape it points to. With a body, the shape is handed to LetGo instead of being destroyed here.
void Collider3D::Detach() {
  if (alone_) PhysicsWorld3D::Get().Take(*alone_);
  alone_.reset();
  if (body_) {
    std::erase(body_->colliders_, this);
    body_->LetGo(std::move(made_));
  }
  body_ = nullptr;
  made_ = {};
  regroup_ = true;
}

void Collider3D::Update() {
  if (regroup_) Attach();
  if (layer_ != Owner().Layer()) {
    layer_ = Owner().Layer();
    PhysicsWorld3D::Get().LookAgain(*this);
  }
  if (!changed_ && seenPlace_ == Owner().PlaceVersion()) return;
  seenPlace_ = Owner().PlaceVersion();
  Vector3 scale = Owner().LossyScale();
  // Compared with the scale the shape was made at, not with the last one seen, so slow growth adds
  // up until it counts. At scale (1, 1, 1) the limit is a difference of about 0.00005.
  bool sameScale = (scale - scale_).SqrLength() <= 1e-9f * scale.SqrLength();
  if (changed_ || !sameScale) {
    scale_ = scale;
    MakeShape();
  }
  if (StandsAlone()) return PlaceAlone();
  Quaternion back = body_->Owner().Rotation().Inverse(), rotation = back * Owner().Rotation();
  Vector3 position = back * (Owner().Position() - body_->Owner().Position());
  // Rounding alone mustn't cause a rebuild. The slack is about 0.00003 near the body and 0.0003 at
  // 10 units from it, and for the turn about 0.16 degrees. The dot is taken without its sign
  // because q and -q are the same turn.
  bool same = (position - relativePosition_).SqrLength() <= 1e-9f * (1 + position.SqrLength()) &&
              std::abs(Dot(rotation, relativeRotation_)) > 1 - 1e-6f;
  if (same) return;
  relativePosition_ = position;
  relativeRotation_ = rotation;
  body_->rebuild_ = true;
}

void Collider3D::MakeShape() {
  changed_ = false;
  PhysicsWorld3D& world = PhysicsWorld3D::Get();
  if (alone_) world.Take(*alone_);
  alone_.reset();
  if (body_) {
    body_->LetGo(std::move(made_));
    body_->rebuild_ = true;
  }
  // Scaled away, as things that pop up are at first: nothing is there, and nothing is wrong.
  bool gone = std::min({std::abs(scale_.x), std::abs(scale_.y), std::abs(scale_.z)}) < 1e-5f;
  made_ = gone ? Made() : Make(scale_, !StandsAlone());
  if (made_.shape && !IsFinite(made_.offset)) {
    made_ = {};
    made_.problem = "its centre is no number";
  }
  if (!made_.problem.empty() && !refused_)
    Log::Warning(ClassName(typeid(*this)) + ": the shape is left out, " + made_.problem + ".", this);
  // Remembered so that a shape which stays bad is logged once, and again only after a good or
  // scaled away one came between.
  refused_ = !made_.problem.empty();
  if (!made_.shape) return;
  made_.shape->setUserPointer(this);
  if (!StandsAlone()) return;
  alone_ = std::make_unique<btRigidBody>(0.0f, nullptr, made_.shape.get());
  alone_->setUserPointer(this);
  alone_->setUserIndex(PhysicsWorld3D::kCollider);
  world.ApplyMaterial(*alone_, m_Material.Get());
  // Even a trigger on a body moved by forces is kinematic here: it is carried along by PlaceAlone,
  // not by the solver.
  int flags = body_ ? btCollisionObject::CF_KINEMATIC_OBJECT : btCollisionObject::CF_STATIC_OBJECT;
  alone_->setCollisionFlags(flags | (m_IsTrigger ? btCollisionObject::CF_NO_CONTACT_RESPONSE : 0));
  PlaceAlone();
  // PlaceAlone may have left this at the origin if the body is being moved; the solver would then
  // read a huge speed from the jump.
  alone_->setInterpolationWorldTransform(alone_->getWorldTransform());
  world.Put(*alone_);
}

void Collider3D::PlaceAlone() {
  if (!alone_) return;
  Quaternion rotation = Owner().Rotation();
  // The offset already contains the scale, so it needs just the turn. A place that is no number is
  // dropped below, and the last good one stays.
  Vector3 position = Owner().Position() + rotation * made_.offset;
  if (!IsFinite(position) || !IsFinite(rotation)) return;
  btTransform place(ToSolver(rotation), ToSolver(position));
  if (place == alone_->getWorldTransform()) return;
  alone_->setWorldTransform(place);
  if (!body_ || !body_->IsBeingMoved()) alone_->setInterpolationWorldTransform(place);  // else it pushes
  // There is no handle until the world has taken the object in, as during MakeShape.
  if (alone_->getBroadphaseHandle()) PhysicsWorld3D::Get().Moved(*alone_);
}

// --- Questions

const Bounds& Collider3D::KnownBounds() const {
  uint32_t place = Owner().PlaceVersion(), source = SourceVersion();
  if (boundsPlace_ != place || boundsSource_ != source) {
    bounds_ = GetBounds();
    boundsPlace_ = place;
    boundsSource_ = source;
  }
  return bounds_;
}

bool Collider3D::Cast(const Vector3& origin, const Vector3& way, float distance, float radius,
                      RaycastHit3D& hit, bool& inside) const {
  SweepHit touch;
  auto closest = [this](const Vector3& p) { return ClosestPoint(p); };
  if (!SweepBall(origin, way, distance, radius, closest, touch)) return false;
  hit.distance = touch.distance;
  hit.point = touch.point;
  hit.normal = touch.normal;
  inside = touch.inside;
  return true;
}

bool Collider3D::Query(const Ray& ray, float distance, float radius, bool fromInside,
                       RaycastHit3D& hit) const {
  // With a way of length 1, distances are in world units whatever the ray's direction measured.
  // The test on distance is written so that it refuses NaN but lets infinity through.
  Vector3 way = ray.direction.Normalized();
  if (way.SqrLength() == 0 || !IsFinite(way) || !IsFinite(ray.origin) || !(distance >= 0) ||
      !std::isfinite(radius))
    return false;
  hit = {};
  bool inside = false;
  if (!Cast(ray.origin, way, distance, std::abs(radius), hit, inside) || (inside && !fromInside))
    return false;
  hit.collider = const_cast<Collider3D*>(this);
  return true;
}

bool Collider3D::Raycast(const Ray& ray, float distance, RaycastHit3D& hit) const {
  return Query(ray, distance, 0, false, hit);
}
bool Collider3D::SphereCast(const Ray& ray, float radius, float distance, RaycastHit3D& hit) const {
  return Query(ray, distance, radius, false, hit);
}

bool Collider3D::Ignores(const Collider3D& other) const {
  return std::find(ignored_.begin(), ignored_.end(), &other) != ignored_.end();
}

}  // namespace engine
