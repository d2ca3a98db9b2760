// The window's picture, upright views, and machines that have no display.
#include <SDL.h>

#include <cstdlib>

#include "engine/render/Gpu.h"
#include "engine/render/Surround.h"
#include "tests/engine/render/RenderTest.h"

using namespace engine;

namespace {

// Checks how the picture is fitted into windows of other shapes, how window positions turn into
// picture positions, and what happens when the display is opened again or can't be opened. Display
// is static and shared by the tests, so TearDown restores its direction and size. A test that
// leaves it closed must open it again itself.
class DisplayTest : public RenderTest {
 protected:
  void TearDown() override {
    Display::SetPortrait(false);
    Display::SetSize(kSize, kSize);
    RenderTest::TearDown();
  }
};

TEST_F(DisplayTest, AnUprightPictureStandsInTheMiddleOfAWideWindow) {
  Display::SetSize(160, 80);
  EXPECT_EQ(Display::Size(), Vector2(160, 80));
  // Window positions count down from the top and picture positions up from the bottom, so y = 0
  // becomes 80.
  EXPECT_EQ(Display::FromWindow({10, 0}), Vector2(10, 80));
  Display::SetPortrait(true);
  EXPECT_EQ(Display::Size(), Vector2(40, 80));
  // The picture is 40 wide in a window of 160, so (160 - 40) / 2 = 60 pixels lie on its left, and
  // window x from 60 to 100 becomes 0 to 40.
  EXPECT_EQ(Display::FromWindow({60, 80}), Vector2(0, 0));
  EXPECT_EQ(Display::FromWindow({100, 0}), Vector2(40, 80));
  auto camera = NewCamera();
  EXPECT_FLOAT_EQ(camera->Aspect(), 0.5f);
  Display::SetSize(80, 160);
  EXPECT_EQ(Display::Size(), Vector2(80, 160));
}

TEST_F(DisplayTest, AWidePictureLiesInTheMiddleOfAnUprightWindow) {
  Display::SetSize(80, 160);
  Display::SetPortrait(false);
  EXPECT_EQ(Display::Size(), Vector2(80, 40));
  // With (160 - 40) / 2 = 60 pixels above it, the picture ends at window y = 100, which is its
  // bottom.
  EXPECT_EQ(Display::FromWindow({0, 100}), Vector2(0, 0));
  EXPECT_EQ(Display::FromWindow({80, 60}), Vector2(80, 40));
  Display::SetSize(60, 300);  // in a very long one something is still seen
  // Two to one would give 30; in so long a window 25 is expected.
  EXPECT_EQ(Display::Size(), Vector2(60, 25));
}

Color32 InWindow(int x, int y) {
  Color32 pixel;
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  // Writes four bytes, so Color32 has to be exactly r, g, b and a. Rows count from the bottom, and
  // framebuffer 0 stays bound afterwards.
  glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
  return pixel;
}

TEST_F(DisplayTest, BesideThePictureItsEdgesGoOn) {
  auto camera = NewCamera();
  camera->backgroundColor = {0, 1, 0, 1};
  NewSquare({1, 0, 0, 1}, {-32, 0, 0}, 64);
  NewSquare({0, 0, 1, 1}, {0, 64, -1}, 96);  // above, from side to side
  Frames(1);
  Surround surround;
  surround.Draw(*Display::Screen(), {20, 0, 24, 64}, {64, 64});
  // The picture covers x from 20 to 44. Left of it its red left edge goes on, right of it the
  // green background.
  EXPECT_EQ(InWindow(2, 8), kRed);
  EXPECT_EQ(InWindow(60, 8), kGreen);
  surround.Draw(*Display::Screen(), {0, 20, 64, 24}, {64, 64});
  EXPECT_EQ(InWindow(32, 60), kBlue);
}

TEST_F(DisplayTest, ThePictureIsDrawnAgainAfterANewStart) {
  NewCamera();
  auto sprite = SceneObject::Create("sprite")->Add<SpriteRenderer>();
  sprite->SetSprite(MakeAsset<Sprite>(MakeAsset<Texture>(32, 32, kGreen), Rect{}, Vector2(0.5f, 0.5f), 1.0f));
  Frames(1);
  EXPECT_EQ(At(32, 32), kGreen);
  // Opens the display anew while camera, sprite and texture live on; the next frame must show them
  // without anything being set again.
  SetUpTestSuite();
  Frames(1);
  EXPECT_EQ(At(32, 32), kGreen);
}

TEST_F(DisplayTest, WithoutADisplayEverythingElseGoesOn) {
  Display::Close();
  setenv("SDL_VIDEODRIVER", "nonsense", 1);
  // A hint set by code can win over the environment variable, so hints are cleared before opening.
  SDL_ClearHints();
  EXPECT_FALSE(Display::Open({.width = 300, .height = 200}));
  unsetenv("SDL_VIDEODRIVER");
  EXPECT_NE(Logged().find("There is no picture: no display was found"), std::string::npos);
  EXPECT_EQ(Display::Size(), Vector2(300, 200));

  NewCamera();
  auto square = NewSquare({1, 0, 0}, {}, 8);
  Frames(2);
  EXPECT_TRUE(square->IsVisible());
  // There is no picture to return, so At(), which uses the result unchecked, can't be called here.
  EXPECT_FALSE(Graphics::CaptureScreen());
  auto target = MakeAsset<RenderTexture>(8, 8);
  EXPECT_EQ(target->Read()->Pixel(0, 0), Color32(0, 0, 0, 0));
  EXPECT_EQ(Logged(), "");
  // The suite opens its display only once, so it is opened again for the tests that follow.
  SetUpTestSuite();
}

}  // namespace
