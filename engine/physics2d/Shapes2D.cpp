/*
 * Turns outlines, circles and lines into solver shapes, and holds geometry and mass helpers for
 * solver bodies. The Add methods run points through place_, append to items what the solver can
 * take, and otherwise put the reason in problem. AddPart swaps place_ while a nested collider adds
 * its own shapes to the same object.
 */
#include "engine/physics2d/Shapes2D.h"

#include "engine/physics2d/Collider2D.h"

namespace engine {

bool Place2D::Gone() const { return std::min(x.Length(), y.Length()) < 1e-4f; }

bool Place2D::Near(const Place2D& o) const {
  auto near = [](Vector2 a, Vector2 b) { return (a - b).SqrLength() <= 1e-9f * (1 + a.SqrLength()); };
  return near(x, o.x) && near(y, o.y) && near(origin, o.origin);
}

Place2D Place2D::Of(const Matrix4& toWorld, const b2Transform& body) {
  const float* m = toWorld.m;
  auto turn = [&](float x, float y) { return FromSolver(b2MulT(body.q, b2Vec2(x, y))); };
  // Only the origin has the body's position taken off; the axes are directions.
  return {turn(m[0], m[1]), turn(m[4], m[5]), turn(m[12] - body.p.x, m[13] - body.p.y)};
}

b2DistanceOutput Gap(const b2Shape& a, const b2Transform& placeA, const b2Shape& b, const b2Transform& placeB,
                     Skin skin) {
  b2DistanceInput input;
  input.proxyA.Set(&a, 0);
  input.proxyB.Set(&b, 0);
  // Polygons and edges carry a thin skin that can be left out; a circle's radius is its real size
  // and stays.
  for (auto [proxy, shape] : {std::pair(&input.proxyA, &a), std::pair(&input.proxyB, &b)})
    if (skin == Skin::kIgnore && shape->GetType() != b2Shape::e_circle) proxy->m_radius = 0;
  input.transformA = placeA;
  input.transformB = placeB;
  input.useRadii = true;
  b2SimplexCache cache;
  cache.count = 0;
  b2DistanceOutput output;
  b2Distance(&output, &cache, &input);
  return output;
}

void GiveMass(b2Body& body, const std::vector<b2MassData>& parts, float mass,
              const std::optional<Vector2>& at) {
  float sum = 0, inertia = 0;
  b2Vec2 center(0, 0);
  for (const b2MassData& part : parts) {
    sum += part.mass;
    center += part.mass * part.center;
  }
  if (!(mass > 0)) mass = sum > 0 ? sum : 1;  // a body without mass would hang in the air for good
  center = at ? ToSolver(*at) : sum > 0 ? (1 / sum) * center : b2Vec2(0, 0);
  // A part's inertia is given about the body's origin: it is moved to the part's own centre, then
  // to the common one. Two parts of mass 1 and own inertia 0.5 at x = 0 and 2 give centre 1 and
  // inertia 3, which a mass of 4 scales to 6.
  for (const b2MassData& part : parts)
    inertia += std::max(0.0f, part.I - part.mass * part.center.LengthSquared()) +
               part.mass * (part.center - center).LengthSquared();
  inertia = sum > 0 ? inertia * mass / sum : mass;
  float arm = mass * center.LengthSquared();
  // The solver wants the inertia about the origin and takes arm off again; the floor keeps
  // rounding from leaving nothing.
  b2MassData whole{mass, center, arm + std::max(inertia, 1e-5f * (arm + mass))};
  body.SetMassData(&whole);
}

bool IsSound(const b2Body& body) {
  b2Vec2 place = body.GetPosition(), speed = body.GetLinearVelocity();
  return std::isfinite(place.x + place.y + speed.x + speed.y + body.GetAngle() + body.GetAngularVelocity());
}
void ForgetSpeed(b2Body& body) {
  b2BodyType type = body.GetType();
  // SetType clears the speed on turning static but ignores a type the body has already, so a
  // static body has to pass through kinematic first. A mass set by hand is lost on the way.
  for (b2BodyType passing : {b2_kinematicBody, b2_staticBody, type}) body.SetType(passing);
}

float FlatAngle(const Quaternion& rotation) {
  if (rotation.z == 0) return 0;
  // A rotation and its negative are the same: z and w of -0.707 give -270 degrees, which becomes
  // 90.
  return std::remainder(2 * std::atan2(rotation.z, rotation.w), 2 * kPi);
}

Outline Shapes2D::Placed(const Outline& points) {
  Outline placed;
  placed.reserve(points.size());
  for (Vector2 p : points) {
    placed.push_back(place_.Point(p));
    // One point out of reach spoils the whole outline; callers know it by the empty result.
    if (!InReach(placed.back())) {
      problem = "a point of it is nowhere";
      return {};
    }
  }
  return placed;
}

void Shapes2D::AddFilled(const Outline& outline) {
  Outline placed = Placed(outline);
  if (placed.empty()) return;
  std::vector<Outline> pieces = ConvexPieces(std::move(placed));
  if (pieces.empty()) problem = "it has next to no area";
  for (const Outline& piece : pieces) AddConvex(piece);
}

// Filled in by hand: the solver's own way ends the program over corners that it finds too close or too
// straight.
void Shapes2D::AddConvex(const Outline& piece) {
  auto polygon = std::make_unique<b2PolygonShape>();
  polygon->m_count = static_cast<int32>(piece.size());
  Vector2 weighed;
  float area = 0;
  for (size_t i = 0; i < piece.size(); ++i) {
    // Taken from the first corner, to keep precision far from the origin. area adds up to twice
    // the real one: for (0,0), (3,0), (0,3) it is 9 and weighed is (9,9), so the centre is (1,1).
    // Corners must run counterclockwise for the normals to point outward.
    Vector2 here = piece[i] - piece[0], next = piece[(i + 1) % piece.size()] - piece[0];
    polygon->m_vertices[i] = ToSolver(piece[i]);
    polygon->m_normals[i] = ToSolver(Vector2(next.y - here.y, here.x - next.x).Normalized());
    float part = here.x * next.y - here.y * next.x;
    area += part;
    weighed += (here + next) * (part / 3);
  }
  polygon->m_centroid = ToSolver(piece[0] + weighed / area);
  items.push_back({std::move(polygon), 1});
}

void Shapes2D::AddCircle(Vector2 center, float radius, float share) {
  auto circle = std::make_unique<b2CircleShape>();
  circle->m_p = ToSolver(place_.Point(center));
  circle->m_radius = std::abs(radius) * place_.Scale();
  if (!InReach(FromSolver(circle->m_p)) || !InReach(circle->m_radius))
    problem = "its centre or radius is out of reach";
  else if (circle->m_radius < b2_linearSlop)
    problem = "it has next to no radius";
  else
    items.push_back({std::move(circle), share});
}

void Shapes2D::AddLine(const Outline& points) {
  Outline placed = Placed(points);
  size_t before = items.size();
  for (size_t i = 0, from = 0; i < placed.size(); ++i) {
    // Measured from the last corner used, so that short steps add up: with a slop of 0.005, points
    // at 0, 0.003 and 0.006 give one edge from 0 to 0.006.
    if (Distance(placed[from], placed[i]) <= b2_linearSlop) continue;
    auto edge = std::make_unique<b2EdgeShape>();
    edge->SetTwoSided(ToSolver(placed[from]), ToSolver(placed[i]));
    items.push_back({std::move(edge), 1});
    from = i;
  }
  if (items.size() == before && problem.empty()) problem = "it has next to no length";
}

void Shapes2D::AddLink(Vector2 before, Vector2 from, Vector2 to, Vector2 after) {
  Outline placed = Placed({before, from, to, after});
  if (placed.size() != 4) return;
  if (Distance(placed[1], placed[2]) <= b2_linearSlop) {
    if (problem.empty()) problem = "it has next to no length";
    return;
  }
  auto edge = std::make_unique<b2EdgeShape>();
  // The outer two points don't collide; they tell the solver how the line goes on, so that things
  // slide over the seams.
  edge->SetOneSided(ToSolver(placed[0]), ToSolver(placed[1]), ToSolver(placed[2]), ToSolver(placed[3]));
  items.push_back({std::move(edge), 1});
}

void Shapes2D::AddPart(const Place2D& place, const Collider2D& part) {
  Place2D whole = place_;
  auto turn = [&](Vector2 way) { return whole.x * way.x + whole.y * way.y; };
  // The axes leave out the whole's origin, the part's origin includes it: in a whole at x = 1
  // scaled by 2, a part at x = 3 lands at 1 + 2 * 3 = 7.
  place_ = {turn(place.x), turn(place.y), whole.Point(place.origin)};
  part.AddShapes(*this);
  // Put back, so that the next part starts from the same place.
  place_ = whole;
}

}  // namespace engine
