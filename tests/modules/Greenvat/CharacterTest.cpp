// How plants move.
#include <gtest/gtest.h>

#include "engine/scene/World.h"
#include "modules/Greenvat/creatures/Fly.h"
#include "modules/Greenvat/figure/CharacterBody.h"
#include "modules/Greenvat/figure/CharacterMoss.h"
#include "modules/Greenvat/figure/CharacterProceduralLegs.h"
#include "modules/Greenvat/figure/FaceAnimations.h"
#include "modules/Greenvat/game/Tracking.h"
#include "modules/Greenvat/meters/Meters.h"
#include "modules/Greenvat/runchamber/RunSimmulator.h"
#include "modules/Greenvat/stations/cloning/CloningMachineWheel.h"
#include "modules/Greenvat/stations/crossbreed/CrossBreedSeed.h"
#include "modules/Greenvat/stations/crossbreed/SeedVerlet.h"

using namespace engine;
using namespace Greenvat;

// A body on two legs, which walks on a plain.
struct Walker {
  Walker() {
    parts.root = SceneObject::Create("Plant");
    parts.body = SceneObject::Create("Body", &*parts.root);
    parts.curves = MakeAsset<CharacterAnimationCurvesBlueprint>();
    parts.curves->footRaiseCurve = Curve("0:0 0.1:0.4 0.2:0");
    parts.curves->footForwardOffsetCurve = Curve("0:0 1:1");
    parts.curves->speedFootRaiseDurationModifierCurve = Curve("1");
    parts.curves->distanceToTriggerFootStep = Curve("0.3");
    parts.curves->speedToFootHorizontalDisplacement = Curve("1");
    // The lengths are read from the curves, so this has to follow once they are all set.
    parts.curves->CacheCurveLengths();
    parts.combiner.emplace(parts.curves);
    for (float side : {-0.2f, 0.2f}) {
      Ref<SceneObject> hip = SceneObject::Create("leg_jnt_phys", &*parts.body);
      // Hip 0.6 up, then twice 0.3 down: the feet start exactly on the ground.
      hip->SetLocalPosition({side, 0.6f, 0});
      Ref<SceneObject> knee = SceneObject::Create("knee_jnt_phys", &*hip);
      knee->SetLocalPosition({0, -0.3f, 0});
      feet.push_back(SceneObject::Create("foot", &*knee));
      feet.back()->SetLocalPosition({0, -0.3f, 0});
      legs.AddLeg(hip);
    }
    // The legs keep a pointer to parts, so a Walker must not be copied or moved. Setup comes last,
    // when both legs have been added.
    legs.character = &parts;
    legs.Setup();
  }
  ~Walker() { DestroyNow(&*parts.root); }
  // Moves the root itself, frame by frame, and lets the legs follow; both velocities are set
  // alike, so there is no smoothing to wait for. It returns the steps since they were last taken,
  // so each call counts its own.
  int Walk(Vector3 velocity, int frames) {
    CharacterMotion& motion = parts.motion;
    motion.state = velocity.Length() > 0 ? CharacterMotion::State::Walking : CharacterMotion::State::Idle;
    motion.velocity = motion.smoothVelocity = velocity;
    motion.seconds = 0.016f;
    for (int i = 0; i < frames; ++i) {
      motion.now += motion.seconds;
      parts.root->SetPosition(parts.root->Position() + velocity * motion.seconds);
      legs.Tick();
      for (const Ref<SceneObject>& foot : feet) {
        EXPECT_LT(Distance(foot->Position(), parts.root->Position()), 1.4f) << "no leg is left behind";
        EXPECT_GT(foot->Position().y, -0.01f);
      }
    }
    return legs.TakeFootsteps();
  }
  FigureParts parts;
  CharacterProceduralLegs legs;
  std::vector<Ref<SceneObject>> feet;
};

TEST(Legs, StepAfterTheBodyAndThenStandStill) {
  Walker walker;
  // 120 frames of 0.016 seconds at 1.5 cover 2.88 units, and a foot steps once it is about 0.3
  // behind.
  EXPECT_GT(walker.Walk({1.5f, 0, 0}, 120), 4);
  // Lets the last steps finish and takes them out of the count, so that the next 60 frames must
  // have none.
  walker.Walk({}, 60);
  const Vector3 foot = walker.feet[0]->Position();
  EXPECT_EQ(walker.Walk({}, 60), 0);
  EXPECT_LT(Distance(walker.feet[0]->Position(), foot), 0.001f);
  walker.legs.ForceStep();
  EXPECT_EQ(walker.Walk({}, 30), 1) << "who is touched makes a step";
}

TEST(Body, GivesWayToAPushAndComesBack) {
  Walker walker;
  walker.parts.root->SetLocalScale(2.7f);  // as plants are drawn
  CharacterBody body;
  body.character = &walker.parts;
  body.Setup();
  // Ticks the body until the time is used up and returns the lowest point it reached, with 0 as
  // the highest possible answer.
  auto lowest = [&](float seconds) {
    float low = 0;
    for (CharacterMotion& motion = walker.parts.motion; seconds > 0; seconds -= motion.seconds) {
      motion.seconds = 0.016f;
      motion.now += motion.seconds;
      body.Tick();
      low = std::min(low, walker.parts.body->Position().y);
    }
    return low;
  };
  lowest(0.1f);
  body.ApplyPushForce({0, -100, 0});
  const float pushed = lowest(1);
  EXPECT_LT(pushed, -0.3f);
  EXPECT_GT(pushed, -1.1f) << "it doesn't vanish into the floor";
  EXPECT_NEAR(walker.parts.body->Position().y, 0, 0.05f);
  // The same push again, now with a floor of its own that must hold where the first push went
  // below -0.3.
  body.minBodyY = -0.1f;
  body.ApplyPushForce({0, -100, 0});
  EXPECT_GE(lowest(1), -0.1001f);
}

TEST(Curves, ASpeciesTakesOverWhatItDoesNotName) {
  CharacterAnimationCurvesBlueprint all, own;
  all.footRaiseCurve = Curve("0:0 0.5:1");
  all.idleVerticalOffset = Curve("3");
  all.landingBodyRotation.x = Curve("10");
  all.landingBodyRotation.y = Curve("20");
  all.landingBodyRotation.alternateSignX = true;
  own.idleVerticalOffset = Curve("4");
  own.landingBodyRotation.x = Curve("30");
  const auto merged = CharacterAnimationCurvesBlueprint::MergedBaseCharacterAnimationCurveBlueprint(all, own);
  EXPECT_EQ(merged->idleVerticalOffset(0), 4);
  // Nobody cached the lengths of the two inputs, so merging has to do it for the result: the curve
  // ends at 0.5.
  EXPECT_EQ(merged->footRaiseCurveDuration, 0.5f);
  EXPECT_EQ(merged->landingBodyRotation.x(0), 30);
  // The sign flag goes with its axis. The species names its own x, so it brings its own false
  // along, while y comes from the base with its 20.
  EXPECT_FALSE(merged->landingBodyRotation.alternateSignX);
  EXPECT_EQ(merged->landingBodyRotation.y(0), 20);
}

TEST(Creatures, TheFlySleepsLateAtWeekends) {
  const int64_t monday = 1704067200;  // the first of January 2024, at midnight
  struct Case {
    int day, hour;  // from that Monday on
    bool sleeps;
  };
  // Day 0 is Monday, day 5 Saturday. Friday's late night reaches into Saturday: at 2 the fly is
  // still awake, at 5 it sleeps. On Sunday at 23 it sleeps, as before any working day.
  for (const Case& c : {Case{0, 6, true},
                        {0, 7, false},
                        {3, 23, true},
                        {4, 23, false},
                        {5, 2, false},
                        {5, 5, true},
                        {5, 12, false},
                        {6, 10, true},
                        {6, 23, true}})
    EXPECT_EQ(Fly::SleepsAt(monday + c.day * 86400 + c.hour * 3600), c.sleeps) << c.day << " " << c.hour;
}

TEST(Wheel, KeepsItsTurnsWhileItIsFastAndLosesThemAsItSlows) {
  const Ref<SceneObject> object = SceneObject::Create("Wheel");
  CloningMachineWheel& wheel = *object->Add<CloningMachineWheel>();
  wheel.IncreaseAngularSpeed(100);
  EXPECT_FLOAT_EQ(wheel.GetNormalizedAngularSpeed(), 1) << "there is a limit";
  wheel.wheelSpins = 5;
  wheel.IncreaseAngularSpeed(0);
  wheel.Turn(0.016f);
  EXPECT_NEAR(wheel.wheelSpins, 5, 0.1f);
  // 200 turns of 0.016 seconds are 3.2 seconds, in which the wheel must come to a full stop and
  // lose its count.
  for (int i = 0; i < 200; ++i) wheel.Turn(0.016f);
  EXPECT_EQ(wheel.GetAngularSpeed(), 0);
  EXPECT_LT(wheel.wheelSpins, 0.1f);
  DestroyNow(&*object);
}

TEST(SeedRail, LeadsToTheFunnelFromItsWholeLength) {
  const SeedRail rail{{-9, 10}, {2, 8}};
  EXPECT_EQ(rail.DistanceTo(-8), 0);
  EXPECT_EQ(rail.DistanceTo(3), 1);
  // -3.5 is halfway between -9 and 2, so the height is halfway between 10 and 8. Past the end it
  // stays at 8, and the distance is how far x lies outside.
  EXPECT_FLOAT_EQ(rail.HeightAt(-3.5f), 9);
  EXPECT_FLOAT_EQ(rail.HeightAt(5), 8);
}

TEST(SeedRope, ABagThatIsLetGoSwingsBackAndHangsBetweenItsEnds) {
  const Ref<SceneObject> row = SceneObject::Create("Row");
  std::vector<SeedVerletPoint> points;
  for (int i = 0; i < 3; ++i) {
    const Ref<SceneObject> place = SceneObject::Create("Place", &*row);
    place->SetLocalPosition({5 * static_cast<float>(i), 0, 0});
    // The two outer points are pinned and the middle one hangs free between them.
    points.emplace_back(place, i != 1);
  }
  SeedVerletEdge edge;
  edge.origDistance = 5;
  auto run = [&](float seconds) {
    for (float time = 0; time < seconds; time += SeedVerletPoint::kStep) {
      // Points move first, then the edges pull them back to their length. One edge serves both
      // halves, since it is handed its points each time.
      for (SeedVerletPoint& point : points) point.Update(170, 0.9f);
      edge.Update(points[1], points[2], 10);
      edge.Update(points[0], points[1], 10);
    }
  };
  SeedVerletPoint& bag = points[1];
  bag.pinned = true;
  bag.trans->SetLocalPosition({6, -3, 0});
  run(0.1f);
  EXPECT_EQ(bag.trans->LocalPosition(), Vector3(6, -3, 0)) << "a finger holds it";
  bag.pinned = false;
  run(6);
  EXPECT_NEAR(bag.trans->LocalPosition().x, 5, 0.2f);
  EXPECT_LT(bag.trans->LocalPosition().y, 0) << "it is heavy";
  EXPECT_GT(bag.trans->LocalPosition().y, -1) << "the rope is tight";
  DestroyNow(&*row);
}

TEST(Events, KeepTheirPairs) {
  // The list is read as names and values in turn. "Count" has no value after it and is dropped.
  Tracking::SendEvent("[In-App]-Plant Unlocked", {"Plant Name", "FlowerLily", "Count"});
  EXPECT_EQ(Tracking::Parameters().size(), 1);
  EXPECT_EQ(Tracking::Parameters().at("Plant Name"), "FlowerLily");
}

TEST(FrameGauge, SwingsMoreTheFasterItIs) {
  EXPECT_NEAR(FPSMeter::AngleAt(60, 0), 71, 0.01f);
  EXPECT_NEAR(FPSMeter::AngleAt(0, 0), -71, 0.01f);
  float least = 100, most = 0;
  // Samples 1.7 seconds closely enough to catch both ends of the swing, which is 10 degrees wide
  // at 60 frames.
  for (int i = 0; i < 1000; ++i) {
    const float angle = FPSMeter::AngleAt(60, i * 0.0017);
    least = std::min(least, angle);
    most = std::max(most, angle);
  }
  EXPECT_NEAR(most - least, 10, 0.1f);
}

TEST(Lane, LeadsRoundAndRound) {
  const Ref<SceneObject> loop = SceneObject::Create("Loop");
  for (float x : {0.0f, 5.0f, 10.0f}) SceneObject::Create("Waypoint", &*loop)->SetPosition({x, 0, 0});
  Lane& lane = *loop->Add<Lane>();
  // Three units off, the first waypoint is still ahead. Half a unit off, it counts as reached and
  // the next one is given. After the last comes the first again.
  EXPECT_EQ(lane.Play({-3, 0, 0}).Position().x, 0);
  EXPECT_EQ(lane.Play({-0.5f, 7, 0}).Position().x, 5) << "its height doesn't count";
  EXPECT_EQ(lane.Play({5, 0, 0.5f}).Position().x, 10);
  EXPECT_EQ(lane.Play({10, 0, 0}).Position().x, 0);
  DestroyNow(&*loop);
}

TEST(Face, GoesBackToItsLoopAfterAReaction) {
  FaceAnimation mouth(MouthAnimations());
  mouth.Play("MouthHappyLoop");
  mouth.Play("MouthReactSurprised");
  mouth.Tick(0.5f);
  EXPECT_GT(mouth.WeightOf("MouthReactSurprised"), 0.9f);
  EXPECT_EQ(mouth.WeightOf("MouthReactHappy"), 0);
  // An unknown name must leave the running reaction alone, so that it still ends in the loop 1.1
  // seconds after it began.
  mouth.Play("MouthDoesNotExist");
  mouth.Tick(0.6f);
  EXPECT_TRUE(mouth.IsPlaying("MouthHappyLoop"));
}

TEST(Moss, GetsOnByItsHumps) {
  FigureParts parts;
  parts.root = SceneObject::Create("Moss");
  parts.curves = MakeAsset<CharacterAnimationCurvesBlueprint>();
  parts.curves->contractedCurve = Curve("0:0 0.5:1 1:0");
  parts.curves->heightFromSpeedCurve = Curve("0.5");
  parts.curves->contractionSpeedFromSpeedCurve = Curve("12");
  parts.curves->heightScaleCurve = Curve("1");
  std::vector<Ref<SceneObject>> joints;
  // Out of order on purpose of the check: the moss has to work out the row from the joints'
  // places. The third in the list is the middle of the body.
  for (float x : {0.5f, -1.0f, 0.0f, 1.0f, -0.5f}) {
    joints.push_back(SceneObject::Create("joint", &*parts.root));
    joints.back()->SetLocalPosition({x, 0.2f, 0});
  }
  CharacterMoss moss(joints);
  moss.character = &parts;
  moss.Setup();
  parts.motion.seconds = 0.016f;
  auto crawl = [&](float speed, int frames) {
    parts.motion.state = speed != 0 ? CharacterMotion::State::Walking : CharacterMotion::State::Idle;
    parts.motion.velocity = parts.motion.smoothVelocity = {speed, 0, 0};
    float way = 0;
    for (int i = 0; i < frames; ++i) {
      moss.Tick();
      // The root isn't moved here, so the way is the sum of the steps taken each frame.
      // Multiplying by the speed lets one check serve both directions: a step against the speed
      // makes the product negative.
      const float step = moss.TakeStep().x;
      EXPECT_GE(step * speed, -0.01f) << "never back";
      way += step;
    }
    return way;
  };
  EXPECT_GT(crawl(1, 300), 0.5f);
  EXPECT_GT(moss.TakeFootsteps(), 2);
  EXPECT_LT(crawl(-1, 300), -0.5f);
  // Gives the last hump time to flatten. After that the middle joint must be back at its height of
  // 0.2, and 50 more frames must bring no way at all.
  crawl(0, 200);
  EXPECT_NEAR(joints[2]->LocalPosition().y, 0.2f, 0.02f) << "it rests stretched out";
  EXPECT_EQ(crawl(0, 50), 0);
  DestroyNow(&*parts.root);
}
