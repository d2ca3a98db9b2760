// What turns one element into another, and that nothing found is lost.
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/device/Preferences.h"
#include "modules/Periodo/elements/Elements.h"
#include "modules/Periodo/elements/EvolutionTracker.h"

using namespace Periodo;
using C = BlobEvoCondition;

namespace {

TEST(Evolution, EachConditionLeadsToItsElement) {
  const std::vector<BlobEvo> rules = {{"He", C::HEAT, 0.6f},
                                      {"Li", C::COLD, 0.6f},
                                      {"Be", C::MOTION, 0.5f},
                                      {"B", C::VOLTAGE, 0.5f, 2, 0.1f},
                                      {"C", C::MIXING}};
  struct Case {
    BlobStatusData status;
    float seconds;
    std::string becomes;
  };
  for (const Case& c : {Case{{.Hotness = 59.2f}, 0, "He"},
                        {{.Hotness = 59}, 0, ""},
                        {{.Coldness = 60}, 0, "Li"},
                        {{.Motion = 50}, 0, "Be"},
                        {{.Voltage = 0.45f}, 2, "B"},
                        {{.Voltage = 0.45f}, 1.9f, ""},
                        {{.Voltage = 0.7f}, 9, ""},
                        {{.Hotness = 70, .Coldness = 60}, 0, "He"}}) {
    BlobEvoController controller;
    controller.Load(rules);
    auto progress = controller.EvaluateEvo(c.status, c.seconds);
    EXPECT_EQ(progress.IsDone() ? progress.evo->TargetDescription : "", c.becomes);
  }
}

TEST(Evolution, BlobsCoolDown) {
  BlobStatusData status{250, -3, 0.05f};
  status.Update();
  EXPECT_FLOAT_EQ(status.Hotness, 99.9f);
  EXPECT_EQ(status.Motion + status.Coldness, 0);
}

struct Progress : testing::Test {
  Progress() {
    std::string name = (std::filesystem::temp_directory_path() / "elements-XXXXXX").string();
    folder = mkdtemp(name.data());
    path = folder + "/saved/PersistentData.xml";
  }
  ~Progress() override { std::filesystem::remove_all(folder); }
  std::string folder, path;
};

TEST_F(Progress, IsThereAfterARestart) {
  EvolutionTracker first(path);
  EXPECT_TRUE(first.EvolveElement("H", 1));
  EXPECT_TRUE(first.EvolveElement("Ne", 10));
  EXPECT_FALSE(first.EvolveElement("H", 1));
  EvolutionTracker again(path);
  EXPECT_EQ(again.LastUsedElement(), "H");
  EXPECT_TRUE(again.ElementHasBeenEvolved(10));
  EXPECT_EQ(again.Count(), 2u);
  again.Reset();
  again.Reset();
  EXPECT_EQ(EvolutionTracker(path).LastUsedElement(), "P");
  EXPECT_EQ(EvolutionTracker(path).Count(), 0u);
}

TEST_F(Progress, IsErasedOnceWhenParentsWantIt) {
  EvolutionTracker(path).EvolveElement("H", 1);
  engine::Preferences::SetInt(EvolutionTracker::kDeleteKey, 1);
  EvolutionTracker erased(path);
  EXPECT_EQ(erased.Count(), 0u);
  erased.EvolveElement("He", 2);
  EXPECT_EQ(EvolutionTracker(path).Count(), 1u);
}

TEST_F(Progress, ADamagedFileIsKept) {
  EvolutionTracker(path).EvolveElement("H", 1);
  for (const char* text : {"<PersistentData><EvolvedEl", "", "<Other/>"}) {
    std::ofstream(path) << text;
    EvolutionTracker fresh(path);
    EXPECT_EQ(fresh.Count(), 0u);
    fresh.EvolveElement("He", 2);
  }
  std::ifstream kept(path + ".damaged");
  EXPECT_EQ(std::string(std::istreambuf_iterator<char>(kept), {}), "<PersistentData><EvolvedEl");
  EXPECT_TRUE(EvolutionTracker(path).ElementHasBeenEvolved(2));
}

}  // namespace
