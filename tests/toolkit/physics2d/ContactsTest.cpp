/*
 * Checks who is told when two bodies begin to touch, and what may be done from inside such a call.
 * Listeners are registered at a B2DModule under a number, which is matched with the userData of
 * the bodies. Each call adds the owner's name, its own number and the other's to one shared
 * string, so "L12 " means that L, number 1, met number 2. A listener's act runs in the middle of a
 * step, where changes to the world have to wait.
 */
#include "tests/toolkit/physics2d/B2DTest.h"
#include "toolkit/physics2d/B2DWorld.h"

namespace {

std::string heard;

// Writes down the call and keeps its data before it acts, so both are there even if act throws.
struct Listener : Component, B2DCollisionListener {
  void OnCollisionBegin(int thisIndex, int otherIndex, const B2DCollisionData& data) override {
    heard += OwnerName() + std::to_string(thisIndex) + std::to_string(otherIndex) + " ";
    last = data;
    if (act) act(data);
  }
  B2DCollisionData last;
  Delegate<void(const B2DCollisionData&)> act;
};

class ContactsTest : public B2DTest {
 protected:
  void SetUp() override {
    B2DTest::SetUp();
    heard.clear();
    // The module outlives the test. Init ties it to the new world and drops the listeners of the
    // test before.
    module.Init(world);
  }
  Ref<Listener> Listen(const std::string& name, int index) {
    auto listener = SceneObject::Create(name)->Add<Listener>();
    module.AddOnCollisionListener(index, listener.Get());
    return listener;
  }
  // Hands over the text and empties it, so that each check sees just what is new.
  static std::string Heard() { return std::exchange(heard, {}); }
  B2DModule& module = B2DModule::Periodo();
};

}  // namespace

TEST_F(ContactsTest, EachSideHearsOnceWithItsOwnBodyFirst) {
  B2D::SetGravity(world, {0, -10});
  auto one = Listen("L", 1), two = Listen("M", 2);
  module.AddOnCollisionListener(1, two.Get());  // too late
  BodyHandle ball = Ball({3, 2}, 0.5f, 2), floor = Floor(0, 1);
  // It lies on the floor too, but bodies of equal numbers aren't reported to each other; otherwise
  // there would be an "L11 ".
  Ball({9, 0.5f}, 0.5f, 1);  // of the floor's number
  Seconds(2);
  EXPECT_EQ(Heard(), "L12 M21 ");
  EXPECT_EQ(one->last.thisBody, floor);
  EXPECT_EQ(two->last.thisBody, ball);
  EXPECT_EQ(two->last.otherBody, floor);
  ASSERT_EQ(two->last.Manifold.pointCount, 1);
  EXPECT_EQ(two->last.ManifoldPoints.size(), 1u);
  EXPECT_NEAR(Distance(two->last.WorldManifold.pointA, {3, 0}), 0, 0.1f);
  // A ball touches the floor at one point, so the second place stays at zero.
  EXPECT_EQ(two->last.WorldManifold.pointB, Vector2());
  EXPECT_NEAR(std::abs(two->last.WorldManifold.normal.y), 1, 1e-4f);

  // A sensor is felt, but has no points.
  B2D::SetSensor(B2D::GetFixtureList(Ball({20, 2}, 0.5f, 2)), true);
  Seconds(1);
  EXPECT_EQ(Heard(), "L12 M21 ");
  EXPECT_EQ(two->last.Manifold.pointCount, 0);
  EXPECT_EQ(two->last.WorldManifold.pointA, Vector2());

  // Who is gone isn't called, and leaves its number to others.
  DestroyNow(&two->Owner());
  auto next = Listen("N", 2);
  Ball({-9, 1}, 0.5f, 2);
  Seconds(1);
  EXPECT_EQ(Heard(), "L12 N21 ");
  // Init forgets the listeners, so this last contact is heard by nobody.
  module.Init(world);
  Ball({-15, 1}, 0.5f, 2);
  Seconds(1);
  EXPECT_EQ(Heard(), "");
}

TEST_F(ContactsTest, WhatIsDestroyedInAContactGoesAfterTheStep) {
  B2D::SetGravity(world, {0, -10});
  auto listener = Listen("L", 2);
  BodyHandle moved = Ball({9, 9}), made;
  // Runs during a step. Destroying and moving are put off until the step is over, and the same
  // body may be named twice. Making a body can't be put off, since its handle is wanted at once:
  // it is refused with a line in the log. The exception must not keep the other balls from being
  // reported.
  listener->act = [&](const B2DCollisionData& data) {
    B2D::DestroyBody(data.thisBody);
    B2D::DestroyBody(data.thisBody);
    B2D::DestroyShape(B2D::GetFixtureList(data.otherBody));
    B2D::SetTransform(moved, {-9, 9}, 0);
    made = B2D::CreateBody(world, BodyDef());
    throw std::runtime_error("broken");
  };
  BodyHandle floor = Floor(0, 1);
  std::vector<BodyHandle> balls;
  // The balls are 1.1 apart and 1 wide, so they don't touch each other, and all begin 0.1 above
  // the floor.
  for (int i = 0; i < 5; ++i) balls.push_back(Ball({1.1f * i, 0.6f}, 0.5f, 2));
  Seconds(1);
  for (BodyHandle ball : balls) EXPECT_FALSE(ball);
  EXPECT_EQ(B2D::GetFixtureCount(floor), 0);
  EXPECT_EQ(B2D::GetPosition(moved).x, -9);
  EXPECT_FALSE(made);
  EXPECT_NE(Logged().find("CreateBody"), std::string::npos);

  // Even the world itself.
  listener->act = [&](const B2DCollisionData&) { B2D::DestroyWorld(world); };
  floor = Floor(0, 1);
  BodyHandle last = Ball({0, 0.6f}, 0.5f, 2);
  Seconds(1);
  EXPECT_FALSE(world);
  EXPECT_FALSE(last);
}

TEST_F(ContactsTest, WhatIsFeltCanBecomeSolid) {
  B2D::SetGravity(world, {0, -10});
  auto listener = Listen("L", 2);
  Floor(0, 1);
  BodyHandle ghost = Ball({0, 1}, 0.5f, 2);
  B2D::SetSensor(B2D::GetFixtureList(ghost), true);
  // The contact began as a sensor's and must turn into a solid one while it lasts. The ball then
  // rests at its radius, 0.5; as a sensor it would fall through the floor.
  listener->act = [](const B2DCollisionData& data) {
    B2D::SetSensor(B2D::GetFixtureList(data.thisBody), false);
  };
  Seconds(3);
  EXPECT_NEAR(B2D::GetPosition(ghost).y, 0.5f, 0.02f);
}

TEST_F(ContactsTest, ModulesAskTheirOwnFilters) {
  // Do two balls that overlap push each other apart?
  auto touch = [&] {
    // Two balls of radius 0.5 whose middles are 0.3 apart. Pushed apart, they end about 1 from
    // each other, so 0.9 tells the two outcomes apart.
    BodyHandle a = Ball({0, 0}), b = Ball({0.3f, 0});
    Seconds(1);
    bool apart = B2D::GetPosition(b).x - B2D::GetPosition(a).x > 0.9f;
    B2D::DestroyBody(a);
    B2D::DestroyBody(b);
    return apart;
  };
  EXPECT_TRUE(touch());
  B2DModule& food = B2DModule::Simmerly();
  // From now on the world asks this module's filter, which by itself keeps such balls from
  // colliding.
  food.Init(world);
  EXPECT_FALSE(touch());
  food.AllowFoodInnerCollision = true;
  EXPECT_TRUE(touch());
  food.AllowFoodInnerCollision = false;
  // A handler's answer overrules the switch that was just turned off. It is kept in a variable so
  // that the same one can be removed again.
  Event<FixtureHandle, FixtureHandle, bool&>::Handler yes =
      [](FixtureHandle a, FixtureHandle b, bool& answer) { answer = B2D::GetBody(a) != B2D::GetBody(b); };
  food.OnContactFilter.Add(yes);
  EXPECT_TRUE(touch());
  food.OnContactFilter.Remove(yes);
  EXPECT_FALSE(touch());
}
