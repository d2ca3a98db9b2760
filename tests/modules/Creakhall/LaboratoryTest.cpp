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
  LabMixResult once = LabMixResult::Of(LabMix::FromString("Pink, Eye, Eye")), again = LabMixResult::Of(LabMix::FromString("Pink, Eye, Eye"));
  EXPECT_EQ(once.eyes, again.eyes);
  EXPECT_EQ(once.head, again.head);
  EXPECT_LT(LabMixResult::Of(LabMix::FromString("Flower, Flower, Flower, Flower, Flower")).size, 0.5f);
}

struct LaboratoryPlay : ToyTest {
  LaboratoryPlay() : ToyTest("Creakhall") {}
};

TEST_F(LaboratoryPlay, ABalloonChangesTheMonsterForGood) {
  Visit("wait 2\n"
      "tap 0.19,0.13\nwait 0.5\npress 0.505,0.13\nmove 0.43,0.45 0.3\nlift\nwait 1.5\ntap 0.241,0.35\n"
      "expect 3 hit with Pink, Flower\ntap 0.35,0.13\nwait 1.3\ntap 0.241,0.35\nwait 0.2\nkey back\nexpect 6 selected icon");
  EXPECT_TRUE(Shows("data/preferences.json", "Pink, Flower"));
}
