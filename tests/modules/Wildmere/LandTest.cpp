// The ground and what stands on it, without a picture.
#include <gtest/gtest.h>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/land/KdTree.h"
#include "modules/Wildmere/plants/TreeController.h"

using namespace Wildmere;
using namespace engine;

namespace {

// The map is shared by the whole library and only one can exist, so each test makes its own and
// must destroy it. Four segments of six parts give 24 cells a side, each 60 / 24 = 2.5 wide.
struct LandTest : testing::Test {
  LandTest() {
    // With a fixed seed each run gets the same land.
    Random::Seed(3);
    const MapConfig config{.segments = 4,
                           .subSegments = 6,
                           .size = 60,
                           .maxY = 12,
                           .minY = -5,
                           .mountainLevel = 7,
                           .maxDiff = 2};
    EXPECT_TRUE(WildmereLib::CreateMap(config));
    EXPECT_FALSE(WildmereLib::CreateMap(config)) << "there is one already";
    WildmereLib::OnSegmentsUpdated.Add([this](int count, float, float) { changed = count; });
  }
  ~LandTest() override {
    // The callback holds `this`, so it has to go before the fixture does.
    WildmereLib::OnSegmentsUpdated.Clear();
    WildmereLib::DestroyCurrentMap();
  }
  // Sets `changed` to zero first, so a stroke that touches nothing isn't mistaken for the one
  // before. After several strokes it holds the count of the last.
  void Shape(Vector2 at, float strength, int times, float radius = 9) {
    changed = 0;
    for (int i = 0; i < times; ++i) WildmereLib::ToolRaise(at, radius, strength, 0.5f, 0.5f);
  }
  // Only the first `changed` entries of the register belong to the last edit. They are sorted
  // because the tests care which segments are named, not in what order.
  std::vector<int> Changed() const {
    std::vector<int> segments = WildmereLib::GetSegmentRegister();
    segments.resize(static_cast<size_t>(changed));
    std::sort(segments.begin(), segments.end());
    return segments;
  }
  int changed = 0;
};

TEST_F(LandTest, HeightsLieOnTheTrianglesThatAreDrawn) {
  Shape({30, 30}, 1, 5);
  // Segments are numbered row by row, four to a row, so these are the ones on the diagonal.
  for (int segment : {0, 5, 10, 15}) {
    float low = 0, high = 0;
    const Ref<Mesh> ground = WildmereLib::InitSegmentGroundMesh(segment, 16, low, high);
    const std::vector<uint32_t>& corners = ground->triangles[0];
    ASSERT_EQ(static_cast<int>(corners.size()), WildmereLib::CurrentMapInfo()->SegmentIndicesCount);
    for (size_t i = 0; i < corners.size(); i += 3) {
      // The middle of a triangle lies off its corners, so it also shows whether GetDepth splits
      // each square along the same diagonal as the mesh.
      const Vector3 middle = (ground->positions[corners[i]] + ground->positions[corners[i + 1]] +
                              ground->positions[corners[i + 2]]) /
                             3;
      EXPECT_NEAR(WildmereLib::GetDepth(OnMap(middle)), middle.y, 1e-3f);
      EXPECT_TRUE(middle.y >= low && middle.y <= high);
    }
  }
}

TEST_F(LandTest, HillsAndPitsStayWithinTheirLimits) {
  // Far more strokes than the limits allow, up and down. The last two are centred on corners of
  // the map, so half of their reach lies outside it.
  Shape({30, 30}, 1, 400);
  Shape({12, 12}, -1, 400);
  Shape({60, 60}, 1, 50);
  Shape({0, 0}, -1, 50);
  const float step = 60 / 24.0f;
  for (int row = 0; row <= 24; ++row)
    for (int column = 0; column <= 24; ++column) {
      const Vector2 at(static_cast<float>(column) * step, static_cast<float>(row) * step);
      const float height = WildmereLib::GetDepth(at);
      EXPECT_TRUE(height <= 12.001f && height >= -5.001f);
      // Neighbours along a row may differ by maxDiff, 2, and a little for rounding. The first
      // column has none to its left.
      if (column > 0) {
        EXPECT_LE(std::abs(height - WildmereLib::GetDepth(at - Vector2(step, 0))), 2.05f)
            << at.x << "," << at.y;
      }
    }
  EXPECT_GT(WildmereLib::GetDepth({30, 30}), 6);
  EXPECT_LT(WildmereLib::GetDepth({12, 12}), -3);
  const WildmereLib::GroundStatistics ground = WildmereLib::GetGroundStatistics({-20, -20}, 1);
  EXPECT_EQ(ground.water + ground.mid + ground.mountain, 1) << "never nothing, also beside the map";
}

TEST_F(LandTest, AnEditNamesAllSegmentsThatShareWhatChanged) {
  // A segment is 15 wide. A circle of 3 around 7,7 reaches from 4 to 10 and stays in segment 0,
  // while the point at 15,15 is a corner of four segments, which must all be drawn again to leave
  // no gap.
  Shape({7, 7}, 1, 1, 3);
  EXPECT_EQ(Changed(), std::vector<int>({0}));
  Shape({15, 15}, 1, 1, 2);
  EXPECT_EQ(Changed(), std::vector<int>({0, 1, 4, 5}));
}

TEST_F(LandTest, ARayFindsTheGroundItSees) {
  Shape({30, 30}, 1, 20);
  // Falling 40 takes the ray 28 along z, which brings it down on the hill raised around 30,30. A
  // zero vector means that nothing was hit, as for the ray into the sky.
  const Vector3 at = WildmereLib::GetPointByRay({{30, 40, 0}, Vector3(0, -1, 0.7f).Normalized()}, 0.001f, 20);
  EXPECT_FALSE(at == Vector3());
  EXPECT_NEAR(at.y, WildmereLib::GetDepth(OnMap(at)), 0.05f);
  EXPECT_EQ(WildmereLib::GetPointByRay({{30, 40, 0}, {0, 1, 0}}, 0.001f, 20), Vector3()) << "the sky";
}

TEST_F(LandTest, CirclesAreFoundByPlaceAndKind) {
  using Mask = CollisionMask;
  CollisionRef tree = nullptr, animal = nullptr;
  WildmereLib::PlaceCollision({10, 10}, 3, Mask::Tree, tree);
  EXPECT_EQ(WildmereLib::PlaceCollision({20, 10}, 1, Mask::Animal, animal), 1) << "the segment";
  // Both centres are 5 away. The tree reaches 3 and the animal 1, so with the 4.5 of the search
  // both are touched: 7.5 and 5.5 are more than 5.
  EXPECT_EQ(WildmereLib::TestAllCollisionsMasked({15, 10}, 4.5f, Mask::Tree | Mask::Animal), 2);
  EXPECT_FALSE(WildmereLib::TestCollisionMasked({20, 10}, 1, Mask::Tree));
  // The path runs along x = 18, 2 away from the animal, and 1.5 + 1 is more than that. Given its
  // own circle to ignore, an animal isn't stopped by itself.
  EXPECT_TRUE(WildmereLib::RaycastMaskedIgnore({18, 0}, {18, 20}, 1.5f, Mask::Animal, nullptr));
  EXPECT_FALSE(WildmereLib::RaycastMaskedIgnore({18, 0}, {18, 20}, 1.5f, Mask::Animal, animal)) << "itself";
  // The circle must be found at its new place and no longer at the old one.
  WildmereLib::MoveCollision({50, 50}, 1, animal);
  EXPECT_TRUE(WildmereLib::TestCollisionMasked({50, 49}, 0.5f, Mask::Animal));
  EXPECT_FALSE(WildmereLib::TestCollisionMasked({20, 10}, 1, Mask::Animal));
  WildmereLib::RemoveCollision(animal);
  EXPECT_FALSE(WildmereLib::TestCollisionMasked({50, 50}, 5, Mask::Animal)) << "it is gone";
  WildmereLib::RemoveCollision(tree);
}

TEST(KdTreeTest, FindsTheNearestThatIsAccepted) {
  Random::Seed(7);
  KdTree<int> tree;
  std::vector<Vector2> places;
  auto draw = [] { return Vector2(Random::Range(0.0f, 100.0f), Random::Range(0.0f, 100.0f)); };
  for (int i = 0; i < 200; ++i) {
    places.push_back(draw());
    // The values begin at 1, so that 0 can stand for "none yet" in the search below.
    tree.Add(places.back(), i + 1);
  }
  for (int i = 0; i < 200; i += 3) EXPECT_EQ(tree.Remove(places[static_cast<size_t>(i)]), i + 1);
  // Every third of 200, from 0 to 198, makes 67 removed and 133 left.
  EXPECT_EQ(tree.Count(), 133);
  for (int round = 0; round < 100; ++round) {
    const Vector2 from = draw();
    int best = 0;
    for (int i = 0; i < 200; ++i) {
      // Goes through all places as a slow but plain check on the tree. Skipped are the removed
      // ones and those with an odd value: i = 4 holds 5, which the filter below refuses.
      if (i % 3 == 0 || i % 2 == 0) continue;
      const auto at = static_cast<size_t>(i);
      if (!best || Distance(places[at], from) < Distance(places[static_cast<size_t>(best - 1)], from))
        best = i + 1;
    }
    EXPECT_EQ(
        tree.NearestNeighbor(from, [](Vector2, const KdPosition<int>& p) { return p.data % 2 == 0; }).data,
        best);
  }
}

struct TreeTest : LandTest {
  TreeTest() {
    kind->Radius = 2;
    kind->BirdPlacements.resize(1);
    // The trees get a hill to stand on, which a test can later dig away.
    Shape({30, 30}, 1, 12);
  }
  // Live moves the shared clock on, so it is set back for whoever comes next.
  ~TreeTest() override { Time::Reset(); }
  // Crown and stem are placed as circles of their own before the tree is made, since it takes both
  // over.
  std::unique_ptr<TreeObjectInstance> Plant(Vector2 at) const {
    CollisionRef crown = nullptr, stem = nullptr;
    WildmereLib::PlaceCollision(at, kind->Radius, CollisionMask::Tree, crown);
    WildmereLib::PlaceCollision(at, kind->StemRadius, CollisionMask::TreeStem, stem);
    return std::make_unique<TreeObjectInstance>(kind, crown, stem, InWorld(at, WildmereLib::GetDepth(at)),
                                                Quaternion());
  }
  // Runs frame by frame and stops at the first Update that says the tree is done. True means that
  // it lasted the whole time.
  static bool Live(TreeObjectInstance& tree, float seconds) {
    for (; seconds > 0; seconds -= 1 / 60.0f) {
      Time::BeginFrame(1 / 60.0f);
      if (!tree.Update()) return false;
    }
    return true;
  }
  Ref<NatureObject> kind = MakeAsset<NatureObject>();
};

TEST_F(TreeTest, WhatNobodyTendsWithersAndAGrownTreeStandsUntilItDrowns) {
  EXPECT_FALSE(Live(*Plant({20, 30}), 3));
  const auto tree = Plant({30, 30});
  int grown = 0;
  // Half a second of care in each frame. Grow may report only once that the tree has become
  // full-grown, and after that it stands 20 seconds without care.
  for (int i = 0; i < 30; ++i) {
    Time::BeginFrame(1 / 60.0f);
    grown += tree->Grow();
    tree->Update();
  }
  EXPECT_EQ(grown, 1);
  ASSERT_TRUE(Live(*tree, 20));
  EXPECT_NEAR(tree->Scale.y, 1, 0.11f);
  Shape({30, 30}, -1, 60);
  // The tree doesn't look at the land itself here; it has to be told the new height before it can
  // drown.
  tree->SetGround(WildmereLib::GetDepth({30, 30}));
  EXPECT_FALSE(Live(*tree, 5));
}

TEST_F(TreeTest, ACutTreeFallsOnceAndItsBirdsFlyOff) {
  struct Bird : Percher {
    int left = 0;
    void FlyOffTree() override { ++left; }
  } bird, late;
  auto tree = Plant({30, 30});
  EXPECT_EQ(tree->SubscribeBirdInterest(bird), kind->BirdPlacements.data());
  EXPECT_EQ(tree->SubscribeBirdInterest(late), nullptr) << "there is one perch";
  EXPECT_TRUE(tree->CutDown({1, 0, 0}));
  EXPECT_FALSE(tree->CutDown({1, 0, 0}));
  EXPECT_FALSE(Live(*tree, 1));
  tree->Destroy();
  // Cutting and destroying both end the tree, yet each bird hears of it once. The late one got no
  // perch but is told too.
  EXPECT_EQ(bird.left, 1);
  EXPECT_EQ(late.left, 1) << "told of the tree's end all the same";
  // Crown and stem must both be gone, or something unseen would go on blocking the place.
  EXPECT_FALSE(WildmereLib::TestCollisionMasked({30, 30}, 3, CollisionMask::Tree | CollisionMask::TreeStem));
}

}  // namespace
