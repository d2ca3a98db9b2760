// The jelly world as a child plays it.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "tests/app/road/Play.h"

TEST(JellyWorldPlay, WhatWasBuiltIsThereAtTheNextVisit) {
  Play play;
  std::filesystem::create_directory(play.Folder() + "/data");
  std::ofstream(play.Folder() + "/data/preferences.json")
      << R"({"Mirel.Menu.IntroAnimationShownCounter": 1, "Mirel.Menu.ModuleRandomization.IsNew.Discovered.Wildmere": 1})";
  const std::string enter = "expect 12 selected icon Jiggum\nwait 1.5\ntap 0.6,0.8\nexpect 4 Navigate to Jiggum\nwait 2\n";
  const std::string options = "--set link=vornalet://open?navigateto=menu/jiggum";
  std::string log = play.Run(enter + "press 0.3,0.8\nmove 0.6,0.8 0.6\nlift\ntap Pen\npress 0.45,0.8\nmove 0.45,0.9 0.3\nwait 0.3\nlift\ntap Home\nexpect 6 selected icon", options);
  ASSERT_EQ(play.exitCode, 0) << log;
  EXPECT_EQ(log.find("exception: "), log.npos) << log;
  bool saved = false;
  for (const auto& file : std::filesystem::recursive_directory_iterator(play.Folder() + "/data")) saved |= file.path().filename() == "s_0_0";
  EXPECT_TRUE(saved);
  log = play.Run(enter + "tap Eraser\npress 0.3,0.8\nmove 0.6,0.8 0.6\nkey back\nexpect 6 selected icon", options);
  EXPECT_EQ(play.exitCode, 0) << log;
  EXPECT_EQ(log.find("exception: "), log.npos) << log;
}
