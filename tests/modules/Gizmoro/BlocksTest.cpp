/*
 * Builds, paints, stores and loads an island of block columns, and checks how its chunks are drawn
 * and how machines and shots move about it. The tests reach the blocks through the one world
 * instance and go by a position's x and z, which are rounded to a column. What they look at is
 * column heights, the types of removed blocks, the stored strings and the size of the chunk
 * meshes.
 */
#include "modules/Gizmoro/characters/Character.h"
#include "modules/Gizmoro/effects/PaintManShot.h"
#include "modules/Gizmoro/map/VoxelChunks.h"
#include "modules/Gizmoro/map/World.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace Gizmoro;

struct BlocksTest : WorldTest {
  void SetUp() override {
    WorldTest::SetUp();
    Ref<ColorSettings> settings = SceneObject::Create("Settings")->Add<ColorSettings>();
    settings->blockColors.assign(42, Color(1, 1, 1, 1));
  }
  // Both open namespaces have a World, so the name has to be qualified here and in Sides.
  static VoxelChunks& Blocks() { return Gizmoro::World::Instance()->Blocks(); }
  static Block Of(int type) {
    Block block;
    block.type = static_cast<uint8_t>(type);
    return block;
  }
  static size_t Sides(const std::string& chunk) {
    // A side is a square of two triangles, which takes six indices.
    return engine::World::Find(chunk)->Get<MeshRenderer>()->SharedMesh()->triangles[0].size() / 6;
  }
};

TEST_F(BlocksTest, ColumnsGrowAndShrinkFromTheTop) {
  const Vector3 here{2.4f, 0, -3.4f};  // the column around 2 and -3
  Blocks().addBlockAtPosition(here, Of(1));
  // The 5 in the position has no effect: the block lands on top of the first, at height 2.
  Blocks().addBlockAtPosition({2, 5, -3}, Of(2));
  EXPECT_EQ(Blocks().blockHeightForPosition(here), 2);
  Blocks().addBlockAtPosition(here, Of(3), 5);  // hangs in the air
  // Height is that of the topmost block, not the number of blocks: three blocks reach 6 here.
  EXPECT_EQ(Blocks().blockHeightForPosition(here), 6);
  EXPECT_FALSE(Blocks().hasBlockAtPosition(here, 4));
  // The 1 takes the bottom block, the one of type 1, and the next then counts as 2. So heights run
  // from one here, whereas the 5 given when adding led to height 6.
  EXPECT_EQ(Blocks().removeBlockAtPosition(here, 1).type, 1);
  EXPECT_EQ(Blocks().lowestBlockHeight(here), 2);
  EXPECT_EQ(Blocks().removeBlockAtPosition(here).type, 3);
  EXPECT_EQ(Blocks().removeBlockAtPosition(here).type, 2);
  EXPECT_EQ(Blocks().removeBlockAtPosition(here).type, 0) << "nothing is left";
  for (int i = 0; i < 12; ++i) Blocks().addBlockAtPosition(here, Of(1));
  EXPECT_EQ(Blocks().blockHeightForPosition(here), VoxelChunks::kHeight);
}

TEST_F(BlocksTest, NothingHappensBeyondTheShore) {
  // -29.5 still belongs to column -29 and 30.4 to column 30, the outermost ones; -29.6 is already
  // sea.
  const Vector3 corner{-29.5f, 0, 30.4f}, sea{-29.6f, 0, 0};
  Blocks().addBlockAtPosition(corner, Of(1));
  EXPECT_EQ(Blocks().blockHeightForPosition(corner), 1);
  std::string before = Blocks().Types();
  Blocks().addBlockAtPosition(sea, Of(1));
  Blocks().addBlockAtPosition({0, 0, 31}, Of(1));
  Blocks().paintAtPosition(sea, 4);
  EXPECT_EQ(Blocks().removeBlockAtPosition(sea).type, 0);
  EXPECT_EQ(Blocks().Types(), before);
}

TEST_F(BlocksTest, OnlySidesThatCanBeSeenAreDrawn) {
  const std::string chunk = "Chunk 2-2";  // around -9.5 to 0.5
  Blocks().addBlockAtPosition({-5, 0, -5}, Of(1));
  EXPECT_EQ(Sides(chunk), 5u) << "it stands on the ground";
  Blocks().addBlockAtPosition({-4, 0, -5}, Of(1));
  // Two blocks have five sides each, less the two that touch: 8. The third stands apart and would
  // make 13, but its neighbour across the border hides one, so a change at a border must renew the
  // mesh next door too.
  EXPECT_EQ(Sides(chunk), 8u);
  Blocks().addBlockAtPosition({0, 0, -5}, Of(1));
  Blocks().addBlockAtPosition({1, 0, -5}, Of(1));  // in the next chunk: it hides a side of this one
  EXPECT_EQ(Sides(chunk), 12u);
}

TEST_F(BlocksTest, PaintReachesTheHighestBlockOfAnotherColorThenTheGround) {
  const Vector3 here{0, 0, 0};
  Blocks().addBlockAtPosition(here, Of(1));
  Blocks().addBlockAtPosition(here, Of(2));
  // The first coat takes the upper block. The second finds that one in color 7 already and goes on
  // to the lower.
  for (int i = 0; i < 2; ++i) Blocks().paintAtPosition(here, 7);
  EXPECT_EQ(Blocks().removeBlockAtPosition(here).type, 7);
  EXPECT_EQ(Blocks().removeBlockAtPosition(here).type, 7);
  Blocks().paintAtPosition(here, 9);
  EXPECT_NE(Blocks().GroundColors().find('\x09'), std::string::npos);
}

TEST_F(BlocksTest, AStoredIslandComesBackAndAShortOneIsEmptyWhereItEnds) {
  Blocks().addBlockAtPosition({3, 0, 3}, Of(5));
  std::string types = Blocks().Types(), ground = Blocks().GroundColors();
  // One character fills only the lowest place of the first column, at -29 and -29. All after the
  // end of the string loads as empty, so the block at 3 and 3 must go.
  Blocks().Load("\x02", ground, "");
  EXPECT_EQ(Blocks().blockHeightForPosition({-29, 0, -29}), 1);
  EXPECT_EQ(Blocks().blockHeightForPosition({3, 0, 3}), 0);
  Blocks().Load(types, ground, "");
  EXPECT_EQ(Blocks().removeBlockAtPosition({3, 0, 3}).type, 5);
}

struct Roller : Character {
  using Character::Roll;
};

TEST_F(BlocksTest, AMachineThatABlockCameDownOnRollsOutButNotOnThroughTheWall) {
  for (float x = -3; x <= 3; ++x) Blocks().addBlockAtPosition({x, 0, 0}, Of(1));
  Ref<Roller> machine = SceneObject::Create("Machine")->Add<Roller>();
  SceneObject& object = machine->Owner();
  // The wall reaches from -0.5 to 0.5 in z, so the machine stands on its very edge. Sixty steps of
  // 0.05 would carry it 3 units: along the wall it must stay put, away from it it must get from
  // -0.5 past -3.
  object.SetPosition({0, 0, -0.5f});
  Frames(1);
  for (int i = 0; i < 60; ++i) machine->Roll({0.05f, 0, 0});
  EXPECT_LT(object.Position().x, 0.1f);
  for (int i = 0; i < 60; ++i) machine->Roll({0, 0, -0.05f});
  EXPECT_LT(object.Position().z, -3);
}

TEST(PaintShot, FliesOverTheRaisedMiddle) {
  Vector3 points[3];
  PaintManShot::Arc({0, 1, 0}, {4, 1, 0}, points);
  EXPECT_EQ(PaintManShot::CatmullRomStep(points, 0), Vector3(0, 1, 0));
  // The middle point lies halfway between the ends, at x 2, and is raised from 1 to 9; the curve
  // passes through it exactly at half time.
  EXPECT_EQ(PaintManShot::CatmullRomStep(points, 0.5f), Vector3(2, 9, 0));
  EXPECT_EQ(PaintManShot::CatmullRomStep(points, 1), Vector3(4, 1, 0));
}
