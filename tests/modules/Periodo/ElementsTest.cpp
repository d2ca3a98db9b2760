// What turns one element into another, the outlines of their bodies, and that nothing found is lost.
#include <gtest/gtest.h>

#include "modules/Periodo/elements/BlobDescription.h"
#include "modules/Periodo/saves/EvolutionTracker.h"

using namespace Periodo;
using C = BlobEvoCondition;

namespace {

TEST(Evolution, EachConditionHasItsMeasure) {
  struct Case {
    BlobEvo evo;
    BlobStatusData status;
    float seconds, progress;
  };
  const BlobEvo heat{"He", C::HEAT, 0.6f}, cold{"Li", C::COLD, 0.6f}, motion{"Be", C::MOTION, 0.5f},
      voltage{.TargetDescription = "B", .Condition = C::VOLTAGE, .Percent = 0.5f, .Time = 2, .Range = 0.1f},
      mixing{"C", C::MIXING};
  // Hotness, Motion and Coldness run to 100, Percent to 1: 30 of 100 is half of the 0.6 that heat
  // asks for. Voltage runs to 1 and has to stay within Range for Time: 0.45 is 0.05 off and
  // complete after 2 seconds, while 0.61 is 0.11 off and gains nothing even in 9. Mixing isn't
  // measured here, so it stays at 0 whatever the status says.
  for (const Case& c : {Case{heat, {.Hotness = 30}, 0, 0.5f},
                        {cold, {.Coldness = 60}, 0, 1},
                        {motion, {.Motion = 25}, 0, 0.5f},
                        {voltage, {.Voltage = 0.45f}, 2, 1},
                        {voltage, {.Voltage = 0.61f}, 9, 0},
                        {mixing, {.Hotness = 100, .Motion = 100, .Coldness = 100, .Voltage = 1}, 9, 0}})
    EXPECT_NEAR(BlobEvoController(c.evo).EvaluateEvo(c.status, c.seconds), c.progress, 1e-4f)
        << c.evo.TargetDescription;
}

TEST(Evolution, TheRightVoltageIsForgottenAsFastAsItWasHeld) {
  BlobEvoController rule({.Condition = C::VOLTAGE, .Percent = 0.5f, .Time = 2, .Range = 0.1f});
  rule.EvaluateEvo({.Voltage = 0.5f}, 1.5f);
  // Of the 1.5 seconds held, one second at the wrong voltage leaves 0.5, a quarter of the 2
  // needed. The next would lead below zero, but it stops there.
  EXPECT_FLOAT_EQ(rule.EvaluateEvo({.Voltage = 0.9f}, 1), 0.25f);
  EXPECT_FLOAT_EQ(rule.EvaluateEvo({.Voltage = 0.9f}, 1), 0);
}

TEST(Evolution, BlobsCoolDownButIceStaysCold) {
  // In order these are Hotness, Motion and Coldness. 250 is first cut to 100 and then loses 0.1,
  // while -3 and 0.05 both end at 0 and not below.
  BlobStatusData status{250, -3, 0.05f};
  status.Update();
  EXPECT_FLOAT_EQ(status.Hotness, 99.9f);
  EXPECT_EQ(status.Motion + status.Coldness, 0);
  status.Frozzen = true;
  status.Update();
  // Frozen, it is set to the limit at each update instead of losing cold, even though Coldness had
  // just reached 0.
  EXPECT_EQ(status.Coldness, BlobStatusData::FrezzLimit);
}

TEST(Outline, RunsEvenlyClockwiseFromTheTop) {
  BlobDescription element;
  std::vector<Vector2> path = element.CreatePath();
  ASSERT_EQ(path.size(), 8u);
  EXPECT_EQ(path[0], Vector2(0, 1));
  EXPECT_EQ(path[2], Vector2(1, 0));
  // Points i and 8 - i lie at the same height on either side, for instance 1 and 7. The top and
  // the bottom have no partner and are left out.
  for (size_t i = 1; i < 4; ++i) EXPECT_NEAR(path[i].x, -path[8 - i].x, 1e-4f) << i;
  element.Center = 0.75f;
  float widest = 0, height = 0;
  // With more points the widest place is found more closely than 8 could show it.
  element.Edges = 24;
  for (Vector2 point : element.CreatePath())
    if (point.x > widest) widest = point.x, height = point.y;
  EXPECT_GT(height, 0.3f) << "it is widest above its middle";
}

TEST(Progress, IsReadAsItWasWritten) {
  PersistentData read;
  read.Parse(PersistentData({"Ne", true, {10, 1, 118}, 3}).ToText());
  EXPECT_EQ(read.LastUsedElement, "Ne");
  EXPECT_TRUE(read.HasStartedBefore);
  // The order in which they were found is kept, not sorted by number.
  EXPECT_EQ(read.EvolvedElements, (std::vector<int>{10, 1, 118}));
  EXPECT_EQ(read.ResetCount, 3);
  read.Clear();
  EXPECT_EQ(read.LastUsedElement, "P") << "after H, which it began with before";
  read.Clear();
  EXPECT_EQ(read.LastUsedElement, "H");
  EXPECT_TRUE(read.EvolvedElements.empty());
}

TEST(Progress, OldAndDamagedFilesAreToldApart) {
  PersistentData read;
  read.Parse("<PersistentData><EvolvedElements><int>1</int></EvolvedElements></PersistentData>");
  EXPECT_EQ(read.LastUsedElement, "P") << "written before there was such a thing";
  // In turn: empty, cut off in the middle, another root, and a number that is none. Any exception
  // will do, as long as damage isn't taken for an old file that merely lacks something.
  for (const char* damaged :
       {"", "<PersistentData><Evol", "<Other/>",
        "<PersistentData><EvolvedElements><int>x</int></EvolvedElements></PersistentData>"})
    EXPECT_THROW(read.Parse(damaged), std::exception) << damaged;
}

}  // namespace
