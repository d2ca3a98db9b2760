// The animal clinic as a child plays it.
#include <string>

#include "tests/modules/ToyTest.h"

namespace {

const std::string kToWaitingRoom = "wait 3\ntap Play\nwait 7\n";
const std::string kNextRoom =
    "press 0.9,0.85\nmove 0.1,0.85 0.4\nwait 0.3\nlift\npress 0.8,0.85\nmove 0.52,0.85 0.3\nwait 0.3\nlift\n"
    "wait 0.3\n";
struct Clinic : ToyTest {
  Clinic() : ToyTest("Critterdoc") {}
  void Run(const std::string& script) { Visit(kToWaitingRoom + script); }
};

}  // namespace

TEST_F(Clinic, AToolThatMissesGoesBackAndLeavingWithOneInHandLeavesNothingBehind) {
  Run(kNextRoom + "tap Kanin\nwait 7.5\ndump before.txt\npress Plaster1\nmove 0.1,0.3 0.4\nlift\nwait 2\n" +
      "dump after.txt\npress Plaster1\nmove 0.5,0.5 0.3\nkey back\nexpect 6 selected icon\nwait 1\nlift\n" +
      "dump menu.txt\nquit\n");
  EXPECT_TRUE(Shows("before.txt", "Plaster1"));
  EXPECT_TRUE(Shows("after.txt", "Plaster1"));
  EXPECT_FALSE(Shows("menu.txt", "Plaster"));
  EXPECT_FALSE(Shows("menu.txt", "Controller/Presentation"));
}
