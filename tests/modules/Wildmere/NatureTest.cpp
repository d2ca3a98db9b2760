// Who comes where, and who leaves.
#include <algorithm>

#include "engine/core/Random.h"
#include "modules/Wildmere/Nature.h"
#include "tests/modules/ToyTest.h"

using namespace Wildmere;
using engine::Vector2;

namespace {

struct NatureTest : testing::Test {
  NatureTest() { engine::Random::Seed(5); }
  // Tries to plant in every frame, as a held finger does: 12 seconds are 720 tries, each followed
  // by a step of the land's life.
  void Plant(Vector2 at, TreeCategory category, int seconds) {
    for (int i = 0; i < seconds * 60; ++i) nature.PlantTree(at, category), nature.Tick(1 / 60.0f);
  }
  int Count(AnimalCategory category) const {
    return static_cast<int>(std::count_if(nature.Animals().begin(), nature.Animals().end(), [&](const Animal& a) { return a.category == category; }));
  }
  Nature nature;
};

TEST_F(NatureTest, ASpruceForestBringsBearsAndCuttingItSendsThemAway) {
  const Vector2 place(-6, 8);
  Plant(place, TreeCategory::Spruce, 12);
  EXPECT_GT(Count(AnimalCategory::Bear), 0);
  EXPECT_EQ(Count(AnimalCategory::Deer), 0);
  // The cuts are half a unit apart and cover the surroundings of the planted place, so that no
  // tree is missed between them.
  for (float x = -8; x < -3; x += 0.5f)
    for (float y = 5; y < 11; y += 0.5f) nature.CutTrees({x, y});
  // The bears get ten seconds to notice and walk off.
  for (int i = 0; i < 600; ++i) nature.Tick(1 / 60.0f);
  EXPECT_EQ(Count(AnimalCategory::Bear), 0);
  EXPECT_TRUE(nature.Trees().empty());
}

TEST_F(NatureTest, NothingGrowsInWaterAndTreesDrown) {
  const Vector2 place(5, 3);
  Plant(place, TreeCategory::Oak, 3);
  EXPECT_GT(nature.Trees().size(), 3u);
  // Lowers the ground bit by bit, by up to 30 * 0.15 = 4.5 in all, until it lies below 0, where
  // the water is.
  for (int i = 0; i < 30; ++i) nature.Raise(place, -0.15f), nature.Tick(1 / 60.0f);
  EXPECT_LT(nature.Ground().HeightAt(place), 0);
  for (int i = 0; i < 240; ++i) nature.Tick(1 / 60.0f);
  // Trees at the water's edge may stand slightly below zero; deeper ones must have drowned within
  // the four seconds.
  for (const Tree& tree : nature.Trees()) EXPECT_GT(nature.Ground().HeightAt(tree.at), -0.06f);
  size_t before = nature.Trees().size();
  EXPECT_FALSE(nature.PlantTree({-1.5f, 4.6f}, TreeCategory::Oak)) << "the lake";
  // A refused tree must not be added either.
  EXPECT_EQ(nature.Trees().size(), before);
}

TEST_F(NatureTest, LongPlayStaysWithinItsBounds) {
  // About five and a half minutes of random play. Values up to 4 plant one of five kinds, 5
  // raises, 7 cuts and the rest lower the ground.
  for (int i = 0; i < 20000; ++i) {
    Vector2 at(engine::Random::Range(-12.0f, 12.0f), engine::Random::Range(-1.0f, 13.0f));
    int what = engine::Random::Range(0, 8);
    if (what < 5) nature.PlantTree(at, static_cast<TreeCategory>(what));
    else if (what == 7) nature.CutTrees(at);
    else nature.Raise(at, what == 5 ? 0.2f : -0.2f);
    nature.Tick(1 / 60.0f);
  }
  EXPECT_LE(nature.Animals().size(), Nature::kMostAnimals);
  // Checks the animals after all this digging: none may have strayed off the land.
  for (const Animal& animal : nature.Animals()) EXPECT_TRUE(Terrain::IsInside(animal.at, 0));
  EXPECT_LE(nature.Ground().HeightAt({0, 5}), Terrain::kHighest);
}

struct LandscapePlay : ToyTest {
  LandscapePlay() : ToyTest("Wildmere") {}
};

TEST_F(LandscapePlay, AnimalsComeToPlantedTreesAndTheWayHomeIsOpen) {
  // One finger is held down for six seconds and plants along its way until an animal moves in. The
  // second is still digging when `key back` comes, so leaving has to work in the middle of a
  // stroke.
  Visit("wait 2\n"
      "press 0.15,0.3\nmove 0.3,0.3 3\nmove 0.15,0.35 3\nlift\nexpect 1 somebody moves in\ntap Dig\npress 0.6,0.3\nmove 0.8,0.3 1\nkey back\nexpect 6 selected icon");
}

}  // namespace
