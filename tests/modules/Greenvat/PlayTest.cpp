// The laboratory as a child uses it.
#include "tests/modules/ToyTest.h"

struct Laboratory : ToyTest {
  Laboratory() : ToyTest("Greenvat") {}
  const std::string enter = "wait 2.5\ntap Play\nwait 8.5\n",
                    leave = "key back\nexpect 6 selected icon\nwait 1", lookIn = enter + leave;
  // To the machine, and a pull at its lever.
  const std::string breed = enter + "tap CrossBreed\nwait 2\ntap 0.587,0.41\nwait 4\n";
};

TEST_F(Laboratory, WhoIsBredComesToLiveInTheRoom) {
  Visit(breed + "wait 4\ntap 0.587,0.41\nwait 4\nkey back\nwait 3\ndump room.txt\n" + leave +
        "\nwait 1\ntap Icon-Periodo\nexpect 2 selected icon");
  EXPECT_TRUE(Shows("room.txt", "scene Lab"));
  EXPECT_NE(Kept("application.data"), "");
}

TEST_F(Laboratory, PlantsArePokedCarriedAndThrown) {
  Visit("wait 2.5\ntap 0.3,0.77\ntap 0.5,0.2\n" + enter +
        "tap 0.5,0.22\nwait 1\npress 0.5,0.22\nmove 0.5,0.7 0.3\nmove 0.9,0.9 0.1\nlift\nwait 2\ntap "
        "0.3,0.1\nwait 2\n" +
        leave);
}

TEST_F(Laboratory, LightMakesAnotherPlantOfItAndParentsCanHaveAllErased) {
  Visit(lookIn);
  const std::string fresh = Kept("application.data");
  Visit(
      "wait 2.5\ntap Play\nwait 2.5\ntap GrowLight\nwait 3\npress 0.5,0.66\nmove 0.5,0.7 0.3\nwait "
      "8\nlift\nwait 4\ntap 0.64,0.5\nwait 9.5\ndump chart.txt\nkey back\nwait "
      "2\n" +
      leave);
  EXPECT_NE(Kept("application.data"), fresh) << "the lily has become another flower";
  EXPECT_TRUE(Shows("chart.txt", "scene ChartScene")) << "where the new one is shown";
  play.Prefer(R"("greenvat_delete_plants_progress": 1)");
  Visit("wait 2.5\n" + leave);
  EXPECT_NE(Kept("application.data"), fresh) << "the room is new to the child again";
  const std::string preferences = play.ReadFile("data/preferences.json");
  EXPECT_NE(preferences.find("\"greenvat_delete_plants_progress\": 0"), preferences.npos)
      << "only once: " << preferences;
  Visit(lookIn);
  EXPECT_EQ(Kept("application.data"), fresh);
}

TEST_F(Laboratory, EveryStationIsPlayedAndLeft) {
  const std::string toTheLeft = "press 0.15,0.95\nmove 0.95,0.95 0.2\nlift\nwait 0.4\n",
                    toTheRight = "press 0.75,0.95\nmove 0.05,0.95 0.2\nlift\nwait 0.4\n";
  const std::string shake =
      "press 0.5,0.75\nmove 0.5,0.9 0.2\nmove 0.5,0.7 0.1\nmove 0.5,0.9 0.1\nmove 0.5,0.7 0.1\nlift\n";
  const std::string turn =
      "press 0.84,0.51\nmove 0.75,0.35 0.1\nmove 0.68,0.51 0.1\nmove 0.75,0.68 0.1\nmove 0.84,0.51 "
      "0.1\nlift\n";
  const std::string shower = "press 0.65,0.82\nmove 0.5,0.8 0.3\nwait 2\nlift\ntap 0.74,0.13\n";
  Visit(enter + toTheLeft + "tap WaterTank\nwait 2.5\n" + shower + "wait 1\ntap BackButton\nwait 2.5\n" +
        toTheLeft + "tap Nutrition\nwait 2.5\n" + shake + "dump food.txt\ntap BackButton\nwait 2.5\n" +
        toTheRight + toTheRight + "tap CloningMachine\nwait 2.5\n" + turn +
        "dump wheel.txt\ntap BackButton\nwait 4\n" +
        "press 0.89,0.87\nmove 0.89,0.3 0.3\nlift\nwait 3\ntap 0.375,0.72\nwait 2\ndump chart.txt\ntap "
        "BackButton\nwait 3\ndump room.txt\n" +
        leave);
  EXPECT_TRUE(Shows("food.txt", "scene Nutrition"));
  EXPECT_TRUE(Shows("wheel.txt", "scene CloningMachine"));
  EXPECT_TRUE(Shows("chart.txt", "scene ChartScene"));
  EXPECT_TRUE(Shows("room.txt", "scene Lab"));
}
