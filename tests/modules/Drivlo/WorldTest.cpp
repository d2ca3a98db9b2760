// A child's world, driven in, built and found again.
#include <filesystem>
#include <fstream>

#include "modules/Drivlo/saves/WorldSaveContainer.h"
#include "tests/modules/ToyTest.h"

namespace fs = std::filesystem;

namespace {

bool Has(const std::string& text, const std::string& part) { return text.find(part) != std::string::npos; }
// Reads the first line of the form "  Name at x,y,z". The 6 skips the two spaces in front and the
// four characters of " at ": for "House" the numbers begin 11 characters on. A name that isn't
// found leaves -1000 on each axis, far from where the tests expect things.
engine::Vector3 Place(const std::string& name, const std::string& dump) {
  size_t at = dump.find("  " + name + " at ");
  engine::Vector3 place{-1000, -1000, -1000};
  if (at != dump.npos)
    std::sscanf(dump.c_str() + at + name.size() + 6, "%f,%f,%f", &place.x, &place.y, &place.z);
  return place;
}
float CarX(const std::string& dump) { return Place("CarWithCharacter", dump).x; }

// A test plays one or more visits with Go and looks at what they leave: the dumps, and the saved
// world, which carries over from one visit to the next. It can also write that file itself before
// a visit.
struct DrivloWorld : ToyTest {
  DrivloWorld() : ToyTest("Drivlo") {}
  // By the signs.
  void Go(const std::string& script) { Visit("wait 2.8\ntap 0.33,0.45\nwait 4.6\n" + script); }
  std::string File() const { return play.Folder() + "/data/files/savedWorld.xml"; }
  // A world with one thing in it, or none; the car comes down at its edge.
  static Drivlo::WorldSaveContainer With(const std::string& thing, const engine::Vector3& place) {
    Drivlo::WorldSaveContainer world;
    world.carPosition = {0, 0, -50};
    // This is a saved world with nothing in it, which is not the same as no file: without a
    // readable file the world begins with 21 things.
    if (thing.empty()) return world;
    world.itemConfigs.emplace_back().prefabName = {thing};
    world.itemConfigs[0].position = place;
    return world;
  }
  void Write(const Drivlo::WorldSaveContainer& world) const {
    // The folder has to be there first, as a file stream doesn't create one.
    fs::create_directories(fs::path(File()).parent_path());
    std::ofstream(File()) << world.ToText();
  }
  void Build(const std::string& thing, const engine::Vector3& place) const { Write(With(thing, place)); }
  // A missing file reads as empty text, which FromText refuses with an exception, so a world that
  // was not saved fails the test here.
  Drivlo::WorldSaveContainer Read() const {
    std::ifstream file(File());
    return Drivlo::WorldSaveContainer::FromText(std::string(std::istreambuf_iterator<char>(file), {}));
  }
  // These follow the way Go has led to: toReady and toOwn choose a world, and pullHouse needs the
  // editor open, since it drags a house off the shelf and lets it go. Positions are parts of the
  // screen, with y going up.
  const std::string toReady = "tap 0.3,0.6\nwait 2.5\n", toOwn = "tap 0.7,0.6\nwait 4\n",
                    pullHouse = "press 0.06,0.1\nmove 0.3,0.7 0.4\nwait 0.3\nlift\nwait 0.5\n";
};

TEST_F(DrivloWorld, TheCarDrivesWhereTheFingerPoints) {
  // The two presses follow each other in one visit, so the way left is measured from where the
  // first drive ended, not from the start.
  Go(toReady +
     "dump start.txt\npress 0.8,0.55\nwait 1\nlift\ndump right.txt\nwait 2\npress 0.1,0.5\nwait "
     "2.5\nlift\ndump left.txt");
  float start = CarX(play.ReadFile("start.txt")), right = CarX(play.ReadFile("right.txt")),
        left = CarX(play.ReadFile("left.txt"));
  EXPECT_GT(right, start + 3);
  EXPECT_LT(left, right - 3);
}

TEST_F(DrivloWorld, WhatIsBuiltStaysUntilTheNextVisit) {
  // The 22 are the 21 things of a new world and the house. The visit ends right after the dump,
  // without leaving the editor, so the second one shows whether the house was saved by then.
  Go(toOwn + "tap DriveEditToggleButton\nwait 2\n" + pullHouse + "dump built.txt");  // and away at once
  Go(toOwn + "dump again.txt");
  EXPECT_EQ(Count("built.txt", "QVDraggable"), 22);
  EXPECT_EQ(Count("again.txt", "QVDraggable"), 22);
  // What is dropped on the shelf goes back into it.
  Go(toOwn +
     "tap DriveEditToggleButton\nwait 2\npress 0.06,0.1\nmove 0.3,0.7 0.4\nmove 0.4,0.05 0.4\nwait "
     "0.2\nlift\nwait 0.5\ndump "
     "back.txt");
  // The house pulled out in this visit would be number 23. Its last move ends at a height of 0.05,
  // on the shelf, so 22 remain.
  EXPECT_EQ(Count("back.txt", "QVDraggable"), 22);
}

TEST_F(DrivloWorld, WhatWasJustPutDownIsKeptWhereItStands) {
  // Nothing waits between the lift and the end, so the house may not have come to rest yet. It
  // must be saved on the ground all the same, whether the toy quits or is paused and then killed.
  for (const char* end : {"quit", "key back\npause 1\nkill"}) {
    Go(toOwn + "tap DriveEditToggleButton\nwait 2\npress 0.06,0.1\nmove 0.3,0.7 0.4\nwait 0.3\nlift\n" + end);
    const Drivlo::WorldSaveContainer world = Read();
    ASSERT_EQ(world.itemConfigs.size(), 22u) << end;
    EXPECT_NEAR(world.itemConfigs[21].position.y, 0, 0.05f) << end;
    // The next round has to begin with a new world again, or it would count 23 things.
    fs::remove(File());
  }
}

TEST_F(DrivloWorld, ADamagedFileIsKeptAndTheWorldBeginsAnew) {
  Go("");
  fs::create_directories(fs::path(File()).parent_path());
  // The text breaks off inside a tag, like a file whose writing was cut short.
  std::ofstream(File()) << "<WorldSaveContainer><ItemConfigs><ItemConf";
  Go(toOwn + "dump world.txt\ntap DriveEditToggleButton\nwait 2\ntap GoBackButton\nwait 3");
  // 21 things are what a new world holds, so nothing was taken over from the broken text.
  EXPECT_EQ(Count("world.txt", "QVDraggable"), 21);
  std::ifstream kept(File() + ".damaged");
  EXPECT_EQ(std::string(std::istreambuf_iterator<char>(kept), {}),
            "<WorldSaveContainer><ItemConfigs><ItemConf");
  // The broken text was moved aside under another name, and leaving the editor wrote a new file in
  // its place.
  EXPECT_TRUE(fs::exists(File()));
}

TEST_F(DrivloWorld, TheBackKeyLeadsStepByStepToTheMenuAtAnyMomentAndLeavesNothingBehind) {
  std::string away;  // out of the editor, the world, the signs, the drivers and the toy; then nowhere
  for (int i = 0; i < 7; ++i) away += "key back\nwait 3\n";
  // Each moment leaves something half done: a world just chosen, the editor just opened, a house
  // in the hand with the finger still down, a bomb just set off, a RestoreButton just tapped.
  for (const std::string& moment :
       {std::string("tap 0.7,0.6\nwait 0.3\n"), toOwn + "tap DriveEditToggleButton\nwait 0.3\n",
        toOwn + "tap DriveEditToggleButton\nwait 2\npress 0.06,0.1\nmove 0.3,0.7 0.4\n",
        toOwn + "tap DriveEditToggleButton\nwait 2\ntap DeleteButton\nwait 0.2\ntap BombButton\nwait 3.1\n",
        toReady + "tap RestoreButton\nwait 0.2\n"}) {
    Go(moment + away + "dump menu.txt");
    std::string menu = play.ReadFile("menu.txt");
    EXPECT_TRUE(Has(menu, "scene Menu (active)")) << moment;
    // These names belong to the toy's music, its own objects and sounds still playing. One left in
    // the menu's dump means that something outlived the toy.
    EXPECT_FALSE(Has(menu, "MusicPlayer8bars") || Has(menu, "QV") || Has(menu, "One shot")) << moment;
  }
}

TEST_F(DrivloWorld, TheBackKeyClosesTheEditorFirst) {
  // The first key only closes the editor and stays in the scene Drivlo_Editor; the second goes
  // back to the signs.
  Go(toOwn +
     "tap DriveEditToggleButton\nwait 2\nkey back\nwait 3\ndump world.txt\nkey back\nwait 2\ndump signs.txt");
  EXPECT_TRUE(Shows("world.txt", "scene Drivlo_Editor"));
  EXPECT_TRUE(Shows("world.txt", "  DriveEditToggleButton at")) << "it is driven again";
  EXPECT_TRUE(Shows("signs.txt", "scene Drivlo_Menu"));
}

TEST_F(DrivloWorld, ButtonsWorkAfterAFingerWhoseEndNobodyHeard) {
  // In the second script the key back comes while the finger is still down, and the lift follows
  // half a second later, when the editor is already closing. After that one tap on GoHomeButton
  // must be enough.
  for (const char* moment :
       {"tap DeleteButton\nwait 1.5\ntap BombButton\nwait 2.5\npress DeleteButton\nwait 1\nlift\n"
        "wait 3\ntap GoBackButton\nwait 4\n",
        "press 0.3,0.1\nwait 0.1\nkey back\nwait 0.5\nlift\nwait 4\n"}) {
    Go(toOwn + "tap DriveEditToggleButton\nwait 2.5\n" + moment + "tap GoHomeButton\nwait 4\ndump signs.txt");
    EXPECT_TRUE(Shows("signs.txt", "scene Drivlo_Menu")) << moment;
  }
}

TEST_F(DrivloWorld, ThingsOnTheGroundMoveTheCar) {
  // Writes a world with one thing, enters it, plays the script and tells where the car ended. The
  // car begins at (0, 0, -50), as With sets it.
  auto driven = [&](const std::string& thing, const engine::Vector3& place, const std::string& script) {
    Build(thing, place);
    Go(toOwn + script + "dump car.txt");
    return Place("CarWithCharacter", play.ReadFile("car.txt"));
  };
  Go("");
  const engine::Vector3 start{0, 0, -50};
  // No finger touches the screen here: the belt lies right under the car and has to carry it by
  // itself, as the lift does below.
  EXPECT_GT(driven("Belt", start, "").x, 5);
  EXPECT_GT(driven("Lift", start, "wait 2\n").y, 5);
  const std::string ahead = "press 0.5,0.9\nwait 1.2\n";
  // The same press in an empty world is the measure, so this stays true if the car's own speed
  // changes. The Boost lies 8 ahead of the car.
  EXPECT_GT(driven("Boost", {0, 0, -42}, ahead).z, driven("", {}, ahead).z + 3);
}

TEST_F(DrivloWorld, ADogKnocksTheCarAwayAndABirdComesDownElsewhere) {
  Go("");
  // The dog stands to the right of the car, so a push sends the car left, to a smaller x.
  Build("Dog", {8, 0, -48});
  Go(toOwn + "dump before.txt\nwait 4\ndump after.txt");
  EXPECT_LT(CarX(play.ReadFile("after.txt")), CarX(play.ReadFile("before.txt")) - 1);
  Build("Bird", {8, 0, -44});
  Go(toOwn + "dump flies.txt\nwait 20\ndump sits.txt");
  engine::Vector3 flies = Place("Bird(Clone)", play.ReadFile("flies.txt")),
                  sits = Place("Bird(Clone)", play.ReadFile("sits.txt"));
  // The bird is saved on the ground near the car, so a height above 2 means it has taken off.
  // Twenty seconds later it must be down again.
  EXPECT_GT(flies.y, 2);
  EXPECT_NEAR(sits.y, 0, 0.1f);
  // The distance is taken from the car's starting place at z = -50, hence the + 50: a bird at (12,
  // -34) would be hypot(12, 16) = 20 away, just too near.
  EXPECT_GT(std::hypot(sits.x, sits.z + 50), 20) << "away from the car";
}

TEST_F(DrivloWorld, WhatStandsInEachOtherMovesApart) {
  Go("");
  Drivlo::WorldSaveContainer world = With("House", {0, 0, -20});
  world.itemConfigs.push_back(world.itemConfigs[0]);
  // Two houses 7 wide with 4 between their middles overlap by 3. They must be pushed apart by
  // about that much, but not thrown.
  world.itemConfigs[1].position.x = 4;
  Write(world);
  Go(toOwn + "tap DriveEditToggleButton\nwait 4\ntap GoBackButton\nwait 3");
  std::vector<Drivlo::QVItemConfig> houses = Read().itemConfigs;
  ASSERT_EQ(houses.size(), 2u);
  engine::Vector3 way = houses[1].position - houses[0].position;
  EXPECT_GT(way.x, 6.5f) << "a house is 7 wide";
  EXPECT_LT(way.x, 11) << "and they don't fly away";
  EXPECT_NEAR(way.y, 0, 0.1f) << "neither stands on the other";
}

TEST_F(DrivloWorld, NothingHangsInTheAir) {
  // Reads the file anew at each call and looks at the first item only, so it tells something new
  // only after a visit that has saved.
  const auto height = [&] { return Read().itemConfigs.at(0).position.y; };
  Go("");
  Build("BlockRed", {0, 3, -40});  // what it stood on is gone
  Go(toOwn + "tap DriveEditToggleButton\nwait 3\ntap GoBackButton\nwait 3");
  EXPECT_NEAR(height(), 0, 0.05f);
  // The tree is item 0, so height() is the tree's. It starts at 3, on the duck's back, and must
  // come down to the ground.
  Drivlo::WorldSaveContainer onDuck = With("Tree", {0, 3, -30});
  onDuck.itemConfigs.emplace_back().prefabName = {"Duck"};
  onDuck.itemConfigs[1].position = {0, 0, -30};
  Write(onDuck);
  Go(toOwn + "tap DriveEditToggleButton\nwait 3\ntap GoBackButton\nwait 3");
  EXPECT_NEAR(height(), 0, 0.05f) << "the duck walks away";
  Build("", {});  // the editor is left with a house in the hand
  // The key comes while the finger still holds the house, and the lift only when the editor is
  // closed. The house has to be put down and saved without it.
  Go(toOwn +
     "tap DriveEditToggleButton\nwait 2\npress 0.06,0.1\nmove 0.3,0.7 0.4\nwait 0.2\nkey back\nwait 3\nlift");
  EXPECT_NEAR(height(), 0, 0.05f);
}

TEST_F(DrivloWorld, WhatIsCarriedStaysWhole) {
  Go("");
  Build("Signpost", {0, 0, -40});
  Go(toOwn +
     "tap DriveEditToggleButton\nwait 3\npress Signpost(Clone)\nwait 0.8\nmove 0.2,0.8 0.5\nwait "
     "0.5\nlift\nwait 1\ndump carried.txt");
  // The text is cut at the signpost so that the first "Pole" found is its own and not that of
  // another thing. Should the signpost be missing, substr throws and the test fails.
  const std::string dump = play.ReadFile("carried.txt"),
                    sign = dump.substr(dump.find("  Signpost(Clone) at "));
  const engine::Vector3 foot = Place("Signpost(Clone)", sign), pole = Place("Pole", sign);
  EXPECT_LT(foot.x, -5);
  // The pole is a part of the signpost. If only the foot were carried, the pole would stay near x
  // = 0 while the foot goes beyond -5.
  EXPECT_NEAR(pole.x, foot.x, 0.1f);
  EXPECT_NEAR(pole.z, foot.z, 0.1f);
}

TEST_F(DrivloWorld, TwoFingersTurnWhatIsHeldAndPinchTheView) {
  Go("");
  Build("", {});
  // The second finger goes from beside the first to straight above it: 0.1 of the width is as long
  // as 0.178 of the height on a 16:9 screen, so that is a quarter turn. Doubled it makes 180,
  // which takes the house from 180 to 0. Later two fingers on free ground spread from 0.1 to 0.3
  // apart, and the camera must come down by more than 5.
  Go(toOwn +
     "tap DriveEditToggleButton\nwait 2\npress 0.06,0.1\nmove 0.3,0.7 0.4\nwait 0.3\n"
     "press 2 0.4,0.7\nmove 2 0.3,0.878 0.5\nlift 2\nlift\nwait 0.5\ndump far.txt\n"
     "press 0.6,0.7\npress 2 0.7,0.7\nmove 2 0.9,0.7 0.4\nlift 2\nlift\nwait 1\ndump near.txt\ntap "
     "GoBackButton\nwait 3");
  const Drivlo::WorldSaveContainer world = Read();
  ASSERT_EQ(world.itemConfigs.size(), 1u);
  // DeltaAngle makes 359 count as -1, so a turn that ends just short of 0 is fine too.
  EXPECT_NEAR(engine::DeltaAngle(0, world.itemConfigs[0].rotation.EulerAngles().y), 0, 15)
      << "it came as 180, and turns twice as far as the fingers";
  EXPECT_LT(Place("Camera", play.ReadFile("near.txt")).y, Place("Camera", play.ReadFile("far.txt")).y - 5);
}

TEST_F(DrivloWorld, WhatIsHeldFollowsItsFingerWhileAnotherOneRests) {
  Go("");
  std::vector<float> places;
  // The same drag is played without and with a second finger resting elsewhere. If the held thing
  // followed the middle between the two fingers, the places would lie apart.
  for (const char* second : {"", "press 2 0.5,0.9\n"}) {
    Build("", {});
    Go(toOwn + "tap DriveEditToggleButton\nwait 2\npress 0.06,0.1\nmove 0.3,0.6 0.4\nwait 0.3\n" + second +
       "move 0.7,0.6 0.4\nwait 0.3\nlift\nwait 0.5\ntap GoBackButton\nwait 3");
    const Drivlo::WorldSaveContainer world = Read();
    ASSERT_EQ(world.itemConfigs.size(), 1u);
    places.push_back(world.itemConfigs[0].position.x);
  }
  EXPECT_NEAR(places[0], places[1], 1);
}

}  // namespace
