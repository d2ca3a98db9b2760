/*
 * Advances springs, followers, tweens, routines and curves by known amounts of time and compares
 * the values they reach. The first two tests pass the time steps by hand, and the tests with a
 * tween and a routine let the world's frames of 1/60 s drive them.
 */
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/motion/Curves.h"
#include "toolkit/motion/Follow.h"
#include "toolkit/motion/Spring.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;
using namespace Toolkit;

class MotionTest : public WorldTest {};

TEST_F(MotionTest, SpringsAndFollowersArriveAlikeAtEveryFrameRate) {
  // Both sides simulate one second: 60 steps of 1/60 s as the measure, against, for example, 15
  // steps of 1/15 s. A step that depended on the frame rate would end elsewhere.
  for (int rate : {15, 30, 120}) {
    Spring spring, usual;
    float near = 0, usualNear = 0;
    for (int i = 0; i < 60; ++i) {
      usual.Tick(1, 1 / 60.f);
      usualNear = Follow(usualNear, 1.f, 3, 1 / 60.f);
    }
    for (int i = 0; i < rate; ++i) {
      spring.Tick(1, 1 / static_cast<float>(rate));
      near = Follow(near, 1.f, 3, 1 / static_cast<float>(rate));
    }
    EXPECT_NEAR(spring.value, usual.value, 0.01f) << rate;
    EXPECT_NEAR(near, usualNear, 0.001f) << rate;
  }
}

TEST_F(MotionTest, AStiffSpringStaysCalmAfterALongFrame) {
  Spring3D spring;
  // Steps 0, 5, 10 and 15 last 8 seconds, the others 1/60 s. With this stiffness a simple
  // integration would fly apart at the long ones.
  for (int i = 0; i < 20; ++i)
    spring.Tick({1, 2, 3}, i % 5 ? 1 / 60.f : 8, {.stiffness = 1000, .damping = 300});
  EXPECT_NEAR(Distance(spring.value, {1, 2, 3}), 0, 0.05f);
}

TEST_F(MotionTest, ATweenGoesByItsCurveAndEndsWithOne) {
  SceneObject* object = SceneObject::Create("object").Get();
  std::vector<float> shares;
  bool completed = false;
  Tweens::Of(*object).Run({.seconds = 0.1f,
                           .completed = Action([&] { completed = true; }),
                           .curve = Curve("linear 0:0 0.5:2 1:0")},
                          [&](float share) { shares.push_back(share); });
  Frames(20);
  // The curve passes 2 halfway, and shares above 1 reach the callback uncut.
  EXPECT_NEAR(*std::max_element(shares.begin(), shares.end()), 2, 0.1f);
  // The curve itself ends at 0, but the last call always gets 1, so whatever is moved arrives at
  // its goal.
  EXPECT_EQ(shares.back(), 1);
  EXPECT_TRUE(completed);
}

struct RoutineMover : Component {
  Routine Move() {
    co_await OverTime(0.1f, [this](float share) { shares.push_back(share); });
    done = true;
  }
  std::vector<float> shares;
  bool done = false;
};

TEST_F(MotionTest, ARoutineMovesSomethingOverTime) {
  auto mover = SceneObject::Create("mover")->Add<RoutineMover>();
  mover->StartRoutine(mover->Move());
  // The first share is given while the routine is being started, before any frame has run.
  EXPECT_EQ(mover->shares, std::vector<float>{0});
  Frames(10);
  EXPECT_TRUE(mover->done);
  EXPECT_EQ(mover->shares.back(), 1);
  // Entry 3 comes three frames after the start: 0.05 of 0.1 seconds, which is 0.5.
  EXPECT_NEAR(mover->shares[3], 0.5f, 0.01f);
}

TEST_F(MotionTest, CurvesOfATable) {
  CurveTable table;
  table.curves.emplace_back().name = "hop";
  table.curves[0].y = Curve::Linear(0, 4, 2);
  table.curves[0].alternateSignY = true;
  // The curve climbs from 0 to 4 in 2 seconds. Halfway it is 2, and the sign of -1 turns that into
  // -2 because alternateSignY is set.
  EXPECT_EQ(table["hop"].EvaluateNormalized(0.5f, -1), Vector3(0, -2, 0));
  // An unknown name gives an empty curve that evaluates to zero, and a line in the log, so the
  // caller needs no check.
  EXPECT_EQ(table["jump"].Evaluate(1), Vector3());
  EXPECT_EQ(Logged(), "No curve is called jump.\n");
  float time = 0;
  EXPECT_TRUE(AnimationCurveExtensions::FindFirstTimeOfValue(table.curves[0].y, 1, time));
  // The curve rises by 2 a second, so it reaches 1 after 0.5 s.
  EXPECT_NEAR(time, 0.5f, 0.01f);
}
