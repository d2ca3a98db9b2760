/*
 * Checks what bodies are told when they touch, and what keeps them from touching. Small components
 * on the scene objects receive the contact and trigger calls and count them, and the tests read
 * the counts after some frames. The counts are never reset, so later expectations in a test
 * include the earlier events. Layers, ignored pairs, handlers that destroy or throw, and an area
 * that pushes are tried as well.
 */
#include "engine/physics2d/AreaEffector2D.h"
#include "tests/engine/physics2d/Physics2DTest.h"

using namespace engine;

namespace {

// Counts the calls for the object it sits on. Just the beginning of a contact is copied into last,
// so points and speed can still be read as they were at the first touch, long after the handler
// has returned.
struct Listener : Component, IContact2DHandler, ITrigger2DHandler {
  void OnContactBegin(const Contact2D& contact) override {
    ++begun;
    last = contact;
  }
  void OnContactStay(const Contact2D&) override { ++stayed; }
  void OnContactEnd(const Contact2D&) override { ++ended; }
  void OnTriggerEnter(Collider2D& other) override {
    ++entered;
    inside = &other;
  }
  void OnTriggerExit(Collider2D&) override { ++left; }
  int begun = 0, stayed = 0, ended = 0, entered = 0, left = 0;
  Contact2D last;
  Ref<Collider2D> inside;
};

// Does two harsh things inside one call: it destroys the object it has just touched, at once, and
// then throws.
struct Breaker : Component, IContact2DHandler {
  void OnContactBegin(const Contact2D& contact) override {
    DestroyNow(&contact.other->Owner());
    throw std::runtime_error("broken");
  }
};

}  // namespace

TEST_F(Physics2DTest, BothSidesLearnOfAContactWithPointsAndSpeed) {
  auto floor = Box({0, -0.5f}, {10, 1});
  auto onFloor = floor->Owner().Add<Listener>();
  auto ball = Ball({1, 3});
  auto onBall =
      SceneObject::Create("part", &ball->Owner())->Add<Listener>();  // neither the collider's nor the body's
  auto onBody = BodyOf(ball)->Owner().Add<Listener>();
  Seconds(2);
  EXPECT_EQ(onBall->begun, 0);
  ASSERT_EQ(onBody->begun, 1);
  ASSERT_EQ(onFloor->begun, 1);
  EXPECT_EQ(onBody->last.other, floor.Get());
  EXPECT_EQ(onFloor->last.otherBody, BodyOf(ball));
  ASSERT_EQ(onBody->last.count, 1);
  EXPECT_NEAR(onBody->last.points[0].point.x, 1, 0.01f);
  EXPECT_NEAR(onBody->last.points[0].point.y, 0, 0.05f);
  // The normal points from the other collider towards the one that is told, so the two sides get
  // opposite signs.
  EXPECT_EQ(onBody->last.points[0].normal, Vector2(0, 1));
  EXPECT_EQ(onFloor->last.points[0].normal, Vector2(0, -1));
  // The ball's centre falls from 3 to 0.5, so it lands at about sqrt(2 * 9.81 * 2.5) = 7. Seen
  // from the floor that speed points down.
  EXPECT_NEAR(onFloor->last.relativeVelocity.y, -std::sqrt(2 * 9.81f * 2.5f), 0.4f);
  EXPECT_GT(onBody->stayed, 50);
  ball->SetRadius(0.6f);  // made anew in the solver, but still the same contact
  Frames(3);
  EXPECT_EQ(onBody->begun, 1);
  EXPECT_EQ(onBody->ended, 0);
  floor->SetEnabled(false);
  // No frame has passed since the floor was switched off: the end is told at once, to both sides.
  EXPECT_EQ(onFloor->ended, 1);
  EXPECT_EQ(onBody->ended, 1);
}

TEST_F(Physics2DTest, LayersAndPairsPassThroughEachOther) {
  auto floor = Box({0, -0.5f}, {20, 1});
  auto byLayer = Ball({-3, 1}), byPair = Ball({0, 1}), stopped = Ball({3, 1});
  for (const auto& ball : {byLayer, byPair, stopped}) BodyOf(ball);
  byLayer->Owner().SetLayer(9);
  PhysicsSettings2D::Current().layers.SetIgnored(0, 9, true);
  Physics2D::IgnoreCollision(*floor, *byPair);
  Seconds(1);
  EXPECT_LT(BodyOf(byLayer)->Position().y, -1);
  EXPECT_LT(BodyOf(byPair)->Position().y, -1);
  EXPECT_NEAR(BodyOf(stopped)->Position().y, 0.5f, 0.02f);
  // Resting on it already, it falls through as soon as either is said.
  stopped->Owner().SetLayer(9);
  Seconds(1);
  EXPECT_LT(BodyOf(stopped)->Position().y, -1);
  // And taken back.
  BodyOf(byPair)->SetPosition({0, 1});
  // The ball has been falling for two seconds, and that speed has to go before it is put back
  // above the floor.
  BodyOf(byPair)->SetVelocity({});
  Physics2D::IgnoreCollision(*floor, *byPair, false);
  Seconds(1);
  EXPECT_NEAR(BodyOf(byPair)->Position().y, 0.5f, 0.02f);
}

TEST_F(Physics2DTest, TriggersNoticeDynamicAndKinematicBodies) {
  auto gate = Box({0, 0}, {2, 2});
  gate->SetIsTrigger(true);
  auto listener = gate->Owner().Add<Listener>();
  auto thrown = BodyOf(Ball({-5, 0}));
  thrown->SetGravityScale(0);
  thrown->SetVelocity({10, 0});
  Seconds(1);
  EXPECT_EQ(listener->entered, 1);
  // At a speed of 10 the ball travels from x = -5 to 5, right through the gate between -1 and 1.
  // The speed check below shows that a trigger doesn't slow it.
  EXPECT_EQ(listener->left, 1);
  EXPECT_EQ(listener->begun, 0);
  EXPECT_NEAR(thrown->Velocity().x, 10, 1e-3f);

  auto hand = Ball({-5, 0});
  BodyOf(hand)->SetIsKinematic(true);
  Frames(2);
  // The hand is moved through its scene object, not its body, and the trigger must notice that as
  // well.
  hand->Owner().SetPosition({0, 0});
  Frames(3);
  EXPECT_EQ(listener->entered, 2);
  EXPECT_EQ(listener->inside, hand.Get());
  Destroy(&hand->Owner());
  Frames(2);
  // Being destroyed inside the gate counts as leaving it.
  EXPECT_EQ(listener->left, 2);
}

TEST_F(Physics2DTest, AHandlerMayDestroyAndThrow) {
  Box({0, -0.5f}, {10, 1});
  for (int i = 0; i < 3; ++i) {
    // The balls start stacked and touching, at 0.5, 1.5 and 2.5, so handlers fire on objects whose
    // neighbours may just have been destroyed.
    auto ball = Ball({0, 0.5f + i});
    BodyOf(ball);
    ball->Owner().Add<Breaker>();
  }
  Seconds(2);
  EXPECT_GE(lines.size(), 1u);
  // The exception ends up as a logged line and the simulation goes on. Any other complaint would
  // fail here.
  for (const std::string& line : lines) EXPECT_NE(line.find("broken"), std::string::npos) << line;
}

TEST_F(Physics2DTest, AWindPushesWhatIsInItsArea) {
  auto area = Box({0, 0}, {4, 4});
  area->SetIsTrigger(true);
  area->SetUsedByEffector(true);
  auto wind = area->Owner().Add<AreaEffector2D>();
  wind->forceAngle = 90;
  // An angle of 90 points up. The force of 20 beats the weight of 9.81, so the leaf rises by about
  // 0.46 in 0.3 seconds.
  wind->forceMagnitude = 20;
  auto leaf = BodyOf(Ball({0, 0})), stone = BodyOf(Ball({1, 0})), outside = BodyOf(Ball({9, 0}));
  stone->Owner().SetLayer(8);
  // Bit 0 stands for layer 0, so the stone on layer 8 falls although it is inside the area.
  wind->colliderMask = 1;
  Seconds(0.3f);
  EXPECT_GT(leaf->Position().y, 0.1f);
  EXPECT_LT(stone->Position().y, -0.1f);
  EXPECT_LT(outside->Position().y, -0.1f);
}
