// The jelly world as a child plays it.
#include "tests/modules/ToyTest.h"

static const std::string kOpenWorld = "wait 1\ntap Cell1/Frame\nwait 0.6\n",
                         kHome = "\ntap Home\nwait 0.6\ntap Home\nexpect 6 selected icon";
// On the first visit most buttons come later. Whoever leaves it has learned enough.
static const std::string kLearn = "wait 1\nkey back\nwait 0.6\n",
                         kLearned = kLearn + "tap Worlds/Cell1/Frame\nwait 0.6\n";

struct JellyWorldPlay : ToyTest {
  JellyWorldPlay() : ToyTest("Jiggum") {}
};

TEST_F(JellyWorldPlay, WhatWasBuiltIsThereAtTheNextVisit) {
  Visit(kLearned +
        "press 0.3,0.8\nmove 0.6,0.8 0.6\nlift\ntap Pen\npress 0.45,0.8\nmove 0.45,0.9 0.3\nwait 0.3\nlift" +
        kHome);
  EXPECT_NE(Kept("s_0_0"), "");
  EXPECT_NE(Kept("screenshot.png"), "");
  Visit(kOpenWorld +
        "tap Eraser\npress 0.3,0.8\nmove 0.6,0.8 0.6\nlift\nkey back\nwait 0.5\nkey back\nwait 0.5\nkey "
        "back\nexpect 6 selected icon");
}

TEST_F(JellyWorldPlay, AWorldIsRemovedAfterAWarning) {
  Visit(kLearn + "tap Bin\nwait 0.3\ntap Cell1/Frame\nwait 0.2");
  EXPECT_NE(Kept("world.data"), "");
  Visit("wait 1\ntap Bin\nwait 0.3\ntap Cell1/Frame\nwait 0.2\ntap Cell1/Frame\nwait 0.5");
  EXPECT_EQ(Kept("world.data"), "");
}

TEST_F(JellyWorldPlay, ACharacterIsCalledLedAndLetGo) {
  Visit(kLearned +
        "tap Characters\nwait 0.7\ntap Swoopit\nwait 0.6\npress Right\nwait 0.4\npress 2 Ability\nwait "
        "0.3\nlift 2\nlift\ntap Close\nwait 0.5" +
        kHome);
}

TEST_F(JellyWorldPlay, ADoorFromTheInventoryLeadsToTheOtherSide) {
  Visit(kLearned +
        "tap Chest\nwait 0.5\ntap 0.77,0.805\nwait 0.2\npress 0.832,0.905\nmove 0.5,0.85 0.3\nwait "
        "0.4\nlift\ntap Chest\nwait 0.5\ntap 0.5,0.85\nwait 1.2\ntap Outside\nwait 1.2" +
        kHome);
}

TEST_F(JellyWorldPlay, APhotoIsStampedIntoTheWorld) {
  Visit(kLearned +
        "tap PhotoMode\nwait 0.6\ntap Shutter\nwait 1\ntap Print\nwait 0.4\ntap OpenAlbum\nwait 0.8\ntap "
        "Album/Cell0/Frame\nwait 3\ntap Stamp\nwait 0.4\ntap Close\nwait 0.5" +
        kHome);
}

TEST_F(JellyWorldPlay, EachNewWorldIsAnotherAndAPresentWaitsAtTheTitle) {
  Visit(kLearn +
        "key back\nwait 1\ntap Gift\nwait 1\ntap Stamp\nwait 0.4\ntap Close\nwait 0.5\ntap Home\nwait 1\nkey "
        "back\nwait 0.5\ntap Title/Play\nwait 0.5\ntap Worlds/Cell0/Frame\nwait 2" +
        kHome);
}

TEST_F(JellyWorldPlay, ASwipeTurnsToMoreWorldsAndTheWayHomeDoesNot) {
  std::string builds;
  for (int i = 0; i < 6; ++i) builds += "tap Worlds/Cell0/Frame\nwait 0.4\ntap Home\nwait 0.4\n";
  Visit(kLearn + builds +
        "tap Worlds/Next\nwait 0.2\ntap Worlds/Previous\nwait 0.2\npress 0.7,0.5\nmove 0.3,0.5 "
        "0.2\nlift\nwait 0.2\ntap Worlds/Previous");
}
