// The restaurant as a child plays it.
#include "tests/modules/ToyTest.h"

struct RestaurantTest : ToyTest {
  RestaurantTest() : ToyTest("Rollmira") {}
  void Run(const std::string& script) { Visit("wait 6\n" + script); }
};

TEST_F(RestaurantTest, FoodIsTakenCutServedAndEaten) {
  Run("press Salmon\nmove Board 0.4\nlift\nwait 0.6\n"
      "press 0.32,0.35\nmove 0.32,0.05 0.3\nlift\nwait 0.6\ndump cut.txt\n"
      "press 0.285,0.2\nmove 0.62,0.2 0.4\nlift\npress 0.35,0.2\nmove 0.7,0.2 0.4\nlift\nwait 0.6\ndump "
      "plate.txt\n"
      "tap Arrow\nwait 8\ndump eaten.txt\n");
  EXPECT_EQ(Count("cut.txt", ": Food\n"), 2);
  EXPECT_EQ(Count("plate.txt", ": Food\n"), 2);
  EXPECT_EQ(Count("eaten.txt", ": Food\n"), 0);
  EXPECT_EQ(Count("eaten.txt", "Plate at 2.90,-3.10"), 1) << "it returns";
}

TEST_F(RestaurantTest, ARollIsMadeOnlyWhenItIsDrawnFarEnough) {
  const std::string fill =
      "tap StationButton\nwait 1\npress Salmon\nmove 0.25,0.22 0.4\nlift\npress Cucumber\nmove 0.34,0.2 "
      "0.4\nlift\nwait 0.5\n";
  Run(fill +
      "press Edge\nmove 0.3,0.15 0.3\nlift\nwait 1\ndump early.txt\npress Edge\nmove 0.3,0.3 0.3\nlift\nwait "
      "1\ndump rolled.txt\n"
      "press NORI_SHEET\nmove 0.64,0.2 0.3\nlift\nwait 0.5\ndump plate.txt\n"
      "tap Dispenser\nwait 1\npress Edge\nmove 0.3,0.3 0.3\nlift\nwait 1\ndump leaf.txt\n");
  EXPECT_EQ(Count("early.txt", "SALMON at"), 1);
  EXPECT_EQ(Count("early.txt", "CUCUMBER at"), 1);
  EXPECT_EQ(Count("early.txt", "NORI_SHEET at"), 0);
  EXPECT_EQ(Count("rolled.txt", ": Food\n"), 1) << "the fillings are inside";
  EXPECT_EQ(Count("plate.txt", "NORI_SHEET at"), 1);
  EXPECT_EQ(Count("leaf.txt", "LEAF_SHEET at"), 1) << "the sheet is another one";
}

TEST_F(RestaurantTest, WhatLiesOnTheWorktopComesAlong) {
  Run("press Salmon\nmove Board 0.4\nlift\nwait 0.6\npress 0.32,0.35\nmove 0.32,0.05 0.3\nlift\nwait 0.6\n"
      "tap StationButton\nwait 1\npress Edge\nmove 0.3,0.3 0.3\nlift\nwait 1\ntap StationButton\nwait "
      "1\ndump stove.txt\n");
  EXPECT_EQ(Count("stove.txt", ": Food\n"), 1) << "both pieces are in the roll";
  EXPECT_EQ(Count("stove.txt", "NORI_SHEET at -"), 1);
}

TEST_F(RestaurantTest, StickersStickToFoodOnlyAndAreEatenWithIt) {
  Run("press Rice\nmove Plate 0.3\nlift\nwait 0.6\npress StickerBox\nmove Plate 0.3\nlift\npress "
      "StickerBox\nmove 0.5,0.9 0.3\nlift\nwait 1.5\ndump on.txt\n"
      "tap Arrow\nwait 6\ndump eaten.txt\n");
  EXPECT_EQ(Count("on.txt", ", Sticker\n"), 1);
  EXPECT_EQ(Count("eaten.txt", ", Sticker\n"), 0);
}

struct Leaving : RestaurantTest, testing::WithParamInterface<std::pair<const char*, std::string>> {};

TEST_P(Leaving, LeavesNothingBehind) {
  auto [what, script] = GetParam();
  Run(script + "\ndump before.txt\nkey back\nexpect 8 selected icon\nwait 1\ndump after.txt\n");
  EXPECT_GT(Count("before.txt", what), 0);
  for (const char* one : {": Food", "Particle", "Character", "Game"})
    EXPECT_EQ(Count("after.txt", one), 0) << one;
}
INSTANTIATE_TEST_SUITE_P(
    AtAnyMoment, Leaving,
    testing::Values(std::pair(": Food", "press Salmon\nmove 0.5,0.5 0.3"),
                    std::pair("Particle", "press HotSauce\nmove Board 0.3\nwait 0.5"),
                    std::pair("Particle",
                              "press RedChili\nmove Plate 0.3\nlift\nwait 0.5\ntap Arrow\nwait 4.2")));
