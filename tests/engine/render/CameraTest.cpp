// What cameras draw, seen in the pixels.
#include "tests/engine/render/RenderTest.h"

using namespace engine;

namespace {

class CameraTest : public RenderTest {};

TEST_F(CameraTest, DrawsFromTheBottomLeftUp) {
  NewCamera();
  NewSquare({1, 0, 0}, {-16, -16, 0}, 32);
  NewSquare({0, 1, 0}, {16, 16, 0}, 32);
  Frames(1);
  EXPECT_EQ(At(8, 8), kRed);
  EXPECT_EQ(At(56, 56), kGreen);
  EXPECT_EQ(At(8, 56), kBlack);
  EXPECT_EQ(Logged(), "");
}

}  // namespace
