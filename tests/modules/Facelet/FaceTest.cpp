// The face maker as a child plays it.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "tests/app/road/Play.h"

static int Count(const std::string& text, const std::string& part) {
  int count = 0;
  for (size_t at = text.find(part); at != text.npos; at = text.find(part, at + 1)) ++count;
  return count;
}

static const std::string kEnter = "expect 12 selected icon Facelet\nwait 1.5\ntap 0.6,0.8\nexpect 4 Navigate to Facelet\nwait 2\n";
static const char* kLink = "--set seed=1 --set link=vornalet://open?navigateto=menu/facelet";

TEST(FaceMaker, ThreeFriendsAreShownAndItGoesOnByItself) {
  for (bool christmas : {false, true}) {
    Play play;
    std::string log = play.Run(Play::kOpenChest + kEnter + "dump friends.txt\ntap HiddenButton\ndump others.txt\nwait 9\ndump doll.txt\n",
                               kLink + std::string(christmas ? " --set clock=2026-12-24T12:00:00" : " --set clock=2026-12-23T12:00:00"));
    ASSERT_EQ(play.exitCode, 0) << log;
    EXPECT_EQ(log.find("exception: "), log.npos) << log;
    EXPECT_EQ(Count(play.ReadFile("friends.txt"), "FacePart"), 4 + 3 + 4);
    std::string others = play.ReadFile("others.txt");
    EXPECT_EQ(Count(others, "FacePart"), christmas ? 3 + 4 + 4 : 4 + 3 + 4);
    EXPECT_EQ(Count(others, "Mouth_12 at"), christmas ? 0 : 1);
    EXPECT_EQ(Count(others, "Nose_7 at"), christmas ? 1 : 0);
    EXPECT_EQ(Count(play.ReadFile("doll.txt"), "UserInteraction"), 1);
  }
}

TEST(FaceMaker, AFaceIsMadeAndANewDollIsBlank) {
  Play play;
  std::filesystem::create_directory(play.Folder() + "/data");
  std::ofstream(play.Folder() + "/data/preferences.json")
      << R"({"Mirel.Menu.IntroAnimationShownCounter": 1, "Mirel.Menu.ModuleRandomization.IsNew.Discovered.Wildmere": 1})";
  auto take = [](const std::string& what, const std::string& to) { return "press Faces/" + what + "\nmove " + to + " 0.4\nlift\nwait 0.3\n"; };
  std::string log = play.Run(
      kEnter + "tap PlayButton\nwait 6\n"
      "tap 0.5,0.62\nwait 1.5\ntap FaceTab\nwait 1\n" +
          take("Eye_1", "0.46,0.72") + take("Eye_1", "0.54,0.72") + take("Eye_3", "0.05,0.9") +
          "dump face.txt\ntap Back\nwait 2\ntap ClearButton\nwait 7\ndump blank.txt\ntap Home\nexpect 6 selected icon\n",
      kLink);
  ASSERT_EQ(play.exitCode, 0) << log;
  EXPECT_EQ(log.find("exception: "), log.npos) << log;
  EXPECT_EQ(Count(play.ReadFile("face.txt"), "FacePart"), 4 + 2) << "the first face, and two eyes: what is let go beside the head is gone";
  EXPECT_EQ(Count(play.ReadFile("blank.txt"), "FacePart"), 0);
}
