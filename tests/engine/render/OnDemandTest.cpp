// Frames that nobody looks at.
#include "tests/engine/render/RenderTest.h"

using namespace engine;

namespace {

// Lets frames pass undrawn until a capture asks for the last one, which must then look right and
// run no hook again.
class OnDemandTest : public RenderTest {
 protected:
  void SetUp() override {
    RenderTest::SetUp();
    Graphics::DrawOnlyForCaptures(true);
  }
  void TearDown() override {
    Graphics::DrawOnlyForCaptures(false);
    RenderTest::TearDown();
  }
};

TEST_F(OnDemandTest, ACaptureShowsTheLastFrameAndRunsNoHookAgain) {
  auto camera = NewCamera();
  int hooks = 0;
  auto square = NewSquare({1, 0, 0}, {0, 0, 0}, 16);
  camera->beforeCull.Add([&](Camera*) { ++hooks; });
  Frames(1);
  square->SharedMaterial()->SetMainColor({0, 1, 0});
  Frames(2);
  int calls = Graphics::DrawCalls();
  EXPECT_EQ(At(32, 32), kGreen);
  EXPECT_EQ(At(2, 2), kBlack);
  // Two captures, but one draw call: the second uses the picture already drawn.
  EXPECT_EQ(Graphics::DrawCalls(), calls + 1);
  // One for each of the 1 + 2 frames.
  EXPECT_EQ(hooks, 3);
}

}  // namespace
