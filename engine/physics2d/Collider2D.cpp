/*
 * Ties a collider component to Box2D fixtures and answers geometric questions about it. Changes
 * are only marked at first, by regroup_ for the body it belongs to and changed_ for its shapes.
 * Update then attaches it to the nearest Rigidbody2D above or to a still body of its own, and
 * rebuilds the fixtures if their place on that body differs. Bounds, casts and overlaps go through
 * ForEachShape, which brings the world up to date first. A part of a composite has no fixtures
 * itself.
 */
#include "engine/physics2d/Collider2D.h"

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/physics2d/Colliders2D.h"
#include "engine/physics2d/Physics2D.h"
#include "engine/physics2d/PhysicsSettings2D.h"
#include "engine/physics2d/PhysicsWorld2D.h"
#include "engine/physics2d/Rigidbody2D.h"

namespace engine {

void PhysicsMaterial2D::Fields(FieldVisitor& f) {
  f("m_Friction", friction);
  f("m_Bounciness", bounciness);
}

Collider2D::Collider2D() = default;

Collider2D::~Collider2D() {
  // The others hold plain pointers to this one, which would dangle.
  for (Collider2D* other : ignored_) std::erase(other->ignored_, this);
}

void Collider2D::Fields(FieldVisitor& f) {
  f("m_IsTrigger", m_IsTrigger);
  f("m_Offset", m_Offset);
  f("m_Density", m_Density);
  f("m_Material", m_Material);
  f("m_UsedByEffector", m_UsedByEffector);
  f("m_UsedByComposite", m_UsedByComposite);
}

// --- Its place in the world

void Collider2D::OnEnable() {
  regroup_ = changed_ = true;
  PhysicsWorld2D::Get().Add(*this);
  Changed();
}

void Collider2D::OnDisable() {
  Changed();
  PhysicsWorld2D::Get().Remove(*this);
}

void Collider2D::OnParentChanged() {
  // Another parent can mean another Rigidbody2D above.
  regroup_ = true;
  Changed();
}

void Collider2D::SetUsedByComposite(bool used) {
  Changed();  // the composite loses it
  m_UsedByComposite = used;
  // With the new flag set, Composite() can find the one that gains the shapes, and this call tells
  // it.
  Changed();
}

CompositeCollider2D* Collider2D::Composite() const {
  // A composite is never part of another, nor of itself.
  if (!m_UsedByComposite || dynamic_cast<const CompositeCollider2D*>(this)) return nullptr;
  for (SceneObject* at = &Owner(); at; at = at->Parent())
    for (Component* component : at->Components()) {
      auto* composite = dynamic_cast<CompositeCollider2D*>(component);
      if (composite && composite->IsActiveAndEnabled()) return composite;
    }
  return nullptr;
}

void Collider2D::Changed() {
  changed_ = true;
  if (CompositeCollider2D* composite = Composite()) composite->PartChanged();
  if (PhysicsWorld2D* world = PhysicsWorld2D::Existing()) world->SetChanged();
}

Rigidbody2D* Collider2D::AttachedBody() const {
  // body_ holds good only while regroup_ is unset; otherwise the parents are searched, starting at
  // the own object. A Rigidbody2D without a solver body is passed over.
  if (!regroup_) return body_;
  for (SceneObject* at = &Owner(); at; at = at->Parent())
    for (Component* component : at->Components())
      if (auto* body = dynamic_cast<Rigidbody2D*>(component); body && body->Solver()) return body;
  return nullptr;
}

void Collider2D::Attach() {
  Rigidbody2D* body = AttachedBody();
  regroup_ = false;
  // Finding no body twice is no change either, but the first time ground_ is still missing and has
  // to be made.
  if (body == body_ && (body || ground_)) return;
  Detach();
  body_ = body;
  changed_ = true;
  listening_ = {};
  if (body) {
    body->colliders_.push_back(this);
  } else {
    // A default definition is a static body, so a collider with no Rigidbody2D stands still in the
    // world.
    b2BodyDef still;
    ground_ = PhysicsWorld2D::Get().Solver().CreateBody(&still);
  }
}

void Collider2D::Detach() {
  // Fixtures go first: destroying ground_ would free them and leave fixtures_ with dead pointers.
  DropFixtures();
  if (body_) std::erase(body_->colliders_, this);
  if (ground_) PhysicsWorld2D::Get().Solver().DestroyBody(ground_);
  body_ = nullptr;
  ground_ = nullptr;
  regroup_ = true;
}

// Moving a static body by SetTransform does not wake what sleeps on it, which would then hang in
// the air.
static void WakeNeighbours(b2Body& body) {
  for (b2ContactEdge* edge = body.GetContactList(); edge; edge = edge->next) edge->other->SetAwake(true);
}

void Collider2D::Update() {
  if (regroup_) Attach();
  if (layer_ != Owner().Layer()) {
    layer_ = Owner().Layer();
    // A new layer needs no new shapes, only another look at which contacts are allowed.
    for (b2Fixture* fixture : fixtures_) fixture->Refilter();
  }
  if (!changed_ && seenPlace_ == Owner().PlaceVersion()) return;
  seenPlace_ = Owner().PlaceVersion();
  const Matrix4& toWorld = Owner().LocalToWorld();
  if (ground_) {
    Vector2 position = toWorld.Translation().XY();
    float angle = FlatAngle(Owner().Rotation());
    bool moved = position.x != ground_->GetPosition().x || position.y != ground_->GetPosition().y ||
                 angle != ground_->GetAngle();
    if (moved && InReach(position) && std::isfinite(angle)) {
      WakeNeighbours(*ground_);
      ground_->SetTransform(ToSolver(position), angle);
    }
  }
  // The place is taken relative to the solver body. A collider that moves along with its body
  // keeps its fixtures, while a change of scale or a shift against the body builds new ones.
  Place2D place = Place2D::Of(toWorld, Solver()->GetTransform());
  if (changed_ || !place_ || !place.Near(*place_)) MakeFixtures(place);
}

void Collider2D::DropFixtures() {
  for (b2Fixture* fixture : fixtures_) fixture->GetBody()->DestroyFixture(fixture);
  fixtures_.clear();
  shares_.clear();
  // The body's mass depends on its colliders' shapes, so it has to be worked out again.
  if (body_) body_->massChanged_ = true;
}

void Collider2D::MakeFixtures(const Place2D& place) {
  DropFixtures();
  // Marked as done even if nothing gets built below; otherwise Update would try again each time.
  changed_ = false;
  place_ = std::make_unique<Place2D>(place);
  if (Composite()) return;
  if (place.Gone()) return;
  Shapes2D shapes(place);
  AddShapes(shapes);
  // refused_ limits this to one warning until the shapes have been accepted again.
  if (!shapes.problem.empty() && !refused_)
    Log::Warning(std::string(ClassName(typeid(*this))) + ": a shape is left out, " + shapes.problem + ".",
                 this);
  refused_ = !shapes.problem.empty();

  // The collider's own material wins, then that of its body, then the usual values.
  const PhysicsMaterial2D* material = m_Material ? m_Material.Get()
                                      : body_    ? body_->Material().Get()
                                                 : nullptr;
  b2FixtureDef def;
  def.friction = std::max(0.0f, material ? material->friction : PhysicsMaterial2D::kUsualFriction);
  def.restitution = std::max(0.0f, material ? material->bounciness : 0);
  def.restitutionThreshold = PhysicsSettings2D::Current().velocityThreshold;
  def.isSensor = m_IsTrigger;
  // The way back from a fixture to its collider; AreaEffector2D reads it from contacts.
  def.userData.pointer = reinterpret_cast<uintptr_t>(this);
  for (const Shapes2D::Item& item : shapes.items) {
    def.shape = item.shape.get();
    // Box2D clones the shape, so the items may go at the end of this method. shares_ gets one
    // entry for each fixture, in the same order.
    fixtures_.push_back(Solver()->CreateFixture(&def));
    shares_.push_back(item.share);
  }
}

// --- Questions

template <class F>
void Collider2D::ForEachShape(const F& f) const {
  if (PhysicsWorld2D* world = PhysicsWorld2D::Existing()) world->Sync();
  for (b2Fixture* fixture : fixtures_) f(*fixture->GetShape(), fixture->GetBody()->GetTransform());
  // A collider without fixtures, such as a disabled one or a part of a composite, still gets an
  // answer: its shapes are built for this call, in world coordinates, hence the identity
  // transform.
  if (!fixtures_.empty()) return;
  b2Transform origin;
  origin.SetIdentity();
  Shapes2D shapes(Place2D::Of(Owner().LocalToWorld(), origin));
  AddShapes(shapes);
  for (const Shapes2D::Item& item : shapes.items) f(*item.shape, origin);
}

Bounds Collider2D::GetBounds() const {
  bool any = false;
  b2AABB all{};
  ForEachShape([&](const b2Shape& shape, const b2Transform& place) {
    b2AABB box;
    shape.ComputeAABB(&box, place, 0);
    // Box2D widens the boxes of polygons and edges by a thin skin, which is taken off again. For a
    // circle m_radius is the real radius and has to stay.
    b2Vec2 skin(shape.GetType() == b2Shape::e_circle ? b2Vec2(0, 0) : b2Vec2(shape.m_radius, shape.m_radius));
    box.lowerBound += skin;
    box.upperBound -= skin;
    if (any)
      all.Combine(box);
    else
      all = box;
    any = true;
  });
  Vector3 position = Owner().Position();
  if (!any) return {position, {}};
  return Bounds::MinMax({all.lowerBound.x, all.lowerBound.y, position.z},
                        {all.upperBound.x, all.upperBound.y, position.z});
}

bool Collider2D::OverlapPoint(Vector2 point) const {
  bool inside = false;
  ForEachShape([&](const b2Shape& shape, const b2Transform& place) {
    // An edge has no inside, so Box2D finds no point in it.
    inside |= shape.TestPoint(place, ToSolver(point));
  });
  return inside;
}

Vector2 Collider2D::ClosestPoint(Vector2 point) const {
  b2CircleShape spot;
  spot.m_p = ToSolver(point);
  b2Transform origin;
  origin.SetIdentity();
  // Stays the answer if there is no shape at all.
  Vector2 closest = point;
  float distance = INFINITY;
  ForEachShape([&](const b2Shape& shape, const b2Transform& place) {
    b2DistanceOutput gap = Gap(shape, place, spot, origin);
    if (gap.distance >= distance) return;
    distance = gap.distance;
    // A point inside a shape is its own closest point.
    closest = gap.distance > 0 ? FromSolver(gap.pointA) : point;
  });
  return closest;
}

bool Collider2D::Raycast(Vector2 origin, Vector2 direction, float distance, RaycastHit2D& hit) const {
  direction = direction.Normalized();
  distance = std::min(distance, kFarthest);
  // A zero direction stays zero when normalized. The negated comparison also turns away a distance
  // that is not a number.
  if (direction.SqrLength() == 0 || !InReach(origin) || !(distance >= 0)) return false;
  // The second point lies one unit along the ray, so fractions are distances: a hit 3 units away
  // has fraction 3.
  b2RayCastInput input{ToSolver(origin), ToSolver(origin + direction), distance};
  bool found = false;
  ForEachShape([&](const b2Shape& shape, const b2Transform& place) {
    b2RayCastOutput output{};
    bool inside = PhysicsSettings2D::Current().queriesStartInColliders && shape.TestPoint(place, input.p1);
    if (inside)
      output = {-ToSolver(direction), 0};
    else if (!shape.RayCast(&output, input, place, 0))
      return;
    // Shortens the ray for the shapes that follow, so a later hit can only replace this one if it
    // is no farther.
    input.maxFraction = output.fraction;
    found = true;
    hit.distance = output.fraction;
    hit.normal = FromSolver(output.normal);
  });
  if (!found) return false;
  hit.collider = const_cast<Collider2D*>(this);
  hit.point = origin + direction * hit.distance;
  hit.fraction = distance > 0 ? hit.distance / distance : 0;
  return true;
}

bool Collider2D::CircleCast(Vector2 origin, float radius, Vector2 direction, float distance,
                            RaycastHit2D& hit) const {
  direction = direction.Normalized();
  distance = std::min(distance, kFarthest);
  if (direction.SqrLength() == 0 || !InReach(origin) || !InReach(radius) || !(distance >= 0)) return false;
  b2CircleShape circle;
  circle.m_radius = std::abs(radius);
  b2ShapeCastInput input;
  input.proxyB.Set(&circle, 0);
  input.transformB.Set(ToSolver(origin), 0);
  // Covers the whole way, so lambda runs from 0 to 1: 0.25 of a distance of 10 is a hit at 2.5.
  input.translationB = ToSolver(direction * distance);
  float nearest = INFINITY;
  ForEachShape([&](const b2Shape& shape, const b2Transform& place) {
    input.proxyA.Set(&shape, 0);
    input.transformA = place;
    b2ShapeCastOutput output{};
    // A circle that touches at the start is answered without a cast: lambda stays 0, and the
    // normal points against the motion.
    if (Gap(shape, place, circle, input.transformB).distance <= 0) {
      if (!PhysicsSettings2D::Current().queriesStartInColliders) return;
      output.point = ToSolver(origin);
      output.normal = ToSolver(-direction);
    } else if (!b2ShapeCast(&output, &input)) {
      return;
    }
    if (output.lambda >= nearest) return;
    nearest = output.lambda;
    hit.point = FromSolver(output.point);
    hit.normal = FromSolver(output.normal);
  });
  // Still infinite if nothing was hit.
  if (nearest > 1) return false;
  hit.collider = const_cast<Collider2D*>(this);
  hit.fraction = nearest;
  hit.distance = nearest * distance;
  hit.centroid = origin + direction * hit.distance;
  return true;
}

bool Collider2D::Overlaps(const b2Shape& other, const b2Transform& otherPlace) const {
  bool overlap = false;
  ForEachShape([&](const b2Shape& shape, const b2Transform& place) {
    // Touching counts as overlapping. Once one shape does, the rest are not measured.
    overlap = overlap || Gap(shape, place, other, otherPlace).distance <= 0;
  });
  return overlap;
}

bool Collider2D::Overlaps(const Collider2D& other) const {
  bool overlap = false;
  // Pairs each shape of the other collider with each of this one.
  other.ForEachShape(
      [&](const b2Shape& shape, const b2Transform& place) { overlap = overlap || Overlaps(shape, place); });
  return overlap;
}

// Null before the first Attach and after Detach.
b2Body* Collider2D::Solver() const { return body_ ? body_->Solver() : ground_; }

float Collider2D::Area() const {
  float area = 0;
  b2Transform origin;
  origin.SetIdentity();
  Shapes2D shapes(Place2D::Of(Owner().LocalToWorld(), origin));
  AddShapes(shapes);
  for (const Shapes2D::Item& item : shapes.items) {
    b2MassData mass;
    // The share stands in for the density, so the mass is the area times the share: area 2 with
    // share 0.5 adds 1. Edges add nothing.
    item.shape->ComputeMass(&mass, item.share);
    area += mass.mass;
  }
  return area;
}

bool Collider2D::Ignores(const Collider2D& other) const {
  return std::find(ignored_.begin(), ignored_.end(), &other) != ignored_.end();
}

}  // namespace engine
