// What is mixed, and what it does to the monster.
#include "modules/Creakhall/laboratory/LabMonster.h"
#include "tests/modules/ToyTest.h"

using namespace Creakhall;

TEST(LabMix, KeepsTheLastFiveInTheirOrder) {
  LabMix mix;
  EXPECT_EQ(mix.Id(), 0);
  for (LabFluidComponentType component : kComponents) mix.Add(component);
  EXPECT_EQ(mix.ToString(), "Yellow, Cyan, Salt, Flower, Eye");
  EXPECT_EQ(mix.Id(), 1 + 2 * 7 + 3 * 49 + 4 * 343 + 5 * 2401);
  EXPECT_EQ(mix.BitMask(), 62);
  EXPECT_FLOAT_EQ(mix.AmountOf(Eye), 0.2f);
  EXPECT_EQ(LabMix::FromString(mix.ToString()).Id(), mix.Id());
  EXPECT_TRUE(LabMix::FromString("Poison, , Pinkish").IsEmpty()) << "what nobody mixed is left out";
}

TEST(LabMonster, TheSameMixAlwaysMakesTheSameOfIt) {
  LabMixResult once = LabMixResult::Of(LabMix::FromString("Pink, Eye, Eye")),
               again = LabMixResult::Of(LabMix::FromString("Pink, Eye, Eye"));
  EXPECT_EQ(once.eyes, again.eyes);
  EXPECT_EQ(once.head, again.head);
  EXPECT_LT(LabMixResult::Of(LabMix::FromString("Flower, Flower, Flower, Flower, Flower")).size, 0.5f);
}

struct HousePlay : ToyTest {
  HousePlay() : ToyTest("Creakhall") {}
  // From the entrance through the jungle.
  static inline const std::string kStep =
      "press 0.9,0.2\nmove 0.1,0.2 0.5\nwait 0.1\nlift\nwait 0.5\n";  // some twelve units
  static inline const std::string kThroughDoor =
      "tap Laboratory Door/Hinge/Leaf\nwait 1.5\ntap Laboratory Door/Way\nwait 1.5\n";
  static inline const std::string kToLaboratory =
      "wait 4.5\n" + kStep + kStep + kThroughDoor + "wait 0.5\n" + kStep + kStep + kStep + kThroughDoor;
};

TEST_F(HousePlay, ABalloonChangesTheMonsterForGood) {
  Visit(kToLaboratory +
        "tap 0.19,0.13\nwait 0.5\npress 0.505,0.13\nmove 0.43,0.45 0.3\nlift\nwait 1.5\ntap 0.241,0.35\n"
        "expect 3 hit with Pink, Flower\ntap 0.35,0.13\nwait 1.3\ntap 0.241,0.35\nwait 0.2\n"
        "key back\nwait 1.5\nkey back\nwait 1.5\nkey back\nwait 3\nkey back\nexpect 6 selected icon");
  std::string log = Visit(kToLaboratory + "wait 0.1");
  EXPECT_NE(log.find("The monster looks like Pink, Flower\n"), log.npos) << log;
}
