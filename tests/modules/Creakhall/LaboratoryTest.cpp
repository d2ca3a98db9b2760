// What is mixed, and what it does to the monster.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "modules/Creakhall/laboratory/LabMonster.h"
#include "tests/app/road/Play.h"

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

TEST(LaboratoryPlay, ABalloonChangesTheMonsterForGood) {
  Play play;
  std::filesystem::create_directory(play.Folder() + "/data");
  std::ofstream(play.Folder() + "/data/preferences.json")
      << R"({"Mirel.Menu.IntroAnimationShownCounter": 1, "Mirel.Menu.ModuleRandomization.IsNew.Discovered.Wildmere": 1})";
  std::string log = play.Run(
      "expect 12 selected icon Creakhall\nwait 1.5\ntap 0.6,0.8\nexpect 4 Navigate to Creakhall\nwait 2\n"
      "tap 0.19,0.13\nwait 0.5\npress 0.505,0.13\nmove 0.43,0.45 0.3\nlift\nwait 1.5\ntap 0.241,0.35\n"
      "expect 3 hit with Pink, Flower\ntap 0.35,0.13\nwait 1.3\ntap 0.241,0.35\nwait 0.2\nkey back\nexpect 6 selected icon",
      "--set link=vornalet://open?navigateto=menu/creakhall");
  ASSERT_EQ(play.exitCode, 0) << log;
  EXPECT_EQ(log.find("exception: "), log.npos) << log;
  EXPECT_NE(play.ReadFile("data/preferences.json").find("Pink, Flower"), std::string::npos);
}
