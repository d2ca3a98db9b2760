// A child finds pots that answer, blobs that go through the big monster, and a box full of toys.
#include "tests/modules/ToyTest.h"

namespace {

// Plays the kitchen through scripts of touches and checks what happened in text dumps of the scene
// or in lines the script waits for. The tests share a route: kToCorridor leads from the entrance
// to the kitchen corridor, and kToFridge goes on from there to the monster. Visit plays a script
// to its end, and Count and Height then read the dumps by name, so a dump must be written in the
// script before a check asks for it.
struct KitchenPlayed : ToyTest {
  KitchenPlayed() : ToyTest("Creakhall") {}
  static inline const std::string kToCorridor =
      "wait 4.5\npress 0.9,0.2\nmove 0.1,0.2 0.5\nwait 0.1\nlift\nwait 0.5\n"
      "tap Kitchen Door/Hinge/Leaf\nwait 1.5\ntap Kitchen Door/Way\nwait 3.5\n"
      "press 0.95,0.1\nmove 0.45,0.1 0.5\nwait 0.3\nlift\nwait 1\n";
  static inline const std::string kToFridge =
      "press 0.95,0.1\nmove 0.45,0.1 0.5\nwait 0.3\nlift\nwait 1\n"
      "tap Door2\nwait 1.5\ntap Fridge/Way\nwait 3.5\n";
  static inline const std::string kToKitchen = kToCorridor + kToFridge;
  // Reads the number after the first comma that follows "who at ", which is the y of a position:
  // "Cyclops at 1.50,2.25,0.00" gives 2.25, as stof stops at the next comma.
  float Height(const std::string& dump, const std::string& who) const {
    const std::string text = play.ReadFile(dump);
    return std::stof(text.substr(text.find(',', text.find(who + " at ")) + 1));
  }
};

TEST_F(KitchenPlayed, ThePotsOnTheWayAreAlive) {
  Visit(kToCorridor +
        "dump before.txt\ntap StewPot\nwait 0.05\ntap StewPot\nwait 0.25\n"
        "dump tapped.txt\nwait 1.2\ndump after.txt\n");
  // Clones that are switched off wait in the stew, so a tossed one drops out of the count while it
  // is in the air: 9, then 8, then 9 again.
  const std::string waits = "(Clone) (off)";
  EXPECT_EQ(Count("before.txt", waits), 9) << "three of each are in the stew";
  EXPECT_EQ(Count("tapped.txt", waits), 8) << "two quick taps toss one";
  EXPECT_EQ(Count("after.txt", waits), 9) << "it falls back";
}

TEST_F(KitchenPlayed, WhatTheMonsterSucksInItSpitsOutAgain) {
  Visit(kToKitchen +
        "press 0.602,0.72\nmove 0.5,0.4 0.4\nexpect 3 The trunk swallows a blob\nlift\nwait 1\n"
        "tap 0.9,0.72\nexpect 3 A blob comes out of the trunk\nwait 0.5\nkey back\nwait 3");
}

TEST_F(KitchenPlayed, TheBoxSpitsOutToysWhileItIsHeldOpen) {
  Visit(kToKitchen +
        "press 0.08,0.52\nmove 0.3,0.65 0.7\nexpect 3 [Achievement] toySpitt\nwait 2\nlift\nwait 1\n"
        "dump toys.txt\nkey back\nwait 3");
  EXPECT_GE(Count("toys.txt", "KitchenToy"), 20);
}

TEST_F(KitchenPlayed, TheBigMonsterBurpsAfterManyTaps) {
  std::string taps;
  // The wait of 0.9 lets each tap count by itself.
  for (int i = 0; i < 16; ++i) taps += "tap 0.5,0.5\nwait 0.9\n";
  Visit(kToKitchen + "press 0.2,0.7\nmove 0.2,0.1 0.2\nlift\nwait 2\n" + taps +
        "expect 3 [Achievement] burpIo\nkey back\nwait 3");
}

// Three hang together, and a second finger comes and goes.
TEST_F(KitchenPlayed, BlobsAreLiftedHoweverOftenASecondFingerHelped) {
  std::string help;
  // The second finger comes 0.35 after the first and leaves while the first still holds. Four
  // rounds let anything it leaves behind add up before the real lift.
  for (int i = 0; i < 4; ++i)
    help += "press Cyclops\nwait 0.35\npress 2 Cyclops\nwait 0.5\nlift 2\nwait 0.4\nlift\nwait 0.5\n";
  Visit(kToKitchen +
            "wait 1\npress Sleepy\nmove 0.53,0.45 0.5\nwait 0.6\nlift\nwait 1\n"
            "press Happy\nmove 0.45,0.45 0.5\nwait 0.8\nlift\nwait 1\n" +
            help + "dump lies.txt\npress Cyclops\nmove 0.45,0.65 0.4\nwait 2\ndump lifted.txt",
        "--set seed=2");
  // Both heights come from the same run, so the blob has to rise by more than two units from where
  // it lay.
  EXPECT_GT(Height("lifted.txt", "Cyclops"), Height("lies.txt", "Cyclops") + 2);
}

TEST_F(KitchenPlayed, BlobsAreWhereTheyWereLeft) {
  // Going back leads to the corridor, so the second way in is kToFridge alone.
  Visit(kToKitchen +
        "press 0.602,0.72\nmove 0.5,0.4 0.4\nexpect 3 The trunk swallows a blob\nmove 0.602,0.72 0.3\nlift\n"
        "wait 2\ndump left.txt\nkey back\nwait 4\n" +
        kToFridge + "dump back.txt");
  const std::string out = ",0.00 layer Mirel12: Rigidbody2D, TargetJoint2D (off)";
  // Without this, two counts of zero would be equal and the test would pass with no blob outside.
  EXPECT_GT(Count("left.txt", out), 0);
  EXPECT_EQ(Count("left.txt", out), Count("back.txt", out));
}

}  // namespace
