// The cross-breed machine as a child uses it.
#include "tests/modules/ToyTest.h"

struct Laboratory : ToyTest {
  Laboratory() : ToyTest("Greenvat") {}
};

TEST_F(Laboratory, TwoPlantsMakeAThirdAndTheWayHomeIsAlwaysOpen) {
  const std::string pull = "tap 0.587,0.41\n";
  Visit("wait 2\n" + pull + "wait 10\n" + pull + "wait 1\nkey back\nexpect 6 selected icon\nwait 2\ntap Icon-Periodo\nexpect 2 selected icon");
  EXPECT_NE(Kept("application.data"), "");
}
