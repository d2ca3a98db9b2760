// Texts in the world.
#include "engine/text/TextMesh.h"
#include "tests/engine/render/RenderTest.h"

using namespace engine;

namespace {

class TextMeshTest : public RenderTest {
 protected:
  void SetUp() override {
    RenderTest::SetUp();
    text = SceneObject::Create("text")->Add<TextMesh>();
  }
  // How many of the screen's pixels are as bright as the text.
  static int Bright() {
    // Text is white unless told otherwise, so its green counts; red {1, 0, 0} has none, which is
    // how DrawsWhatItSays sees the colour change.
    Ref<Texture> screen = Graphics::CaptureScreen();
    return static_cast<int>(
        std::count_if(screen->Pixels().begin(), screen->Pixels().end(), [](Color32 c) { return c.g > 200; }));
  }
  Ref<TextMesh> text;
};

TEST_F(TextMeshTest, BoundsAreRightAtOnce) {
  text->SetText("Sunflower");
  text->SetCharacterSize(0.3f);
  float width = text->WorldBounds().Size().x;
  EXPECT_NEAR(width, 1.42f, 0.05f);
  // Width grows in step with the character size, so a size of 0.3 * 0.5 / 1.42, about 0.106, must
  // give a width of 0.5.
  text->SetCharacterSize(0.3f * 0.5f / width);
  EXPECT_NEAR(text->WorldBounds().Size().x, 0.5f, 0.001f);
  text->SetAnchor(TextAnchor::kLowerRight);
  text->Owner().SetPosition({10, 20, 30});
  // With the lower right corner as anchor, the object's position is the right and bottom edge of
  // the bounds.
  EXPECT_NEAR(text->WorldBounds().Max().x, 10, 0.001f);
  EXPECT_NEAR(text->WorldBounds().Min().y, 20, 0.001f);
}

TEST_F(TextMeshTest, DrawsWhatItSays) {
  NewCamera();
  text->SetCharacterSize(60);
  Frames(1);
  EXPECT_EQ(Bright(), 0);
  text->SetText("I");
  Frames(1);
  int thin = Bright();
  EXPECT_GT(thin, 60);
  EXPECT_EQ(At(32, 32), kWhite);
  text->SetText("M");
  Frames(1);
  EXPECT_GT(Bright(), 2 * thin);
  text->SetColor({1, 0, 0, 1});
  Frames(1);
  EXPECT_EQ(Bright(), 0);
}

}  // namespace
