#pragma once
// The app of somebody who has played the first game. It begins in the menu.
#include "tests/app/road/Play.h"

struct House : Play {
  static inline const std::string kIn =
      "tap Icon-Hushwick\nwait 1\ntap 0.6,0.8\nexpect 3 Navigate to Hushwick\nwait 12\n";
  static inline const std::string kMenu = "expect 12 selected icon\nwait 2.5\n";
  House() { Prefer(R"("hushwick_timesStarted": 3)"); }
};
