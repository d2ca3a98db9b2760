// How jellies are stored, mix, grow together and pass magic on.
#include <fstream>

#include "modules/Jiggum/spare/JellyText.h"
#include "modules/Jiggum/world/World.h"
#include "tests/modules/Jiggum/WithContent.h"

using namespace Jiggum;
using T = JellyType;

namespace {

// Layers that are not given are zero, which stands for None, so a jelly of one kind needs one
// argument.
Jelly Of(T a, T b = {}, T c = {}, T d = {}) { return Jelly(CompoundType(a, b, c, d)); }

TEST(Jelly, IsStoredWithItsConnections) {
  Jelly jelly(CompoundType(T::Red, T::Grass), Left | Right);
  // The low eight bits hold the connections and the kinds stand above them: 0x0102 moved up by
  // eight bits, plus 5 for Left and Right, is 0x010205.
  EXPECT_EQ(jelly.DataAsInt64(), 0x0102 * 256 + 5);
  EXPECT_EQ(Jelly::FromInt64(jelly.DataAsInt64()).CompoundType, jelly.CompoundType);
  // All forty bits are in use here, so a value cut to 32 bits, or a top layer taken for a sign,
  // would show.
  Jelly full(CompoundType(T::Red, T::Grass, T::Water, static_cast<T>(0xff)), 255);
  EXPECT_EQ(Jelly::FromInt64(full.DataAsInt64()).CompoundType, full.CompoundType);
  EXPECT_FALSE(Jelly::FromInt64(0));
}

TEST(Jelly, MixesWithWhatItFallsOn) {
  struct Case {
    Jelly dropped, below, mixed;
  };
  // Layers are taken in turn, the dropped one first: red and yellow on grass and water give red,
  // grass, yellow, water. There is room for four, so the brick at the end of the second case is
  // lost. A kind that is there already is not added again.
  for (const Case& c :
       {Case{Of(T::Red), Of(T::Grass), Of(T::Red, T::Grass)},
        {Of(T::Red), Of(T::Grass, T::Yellow, T::Water, T::Brick), Of(T::Red, T::Grass, T::Yellow, T::Water)},
        {Of(T::Red, T::Yellow), Of(T::Grass), Of(T::Red, T::Grass, T::Yellow)},
        {Of(T::Red, T::Yellow), Of(T::Grass, T::Water), Of(T::Red, T::Grass, T::Yellow, T::Water)},
        {Of(T::Red), Of(T::Red), Of(T::Red)}})
    EXPECT_EQ(c.dropped.TypeAfterMergeWithJelly(c.below), c.mixed.CompoundType);
}

TEST(Jelly, IsReadableInALog) {
  const Jelly jelly(CompoundType(T::Red, T::Grass), Left | Right);
  // One coloured letter for each layer, then the connections as a number.
  EXPECT_EQ(ToString(jelly), "<color=#FF0000FF>j</color><color=#009900FF>j</color>:5");
  EXPECT_EQ(ToString(jelly.CompoundType), "(258: Red Grass None None )");
  // Each of the four layers gives a quarter, and empty ones give nothing: 255 / 4 is about 0x40
  // for the red, 153 / 4 about 0x26 for the green.
  EXPECT_EQ(DebugColorString(DebugColor(jelly)), "#402600FF");
}

struct JellyWorld : WithContent {
  int Connections(int x, int y) const { return jellies.JellyAtPosition({x, y}).Connections; }
  World world{""};
  JellyManager& jellies = world.CurrentRealm().jellies;
};

TEST_F(JellyWorld, EqualNeighboursGrowTogether) {
  // Across the border of two sections, and below nothing.
  for (Cell cell : {Cell{31, 5}, {32, 5}, {31, 6}}) jellies.DrawJellyAtPosition(Of(T::Red), cell);
  EXPECT_EQ(Connections(31, 5), Up | Right) << "three leave the corner open";
  jellies.DrawJellyAtPosition(Of(T::Red), {32, 6});
  // With the fourth jelly the square is full, and each of its cells gets the connection over the
  // corner as well.
  EXPECT_EQ(Connections(31, 5), Up | Right | UpRight);
  EXPECT_EQ(Connections(32, 5), Up | Left | UpLeft);
  EXPECT_EQ(Connections(31, 6), Down | Right | DownRight);
  EXPECT_EQ(Connections(32, 6), Down | Left | DownLeft);
  jellies.DrawJellyAtPosition(Of(T::Yellow), {32, 6});
  // One cell of another kind opens the square again. The neighbours are updated by the drawing,
  // not just the cell that was drawn.
  EXPECT_EQ(Connections(31, 5), Up | Right);
  EXPECT_EQ(Connections(32, 6), 0);
  jellies.RemoveJellyAtPosition({31, 5});
  // The two red ones that are left meet at a corner only, and that does not connect them.
  EXPECT_EQ(Connections(32, 5) | Connections(31, 6), 0);
}

TEST_F(JellyWorld, ALumpIsAllThatTouches) {
  for (Cell cell : {Cell{0, 5}, {1, 5}, {1, 6}, {2, 7}}) jellies.DrawJellyAtPosition(Of(T::Red), cell);
  jellies.DrawJellyAtPosition(Of(T::Grass), {2, 5});
  // The grass belongs to the lump, as the kind does not matter. {2, 7} meets {1, 6} at a corner
  // and stays out. A limit of -1 means none.
  EXPECT_EQ(jellies.FloodfillJelliesFromPosition({0, 5}, -1).size(), 4u) << "not over the corner";
  EXPECT_EQ(jellies.FloodfillJelliesFromPosition({0, 5}, 1), std::vector<Cell>{(Cell{0, 5})});
  EXPECT_TRUE(jellies.FloodfillJelliesFromPosition({0, 8}, -1).empty());
}

TEST_F(JellyWorld, AHoleInTheGroundIsRound) {
  // New ground fills everything below 0, so a cell of its top row is connected to all sides but
  // up.
  EXPECT_EQ(Connections(3, -1), Left | Right | Down | DownLeft | DownRight);
  jellies.RemoveJellyAtPosition({3, -1});
  EXPECT_FALSE(Connections(2, -1) & (Right | DownRight));
  // A connection over a corner needs all four cells of the square, so the cell below the hole
  // loses both upper corners together with Up.
  EXPECT_FALSE(Connections(3, -2) & (Up | UpLeft | UpRight));
}

TEST_F(JellyWorld, MagicReachesSixteenAndNeverOverCorners) {
  // Twenty in a row are more than the magic reaches. The one at {-1, 1} meets the first at a
  // corner.
  for (int x = 0; x < 20; ++x) jellies.DrawJellyAtPosition(Of(T::Magic), {x, 0});
  jellies.DrawJellyAtPosition(Of(T::Magic), {-1, 1});
  for (int x = 0; x < 20; ++x)
    world.CurrentRealm().AddObject(
        std::make_unique<JellyObject>(*BlueprintForType(JObjectType::Lamp), Cell{x, 1}));
  world.CurrentRealm().AddObject(
      std::make_unique<JellyObject>(*BlueprintForType(JObjectType::Radio), Cell{-1, 2}));
  MagicManager& magic = world.CurrentRealm().magic;
  magic.StartMagic({0, 0});
  // Tick is given the time itself, not the step, so the clock runs on from 1 to 20 in small steps.
  for (double now = 1; now < 20; now += 0.1) magic.Tick(now);
  EXPECT_FALSE(magic.IsActive());
  int lit = 0;
  // The radio is counted too: had the magic gone over the corner, there would be 17.
  world.CurrentRealm().objects.VisitObjects([&](const JellyObject& object) { lit += object.ToggleOn; });
  EXPECT_EQ(lit, 16);
}

TEST_F(JellyWorld, IsThereAgainAndSurvivesADamagedFile) {
  {
    SectionManager played(folder + "/w");
    // Sections are 32 cells wide and counted downwards below zero, so -40 is in section -2 and 70
    // in section 2. That is the file that is cut short later.
    JellyManager(played).DrawJellyAtPosition(Of(T::Red, T::Water), {-40, 70});
    played.SaveDirtySections();
    // The second save is needed, because it leaves the state of the first one behind as a copy.
    // What is read from that copy has the first jelly, but not this brick.
    JellyManager(played).DrawJellyAtPosition(Of(T::Brick), {-39, 70});
    played.SaveDirtySections();
  }
  EXPECT_EQ(SectionManager(folder + "/w").JellyAt({-40, 70}).CompoundType, Of(T::Red, T::Water).CompoundType);
  std::filesystem::resize_file(folder + "/w/s_-2_2", 7);
  SectionManager again(folder + "/w");
  EXPECT_TRUE(again.JellyAt({-40, 70})) << "the copy from before is read";
  EXPECT_TRUE(std::filesystem::exists(folder + "/w/s_-2_2.damaged"));
  EXPECT_TRUE(again.JellyAt({0, -5})) << "and the ground is as it always was";
}

// With a right checksum: from somebody's hand, or from an older version that was wrong.
TEST_F(JellyWorld, CellsThatNobodyCanHaveWrittenAreEmpty) {
  // The second value tells whether the cell is kept. The kinds fill the bytes from the lowest up
  // without a gap: 0x0200 has nothing in the first, and 0x02000001 has a hole in the middle. 0x0f
  // still passes as a kind, 0x10 does not.
  const std::pair<uint32_t, bool> cells[] = {{0x02, true},       {0x0f0e0201, true},  {0x0200, false},
                                             {0x10, false},      {0x02000001, false}, {0xff, false},
                                             {0xffffffff, false}};
  const size_t all = Section::kSize * Section::kSize;
  Toolkit::DataManager::WriteFile(folder + "/w/s_0_0", [&](engine::ByteWriter& w) {
    w.Raw(int32_t{1});
    w.Raw(static_cast<int32_t>(all));
    // The value is widened before it moves up by eight bits, otherwise the highest byte would fall
    // off. The first cells of the file are the row y = 0, read again below by x.
    for (size_t i = 0; i < all; ++i) w.Raw(i < std::size(cells) ? int64_t{cells[i].first} << 8 : int64_t{0});
    for (int i = 0; i < 3; ++i) w.Raw(int32_t{0});
  });
  SectionManager world(folder + "/w");
  for (int i = 0; i < static_cast<int>(std::size(cells)); ++i)
    EXPECT_EQ(static_cast<bool>(world.JellyAt({i, 0})), cells[i].second) << std::hex << cells[i].first;
}

TEST_F(JellyWorld, FarSectionsAreSavedWhenTheyGoAndComeAgain) {
  SectionManager sections(folder + "/w");
  JellyManager(sections).DrawJellyAtPosition(Of(T::Red), {5, 5});
  // From -40 to 40 there are the sections -2, -1, 0 and 1, all in one row.
  sections.LoadSectionsIn({-40, 0, 80, 20});
  EXPECT_EQ(sections.LoadedCount(), 4u);
  sections.ReleaseSectionsOutsideOf({10, 10, 1, 1});
  EXPECT_EQ(sections.LoadedCount(), 1u) << "this one is near";
  sections.ReleaseSectionsOutsideOf({500, 0, 1, 1});
  EXPECT_EQ(sections.LoadedCount(), 0u);
  // Nothing was saved by hand here, so releasing the section must have written it, and asking for
  // the cell loads it again.
  EXPECT_EQ(sections.JellyAt({5, 5}).CompoundType, Of(T::Red).CompoundType);
}

}  // namespace
