// How jellies are stored, mix, grow together and pass magic on.
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "modules/Jiggum/jellies/MagicManager.h"

using namespace Jiggum;
using T = JellyType;

namespace {

Jelly Of(T a, T b = {}, T c = {}, T d = {}) { return Jelly(CompoundType(a, b, c, d)); }

TEST(Jelly, IsStoredWithItsConnections) {
  Jelly jelly(CompoundType(T::Red, T::Grass), Left | Right);
  EXPECT_EQ(jelly.DataAsInt64(), 0x0102 * 256 + 5);
  EXPECT_EQ(Jelly::FromInt64(jelly.DataAsInt64()).CompoundType, jelly.CompoundType);
  Jelly full(CompoundType(T::Red, T::Grass, T::Water, static_cast<T>(0xff)), 255);
  EXPECT_EQ(Jelly::FromInt64(full.DataAsInt64()).CompoundType, full.CompoundType);
  EXPECT_FALSE(Jelly::FromInt64(0));
}

TEST(Jelly, MixesWithWhatItFallsOn) {
  struct Case {
    Jelly dropped, below, mixed;
  };
  for (const Case& c :
       {Case{Of(T::Red), Of(T::Grass), Of(T::Red, T::Grass)},
        {Of(T::Red), Of(T::Grass, T::Yellow, T::Water, T::Brick), Of(T::Red, T::Grass, T::Yellow, T::Water)},
        {Of(T::Red, T::Yellow), Of(T::Grass), Of(T::Red, T::Grass, T::Yellow)},
        {Of(T::Red, T::Yellow), Of(T::Grass, T::Water), Of(T::Red, T::Grass, T::Yellow, T::Water)},
        {Of(T::Red), Of(T::Red), Of(T::Red)}})
    EXPECT_EQ(c.dropped.TypeAfterMergeWithJelly(c.below), c.mixed.CompoundType);
}

struct JellyWorld : testing::Test {
  JellyWorld() {
    std::string name = (std::filesystem::temp_directory_path() / "jellies-XXXXXX").string();
    folder = mkdtemp(name.data());
  }
  ~JellyWorld() override { std::filesystem::remove_all(folder); }
  int Connections(int x, int y) const { return jellies.JellyAt({x, y}).Connections; }
  std::string folder;
  SectionManager sections{""};
  JellyManager jellies{sections};
};

TEST_F(JellyWorld, EqualNeighboursGrowTogether) {
  // Across the border of two sections, and below nothing.
  for (Cell cell : {Cell{31, 5}, {32, 5}, {31, 6}}) jellies.DrawJelly(Of(T::Red), cell);
  EXPECT_EQ(Connections(31, 5), Up | Right) << "three leave the corner open";
  jellies.DrawJelly(Of(T::Red), {32, 6});
  EXPECT_EQ(Connections(31, 5), Up | Right | UpRight);
  EXPECT_EQ(Connections(32, 5), Up | Left | UpLeft);
  EXPECT_EQ(Connections(31, 6), Down | Right | DownRight);
  EXPECT_EQ(Connections(32, 6), Down | Left | DownLeft);
  jellies.DrawJelly(Of(T::Yellow), {32, 6});
  EXPECT_EQ(Connections(31, 5), Up | Right);
  EXPECT_EQ(Connections(32, 6), 0);
  jellies.RemoveJelly({31, 5});
  EXPECT_EQ(Connections(32, 5) | Connections(31, 6), 0);
}

TEST_F(JellyWorld, AHoleInTheGroundIsRound) {
  EXPECT_EQ(Connections(3, -1), Left | Right | Down | DownLeft | DownRight);
  jellies.RemoveJelly({3, -1});
  EXPECT_FALSE(Connections(2, -1) & (Right | DownRight));
  EXPECT_FALSE(Connections(3, -2) & (Up | UpLeft | UpRight));
}

TEST_F(JellyWorld, MagicReachesSixteenAndNeverOverCorners) {
  for (int x = 0; x < 20; ++x) jellies.DrawJelly(Of(T::Magic), {x, 0});
  jellies.DrawJelly(Of(T::Magic), {-1, 1});
  MagicManager magic(jellies);
  std::set<Cell> lit;
  magic.OnLight = [&](Cell cell) { lit.insert(cell); };
  magic.StartMagic({0, 0});
  EXPECT_EQ(lit.size(), 1u);
  for (double now = 1; now < 20; now += 0.1) magic.Tick(now);
  EXPECT_EQ(lit.size(), 16u);
  EXPECT_FALSE(lit.contains({-1, 1}));
  EXPECT_FALSE(magic.IsActive());
}

TEST_F(JellyWorld, IsThereAgainAndSurvivesADamagedFile) {
  {
    SectionManager played(folder + "/w");
    JellyManager(played).DrawJelly(Of(T::Red, T::Water), {-40, 70});
    played.Save();
    JellyManager(played).DrawJelly(Of(T::Brick), {-39, 70});
    played.Save();
  }
  EXPECT_EQ(SectionManager(folder + "/w").JellyAt({-40, 70}).CompoundType, Of(T::Red, T::Water).CompoundType);
  std::ofstream(folder + "/w/s_-2_2") << "no world";
  SectionManager again(folder + "/w");
  EXPECT_TRUE(again.JellyAt({-40, 70})) << "the copy from before is read";
  EXPECT_TRUE(again.JellyAt({0, -5})) << "and the ground is as it always was";
}

TEST_F(JellyWorld, FarSectionsGoWhenTheyAreSavedAndComeAgain) {
  SectionManager world(folder + "/w");
  JellyManager(world).DrawJelly(Of(T::Red), {5, 5});
  world.LoadSectionsIn({-40, 0, 80, 20});
  EXPECT_EQ(world.LoadedCount(), 4u);
  world.ReleaseSectionsOutsideOf({500, 0, 1, 1});
  EXPECT_EQ(world.LoadedCount(), 1u) << "what has changed is still to be saved";
  world.Save();
  world.ReleaseSectionsOutsideOf({10, 10, 1, 1});
  EXPECT_EQ(world.LoadedCount(), 1u) << "this one is near";
  world.ReleaseSectionsOutsideOf({500, 0, 1, 1});
  EXPECT_EQ(world.LoadedCount(), 0u);
  EXPECT_EQ(world.JellyAt({5, 5}).CompoundType, Of(T::Red).CompoundType);
}

}  // namespace
