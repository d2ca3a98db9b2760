/*
 * Moves fixtures from one body to another and answers questions about them: points inside, hits of
 * rays, and outlines. A run, which is a first handle and a count, is turned into a list of handles
 * by FixturesOf before work begins. A move builds all new shapes with AddTo from the old corners,
 * and takes the old fixtures away only once the new ones exist. Corners are in the body's own
 * coordinates.
 */
#include "toolkit/physics2d/spare/B2DFixtures.h"

#include "engine/core/Log.h"
#include "toolkit/physics2d/Solver.h"

namespace Toolkit {

using namespace engine;

namespace {

std::vector<FixtureHandle> FixturesOf(const FixtureRun& run) {
  std::vector<FixtureHandle> fixtures;
  for (FixtureHandle at = run.first; at && static_cast<int>(fixtures.size()) < run.count;
       at = B2D::IterateFixtures(at))
    fixtures.push_back(at);
  return fixtures;
}

// Density and bits come from the record, where AddFixture keeps them; the rest comes from the
// solver.
ShapeDef DefOf(const SolverFixture& fixture) {
  ShapeDef def(fixture.density);
  def.restitution = fixture.solver->GetRestitution();
  def.friction = fixture.solver->GetFriction();
  def.sensor = fixture.solver->IsSensor();
  def.catogoryBits = fixture.categoryBits;
  def.maskBits = fixture.maskBits;
  def.groupIndex = fixture.groupIndex;
  return def;
}

void AddTo(Shapes2D& shapes, const b2Shape& shape, const std::vector<Vector2>& corners) {
  if (shape.GetType() == b2Shape::e_polygon) return shapes.AddFilled(corners);
  // A circle is taken from its true centre and radius; the corners passed for it are just an
  // outline.
  if (shape.GetType() == b2Shape::e_circle)
    return shapes.AddCircle(FromSolver(static_cast<const b2CircleShape&>(shape).m_p), shape.m_radius);
  const b2EdgeShape& edge = static_cast<const b2EdgeShape&>(shape);
  if (!edge.m_oneSided) return shapes.AddLine(corners);
  shapes.AddLink(FromSolver(edge.m_vertex0), corners[0], corners[1], FromSolver(edge.m_vertex3));
}

}  // namespace

FixtureRun B2DFixtures::MoveBodyFromTo(const FixtureRun& run, const Vector3& row1, const Vector3& row2,
                                       BodyHandle toBody) {
  SolverBody* to = Find(toBody);
  if (!to || to->world.Refuses("MoveBodyFromTo")) return {};
  const std::vector<FixtureHandle> fixtures = FixturesOf(run);
  Shapes2D shapes({{row1.x, row2.x}, {row1.y, row2.y}, {row1.z, row2.z}});
  for (FixtureHandle fixture : fixtures)
    AddTo(shapes, *Find(fixture)->solver->GetShape(), GetFixtureVertices(fixture));
  // Shapes and fixtures are matched by index below, so a shape too few or too many stops the move
  // while nothing is changed yet.
  if (shapes.items.size() != fixtures.size()) {
    Log::Error("MoveBodyFromTo: nothing is moved, " + shapes.problem + ".");
    return {};
  }
  FixtureRun moved;
  // The solver puts new fixtures at the head of the list, so adding from the back keeps the order:
  // A, B, C go in as C, B, A, and moved.first is the new A.
  for (size_t i = fixtures.size(); i-- > 0;)
    moved = {AddFixture(*to->solver, *shapes.items[i].shape, DefOf(*Find(fixtures[i]))), moved.count + 1};
  // Must follow the loop, which still reads the old fixtures. It weighs the old body itself, so
  // only the new one is left to weigh.
  B2D::RemoveFixtureListFromBody(run);
  Weigh(*to->solver);
  return moved;
}

bool B2DFixtures::TestPoint(FixtureHandle fixture, Vector2 point) {
  SolverFixture* found = Find(fixture);
  return found && found->solver->TestPoint(ToSolver(point));
}

bool B2DFixtures::RayCastShape(FixtureHandle fixture, Vector2 from, Vector2 to, float maxFraction, Hit& hit) {
  SolverFixture* found = Find(fixture);
  if (!found || !AreNumbers("RayCastShape", {from.x, from.y, to.x, to.y, maxFraction})) return false;
  b2RayCastOutput output;
  if (!found->solver->RayCast(&output, {ToSolver(from), ToSolver(to), maxFraction}, 0)) return false;
  // The fraction is a part of the whole way, not of the part up to maxFraction: from (0, 0) to
  // (10, 0) with maxFraction 0.5, a shape met at x = 4 gives 0.4, and one at x = 6 is missed.
  hit = {fixture, from + (to - from) * output.fraction, FromSolver(output.normal), output.fraction};
  return true;
}

void B2DFixtures::RayCast(WorldHandle world, Vector2 from, Vector2 to,
                          const std::function<float(const Hit&)>& answer) {
  SolverWorld* found = Find(world);
  // The solver ends the program over a way without length.
  if (!found || !((to - from).SqrLength() > 0) || !AreNumbers("RayCast", {from.x, from.y, to.x, to.y}))
    return;
  struct Asker : b2RayCastCallback {
    explicit Asker(const std::function<float(const Hit&)>& answer) : answer(answer) {}
    float ReportFixture(b2Fixture* fixture, const b2Vec2& point, const b2Vec2& normal,
                        float fraction) override {
      // What the caller returns steers the solver: 0 ends the cast, the fraction shortens it to
      // this hit, and 1 goes on unchanged. Hits needn't come in order of distance.
      return answer({Of(*fixture).self, FromSolver(point), FromSolver(normal), fraction});
    }
    const std::function<float(const Hit&)>& answer;
  } asker(answer);
  found->solver.RayCast(&asker, ToSolver(from), ToSolver(to));
}

std::vector<Vector2> B2DFixtures::GetFixtureVertices(FixtureHandle fixture) {
  constexpr int kCircleCorners = 16;
  SolverFixture* found = Find(fixture);
  if (!found) return {};
  const b2Shape& shape = *found->solver->GetShape();
  std::vector<Vector2> corners;
  if (shape.GetType() == b2Shape::e_polygon) {
    const b2PolygonShape& polygon = static_cast<const b2PolygonShape&>(shape);
    for (int i = 0; i < polygon.m_count; ++i) corners.push_back(FromSolver(polygon.m_vertices[i]));
  } else if (shape.GetType() == b2Shape::e_edge) {
    const b2EdgeShape& edge = static_cast<const b2EdgeShape&>(shape);
    corners = {FromSolver(edge.m_vertex1), FromSolver(edge.m_vertex2)};
  } else {
    const Vector2 center = FromSolver(static_cast<const b2CircleShape&>(shape).m_p);
    for (int i = 0; i < kCircleCorners; ++i) {
      // Corner 4 of 16 is a quarter turn, which lies at center + (0, radius).
      const float angle = 2 * kPi * static_cast<float>(i) / kCircleCorners;
      corners.push_back(center + Vector2(std::cos(angle), std::sin(angle)) * shape.m_radius);
    }
  }
  return corners;
}

std::vector<Vector2> B2DFixtures::GetFixturesVertices(BodyHandle body) {
  return GetFixturesVerticesFromFixtureList({B2D::GetFixtureList(body), B2D::GetFixtureCount(body)});
}

std::vector<Vector2> B2DFixtures::GetFixturesVerticesFromFixtureList(const FixtureRun& run) {
  std::vector<Vector2> all;
  for (FixtureHandle fixture : FixturesOf(run)) {
    const std::vector<Vector2> corners = GetFixtureVertices(fixture);
    // Nothing marks where one shape ends: a box and an edge give 6 points in a row.
    all.insert(all.end(), corners.begin(), corners.end());
  }
  return all;
}

}  // namespace Toolkit
