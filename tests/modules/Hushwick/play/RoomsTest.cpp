// The first game in the attic, and the way through the house.
#include <gtest/gtest.h>

#include "tests/app/road/Play.h"

namespace {

// The menu's icons glide: on a narrow screen the house is among them for a moment only.
const std::string kIn =
    "expect 12 selected icon\nwait 1.5\ntap Icon-Hushwick\nwait 1\ntap 0.6,0.8\nexpect 3 Navigate to "
    "Hushwick\nwait 12\n";

struct RoomsTest : testing::Test {
  ::Play play;
  void Begin(int gamesBefore) const {
    play.Prefer(R"("Mirel.Menu.ModuleRandomization.Hushwick": 1, "hushwick_timesStarted": )" +
                std::to_string(gamesBefore));
  }
  bool IsIn(const std::string& room, const std::string& file) const {
    return play.ReadFile(file).find("\nscene " + room + "\n") != std::string::npos;
  }
};

// Where there is no such place, it stays high up, away from all doors.
std::string DragGhostTo(const std::string& place) {
  return "try press Ghost\nwait 0.2\ntry move 0.5,0.95 0.3\ntry move " + place + " 0.7\nwait 0.2\ntry lift\n";
}

TEST_F(RoomsTest, TheFirstGameIsPlayedToItsEnd) {
  Begin(0);
  std::string log =
      play.Run(kIn + "dump start.txt\ntap TutorialLamp\nwait 2\n" + DragGhostTo("TutorialSpot/GhostSpot") +
                   "wait 14\ntap SitAudio\nwait 25\ndump empty.txt\n" + DragGhostTo("Door/Glow") +
                   "wait 4\ndump end.txt\n",
               "--size 800x450");
  EXPECT_EQ(play.exitCode, 0) << log;
  EXPECT_TRUE(IsIn("Attic", "start.txt"));
  EXPECT_EQ(play.ReadFile("empty.txt").find("VictimContainer"), std::string::npos)
      << "He fled, and nobody else comes.";
  EXPECT_TRUE(IsIn("HallwayNorth", "end.txt"));
  EXPECT_NE(play.ReadFile("data/preferences.json").find("\"hushwick_timesStarted\": 1"), std::string::npos);
}

// Whoever waits outside of the dark picture would be scared away unseen.
TEST_F(RoomsTest, TheFirstScareWaitsForTheLamp) {
  Begin(0);
  const std::string log = play.Run(kIn + "tap 0.94,0.9\nwait 8\n", "--size 800x450");
  EXPECT_EQ(play.exitCode, 0) << log;
  EXPECT_EQ(log.find(" runs to "), std::string::npos) << log;
}

// The edge of a wardrobe is seen there, but not its middle, from which the ghost has to be taken again.
TEST_F(RoomsTest, InAWideWindowTheGhostDoesNotSlipOutOfTheFirstGame) {
  Begin(0);
  const std::string log =
      play.Run(kIn +
                   "tap TutorialLamp\nwait 2\npress Ghost\nwait 0.2\nmove 0.995,0.45 0.7\nwait 0.5\nlift\n"
                   "wait 2\npress Ghost\n",
               "--size 800x360");
  EXPECT_EQ(play.exitCode, 0) << log;
}

// On a narrow screen, too, where open sides and doors are close together.
TEST_F(RoomsTest, EveryRoomIsEnteredAndLeft) {
  Begin(3);
  const char* const left = "0.02,0.5";
  const char* const right = "0.98,0.5";
  const struct {
    std::string way, room;
  } steps[] = {{left, "StairsWest"},
               {right, "HallwaySouth"},
               {"HallwaySouth/DoorToLivingRoom/Glow", "LivingRoom"},
               {"LivingRoom/Door/Glow", "HallwaySouth"},
               {"HallwaySouth/DoorToToilet/Glow", "Toilet"},
               {"Toilet/Door/Glow", "HallwaySouth"},
               {"HallwaySouth/DoorToKitchen/Glow", "Kitchen"},
               {"Kitchen/Door/Glow", "HallwaySouth"},
               {right, "StairsEast"},
               {"StairsEast/DoorToCloset/Glow", "Closet"},
               {right, "StairsEast"},
               {right, "HallwayNorth"},
               {"HallwayNorth/DoorToBedRoom/Glow", "BedRoom"},
               {"BedRoom/Door/Glow", "HallwayNorth"},
               {"HallwayNorth/DoorToNursery/Glow", "Nursery"},
               {"Nursery/Door/Glow", "HallwayNorth"}};
  std::string script = kIn;
  for (size_t i = 0; i < std::size(steps); ++i) {
    // Who lives in a room may hold the ghost up. Once it is out, there is no such door any more.
    int attempts = steps[i].way.ends_with("/Glow") ? 5 : 1;
    while (attempts-- > 0) script += DragGhostTo(steps[i].way) + "wait 4\n";
    script += "dump " + std::to_string(i) + ".txt\n";
  }
  std::string log = play.Run(script, "--size 640x480");
  EXPECT_EQ(play.exitCode, 0) << log;
  for (size_t i = 0; i < std::size(steps); ++i)
    ASSERT_TRUE(IsIn(steps[i].room, std::to_string(i) + ".txt")) << i << " " << steps[i].room;
}

}  // namespace
