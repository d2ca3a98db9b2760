// The laboratory as a child uses it.
#include "tests/modules/ToyTest.h"

struct Laboratory : ToyTest {
  Laboratory() : ToyTest("Greenvat") {}
  const std::string leave = "key back\nexpect 6 selected icon\nwait 1", lookIn = "wait 1\n" + leave;
  // To the machine, and a pull at its lever.
  const std::string breed = "wait 2\ntap CrossBreed\nwait 2\ntap 0.587,0.41\nwait 10\n";
};

TEST_F(Laboratory, WhoIsBredComesToLiveInTheRoom) {
  Visit(breed + "tap 0.587,0.41\nwait 10\nkey back\nwait 3\ndump room.txt\n" + leave + "\nwait 1\ntap Icon-Periodo\nexpect 2 selected icon");
  EXPECT_TRUE(Shows("room.txt", "scene Lab"));
  EXPECT_NE(Kept("application.data"), "");
}

TEST_F(Laboratory, PlantsArePokedCarriedAndThrown) {
  Visit("wait 2\ntap 0.5,0.22\nwait 1\npress 0.5,0.22\nmove 0.5,0.7 0.3\nmove 0.9,0.9 0.1\nlift\nwait 2\ntap 0.3,0.1\nwait 2\n" + leave);
}

TEST_F(Laboratory, ParentsCanHaveThePlantsErased) {
  Visit(lookIn);
  const std::string fresh = Kept("application.data");
  Visit(breed + "key back\nwait 3\n" + leave);
  EXPECT_NE(Kept("application.data"), fresh);
  play.Prefer(R"("greenvat_delete_plants_progress": 1)");
  Visit(lookIn);
  EXPECT_EQ(Kept("application.data"), fresh);
  Visit(breed + "key back\nwait 3\n" + leave);
  EXPECT_NE(Kept("application.data"), fresh) << "only once";
}
