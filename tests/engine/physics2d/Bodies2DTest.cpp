/*
 * Checks rigid bodies in the flat world: how they come to rest, what they weigh, how they obey
 * commands, and what happens with a stopped clock or with shapes and numbers that can't be used. A
 * test puts colliders and bodies into the world, lets frames pass, and then compares positions,
 * speeds and the lines that were logged. The log is shared by the whole test, so one that counts
 * lines case by case has to clear it between cases.
 */
#include "tests/engine/physics2d/Physics2DTest.h"

using namespace engine;

namespace {

// Twenty bodies of all shapes fall into a box.
std::vector<Ref<Rigidbody2D>> DropPile() {
  // The walls get a collider but no body. Their inner faces lie at x = -3 and 3 and the floor's
  // top at y = 0, the limits that the resting pieces are checked against.
  auto wall = [](Vector2 position, Vector2 size) {
    auto box = SceneObject::Create("wall");
    box->SetPosition(position);
    box->Add<BoxCollider2D>()->SetSize(size);
  };
  wall({0, -0.5f}, {8, 1});
  wall({-3.5f, 5}, {1, 12});
  wall({3.5f, 5}, {1, 12});
  std::vector<Ref<Rigidbody2D>> pile;
  for (int i = 0; i < 20; ++i) {
    auto object = SceneObject::Create("piece");
    // Five columns and four rows: i / 5 is a whole-number division, so piece 19 starts at x = 2, y
    // = 1.5 + 3 * 1.3 = 5.4. The depth of 3 must survive the fall.
    object->SetPosition({-2.0f + i % 5, 1.5f + i / 5 * 1.3f, 3});
    object->SetEulerAngles({0, 0, 17.0f * i});
    if (i % 4 == 0) object->Add<BoxCollider2D>()->SetSize({0.9f, 0.5f});
    if (i % 4 == 1) object->Add<CircleCollider2D>()->SetRadius(0.4f);
    if (i % 4 == 2) object->Add<CapsuleCollider2D>()->SetSize({0.4f, 0.9f});
    // The third corner lies inside the triangle of the other three, so this piece is concave.
    if (i % 4 == 3)
      object->Add<PolygonCollider2D>()->SetPoints({{-0.4f, -0.4f}, {0.4f, -0.4f}, {0, -0.1f}, {0, 0.5f}});
    pile.push_back(object->Add<Rigidbody2D>());
  }
  return pile;
}

}  // namespace

TEST_F(Physics2DTest, APileComesToRestTheSameWayTwice) {
  std::vector<Vector3> first;
  for (int run = 0; run < 2; ++run) {
    World::Reset();
    Time::Reset();
    auto pile = DropPile();
    Seconds(15);
    for (size_t i = 0; i < pile.size(); ++i) {
      Vector3 position = pile[i]->Owner().Position();
      EXPECT_TRUE(pile[i]->IsSleeping()) << i;
      EXPECT_TRUE(position.y > 0 && std::abs(position.x) < 3 && position.z == 3) << i;
      // The second run is compared without any tolerance, so a different order of work or a
      // different rounding between the runs fails here.
      if (run == 0)
        first.push_back(position);
      else
        EXPECT_TRUE(position.x == first[i].x && position.y == first[i].y) << i;
    }
  }
  EXPECT_EQ(Logged(), "");
}

TEST_F(Physics2DTest, MassComesFromTheBodyOrFromAllAreasOfItsColliders) {
  auto polygon = At({0, 0})->Add<PolygonCollider2D>();
  // An L of area 3, and a square of area 4 that overlaps it.
  polygon->SetPoints({{0, 0}, {2, 0}, {2, 1}, {1, 1}, {1, 2}, {0, 2}});
  // Makes room for a second path, which SetPath then fills at index 1.
  polygon->SetPathCount(2);
  polygon->SetPath(1, {{0, 0}, {2, 0}, {2, 2}, {0, 2}});
  auto body = BodyOf(polygon);
  EXPECT_EQ(body->Mass(), 1);
  body->SetUseAutoMass(true);
  // 3 + 4: paths are summed one by one, so the overlap counts twice.
  EXPECT_NEAR(body->Mass(), 7, 1e-4f);
  auto capsule =
      SceneObject::Create("child", &polygon->Owner())->Add<CapsuleCollider2D>();  // joins the body above it
  // The capsule adds a 1 by 1 middle and two half discs of radius 0.5, which is 1 + pi / 4.
  // Doubling its density below doubles just this part.
  EXPECT_NEAR(body->Mass(), 7 + 1 + kPi / 4, 1e-4f);
  capsule->SetDensity(2);
  EXPECT_NEAR(body->Mass(), 7 + 2 + kPi / 2, 1e-4f);
  // A collider that is off adds no mass, and with one path left the L of area 3 remains.
  capsule->SetEnabled(false);
  polygon->SetPathCount(1);
  EXPECT_NEAR(body->Mass(), 3, 1e-4f);
  polygon->Owner().SetLocalScale({-2, 1, 1});  // mirrored
  // 3 * 2 * 1: the sign of the scale must not turn the area negative.
  EXPECT_NEAR(body->Mass(), 6, 1e-4f);
  EXPECT_EQ(Logged(), "");
}

TEST_F(Physics2DTest, BodiesMoveAsTheyAreTold) {
  auto falling = BodyOf(Ball({0, 100}));
  auto floating = BodyOf(Ball({5, 100}));
  floating->SetGravityScale(0);
  // An impulse of 2 on a mass of 1 gives a speed of 2. After 50 * 0.02 = 1 second the body has
  // gone from x = 5 to 7.
  floating->AddForce({2, 0}, ForceMode2D::kImpulse);
  auto lift = BodyOf(Box({10, 0}));
  lift->SetIsKinematic(true);
  auto frozen = BodyOf(Ball({20, 0}));
  frozen->SetSimulated(false);
  for (int i = 0; i < 50; ++i) {
    lift->MovePosition({10, 0.1f * (i + 1)});
    Frame::Run(0.02f);
  }
  EXPECT_NEAR(falling->Velocity().y, -9.81f, 0.01f);
  EXPECT_NEAR(floating->Position().x, 7, 0.01f);
  EXPECT_NEAR(lift->Position().y, 5, 1e-4f);
  // The lift covered 0.1 per 0.02 seconds, a speed of 5, but MovePosition must leave no velocity
  // behind.
  EXPECT_EQ(lift->Velocity(), Vector2());
  EXPECT_EQ(frozen->Position(), Vector2(20, 0));
  lift->MovePosition({500, 5});  // farther than anything flies in one step
  Frame::Run(0.02f);
  EXPECT_EQ(lift->Position(), Vector2(500, 5));
}

TEST_F(Physics2DTest, AStandingClockStopsEverythingWithoutHarm) {
  auto ball = BodyOf(Ball({0, 10}));
  // Time stands still in three ways: a time scale of 0, a fixed step of 0, and a direct call that
  // simulates 0 seconds.
  Time::SetTimeScale(0);
  Frames(30);
  Time::SetTimeScale(1);
  Time::SetFixedDeltaTime(0);
  Frames(30);
  Physics2D::Simulate(0);
  EXPECT_EQ(ball->Position(), Vector2(0, 10));
  Time::SetFixedDeltaTime(0.02f);
  PhysicsSettings2D::Current().gravity = {3, 0};
  Seconds(1);
  // An acceleration of 3 gives about 1.5 in one second. The exact y in the next check shows that
  // no fall was saved up while the clock stood.
  EXPECT_GT(ball->Position().x, 1);
  EXPECT_EQ(ball->Position().y, 10);
}

TEST_F(Physics2DTest, TheObjectKeepsItsDepthAndTiltAndBodiesMayCarryBodies) {
  auto boat = BodyOf(Box({0, 0}));
  boat->Owner().SetPosition({0, 0, 4});
  // Half a turn about y makes the object face -z. The simulation turns the body about z by 90
  // degrees, and this tilt has to stay as it was.
  boat->Owner().SetEulerAngles({0, 180, 0});
  boat->SetIsKinematic(true);
  auto sailor = SceneObject::Create("sailor", &boat->Owner());
  sailor->SetPosition({0, 1, 4});
  sailor->Add<Rigidbody2D>()->SetIsKinematic(true);
  boat->SetVelocity({1, 0});
  boat->SetAngularVelocity(90);
  Frame::Run(0.02f, 50);
  EXPECT_NEAR(boat->Owner().Position().x, 1, 1e-3f);
  EXPECT_EQ(boat->Owner().Position().z, 4);
  EXPECT_NEAR(Dot(boat->Owner().Forward(), {0, 0, -1}), 1, 1e-4f);
  EXPECT_NEAR(boat->Rotation(), 90, 0.1f);
  EXPECT_EQ(sailor->Position(), Vector3(0, 1, 4));  // its own body holds it in the world
}

TEST_F(Physics2DTest, WhatIsNoShapeIsLeftOutWithOneLine) {
  const float nan = NAN;
  struct Case {
    const char* name;
    std::function<void(SceneObject&)> make;
  };
  const Case cases[] = {
      {"sliver",
       [](SceneObject& o) {
         o.Add<PolygonCollider2D>()->SetPoints({{0, 0}, {1, 0}, {2, 0.0001f}});
       }},
      {"two points",
       [](SceneObject& o) {
         o.Add<PolygonCollider2D>()->SetPoints({{0, 0}, {1, 0}});
       }},
      {"all at one point",
       [](SceneObject& o) {
         o.Add<PolygonCollider2D>()->SetPoints({{1, 1}, {1, 1}, {1, 1}, {1, 1}});
       }},
      {"flat quad",
       [](SceneObject& o) {
         o.Add<PolygonCollider2D>()->SetPoints({{0, 0}, {1, 0}, {0, 0.002f}, {-1, 0}});
       }},
      {"NaN corner",
       [=](SceneObject& o) {
         o.Add<PolygonCollider2D>()->SetPoints({{0, 0}, {1, nan}, {0, 1}});
       }},
      {"box without height",
       [](SceneObject& o) {
         o.Add<BoxCollider2D>()->SetSize({1, 0});
       }},
      {"NaN box",
       [=](SceneObject& o) {
         o.Add<BoxCollider2D>()->SetSize({nan, 1});
       }},
      {"point circle", [](SceneObject& o) { o.Add<CircleCollider2D>()->SetRadius(0); }},
      {"endless circle", [](SceneObject& o) { o.Add<CircleCollider2D>()->SetRadius(INFINITY); }},
      {"line without length",
       [](SceneObject& o) {
         o.Add<EdgeCollider2D>()->SetPoints({{1, 1}, {1, 1}});
       }},
      {"body at no place",
       [=](SceneObject& o) {
         o.SetPosition({nan, 0});
       }},
  };
  // Each case runs for 60 frames and may log one line in all, so a complaint repeated every frame
  // fails too.
  for (const Case& c : cases) {
    auto object = At({0, 0});
    auto body = object->Add<Rigidbody2D>();
    // The body is there first, so the case changes an object that already has one.
    c.make(*object);
    Seconds(1);
    EXPECT_EQ(lines.size(), 1u) << c.name << ": " << Logged();
    lines.clear();
    Destroy(object);
    Frames(1);
  }
  Box({9, 0})->Owner().SetLocalScale(0);  // about to pop up
  // Small and far from its body, where rounding takes all inertia.
  auto far = Ball({20, 0}, 0.05f);
  far->SetOffset({3000, 0});
  BodyOf(far)->SetUseAutoMass(true);
  // Turned inside out, these are sound.
  auto mirrored = Box({0, 0}, {-1, 1});
  mirrored->Owner().SetLocalScale({1, -3, 1});
  auto bowTie = At({5, 0})->Add<PolygonCollider2D>();
  // The edges of this outline cross each other at (0.5, 0.5).
  bowTie->SetPoints({{0, 0}, {1, 1}, {1, 0}, {0, 1}});
  // Size and scale multiply to -1 by -3, which must act as 1 by 3: the box reaches y = 1.5 and
  // holds this point.
  EXPECT_TRUE(mirrored->OverlapPoint({0.4f, 1.4f}));
  BodyOf(mirrored)->SetVelocity({nan, 0});
  BodyOf(mirrored)->AddForce({nan, 0});
  Seconds(1);
  EXPECT_TRUE(std::isfinite(BodyOf(mirrored)->Position().y));
  // As many lines as there are calls with NaN above. The flat box, the far ball and the mirrored
  // shapes share this count, so a line from one of them would break it.
  EXPECT_EQ(lines.size(), 2u) << Logged();
}
