// The restaurant as a child plays it.
#include "tests/modules/ToyTest.h"

struct RestaurantTest : ToyTest {
  RestaurantTest() : ToyTest("Rollmira") {}
  void Run(const std::string& script) { Visit("wait 3\n" + script); }
  // Some food from the fridge lies on the tray.
  const std::string kShop =
      "tap Right\nwait 1.5\ntap BoxSALMON\nwait 0.3\ntap BoxCUCUMBER\nwait 0.3\ntap BoxSHRIMP\nwait 0.3\ntap BoxTUNA\nwait "
      "1\ntap Right\nwait 1.5\n";
};

TEST_F(RestaurantTest, FoodIsServedAndEaten) {
  Run(kShop +
      "tap Right\nwait 1.5\npress SHRIMP\nmove 0.45,0.45 0.3\nlift\npress SALMON\nmove 0.55,0.5 0.3\nlift\nwait 1\npress "
      "StickerBoxA\nmove 0.5,0.45 0.4\nlift\nwait 1\ndump plate.txt\ntap Right\nwait 30\ndump eaten.txt\n");
  EXPECT_EQ(Count("plate.txt", " SHRIMP at"), 1);
  EXPECT_EQ(Count("plate.txt", " SALMON at"), 1);
  EXPECT_EQ(Count("eaten.txt", " SHRIMP at"), 0);
  EXPECT_EQ(Count("eaten.txt", " SALMON at"), 0);
}

TEST_F(RestaurantTest, FillingsAreRolledIntoTheirSheetAndCut) {
  Run(kShop +
      "tap ToMat\nwait 2\npress SheetDispenser\nmove 0.5,0.55 0.4\nlift\nwait 1\ntap RiceButton\nwait 1.8\n"
      "press TUNA\nmove 0.45,0.5 0.3\nlift\npress CUCUMBER\nmove 0.55,0.5 0.3\nlift\nwait 1\ndump open.txt\n"
      "press 0.5,0.35\nmove 0.5,0.72 0.9\nlift\nwait 1.2\ndump rolled.txt\ntap Back\nwait 2\ntap ToBoard\nwait 2\n"
      "press NORI_SHEET\nmove 0.5,0.5 0.3\nlift\nwait 0.5\npress 0.5,0.8\nmove 0.5,0.35 0.3\nlift\nwait 0.8\ndump cut.txt\n");
  EXPECT_EQ(Count("open.txt", " TUNA at"), 1);
  EXPECT_EQ(Count("rolled.txt", " TUNA at"), 0) << "it is inside";
  EXPECT_EQ(Count("rolled.txt", " NORI_SHEET at"), 1);
  EXPECT_EQ(Count("cut.txt", " NORI_SHEET at"), 2);
}

struct Leaving : RestaurantTest, testing::WithParamInterface<std::string> {};

TEST_P(Leaving, LeavesNothingBehind) {
  std::string out;  // the key leads back from station to station
  for (int i = 0; i < 6; ++i) out += "key back\nwait 1.5\n";
  Run(kShop + GetParam() + "\n" + out + "expect 8 selected icon\nwait 1\ndump after.txt\n");
  for (const char* one : {": Food", "Particle", "Character", "Game"}) EXPECT_EQ(Count("after.txt", one), 0) << one;
}
INSTANTIATE_TEST_SUITE_P(AtAnyMoment, Leaving,
                         testing::Values("tap ToPan\nwait 2\npress SHRIMP\nmove 0.5,0.5 0.3", "tap ToMachine\nwait 0.4",
                                         "tap Right\nwait 1.5\npress SHRIMP\nmove 0.45,0.45 0.3\nlift\ntap Right\nwait 5"));
