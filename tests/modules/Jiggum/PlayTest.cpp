// The jelly world as a child plays it.
#include <filesystem>
#include <fstream>

#include "tests/modules/ToyTest.h"

// The first visit leads straight into a world that teaches. Whoever leaves it has learned enough.
static const std::string kLearn = "wait 6\nkey back\nwait 2.5\n", kOpenWorld = "tap World1\nwait 5.5\n",
                         kLearned = kLearn + kOpenWorld,
                         kHome = "\ntap Home\nwait 3\ntap Home\nexpect 6 selected icon";

struct JellyWorldPlay : ToyTest {
  JellyWorldPlay() : ToyTest("Jiggum") {}
  // Of the child's worlds, as it is kept.
  std::string Ground() const {
    // Joins the content of each file named s_0_0, whatever world or realm it belongs to, so a
    // change in one of them changes the whole text. Paths are made relative because ReadFile is
    // given them from the play folder on.
    std::string ground;
    for (const auto& file :
         std::filesystem::recursive_directory_iterator(play.Folder() + "/data/files/worlds"))
      if (file.path().filename() == "s_0_0")
        ground += play.ReadFile(std::filesystem::relative(file.path(), play.Folder()));
    return ground;
  }
};

TEST_F(JellyWorldPlay, WhatWasBuiltIsThereAtTheNextVisit) {
  Visit(kLearned +
        "tap Toolbar/Pen\npress 0.6,0.8\nmove 0.75,0.8 0.6\nlift\ntap Toolbar/Yellow\ntap 0.5,0.9\nwait 0.5" +
        kHome);
  EXPECT_NE(Kept("s_0_0"), "");
  EXPECT_NE(Kept("screenshot.png"), "");
  // The script starts without kLearn, since the first visit has already led through the teaching
  // world. This time it leaves by the back key alone, pressed four times, where the first visit
  // tapped Home.
  Visit("wait 3\n" + kOpenWorld +
        "tap Toolbar/Eraser\npress 0.6,0.8\nmove 0.75,0.8 0.6\nlift\nwait 0.5\nkey back\nwait 1\nkey "
        "back\nwait "
        "3\nkey back\nwait 1.5\nkey back\nexpect 6 selected icon");
}

TEST_F(JellyWorldPlay, AHandOnTheScreenOpensNoDevelopersTools) {
  // Five fingers go down one after another and none is lifted, so all of them rest on the screen
  // during the four seconds before the dump.
  Visit(kLearned +
        "press 0.3,0.5\npress 2 0.4,0.55\npress 3 0.5,0.6\npress 4 0.6,0.55\npress 5 0.7,0.5\nwait 4\n"
        "dump hand.txt\n");
  EXPECT_TRUE(Shows("hand.txt", "QAPanel (off)"));
}

TEST_F(JellyWorldPlay, AWorldIsRemovedAfterAWarning) {
  // The single tap on World1 after the bin brings just the warning, so the screenshot is still
  // kept. The next visit has to begin with the bin again, and there the second tap on the world
  // removes it.
  Visit(kLearn + "tap Bin\nwait 0.5\ntap World1\nwait 0.5");
  EXPECT_NE(Kept("screenshot.png"), "");
  Visit("wait 3\ntap Bin\nwait 0.5\ntap World1\nwait 0.5\ntap World1\nwait 0.5");
  EXPECT_EQ(Kept("screenshot.png"), "");
}

TEST_F(JellyWorldPlay, ACharacterIsCalledLedAndLetGo) {
  // The second finger presses the ability while the first still holds Gui/Right, and lift 2 takes
  // away that second one alone. Home is tapped once more than kHome does, because a character is
  // still being led. Nothing is compared afterwards: the visit has to get as far as the expect
  // that ends kHome.
  Visit(kLearned +
        "tap CharacterBar/Row/Who\nwait 1\ntap CharacterBar/Row/Swoopit\nwait 1\npress Gui/Right\nwait "
        "0.4\npress 2 "
        "Gui/Ability\nwait 0.3\nlift 2\nlift\ntap Home\nwait 1" +
        kHome);
}

TEST_F(JellyWorldPlay, ADoorFromTheInventoryLeadsToTheOtherSide) {
  // Drags the door out of the chest to 0.4,0.9 and taps it there to go through. From the other
  // side it takes one Home more to get out.
  Visit(kLearned +
        "tap Toolbar/Chest\nwait 0.8\npress 0.95,0.92\nmove 0.4,0.9 0.4\nwait 0.5\nlift\nwait 0.6\ntap "
        "0.4,0.9\nwait 3\ndump inside.txt\ntap Home\nwait 3" +
        kHome);
  // A dump writes "at" behind the name of a thing that is on and "(off)" behind one that isn't, so
  // the two checks together say that BackFace is there and on.
  EXPECT_TRUE(Shows("inside.txt", "BackFace at")) << "a way back";
  EXPECT_FALSE(Shows("inside.txt", "BackFace (off)"));
}

TEST_F(JellyWorldPlay, AThingInTheInventoryIsChosenThoughADoorsSignLiesBehindIt) {
  // The dumps before and after the tap are compared: Chosen has to turn on, while BackFace stays
  // off. If the tap reached the door behind the chest as well, the second dump would show BackFace
  // on.
  Visit(kLearn +
        "tap World0\nwait 6\npress ScrollBall\nmove 0.385,0.087 0.5\nwait 0.5\nlift\nwait 2\ntap "
        "Toolbar/Chest\nwait 1\ndump before.txt\ntap 0.955,0.35\nwait 3\ndump after.txt\n" +
        kHome);
  EXPECT_TRUE(Shows("before.txt", "Chosen (off)"));
  EXPECT_TRUE(Shows("after.txt", "Chosen at"));
  EXPECT_TRUE(Shows("after.txt", "BackFace (off)")) << "nobody has gone through the door";
}

TEST_F(JellyWorldPlay, WhatWasJustDrawnIsKeptWhenTheAppIsKilledInADoor) {
  Visit(kLearned +
        "tap Toolbar/Chest\nwait 0.8\npress 0.95,0.92\nmove 0.4,0.9 0.4\nwait 0.5\nlift\nwait 0.6" + kHome);
  // Read between the visits, after the door has been placed, so that what differs later comes from
  // the stroke of the second visit.
  const std::string before = Ground();
  // Draws, goes Home and taps the place of the door, then is paused and killed with no kHome to
  // end it. Only what was written by then can reach the worlds folder.
  Visit("wait 3\n" + kOpenWorld +
        "tap Toolbar/Pen\npress 0.6,0.5\nmove 0.75,0.5 0.3\nlift\ntap Home\nwait 0.3\ntap 0.4,0.9\nwait "
        "0.3\npause 1\nkill\n");
  EXPECT_TRUE(Ground() != before);
}

TEST_F(JellyWorldPlay, APhotoIsStampedIntoTheWorld) {
  // 16384 pixels wide and high, says this one; it isn't shown.
  constexpr std::string_view kVast(
      "\211PNG\015\012\032\012\000\000\000\015IHDR"
      "\000\000\100\000\000\000\100\000\010\000\000\000\000\214\243OX\000\000\000\000IDAT5\257\006\036",
      45);
  std::filesystem::create_directories(play.Folder() + "/data/gallery");
  // The stream is a temporary, so the picture is written and closed at the end of this statement,
  // before the visit starts. Binary mode keeps its bytes as they are.
  std::ofstream(play.Folder() + "/data/gallery/vast.png", std::ios::binary) << kVast;
  Visit(kLearned +
        "tap Gui/Photo\nwait 1\ntap Gui/Photo\nwait 3\ntap 0.5,0.5\nwait 2\ntap Gui/Album\nwait 1\ntap "
        "Picker/Photo1\nwait 4.5\ntap Place\nwait 1.5\ntap Home\nwait 1" +
        kHome);
}

TEST_F(JellyWorldPlay, EachNewWorldIsAnotherAndAPresentWaitsAtTheTitle) {
  // Like the other visits without a check at the end, this one relies on the expect in kHome: each
  // step has to leave the app where the next can go on.
  Visit(kLearn +
        "key back\nwait 1.5\ntap Title/Gift\nwait 11\ntap Place\nwait 1.5\ntap Home\nwait 1\ntap Home\nwait "
        "3\nkey "
        "back\nwait 1.5\ntap Title/Play\nwait 1.5\ntap World0\nwait 5.5" +
        kHome);
}

TEST_F(JellyWorldPlay, ASwipeTurnsToMoreWorlds) {
  std::string builds;
  // Builds six worlds in addition to the one of the first visit, so that there are more to turn
  // to. The buttons go on and back first, which lets the swipe start where the grid began.
  for (int i = 0; i < 6; ++i) builds += "tap World0\nwait 5\ntap Home\nwait 3\n";
  Visit(
      kLearn + builds +
      "tap Grid/On\nwait 0.6\ntap Grid/Back\nwait 0.6\npress 0.7,0.5\nmove 0.3,0.5 0.2\nlift\nwait 0.6\ntap "
      "Grid/Back");
}
