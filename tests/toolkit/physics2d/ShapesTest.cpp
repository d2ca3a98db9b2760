/*
 * Feeds the B2D calls good, odd and broken input and checks what comes back: handles, runs of
 * fixtures, masses, positions and ray hits. The bodies and the world come from the fixture class,
 * which also collects complaints in lines. A refused shape shows as a handle that is false. A run
 * is a first fixture with a count, so the tests follow it through the body's own list. Where
 * contacts or falling matter, a test lets time pass with Seconds and then measures positions.
 */
#include "tests/toolkit/physics2d/B2DTest.h"
#include "toolkit/physics2d/spare/B2DFixtures.h"

TEST_F(B2DTest, BadShapesAreRefusedWithALine) {
  BodyHandle body = Body({});
  // The masses below depend on this density of 1.
  ShapeDef def(1);
  auto polygon = [&](std::vector<Vector2> corners) { return B2D::AddPolygonShape(body, corners, def); };
  std::vector<Vector2> round;
  // The corners stand 0.7 radians apart and the last is at 5.6, short of a full turn. They are
  // thus distinct, in order and convex, which leaves their number as the only thing to refuse.
  for (int i = 0; i < 9; ++i) round.push_back({std::cos(0.7f * i), std::sin(0.7f * i)});
  // The shapes are tried while the table is being built, so by the loop below every complaint has
  // been made. The hollow one has its corner (1, 0.5) under the line from (2, 2) to (0, 0), which
  // dents the outline.
  struct {
    const char* what;
    FixtureHandle fixture;
  } cases[] = {
      {"sliver", polygon({{0, 0}, {1, 0}, {2, 0.0001f}})},
      {"one point", polygon({{1, 1}, {1, 1}, {1, 1}})},
      {"no number", polygon({{0, 0}, {1, 0}, {NAN, 1}})},
      {"endless", polygon({{0, 0}, {1, 0}, {0, INFINITY}})},
      {"none", polygon({})},
      {"hollow", polygon({{0, 0}, {2, 0}, {2, 2}, {1, 0.5f}})},
      {"nine corners", polygon(round)},
      {"flat box", B2D::AddBoxShape(body, 1, 0, {}, 0, def)},
      {"box nowhere", B2D::AddBoxShape(body, 1, 1, {0, NAN}, 0, def)},
      {"circle", B2D::AddCircleShape(body, NAN, def)},
      {"dot", B2D::AddCircleShape(body, 0, def)},
      {"edge", B2D::AddEdgeShape(body, {1, 1}, {1, 1}, def)},
      {"triangles",
       B2D::AddTriangleFixtures(body, {{0, 0}, {1, 0}, {2, 0}}, {1, 0, 0}, {0, 1, 0}, def).first},
  };
  for (auto& c : cases) EXPECT_FALSE(c.fixture) << c.what;
  // One line for each refusal: a silent one or a doubled one would both show here.
  EXPECT_EQ(lines.size(), std::size(cases));
  EXPECT_EQ(B2D::GetFixtureCount(body), 0);

  // Mirrored ones are as good as others.
  lines.clear();
  // The sizes are half extents: 2 wide times 1 high at density 1 gives the mass of 2, whatever the
  // sign of the width.
  EXPECT_TRUE(B2D::AddBoxShape(body, -1, 0.5f, {}, 0, def));
  EXPECT_NEAR(B2D::GetMass(body), 2, 1e-4f);
  EXPECT_TRUE(polygon({{0, 1}, {1, 0}, {0, 0}}));
  EXPECT_TRUE(B2D::AddCircleShape(body, -1, def));

  // A crumb far from its body's middle, as cuts leave them.
  BodyHandle crumb = Body({0, 30});
  // The legs are 0.02 long but lie 50 from the body's origin. Inertia taken about the origin is
  // nearly all due to that distance, so with floats little or nothing may be left once it is
  // subtracted.
  EXPECT_TRUE(B2D::AddPolygonShape(crumb, {{50, 0}, {50.02f, 0}, {50, 0.02f}}, def));
  EXPECT_TRUE(B2D::AddPolygonShape(crumb, {{50, 1}, {50.02f, 1}, {50, 1.02f}}, def));
  B2D::DestroyShape(B2D::GetFixtureList(crumb));

  // Strange materials don't hurt either.
  ShapeDef odd(-1);
  odd.friction = NAN;
  odd.restitution = -INFINITY;
  BodyHandle light = Body({0, 9});
  B2D::AddCircleShape(light, 1, odd);
  // A circle of radius 1 and density 1 would weigh about 3.14. The 1 is what a body gets when its
  // shapes give it no mass.
  EXPECT_EQ(B2D::GetMass(light), 1);
  B2D::SetLinearVelocity(light, {NAN, 0});
  B2D::SetTransform(light, {0, 1e30f}, 0);
  B2D::SetGravity(world, {0, -1});
  Seconds(1);
  // One second at a gravity of 1 is a fall of a half, from 9 to 8.5. The body can only be there if
  // the broken velocity and the far position were both turned down.
  EXPECT_NEAR(B2D::GetPosition(light).y, 8.5f, 0.05f);
  EXPECT_EQ(lines.size(), 2u);
}

TEST_F(B2DTest, TrianglesMakeOneRunPlacedByTheRows) {
  BodyHandle body = Body({10, 0});
  FixtureHandle before = B2D::AddCircleShape(body, 0.1f, ShapeDef(1));
  std::vector<Vector2> triangles = {{0, 0}, {1, 0}, {1, 1}, {0, 0}, {1, 1}, {0, 1}, {0, 0}, {1, 1}, {1, 1}};
  // The rows turn x into 2x + 1 and y into 2y within the body, which itself stands at x = 10. So
  // the corner (1, 1) ends at (13, 2). The third triangle repeats a corner and has no area, hence
  // two fixtures from three triangles.
  FixtureRun run = B2D::AddTriangleFixtures(body, triangles, {2, 0, 1}, {0, 2, 0}, ShapeDef(1));
  EXPECT_EQ(run.count, 2);
  EXPECT_EQ(B2D::GetFixtureList(body), run.first);
  // New fixtures go to the front of the list: two steps from the run's first one lead past the run
  // to the older circle.
  EXPECT_EQ(B2D::IterateFixtures(B2D::IterateFixtures(run.first)), before);

  // The square lies at 11..13, 0..2.
  Vector2 hit;
  EXPECT_TRUE(B2D::RayCastFixtureList(run, {12.8f, 5}, {12.8f, -5}, hit));
  EXPECT_EQ(hit, Vector2(12.8f, 2));
  // A start inside counts as a hit at the start. Were it passed over, the ray would go on to the
  // other triangle and report the shared diagonal at (12, 1).
  EXPECT_TRUE(B2D::RayCastFixtureList(run, {12.5f, 0.5f}, {11.1f, 1.9f}, hit));  // from the inside
  EXPECT_EQ(hit, Vector2(12.5f, 0.5f));
  EXPECT_FALSE(B2D::RayCastFixtureList(run, {10, 5}, {10, -5}, hit));  // another shape of the body

  B2D::RemoveFixtureListFromBody(run);
  B2D::RemoveFixtureListFromBody(run);  // by then gone
  EXPECT_FALSE(run.first);
  EXPECT_EQ(B2D::GetFixtureCount(body), 1);
  EXPECT_TRUE(before);
}

TEST_F(B2DTest, QuestionsSeeShapesAndNotTheirBounds) {
  BodyHandle ball = Ball({0, 0}, 1), other = Ball({1.5f, 1.5f}, 1);
  auto at = [&](Vector2 p) {
    return B2D::QueryAABB(world, p - Vector2(0.001f, 0.001f), p + Vector2(0.001f, 0.001f));
  };
  EXPECT_EQ(at({0.2f, 0.2f}), std::vector{ball});
  // This point is inside the ball's bounding square but about 1.34 from its centre, beyond the
  // radius of 1.
  EXPECT_TRUE(at({0.95f, -0.95f}).empty());
  // The centres are about 2.12 apart, more than both radii together, though the bounding squares
  // overlap.
  EXPECT_FALSE(B2D::TestOverLap(ball, other));
  B2D::SetTransform(other, {1.5f, 0}, 0);
  Vector2 a, b;
  ASSERT_TRUE(B2D::TestOverLap(ball, other, &a, &b));
  // With centres at 0 and 1.5 the balls share the stretch from 0.5 to 1. Both points must lie
  // there, near the line between the centres, give or take 0.05.
  for (Vector2 p : {a, b})
    EXPECT_TRUE(p.x >= 0.45f && p.x <= 1.05f && std::abs(p.y) < 0.1f) << p.x << " " << p.y;
  B2D::DestroyBody(other);
  EXPECT_FALSE(B2D::TestOverLap(ball, other));
}

TEST_F(B2DTest, MasksOf32BitsAndGroupsSayWhoTouches) {
  struct {
    // Two shapes touch if each one's category is in the other's mask. An equal group other than 0
    // overrules that: above 0 they always touch, below 0 never. Unequal groups, such as -1 and -2,
    // leave it to the masks. Bit 20 would be lost if masks were cut to 16 bits.
    int32_t categoryA, maskA, groupA, categoryB, maskB, groupB;
    bool touch;
  } cases[] = {
      {1, 2, 0, 2, 1, 0, true},
      {1, 1, 0, 2, 0xFFFF, 0, false},
      {1 << 20, -1, 0, 1, 1 << 20, 0, true},
      {1 << 20, -1, 0, 1, 0xFFFF, 0, false},
      {1, -1, -1, 1, -1, -1, false},
      {1, 0, 3, 1, 0, 3, true},
      {1, -1, -1, 1, -1, -2, true},
  };
  for (auto& c : cases) {
    BodyHandle a = Ball({0, 0}), b = Ball({0.3f, 0});
    B2D::SetFilterData(B2D::GetFixtureList(a), c.categoryA, c.maskA, c.groupA);
    B2D::SetFilterData(B2D::GetFixtureList(b), c.categoryB, c.maskB, c.groupB);
    Seconds(1);
    // Balls that touch are pushed from 0.3 to about 1 apart within the second, the others stay
    // where they were. The number printed is the row of the table.
    EXPECT_EQ(B2D::GetPosition(b).x - B2D::GetPosition(a).x > 0.9f, c.touch) << &c - cases;
    B2D::DestroyBody(a);
    B2D::DestroyBody(b);
  }
}

TEST_F(B2DTest, ARunMovesToAnotherBodyAsItIs) {
  BodyHandle from = Body({0, 0}), to = Body({10, 0});
  ShapeDef def(2);
  def.groupIndex = -1;
  B2D::AddCircleShape(from, 1, def);
  B2D::AddEdgeShape(from, {0, 0}, {1, 0}, def);
  const FixtureHandle box = B2D::AddBoxShape(from, 1, 1, {}, 0, def);
  // Taken before the move, as afterwards this body has no shapes left to compare with.
  const std::vector<Vector2> outline = B2DFixtures::GetFixturesVertices(from);
  EXPECT_EQ(outline.size(), 16u + 2 + 4);

  // Flat ones can't be; then all stays.
  EXPECT_FALSE(B2DFixtures::MoveBodyFromTo({box, 3}, {1, 0, 0}, {0, 0, 0}, to).first);
  // The row of zeros would press the box to no height. The refusal has to come before anything is
  // taken from the old body.
  EXPECT_EQ(B2D::GetFixtureCount(from), 3);
  const float mass = B2D::GetMass(from);
  const FixtureRun moved = B2DFixtures::MoveBodyFromTo({box, 3}, {1, 0, 5}, {0, 1, 0}, to);
  EXPECT_EQ(moved.count, 3);
  EXPECT_EQ(B2D::GetFixtureCount(from), 0);
  // The rows only shift, so areas stay: about 6.28 for the circle and 8 for the box at density 2,
  // and nothing for the edge.
  EXPECT_NEAR(B2D::GetMass(to), mass, 1e-3f);
  const std::vector<Vector2> now = B2DFixtures::GetFixturesVerticesFromFixtureList(moved);
  ASSERT_EQ(now.size(), outline.size());
  // Vertices are in the space of their body, so they differ by the 5 of the row and not by the 15
  // the shapes travelled in the world. Comparing by index also demands that the run kept its
  // order.
  for (size_t i = 0; i < now.size(); ++i) EXPECT_LT(Distance(now[i], outline[i] + Vector2(5, 0)), 1e-4f) << i;

  // The box lies at 14..16 now, behind a ball.
  const FixtureHandle ball = B2D::GetFixtureList(Ball({12, 0}));
  EXPECT_TRUE(B2DFixtures::TestPoint(moved.first, {15.9f, 0.9f}));
  // The box's middle is at (5, 0) within its body; that this misses shows that points are meant in
  // the world.
  EXPECT_FALSE(B2DFixtures::TestPoint(moved.first, {5, 0}));
  B2DFixtures::Hit hit;
  EXPECT_TRUE(B2DFixtures::RayCastShape(moved.first, {10, 0.5f}, {20, 0.5f}, 1, hit));
  EXPECT_NEAR(hit.point.x, 14, 0.02f);
  EXPECT_EQ(hit.normal, Vector2(-1, 0));
  // The ray is 10 long, so 0.3 of it ends at 13, short of the box's side at 14.
  EXPECT_FALSE(B2DFixtures::RayCastShape(moved.first, {10, 0.5f}, {20, 0.5f}, 0.3f, hit));
  // Hits may come in any order. Returning the fraction cuts the ray off there, so that later calls
  // can only be nearer ones and the last hit kept is the nearest.
  B2DFixtures::RayCast(world, {10, 0.1f}, {20, 0.1f}, [&](const B2DFixtures::Hit& met) {
    hit = met;
    return met.fraction;
  });
  EXPECT_EQ(hit.fixture, ball);
}
