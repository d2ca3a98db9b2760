/*
 * Draws the outline of a box body through a camera and reads single pixels back, first without any
 * physics world, when the picture must stay black.
 */
#include "tests/engine/render/RenderTest.h"
#include "toolkit/physics2d/B2DDebugDraw.h"
#include "toolkit/physics2d/B2DShape.h"
#include "toolkit/physics2d/B2DWorld.h"

using namespace engine;

TEST_F(RenderTest, OutlinesOfBodiesAreDrawnOverThePicture) {
  auto camera = NewCamera();
  camera->Owner().Add<Toolkit::B2DDebugDraw>();
  Frames(1);
  EXPECT_EQ(At(32, 32), kBlack);
  SceneObject::Create("world")->Add<Toolkit::B2DWorld>();
  auto box = SceneObject::Create("box")->Add<Toolkit::B2DBody>()->Owner().Add<Toolkit::B2DBoxShape>();
  box->width = box->height = 10.5f;
  Frames(2);
  int drawn = 0;
  // One of these four neighbours belongs to the box's left side. Counting them leaves open which
  // column the rounding picks.
  for (int x = 20; x < 24; ++x) drawn += At(x, 30) != kBlack;
  EXPECT_EQ(drawn, 1);
  EXPECT_EQ(At(32, 32), kBlack);
  EXPECT_EQ(Logged(), "");
}
