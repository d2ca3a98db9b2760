#include "engine/render/Renderer.h"
#include "modules/Facelet/BodyPart.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace Facelet;

// A drum, two wide and four high.
struct SkinTest : WorldTest {
  static constexpr int kMiddle = BodyPart::kPixels / 2;
  Ref<BodyPart> drum;
  void SetUp() override {
    WorldTest::SetUp();
    Ref<SceneObject> object = SceneObject::Create("Drum");
    object->SetActive(false);
    object->Add<MeshRenderer>();
    drum = object->Add<BodyPart>();
    drum->outline = {{1, 0}, {1, 2}, {1, 4}};
    drum->material = MakeAsset<Material>("Flat");
    object->SetActive(true);
  }
  Color32 At(int x, int y) const {
    return drum->Get<MeshRenderer>()->OwnMaterial().MainTexture()->Pixel(x, y);
  }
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
  ASSERT_TRUE(drum->Hit({{0, 1, -5}, {0, 0, 1}}, hit));
  EXPECT_NEAR(hit.uv.x, 0.5f, 0.01f) << "its front is in the middle";
  EXPECT_NEAR(hit.uv.y, 0.25f, 0.01f);
  EXPECT_FALSE(drum->Hit({{0, 5, -5}, {0, 0, 1}}, hit));
}

TEST_F(SkinTest, PaintGoesRoundAndReachesTheEnds) {
  drum->Paint(0.5f, 0.6f, Color32(kBlue));
  EXPECT_EQ(At(0, kMiddle), kBlue);
  EXPECT_EQ(At(BodyPart::kPixels - 1, kMiddle), kBlue);
  EXPECT_EQ(At(0, kMiddle - 40), kWhite);
  drum->Paint(0.95f, 0.9f, Color32(kBlue));
  EXPECT_EQ(At(5, BodyPart::kPixels - 1), kBlue);
}

TEST_F(SkinTest, AStampCanBeMovedUntilItIsFixedAndStaysOnNewPaint) {
  drum->Show(HalfRed({0.5f, 0.5f}));
  EXPECT_EQ(At(kMiddle + 25, kMiddle), kRed);
  EXPECT_EQ(At(kMiddle - 25, kMiddle), kWhite);
  drum->Show(HalfRed({0.995f, 0.5f}));  // over the seam
  EXPECT_EQ(At(kMiddle + 25, kMiddle), kWhite);
  EXPECT_EQ(At(25, kMiddle), kRed);
  drum->Fix();
  drum->TakeOff();
  drum->Paint(0.4f, 0.6f, Color32(kBlue));
  EXPECT_EQ(At(25, kMiddle), kRed);
  EXPECT_EQ(At(kMiddle, kMiddle), kBlue);
  drum->Wipe();
  EXPECT_EQ(At(25, kMiddle), kWhite);
}
