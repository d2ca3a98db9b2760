// Fixtures and questions of B2D.h.
#include "engine/core/Log.h"
#include "engine/physics2d/JointTuning.h"
#include "toolkit/physics2d/Solver.h"

namespace Toolkit {

using namespace engine;

// Works out the body's mass from all of its fixtures, with the density in each record, since
// AddFixture gives the solver none. Call it once fixtures are added or removed. Without fixtures
// it does nothing.
void Weigh(b2Body& body) {
  std::vector<b2MassData> parts;
  for (b2Fixture* fixture = body.GetFixtureList(); fixture; fixture = fixture->GetNext())
    fixture->GetShape()->ComputeMass(&parts.emplace_back(), Of(*fixture).density);
  if (!parts.empty()) GiveMass(body, parts);
}

static float DensityOf(float density) { return std::min(Strength(density), 1e5f); }

// Doesn't weigh the body: callers do that once, after their last fixture. The solver copies the
// shape, so the caller's may go afterwards.
FixtureHandle AddFixture(b2Body& body, const b2Shape& shape, const ShapeDef& def) {
  b2FixtureDef fixture;
  fixture.shape = &shape;
  fixture.restitution = Strength(def.restitution);
  fixture.friction = Strength(def.friction);
  fixture.isSensor = def.sensor;
  auto record = std::make_unique<SolverFixture>(
      SolverFixture{{}, nullptr, DensityOf(def.density), def.catogoryBits, def.maskBits, def.groupIndex});
  // The solver copies the user data when it makes the fixture, so the record's address must be in
  // place first. Moving the unique_ptr later doesn't move the record.
  fixture.userData.pointer = reinterpret_cast<uintptr_t>(record.get());
  record->solver = body.CreateFixture(&fixture);
  return Handles<SolverFixture>::Add(std::move(record)).self;
}

// Shared end of the methods that add one shape. They answer a single handle, so exactly one item
// must have come out of shapes; with none or several, nothing is added and the reason is logged.
static FixtureHandle AddOne(const char* what, BodyHandle body, const Shapes2D& shapes, const ShapeDef& def) {
  SolverBody* found = Find(body);
  if (!found || found->world.Refuses(what)) return {};
  const char* problem = !shapes.problem.empty()    ? shapes.problem.c_str()
                        : shapes.items.size() != 1 ? "it isn't convex or has more than 8 corners"
                                                   : nullptr;
  if (!problem) {
    FixtureHandle made = AddFixture(*found->solver, *shapes.items[0].shape, def);
    Weigh(*found->solver);
    return made;
  }
  Log::Error(std::string(what) + ": a shape is left out, " + problem + ".");
  return {};
}

FixtureHandle B2D::AddBoxShape(BodyHandle body, float halfWidth, float halfHeight, Vector2 center,
                               float angle, const ShapeDef& def) {
  Vector2 right(std::cos(angle), std::sin(angle));
  // The box is a square from -1 to 1, put through a place whose axes are the turned half sizes.
  // With halfWidth 2, halfHeight 1, a quarter turn and centre (0, 0), corner (1, 1) lands at (-1,
  // 2).
  Shapes2D shapes({right * halfWidth, Vector2(-right.y, right.x) * halfHeight, center});
  shapes.AddFilled({{-1, -1}, {1, -1}, {1, 1}, {-1, 1}});
  return AddOne("AddBoxShape", body, shapes, def);
}

FixtureHandle B2D::AddCircleShape(BodyHandle body, float radius, const ShapeDef& def) {
  Shapes2D shapes(Place2D{});
  shapes.AddCircle({}, radius);
  return AddOne("AddCircleShape", body, shapes, def);
}

FixtureHandle B2D::AddEdgeShape(BodyHandle body, Vector2 from, Vector2 to, const ShapeDef& def) {
  Shapes2D shapes(Place2D{});
  shapes.AddLine({from, to});
  return AddOne("AddEdgeShape", body, shapes, def);
}

FixtureHandle B2D::AddConnectedEdgeShape(BodyHandle body, Vector2 from, Vector2 to, Vector2 before,
                                         Vector2 after, const ShapeDef& def) {
  Shapes2D shapes(Place2D{});
  shapes.AddLink(before, from, to, after);
  return AddOne("AddConnectedEdgeShape", body, shapes, def);
}

FixtureHandle B2D::AddPolygonShape(BodyHandle body, const std::vector<Vector2>& corners,
                                   const ShapeDef& def) {
  Shapes2D shapes(Place2D{});
  shapes.AddFilled(corners);
  if (corners.empty()) shapes.problem = "it has no corners";
  return AddOne("AddPolygonShape", body, shapes, def);
}

FixtureRun B2D::AddTriangleFixtures(BodyHandle body, const std::vector<Vector2>& triangles,
                                    const Vector3& row1, const Vector3& row2, const ShapeDef& def) {
  SolverBody* found = Find(body);
  if (!found || found->world.Refuses("AddTriangleFixtures")) return {};
  // The rows of the 2x3 matrix become columns: x axis, y axis, offset. Rows (2, 0, 5) and (0, 2,
  // 1) take (1, 1) to (7, 3).
  Shapes2D shapes({{row1.x, row2.x}, {row1.y, row2.y}, {row1.z, row2.z}});
  // One or two points left over at the end are ignored: 7 points make two triangles.
  for (size_t i = 0; i + 2 < triangles.size(); i += 3)
    shapes.AddFilled({triangles[i], triangles[i + 1], triangles[i + 2]});
  if (shapes.items.empty())
    Log::Error("AddTriangleFixtures: no shape is made, " +
               (shapes.problem.empty() ? "there are no triangles" : shapes.problem) + ".");
  FixtureRun run;
  // The solver puts a new fixture at the head of the body's list, so the last one made is the
  // run's first, and following the list from there reaches the others.
  for (const Shapes2D::Item& item : shapes.items)
    run = {AddFixture(*found->solver, *item.shape, def), run.count + 1};
  Weigh(*found->solver);
  return run;
}

void B2D::DestroyShape(FixtureHandle fixture) { RemoveFixtureListFromBody({fixture, 1}); }

// Destroys run.count fixtures from run.first on, or fewer if the body's list ends. In a list C, B,
// A, a run of 2 from C leaves A.
void B2D::RemoveFixtureListFromBody(const FixtureRun& run) {
  SolverFixture* found = Find(run.first);
  if (!found) return;
  b2Body& body = *found->solver->GetBody();
  // The lambda holds a copy of the run and looks its handle up again when called, so a fixture
  // that is gone by then is passed over.
  if (Of(body).world.Postponed([=] { RemoveFixtureListFromBody(run); })) return;
  b2Fixture* fixture = found->solver;
  for (int i = 0; i < run.count && fixture; ++i) {
    // Record and next are read while the fixture exists. The record is dropped after it, as the
    // solver can report ended contacts while destroying the fixture, whose user data still leads
    // to the record.
    SolverFixture& record = Of(*fixture);
    b2Fixture* next = fixture->GetNext();
    body.DestroyFixture(fixture);
    Handles<SolverFixture>::Drop(record);
    fixture = next;
  }
  Weigh(body);
}

// --- What they are like

BodyHandle B2D::GetBody(FixtureHandle fixture) {
  SolverFixture* found = Find(fixture);
  return found ? Of(*found->solver->GetBody()).self : BodyHandle();
}
static FixtureHandle HandleOf(b2Fixture* fixture) { return fixture ? Of(*fixture).self : FixtureHandle(); }
FixtureHandle B2D::GetFixtureList(BodyHandle body) {
  b2Body* solver = SolverOf(body);
  return solver ? HandleOf(solver->GetFixtureList()) : FixtureHandle();
}
FixtureHandle B2D::IterateFixtures(FixtureHandle fixture) {
  SolverFixture* found = Find(fixture);
  return found ? HandleOf(found->solver->GetNext()) : FixtureHandle();
}
int B2D::GetFixtureCount(BodyHandle body) {
  int count = 0;
  for (FixtureHandle f = GetFixtureList(body); f; f = IterateFixtures(f)) ++count;
  return count;
}
void B2D::SetSensor(FixtureHandle fixture, bool sensor) {
  SolverFixture* found = Find(fixture);
  if (!found) return;
  b2Body& body = *found->solver->GetBody();
  if (Of(body).world.Postponed([=] { SetSensor(fixture, sensor); })) return;
  found->solver->SetSensor(sensor);
  // Who sleeps in it must look at it anew: the solver ends the program over a solid that it has felt as a
  // sensor.
  for (b2ContactEdge* edge = body.GetContactList(); edge; edge = edge->next) edge->other->SetAwake(true);
}
// The mass doesn't follow at once: the new density counts at the next Weigh(), such as when a
// shape is added or removed.
void B2D::SetDensity(FixtureHandle fixture, float density) {
  if (SolverFixture* found = Find(fixture)) found->density = DensityOf(density);
}
void B2D::SetFriction(FixtureHandle fixture, float friction) {
  if (SolverFixture* found = Find(fixture)) found->solver->SetFriction(Strength(friction));
}
void B2D::SetRestitution(FixtureHandle fixture, float restitution) {
  if (SolverFixture* found = Find(fixture)) found->solver->SetRestitution(Strength(restitution));
}
void B2D::SetFilterData(FixtureHandle fixture, int32_t categoryBits, int32_t maskBits, int32_t groupIndex) {
  SolverFixture* found = Find(fixture);
  if (!found) return;
  found->categoryBits = categoryBits;
  found->maskBits = maskBits;
  found->groupIndex = groupIndex;
  // Makes the solver judge contacts that exist already once more; without it they would go on
  // under the old bits.
  found->solver->Refilter();
}

// --- Questions

static bool Overlap(b2Fixture& a, const b2Shape& shape, const b2Transform& place, Vector2* pointA = nullptr,
                    Vector2* pointB = nullptr) {
  // Asking for pointA also changes the measure: the shapes' skins are then included. A gap of
  // exactly zero counts as an overlap.
  b2DistanceOutput gap =
      Gap(*a.GetShape(), a.GetBody()->GetTransform(), shape, place, pointA ? Skin::kInclude : Skin::kIgnore);
  if (gap.distance > 0) return false;
  if (pointA) *pointA = FromSolver(gap.pointA);
  if (pointB) *pointB = FromSolver(gap.pointB);
  return true;
}

std::vector<BodyHandle> B2D::QueryAABB(WorldHandle world, Vector2 lower, Vector2 upper) {
  SolverWorld* found = Find(world);
  if (!found || !AreNumbers("QueryAABB", {lower.x, lower.y, upper.x, upper.y})) return {};
  // The solver tells whose bounds meet the box, and those are wider than the shapes.
  struct Gather : b2QueryCallback {
    bool ReportFixture(b2Fixture* fixture) override {
      // A body stands in the answer once for each of its fixtures that meets the box.
      if (Overlap(*fixture, box, place)) bodies.push_back(Of(*fixture->GetBody()).self);
      return true;
    }
    b2PolygonShape box;
    b2Transform place;
    std::vector<BodyHandle> bodies;
  } gather;
  Vector2 half = (upper - lower) * 0.5f;
  // A polygon needs some area. From (1, 1) to (5, 1) the half sizes are 2 and 0, so the box
  // reaches 0.001 up and down from (3, 1).
  gather.box.SetAsBox(std::max(1e-3f, half.x), std::max(1e-3f, half.y));
  gather.place.Set(ToSolver((lower + upper) * 0.5f), 0);
  found->solver.QueryAABB(&gather, {ToSolver(lower), ToSolver(upper)});
  return std::move(gather.bodies);
}

// Finds the hit nearest to the start. Each hit shortens the way for later fixtures: from (0, 0) to
// (10, 0), hits at 0.6 and then 0.3 leave 0.3, a shape at 0.5 is now out of reach, and hit becomes
// (3, 0). Without a hit, the caller's point isn't touched.
bool B2D::RayCastFixtureList(const FixtureRun& run, Vector2 from, Vector2 to, Vector2& hit) {
  if (!AreNumbers("RayCastFixtureList", {from.x, from.y, to.x, to.y})) return false;
  b2RayCastInput input{ToSolver(from), ToSolver(to), 1};
  b2RayCastOutput output;
  bool found = false;
  FixtureHandle fixture = run.first;
  for (int i = 0; i < run.count; ++i, fixture = IterateFixtures(fixture)) {
    SolverFixture* shape = Find(fixture);
    if (!shape) break;
    // The solver finds no hit for a ray that starts inside a solid shape, so the start is tested
    // by itself and counts as a hit at fraction 0.
    if (shape->solver->TestPoint(input.p1))
      input.maxFraction = 0;
    else if (shape->solver->RayCast(&output, input, 0))
      input.maxFraction = output.fraction;
    else
      continue;
    found = true;
  }
  if (found) hit = from + (to - from) * input.maxFraction;
  return found;
}

bool B2D::TestOverLapFixtures(FixtureHandle a, FixtureHandle b, Vector2* pointA, Vector2* pointB) {
  SolverFixture *first = Find(a), *second = Find(b);
  if (!first || !second) return false;
  const b2Transform& placeB = second->solver->GetBody()->GetTransform();
  b2AABB boundsA, boundsB;
  first->solver->GetShape()->ComputeAABB(&boundsA, first->solver->GetBody()->GetTransform(), 0);
  second->solver->GetShape()->ComputeAABB(&boundsB, placeB, 0);
  // Overlap() always gets these two, so skins count whether or not the caller wants points, and
  // the caller's own change only on success. Bounds are compared first because that costs less.
  Vector2 onA, onB;
  if (!b2TestOverlap(boundsA, boundsB) ||
      !Overlap(*first->solver, *second->solver->GetShape(), placeB, &onA, &onB))
    return false;
  if (pointA) *pointA = onA;
  if (pointB) *pointB = onB;
  return true;
}

bool B2D::TestOverLap(BodyHandle a, BodyHandle b, Vector2* pointA, Vector2* pointB) {
  for (FixtureHandle first = GetFixtureList(a); first; first = IterateFixtures(first))
    for (FixtureHandle second = GetFixtureList(b); second; second = IterateFixtures(second))
      if (TestOverLapFixtures(first, second, pointA, pointB)) return true;
  return false;
}

}  // namespace Toolkit
