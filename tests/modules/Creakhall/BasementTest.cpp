// The monster that is an instrument: how its parts move, and a visit from the lobby to its second song.
#include "modules/Creakhall/basement/Instruments.h"
#include "modules/Creakhall/basement/elevator/ElevatorShaft.h"
#include "tests/modules/ToyTest.h"

using namespace Creakhall;
using engine::Vector2;

static void Pass(InteractionInstrument& part, float seconds) {
  for (float left = seconds; left > 0; left -= 1 / 60.0f) part.FrameLateUpdate(1 / 60.0f);
}

// How far a part is from its place a while after it was pulled there and let go.
static float PulledTo(InteractionInstrumentDrag& part, Vector2 way) {
  part.OnTouchStart({});
  part.OnTouchUpdate(way);
  Pass(part, 1);
  part.OnTouchEnd();
  Pass(part, 3);
  return part.Offset().Length();
}

TEST(BasementInstruments, StayWhereTheyArePulledButNotAtTheirFarthest) {
  for (auto [pulled, stays] : {std::pair(0.4f, 0.4f), {0.9f, 0.9f}}) {
    InteractionInstrumentDrag ear({}, 1, {0, 1}, {});
    EXPECT_NEAR(PulledTo(ear, {pulled, 0}), stays, 0.02f);
  }
  InteractionInstrumentDrag ear({}, 1, {0, 1}, {});
  const float left = PulledTo(ear, {9, 0});
  EXPECT_GE(left, 0.45f);
  EXPECT_LE(left, 1.0f);
  ear.OnTouchStart({});
  ear.OnTouchEnd();
  Pass(ear, 3);
  EXPECT_NEAR(ear.Offset().Length(), 0, 0.02f) << "a tap sends it home";
}

TEST(BasementInstruments, TheBrainCanBeReachedOnlyUnderTheLiftedLid) {
  InteractionInstrumentSpin brain({}, 1);
  InteractionInstrumentTopHead lid({}, 1, brain);
  auto lift = [&](float way) {
    lid.OnTouchStart({});
    lid.OnTouchUpdate({0, way});
    Pass(lid, 0.5f);
  };
  lift(0.4f);
  EXPECT_FALSE(brain.isAvailableForTouches) << "the stitches hold";
  lid.OnTouchEnd();
  Pass(lid, 0.5f);
  lift(0.8f);
  EXPECT_TRUE(brain.isAvailableForTouches);
  brain.OnTouchStart({});
  lid.OnTouchEnd();
  EXPECT_FALSE(brain.IsHeld()) << "the lid falls shut on the other hand";
  Pass(lid, 0.1f);
  EXPECT_FALSE(brain.isAvailableForTouches);
}

TEST(BasementInstruments, ABrainSpinsForwardOrBack) {
  for (auto [way, direction] : {std::pair(-1.0f, 1), {1.0f, -1}, {0.0f, 1}}) {  // the last one is a tap
    InteractionInstrumentSpin brain({}, 1);
    brain.OnTouchStart({});
    brain.OnTouchUpdate({way, 0});
    brain.OnTouchEnd();
    EXPECT_EQ(brain.GetSpinDirection(), direction) << way;
    Pass(brain, 1.1f);
    EXPECT_FALSE(brain.IsSpinning());
    brain.OnTouchStart({});
    brain.OnTouchEnd();
    EXPECT_FALSE(brain.IsSpinning()) << "the next song hasn't begun yet";
  }
}

TEST(ElevatorShaftEvents, ARideMayJumpOverAWholeRange) {
  for (auto [before, now, calls] : {std::tuple(0.1f, 0.3f, "start"),
                                    {0.3f, 0.4f, "update"},
                                    {0.4f, 0.7f, "end"},
                                    {0.1f, 0.8f, "start end"},
                                    {0.8f, 0.1f, "start end"},
                                    {0.7f, 0.9f, ""}}) {
    ElevatorShaftEvents::ElevatorEvent event{.range = {0.2f, 0.5f}};
    std::string called;
    auto note = [&called](const char* name) {
      return [&called, name](float) { called += (called.empty() ? "" : " ") + std::string(name); };
    };
    event.start.Add(note("start"));
    event.update.Add(note("update"));
    event.end.Add(note("end"));
    event.Pass(before, now);
    EXPECT_EQ(called, calls) << before << " to " << now;
  }
}

struct BasementPlay : ToyTest {
  BasementPlay() : ToyTest("Creakhall") {}
  static inline const std::string kStep = "press 0.9,0.2\nmove 0.1,0.2 0.5\nwait 0.1\nlift\nwait 0.5\n";
  // From the entrance into the cab, down, and out again.
  static inline const std::string kToBasement =
      "wait 4.5\n" + kStep + kStep + kStep + "tap Elevator/Plate\nwait 5\ntap Elevator/Way\nwait 2\n" +
      "press Cab/Box/Lever/Knob\nmove 0.75,0.35 0.3\nexpect 9 At the bottom\nlift\nwait 1\n" +
      "tap Shaft/Bottom/Half 1\nwait 1.4\ntap Shaft/Bottom/Way\nwait 2.5\n";
  static inline const std::string kTapBrain =
      "press 0.5,0.74\nmove 0.5,0.92 0.5\nwait 0.3\nlift\nwait 0.3\ntap 0.5,0.71\n";
};

TEST_F(BasementPlay, TheMonsterWakesAndItsBrainChangesTheSong) {
  std::string log =
      Visit(kToBasement + "tap 0.05,0.5\nwait 0.2\ntap 0.5,0.5\nexpect 1 The monster is awake\n" +
            "wait 2\n" + kTapBrain + "expect 4 Song 1\nwait 1\nkey back\nwait 2.5\n" +
            "press Cab/Box/Lever/Knob\nmove 0.75,0.85 0.3\nexpect 9 At the top\nlift");
  EXPECT_NE(log.find("[Achievement] trackSwitch"), log.npos) << log;
}
