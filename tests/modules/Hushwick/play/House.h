#pragma once
// The app of somebody who has played the first game. It begins in the menu.
#include <filesystem>
#include <fstream>

#include "tests/app/road/Play.h"

struct House : Play {
  static inline const std::string kIn = "tap Icon-Hushwick\nwait 1\ntap 0.6,0.8\nexpect 3 Navigate to Hushwick\nwait 12\n";
  static inline const std::string kMenu = "expect 12 selected icon\nwait 2.5\n";
  House() {
    std::filesystem::create_directory(Folder() + "/data");
    std::ofstream(Folder() + "/data/preferences.json")
        << R"({"Mirel.Menu.IntroAnimationShownCounter": 1, "Mirel.Menu.ModuleRandomization.IsNew.Discovered.Wildmere": 1,
               "hushwick_timesStarted": 3})";
  }
};
