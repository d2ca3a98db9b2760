// Who stands in front of whom.
#include "modules/Hushwick/movement/DepthHandler.h"
#include "tests/modules/Hushwick/RoomTest.h"

using namespace engine;
using namespace Hushwick;

struct DepthTest : RoomTest {
  // Its feet are half of its height below it.
  static std::unique_ptr<DepthHandler> Thing(Vector2 at, Vector2 size, bool grounded = false) {
    Ref<CBArea> area = Area({at.x, at.y, 0}, size);
    DepthHandler::Options options;
    options.groundedObject = grounded;
    return std::make_unique<DepthHandler>(&area->Owner(), area.Get(), options);
  }
  static float Z(const std::unique_ptr<DepthHandler>& thing) { return thing->Transform()->Position().z; }
};

TEST_F(DepthTest, LowerFeetAreNearer) {
  camera->orthographicSize = 0.5f;  // a close-up of somebody else
  for (auto [feet, z] : {std::pair(3.0f, -1.0f), {2, -1}, {0, -1.5f}, {-2, -2}, {-3, -2}})
    EXPECT_NEAR(Z(Thing({0, feet + 0.5f}, {1, 1})), z, 1e-5f) << feet;
  auto pinned = Thing({0, 0}, {1, 1});
  pinned->ForceToAbsoluteFront();
  pinned->SetDepth({0, 2, 0});
  EXPECT_FLOAT_EQ(Z(pinned), -2.1f);
  pinned->StopForcingDepth();
  pinned->SetDepth({0, 2, 0});
  EXPECT_FLOAT_EQ(Z(pinned), -1);
}

TEST_F(DepthTest, TheGhostIsLiftedBehindFurnitureAndHiddenByIt) {
  auto bed = Thing({0, -1}, {3, 1}, true), ghost = Thing({0, 0.5f}, {0.6f, 0.6f});
  auto move = [&](Vector2 by) {
    ghost->Transform()->Translate({by.x, by.y, 0}, true);
    ghost->DepthCollide({});
  };
  move({0, -1.2f});
  EXPECT_GT(Z(ghost), Z(bed));
  EXPECT_TRUE(ghost->IsOrigoBehindOther());
  EXPECT_TRUE(ghost->IsDepthAreaBehindOther(bed.get()));
  move({0, -1});
  EXPECT_NEAR(ghost->Transform()->Position().y - 0.3f, -1.5f + 0.05f, 1e-5f)
      << "no lower than the bed's feet";
  move({3, 0});
  move({0, 0});
  EXPECT_FALSE(ghost->IsOrigoBehindOther());
  move({0, -0.4f});
  move({-3, 0});
  EXPECT_LT(Z(ghost), Z(bed)) << "it came from the front";
  bed.reset();
  move({0, 0});
  EXPECT_EQ(ghost->GetOrigoBehindHandler(), nullptr);
}
