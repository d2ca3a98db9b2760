// Leaving out what can't be seen must not change the picture.
#include "engine/core/Random.h"
#include "engine/render/HiddenParts.h"
#include "tests/engine/render/RenderTest.h"

using namespace engine;

namespace {

// Draws one scene with and without the skipping of hidden parts and expects equal pictures, then
// asks HiddenParts directly about two items whose places are known. Picture() sets the static
// switch, runs a frame and returns its pixels. The switch keeps its last value, so TearDown sets
// it back along with the size of the display.
class HiddenPartsTest : public RenderTest {
 protected:
  void SetUp() override {
    RenderTest::SetUp();
    Display::SetSize(512, 256);
  }
  void TearDown() override {
    Painter::skipHidden = Painter::SkipHidden::kWhereItPays;
    Display::SetSize(kSize, kSize);
    RenderTest::TearDown();
  }
  static std::vector<Color32> Picture(Painter::SkipHidden skip) {
    Painter::skipHidden = skip;
    Frames(1);
    return Graphics::CaptureScreen()->Pixels();
  }
};

TEST_F(HiddenPartsTest, ThePictureStaysTheSame) {
  RandomSource random(5);
  for (bool perspective : {false, true}) {
    World::Reset();
    auto camera = NewCamera();
    camera->orthographicSize = 128;
    camera->orthographic = !perspective;
    // NewCamera stands at z = -10; in perspective it has to step back to see patches scattered
    // over 500 x 240 units.
    if (perspective) camera->Owner().SetPosition({0, 0, -222});
    Ref<Sprite> patches[] = {Patch(kRed), Patch(kGreen), Patch(kWhite)};
    for (int i = 0; i < 20; ++i) {
      auto patch =
          Put(patches[i % 3],
              {random.Range(-250.0f, 250.0f), random.Range(-120.0f, 120.0f), random.Range(0.0f, 20.0f)},
              random.Range(0.5f, 2.0f), i % 4 ? 0 : random.Range(0.0f, 360.0f));
      // Half transparent patches must not hide what is behind them. The steps of 4, 5, 6 and 7 mix
      // turning, transparency, order and flipping differently; patch 0 gets all of them.
      if (i % 5 == 0) patch->SetColor({1, 1, 1, 0.5f});
      if (i % 7 == 0) patch->SetSortingOrder(1);
      if (i % 6 == 0) patch->SetFlipX(true);
    }
    NewSquare({0, 0, 1}, {0, 0, 10}, 60, "Mask");
    NewSquare({0, 0, 1}, {50, 0, 8}, 90, "Flat Solid")->SetSortingOrder(1);
    // The scene stands still between the two frames, so a difference can come only from the
    // skipping.
    std::vector<Color32> all = Picture(Painter::SkipHidden::kNever),
                         seen = Picture(Painter::SkipHidden::kWhereItPays);
    int different = 0;
    for (size_t i = 0; i < all.size(); ++i)
      different +=
          std::abs(all[i].r - seen[i].r) + std::abs(all[i].g - seen[i].g) + std::abs(all[i].b - seen[i].b) >
          6;
    EXPECT_EQ(different, 0);
  }
}

TEST_F(HiddenPartsTest, FindsWhatLiesBehindSolidPictures) {
  Ref<Sprite> patch = Patch(kRed);
  struct {
    // x moves the square behind sideways, z pushes the patch back. At x = 100 the square reaches
    // from 70 to 130 and sticks out beyond the patch, whose radius is 127. At z = 2 the patch lies
    // at -1 + 2 = 1, behind the square at 0. In the last case it isn't marked solid and may hide
    // nothing.
    float x, z;
    bool solid, hidden;
  } cases[] = {{0, 0, true, true}, {100, 0, true, false}, {0, 2, true, false}, {0, 0, false, false}};
  for (auto& c : cases) {
    DrawList list;
    // Turns z round, so that a smaller z is nearer to the viewer and the patch at -1 lies before
    // the square at 0.
    list.view.At(2, 2) = -1;
    Viewpoint at;
    at.view = list.view;
    at.projection = Matrix4::Ortho(-256, 256, -128, 128, -10, 10);
    at.viewport = {0, 0, 512, 256};
    DrawItem item;
    item.material = MakeAsset<Material>("Flat");
    item.mesh = Mesh::Quad(60, 60);
    item.picture = DrawItem::Picture::kFlat;
    item.matrix = Matrix4::Translate({c.x, 0, 0});
    list.Add(item);
    item.mesh = patch->GetMesh();
    item.texture = patch->texture;
    item.picture = c.solid ? DrawItem::Picture::kSolid : DrawItem::Picture::kFlat;
    item.matrix = Matrix4::Translate({0, 0, -1 + c.z});
    list.Add(item);
    // Item 0 is the square, which was added first.
    EXPECT_EQ(HiddenParts(list.Items(), at).IsHidden(0), c.hidden) << c.x << " " << c.z << " " << c.solid;
  }
}

}  // namespace
