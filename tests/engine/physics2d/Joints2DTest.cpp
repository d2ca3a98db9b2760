/*
 * Checks that joints keep bodies together under load, each kind in its own way, and that they
 * react when a body goes away. A joint is added to the object of one body and then given a
 * connected body, or none to hold on to the world. The tests let seconds pass and compare the
 * bodies' places with values worked out by hand.
 */
#include "engine/physics2d/Joints2D.h"
#include "tests/engine/physics2d/Physics2DTest.h"

using namespace engine;

// A lamp on three hinged arms, held up by motors that have just the strength for it.
TEST_F(Physics2DTest, AHingedLampArmHoldsForAMinute) {
  // Empty in the first round, so the first hinge is fixed to the world, at (0, 5). Later arms hang
  // on the one before.
  Ref<Rigidbody2D> above;
  std::vector<Ref<HingeJoint2D>> hinges;
  for (int i = 0; i < 3; ++i) {
    auto arm = BodyOf(Box({1.0f + 2 * i, 5}, {2, 0.2f}));
    auto hinge = arm->Owner().Add<HingeJoint2D>();
    hinge->SetAnchor({-1, 0});
    hinge->SetConnectedBody(above);
    hinge->SetUseMotor(true);
    // The motor's wanted speed is 0, so it works as a brake. The first hinge bears the most: 9.81
    // * (1 + 3 + 5) = 88, which is below 200.
    hinge->SetMotor({0, 200});
    hinge->SetUseLimits(true);
    hinge->SetLimits({30, -30});  // the wrong way round
    hinges.push_back(hinge);
    above = arm;
  }
  above->AddForce({0, 3}, ForceMode2D::kImpulse);
  for (int second = 0; second < 60; ++second) {
    Seconds(1);
    for (const auto& hinge : hinges) {
      // The gap is measured between the arm's own left end and the right end of the arm before it,
      // or the fixed world point for the first arm.
      Vector2 gap = hinge->Owner().TransformPoint(hinge->Anchor()).XY() -
                    (hinge->ConnectedBody() ? hinge->ConnectedBody()->Owner().TransformPoint({1, 0}).XY()
                                            : Vector2(0, 5));
      ASSERT_LT(gap.Length(), 0.02f) << second;
      ASSERT_LT(std::abs(hinge->Angle()), 33) << second;
    }
  }
  EXPECT_NEAR(above->Position().y, 5, 0.5f);
  EXPECT_TRUE(above->IsSleeping());
}

TEST_F(Physics2DTest, EachKindHoldsInItsWay) {
  auto hang = [](Vector2 position) { return BodyOf(Box(position)); };  // each to the world
  auto spring = hang({0, 0})->Owner().Add<SpringJoint2D>();
  spring->SetConnectedAnchor({0, 3});
  spring->SetFrequency(3);
  spring->SetDampingRatio(1);
  auto rod = hang({10, 0})->Owner().Add<SpringJoint2D>();
  rod->SetConnectedAnchor({10, 3});
  // With a frequency of 0 the spring becomes a stiff rod, so this body must not sag.
  rod->SetFrequency(0);
  auto weld = hang({20, 0})->Owner().Add<FixedJoint2D>();
  auto slider = hang({30, 0})->Owner().Add<SliderJoint2D>();
  slider->SetConnectedAnchor({30, 2});
  slider->SetUseLimits(true);
  // The body starts 2 below the anchor and slides down until the upper limit of 4 stops it, at y =
  // 2 - 4 = -2.
  slider->SetLimits({1, 4});
  auto relative = hang({40, 0})->Owner().Add<RelativeJoint2D>();
  auto friction = hang({50, 0})->Owner().Add<FrictionJoint2D>();
  // More than the weight of 9.81, so friction alone keeps the body in place.
  friction->SetMaxForce(100);
  auto pulled = hang({60, 0})->Owner().Add<TargetJoint2D>();
  // The joint pulls this point and not the centre to the target, and the check below measures from
  // the same point.
  pulled->SetAnchor({0.5f, 0});
  pulled->SetTarget({61, 5});
  auto axle = hang({70, 0});
  axle->SetIsKinematic(true);
  auto wheel = BodyOf(Ball({70, -1}));
  auto suspension = axle->Owner().Add<WheelJoint2D>();
  suspension->SetAnchor({0, -1});
  suspension->SetConnectedBody(wheel);
  suspension->SetUseMotor(true);
  suspension->SetMotor({360, 10000});
  Seconds(5);
  auto place = [](const auto& joint) { return joint->Body()->Position(); };
  EXPECT_NEAR(spring->Distance(), 3, 1e-4f);
  // A mass of 1 on a spring of 3 Hz sags by g / (2 * pi * 3)^2, about 0.028.
  EXPECT_NEAR(place(spring).y, -9.81f / std::pow(2 * kPi * 3, 2), 0.01f);
  EXPECT_NEAR(place(rod).y, 0, 0.01f);
  EXPECT_EQ(place(weld), Vector2(20, 0));
  EXPECT_NEAR(place(slider).y, -2, 0.02f);
  EXPECT_NEAR(slider->Angle(), 90, 1e-3f);
  EXPECT_NEAR(place(relative).y, 0, 0.02f);
  EXPECT_NEAR(place(friction).y, 0, 0.01f);
  EXPECT_NEAR(Distance(pulled->Owner().TransformPoint({0.5f, 0}).XY(), {61, 5}), 0, 0.05f);
  EXPECT_NEAR(wheel->AngularVelocity(), 360, 2);
  EXPECT_NEAR(wheel->Position().y, -1, 0.2f);
}

TEST_F(Physics2DTest, JointsFollowTheirBodiesComingAndGoing) {
  auto post = BodyOf(Box({0, 5}));
  post->SetIsKinematic(true);
  auto bob = BodyOf(Ball({0, 3}));
  auto rope = bob->Owner().Add<SpringJoint2D>();
  rope->SetFrequency(0);
  rope->SetConnectedBody(post);
  Seconds(1);
  EXPECT_NEAR(bob->Position().y, 3, 0.01f);
  // The rope carries a mass of 1, so its force is the weight.
  EXPECT_NEAR(rope->ReactionForce().Length(), 9.81f, 0.1f);
  post->Owner().SetActive(false);
  // The joint lets go while its other body is inactive and takes hold again when that returns,
  // both without a frame in between.
  EXPECT_FALSE(rope->Holds());
  post->Owner().SetActive(true);
  EXPECT_TRUE(rope->Holds());
  Destroy(&post->Owner());
  Seconds(1);
  EXPECT_FALSE(rope->Holds());  // it doesn't hang on the world instead
  EXPECT_LT(bob->Position().y, 0);

  auto thread = BodyOf(Ball({20, 0}))->Owner().Add<FixedJoint2D>();
  // Less than the weight of 9.81, so the joint breaks under the ball alone, and the reference to
  // it then turns empty.
  thread->SetBreakForce(5);
  Seconds(1);
  EXPECT_FALSE(thread);
  EXPECT_EQ(Logged(), "");
}
