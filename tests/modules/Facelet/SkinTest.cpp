/*
 * Paints and stamps a drum-shaped body part and reads single pixels back. The fixture builds the
 * drum anew for each of its tests. Paint goes on in whole rows, stamps lie over it in numbered
 * slots, and both can be read out as pictures and laid on again. A stamp can be moved until it is
 * fixed, so the order of showing, fixing and taking off decides what stays.
 */
#include "engine/render/Renderer.h"
#include "modules/Facelet/doll/BodyPart.h"
#include "modules/Facelet/paint/LinePaint.h"
#include "modules/Facelet/paint/SurfaceGrid.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace Facelet;

// A drum, two wide and four high.
struct SkinTest : WorldTest {
  static constexpr int kPixels = 512, kMiddle = kPixels / 2, kRows = kPixels;
  Ref<BodyPart> drum;
  void SetUp() override {
    WorldTest::SetUp();
    Ref<SceneObject> object = SceneObject::Create("Drum");
    // Inactive until outline, texture size and material are set, so that the part finds them when
    // it wakes.
    object->SetActive(false);
    object->Add<MeshRenderer>();
    drum = object->Add<BodyPart>();
    // Each point is a radius and a height: radius 1 makes two wide, heights 0 to 4 make four high.
    drum->outline = {{1, 0}, {1, 2}, {1, 4}};
    drum->pixels = drum->rows = kPixels;
    drum->material = MakeAsset<Material>("Flat");
    object->SetActive(true);
  }
  Color32 At(int x, int y) const { return drum->Seen({x, y, 1, 1})[0]; }
  // Red on the right, nothing on the left.
  static Print HalfRed(Vector2 at) {
    Ref<Texture> picture = MakeAsset<Texture>(2, 2);
    for (int y : {0, 1}) picture->SetPixel(1, y, {255, 0, 0, 255});
    return {picture, at, 1, 0, Color::White(), false};
  }
};
const Color32 kWhite{255, 255, 255, 255}, kRed{255, 0, 0, 255}, kBlue{0, 0, 255, 255};

TEST_F(SkinTest, AFingerFindsThePlaceOnTheSkin) {
  RaycastHit3D hit;
  // The ray meets the front at height 1 of 4, hence 0.25; at height 5 it passes over the top.
  ASSERT_TRUE(drum->Hit({{0, 1, -5}, {0, 0, 1}}, hit));
  EXPECT_NEAR(hit.uv.x, 0.5f, 0.01f) << "its front is in the middle";
  EXPECT_NEAR(hit.uv.y, 0.25f, 0.01f);
  EXPECT_FALSE(drum->Hit({{0, 5, -5}, {0, 0, 1}}, hit));
}

TEST_F(SkinTest, PaintGoesAllTheWayRound) {
  drum->FillRows(100, 10, Color32(kBlue));
  EXPECT_EQ(At(0, 100), kBlue);
  EXPECT_EQ(At(kPixels - 1, 109), kBlue);
  EXPECT_EQ(At(0, 99), kWhite);
  EXPECT_EQ(At(0, 110), kWhite);
}

TEST(Brush, AStepFillsFromTheLastPlaceToThisOneAndGoesOnToAnEnd) {
  struct Case {
    const char* what;
    float from, to;
    int first, last;
  };
  // A skin 1,024 rows high that can be painted from 0.07 to 0.83 of it.
  for (const Case& one : {Case{"a tap", 512, 512, 511, 512}, Case{"a step", 512, 532.48f, 511, 531},
                          Case{"near the foot", 72, 100, 0, 99}, Case{"near the top", 860, 851, 850, 1022}}) {
    // The limits are rows 71.68 and 849.92. A stroke close to one or past it runs on to that end
    // of the skin: 72 to 100 fills 0 to 99, while 512 to 532.48 keeps to 511 to 531.
    Facelet::LinePaint::Band band = Facelet::LinePaint::BandOf(one.from, one.to, 1024, 0.07f, 0.83f);
    EXPECT_EQ(band.first, one.first) << one.what;
    EXPECT_EQ(band.first + band.count - 1, one.last) << one.what;
  }
}

TEST_F(SkinTest, AStampCanBeMovedUntilItIsFixedAndStaysOnNewPaint) {
  constexpr int kRow = kRows / 2;
  drum->Show(0, HalfRed({0.5f, 0.5f}));
  EXPECT_EQ(At(kMiddle + 25, kRow), kRed);
  EXPECT_EQ(At(kMiddle - 25, kRow), kWhite);
  // Showing slot 0 again moves its stamp. Its middle is now column 509.44, so column 25 counts as
  // 537, right of the middle and red.
  drum->Show(0, HalfRed({0.995f, 0.5f}));  // over the seam
  EXPECT_EQ(At(kMiddle + 25, kRow), kWhite);
  EXPECT_EQ(At(25, kRow), kRed);
  // Once fixed, the stamp is out of reach of TakeOff, and later paint goes under it.
  drum->Fix(0);
  drum->TakeOff(0);
  drum->FillRows(kRow - 20, 40, Color32(kBlue));
  EXPECT_EQ(At(25, kRow), kRed);
  EXPECT_EQ(At(kMiddle, kRow), kBlue);
  drum->Wipe();
  EXPECT_EQ(At(25, kRow), kWhite);
}

TEST_F(SkinTest, TwoHandsDontTakeOffEachOthersStamps) {
  drum->Show(0, HalfRed({0.5f, 0.5f}));
  drum->Show(1, HalfRed({0.5f, 0.5f}));
  drum->TakeOff(1);
  EXPECT_EQ(At(kMiddle + 25, kRows / 2), kRed);
}

TEST_F(SkinTest, ASkinComesBackFromItsPictures) {
  drum->FillRows(100, 10, Color32(kBlue));
  drum->Show(1, HalfRed({0.5f, 0.5f}));
  Ref<Texture> paint = drum->Paint(), stamps = drum->Stamps();
  drum->Wipe();
  drum->Cover(paint.Get(), stamps.Get());
  EXPECT_EQ(At(7, 105), kBlue);
  EXPECT_EQ(At(kMiddle + 25, kRows / 2), kRed) << "also a stamp that could still be moved";
}

TEST_F(SkinTest, APictureIsAsWideRoundTheDrumAsOnPaper) {
  constexpr float kWide = 1.4f;
  Ref<SceneObject> piece = SceneObject::Create("Piece");
  piece->SetPosition({0, 2, -1});
  SurfaceGrid grid(380, {kWide, kWide});
  grid.Project(*drum, *piece);
  Mesh mesh;
  grid.CopyTo(mesh, false);
  for (size_t i = 0; i < mesh.positions.size(); ++i) {
    // With radius 1 the angle is also the way along the skin: a way of 0.35 gives 0.5 + 0.35 / 1.4
    // = 0.75. The inner clamp matters because asin of a value rounded past 1 is NaN.
    float way = std::asin(std::clamp(mesh.positions[i].x, -1.f, 1.f));
    EXPECT_NEAR(mesh.uv[i].x, Clamp01(0.5f + way / kWide), 0.015f);
    EXPECT_NEAR(mesh.uv[i].y, Clamp01(0.5f + mesh.positions[i].y / kWide), 0.01f);
  }
}
