// The module as a child plays it.
#include <cstdio>
#include <filesystem>

#include "tests/modules/ToyTest.h"

namespace {

// The long wait lets the opening flight end, since a machine can't be worked before the child has
// arrived.
const std::string kNewIsland = "tap NewTile(Clone)\nwait 7.5\n";

struct Place {
  // A name that isn't in the dump leaves -99 everywhere, so the exact comparisons of heights fail
  // instead of passing by chance on a zero.
  float x = -99, y = -99, z = -99;
};

struct IslandTest : ToyTest {
  IslandTest() : ToyTest("Gizmoro") {
    play.Prefer(R"("gizmoro_hasPlayedTutorial": 1, "gizmoro_newLevelsStarted": 1)");
  }
  void Run(const std::string& script) { Visit("wait 3.5\n" + script); }
  Place Of(const std::string& name, const std::string& dump) const {
    Place place;
    std::string text = play.ReadFile(dump);
    // The two spaces before and the " at " behind keep a name from being found inside a longer
    // one. They are six characters together, which is why the numbers start at name.size() + 6.
    // The first match counts.
    size_t at = text.find("  " + name + " at ");
    if (at != text.npos)
      std::sscanf(text.c_str() + at + name.size() + 6, "%f,%f,%f", &place.x, &place.y, &place.z);
    return place;
  }
  int Worlds() const {
    int count = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(play.Folder() + "/data"))
      count += entry.path().string().ends_with("VERSION3.json");
    return count;
  }
};

}  // namespace

TEST_F(IslandTest, TheJumperBuildsATowerAndComesDownAgain) {
  Run(kNewIsland +
      "press JumpButton(Clone)\nwait 6\nlift\nwait 1\ndump tower.txt\npress WalkButton(Clone)\nwait "
      "2\nlift\nwait 1\ndump ground.txt\n");
  // The button is held for six seconds, and the tower must stop at exactly 6. Walking on then
  // takes the jumper off it, back to height 0.
  EXPECT_FLOAT_EQ(Of("JumpMan", "tower.txt").y, 6) << "and no higher";
  EXPECT_FLOAT_EQ(Of("JumpMan", "ground.txt").y, 0);
  EXPECT_GE(Of("JumpMan", "ground.txt").z, 1);
}

TEST_F(IslandTest, AnIslandIsSavedOpenedAgainAndDeleted) {
  Run(kNewIsland +
      "tap JumpButton(Clone)\nwait 5\ndump built.txt\nkey back\nwait 3.5\ntap Tile(Clone)\nwait 7\ndump "
      "island.txt\ntap QuitButton\nwait 2.5\n");
  EXPECT_FLOAT_EQ(Of("JumpMan", "island.txt").y, 1);
  EXPECT_NEAR(Of("Camera", "island.txt").y, Of("Camera", "built.txt").y, 0.1) << "seen as it was left";
  // The island was saved twice, once on leaving it after building and once after the second visit,
  // yet there must be one file.
  EXPECT_EQ(Worlds(), 1) << "the newer file replaces the older one";
  // The first Bin opens the choice, the second arms the tile and the third deletes. The dump
  // between the last two must still show the tile.
  Run("tap Bin\nwait 1\ntap Tile(Clone)/Bin\nwait 0.3\ndump armed.txt\ntap Tile(Clone)/Bin\nwait 1\n");
  EXPECT_NE(play.ReadFile("armed.txt").find("Tile(Clone)"), std::string::npos) << "the first tap only asks";
  EXPECT_EQ(Worlds(), 0);
}

TEST_F(IslandTest, WhoLeavesDuringTheFlightFindsTheSameMachineAgain) {
  // The second visit is left after 1.2 seconds, with the camera still high up. The third must show
  // the height from the first, so the camera's place in mid-flight must not be what is kept.
  Run(kNewIsland +
      "tap Machines\nwait 0.8\ntap Row/StretchMan\nwait 4\ndump driven.txt\nkey back\nwait 3.5\ntap "
      "Tile(Clone)\nwait 1.2\ndump flight.txt\nkey back\nwait 3.5\ntap Tile(Clone)\nwait 7\ndump "
      "again.txt\n");
  EXPECT_GT(Of("Camera", "flight.txt").y, Of("Camera", "driven.txt").y + 1) << "it flies";
  EXPECT_TRUE(Shows("again.txt", "StretchWheel(Clone)"));
  EXPECT_NEAR(Of("Camera", "again.txt").y, Of("Camera", "driven.txt").y, 0.1);
}

TEST_F(IslandTest, OnAFullDiskIslandsStayUntilTheyCanBeKept) {
  const std::string open =
      "expect 12 selected icon Gizmoro\nwait 1.5\ntap 0.6,0.8\nexpect 5 Navigate to Gizmoro\nwait 4.5\n";
  const std::string jump = "tap JumpButton(Clone)\nwait 5\n", leave = "key back\nwait 3.5\n",
                    again = "tap Tile(Clone)\nwait 7\n", full = "set disk=0\n";
  // With no room on the disk the island has to live on in memory, where it is opened and built to
  // 2. Then there is room, and 31 seconds give it time to be written before the kill; the new
  // start can have the 2 from the disk alone. The third part fills the disk again and adds a block
  // to an island that already has a file.
  const std::string log =
      play.Run(open + full + kNewIsland + jump + leave + "dump menu.txt\nshot menu.png\n" + again +
                   "dump one.txt\n" + jump + leave + "set disk=10G\nwait 31\nkill\n" + open + again +
                   "dump two.txt\n" + full + jump + leave + again + "dump three.txt\n",
               "--set link=vornalet://open?navigateto=menu/gizmoro");
  // The script is run directly and not through Visit, so the exit code and the log are looked at
  // here.
  EXPECT_EQ(play.exitCode, 0) << log;
  EXPECT_EQ(log.find("exception: "), log.npos) << log;
  // The space in front keeps NewTile(Clone) from being counted.
  EXPECT_EQ(Count("menu.txt", " Tile(Clone) "), 1) << "a new one is among the others";
  EXPECT_FLOAT_EQ(Of("JumpMan", "one.txt").y, 1);
  EXPECT_FLOAT_EQ(Of("JumpMan", "two.txt").y, 2) << "there was room, and then the app was killed";
  EXPECT_FLOAT_EQ(Of("JumpMan", "three.txt").y, 3) << "what was added to an older one";
  EXPECT_EQ(Worlds(), 1);
}

TEST_F(IslandTest, IslandsBegunInTheSameSecondAreTwo) {
  const std::string one = kNewIsland + "tap JumpButton(Clone)\nwait 1.5\nkey back\nwait 3.5\n";
  // If two islands got the same file name, the later would replace the earlier and fewer than
  // three files would be left.
  Run(one + one + one);
  EXPECT_EQ(Worlds(), 3);
}

TEST_F(IslandTest, EveryMachineDoesItsWork) {
  auto choose = [](const std::string& name) {
    return "tap Machines\nwait 0.8\ntap Row/" + name + "\nwait 1.2\n";
  };
  // One visit works five machines in turn, between a dump at the start and one at the end.
  // StretchMan and PaintMan have no check of their own below; they need only get through the
  // script.
  Run(kNewIsland + "dump start.txt\n" + choose("BlockMan") +
      "press BlockWalkButton(Clone)\nwait 2\nlift\nwait 1\n" + choose("BallMan") +
      "press Ball(Clone)\nmove 0.9,0.4 0.5\nlift\nwait 1\n" + choose("StretchMan") +
      "press StretchWheel(Clone)\nmove 0.09,0.5 0.5\nlift\nwait 1\ntap CubeButton(Clone)\nwait 1\n" +
      choose("PaintMan") + "tap PaintButton(Clone)\nwait 1\n" + choose("CraneMan") +
      "tap CraneButton(Clone)\nwait 3\ndump end.txt\n");
  Place walked = Of("BlockMan", "end.txt"), stood = Of("BlockMan", "start.txt");
  EXPECT_GT(walked.z, stood.z + 3);
  EXPECT_NE(Of("BallMan", "end.txt").z, Of("BallMan", "start.txt").z);
  EXPECT_NE(play.ReadFile("start.txt").find("CraneBlock at"), std::string::npos);
  EXPECT_EQ(play.ReadFile("end.txt").find("CraneBlock at"), std::string::npos)
      << "the crane has set its block down";
}

TEST_F(IslandTest, ABallRollsAwayFromABlockThatIsSetDownBesideItButNotThroughIt) {
  const std::string away = "press Ball(Clone)\nmove 0.841,0.307 0.25\nlift\nwait 1\n",
                    into = "press Ball(Clone)\nmove 0.956,0.274 0.25\nlift\nwait 1\n";
  // Moves are given as shares of the screen, so the size is fixed: another shape would turn them
  // into other directions. The crane sets its block down first, then the ball is pushed into it
  // twice and away once. The pushes into it may shift x by 0.1 at most, the one away must carry
  // the ball more than 1 in z.
  Visit("wait 3.5\n" + kNewIsland + "tap Machines\nwait 0.8\ntap Row/CraneMan\nwait 3\npress Lever(Clone)\n" +
            "move 0.375,0.3 0.1\nwait 0.95\nlift\nwait 1\n" + away + away +
            "tap CraneButton(Clone)\nwait 5\n" +
            "tap Machines\nwait 0.8\ntap Row/BallMan\nwait 3\ndump start.txt\n" + into + into +
            "dump into.txt\n" + away + "dump away.txt\n",
        "--size 1280x720");
  EXPECT_NEAR(Of("BallMan", "into.txt").x, Of("BallMan", "start.txt").x, 0.1);
  EXPECT_LT(Of("BallMan", "away.txt").z, Of("BallMan", "into.txt").z - 1);
}

TEST_F(IslandTest, TheStomperJumpsAndSlamsDownBeforeItWouldFall) {
  // A quarter of a second after the first tap the machine is above 3. The second tap must bring it
  // to the ground within 0.35 seconds.
  Run(kNewIsland +
      "tap Machines\nwait 0.8\ntap Row/StompMan\nwait 1.2\ntap StompButton(Clone)\nwait 0.25\ndump up.txt\n"
      "tap StompButton(Clone)\nwait 0.35\ndump down.txt\n");
  EXPECT_GT(Of("StompMan", "up.txt").y, 3);
  EXPECT_FLOAT_EQ(Of("StompMan", "down.txt").y, 0);
}

TEST_F(IslandTest, TheFirstIslandShowsHowAMachineBuilds) {
  play.Prefer(R"("vlm_music_enabled": 1)");
  // Nothing is tapped after the tile, so whatever JumpMan stands on at 21 seconds was built by the
  // demonstration. The button is missing at 5 seconds and must be there when that is over.
  Run("tap NewTile(Clone)\nwait 5\ndump before.txt\nwait 16\ndump after.txt\n");
  EXPECT_EQ(play.ReadFile("before.txt").find("JumpButton(Clone)"), std::string::npos);
  EXPECT_NE(play.ReadFile("after.txt").find("JumpButton(Clone)"), std::string::npos)
      << "now it is the child's turn";
  EXPECT_GT(Of("JumpMan", "after.txt").y, 0);
}
