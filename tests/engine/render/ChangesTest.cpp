// A screen of which only what has changed is drawn must look as if all of it were.
#include "engine/core/Random.h"
#include "engine/render/DrawLook.h"
#include "engine/render/ScreenPicture.h"
#include "tests/engine/render/RenderTest.h"

using namespace engine;

namespace {

// Draws moving and changing scenes piece by piece and checks each picture against the same scene
// drawn whole. Wrong() runs one frame, reads the screen, has the whole picture drawn for
// comparison and counts the pixels that differ. Because tests change the scene between calls, a
// call checks how the changes since the last frame were drawn over what was there. The switches on
// ScreenPicture, DrawLook and Display are static and outlive a test, so TearDown puts them back
// before the base class cleans up.
class ChangesTest : public RenderTest {
 protected:
  static constexpr int kRounding = 16;  // pixels at slanted edges, where pictures are cut; a tile has 1024
  void SetUp() override {
    RenderTest::SetUp();
    Display::SetSize(512, 256);
    ScreenPicture::onlyChanges = ScreenPicture::OnlyChanges::kAlways;
    ScreenPicture::keepsShown = true;
  }
  void TearDown() override {
    ScreenPicture::keepsShown = false;
    DrawLook::finest = kFinest;
    ScreenPicture::onlyChanges = ScreenPicture::OnlyChanges::kWhereItPays;
    Display::SetSize(kSize, kSize);
    RenderTest::TearDown();
  }
  // Pixels of the next frame that differ from the whole picture.
  static int Wrong() {
    Frames(1);
    // The screen must be read before DrawShownWhole draws, so that it is the picture made from
    // parts.
    const std::vector<Color32> parts = Graphics::CaptureScreen()->Pixels();
    const std::vector<Color32> whole = ScreenPicture::DrawShownWhole()->Pixels();
    int wrong = 0;
    // The three colour differences are added and alpha is left out: 2 + 2 + 2 = 6 still passes, 3
    // + 2 + 2 = 7 counts as one wrong pixel.
    for (size_t i = 0; i < whole.size(); ++i)
      wrong += std::abs(whole[i].r - parts[i].r) + std::abs(whole[i].g - parts[i].g) +
                   std::abs(whole[i].b - parts[i].b) >
               6;
    return wrong;
  }
  static Ref<Camera> NewWideCamera() {
    auto camera = NewCamera();
    // Half the height seen: 256 units on 256 pixels, so one unit is one pixel and x runs from -256
    // to 256.
    camera->orthographicSize = 128;
    return camera;
  }
  // Read when the fixture is built, before a test body can change it, so that TearDown has the
  // earlier value to put back.
  const float kFinest = DrawLook::finest;
};

TEST_F(ChangesTest, EveryPictureIsWholeWhileThingsMove) {
  DrawLook::finest = 1e-3f;
  RandomSource random(3);
  for (const bool isDeep : {false, true}) {
    World::Reset();
    auto camera = NewWideCamera();
    std::vector<Ref<MeshRenderer>> squares;
    const char* shaders[] = {"Flat", "Glow", "Mirel/Transparent Color", "Flat Solid", "Lit"};
    // The first pass takes i % 3 and so only the first three shaders; the deep one takes all five.
    // Square 3 is "Flat" in one and "Flat Solid" in the other. With z = i, no two squares start at
    // the same depth.
    for (int i = 0; i < 30; ++i)
      squares.push_back(
          NewSquare({random.Range(0.f, 1.f), random.Range(0.f, 1.f), 1, random.Range(0.3f, 1.f)},
                    {random.Range(-250.f, 250.f), random.Range(-120.f, 120.f), static_cast<float>(i)},
                    random.Range(10.f, 200.f), shaders[i % (isDeep ? 5 : 3)]));
    std::vector<Ref<SpriteRenderer>> patches;
    for (const Color32& color : {kRed, kBlue, kWhite, kGreen})
      patches.push_back(Put(
          Patch(color), {random.Range(-200.f, 200.f), random.Range(-80.f, 80.f), random.Range(0.f, 30.f)}));
    auto corner = NewCamera("corner");  // not at the edge of a tile
    corner->viewport = {0.1f, 0.1f, 0.3f, 0.4f};
    corner->depth = 1;
    corner->orthographicSize = 200;
    for (int frame = 0; frame < 60; ++frame) {
      // Some stay, some move always, and now and then one of the others changes in one way or another.
      for (size_t i = 0; i < squares.size(); i += 7) squares[i]->Owner().Translate({1.5f, 0.3f, 0});
      patches[0]->Owner().Translate({-1, 0, 0});
      if (frame % 8 == 0) patches[1]->Owner().Translate({0, 3, 0});
      // Picked anew in each frame, and the changes below can fall together: in frame 0 one square
      // gets a new colour, angle and corner and is switched off as well. An inactive one may be
      // picked too.
      MeshRenderer& other = *squares[static_cast<size_t>(random.Range(0, 30))];
      if (frame % 4 == 0) other.SharedMaterial()->SetMainColor({1, random.Range(0.f, 1.f), 0, 0.7f});
      if (frame % 5 == 0) other.Owner().SetEulerAngles({0, 0, random.Range(0.f, 90.f)});
      if (frame % 6 == 0) other.OwnMesh().positions[0].x -= 20;  // without a word to anybody
      if (frame % 7 == 0) other.Owner().SetActive(!other.Owner().IsActive());
      if (frame == 30) camera->backgroundColor = {0.5f, 0.2f, 0.2f, 1};
      // Moves the view in frames 41 to 44, by 12 and 8 units in all, so that even what stands
      // still changes its place on the screen.
      if (frame > 40 && frame < 45) camera->Owner().Translate({3, 2, 0});
      ASSERT_LE(Wrong(), kRounding) << "frame " << frame << (isDeep ? ", with depth" : "");
    }
  }
}

// Nothing moves here: only the contents of a texture, a render texture and a property block
// change, and these have to be noticed too. The edges are straight, so not one wrong pixel is
// allowed.
TEST_F(ChangesTest, WhatMaterialsAndPicturesShowCounts) {
  NewWideCamera();
  auto picture = MakeAsset<Texture>(8, 8, kRed);
  auto square = NewSquare({1, 1, 1}, {0, 0, 0}, 100, "Flat");
  square->SharedMaterial()->SetMainTexture(picture);
  auto seen = MakeAsset<RenderTexture>(16, 16);
  auto mirror = NewSquare({1, 1, 1}, {150, 0, 0}, 60, "Flat");
  mirror->SharedMaterial()->SetMainTexture(seen);
  PropertyBlock block;
  auto middle = [] { return At(256, 128); };

  EXPECT_EQ(Wrong(), 0);
  picture->EditPixels().assign(64, kGreen);
  picture->Apply();
  EXPECT_EQ(Wrong(), 0);
  EXPECT_EQ(middle(), kGreen);
  seen->Clear({0, 0, 1, 1});
  EXPECT_EQ(Wrong(), 0);
  EXPECT_EQ(At(256 + 150, 128), kBlue);
  block.SetColor("_Color", {1, 0, 0, 1});
  square->SetPropertyBlock(block);
  picture->EditPixels().assign(64, kWhite);
  picture->Apply();
  EXPECT_EQ(Wrong(), 0);
  // Needs both changes: white times red is red, while the old green picture times red would be
  // black, and white without the block would stay white.
  EXPECT_EQ(middle(), kRed);
}

TEST_F(ChangesTest, AStillScreenIsNotDrawn) {
  NewWideCamera();
  auto square = NewSquare({1, 0, 0}, {0, 0, 0}, 100);
  EXPECT_EQ(Wrong(), 0);
  // Takes away what the first frame reported, so that the checks below see only later changes.
  ScreenPicture::TakeChanges();
  const int calls = Graphics::DrawCalls();
  Frames(3);
  ScreenPicture::Show();
  EXPECT_TRUE(ScreenPicture::TakeChanges().empty());
  EXPECT_EQ(Graphics::DrawCalls(), calls);
  square->Owner().Translate({0.02f, 0, 0});  // nobody sees that
  Frames(1);
  ScreenPicture::Show();
  EXPECT_TRUE(ScreenPicture::TakeChanges().empty());
  // A whole unit is a whole pixel here, so this move has to be reported.
  square->Owner().Translate({1, 0, 0});
  Frames(1);
  ScreenPicture::Show();
  EXPECT_FALSE(ScreenPicture::TakeChanges().empty());
}

}  // namespace
