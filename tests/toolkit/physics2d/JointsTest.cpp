/*
 * Builds joints directly in B2D, lets the world run until things rest and compares where they hang
 * with what can be worked out by hand. A definition is filled in first, often by Initialize from
 * points in the world, and then turned into a joint; changes after that go through the handle.
 * Other tests check which definitions are refused and that a joint's handle turns empty when one
 * of its bodies goes.
 */
#include "tests/toolkit/physics2d/B2DTest.h"

// A spring of f Hz gives way by g / (2 pi f)^2 under its load, whatever that weighs.
static float Sag(float hz) { return 10 / std::pow(2 * kPi * hz, 2.0f); }

TEST_F(B2DTest, SpringsAreAsStiffAsTheirFrequencySays) {
  B2D::SetGravity(world, {0, -10});
  BodyHandle ceiling = Body({0, 5}, BodyType::STATIC_BODY);
  BodyHandle load = Ball({0, 3});
  DistanceJointDef def;
  def.Initialize(ceiling, load, {0, 5}, {0, 3});
  // The length is taken from the two points, 5 - 3.
  EXPECT_EQ(def.length, 2);
  JointHandle joint = B2D::CreateDistanceJoint(def);
  Seconds(3);
  EXPECT_NEAR(B2D::GetPosition(load).y, 3, 0.01f);  // 0 Hz: a rod

  B2D::DistanceJointSetFrequency(joint, 1);
  B2D::DistanceJointSetDampingRatio(joint, 1);
  // After three seconds at rest the load may be asleep, and a sleeping body would not notice that
  // its rod has become a spring.
  B2D::SetAwake(load, true);
  Seconds(5);
  // At 1 Hz the load sinks by 10 / (2 pi)^2, about 0.25.
  EXPECT_NEAR(B2D::GetPosition(load).y, 3 - Sag(1), 0.01f);
  // The mass grows from 0.8 to about 16.5. The spring must take the new mass into account and sag
  // as far as before.
  B2D::AddCircleShape(load, 1, ShapeDef(5));  // much heavier now
  B2D::SetAwake(load, true);
  Seconds(5);
  EXPECT_NEAR(B2D::GetPosition(load).y, 3 - Sag(1), 0.01f);
  // At rest the joint carries just the weight. The 60 is the number of steps a second, which turns
  // the impulse of a step into a force.
  EXPECT_NEAR(B2D::JointGetReactionForce(joint, 60).y, 10 * B2D::GetMass(load), 0.5f);
}

TEST_F(B2DTest, AMouseJointPullsAsHardWhateverHoldsItsOtherEnd) {
  for (bool moving : {false, true}) {
    BodyHandle end = moving ? Ball({9, 9}) : Body({}, BodyType::STATIC_BODY);
    BodyHandle dragged = Ball({0, 0});
    MouseJointDef def(end, dragged);
    // Enough to lift the ball a hundred times over, so it is the spring and not this limit that
    // decides where it hangs.
    def.maxForce = 1000 * B2D::GetMass(dragged);
    def.frequencyHz = 1;
    def.dampingRatio = 1;
    JointHandle joint = B2D::CreateMouseJoint(def);
    B2D::SetGravityScale(dragged, 1);
    B2D::SetGravity(world, {0, -10});
    // The loose end must not fall, or it would be unclear what the dragged ball is measured
    // against.
    B2D::SetGravityScale(end, 0);
    Seconds(5);
    EXPECT_NEAR(B2D::GetPosition(dragged).y, -Sag(1), 0.01f) << moving;

    // As stiff as fingers make it: still calm.
    B2D::MouseJointSetFrequency(joint, 500);
    B2D::MouseJointSetDampingRatio(joint, 600);
    B2D::MouseJointSetTarget(joint, {2, 1});
    Seconds(5);
    EXPECT_NEAR(Distance(B2D::GetPosition(dragged), {2, 1}), 0, 0.05f);
    // The joint goes with its body, so the call below gets a handle that is already empty.
    B2D::DestroyBody(dragged);
    EXPECT_FALSE(joint);
    B2D::DestroyJoint(joint);
  }
}

TEST_F(B2DTest, RopesHingesSlidersAndWelds) {
  B2D::SetGravity(world, {0, -10});
  BodyHandle wall = Body({0, 0}, BodyType::STATIC_BODY);
  RopeJointDef rope(wall, Ball({0, -0.5f}, 0.1f));
  // Both ends are at the middles of the bodies, so the ball falls from -0.5 until it hangs at -2,
  // the full length.
  rope.localAnchorA = rope.localAnchorB = {};
  rope.maxLength = 2;
  B2D::CreateRopeJoint(rope);

  RevoluteJointDef hinge;
  hinge.Initialize(wall, Ball({1, 0}, 0.1f), {0, 0});
  hinge.enableLimit = true;
  // The limits must be put in order. The ball starts to the right of the hinge and falls
  // clockwise, so it stops at -0.2.
  hinge.lowerAngle = 0.2f;
  hinge.upperAngle = -0.2f;  // the wrong way round
  B2D::CreateRevoluteJoint(hinge);

  PrismaticJointDef slider;
  // The axis has a length of 2 but counts as a direction: the slider stops 1.5 units down, not 3.
  slider.Initialize(wall, Ball({3, 0}, 0.1f), {3, 0}, {0, 2});
  slider.enableLimit = true;
  slider.lowerTranslation = -1.5f;
  B2D::CreatePrismaticJoint(slider);

  WeldJointDef weld;
  // Fixed at a point one unit to its left, so the weld has to hold the ball's turning as well as
  // its weight.
  weld.Initialize(wall, Ball({5, 0}, 0.1f), {4, 0});
  B2D::CreateWeldJoint(weld);
  Seconds(5);
  EXPECT_NEAR(B2D::GetPosition(rope.bodyB).y, -2, 0.02f);
  EXPECT_NEAR(B2D::GetAngle(hinge.bodyB), -0.2f, 0.04f);
  EXPECT_NEAR(B2D::GetPosition(slider.bodyB).y, -1.5f, 0.02f);
  EXPECT_NEAR(B2D::GetPosition(weld.bodyB).y, 0, 0.05f);
  EXPECT_EQ(Logged(), "");
}

TEST_F(B2DTest, JointsThatCannotBeAreRefused) {
  BodyHandle a = Ball({0, 0}), b = Ball({3, 0}), gone = Ball({6, 0});
  B2D::DestroyBody(gone);
  PulleyJointDef pulley(a, b);
  pulley.ratio = 0;
  PrismaticJointDef slider(a, b);
  slider.localAxisA = {};
  MouseJointDef mouse(a, b);
  mouse.target = {NAN, 0};
  // The same body twice, a body that is gone, a gear without its two joints, a ratio of 0, an axis
  // without direction and a target that is no number: six refusals with one line in the log for
  // each.
  EXPECT_FALSE(B2D::CreateWeldJoint({a, a}));
  EXPECT_FALSE(B2D::CreateWeldJoint({a, gone}));
  EXPECT_FALSE(B2D::CreateGearJoint({a, b}));
  EXPECT_FALSE(B2D::CreatePulleyJoint(pulley));
  EXPECT_FALSE(B2D::CreatePrismaticJoint(slider));
  EXPECT_FALSE(B2D::CreateMouseJoint(mouse));
  EXPECT_EQ(lines.size(), 6u);
}

TEST_F(B2DTest, GearsGoWithTheJointsThatTheyCouple) {
  BodyHandle wall = Body({}, BodyType::STATIC_BODY), left = Ball({-2, 0}), right = Ball({2, 0});
  GearJointDef gear;
  // Each wheel turns about its own middle on the wall. The gear refers to these two joints, so
  // they have to exist first.
  for (auto [joint, wheel] : {std::pair(&gear.joint1, left), std::pair(&gear.joint2, right)}) {
    RevoluteJointDef def;
    def.Initialize(wall, wheel, B2D::GetPosition(wheel));
    *joint = B2D::CreateRevoluteJoint(def);
  }
  JointHandle joint = B2D::CreateGearJoint(gear);
  B2D::SetAngularVelocity(left, 2);
  Seconds(0.5f);
  // The left wheel shares its speed with the right one, which turns the other way: 2 becomes about
  // 1 and -1. The check for more than 0.5 rules out that both have simply stopped.
  EXPECT_NEAR(B2D::GetAngularVelocity(right), -B2D::GetAngularVelocity(left), 0.01f);
  EXPECT_GT(B2D::GetAngularVelocity(left), 0.5f);
  // Switching the wall off ends the gear but not the hinges: the same definition, with its old
  // joints, works again once the wall is back.
  B2D::SetActive(wall, false);
  EXPECT_FALSE(joint);
  Seconds(0.5f);
  B2D::SetActive(wall, true);
  joint = B2D::CreateGearJoint(gear);
  EXPECT_TRUE(joint);
  B2D::DestroyBody(wall);
  EXPECT_FALSE(joint);
  // Runs on after everything was taken away, in case a step still reaches for the gear.
  Seconds(0.5f);
}

// Eight bones around a core, each on a spring and hinged to its neighbours.
TEST_F(B2DTest, ASoftBlobComesToRest) {
  for (float hz : {1.5f, 4.0f}) {
    B2D::SetGravity(world, {0, -15});
    BodyHandle floor = Floor();
    // The bones share the group -1, and shapes of one negative group don't collide with each
    // other. The core has group 0, so it does meet the bones.
    auto part = [&](Vector2 position, float radius, float density, int group) {
      BodyHandle body = Body(position);
      ShapeDef def(density);
      def.friction = 0.1f;
      def.groupIndex = group;
      B2D::AddCircleShape(body, radius, def);
      return body;
    };
    Vector2 middle(0, 6);
    BodyHandle core = part(middle, 1, 0.1f, 0);
    std::vector<BodyHandle> bones;
    std::vector<Vector2> places;
    for (int i = 0; i < 8; ++i) {
      places.push_back(Vector2(std::cos(i * kPi / 4), std::sin(i * kPi / 4)) * 2);
      bones.push_back(part(middle + places[i], 0.6f, 0.08f, -1));
      DistanceJointDef spring(core, bones[i]);
      // The spring begins on the rim of the core, 1 from its middle, and ends in the bone at 2, so
      // its length of 1 is free of tension at the start.
      spring.localAnchorA = places[i] * 0.5f;
      spring.length = 1;
      spring.frequencyHz = hz;
      spring.dampingRatio = 1;
      spring.collideConnected = true;
      B2D::CreateDistanceJoint(spring);
    }
    for (int i = 0; i < 8; ++i) {
      RevoluteJointDef hinge;
      // The neighbour of bone 0 is bone 7, which closes the ring. The hinge sits in the middle of
      // bone i.
      hinge.Initialize(bones[i], bones[(i + 7) % 8], middle + places[i]);
      hinge.referenceAngle = 0;
      hinge.enableLimit = true;
      hinge.lowerAngle = 0.2f;
      hinge.upperAngle = -0.2f;
      B2D::CreateRevoluteJoint(hinge);
    }
    for (int i = 0; i < 900; ++i) {
      // Pushes the core back upright, the harder the more it has turned.
      B2D::ApplyAngularImpulse(core, -10 * B2D::GetAngle(core));
      B2D::Step(world, kFixedFrame);
    }
    EXPECT_LT(B2D::GetLinearVelocity(core).Length(), 0.05f) << hz;
    for (BodyHandle bone : bones) {
      EXPECT_LT(B2D::GetLinearVelocity(bone).Length(), 0.05f) << hz;
      // The bones have a radius of 0.6, so they may sink into the floor by no more than 0.05.
      EXPECT_GT(B2D::GetPosition(bone).y, 0.55f) << hz;
      // Both rounds use the same world. The joints go with their bodies, so the next blob finds it
      // empty.
      B2D::DestroyBody(bone);
    }
    B2D::DestroyBody(core);
    B2D::DestroyBody(floor);
  }
}
