// The restaurant as a child plays it.
#include "tests/modules/ToyTest.h"

// Plays the restaurant through scripts of taps, drags and waits, and judges it by counting what
// the scene dumps written on the way contain. Run puts the walk to the first station in front of
// each script; the string constants and the helpers Enter and Drag are pieces that the tests join
// into longer walks. Order and waits matter, since a later step acts on what the earlier ones have
// put on the screen.
struct RestaurantTest : ToyTest {
  RestaurantTest() : ToyTest("Rollmira") {}
  void Run(const std::string& script) {
    Visit("wait 3\ntap Right\nwait 1\n" + script);
  }  // from the fridge on
};
static const std::string kToCounter = "wait 0.5\ntap Right\nwait 1\n", kBack = "tap Back\nwait 1.5\n",
                         kSheet = "press SheetDispenser\nmove 0.5,0.55 0.3\nlift\nwait 1\n",
                         kRoll = "press 0.5,0.35\nmove 0.5,0.75 0.5\nlift\nwait 1\n";
static std::string Enter(const std::string& tool) { return "tap " + tool + "\nwait 1.5\n"; }
// The target may be a place or the name of a thing, as when a sticker is dragged onto SALMON.
static std::string Drag(const std::string& what, const std::string& to) {
  return "press " + what + "\nmove " + to + " 0.3\nlift\nwait 0.5\n";
}

TEST_F(RestaurantTest, FoodIsTakenCutServedAndEaten) {
  Run("tap BoxSALMON\n" + kToCounter + Enter("ToBoard") + Drag("SALMON", "0.5,0.5") +
      "press 0.5,0.85\nmove 0.5,0.3 0.3\nlift\nwait 0.5\ndump cut.txt\n" + kBack + "tap Right\nwait 1\n" +
      Drag("SALMON", "0.45,0.45") + Drag("SALMON", "0.55,0.45") +
      "dump plate.txt\ntap Right\nwait 22\ndump eaten.txt\n");
  EXPECT_EQ(Count("cut.txt", ": Food\n"), 2);
  EXPECT_EQ(Count("plate.txt", ": Food\n"), 2) << "they came along on the tray";
  EXPECT_EQ(Count("eaten.txt", ": Food\n"), 0);
}

TEST_F(RestaurantTest, ARollIsMadeOnlyWhenItIsDrawnFarEnough) {
  // The first draw goes from 0.35 to 0.45 and makes nothing; kRoll goes on to 0.75.
  Run("tap BoxSALMON\nwait 0.3\ntap BoxCUCUMBER\n" + kToCounter + Enter("ToMat") + kSheet +
      Drag("SALMON", "0.45,0.5") + Drag("CUCUMBER", "0.55,0.5") +
      "press 0.5,0.35\nmove 0.5,0.45 0.3\nlift\nwait 1\ndump early.txt\n" + kRoll + "dump rolled.txt\n" +
      "tap SheetDispenser\nwait 1\n" + kSheet + kRoll + "dump next.txt\n");
  EXPECT_EQ(Count("early.txt", " SALMON at"), 1);
  EXPECT_EQ(Count("early.txt", " CUCUMBER at"), 1);
  EXPECT_EQ(Count("early.txt", ": Food\n"), 2);
  // A roll goes by the name of its sheet, so the one Food and the one NORI_SHEET are the same
  // thing.
  EXPECT_EQ(Count("rolled.txt", ": Food\n"), 1) << "the fillings are inside";
  EXPECT_EQ(Count("rolled.txt", "NORI_SHEET at"), 1);
  // The first roll stays, so two foods are there. The tap on the dispenser changed the sheet, so
  // the second roll goes by another name and NORI_SHEET is still counted once.
  EXPECT_EQ(Count("next.txt", ": Food\n"), 2) << "the first roll made room";
  EXPECT_EQ(Count("next.txt", "NORI_SHEET at"), 1) << "the sheet is another one";
}

TEST_F(RestaurantTest, ARollWithRiceIsCut) {
  Run("tap BoxTUNA\n" + kToCounter + Enter("ToMat") + kSheet + "tap RiceButton\nwait 1.8\n" +
      Drag("TUNA", "0.5,0.5") + "dump open.txt\n" + kRoll + kBack + Enter("ToBoard") +
      Drag("NORI_SHEET", "0.5,0.5") + "press 0.5,0.8\nmove 0.5,0.35 0.3\nlift\nwait 0.8\ndump cut.txt\n");
  EXPECT_EQ(Count("open.txt", " TUNA at"), 1);
  EXPECT_EQ(Count("cut.txt", " TUNA at"), 0) << "it is inside";
  EXPECT_EQ(Count("cut.txt", " NORI_SHEET at"), 2);
}

TEST_F(RestaurantTest, StickersStickToFoodOnlyAndAreEatenWithIt) {
  // Of the two stickers one lands on the salmon and one beside it; the wait gives the second time
  // to go before the count.
  Run("tap BoxSALMON\n" + kToCounter + "tap Right\nwait 1\n" + Drag("SALMON", "0.5,0.45") +
      Drag("StickerBoxA", "SALMON") + Drag("StickerBoxA", "0.5,0.1") +
      "wait 1.5\ndump on.txt\ntap Right\nwait 20\ndump eaten.txt\n");
  EXPECT_EQ(Count("on.txt", ", PlatingFoodAccessory\n"), 1);
  EXPECT_EQ(Count("eaten.txt", ", PlatingFoodAccessory\n"), 0);
}

TEST_F(RestaurantTest, SauceStaysOnTheFoodUntilTheTrashCanEatsIt) {
  Run("tap BoxSALMON\n" + kToCounter + Enter("ToBoard") + Drag("SALMON", "0.5,0.5") + "tap Flap\nwait 1\n" +
      "press SoySauce\nmove 0.5,0.5 0.3\nwait 0.2\nmove 0.5,0.45 0.1\nmove 0.5,0.5 0.1\nwait 1\nlift\ndump "
      "sauce.txt\n" +
      "tap TrashCan\nwait 0.5\ntap Magic\nwait 1\ndump trash.txt\n");
  EXPECT_GT(Count("sauce.txt", "Splat at"), 0);
  EXPECT_EQ(Count("trash.txt", ": Food\n"), 0);
}

// What is there when the child leaves, how it came there, and how many stations lie on the way to the door.
using Left = std::tuple<const char*, std::string, int>;
struct Leaving : RestaurantTest, testing::WithParamInterface<Left> {};

TEST_P(Leaving, LeavesNothingBehind) {
  auto [what, script, steps] = GetParam();
  std::string stepsBack;
  for (int i = 0; i < steps; ++i) stepsBack += "key back\nwait 1.2\n";
  Run(script + "\ndump before.txt\n" + stepsBack +
      "key back\nexpect 8 selected icon\nwait 1\ndump after.txt\n");
  // Without this check a script that failed to bring the thing about would pass, as nothing would
  // be left behind either.
  EXPECT_GT(Count("before.txt", what), 0);
  for (const char* one : {": Food", ": Character", "ParticleEffectsManager", "Game"})
    EXPECT_EQ(Count("after.txt", one), 0) << one;
}
// Steps count the tap in Run too: kToCounter adds one and Enter another, so 1 + 1 + 1 = 3 for the
// pan. Scripts that press and don't lift leave while the finger is still down.
INSTANTIATE_TEST_SUITE_P(
    AtAnyMoment, Leaving,
    testing::Values(
        Left(": Food", "press BoxSALMON\nmove 0.5,0.5 0.3", 1),
        Left("Drop",
             kToCounter + Enter("ToBoard") + "tap Flap\nwait 1\npress HotSauce\nmove 0.5,0.5 0.3\nwait 0.4",
             3),
        Left(" SHRIMP at", "tap BoxSHRIMP\n" + kToCounter + Enter("ToPan") + "press SHRIMP\nmove 0.5,0.5 0.3",
             3),
        Left("ShapeMachine", kToCounter + "tap ToMachine\nwait 0.4", 4),
        Left(" SHRIMP at",
             "tap BoxSHRIMP\n" + kToCounter + "tap Right\nwait 1\n" + Drag("SHRIMP", "0.5,0.45") +
                 "tap Right\nwait 5",
             4)));
