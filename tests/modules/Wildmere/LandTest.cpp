// The ground and what stands on it, without a picture.
#include <gtest/gtest.h>

#include "engine/core/Random.h"
#include "modules/Wildmere/land/WildmereLib.h"
#include "modules/Wildmere/plants/TreeController.h"

using namespace Wildmere;
using namespace engine;

namespace {

struct LandTest : testing::Test {
  LandTest() {
    Random::Seed(3);
    MapConfig config;
    config.segments = 4;
    config.subSegments = 6;
    config.size = 60;
    config.maxY = 12;
    config.minY = -5;
    config.maxDiff = 2;
    EXPECT_TRUE(WildmereLib::CreateMap(config));
    EXPECT_FALSE(WildmereLib::CreateMap(config)) << "there is one already";
  }
  ~LandTest() override { WildmereLib::DestroyCurrentMap(); }
  static void Shape(Vector2 at, float strength, int times) {
    for (int i = 0; i < times; ++i) WildmereLib::ToolRaise(at, 9, strength, 0.5f, 0.5f);
  }
};

TEST_F(LandTest, HeightsLieOnTheTrianglesThatAreDrawn) {
  Shape({30, 30}, 1, 5);
  for (int segment : {0, 5, 10, 15}) {
    Ref<Mesh> ground = MakeAsset<Mesh>();
    WildmereLib::FillGroundMesh(segment, *ground);
    const std::vector<uint32_t>& corners = ground->triangles[0];
    ASSERT_GE(corners.size(), 6u * 6 * 12);
    for (size_t i = 0; i < 6 * 6 * 12; i += 3) {
      Vector3 middle = (ground->positions[corners[i]] + ground->positions[corners[i + 1]] +
                        ground->positions[corners[i + 2]]) /
                       3;
      EXPECT_NEAR(WildmereLib::GetDepth(OnMap(middle)), middle.y, 1e-3f);
    }
  }
}

TEST_F(LandTest, HillsAndPitsStayWithinTheirLimits) {
  Shape({30, 30}, 1, 400);
  Shape({12, 12}, -1, 400);
  Shape({60, 60}, 1, 50);
  Shape({0, 0}, -1, 50);
  const float step = 60 / 24.0f;
  for (int row = 0; row <= 24; ++row)
    for (int column = 0; column <= 24; ++column) {
      Vector2 at(static_cast<float>(column) * step, static_cast<float>(row) * step);
      float height = WildmereLib::GetDepth(at);
      EXPECT_LE(height, 12.001f);
      EXPECT_GE(height, -5.001f);
      if (column > 0) {
        EXPECT_LE(std::abs(height - WildmereLib::GetDepth(at - Vector2(step, 0))), 2.05f)
            << at.x << "," << at.y;
      }
    }
  EXPECT_GT(WildmereLib::GetDepth({30, 30}), 8);
  EXPECT_LT(WildmereLib::GetDepth({12, 12}), -3);
  WildmereLib::GroundStatistics ground = WildmereLib::GetGroundStatistics({-20, -20}, 1);
  EXPECT_EQ(ground.water + ground.mid + ground.mountain, 1) << "never nothing, also beside the map";
}

TEST_F(LandTest, AnEditNamesAllSegmentsThatShareWhatChanged) {
  EXPECT_EQ(WildmereLib::ToolRaise({7, 7}, 3, 1, 0, 0), std::vector<int>({0}));
  EXPECT_EQ(WildmereLib::ToolRaise({15, 15}, 2, 1, 0, 0), std::vector<int>({0, 1, 4, 5}));
  EXPECT_TRUE(WildmereLib::ToolRaise({90, 90}, 3, 1, 0, 0).empty());
}

TEST_F(LandTest, ARayFindsTheGroundItSees) {
  Shape({30, 30}, 1, 20);
  Vector3 at;
  ASSERT_TRUE(WildmereLib::GetPointByRay({{30, 40, 0}, Vector3(0, -1, 0.7f).Normalized()}, at));
  EXPECT_NEAR(at.y, WildmereLib::GetDepth(OnMap(at)), 0.05f);
  EXPECT_FALSE(WildmereLib::GetPointByRay({{30, 40, 0}, {0, 1, 0}}, at)) << "the sky";
  EXPECT_FALSE(WildmereLib::GetPointByRay({{-30, 40, -30}, {0, -1, 0}}, at)) << "beside the map";
}

TEST_F(LandTest, CirclesAreFoundByPlaceAndKind) {
  struct Owner : CollisionRefObject {
  } owner, other;
  CollisionCircle tree(owner, CollisionMask::Tree, {10, 10}, 3);
  {
    CollisionCircle animal(other, CollisionMask::Animal, {20, 10}, 1);
    EXPECT_EQ(CollisionCircle::All({15, 10}, 4.5f, CollisionMask::Tree | CollisionMask::Animal).size(), 2u);
    EXPECT_FALSE(CollisionCircle::Any({20, 10}, 1, CollisionMask::Tree));
    EXPECT_TRUE(CollisionCircle::Meets({18, 0}, {18, 20}, 1.5f, CollisionMask::Animal, nullptr));
    EXPECT_FALSE(CollisionCircle::Meets({18, 0}, {18, 20}, 1.5f, CollisionMask::Animal, &animal)) << "itself";
    animal.Move({50, 50});
    EXPECT_TRUE(CollisionCircle::Any({50, 49}, 0.5f, CollisionMask::Animal));
    EXPECT_FALSE(CollisionCircle::Any({20, 10}, 1, CollisionMask::Animal));
  }
  EXPECT_FALSE(CollisionCircle::Any({50, 50}, 5, CollisionMask::Animal)) << "it is gone";
}

struct TreeTest : LandTest {
  TreeTest() {
    kind->Radius = 2;
    kind->BirdPlacements = {{0, 5, 0}};
    Shape({30, 30}, 1, 12);
  }
  static bool Live(TreeObjectInstance& tree, float seconds) {
    for (; seconds > 0; seconds -= 1 / 60.0f)
      if (!tree.Update(1 / 60.0f)) return false;
    return true;
  }
  Ref<TreeBrush> brush = MakeAsset<TreeBrush>();
  Ref<NatureObject> kind = MakeAsset<NatureObject>();
};

TEST_F(TreeTest, WhatNobodyTendsWithersAndAGrownTreeStandsUntilItDrowns) {
  TreeObjectInstance sapling(brush, kind, {28, 30});
  EXPECT_FALSE(Live(sapling, 3));
  TreeObjectInstance tree(brush, kind, {30, 30});
  int grown = 0;
  for (int i = 0; i < 30; ++i) {
    grown += tree.Grow(1 / 60.0f);
    tree.Update(1 / 60.0f);
  }
  EXPECT_EQ(grown, 1);
  ASSERT_TRUE(Live(tree, 20));
  EXPECT_TRUE(tree.IsResting);
  EXPECT_NEAR(tree.Scale.y, 1, 0.11f);
  Shape({30, 30}, -1, 60);
  tree.StandOnGround();
  EXPECT_FALSE(Live(tree, 5));
}

TEST_F(TreeTest, ACutTreeFallsOnceAndItsBirdsFlyOff) {
  struct Bird : Percher {
    int left = 0;
    void FlyOffTree() override { ++left; }
  } bird, late;
  TreeObjectInstance tree(brush, kind, {30, 30});
  EXPECT_EQ(tree.SubscribeBirdInterest(bird), 0);
  EXPECT_EQ(tree.SubscribeBirdInterest(late), -1) << "there is one perch";
  EXPECT_TRUE(tree.CutDown({1, 0}));
  EXPECT_FALSE(tree.CutDown({1, 0}));
  EXPECT_EQ(bird.left, 1);
  EXPECT_FALSE(Live(tree, 1));
}

}  // namespace
