// The kitchen as a child plays it.
#include "tests/modules/ToyTest.h"

struct KitchenTest : ToyTest {
  KitchenTest() : ToyTest("Simmerly") {}
  void Run(const std::string& script) { Visit("wait 3\n" + script); }
};

TEST_F(KitchenTest, FoodIsTakenCutAndEaten) {
  Run("press Carrot\nmove Board 0.4\nlift\nwait 0.8\ndump whole.txt\n"
      "press 0.24,0.4\nmove 0.24,0.05 0.3\nlift\nwait 0.6\ndump cut.txt\n"
      "press Strawberry\nmove Mouth 0.4\nwait 0.2\ndump held.txt\nlift\nwait 1\ndump eaten.txt\n");
  EXPECT_EQ(Count("whole.txt", ": FoodGameObject\n"), 1);
  EXPECT_EQ(Count("cut.txt", ": FoodGameObject\n"), 2);
  EXPECT_EQ(Count("held.txt", ": FoodGameObject\n"), 3);
  EXPECT_EQ(Count("eaten.txt", ": FoodGameObject\n"), 2);
}

TEST_F(KitchenTest, TheShelfGivesOneToolAfterTheOther) {
  Run("dump pan.txt\npress Fish\nmove 0.75,0.5 0.4\nlift\nwait 1\ntap PotButton\nwait 1\ndump pot.txt\n"
      "tap FryerButton\nwait 1\ntap PanButton\nwait 1\ndump again.txt\n");
  for (const char* file : {"pan.txt", "again.txt"}) EXPECT_EQ(Count(file, "PanFront [Flat]"), 1) << file;
  EXPECT_EQ(Count("pot.txt", "PotFront [Flat]"), 1);
  EXPECT_EQ(Count("pot.txt", "PanFront [Flat]"), 0);
  EXPECT_EQ(Count("again.txt", "PotFront [Flat]") + Count("again.txt", "FryerFront [Flat]"), 0);
  EXPECT_EQ(Count("again.txt", "  FISH at"), 1) << "food stays on the stove";
}

TEST_F(KitchenTest, AShakerSpicesWhatLiesBelow) {
  Run("press Potato\nmove Board 0.4\nlift\nwait 0.8\npress Salt\nmove 0.24,0.6 0.4\nwait 0.3\ndump "
      "before.txt\n"
      "move 0.24,0.5 0.15\nmove 0.24,0.6 0.15\nmove 0.24,0.5 0.15\nmove 0.24,0.6 0.15\nlift\nwait 1\ndump "
      "after.txt\n");
  EXPECT_EQ(Count("before.txt", " Splat at"), 0);
  EXPECT_EQ(Count("after.txt", " Splat at"), 2);
}

TEST_F(KitchenTest, TheMixerMakesADrink) {
  Run("tap JuicerButton\nwait 0.6\npress Strawberry\nmove 0.753,0.5 0.4\nwait 0.3\nlift\nwait 1\ndump "
      "in.txt\ntap 0.753,0.2\nwait 4\ndump mixed.txt\n"
      "press Glass\nmove Mouth 0.4\nwait 1\nlift\nwait 2\ndump drunk.txt\n");
  EXPECT_EQ(Count("in.txt", ": FoodGameObject\n"), 1);
  EXPECT_EQ(Count("mixed.txt", ": FoodGameObject\n"), 0);
  EXPECT_EQ(Count("mixed.txt", " Juice [Flat]"), 1);
  EXPECT_EQ(Count("drunk.txt", " Juice [Flat]"), 0);
}

TEST_F(KitchenTest, TheOvenKeepsFoodUntilItIsTakenOut) {
  Run("press Potato\nmove Oven 0.5\nwait 0.3\nlift\nwait 2\ndump in.txt\npress 0.71,0.07\nmove 0.3,0.35 "
      "0.3\nwait 0.2\nlift\nwait 1\ndump out.txt\n");
  EXPECT_EQ(Count("in.txt", "order 41 "), 1);
  EXPECT_EQ(Count("out.txt", "order 41 "), 0);
  EXPECT_EQ(Count("out.txt", "order 101 "), 1) << "it lies on the table";
}

struct Leaving : KitchenTest, testing::WithParamInterface<const char*> {};

TEST_P(Leaving, LeavesNothingBehind) {
  Run(std::string(GetParam()) +
      "\ndump before.txt\nkey back\nexpect 8 selected icon\nwait 1\ndump after.txt\n");
  EXPECT_GT(Count("before.txt", "FoodController"), 0);
  for (const char* one : {"FoodGameObject", "FoodController", "SimmerlyB2DWorld", "GameController"})
    EXPECT_EQ(Count("after.txt", one), 0) << one;
}
INSTANTIATE_TEST_SUITE_P(
    AtAnyMoment, Leaving,
    testing::Values("press Fish\nmove 0.5,0.5 0.3",                    // in the hand
                    "press Fish\nmove 0.75,0.5 0.4\nlift\nwait 1.5",   // in the pan
                    "press Tomato\nmove Mouth 0.4\nlift\nwait 0.5"));  // while it's chewed
