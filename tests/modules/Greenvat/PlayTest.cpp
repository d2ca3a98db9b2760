// The cross-breed machine as a child uses it.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "tests/app/road/Play.h"

TEST(Laboratory, TwoPlantsMakeAThirdAndTheWayHomeIsAlwaysOpen) {
  Play play;
  std::filesystem::create_directory(play.Folder() + "/data");
  std::ofstream(play.Folder() + "/data/preferences.json")
      << R"({"Mirel.Menu.IntroAnimationShownCounter": 1, "Mirel.Menu.ModuleRandomization.IsNew.Discovered.Wildmere": 1})";
  const std::string enter = "expect 12 selected icon Greenvat\nwait 1.5\ntap 0.6,0.8\nexpect 4 Navigate to Greenvat\nwait 2\n", pull = "tap 0.587,0.41\n";
  std::string log = play.Run(enter + pull + "wait 10\n" + pull + "wait 1\nkey back\nexpect 6 selected icon\nwait 2\ntap Icon-Periodo\nexpect 2 selected icon",
                             "--set link=vornalet://open?navigateto=menu/greenvat");
  ASSERT_EQ(play.exitCode, 0) << log;
  EXPECT_EQ(log.find("exception: "), log.npos) << log;
  bool saved = false;
  for (const auto& file : std::filesystem::recursive_directory_iterator(play.Folder() + "/data")) saved |= file.path().filename() == "application.data";
  EXPECT_TRUE(saved);
}
