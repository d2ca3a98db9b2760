// The monster that is an instrument: its notes, and visits from the lobby that play all of it.
#include "modules/Creakhall/basement/Instruments.h"
#include "modules/Creakhall/basement/elevator/ElevatorShaft.h"
#include "tests/modules/ToyTest.h"

using namespace Creakhall;
using engine::Vector3;

// Linear starts again after the last note. PingPong turns at both ends without playing them twice,
// so three notes give 0 1 2 1 0 1. A single note has nowhere to turn and has to stay at 0.
TEST(BasementNotes, GoRoundOrToAndFro) {
  using Sequence = InstrumentNoteSequence;
  using Way = Sequence::NoteSequenceBehaviour;
  for (auto [way, notes, order] : {std::tuple(Way::Linear, 3, "012012"),
                                   {Way::PingPong, 3, "012101"},
                                   {Way::PingPong, 2, "010101"},
                                   {Way::PingPong, 1, "000000"}}) {
    Sequence sequence;
    sequence.noteSequenceBehaviour = way;
    sequence.noteSequences.resize(static_cast<size_t>(notes));
    std::string played;
    for (int i = 0; i < 6; ++i) {
      // The note is read before Play(), as playing moves the sequence on to the next one.
      played += std::to_string(sequence.CurrentNote());
      sequence.Play();
    }
    EXPECT_EQ(played, order);
  }
}

TEST(BasementInstruments, LimitsTurnWithTheBone) {
  const engine::Quaternion aside = engine::Quaternion::AngleAxis(90, {0, 0, 1});  // its x is up
  // Seen from the turned bone, the point (5, 5) is 5 along its x and -5 along its y. The limits
  // make that 2 and -1, and turned back it is (1, 2). Limits along the world's axes would have
  // given (2, 1).
  const Vector3 pulled = ClampMinMax({5, 5, 0}, aside, {0, -1, 0}, {2, 1, 0});
  EXPECT_NEAR(pulled.x, 1, 0.001f);
  EXPECT_NEAR(pulled.y, 2, 0.001f);
}

TEST(ElevatorShaftEvents, ARideMayJumpOverAWholeRange) {
  // The range goes from 0.2 to 0.5. Entering it calls start, moving within it update, and leaving
  // it end. A jump from 0.1 to 0.8 crosses it in one go: start and end both come, in this order
  // also on the way back, without an update between them.
  for (auto [before, now, calls] : {std::tuple(0.1f, 0.3f, "start"),
                                    {0.3f, 0.4f, "update"},
                                    {0.4f, 0.7f, "end"},
                                    {0.1f, 0.8f, "start end"},
                                    {0.8f, 0.1f, "start end"},
                                    {0.7f, 0.9f, ""}}) {
    ElevatorShaftEvents::ElevatorEvent event{.range = {0.2f, 0.5f}};
    std::string called;
    auto note = [&called](const char* name) {
      // The inner function is called long after note() has returned, so it copies the name but
      // refers to the shared string. The position it is given isn't used.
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
  // A drag upwards comes first, and the tap then lands a little below where that drag began. The
  // waits between them give the scene time to follow.
  static inline const std::string kTapBrain =
      "press 0.5,0.76\nmove 0.5,0.92 0.5\nwait 0.4\nlift\nwait 0.3\ntap 0.5,0.72\n";
};

// The same lever takes the cab both ways: pulled to a height of 0.35 it goes down, to 0.85 up
// again. The visit thus also proves that the way back works after the song has changed.
TEST_F(BasementPlay, TheMonsterWakesAndItsBrainChangesTheSong) {
  std::string log =
      Visit(kToBasement + "tap 0.05,0.5\nwait 0.2\ntap 0.5,0.5\nexpect 1 The monster is awake\n" +
            "wait 2\n" + kTapBrain + "expect 4 Song 1\nwait 1\nkey back\nwait 2.5\n" +
            "press Cab/Box/Lever/Knob\nmove 0.75,0.85 0.3\nexpect 9 At the top\nlift");
  EXPECT_NE(log.find("[Achievement] trackSwitch"), log.npos) << log;
}

// They stay where they were pulled to, so that one finger can pull both.
TEST_F(BasementPlay, BothEyesAndBothEarsBringARainbow) {
  // Each pull ends with a lift and a pause before the next begins. Left parts go to the right half
  // of the screen and right parts mirror them: 0.62 and 0.38 are both 0.12 from the middle.
  auto pull = [](const std::string& part, const std::string& to) {
    return "press Parts/" + part + "\nmove " + to + " 0.4\nwait 0.4\nlift\nwait 0.6\n";
  };
  std::string log =
      Visit(kToBasement + "tap 0.5,0.5\nwait 2.5\n" + pull("Left Eye", "0.62,0.66") +
            pull("Right Eye", "0.38,0.66") + pull("Left Ear", "0.78,0.6") + pull("Right Ear", "0.22,0.6"));
  // One visit has to bring both. The names are compared letter for letter with the log, so they
  // must be spelled exactly as the module writes them.
  for (const char* won : {"eyballSound", "ghostRainbow"})
    EXPECT_NE(log.find("[Achievement] " + std::string(won)), log.npos) << log;
}
