// The laboratory as a child uses it.
#include "tests/modules/ToyTest.h"

struct Laboratory : ToyTest {
  Laboratory() : ToyTest("Greenvat") {}
  const std::string enter = "wait 3\ntap Play\nwait 6\n", leave = "key back\nexpect 6 selected icon\nwait 1",
                    lookIn = enter + leave;
  // Once the room has been shown, its shelves can be looked up at.
  const std::string lookUp = "press 0.42,0.75\nmove 0.42,0.1 0.3\nwait 0.3\nlift\n";
  const std::string breed =
      enter + "wait 31\n" + lookUp + lookUp + "tap CrossBreed\nwait 3\ntap 0.587,0.41\nwait 4\n";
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
  Visit(enter +
        "wait 3\ntap GrowLight\nwait 3\npress 0.5,0.66\nmove 0.5,0.7 0.3\nwait "
        "8\nlift\nwait 4\ntap 0.64,0.5\nwait 9.5\ndump chart.txt\nkey back\nwait "
        "2\n" +
        leave);
  EXPECT_NE(Kept("application.data"), fresh) << "the lily has become another flower";
  EXPECT_TRUE(Shows("chart.txt", "scene ChartScene")) << "where the new one is shown";
  play.Prefer(R"("greenvat_delete_plants_progress": 1)");
  Visit(lookIn);
  EXPECT_EQ(Kept("application.data"), fresh) << "the room is new to the child again";
  const std::string preferences = play.ReadFile("data/preferences.json");
  EXPECT_NE(preferences.find("\"greenvat_delete_plants_progress\": 0"), preferences.npos)
      << "only once: " << preferences;
}

TEST_F(Laboratory, EveryStationIsPlayedAndLeft) {
  const std::string shake =
      "press 0.5,0.75\nmove 0.5,0.9 0.2\nmove 0.5,0.7 0.1\nmove 0.5,0.9 0.1\nmove 0.5,0.7 0.1\nlift\n";
  const std::string shower = "press 0.65,0.82\nmove 0.5,0.8 0.3\nwait 2\nlift\ntap 0.74,0.13\n";
  Visit(enter + "wait 31\ntap WaterTank\nwait 3\n" + shower + "wait 1\ntap BackButton\nwait 4\n" +
        "tap Nutrition\nwait 3\n" + shake + "dump food.txt\nkey back\nwait 4\n" +
        "tap Chart\nwait 4\ndump chart.txt\ntap BackButton\nwait 4\n" + lookUp + lookUp +
        "tap CloningMachine\nwait 3\ndump wheel.txt\nkey back\nwait 4\ndump room.txt\n" + leave);
  EXPECT_TRUE(Shows("food.txt", "scene Nutrition"));
  EXPECT_TRUE(Shows("wheel.txt", "scene CloningMachine"));
  EXPECT_TRUE(Shows("chart.txt", "scene ChartScene"));
  EXPECT_TRUE(Shows("room.txt", "scene Lab"));
}
