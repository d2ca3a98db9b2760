// The haunted house as a whole: it is played, left and entered again.
#include <gtest/gtest.h>

#include <cstdlib>

#include "tests/modules/Hushwick/play/House.h"
#include "tests/modules/Hushwick/play/RandomPlay.h"

namespace {

// Longer: SEED=5 MINUTES=10 hushwick_play_tests
double Setting(const char* name, double usual) {
  // A variable that is set but isn't a number counts as 0, not as the usual value.
  const char* text = std::getenv(name);
  return text ? std::atof(text) : usual;
}

const std::string& kIn = House::kIn;

struct HouseTest : testing::Test {
  House play;
  // "count objects 1234"
  std::string Objects(const std::string& file) const {
    std::string text = play.ReadFile(file);
    // Cuts at the first comma, so that the number of objects is compared and nothing that follows
    // it. Without a comma the whole text is taken.
    return text.substr(0, text.find(','));
  }
  // Across the picture; -99 when it isn't there.
  double GhostAt(const std::string& file) const {
    std::string text = play.ReadFile(file);
    size_t at = text.find("\n  Ghost at ");
    // The searched text is 12 characters long, so the number begins right behind it. atof stops at
    // the end of that number, which leaves the position across.
    return at == text.npos ? -99 : std::atof(text.c_str() + at + 12);
  }
  // Somebody may come to the door meanwhile, so there are several attempts. At the top of the screen the
  // ghost's middle is out of reach, but not its mouth.
  static constexpr int kAttempts = 4;
  static std::string TryDragging(const std::string& name) {
    // Whatever came before may have left one or two fingers down, or the house may not be on the
    // screen, so the script first lifts both and finds its way back.
    std::string script = "try lift\ntry lift 2\n" + RandomPlay::kReturn + "wait 8\n";
    for (int i = 0; i < kAttempts; ++i) {
      std::string file = name + std::to_string(i);
      // The ghost is taken to 0.3 of the width and then to 0.7, with a dump at each place. For
      // "again" the first attempt writes again0left and again0right, the names which
      // CouldBeDragged reads later.
      script += "wait 3\ntry press Ghost/Mouth\ntry move 0.3,0.85 0.5\nwait 0.8\ndump " + file +
                "left\ntry move 0.7,0.85 0.5\nwait 0.8\ndump " + file + "right\ntry lift\n";
    }
    return script;
  }
  bool CouldBeDragged(const std::string& name) const {
    for (int i = 0; i < kAttempts; ++i) {
      std::string file = name + std::to_string(i);
      // The ghost must have come more than 1 to the right between the two dumps. One good attempt
      // of the four is enough.
      if (GhostAt(file + "right") - GhostAt(file + "left") > 1) return true;
    }
    return false;
  }
};

TEST_F(HouseTest, IsLeftAtAnyMomentAndEnteredAnew) {
  const std::string toNursery = "press Ghost\nmove DoorToNursery 0.5\nwait 0.2\nlift\n";
  const std::string toPerson = toNursery + "wait 12\n",
                    hide = "try press Ghost\ntry move ToyBox 0.4\nwait 0.5\ntry lift\nwait 1\n";
  const std::string kTitle = "tap Icon-Hushwick\nwait 1\ntap 0.6,0.8\nexpect 3 Navigate to Hushwick\n";
  const std::string kMenu = "expect 9 selected icon\nwait 2.5\n", kBack = "key back\n" + kMenu,
                    kHome = "tap 2 Home\n" + kMenu;
  // The house is left twice before the first count, once by each way out, so what remains loaded
  // after a first visit is in both counts.
  std::string script = House::kMenu + kIn + kHome + kIn + kBack + "dump first.txt\n";
  script += kTitle + "wait 3\n" + kBack;  // the title
  for (const std::string& out : {kHome, kBack}) {
    // The finger goes up only when the menu is back, so the house is torn down while the ghost is
    // still held.
    script += kIn + "press Ghost\nmove 0.5,0.5 0.3\n" + out + "lift\n";  // with the ghost in hand
    // Three moments after the ghost is let go at the door, to leave at different stages of the way
    // through.
    for (const char* wait : {"wait 0.1\n", "wait 0.9\n", "wait 1.6\n"})
      script += kIn + toNursery + wait + out;                              // in the door
    script += kIn + toPerson + "try tap SitAudio\nwait 0.4\n" + out;       // while it shouts
    script += kIn + toPerson + hide + "try tap SitAudio\nwait 2\n" + out;  // in the close-up
  }
  // The last count comes before the house is entered once more, since it has to be taken in the
  // menu like the first.
  std::string log = play.Run(script + "dump last.txt\n" + kIn + TryDragging("again"));
  // Shows the last 3000 characters of a long log. The comparison keeps the unsigned subtraction
  // from wrapping round on a short one.
  EXPECT_EQ(play.exitCode, 0) << log.substr(log.size() < 3000 ? 0 : log.size() - 3000);
  EXPECT_EQ(log.find("exception: "), log.npos) << log;
  EXPECT_EQ(Objects("first.txt"), Objects("last.txt"));
  EXPECT_TRUE(CouldBeDragged("again"));
}

TEST_F(HouseTest, AShoutWhileItsFoodStillFliesLeavesTheGhostFree) {
  // The ghost is brought to the nursery and given the soda. A second finger then taps the shout
  // just after the soda is let go. The short waits matter: a longer one would let the food arrive
  // first. Twelve seconds later the ghost has to follow a finger again.
  const std::string log = play.Run(
      House::kMenu + kIn +
          "press Ghost\nmove DoorToNursery 0.5\nwait 0.2\nlift\nwait 5\npress Ghost\nwait 0.2\nmove 0.5,0.7 "
          "0.6\nwait 0.2\nlift\nwait 0.5\npress Soda\nwait 0.3\nmove 0.5,0.52 0.4\nwait 0.3\nlift\npress 2 "
          "SitAudio\nwait 0.05\nlift 2\nwait 12\npress Ghost\nmove 0.3,0.85 0.5\nwait 0.8\ndump left\n"
          "move 0.7,0.85 0.5\nwait 0.8\ndump right\n",
      "--size 1280x720");
  EXPECT_EQ(play.exitCode, 0) << log;
  // The finger went from 0.3 to 0.7 of the width, so a ghost that is stuck would show next to no
  // difference.
  EXPECT_GT(GhostAt("right") - GhostAt("left"), 1);
}

TEST_F(HouseTest, RandomTouchesBreakNothing) {
  RandomPlay child(static_cast<unsigned>(Setting("SEED", 1)));
  int minutes = static_cast<int>(Setting("MINUTES", 2));
  std::string script = House::kMenu + kIn;
  // A round of random touches is followed by a dragging test with file names of its own, such as
  // minute0-0left, so a failure below tells after which round the ghost was stuck.
  for (int i = 0; i < minutes; ++i)
    script += child.Play(50) + TryDragging("minute" + std::to_string(i) + "-");
  std::string log = play.Run(script);
  EXPECT_EQ(play.exitCode, 0) << log.substr(log.size() < 3000 ? 0 : log.size() - 3000);
  EXPECT_EQ(log.find("exception: "), log.npos) << log;
  for (int i = 0; i < minutes; ++i)
    EXPECT_TRUE(CouldBeDragged("minute" + std::to_string(i) + "-")) << "minute " << i;
}

}  // namespace
