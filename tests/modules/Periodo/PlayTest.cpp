// The toy as a child plays it.
#include "tests/modules/ToyTest.h"

namespace {

struct Laboratory : ToyTest {
  Laboratory() : ToyTest("Periodo") {}
  // Leads from the title to the lab. kTour has to follow on a first visit, because the tools are
  // shown before one can play.
  const std::string kToLab = "wait 5\ntap PlayButton\nexpect 6 Going to Lab\nwait 1.5\n";
  const std::string kTour = "wait 13\n";  // of the tools, on the first visit
};

TEST_F(Laboratory, FireMakesANewElementThatIsCelebratedAndKept) {
  // One finger holds the blob from the first press until the lift over the burner, which is what
  // leads there. The slider then needs a press of its own.
  Visit(
      kToLab + kTour +
      "press Blob\nmove 0.05,0.2 0.3\nwait 2.5\nmove Burner 0.2\nwait 0.3\nlift\nexpect 6 Going to "
      "Burner\nwait 1.5\n"
      "press BurnSlider\nmove 0.85,0.13 0.3\nlift\nwait 7\ntap 0.12,0.93\nexpect 6 Going to Congratulations\n"
      "expect 12 Going to PeriodicTable\nwait 3\n"
      // The table shows what the spinner would make of it, and leads there.
      "tap 0.2,0.33\nexpect 5 Going to Spinner\nwait 2\ntap 0.12,0.93\nexpect 8 Going to Lab\nwait 2.5\n"
      "tap 0.12,0.93\nexpect 6 selected icon");
  std::string saved = Kept("PersistentData.xml");
  EXPECT_NE(saved.find("<LastUsedElement>He<"), saved.npos) << saved;
  // The "<" after the number is part of the search, so that 10 or 118 can't pass for 1.
  EXPECT_NE(saved.find("<int>1<"), saved.npos) << saved;
  EXPECT_NE(saved.find("<int>2<"), saved.npos) << saved;
  EXPECT_NE(saved.find("<HasStartedBefore>true<"), saved.npos) << saved;
}

TEST_F(Laboratory, TheMixerBurstsWithLidAndTubeForASolidElement) {
  // Both tubes are held over the mixer for 1.2 seconds each before SHAKE comes. The lid has to fly
  // off between the last two dumps, 1.8 and 2.1 seconds after it, so a change in the timing of the
  // burst has to be followed here.
  Visit(kToLab + kTour +
        "press Blob\nmove 0.05,0.2 0.3\nwait 2.5\nmove Mixer 0.3\nwait 1\nmove Mixer 0.1\nwait "
        "0.5\nlift\nexpect 6 Going to Mixer\n"
        "wait 1.5\ndump before\n"
        "press RedTestTube\nmove 0.45,0.9 0.3\nwait 1.2\nlift\nwait 0.6\n"
        "press BlueTestTube\nmove 0.45,0.9 0.3\nwait 1.2\nlift\nexpect 4 SHAKE\nwait 1.8\ndump shaking\n"
        "wait 0.3\ndump after\nexpect 5 Going to Congratulations");
  for (const char* part : {"BigTubeBody", "Lid"}) {
    EXPECT_TRUE(Shows("before", part) && Shows("shaking", part)) << part;
    EXPECT_FALSE(Shows("after", part)) << part;
  }
}

TEST_F(Laboratory, CanBeLeftAtAnyMoment) {
  const std::string again =
      "\nexpect 8 selected icon\nwait 2\ntap Icon-Periodo\nwait 1\ntap 0.6,0.8\nexpect 6 Navigate to "
      "Periodo\n";
  // The tour is left halfway the first time, so it is shown again in full at the second start;
  // from the third on there is none. In the second round the finger is lifted after the back key,
  // while the lab is already being left.
  Visit("wait 3\nkey back" + again + kToLab + "wait 2\nkey back" + again +  // during the tour
        kToLab + kTour + "press 0.5,0.2\nmove 0.2,0.7 0.2\nkey back\nwait 0.3\nlift" + again +  // in the hand
        kToLab +
        "tap 0.5,0.96\nwait 1\nkey back\nexpect 8 selected icon");  // the chart comes down by its ring
}

TEST_F(Laboratory, TheHomeButtonWorksAfterTheTour) {
  // Touches no tool at all, so the button has to work by the end of the tour alone.
  Visit(kToLab + kTour + "wait 2\ntap 0.12,0.93\nexpect 6 selected icon");
}

}  // namespace
