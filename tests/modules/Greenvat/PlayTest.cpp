// The laboratory as a child uses it.
#include "tests/modules/ToyTest.h"

// The members are pieces of a play script which the tests join and hand to Visit. Places are given
// as fractions, so 0.5,0.5 is the middle. A dump writes what is on the screen at that moment into
// a file, which Shows searches afterwards.
struct Laboratory : ToyTest {
  Laboratory() : ToyTest("Greenvat") {}
  // lookIn is built from enter and leave, and shown from enter. Members are initialised in the
  // order of their declaration, so the pieces must stay above what is made of them.
  const std::string enter = "wait 3\ntap Play\nwait 6\n", leave = "key back\nexpect 6 selected icon\nwait 1",
                    lookIn = enter + leave, back = "key back\nwait 4\n";
  // Once the room has been shown, one can look round: to the left, and up to the shelves.
  const std::string shown = enter + "wait 31\n",
                    toTheLeft = "press 0.15,0.5\nmove 0.95,0.5 0.3\nwait 0.3\nlift\n",
                    upToTheLeft =
                        "press 0.1,0.75\nmove 0.9,0.2 0.3\nwait 0.3\nlift\npress 0.1,0.55\nmove "
                        "0.8,0.5 0.3\nwait 0.3\nlift\n",
                    upToTheRight =
                        "press 0.9,0.75\nmove 0.1,0.2 0.3\nwait 0.3\nlift\npress 0.9,0.75\nmove "
                        "0.1,0.2 0.3\nwait 0.3\nlift\n";
};

TEST_F(Laboratory, TwoPlantsLeadToANewSpeciesThatIsShownOnTheChart) {
  // Each dump is taken before the key back, while its scene is still on the screen. The last line
  // opens another toy's icon after leaving, which shows that the laboratory let go properly.
  Visit(shown + upToTheLeft +
        "tap 0.45,0.74\nwait 4\ndump machine.txt\npress 0.26,0.1\nmove 0.85,0.1 0.5\nlift\nwait 13.5\ntap "
        "0.23,0.53\nwait 11\ndump chart.txt\n" +
        back + leave + "\nwait 1\ntap Icon-Periodo\nexpect 2 selected icon");
  EXPECT_TRUE(Shows("machine.txt", "scene CrossBreed"));
  EXPECT_TRUE(Shows("chart.txt", "scene ChartScene"));
  EXPECT_TRUE(Shows("chart.txt", "Text \"Sunflower\"")) << "by its name in the child's language";
  EXPECT_TRUE(Shows("chart.txt", "Text \"Helianthus annuus\""));
}

TEST_F(Laboratory, PlantsArePokedCarriedAndThrown) {
  // The first two taps come even before Play is tapped. Later the plant is carried slowly for 0.3
  // seconds and then moved 0.4 sideways within 0.1 seconds before the lift, which makes it a
  // throw. Nothing is dumped: the visit has to get through to the expectation in leave.
  Visit("wait 2.5\ntap 0.3,0.77\ntap 0.5,0.2\n" + shown +
        "tap 0.5,0.22\nwait 1\npress 0.5,0.22\nmove 0.5,0.7 0.3\nmove 0.9,0.9 0.1\nlift\nwait 2\ntap "
        "0.3,0.1\nwait 2\n" +
        leave);
}

TEST_F(Laboratory, LightMakesAnotherPlantOfItAndParentsCanHaveAllErased) {
  // A visit without playing writes the data of an untouched room, the measure for both comparisons
  // below.
  Visit(lookIn);
  const std::string fresh = Kept("application.data");
  Visit(shown + toTheLeft +
        "tap GrowLight\nwait 4\npress 0.5,0.66\nmove 0.5,0.7 0.3\nwait 8\nlift\nwait 5\ntap Seed\n"
        "wait 11\ndump chart.txt\n" +
        back + leave);
  EXPECT_NE(Kept("application.data"), fresh) << "the lily has become another flower";
  EXPECT_TRUE(Shows("chart.txt", "scene ChartScene")) << "where the new one is shown";
  // The wish is set from outside between two visits, as parents would do it. The next start has to
  // erase the progress and put the value back to 0, or the room would be emptied at each visit.
  play.Prefer(R"("greenvat_delete_plants_progress": 1)");
  Visit(lookIn);
  EXPECT_EQ(Kept("application.data"), fresh) << "the room is new to the child again";
  const std::string preferences = play.ReadFile("data/preferences.json");
  EXPECT_NE(preferences.find("\"greenvat_delete_plants_progress\": 0"), preferences.npos)
      << "only once: " << preferences;
}

// It may hover before the sign that leads back.
TEST_F(Laboratory, ATapOnASeedAboveTheFoodLeadsNowhereElse) {
  // Used twice below, since the way leads from the left side, where GrowLight stands, across to
  // Nutrition.
  const std::string toTheRight = "press 0.95,0.5\nmove 0.05,0.5 0.3\nwait 0.3\nlift\n";
  // The finger stays down for the 50 rounds of 0.2 seconds, so the food is shaken for 10 seconds
  // without a lift. Sign is tapped after that, and food.txt, dumped 4 seconds later, must still
  // show the same station. Only the tap on Seed leads on to the chart.
  Visit(shown + toTheLeft +
        "tap GrowLight\nwait 4\npress 0.5,0.66\nmove 0.5,0.7 0.3\nwait 8\nlift\nwait 5\ntap Seed\nwait 11\n" +
        back + toTheRight + toTheRight + "tap Nutrition\nwait 4\npress 0.5,0.75\nrepeat 50\n" +
        "move 0.5,0.9 0.1\nmove 0.5,0.7 0.1\nend\nlift\nwait 6\ntap Sign\nwait 4\ndump "
        "food.txt\n" +
        "tap Seed\nwait 11\ndump chart.txt\n");
  EXPECT_TRUE(Shows("food.txt", "scene Nutrition"));
  EXPECT_TRUE(Shows("chart.txt", "scene ChartScene"));
}

TEST_F(Laboratory, EveryStationIsPlayedAndLeft) {
  // One gesture for each station. The turn goes round a closed path in four moves of 0.1 seconds
  // and ends where it began, at 0.9,0.53.
  const std::string shower = "press 0.5,0.83\nmove 0.4,0.83 0.3\nwait 3\nlift\ntap 0.66,0.22\nwait 1\n",
                    shake =
                        "press 0.5,0.75\nmove 0.5,0.9 0.2\nmove 0.5,0.7 0.1\nmove 0.5,0.9 0.1\nmove "
                        "0.5,0.7 0.1\nlift\n",
                    turn =
                        "press 0.9,0.53\nmove 0.72,0.64 0.1\nmove 0.5,0.53 0.1\nmove 0.72,0.43 "
                        "0.1\nmove 0.9,0.53 0.1\nlift\nwait 2\n";
  // The stations are visited in one go, so each back has to return to a room in which the next
  // swipe and tap still work. room.txt is dumped after the last back and must show the room
  // itself.
  Visit(shown + toTheLeft + "tap WaterTank\nwait 4\n" + shower + "dump tank.txt\n" + back +
        "press 0.95,0.5\nmove 0.05,0.5 0.3\nwait 0.3\nlift\npress 0.95,0.5\nmove 0.05,0.5 0.3\nwait "
        "0.3\nlift\ntap Nutrition\nwait 4\n" +
        shake + "dump food.txt\n" + back + upToTheRight + "tap CloningMachine\nwait 4\n" + turn +
        "dump wheel.txt\n" + back + "wait 2\ntap 0.5,0.87\nwait 4\ndump chart.txt\n" + back +
        "dump room.txt\n" + leave);
  EXPECT_TRUE(Shows("tank.txt", "scene WaterTank"));
  EXPECT_TRUE(Shows("food.txt", "scene Nutrition"));
  EXPECT_TRUE(Shows("wheel.txt", "scene CloningMachine"));
  EXPECT_TRUE(Shows("chart.txt", "scene ChartScene"));
  EXPECT_TRUE(Shows("room.txt", "scene Lab"));
}
