// A ride as a child takes it.
#include <gtest/gtest.h>

#include "tests/app/road/Play.h"

static bool Has(const std::string& text, const std::string& part) {
  return text.find(part) != std::string::npos;
}

// "Passenger3", or nothing when nobody stands on a platform.
static std::string OnPlatform(std::string world) {
  // Those on the train are listed between these two marks. That part is cut out first, so that a
  // seated passenger isn't taken for a waiting one.
  size_t seats = world.find("Seats at ");
  world.erase(seats, world.find("passenger_buttons", seats) - seats);
  // Finds the component list first and goes back from there: to the last " at " before it, then to
  // the name before that. "Passenger3 at" thus gives "Passenger3".
  size_t waits = world.find(": Animation, Passenger"),
         name = world.rfind("Passenger", world.rfind(" at ", waits));
  return waits == world.npos ? "" : world.substr(name, world.find(' ', name) - name);
}

TEST(Ride, SomebodyBoardsAndGetsOffAtTheNextStation) {
  // The lever is dragged between two taps on the camera button, so the view is the same before and
  // after.
  const std::string drive =
      "tap CameraButton\nwait 1\npress 0.215,0.53\nmove 0.4,0.53 0.4\nlift\nwait 1\ntap CameraButton\n";
  Play play;
  std::string log = play.Run(
      Play::kOpenChest +
          "expect 12 selected icon\nwait 2\ntap 0.6,0.8\nexpect 4 Navigate to Tracklet\nwait 8\n" + drive +
          "wait 11\ntap Sign\nwait 10\ndump waits.txt\ntap button3\nwait 6\ndump boarded.txt\n" + drive +
          "wait 24.4\ntap Sign\nwait 10\ntap button3\nwait 1.6\ndump leaves.txt\nwait 1.4\ntap button3\n",
      "--set link=vornalet://open?navigateto=menu/tracklet");
  ASSERT_EQ(play.exitCode, 0) << log;
  EXPECT_FALSE(Has(log, "exception: ") || Has(log, "error: ")) << log;
  std::string who = OnPlatform(play.ReadFile("waits.txt")), boarded = play.ReadFile("boarded.txt");
  // With an empty name the search for its button below could be met by another one.
  ASSERT_NE(who, "");
  EXPECT_EQ(OnPlatform(boarded), "");
  // Only the 100 characters from `button3` on are searched, so the passenger has to sit at that
  // very button.
  EXPECT_TRUE(Has(boarded.substr(boarded.find("button3")).substr(0, 100), who + "Button")) << who;
  EXPECT_TRUE(Has(play.ReadFile("leaves.txt"), " " + who + " at ")) << who;
}
