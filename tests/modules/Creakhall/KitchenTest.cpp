// Blobs give way, stick together, eat toys and go through the big monster, and a child finds them behind the
// kitchen door.
#include "engine/core/Random.h"
#include "modules/Creakhall/kitchen/KitchenNodeMonsterManager.h"
#include "modules/Creakhall/kitchen/KitchenToyDispenser.h"
#include "modules/Creakhall/kitchen/KitchenVacuum.h"
#include "tests/modules/ToyTest.h"

using namespace Creakhall;
using engine::Color;

namespace {

struct Kitchen : testing::Test {
  Kitchen() {
    engine::Random::Seed(7);
    floor.SetRoom({-8, -3, 16, 8});
  }
  // One that doesn't hop about by itself.
  KitchenNodeMonster& Blob(Vector2 at) {
    return blobs.Add({.nodePersonality = NodePersonality::Sleepy, .color = Color::White()}, at);
  }
  void Play(float seconds) {
    static constexpr float kFrame = 1 / 60.0f;
    for (; seconds > 0; seconds -= kFrame) {
      for (int step = 0; step < 2; ++step) {
        B2D::Step(floor.World(), kFrame / 2);
        for (KitchenThing* thing : floor.Things()) thing->AfterStep(kFrame / 2);
      }
      blobs.Tick(kFrame, box.Toys());
      box.Tick(kFrame);
      suctioning.Tick(kFrame);
      blowing.Tick(kFrame);
    }
  }
  // A finger carries it there and lets go.
  void Carry(KitchenThing& blob, Vector2 to) {
    blob.OnPress(1, blob.At());
    blob.OnMove(1, to);
    Play(0.6f);
    blob.OnLift(1, false);
  }
  KitchenToy& Toy(ToyShapeEnum shape) const {
    for (const auto& toy : box.Toys())
      if (toy->Shape() == shape) return *toy;
    throw std::out_of_range("no such toy");
  }
  void Tap(KitchenNodeMonster& blob) {
    blob.OnPress(1, blob.At());
    blob.OnLift(1, true);
  }

  KitchenFloor floor{{}};
  KitchenToyDispenser box{floor};
  KitchenNodeMonsterManager blobs{floor};
  KitchenBelly belly;
  KitchenVacuum suctioning{floor, belly, VacuumStates::Suck}, blowing{floor, belly, VacuumStates::Blow};
};

}  // namespace

TEST(KitchenMonsterBody, WhatIsPressedInSwellsElsewhere) {
  KitchenMonsterBody body;
  auto rest = [&](const std::vector<KitchenMonsterBody::Side>& sides) {
    for (int i = 0; i < 300; ++i) body.Tick(1 / 60.0f, {.at = {2, 1}}, sides, {});
  };
  rest({});
  const float free = body.Area(), wide = body.Bounds().width;
  rest({{{2, 0.4f}, {0, -1}}, {{2, 1.6f}, {0, 1}}});
  EXPECT_GE(body.Bounds().y, 0.399f) << "nothing shows below what it lies on";
  EXPECT_GT(body.Bounds().width, wide * 1.1f);
  EXPECT_NEAR(body.Area(), free, free * 0.12f);
}

TEST_F(Kitchen, BlobsStickUntilTheyAreTappedTwice) {
  KitchenNodeMonster &a = Blob({-3, -2}), &b = Blob({3, -2});
  Carry(a, {0, -2});
  Play(0.5f);
  EXPECT_FALSE(blobs.AreJoined(a, b)) << "too far away";
  Carry(a, b.At() - Vector2(1.8f, 0));
  Play(0.5f);
  ASSERT_TRUE(blobs.AreJoined(a, b));
  Tap(b);
  Play(0.1f);
  Tap(b);
  Play(0.1f);
  EXPECT_FALSE(blobs.AreJoined(a, b));
}

TEST_F(Kitchen, PulledFarEnoughApartTheyLetGo) {
  KitchenNodeMonster &a = Blob({-0.8f, -2}), &b = Blob({0.8f, -2});
  blobs.Combine(a, b);
  a.OnPress(1, a.At());
  b.OnPress(2, b.At());
  Play(1);
  EXPECT_TRUE(blobs.AreJoined(a, b));
  a.OnMove(1, {-4, 0});
  b.OnMove(2, {4, 0});
  Play(1);
  EXPECT_FALSE(blobs.AreJoined(a, b));
}

TEST_F(Kitchen, ABlobBecomesLikeWhatItEats) {
  KitchenNodeMonster& blob = Blob({3, -2});
  using enum NodeShapeEnum;
  for (auto [meal, shape] : {std::pair(ToyShapeEnum::Diamond, Heavy),
                             {ToyShapeEnum::Star, Light},
                             {ToyShapeEnum::Apple, Sphere}}) {
    KitchenToy& toy = Toy(meal);
    toy.Appear({-3, -2}, {});
    Carry(toy, blob.At());
    EXPECT_FALSE(toy.IsThere());
    EXPECT_FALSE(toy.IsInStock()) << "it is being chewed";
    Play(1.5f);
    EXPECT_EQ(blob.Shape(), shape);
    EXPECT_TRUE(toy.IsInStock());
  }
}

TEST_F(Kitchen, TheBoxTakesBackWhatNobodyPlaysWith) {
  auto inScene = [&] {
    return std::count_if(box.Toys().begin(), box.Toys().end(),
                         [](const auto& toy) { return toy->IsThere(); });
  };
  for (int i = 0; i < 30; ++i) box.ShootToy();
  const auto most = inScene();
  EXPECT_LT(most, 30);
  EXPECT_EQ(box.TakeToy(), nullptr) << "all were just given out";
  Play(5);
  box.ShootToy();
  EXPECT_EQ(inScene(), most);
}

TEST_F(Kitchen, WhatTheMonsterSucksInItSpitsOutAgain) {
  KitchenNodeMonster &a = Blob({-0.9f, -2}), &b = Blob({0.9f, -2});
  blobs.Combine(a, b);
  KitchenToy& toy = Toy(ToyShapeEnum::Watermelon);  // makes no ball of who eats it later
  toy.Appear({0, 0}, {});
  suctioning.OnPress(1, {0, 0});
  Play(5);
  suctioning.OnLift(1, false);
  Play(1);
  EXPECT_EQ(belly.Nodes().size(), 3u);
  EXPECT_FALSE(blobs.AreJoined(a, b));
  EXPECT_FALSE(toy.IsInStock()) << "the box could give it out a second time";
  blowing.OnPress(1, {0, 1});
  Play(4);
  EXPECT_EQ(belly.Nodes().size(), 0u);
  for (const KitchenNodeMonster* blob : {&a, &b}) {
    EXPECT_TRUE(blob->IsThere());
    EXPECT_GT(blob->Size(), 0.9f);
  }
}

struct KitchenPlayed : ToyTest {
  KitchenPlayed() : ToyTest("Creakhall") {}
  static inline const std::string kToCorridor =
      "wait 4.5\npress 0.9,0.2\nmove 0.1,0.2 0.5\nwait 0.1\nlift\nwait 0.5\n"
      "tap Kitchen Door/Hinge/Leaf\nwait 1.5\ntap Kitchen Door/Way\nwait 3.5\n"
      "press 0.95,0.1\nmove 0.45,0.1 0.5\nwait 0.3\nlift\nwait 1\n";
  static inline const std::string kToKitchen = kToCorridor +
                                               "press 0.95,0.1\nmove 0.45,0.1 0.5\nwait 0.3\nlift\nwait 1\n"
                                               "tap Door2\nwait 1.5\ntap Fridge/Way\nwait 3.5\n";
};

TEST_F(KitchenPlayed, ThePotsOnTheWayAreAlive) {
  Visit(kToCorridor +
        "dump before.txt\ntap StewPot\nwait 0.05\ntap StewPot\nwait 0.25\n"
        "dump tapped.txt\nwait 1.2\ndump after.txt\n");
  const std::string waits = "(Clone) (off)";
  EXPECT_EQ(Count("before.txt", waits), 9) << "three of each are in the stew";
  EXPECT_EQ(Count("tapped.txt", waits), 8) << "two quick taps toss one";
  EXPECT_EQ(Count("after.txt", waits), 9) << "it falls back";
}

TEST_F(KitchenPlayed, TwoBlobsAreStuckTogetherAndFed) {
  Visit(kToKitchen +
        "press 0.4,0.28\nmove 0.48,0.3 0.4\nlift\nexpect 3 Two blobs stick together\ntap 0.09,0.47\nexpect 1 "
        "A toy flies out of the box\nexpect 15 A blob has eaten\nkey back\nwait 3");
}
