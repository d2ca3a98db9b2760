// A blob stays whole and in its room, whatever a child does to it.
#include "modules/Periodo/blob/B2DBlob.h"
#include "tests/toolkit/physics2d/B2DTest.h"

using namespace Periodo;

namespace {

class BlobTest : public B2DTest {
 protected:
  BlobTest() {
    B2D::SetGravity(world, {0, -15});
    B2D::SetContinuousPhysics(world, true);
    BuildWalls(world, room);
  }
  void Run(B2DBlob& blob, int steps) {
    for (int i = 0; i < steps; ++i) {
      blob.Step();
      B2D::Step(world, kFixedFrame, 8, 4);
      ASSERT_TRUE(room.Contains(blob.Center())) << blob.Center().x << " " << blob.Center().y;
      ASSERT_TRUE(blob.IsWhole());
    }
  }
  const engine::Rect room{-8, -3, 16, 8};
  BlobDescription description;
};

TEST_F(BlobTest, ComesToRestOnTheFloor) {
  B2DBlob blob(world, description, {0, 2}, room);
  Run(blob, 600);
  EXPECT_LT(blob.Velocity().Length(), 0.1f);
  EXPECT_NEAR(blob.Center().y, room.y + description.Height, 0.35f);
}

TEST_F(BlobTest, SurvivesHardThrowsAndSqueezes) {
  for (float strength : {4.0f, 7.0f, 11.0f}) {
    description.BlobStrength = strength;
    B2DBlob blob(world, description, {0, 2}, room);
    for (int i = 0; i < 40; ++i) {
      blob.StartDrag(blob.Center() + Vector2(0.5f, 0.3f));
      blob.SetMouseTarget({i % 2 ? -7.8f : 7.8f, i % 3 ? 4.8f : -2.8f});
      Run(blob, 3 + i % 20);
      blob.StopDrag();
      blob.AddForce({i % 2 ? 60.0f : -60.0f, i % 5 ? 40.0f : -70.0f});
      Run(blob, 10);
    }
    Run(blob, 600);
    EXPECT_LT(blob.Velocity().Length(), 0.3f) << strength;
  }
}

}  // namespace
