/*
 * Checks the solid world: bodies, compound shapes, contacts, triggers, joints, and input that
 * makes no usable shape. The tests build objects, let frames or seconds pass, and compare poses,
 * event counts and logged lines with values worked out by hand. Several tests go on changing the
 * same scene, so their later expectations rest on where the earlier steps left the bodies. The
 * first and the last test also reset the world between rounds.
 */
#include <functional>

#include "engine/physics3d/Joints3D.h"
#include "tests/engine/physics3d/Physics3DTest.h"

using namespace engine;

namespace {

// Adds up calls over the whole test. The copy in last is taken when a contact begins, so it shows
// the speed at impact and not the rest that follows.
struct Listener : Component, IContact3DHandler, ITrigger3DHandler {
  void OnContactBegin(const Contact3D& contact) override {
    ++begun;
    last = contact;
  }
  void OnContactEnd(const Contact3D&) override { ++ended; }
  void OnTriggerEnter(Collider3D&) override { ++entered; }
  void OnTriggerExit(Collider3D&) override { ++left; }
  int begun = 0, ended = 0, entered = 0, left = 0;
  Contact3D last;
};

}  // namespace

TEST_F(Physics3DTest, APileComesToRestTheSameWayTwice) {
  std::vector<Vector3> first;
  for (int run = 0; run < 2; ++run) {
    World::Reset();
    Time::Reset();
    Box({0, -0.5f, 0}, {8, 1, 8});
    // The first two walls stand at x = -3.5 and 3.5, the other two at z = -3.5 and 3.5 (3 * 7 -
    // 17.5 = 3.5). That leaves a shaft 6 wide whose inner faces are at -3 and 3.
    for (int i = 0; i < 4; ++i)
      Box({i < 2 ? i * 7.0f - 3.5f : 0, 4, i < 2 ? 0 : i * 7.0f - 17.5f},
          {i < 2 ? 1.0f : 8, 10, i < 2 ? 8 : 1.0f});
    std::vector<Ref<Rigidbody3D>> pile;
    for (int i = 0; i < 20; ++i) {
      // Layers of four, with the whole-number division counting the layers: piece 19 starts at y =
      // 1.5 + 4 * 1.3 = 6.7.
      auto object = At({-1.5f + i % 4, 1.5f + i / 4 * 1.3f, -1.0f + i % 3});
      object->SetEulerAngles({31.0f * i, 0, 17.0f * i});
      if (i % 4 == 0) object->Add<BoxCollider3D>()->SetSize({0.9f, 0.5f, 0.7f});
      if (i % 4 == 1) object->Add<CapsuleCollider3D>()->SetRadius(0.3f);
      if (i % 4 == 2) object->Add<MeshCollider3D>()->SetSharedMesh(Wall(1, 0.8f));
      if (i % 4 == 3) {  // two boxes, one of them on a child
        object->Add<BoxCollider3D>()->SetSize({1, 0.3f, 0.3f});
        auto part = SceneObject::Create("part", object.Get());
        part->SetLocalPosition({0.4f, 0.4f, 0});
        part->Add<BoxCollider3D>()->SetSize({0.3f, 0.7f, 0.3f});
      }
      // The body comes last and has to gather the colliders already there, the one on the child
      // included.
      pile.push_back(object->Add<Rigidbody3D>());
    }
    Seconds(20);
    for (size_t i = 0; i < pile.size(); ++i) {
      Vector3 position = pile[i]->Position();
      EXPECT_TRUE(pile[i]->IsSleeping()) << i << " " << pile[i]->Velocity().Length();
      EXPECT_TRUE(position.y > 0 && std::abs(position.x) < 3.2f && std::abs(position.z) < 3.2f) << i;
      // The second run must land on exactly the same numbers, without a tolerance.
      if (run == 0)
        first.push_back(position);
      else
        EXPECT_TRUE(position.x == first[i].x && position.y == first[i].y && position.z == first[i].z) << i;
    }
  }
  EXPECT_EQ(Logged(), "");
}

TEST_F(Physics3DTest, BodiesMoveAsTheyAreTold) {
  auto falling = BodyOf(Ball({0, 100, 0}));
  auto floating = BodyOf(Ball({5, 100, 0}));
  floating->SetUseGravity(false);
  floating->SetMass(4);
  floating->SetAngularDrag(0);
  // 8 on a mass of 4 gives a speed of 2, so x goes from 5 to 7 in one second.
  floating->AddForce({8, 0, 0}, ForceMode3D::kImpulse);
  // A velocity change leaves mass and inertia out: the ball turns at 1 radian a second and,
  // without angular drag, ends at about 57 degrees.
  floating->AddTorque({0, 1, 0}, ForceMode3D::kVelocityChange);
  auto railed = BodyOf(Ball({10, 100, 0}));
  railed->SetConstraints(kFreezePositionY | kFreezeRotation);
  // Gravity still pulls on this ball. Its height is frozen, so y has to stay at exactly 100 while
  // it moves along z.
  railed->SetVelocity({0, 0, 3});
  auto lift = BodyOf(Box({20, 0, 0}, {2, 1, 2}));
  lift->SetIsKinematic(true);
  auto rider = BodyOf(Ball({20, 1, 0}));
  auto turned = BodyOf(Ball({30, 100, 0}));
  for (int i = 0; i < 50; ++i) {
    // The last round has i = 49, which asks for 98 degrees. Being turned like this must not keep
    // the body from falling.
    turned->MoveRotation(Quaternion::Euler({0, 2.0f * static_cast<float>(i), 0}));
    lift->MovePosition({20, 0.02f * (i + 1), 0});
    Frame::Run(0.02f);
  }
  EXPECT_NEAR(falling->Velocity().y, -9.81f, 0.01f);
  EXPECT_NEAR(floating->Position().x, 7, 0.01f);
  EXPECT_NEAR(floating->Rotation().EulerAngles().y, kRadToDeg, 1);
  EXPECT_NEAR(railed->Position().z, 3, 0.01f);
  EXPECT_EQ(railed->Position().y, 100);
  EXPECT_EQ(lift->Position().y, 1);
  // The lift ends at 1. Half its height and the ball's radius add 1 more, so the rider was carried
  // up and not left behind.
  EXPECT_NEAR(rider->Position().y, 2, 0.05f);
  EXPECT_NEAR(turned->Velocity().y, -9.81f, 0.01f);
  EXPECT_NEAR(turned->Rotation().EulerAngles().y, 98, 1);
  // Neither a fixed step of 0 nor a time scale of 0 may hang the loop or move the lift.
  Time::SetFixedDeltaTime(0);
  Frames(10);
  Time::SetTimeScale(0);
  Frames(10);
  EXPECT_EQ(lift->Position().y, 1);
}

TEST_F(Physics3DTest, ABodyIsMadeOfTheCollidersThatAreThereNow) {
  Box({0, -0.5f, 0}, {20, 1, 20});
  auto table = At({0, 3, 0});
  auto body = table->Add<Rigidbody3D>();
  // Without this the table could tip over on its single leg, and the heights below would mean
  // nothing.
  body->SetConstraints(kFreezeRotation);
  auto top = SceneObject::Create("top", table.Get())->Add<BoxCollider3D>();
  auto leg = SceneObject::Create("leg", table.Get())->Add<BoxCollider3D>();
  leg->Owner().SetLocalPosition({0, -1, 0});
  // Two equal boxes at heights 0 and -1 balance in the middle.
  EXPECT_NEAR(body->CenterOfMass().y, -0.5f, 1e-5f);
  Seconds(3);
  // The leg's lower end is 1.5 below the body, so that is the height at which the table stands.
  EXPECT_NEAR(body->Position().y, 1.5f, 0.05f);
  // Twice as tall about its own centre, the leg now reaches 2 below the body and has to push the
  // table up.
  leg->Owner().SetLocalScale({1, 2, 1});  // grows while it stands
  Seconds(3);
  EXPECT_NEAR(body->Position().y, 2, 0.05f);
  Destroy(&leg->Owner());
  Seconds(3);
  EXPECT_NEAR(body->Position().y, 0.5f, 0.05f);
  // With a body of its own the top no longer belongs to the table. The table has no collider left
  // and falls through the floor, while the top floats where it was.
  auto own = top->Owner().Add<Rigidbody3D>();  // leaves the table
  own->SetUseGravity(false);
  Seconds(3);
  EXPECT_LT(body->Position().y, -10);
  EXPECT_NEAR(own->Position().y, 0.5f, 0.05f);
  EXPECT_EQ(Logged(), "");
}

TEST_F(Physics3DTest, ContactsAndTriggersWithLayersAndIgnoredPairs) {
  auto floor = Box({0, -0.5f, 0}, {40, 1, 40});
  auto onFloor = floor->Owner().Add<Listener>();
  auto gate = Box({0, 1.5f, 0}, {40, 0.5f, 40});
  gate->SetIsTrigger(true);
  auto onGate = gate->Owner().Add<Listener>();
  auto stopped = Ball({0, 4, 0}), byLayer = Ball({5, 4, 0}), byPair = Ball({10, 4, 0}),
       ghost = Ball({15, 4, 0});
  for (const auto& ball : {stopped, byLayer, byPair, ghost}) BodyOf(ball);
  byLayer->Owner().SetLayer(9);
  PhysicsSettings3D::Current().layers.SetIgnored(0, 9, true);
  Physics3D::IgnoreCollision(*byPair, *floor);
  BodyOf(ghost)->SetDetectCollisions(false);
  Seconds(2);
  // The two are stopped and byPair. The gate is on layer 0, which ignores layer 9, and ghost
  // detects nothing, but the ignored pair names just the floor.
  EXPECT_EQ(onGate->entered, 2);
  EXPECT_EQ(onGate->left, 2);
  EXPECT_EQ(onGate->begun, 0);
  ASSERT_EQ(onFloor->begun, 1);
  EXPECT_EQ(onFloor->last.otherBody, BodyOf(stopped));
  // The centre falls from 4 to 0.5, so the impact speed is about sqrt(2 * 9.81 * 3.5) = 8.3.
  EXPECT_NEAR(onFloor->last.relativeVelocity.y, -std::sqrt(2 * 9.81f * 3.5f), 0.5f);
  EXPECT_GT(onFloor->last.count, 0);
  EXPECT_EQ(onFloor->last.points[0].normal, Vector3(0, -1, 0));
  EXPECT_NEAR(BodyOf(stopped)->Position().y, 0.5f, 0.05f);
  for (const auto& ball : {byLayer, byPair, ghost}) EXPECT_LT(BodyOf(ball)->Position().y, -1);
  // Resting on the floor already, it falls as soon as it is said.
  Seconds(5);
  EXPECT_TRUE(BodyOf(stopped)->IsSleeping());
  // The ball is asleep, so the change of layer has to wake it, or it would go on resting on a
  // floor it no longer touches.
  stopped->Owner().SetLayer(9);
  Seconds(1);
  EXPECT_LT(BodyOf(stopped)->Position().y, -1);
  EXPECT_EQ(onFloor->ended, 1);

  auto hand = Ball({0, 9, 0});  // carried into the gate
  BodyOf(hand)->SetIsKinematic(true);
  Frames(2);
  hand->Owner().SetPosition({0, 1.5f, 0});
  Frames(3);
  EXPECT_EQ(onGate->entered, 3);
  Destroy(&hand->Owner());
  Frames(2);
  // The destroyed hand counts as having left. The two earlier exits are included in the number.
  EXPECT_EQ(onGate->left, 3);
}

// A lamp on three hinged arms, whose head a finger pulls about.
TEST_F(Physics3DTest, AHingedLampArmHoldsForAMinute) {
  Ref<Rigidbody3D> above;
  std::vector<Ref<HingeJoint3D>> hinges;
  for (int i = 0; i < 3; ++i) {
    // The arms hang straight down in a chain, with centres at 9, 7 and 5. Each has its hinge at
    // its upper end, at 10, 8 and 6.
    auto arm = BodyOf(Box({0, 9.0f - 2 * i, 0}, {0.3f, 2, 0.3f}));
    auto hinge = arm->Owner().Add<HingeJoint3D>();
    hinge->SetAnchor({0, 1, 0});
    hinge->SetAxis({0, 0, 1});
    // Empty for the first arm, which is therefore hinged to the world.
    hinge->SetConnectedBody(above);
    hinge->SetUseLimits(true);
    hinge->SetLimits(-50, 40);
    hinges.push_back(hinge);
    above = arm;
  }
  float widest = 0;
  for (int frame = 0; frame < 3600; ++frame) {
    // The pull changes sides every 300 frames: to the left for frames 0 to 299, to the right for
    // 300 to 599. The last 600 frames are left free.
    if (frame < 3000) above->AddForce({frame / 300 % 2 ? 30.0f : -30.0f, 5, 0});
    Frames(1);
    for (const auto& hinge : hinges) {
      Vector3 end = hinge->ConnectedBody() ? hinge->ConnectedBody()->Owner().TransformPoint({0, -1, 0})
                                           : Vector3(0, 10, 0);
      ASSERT_LT(Distance(hinge->Owner().TransformPoint({0, 1, 0}), end), 0.1f) << frame;
      ASSERT_GT(hinge->Angle(), -60) << frame;  // a hard swing goes a little past its limit
      ASSERT_LT(hinge->Angle(), 50) << frame;
      widest = std::max(widest, std::abs(hinge->Angle()));
    }
    // The hinges turn about z, so the chain must stay in its plane.
    ASSERT_NEAR(above->Position().z, 0, 0.02f) << frame;
  }
  // Makes sure that the arms really swung. A chain that hung stiff would pass the checks in the
  // loop.
  EXPECT_GT(widest, 30);
}

TEST_F(Physics3DTest, JointsHoldSpringAndTurnTheRightWay) {
  auto bob = BodyOf(Ball({0, 0, 0}));
  auto spring = bob->Owner().Add<SpringJoint3D>();
  spring->SetAutoConfigureConnectedAnchor(false);
  spring->SetConnectedAnchor({0, 2, 0});
  spring->SetSpring(100);
  spring->SetDamper(5);
  auto stiff = BodyOf(Ball({10, 0, 0}))->Owner().Add<SpringJoint3D>();
  // An extremely hard spring must hold like a rod and not shake itself apart.
  stiff->SetSpring(9e6f);
  auto handle = At({20, 5, 0})->Add<Rigidbody3D>();
  handle->SetIsKinematic(true);
  auto held = BodyOf(Box({20, 3, 0}));
  held->Owner().Add<FixedJoint3D>()->SetConnectedBody(handle);
  auto door = BodyOf(Box({30, 0, 0}));
  door->SetUseGravity(false);
  auto hinge = door->Owner().Add<HingeJoint3D>();
  hinge->SetAxis({0, 1, 0});
  hinge->SetAnchor({-0.5f, 0, 0});
  door->SetAngularVelocity({0, 1, 0});
  // The hinge is 0.5 to the left of the centre. Turning at 1 radian a second about it moves the
  // centre at -0.5 along z, so the door starts without a jerk.
  door->SetVelocity({0, 0, -0.5f});
  auto thread = BodyOf(Ball({40, 0, 0}))->Owner().Add<FixedJoint3D>();
  thread->SetBreakForce(5);
  Seconds(0.5f);
  // 1 radian a second for half a second is about 29 degrees, with the same sign as the door's own
  // rotation.
  EXPECT_NEAR(hinge->Angle(), 0.5f * kRadToDeg, 5);
  EXPECT_NEAR(door->Rotation().EulerAngles().y, hinge->Angle(), 0.5f);
  handle->Owner().SetPosition({22, 5, 0});
  Seconds(5);
  // The bob began 2 below its anchor but settles 9.81 / 100 = 0.098 below it, so the spring pulls
  // towards length 0 and not towards its first length.
  EXPECT_NEAR(bob->Position().y, 2 - 9.81f / 100, 0.01f);
  EXPECT_NEAR(stiff->Body()->Position().y, 0, 0.01f);
  EXPECT_NEAR(Distance(held->Position(), {22, 3, 0}), 0, 0.05f);
  EXPECT_FALSE(thread);
  EXPECT_TRUE(held->IsSleeping());
  // The held box is asleep by now, so moving the handle has to wake it through the joint.
  handle->Owner().SetPosition({20, 5, 0});
  Seconds(2);
  EXPECT_NEAR(Distance(held->Position(), {20, 3, 0}), 0, 0.05f);
  Destroy(&handle->Owner());
  Seconds(1);
  // The joint lets go with its destroyed handle and does not turn into a hold on the world.
  EXPECT_LT(held->Position().y, 0);
  EXPECT_EQ(Logged(), "");
}

TEST_F(Physics3DTest, WhatIsNoShapeIsLeftOutWithOneLine) {
  const float nan = NAN;
  struct Case {
    const char* name;
    std::function<void(SceneObject&)> make;
    // How many lines the case may log. Cases that are no faults set it to 0.
    size_t told = 1;
  };
  auto mesh = [](std::vector<Vector3> positions, std::vector<uint32_t> triangles) {
    auto made = MakeAsset<Mesh>();
    made->positions = std::move(positions);
    made->triangles = {std::move(triangles)};
    return made;
  };
  const Case cases[] = {
      {"no box",
       [](SceneObject& o) {
         o.Add<BoxCollider3D>()->SetSize({0, 0, 0});
       }},
      {"NaN box",
       [=](SceneObject& o) {
         o.Add<BoxCollider3D>()->SetSize({1, nan, 1});
       }},
      {"NaN centre",
       [=](SceneObject& o) {
         o.Add<BoxCollider3D>()->SetCenter({1, nan, 1});
       }},
      {"no ball", [](SceneObject& o) { o.Add<SphereCollider3D>()->SetRadius(0); }},
      {"endless capsule", [](SceneObject& o) { o.Add<CapsuleCollider3D>()->SetHeight(INFINITY); }},
      {"body at no place",
       [=](SceneObject& o) {
         o.SetPosition({nan, 0, 0});
       }},
      {"NaN force",
       [=](SceneObject& o) {
         // Relies on the body having been added before make is called.
         o.Get<Rigidbody3D>()->AddForce({nan, 0, 0});
       }},
      // These are no faults.
      {"flat box for a finger",
       [](SceneObject& o) {
         // One side of 0 still leaves a face that can be hit, unlike the box above with no size at
         // all.
         o.Add<BoxCollider3D>()->SetSize({1, 1, 0});
       },
       0},
      {"mirrored box",
       [](SceneObject& o) {
         o.Add<BoxCollider3D>()->SetSize({-1, 1, 1});
         o.SetLocalScale({1, -2, 1});
       },
       0},
      {"scaled away",
       [](SceneObject& o) {
         o.Add<BoxCollider3D>();
         o.SetLocalScale(0);
       },
       0},
      {"no mesh", [](SceneObject& o) { o.Add<MeshCollider3D>(); }, 0},
      {"slivers, wild corners and NaN in a mesh",
       [=](SceneObject& o) {
         // Of the four triangles the first has its corners in one line, the second names corner 99
         // of five, and the third uses the NaN corner. The last one is sound and is enough for a
         // shape.
         o.Add<MeshCollider3D>()->SetSharedMesh(
             mesh({{0, 0, 0}, {1, 0, 0}, {2, 0, 0}, {0, 1, 0}, {nan, 0, 0}},
                  {0, 1, 2, 0, 1, 99, 0, 4, 1, 0, 3, 1}));
       },
       0},
  };
  // Runs the cases once with a moving and once with a kinematic body, since either may take a
  // different way to its shape.
  for (bool still : {false, true})
    for (const Case& c : cases) {
      // The force case is left out for the kinematic body.
      if (still && std::string(c.name).find("NaN force") == 0) continue;
      // Built anew for each case, because the reset at the end of the round clears the world.
      Box({0, -3, 0}, {10, 1, 10});
      auto object = At({0, 0, 0});
      object->Add<Rigidbody3D>()->SetIsKinematic(still);
      c.make(*object);
      Seconds(1);
      EXPECT_EQ(lines.size(), c.told) << c.name << ": " << Logged();
      World::Reset();
      // Cleared after the reset, so a line logged while the world is taken down isn't counted for
      // the next case.
      lines.clear();
    }
}
