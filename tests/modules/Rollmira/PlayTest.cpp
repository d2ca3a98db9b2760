// The restaurant as a child plays it.
#include "engine/render/Texture.h"
#include "tests/modules/ToyTest.h"

// Each test writes a script of taps, moves and waits, lets the app play it, and then counts words
// in the dumps that the script has asked for. Places are parts of the screen, and the last number
// of a move is its time.
struct RestaurantTest : ToyTest {
  RestaurantTest() : ToyTest("Rollmira") {}
  // From the fridge on.
  void Run(const std::string& script) { Visit("wait 4.5\ntap Right\nwait 1.2\n" + script); }
};
// Each piece ends with a wait, so that the next one begins when the movement is over. The commas
// in kFood matter: they keep TrayFood and PlatingFood out of the count.
static const std::string kToCounter = "wait 0.8\ntap Right\nwait 1\n", kBack = "tap Back\nwait 1.5\n",
                         kSheet = "press Sheets\nmove 0.5,0.55 0.4\nlift\nwait 1.2\n",
                         kFromTray = "tap 0.2,0.12\nwait 1\n",  // the upper one of what was taken last
    kRoll = "press 0.5,0.81\nmove 0.5,0.35 0.5\nlift\nwait 1.5\n",
                         kCut = "press 0.47,0.93\nmove 0.47,0.45 0.25\nlift\nwait 0.8\n", kFood = ", Food, ";
static std::string Enter(const std::string& tool) { return "tap " + tool + "\nwait 1.5\n"; }

TEST_F(RestaurantTest, FoodIsTakenCutServedAndEaten) {
  // One tuna and one cut make two pieces. Both must come back from the board, be put on the plate
  // by one tap each, and be gone after 30 seconds at the last station.
  Run("tap BoxTUNA\n" + kToCounter + Enter("ToBoard") + kFromTray + kCut + "dump cut.txt\n" + kBack +
      "tap Right\nwait 1.2\n" + kFromTray + kFromTray +
      "dump plate.txt\ntap Right\nwait 30\ndump eaten.txt\n");
  EXPECT_EQ(Count("cut.txt", kFood), 2);
  EXPECT_EQ(Count("plate.txt", ": PlatingFood, "), 2) << "they came along on the tray";
  EXPECT_EQ(Count("eaten.txt", ": PlatingFood, "), 0);
}

TEST_F(RestaurantTest, AStrokeThatBeginsOnFoodCutsItToo) {
  // kCut begins at 0.93, beside the food; this stroke begins at 0.8, on it, and must not be taken
  // for a drag.
  Run("tap BoxTUNA\n" + kToCounter + Enter("ToBoard") + kFromTray +
      "press 0.48,0.8\nmove 0.46,0.3 0.35\nlift\nwait 1\ndump cut.txt\n");
  EXPECT_EQ(Count("cut.txt", kFood), 2);
}

TEST_F(RestaurantTest, ARollIsMadeOnlyWhenItIsDrawnFarEnough) {
  // The first draw goes from 0.81 to 0.74 only and must leave both fillings as they are; kRoll
  // goes on to 0.35. Then another sheet is chosen and rolled without fillings, to see that the
  // finished roll doesn't block the mat.
  Run("tap BoxSALMON\nwait 0.5\ntap BoxTUNA\n" + kToCounter + Enter("ToMat") + kSheet + kFromTray +
      kFromTray + "press 0.5,0.81\nmove 0.5,0.74 0.3\nlift\nwait 1\ndump early.txt\n" + kRoll +
      "dump rolled.txt\n" + "tap Sheets\nwait 1\n" + kSheet + kRoll + "dump next.txt\n");
  EXPECT_EQ(Count("early.txt", kFood), 2);
  EXPECT_EQ(Count("rolled.txt", kFood), 1) << "the fillings are inside";
  EXPECT_EQ(Count("rolled.txt", "NORI_SHEET at"), 1);
  EXPECT_EQ(Count("next.txt", "NORI_SHEET at"), 1) << "the first roll made room";
  EXPECT_EQ(Count("next.txt", "BREAD_SHEET at"), 1) << "the sheet is another one";
}

TEST_F(RestaurantTest, FoodStaysOnTheMatAndIsRolledIntoACone) {
  // The first press carries the food sideways off the mat and lets go there. The second follows a
  // bend through three points, which makes a cone instead of a straight roll.
  Run("tap BoxSHRIMP\n" + kToCounter + Enter("ToMat") + kSheet + kFromTray +
      "press 0.5,0.66\nwait 0.4\nmove 0.05,0.6 0.3\nwait 0.3\nlift\nwait 1\ndump held.txt\n"
      "press 0.37,0.77\nmove 0.4,0.6 0.3\nmove 0.48,0.48 0.3\nmove 0.62,0.42 0.4\nwait 0.4\nlift\nwait "
      "1.5\ndump cone.txt\n");
  EXPECT_EQ(Count("held.txt", kFood), 1) << "the finger left the mat, the food didn't";
  EXPECT_EQ(Count("cone.txt", "NORI_SHEET at"), 1);
}

// Only what was touched last comes along to the board.
TEST_F(RestaurantTest, FoodWaitsInItsPlaceOnTheCounter) {
  Run("tap BoxSALMON\nwait 0.5\ntap BoxTUNA\n" + kToCounter + "wait 0.5\ntap 0.95,0.06\nwait 1\n" +
      kFromTray + kFromTray + "wait 1\ndump before.txt\n" + Enter("ToBoard") + "wait 1\ndump board.txt\n" +
      kBack + "wait 1\ndump after.txt\n");
  EXPECT_EQ(Count("before.txt", kFood), 2);
  EXPECT_EQ(Count("board.txt", kFood), 1);
  EXPECT_EQ(Count("after.txt", kFood), 1) << "the other one went to the tray";
}

TEST_F(RestaurantTest, FoodThatIsDraggedQuicklyLandsOnTheTray) {
  // The lift comes only 0.1 seconds after the move, so the food is still on its way when the
  // finger lets go.
  Run("press BoxSALMON\nmove 0.9,0.14 0.3\nwait 0.1\nlift\nwait 1\ndump tray.txt\n");
  EXPECT_EQ(Count("tray.txt", ": TrayFood, "), 1);
}

// The tray doesn't scroll for food that goes home. What is tapped on it at the fridge goes home, too.
TEST_F(RestaurantTest, PlatesStayWhileFoodFliesBackIntoTheFridge) {
  // The salmon is dropped on the tray, the shrimp away from it. The tap at 0.2,0.12 afterwards
  // finds the salmon only if the tray has stayed where it was.
  Run("press BoxSALMON\nmove 0.25,0.14 0.3\nlift\nwait 1.5\ndump one.txt\npress BoxSHRIMP\nmove 0.9,0.5 "
      "0.6\nwait 0.5\nlift\nwait 1.5\ntap 0.2,0.12\nwait 1\ndump none.txt\n");
  EXPECT_EQ(Count("one.txt", ": TrayFood, "), 1);
  EXPECT_EQ(Count("none.txt", ": TrayFood, "), 0);
}

// The app that is played here says when some hangs beside the plate.
TEST_F(RestaurantTest, AFullPlateKeepsItsFood) {
  // One visit takes nine foods and walks two stations on to the plate; plated then taps nine times
  // on the tray.
  std::string visit, plated;
  for (int i = 0; i < 3; ++i)
    for (const char* food : {"SHRIMP", "SALMON", "TUNA"}) {
      visit += std::string("tap Box") + food + "\nwait 0.5\n";
      plated += "try tap 0.17,0.12\nwait 0.5\n";
    }
  visit += "tap Right\nwait 1\ntap Right\nwait 1.9\n";
  std::string script = visit + plated;
  // Two steps left lead back to the fridge for the next visit. With the first one that makes six
  // visits of nine, 54 foods, of which more than 45 must end on the plate.
  for (int i = 0; i < 5; ++i)
    script += "tap Left\nwait 1.2\ntap Left\nwait 1.2\n" + visit + "tap 0.95,0.06\nwait 1\n" + plated;
  Run(script + "wait 3\ndump plate.txt\n");
  EXPECT_GT(Count("plate.txt", ": PlatingFood, "), 45) << "what is too much goes to the tray, no more";
}

TEST_F(RestaurantTest, StickersAreEatenWithTheFood) {
  Run("tap BoxTUNA\n" + kToCounter + "tap Right\nwait 1.9\n" + kFromTray +
      "wait 1\npress BoxA\nmove TUNA 0.5\nwait 0.3\nlift\nwait 1\ndump on.txt\ntap Right\nwait 22\ndump "
      "eaten.txt\n");
  // The stickers in the boxes are in both dumps, so only the difference tells: exactly the one
  // that was stuck on the tuna has gone.
  EXPECT_EQ(Count("on.txt", "PlatingFoodAccessory, "), Count("eaten.txt", "PlatingFoodAccessory, ") + 1)
      << "the boxes keep theirs";
}

TEST_F(RestaurantTest, KetchupColoursWhatLiesOnThePlate) {
  // Nine strokes up and down over the food, as the bottle has to be shaken.
  std::string shakes;
  for (int i = 0; i < 9; ++i) shakes += "move 0.5,0.68 0.15\nmove 0.5,0.8 0.15\n";
  Run("tap BoxSALMON\n" + kToCounter + "tap Right\nwait 1.9\n" + kFromTray +
      "tap 0.835,0.16\nwait 1.2\nshot before.png\npress Ketchup\nmove 0.5,0.75 0.4\n" + shakes +
      "lift\nwait 1\nshot after.png\n");
  // Counts clearly red pixels in a window around the food, from 40 to 55 percent of the width and
  // from half to three quarters of the height. The food has a reddish colour of its own, so only
  // the growth between two pictures counts.
  auto red = [&](const char* file) {
    engine::Ref<engine::Texture> picture = engine::Texture::FromBytes(play.ReadFile(file));
    int count = 0;
    for (int y = picture->Height() / 2; y < picture->Height() * 3 / 4; ++y)
      for (int x = picture->Width() * 2 / 5; x < picture->Width() * 11 / 20; ++x) {
        engine::Color32 color = picture->Pixel(x, y);
        count += color.r > 180 && color.g < 90 && color.b < 90;
      }
    return count;
  };
  EXPECT_GT(red("after.png"), red("before.png") + 10);
}

TEST_F(RestaurantTest, TheMachineSqueezesFoodThroughItsNose) {
  // The lever is drawn and held for half a second, so that some food comes out, and the tap on the
  // flag cuts that off. One tuna has become two pieces.
  Run("tap BoxTUNA\n" + kToCounter + Enter("ToMachine") + kFromTray +
      "wait 1\npress SqueezeLever\nmove 0.75,0.5 0.3\nwait 0.5\nlift\nwait 0.2\ntap Flag\nwait 1\ndump "
      "cut.txt\n");
  EXPECT_EQ(Count("cut.txt", kFood), 2);
}

// Ten minutes in all. The app that is played here says when food is lost, doubled, invisible or out of sight.
struct TwoFingers : RestaurantTest, testing::WithParamInterface<std::tuple<const char*, std::string>> {};

TEST_P(TwoFingers, LoseNoFood) {
  auto [name, way] = GetParam();
  std::string script = "tap BoxTUNA\nwait 0.5\ntap BoxSALMON\nwait 0.5\ntap BoxSHRIMP\n" + kToCounter + way +
                       kFromTray + kFromTray;
  // The name's first letter goes in as its number: round 3 at the Board gives "random 366 2 5", as
  // B is 66. So every round repeats exactly the same way when the test is run again. Six places
  // with 20 rounds of five seconds make the ten minutes.
  for (int i = 0; i < 20; ++i)
    script += "try tap 0.2,0.12\nwait 0.4\nrandom " + std::to_string(i) + std::to_string(name[0]) + " 2 5\n";
  Run(script);
}
// Every way starts from the counter, which is why the Counter itself needs none.
INSTANTIATE_TEST_SUITE_P(
    At, TwoFingers,
    testing::Values(std::tuple("Board", Enter("ToBoard")), std::tuple("Mat", Enter("ToMat") + kSheet),
                    std::tuple("Machine", Enter("ToMachine")), std::tuple("Pan", Enter("ToPan")),
                    std::tuple("Plate", "tap Right\nwait 1.9\n"), std::tuple("Counter", "")),
    [](const auto& one) { return std::string(std::get<0>(one.param)); });

// What is there when the child leaves, how it came there, and how many stations lie on the way to the door.
using Left = std::tuple<const char*, std::string, int>;
struct Leaving : RestaurantTest, testing::WithParamInterface<Left> {};

TEST_P(Leaving, LeavesNothingBehind) {
  auto [what, script, steps] = GetParam();
  std::string stepsBack;
  // One step back for each station between here and the door; the key after these leaves the
  // restaurant, and the script waits for the menu's icon.
  for (int i = 0; i < steps; ++i) stepsBack += "key back\nwait 1.3\n";
  Run(script + "\ndump before.txt\n" + stepsBack +
      "key back\nexpect 8 selected icon\nwait 1\ndump after.txt\n");
  // Without this the test would also pass if the script had never brought the thing about.
  EXPECT_GT(Count("before.txt", what), 0);
  // With the line break this finds every name that ends in Food at the end of a line, so TrayFood
  // and PlatingFood count as well.
  for (const char* one : {"Food\n", "Character", "ParticleEffectsManager", "Game"})
    EXPECT_EQ(Count("after.txt", one), 0) << one;
}
// The moments are chosen to be awkward: in the first two the finger is never lifted and still
// holds food, in the third the machine has had just 0.4 seconds to open instead of the 1.5 of
// Enter, and in the last the meal is going on.
INSTANTIATE_TEST_SUITE_P(
    AtAnyMoment, Leaving,
    testing::Values(
        Left("TrayFood", "press BoxSALMON\nmove 0.5,0.5 0.3", 1),
        Left("TrayFood", "tap BoxSHRIMP\n" + kToCounter + Enter("ToPan") + "press 0.2,0.12\nmove 0.5,0.5 0.3",
             3),
        Left("ShapeMachine", kToCounter + "tap ToMachine\nwait 0.4", 4),
        Left("PlatingFood",
             "tap BoxSHRIMP\n" + kToCounter + "tap Right\nwait 1.9\n" + kFromTray + "tap Right\nwait 5", 4)));
