// The animal clinic as a child plays it.
#include <algorithm>
#include <string>
#include <vector>

#include "tests/modules/ToyTest.h"

namespace {

// Plays the clinic from the waiting room on: finding a patient, healing, feeding, and the night at
// the end. Small helpers write pieces of script, kPatients joins each name to its treatment, and
// Visit plays the whole. The checks then look for names in the dumps, where a thing that is there,
// gone or "(off)" tells how far the game has come. The long test swipes from room to room, so the
// order of kPatients has to be that of the rooms.
std::string Times(int count, const std::string& script) {
  std::string all;
  for (int i = 0; i < count; ++i) all += script;
  return all;
}

// The finger rests for 0.3 before it lifts, so the thing is laid down and not thrown.
std::string Put(const std::string& what, const std::string& to) {
  return "press " + what + "\nmove " + to + " 0.5\nwait 0.3\nlift\nwait 1\n";
}

// Lifts right after a quick move, so the thing flies on. The tap at the end has to find it where
// it came to rest.
std::string Fling(const std::string& what, const std::string& to) {
  return "press " + what + "\nmove " + to + " 0.2\nlift\nwait 1.5\ntap " + what + "\nwait 0.5\n";
}

// To and fro at one height, somewhat lower each time.
std::string Rub(float left, float right, float y, int times, float down = 0) {
  // Each round is one move to the left edge and one to the right, and y goes down after both. From
  // 0.24 with 12 rounds and 0.025 the last one is at 0.24 + 11 * 0.025 = 0.515.
  std::string all;
  for (int i = 0; i < times; ++i, y += down)
    for (float x : {left, right}) all += "move " + std::to_string(x) + "," + std::to_string(y) + " 0.12\n";
  return all;
}

const std::string kToWaitingRoom = "wait 3\ntap Play\nwait 7\n";
const std::string kNextRoom =
    "press 0.9,0.85\nmove 0.1,0.85 0.4\nwait 0.3\nlift\npress 0.8,0.85\nmove 0.52,0.85 0.3\nwait 0.3\nlift\n"
    "wait 0.3\n";
// Whoever drops something gets it again.
const std::string kFeed =
    "wait 8\npress Apple\nlift\n" +
    Times(3, Times(2, "try press Apple\ntry move FeedPosition 0.4\nwait 3\ntry lift\nwait 0.7\n") +
                 Times(2, "try press Cookie\ntry move FeedPosition 0.4\nwait 3\ntry lift\nwait 0.7\n") +
                 Times(2, "try press Cheese\ntry move FeedPosition 0.4\nwait 3\ntry lift\nwait 0.7\n")) +
    "wait 8\n";

// The name is used three ways: as the thing to tap, as the name of the dump, and in the messages.
struct Patient {
  std::string name, treatment;
};

// One press spreads cream on all five spots, going away from each and back three times, and the
// tube is used three times over. A spot that is already healed may be gone, so its moves are only
// tried.
std::string FrogsCream() {
  std::string spots;
  for (int i = 1; i <= 5; ++i) {
    std::string spot = "try move Spot" + std::to_string(i);
    spots += Times(3, spot + " 0.2\ntry move 0.5,0.5 0.2\n" + spot + " 0.2\nwait 0.2\n");
  }
  return Times(3, "try tap Tube\nwait 1.5\ntry press CreamPlace\n" + spots + "try lift\nwait 1.5\n");
}

std::string PaintTeeth() {
  std::string all = "tap Tube\nwait 2.5\npress Brush\nmove 0.5,0.35 0.3\n";
  // Rub gets y as a copy, so each of the four passes starts again at the top, 0.24, and goes down
  // to 0.515.
  return all + Times(4, Rub(0.45f, 0.85f, 0.24f, 12, 0.025f)) + "lift\nwait 1.5\n";
}

// In the order of their rooms.
const std::vector<Patient> kPatients = {
    {"Cat", "wait 3.5\npress Swab\nmove 0.34,0.35 0.2\n" + Rub(0.3f, 0.42f, 0.28f, 5) +
                Rub(0.6f, 0.72f, 0.46f, 5) + Rub(0.52f, 0.64f, 0.6f, 5) + Rub(0.5f, 0.62f, 0.65f, 5) +
                "lift\nwait 3\npress Dropper\nmove Sore 0.5\nmove 0.36,0.75 0.3\nwait 2.3\nlift\nwait 2\n" +
                Put("Plaster", "PatchGoal")},
    {"Kanin", "wait 2\n" + Put("Plaster1", "Goal1") + Put("Plaster2", "Goal2") + Put("Plaster3", "Goal3")},
    {"Grodilainen", FrogsCream()},
    {"Mus",
     "tap Bubble1\nwait 0.3\ntap Bubble2\nwait 0.3\ntap Bubble3\nwait 0.3\ntap Bubble4\nwait 0.3\n"
     "tap Bubble5\nwait 0.3\ntap Bubble6\nwait 0.3\ntap Bubble7\n"},
    {"Dog", "wait 3.3\n" +
                Times(22, "try press Flea(Clone)\ntry move Jar 0.3\ntry wait 0.1\ntry lift\ntry wait 0.8\n")},
    {"Leguan", Put("Buzz3", "FeedPosition") + Put("Buzz2", "FeedPosition") + Put("Buzz1", "FeedPosition") +
                   Put("Buzz4", "FeedPosition") + Put("Buzz5", "FeedPosition")},
    {"Marsvin", "wait 1\n" + PaintTeeth()},
    {"Spider",
     "wait 3.5\npress Dropper\nmove 0.3,0.9 0.4\nwait 1.2\nmove 0.43,0.9 0.4\nwait 1.2\n"
     "move 0.57,0.9 0.4\nwait 1.2\nmove 0.7,0.9 0.4\nwait 1.2\nlift\n"},
    {"Kanarie", "wait 1.5\n" + Put("IceBag", "IceGoal") + "wait 6\npress 0.5,0.4\n" +
                    Times(6, "move 0.3,0.5 0.3\nmove 0.7,0.4 0.3\n") + "lift\n"},
    {"Duva", "wait 2\n" + Put("Bone1", "Goal1") + Put("Bone2", "Goal2") + "wait 5\npress 0.5,0.4\n" +
                 Times(6, "move 0.3,0.5 0.3\nmove 0.7,0.4 0.3\n") + "lift\n"},
    {"Snigel", Put("Crawler1", "PotMouth") + Put("Crawler2", "PotMouth") + Put("Crawler3", "PotMouth") +
                   Put("Crawler4", "PotMouth") + Put("Crawler5", "PotMouth")},
    {"Snakey", "wait 1\n" + Times(2, "try tap Piece6/Shell\nwait 0.3\n") +
                   Times(6, "try tap Piece5/Shell\nwait 0.3\n")},
    {"Undulat", "wait 0.5\n" + Times(6, "try press GrabSpot\ntry move 0.1,0.1 0.4\ntry lift\nwait 0.6\n")},
    {"Turtle", "wait 1\npress Grip\nmove 0.5,0.85 0.8\nwait 1\nlift\nwait 1\n"},
    {"Worm",
     "press 0.5,0.2\nmove 0.5,0.33 0.3\nlift\nwait 1\npress 0.5,0.75\nmove 0.5,0.6 0.4\nlift\n"
     "wait 1\npress 0.5,0.2\nmove 0.5,0.33 0.3\nwait 0.1\nlift\n"}};

struct Clinic : ToyTest {
  Clinic() : ToyTest("Critterdoc") {}
  // For tests with the usual screen. One that needs other options calls Visit itself and has to
  // put kToWaitingRoom first.
  void Run(const std::string& script) { Visit(kToWaitingRoom + script); }
};

}  // namespace

TEST_F(Clinic, EverybodyIsHealedAndFedThenNightFallsUntilTheAlarmClockRings) {
  std::string script;
  for (const auto& [name, treatment] : kPatients) {
    // The dump comes after the meal, when the patient should have gone and the waiting room be
    // back, and before the swipe to the next.
    script += "tap " + name + "\nwait 5.5\n" + treatment + kFeed + "dump " + name + ".txt\n" + kNextRoom;
    if (name == "Spider") script += kNextRoom;  // past the reception
  }
  // The night comes by itself after the last patient, and PanelRestart is what ends it.
  Run(script + "wait 14\ndump night.txt\ntap PanelRestart\nwait 7\ndump morning.txt\nquit\n");
  // CatRoom is right for every patient: it belongs to the waiting room, so finding it means that
  // the treatment was finished and the game went back there.
  for (const Patient& patient : kPatients)
    EXPECT_TRUE(Shows(patient.name + ".txt", "CatRoom")) << patient.name << " isn't well again";
  EXPECT_FALSE(Shows("night.txt", "Panel (off)"));
  EXPECT_FALSE(Shows("night.txt", "Ailment"));
  EXPECT_TRUE(Shows("morning.txt", "Ailment")) << "new patients";
}

TEST_F(Clinic, AScrapeCanBeCleanedFirstAndTheWayBackLeadsToThePatients) {
  // Duva is the tenth patient, so nine rooms have to be passed, and the reception after Spider
  // makes ten.
  Run(Times(10, kNextRoom) +
      "tap Duva\nwait 7\ndump sore.txt\npress Flask\nmove PourPlace 0.5\nwait 3.5\nlift\n" +
      "dump clean.txt\ntap Back\nwait 5\ndump rooms.txt\nquit\n");
  EXPECT_TRUE(Shows("sore.txt", "Flask at"));
  // The scrape is on at first and off once the flask was emptied over it, and then the flask goes
  // away. Looking for both before and after shows that the pouring did it.
  EXPECT_FALSE(Shows("sore.txt", "Scrape (off)"));
  EXPECT_TRUE(Shows("clean.txt", "Scrape (off)"));
  EXPECT_FALSE(Shows("clean.txt", "Flask at"));
  EXPECT_TRUE(Shows("rooms.txt", "Ailment")) << "nobody has been healed";
}

TEST_F(Clinic, AToolThatMissesGoesBackAndLeavingWithOneInHandLeavesNothingBehind) {
  // The first plaster is dropped far from its goal. The second is still held when the back key
  // leaves the clinic, and the finger lifts in the menu, where its thing no longer exists.
  Run(kNextRoom + "tap Kanin\nwait 7.5\ndump before.txt\npress Plaster1\nmove 0.1,0.3 0.4\nlift\nwait 2\n" +
      "dump after.txt\npress Plaster1\nmove 0.5,0.5 0.3\nkey back\nexpect 6 selected icon\nwait 1\nlift\n" +
      "dump menu.txt\nquit\n");
  EXPECT_TRUE(Shows("before.txt", "Plaster1"));
  EXPECT_TRUE(Shows("after.txt", "Plaster1"));
  // The name without a number finds any of the three plasters.
  EXPECT_FALSE(Shows("menu.txt", "Plaster"));
  EXPECT_FALSE(Shows("menu.txt", "Controller/Presentation"));
}

// Flung into a corner, each still lies where a finger reaches it, and nothing else.
TEST_F(Clinic, FliesAndBubblesStayOnTheScreenAndClearOfTheButtons) {
  // Two flies go to the upper corners and two to the lower ones, as close to the edge as 0.01.
  const std::string flies = Fling("Buzz1", "0.12,0.93") + Fling("Buzz3", "0.88,0.93") +
                            Fling("Buzz4", "0.01,0.01") + Fling("Buzz5", "0.99,0.01");
  // The long wait gives the bubbles time to drift wherever they can before each is tapped once.
  std::string bubbles = "wait 25\n";
  for (int i = 1; i <= 7; ++i) bubbles += "tap Bubble" + std::to_string(i) + "\nwait 0.3\n";
  // The shapes are 16:9, 4:3 and 20:9, since the edges and the buttons lie differently on each.
  for (const char* size : {"1280x720", "1024x768", "1600x720"}) {
    Visit(kToWaitingRoom + "show Leguan\ntap Leguan\nwait 6\n" + flies +
              "dump flies.txt\ntap Back\nwait 5\n" + "show Mus\ntap Mus\nwait 6\n" + bubbles +
              "wait 8\ndump guest.txt\nquit\n",
          std::string("--size ") + size);
    // If a tap had hit a button that leads away, the fly would be missing from the dump.
    EXPECT_TRUE(Shows("flies.txt", "Buzz1")) << size << ": a button took the finger";
    // Feeding begins when the last of the seven bubbles has burst, so this fails if even one was
    // out of reach.
    EXPECT_TRUE(Shows("guest.txt", "Feed_Animal")) << size << ": a bubble is left";
  }
}

TEST_F(Clinic, WhoComesAgainFindsNewPatients) {
  // Leguan has to stay in kPatients, as what is found here is used straight away.
  auto iguana = std::ranges::find(kPatients, "Leguan", &Patient::name);
  Run("show Leguan\ntap Leguan\nwait 5.5\n" + iguana->treatment + kFeed +
      "dump healed.txt\ntap Home\nexpect 6 selected icon\nwait 1.5\nshow Icon-Critterdoc\ntap "
      "Icon-Critterdoc\nwait 1.5\ntap 0.6,0.8\n"
      "expect 5 Navigate to Critterdoc\n" +
      kToWaitingRoom + "dump again.txt\nquit\n");
  EXPECT_FALSE(Shows("healed.txt", "Flies")) << "they are gone";
  // Shows that the dump was made in the waiting room, so the flies are missing because they were
  // healed and not because another place is seen.
  EXPECT_TRUE(Shows("healed.txt", "LeguanRoom"));
  EXPECT_TRUE(Shows("again.txt", "Flies"));
}
