// The kitchen as a child plays it.
#include "tests/modules/ToyTest.h"

// Scripts name foods in two ways: `Corn` is pressed when it is first taken, `CORN` once it lies
// about as a food of its own. Dumps are searched as plain text, so a part such as ": TrayFood\n"
// ends with the line break to match only where that component closes the line.
struct KitchenTest : ToyTest {
  KitchenTest() : ToyTest("Simmerly") {}
  // From the choice of the guest on; the fridge opens by itself.
  void Run(const std::string& script, const std::string& guest = "Girl") {
    // The script is appended to the visit without a break, so it must begin with a command of its
    // own, and the guest must match the name of something that can be tapped.
    Visit("wait 1.6\ntap " + guest + "\nwait 7.2\n" + script);
  }
  static std::string Take(const std::string& food, const std::string& to) {
    // The finger rests 0.3 seconds at the goal before it lifts, so the food is let go there and
    // isn't thrown.
    return "press " + food + "\nmove " + to + " 0.4\nwait 0.3\nlift\nwait 0.6\n";
  }
  static std::string GoTo(const std::string& tool) {
    // Tests call this again after `key back`, so it has to work from the table each time, not just
    // after the first food.
    return "tap 0.6,0.95\nwait 0.8\ntap 0.99,0.6\nwait 1\ntap " + tool + "Button\nwait 2.5\n";
  }
  // With four foods; the tray is open.
  static std::string FillOven() {
    std::string script = Take("Carrot", "0.75,0.4") + Take("Tomato", "0.65,0.3") +
                         Take("Potato", "0.85,0.3") + Take("Corn", "0.7,0.5") + GoTo("Oven") +
                         "tap TrayButton\nwait 1\n";
    // One food comes along to the oven by itself and the other three lie on the tray. Plates share
    // one name, so each round takes whichever is still there.
    for (int i = 0; i < 3; ++i) script += Take("TrayFood", "0.5,0.45");
    return script;
  }
};

static const std::string kTable = "0.75,0.4", kOpenTray = "tap 0.6,0.95\nwait 0.8\ntap TrayButton\nwait 1\n";

TEST_F(KitchenTest, FoodIsTakenCutAndEaten) {
  // The knife is a quick stroke from 0.9 to 0.1 in 0.15 seconds. It turns one food into two, both
  // come back to the table, and holding one at the mouth leaves one: 1, 2, 2, 1.
  Run(Take("Tomato", kTable) + GoTo("CuttingBoard") +
      "dump whole.txt\npress 0.5,0.9\nmove 0.51,0.1 0.15\nlift\nwait 0.6\ndump cut.txt\nkey back\nwait 2.5\n"
      "dump back.txt\npress TOMATO\nmove 0.5,0.48 0.4\nwait 0.2\nlift\nwait 1\ndump eaten.txt\n");
  EXPECT_EQ(Count("whole.txt", ": FoodGameObject"), 1);
  EXPECT_EQ(Count("cut.txt", ": FoodGameObject"), 2);
  EXPECT_EQ(Count("back.txt", ": FoodGameObject"), 2);
  EXPECT_EQ(Count("eaten.txt", ": FoodGameObject"), 1);
}

TEST_F(KitchenTest, EachToolHasASceneOfItsOwn) {
  Run(Take("Corn", kTable) + GoTo("Boiler") + "dump pot.txt\nkey back\nwait 2.5\ndump table.txt\n" +
      GoTo("FryingPan") + "dump pan.txt\n");
  for (const char* file : {"pot.txt", "pan.txt"}) {
    // The guest belongs to the table's scene alone. With the counts for table.txt this shows that
    // a tool's scene replaces the table and is gone again after `key back`.
    EXPECT_EQ(Count(file, "CharacterController"), 0) << file;
    EXPECT_EQ(Count(file, "  CORN at"), 1) << "the food comes along";
  }
  EXPECT_EQ(Count("pot.txt", "BoilerController"), 1);
  EXPECT_EQ(Count("table.txt", "BoilerController"), 0);
  EXPECT_EQ(Count("table.txt", "CharacterController"), 1);
  EXPECT_EQ(Count("pan.txt", "FryingPanController"), 1);
}

// Food on a plate is at hand in the next tool.
TEST_F(KitchenTest, TheTrayCarriesFoodFromToolToTool) {
  Run(Take("Corn", kTable) + kOpenTray + Take("CORN", "0.75,0.1") + "dump tray.txt\n" + GoTo("FryingPan") +
      "tap TrayButton\nwait 1\npress TrayFood\nwait 0.3\nmove 0.5,0.6 0.4\nlift\nwait 1\ndump pan.txt\n");
  EXPECT_EQ(Count("tray.txt", ": TrayFood\n"), 1);
  // On a plate the food is a TrayFood and no longer a FoodGameObject, so the two counts swap when
  // it goes onto the tray and swap back when it is pulled into the pan.
  EXPECT_EQ(Count("tray.txt", ": FoodGameObject"), 0);
  EXPECT_EQ(Count("pan.txt", ": TrayFood\n"), 0);
  EXPECT_EQ(Count("pan.txt", ": FoodGameObject"), 1);
}

TEST_F(KitchenTest, TheLastPlateOfTheTrayLiesBeforeTheShelf) {
  // At 0.955 the food is let go near the far end of the tray, well beyond the 0.75 used elsewhere,
  // and must still end up on a plate.
  Run(Take("Corn", kTable) + kOpenTray + Take("CORN", "0.955,0.13") + "dump tray.txt\n");
  EXPECT_EQ(Count("tray.txt", ": TrayFood\n"), 1);
}

// Another finger closes the tray below food that is held over its far end.
TEST_F(KitchenTest, FoodThatIsLetGoBesideAToolCanBeTakenAgain) {
  // The finger stays down at the end of this piece. What follows it must move and lift, or the
  // next press would start with the carrot still held.
  const std::string hold = "tap TrayButton\nwait 1\npress CARROT\nwait 0.3\n";
  std::string script = Take("Carrot", kTable);
  // The second finger presses TrayButton while the first still holds the carrot, which is dropped
  // 0.1 seconds later, in the middle of the closing. The same steps then open the tray and take
  // the carrot again. The tap on TrayFood comes before leaving because the next round presses
  // CARROT once more, and so needs it off its plate.
  for (std::string tool : {"FryingPan", "CuttingBoard"})
    script += GoTo(tool) + hold +
              "move 0.99,0.06 0.3\nwait 0.3\npress 2 TrayButton\nlift 2\nwait 0.1\nlift\nwait 1\n" + hold +
              "move 0.75,0.1 0.4\nlift\nwait 0.6\ndump " + tool +
              ".txt\ntap TrayFood\nwait 1\nkey back\nwait 2.5\n";
  Run(script);
  for (std::string tool : {"FryingPan", "CuttingBoard"})
    EXPECT_EQ(Count(tool + ".txt", ": TrayFood\n"), 1) << tool;
}

// Other food moves into the place that it leaves: the oven has room for three.
TEST_F(KitchenTest, FoodThatWasHeldOverTheTrayDoesNotComeBackIntoOtherFood) {
  // The tomato is carried over the tray at height 0.15 and back to 0.5 at three places, so that it
  // comes down on whatever lies there. Four foods stay four: three in the oven and one that had to
  // go onto a plate.
  std::string script = FillOven() + "dump full.txt\n";
  for (const char* to : {"0.25", "0.5", "0.75"})
    script += std::string("press TOMATO\nwait 0.3\nmove ") + to + ",0.15 0.3\nwait 0.3\nmove " + to +
              ",0.5 0.3\nwait 0.3\nlift\nwait 1\n";
  Run(script + "dump back.txt\n");
  EXPECT_EQ(Count("full.txt", ": FoodGameObject"), 4);
  EXPECT_EQ(Count("back.txt", ": FoodGameObject"), 3);
  EXPECT_EQ(Count("back.txt", ": TrayFood\n"), 1);
}

// There are others that can make room.
TEST_F(KitchenTest, FoodThatComesBackIntoAFullOvenTakesNoneOutOfAnotherFingersHand) {
  // Neither finger lifts before the dump. The tomato comes back to 0.3 right beside the potato
  // held at 0.35, and the one food sent to the tray must be neither of these two, which leaves the
  // carrot or the corn.
  Run(FillOven() +
      "press TOMATO\nwait 0.3\nmove 0.5,0.1 0.3\nwait 0.3\npress 2 POTATO\nwait 0.3\nmove 2 0.35,0.5 0.3\n"
      "wait 0.3\nmove 0.3,0.5 0.3\nwait 0.1\ndump back.txt\n");
  EXPECT_EQ(Count("back.txt", " TOMATO at"), 1);
  EXPECT_EQ(Count("back.txt", " POTATO at"), 1);
  EXPECT_EQ(Count("back.txt", ": TrayFood\n"), 1);
}

// What stayed on the table lies on a plate that goes with it.
TEST_F(KitchenTest, FoodTakesItsShadowAlongToAnotherPlate) {
  Run(Take("Tomato", kTable) + Take("Potato", "0.65,0.3") + GoTo("Oven") +
      "wait 0.5\ntap TrayButton\nwait 1.2\npress TrayFood\nwait 0.4\nmove 0.75,0.14 0.4\nlift\nwait 1\n"
      "dump moved.txt\n");
  EXPECT_EQ(Count("moved.txt", ": TrayFood\n"), 1);
  // A shadow may be listed alone or after a SpriteRenderer. No line matches both parts, so the sum
  // counts each shadow once, and it must be one: neither lost nor left behind on the old plate.
  EXPECT_EQ(Count("moved.txt", ": SpriteRenderer, TrayShadow") + Count("moved.txt", ": TrayShadow"), 1);
}

// They make room for each other. The one with the leaves is the largest.
TEST_F(KitchenTest, AllPiecesOfAFoodComeAlong) {
  // The cut ends with `key back`, so each round of the loop below starts from the table, as GoTo
  // needs it.
  const std::string cut = "press 0.47,0.9\nmove 0.48,0.1 0.15\nlift\nwait 0.6\nkey back\nwait 2.5\n";
  std::string script = Take("Carrot", kTable) + GoTo("CuttingBoard") + cut;
  for (std::string tool : {"FryingPan", "DeepFryer", "Juicer"})
    script += GoTo(tool) + "wait 1\ndump " + tool + ".txt\nkey back\nwait 2.5\n";
  Run(script);
  for (std::string tool : {"FryingPan", "DeepFryer", "Juicer"}) {
    // Two foods and no plate: both halves came along, and neither was left to the tray.
    EXPECT_EQ(Count(tool + ".txt", ": FoodGameObject"), 2) << tool;
    EXPECT_EQ(Count(tool + ".txt", ": TrayFood\n"), 0) << tool;
  }
}

TEST_F(KitchenTest, TheJuicerMakesADrink) {
  // The strawberry is gone once the juicer has run, and foam shows that there is a drink. The foam
  // must still be there at the table, and vanish after the glass has been held to the mouth for
  // five seconds.
  Run(Take("Strawberry", kTable) + GoTo("Juicer") +
      "dump in.txt\ntap 0.38,0.14\nwait 5\ndump mixed.txt\nkey back\nwait 3\n"
      "dump table.txt\npress Glass\nmove 0.58,0.35 0.3\nwait 5\nlift\nwait 2\ndump drunk.txt\n");
  EXPECT_EQ(Count("in.txt", ": FoodGameObject"), 1);
  EXPECT_EQ(Count("mixed.txt", ": FoodGameObject"), 0);
  EXPECT_EQ(Count("mixed.txt", " Foam [Flat]"), 1);
  EXPECT_EQ(Count("table.txt", " Foam [Flat]"), 1);
  EXPECT_EQ(Count("drunk.txt", " Foam [Flat]"), 0);
}

TEST_F(KitchenTest, TheOvenIsOnWhileItsDoorIsShut) {
  // The light is listed as off while the door is open, so the count goes 1, 0, 1 as the two taps
  // shut and open it. The bread must outlast this.
  Run(Take("Bread", kTable) + GoTo("Oven") +
      "wait 1.5\ndump open.txt\ntap 0.5,0.12\nwait 2\ndump shut.txt\ntap 0.5,0.3\nwait 2\ndump again.txt\n");
  EXPECT_EQ(Count("open.txt", " Light (off)"), 1);
  EXPECT_EQ(Count("shut.txt", " Light (off)"), 0);
  EXPECT_EQ(Count("again.txt", " Light (off)"), 1);
  EXPECT_EQ(Count("again.txt", ": FoodGameObject"), 1);
}

// The parameter is the script up to the moment of leaving. It has no line break at its end, so the
// test adds one.
struct Leaving : KitchenTest, testing::WithParamInterface<const char*> {};

TEST_P(Leaving, LeavesNothingBehind) {
  Run(std::string(GetParam()) +
      "\ndump before.txt\nkey back\nwait 3\nkey back\nexpect 8 selected icon\nwait 1\ndump after.txt\n");
  // Without this the zeros below would also hold if no food had ever been there.
  EXPECT_GT(Count("before.txt", "FoodController"), 0);
  for (const char* one :
       {"FoodGameObject", "FoodController", "SimmerlyB2DWorld", "TrayController", "CharacterFace"})
    EXPECT_EQ(Count("after.txt", one), 0) << one;
}
INSTANTIATE_TEST_SUITE_P(
    AtAnyMoment, Leaving,
    testing::Values("press Tomato\nmove 0.5,0.5 0.3",                               // in the hand
                    "press Tomato\nmove 0.5,0.48 0.4\nwait 0.3\nlift\nwait 0.5"));  // while it's chewed
